#include "store/ShippingForm.h"

#include <algorithm>

#include "engine/TextField.h"
#include "player/DataManager.h"

namespace {
constexpr int kNameTag = 10432; // The other fields follow in the table's order.
constexpr int kOkTag = 10440;
constexpr float kTopGap = 6;

bool isFilled(const std::string& text) { return !text.empty(); }
bool isAlwaysFine(const std::string&) { return true; }

bool isZipCode(const std::string& text)
{
    return isFilled(text) && std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; });
}

bool isEmail(const std::string& text)
{
    return text.find('@') != std::string::npos && text.find('.') != std::string::npos;
}

struct Field {
    const char* name;
    const char* profileKey;
    const char* checkMark; // Empty for one that may stay empty.
    bool (*isValid)(const std::string&);
};
constexpr Field kFields[] = {
    {"textfield_name", "shipName", "check_name", isFilled},
    {"textfield_address1", "shipAddress1", "check_address", isFilled},
    {"textfield_address2", "shipAddress2", "", isAlwaysFine},
    {"textfield_city", "shipCity", "check_city", isFilled},
    {"textfield_state", "shipState", "check_state", isFilled},
    {"textfield_zip", "shipZip", "check_zip", isZipCode},
    {"textfield_country", "shipCountry", "check_country", isFilled},
    {"textfield_email", "shipEmail", "check_email", isEmail},
};

std::string storedText(const std::string& key)
{
    const DataManager& data = *DataManager::getInstance();
    const std::string text = data.getProfileData(key);
    if (!text.empty())
        return text;
    if (key == "shipName")
        return data.getPlayerName();
    if (key != "shipEmail")
        return "";
    return data.getVIPEmail().empty() ? data.getPlayerEmail() : data.getVIPEmail();
}

void enable(const std::shared_ptr<Widget>& widget, bool isEnabled)
{
    if (!widget)
        return;
    widget->setEnabled(isEnabled);
    widget->setBright(isEnabled);
}
}

bool ShippingForm::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    int tag = kNameTag;
    for (const Field& field : kFields)
        setFieldString(tag++, storedText(field.profileKey), 0);
    return true;
}

bool ShippingForm::loadButtons(const std::shared_ptr<Node>& node)
{
    GenericPanel::loadButtons(node);
    const auto ok = findButton(node, "button_ok");
    enable(ok, false);
    return configureButton(kOkTag, ok);
}

bool ShippingForm::loadFields(const std::shared_ptr<Node>& node)
{
    int tag = kNameTag;
    for (const Field& field : kFields) {
        configureField(node, field.name, tag);
        const auto input = getField(tag++);
        if (input && *field.checkMark != 0)
            input->setHandler(whileAlive([this](Widget&, WidgetEvent event) {
                if (event == WidgetEvent::TextInserted || event == WidgetEvent::TextDeleted)
                    confirmFields(panelRoot());
            }));
    }
    confirmFields(node);
    return true;
}

void ShippingForm::confirmFields(const std::shared_ptr<Node>& panel)
{
    bool isComplete = true;
    int tag = kNameTag;
    for (const Field& field : kFields) {
        const auto input = getField(tag++);
        const bool isValid = input && field.isValid(input->text());
        if (*field.checkMark == 0)
            continue;
        enable(panel->getChildByName<Widget>(field.checkMark), isValid);
        isComplete = isComplete && isValid;
    }
    enable(panel->getChildByName<Widget>("button_ok"), isComplete);
}

void ShippingForm::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended || sender.tag() != kOkTag)
        return GenericPanel::buttonListener(sender, event);
    saveProfile();
    onConfirmed();
}

void ShippingForm::saveProfile()
{
    int tag = kNameTag;
    for (const Field& field : kFields)
        if (const auto input = getField(tag++))
            DataManager::getInstance()->setProfileData(field.profileKey, input->text(), true);
}

// At the top of the screen: the keyboard covers the rest.
void ShippingForm::presentPanel()
{
    if (loaded())
        setY(1080 - panelSize().height / 2 - kTopGap);
    GenericPanel::presentPanel();
}

void ShippingForm::panelPresented()
{
    GenericPanel::panelPresented();
    if (const auto name = getField(kNameTag))
        name->attachKeyboard();
}
