#pragma once

#include <string>

#include "engine/Widget.h"

class Sprite;

class Slider : public Widget {
public:
    static std::shared_ptr<Slider> create(const std::string& barImage, const std::string& knobImage);
    bool init() override;

    int percent() const { return m_percent; }
    void setPercent(int percent); // 0 to 100. Raises no event.
    void setContentSize(Size size) override; // Stretches the bar.

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;

protected:
    Slider(std::shared_ptr<Sprite> bar, std::shared_ptr<Sprite> knob);

private:
    void follow(const Touch& touch);
    void placeKnob();

    std::shared_ptr<Sprite> m_bar;
    std::shared_ptr<Sprite> m_knob;
    int m_percent = 0;
};
