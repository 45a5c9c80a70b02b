#include "prizes/ShippingForm.h"

#include <algorithm>

#include "player/DataManager.h"

namespace {
bool isZipCode(const std::string& text)
{
    return !text.empty() && std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; });
}

bool isEmail(const std::string& text)
{
    return text.find('@') != std::string::npos && text.find('.') != std::string::npos;
}
}

ShippingForm::ShippingForm(const std::string& folder, Vec2 position)
    : FormPanel(folder, position, addressFields())
{
}

std::span<const FormPanel::Field> ShippingForm::addressFields()
{
    static constexpr Field kFields[] = {
        {"textfield_name", "shipName", isFilled, "check_name"},
        {"textfield_address1", "shipAddress1", isFilled, "check_address"},
        {"textfield_address2", "shipAddress2"},
        {"textfield_city", "shipCity", isFilled, "check_city"},
        {"textfield_state", "shipState", isFilled, "check_state"},
        {"textfield_zip", "shipZip", isZipCode, "check_zip"},
        {"textfield_country", "shipCountry", isFilled, "check_country"},
        {"textfield_email", "shipEmail", isEmail, "check_email"},
    };
    return kFields;
}

std::string ShippingForm::storedText(const std::string& profileKey) const
{
    const DataManager& data = *DataManager::getInstance();
    const std::string text = data.getProfileData(profileKey);
    if (!text.empty())
        return text;
    if (profileKey == "shipName")
        return data.getPlayerID().empty() ? "" : data.getPlayerName(); // All guests have one name.
    if (profileKey != "shipEmail")
        return "";
    return data.getVIPEmail().empty() ? data.getPlayerEmail() : data.getVIPEmail();
}

void ShippingForm::onConfirmed()
{
    saveProfile();
    onAddressSaved();
}

void ShippingForm::saveProfile()
{
    for (size_t place = 0; place < fields().size(); ++place)
        DataManager::getInstance()->setProfileData(fields()[place].profileKey, fieldText(place), true);
}
