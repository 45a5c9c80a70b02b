#pragma once

#include <array>
#include <string>

#include "engine/Widget.h"

class Sprite;

// Three pictures, or none: then it is an invisible touch area.
class Button : public Widget {
public:
    static std::shared_ptr<Button> create(); // Give it a size.
    // File names, or "#" and the name of a sheet frame. Null when a picture is missing; an empty name takes the normal
    // one, dimmed when disabled.
    static std::shared_ptr<Button> create(
        const std::string& normal, const std::string& pressed = "", const std::string& disabled = "");

    // False, and nothing changes, when a picture is missing.
    bool setImages(const std::string& normal, const std::string& pressed, const std::string& disabled);
    void setContentSize(Size size) override; // Stretches the pictures.
    void touchEnded(const Touch& touch) override;

    // Told of every tap on any button before the button's own handler; null ends that.
    static void setTapListener(std::function<void()> listener);

protected:
    Button();
    void draw(Renderer& renderer, const Affine& toWorld, Color4 tint) override;

private:
    void fitPictures();

    std::array<std::shared_ptr<Sprite>, 3> m_pictures; // Normal, pressed, disabled; the last two may be null.
    bool m_isSizedByHand = false;
};
