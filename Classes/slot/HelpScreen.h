#pragma once

#include <string>

#include "engine/Widget.h"
#include "hud/ScreenCover.h"

class SlotConfigData;

// What both kinds of a slot's help share: buttons by tag, sounds and the pays written into their pages.
class HelpScreen : public Node, public ScreenCover {
public:
    virtual bool loadButtons(const std::shared_ptr<Node>& layout) = 0;
    bool isOpen() const override { return isOnStage() && !m_isClosing; }

protected:
    // Pays in plain text take the font; ready-drawn ones have their own.
    HelpScreen(const SlotConfigData& config, std::string font)
        : m_config(config)
        , m_font(std::move(font))
    {
    }
    bool configureButton(const Node& layout, const std::string& name, int tag);
    virtual void pressed(int tag) = 0; // Released on a button; never after close().
    void playSound(const std::string& name) const;
    void close();
    void populatePaytable(const Node& page) const; // Its labels are named after a symbol and a count, as "SEVEN_3".

private:
    const SlotConfigData& m_config; // The scene's, which the help is part of.
    std::string m_font;
    bool m_isClosing = false;
};
