#include "prizes/GP_RedeemForm.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <utility>

#include "prizes/PRNManager.h"
#include "store/HUDMultistorePanel.h"

namespace {
bool isBetween(const std::string& text, int lowest, int highest)
{
    const int number = numberIn(text);
    return number >= lowest && number <= highest;
}
bool isMonth(const std::string& text) { return isBetween(text, 1, 12); }
bool isDay(const std::string& text) { return isBetween(text, 1, 31); }
bool isYear(const std::string& text) { return isBetween(text, 1901, 2016); }
}

int numberIn(const std::string& text)
{
    constexpr long kMost = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(std::strtol(text.c_str(), nullptr, 10), -kMost, kMost));
}

GP_RedeemForm::GP_RedeemForm(
    const std::string& folder, Vec2 position, std::weak_ptr<HUDMultistorePanel> store, Prize prize)
    : FormPanel(folder, position, playerFields())
    , m_store(std::move(store))
    , m_prize(std::move(prize))
{
}

std::span<const FormPanel::Field> GP_RedeemForm::playerFields()
{
    static constexpr Field kFields[] = {
        {"textfield_firstname", "playerFirstName", isFilled},
        {"textfield_lastname", "playerLastName", isFilled},
        {"textfield_club", "playerClub"},
        {"textfield_month", "playerMonth", isMonth},
        {"textfield_day", "playerDay", isDay},
        {"textfield_year", "playerYear", isYear},
    };
    return kFields;
}

std::shared_ptr<GP_RedeemForm> GP_RedeemForm::create(
    const std::string& folder, Vec2 position, const std::weak_ptr<HUDMultistorePanel>& store, const Prize& prize)
{
    return initialised(new GP_RedeemForm(folder, position, store, prize));
}

void GP_RedeemForm::onConfirmed()
{
    if (const auto order = PRNManager::create(m_prize,
            {.firstName = fieldText(0),
                .lastName = fieldText(1),
                .clubID = fieldText(2),
                .month = fieldText(3),
                .day = fieldText(4),
                .year = fieldText(5)}))
        order->startOrder();
    HUDMultistorePanel::close(m_store);
    dismissPanel();
}
