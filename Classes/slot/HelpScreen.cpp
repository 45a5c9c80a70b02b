#include "slot/HelpScreen.h"

#include "base/MapValue.h"
#include "engine/BitmapText.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "rules/PaytableSet.h"
#include "rules/SlotConfigData.h"
#include "widgets/NodeHelpers.h"

bool HelpScreen::configureButton(const Node& layout, const std::string& name, int tag)
{
    const auto button = layout.getChildByName<Widget>(name);
    if (!button) {
        log(LogLevel::Error, "", "Error: Button %s not found", name.c_str());
        return false;
    }
    button->setHandler([this, tag](Widget&, WidgetEvent event) {
        if (event == WidgetEvent::Ended && !m_isClosing)
            pressed(tag);
    });
    log("configureButton: created button %s", name.c_str());
    return true;
}

void HelpScreen::playSound(const std::string& name) const
{
    PlatformLink::playSoundFile("Help", m_config.gameFolder, valueAt(m_config.sounds, name), false);
}

void HelpScreen::close()
{
    m_isClosing = true;
    playSound("sound_helpreturn");
    closePopup(*this, Action::fadeOut(0.25f)); // Its button lies over the one that raises the bet.
}

void HelpScreen::populatePaytable(const Node& page) const
{
    for (const auto& [combination, pays] : m_config.getPaytableSet()->getPaytables()) {
        const std::string symbol = combination.substr(0, combination.find(' '));
        for (size_t i = 0; i < pays.size(); ++i) {
            const auto label = pays[i] > 0 ? page.getChildByName(symbol + "_" + std::to_string(i + 1)) : nullptr;
            const std::string pay = std::to_string(pays[i]);
            if (const auto text = std::dynamic_pointer_cast<Text>(label)) {
                if (!m_font.empty())
                    text->setFont(m_font);
                text->setOutline({0, 0, 0, 255}, 3);
                text->setText(pay);
            } else if (const auto drawn = std::dynamic_pointer_cast<BitmapText>(label)) {
                drawn->setText(pay);
            }
        }
    }
}
