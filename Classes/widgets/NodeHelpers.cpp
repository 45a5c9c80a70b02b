#include "widgets/NodeHelpers.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "base/NumberFormat.h"
#include "engine/Clock.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/Timeline.h"

namespace {
constexpr float kHueSeconds = 1.0f / 30;

// There and back, each way in half the time.
ActionPtr thereAndBack(Ease there, ActionPtr go, Ease back, ActionPtr comeBack)
{
    return Action::sequence({Action::ease(there, std::move(go)), Action::ease(back, std::move(comeBack))});
}

void runPulse(const std::shared_ptr<Node>& node, ActionPtr action)
{
    action->setTag(kPulseTag);
    node->runAction(std::move(action));
}
}

void genericPulse(const std::shared_ptr<Node>& node, float scale, float seconds, int times)
{
    const auto once = thereAndBack(
        Ease::SineOut, Action::scaleTo(seconds / 2, scale), Ease::SineIn, Action::scaleTo(seconds / 2, 1));
    runPulse(node, Action::repeat(times, once));
}

void genericPulseLoop(const std::shared_ptr<Node>& node, float scale, float seconds)
{
    genericPulseLoop2(node, 1, scale, seconds);
}

void genericPulseLoop2(const std::shared_ptr<Node>& node, float scaleA, float scaleB, float seconds)
{
    runPulse(node,
        Action::repeatForever(thereAndBack(Ease::SineInOut, Action::scaleTo(seconds / 2, scaleB), Ease::SineInOut,
            Action::scaleTo(seconds / 2, scaleA))));
}

void genericFade(const std::shared_ptr<Node>& node, uint8_t opacity, float seconds, int times)
{
    const auto once = thereAndBack(
        Ease::SineOut, Action::fadeTo(seconds / 2, opacity), Ease::SineIn, Action::fadeTo(seconds / 2, 255));
    runPulse(node, Action::repeat(times, once));
}

void genericFadeLoop(const std::shared_ptr<Node>& node, uint8_t opacity, float seconds)
{
    runPulse(node,
        Action::repeatForever(thereAndBack(
            Ease::SineInOut, Action::fadeTo(seconds / 2, opacity), Ease::SineInOut, Action::fadeTo(seconds / 2, 255))));
}

void genericRotate(const std::shared_ptr<Node>& node, float seconds, int turns)
{
    node->runAction(Action::repeatForever(Action::rotateBy(seconds, static_cast<float>(turns) * 360)));
}

void cancelPulse(const std::shared_ptr<Node>& node)
{
    node->stopAllActions();
    node->setScale(1);
}

void cancelFade(const std::shared_ptr<Node>& node)
{
    node->stopAllActions();
    node->setOpacity(255);
}

void recursivePause(const std::shared_ptr<Node>& node)
{
    node->pause();
    for (const auto& child : node->children())
        recursivePause(child);
}

void recursiveResume(const std::shared_ptr<Node>& node)
{
    node->resume();
    for (const auto& child : node->children())
        recursiveResume(child);
}

std::vector<std::shared_ptr<Node>> deepSearch(const std::shared_ptr<Node>& root, const std::string& text)
{
    std::vector<std::shared_ptr<Node>> found;
    for (const auto& child : root->children()) {
        if (child->name().find(text) != std::string::npos)
            found.push_back(child);
        const auto deeper = deepSearch(child, text);
        found.insert(found.end(), deeper.begin(), deeper.end());
    }
    return found;
}

std::shared_ptr<Node> deepGetChildByName(const std::shared_ptr<Node>& root, const std::string& name)
{
    if (!root)
        return nullptr;
    if (auto child = root->getChildByName(name))
        return child;
    for (const auto& child : root->children())
        if (auto found = deepGetChildByName(child, name))
            return found;
    return nullptr;
}

void show(const std::shared_ptr<Node>& node, bool isVisible)
{
    if (node)
        node->setVisible(isVisible);
}

std::shared_ptr<Node> loadAnimatedLayout(const std::string& file)
{
    auto layout = loadLayout(file);
    const auto timeline = layout ? Timeline::create(file) : nullptr;
    if (!timeline)
        return nullptr;
    timeline->play();
    layout->runAction(timeline);
    return layout;
}

std::shared_ptr<Node> loadPicture(const std::string& file)
{
    if (suffix(file) == "csb")
        return loadAnimatedLayout(file);
    return Sprite::create(file);
}

void ignoreFirstTaps(Node& popup)
{
    constexpr Size kEndless {1'000'000, 1'000'000}; // It covers the screen while the popup is still tiny.
    const auto cover = Panel::create(kEndless);
    cover->setAnchor({0.5f, 0.5f});
    cover->setTouchEnabled(true);
    cover->runAction(Action::sequence({Action::delay(0.5f), Action::removeSelf()}));
    popup.addChild(cover, std::numeric_limits<int>::max());
}

void closePopup(Node& popup, const ActionPtr& motion)
{
    popup.stopAllActions();
    ignoreFirstTaps(popup);
    popup.runAction(Action::sequence({motion, Action::removeSelf()}));
}

void resizeLabel(Text& label, float maxWidth)
{
    label.setScale(1);
    const float width = label.renderedWidth();
    if (width > maxWidth)
        label.setFontSize(maxWidth / width * label.fontSize());
}

double scaleToFill(Size content, Size frame)
{
    const float height = frame.height == 0 ? 0 : content.height / frame.height;
    const float width = frame.width == 0 ? 0 : content.width / frame.width;
    if (height == 0 || width == 0)
        return 1;
    return 1.0 / static_cast<double>(std::min(height, width));
}

void setHueByClock(Node& node, float speed)
{
    constexpr double kPi = 3.141592653589793;
    const double seconds = static_cast<double>(Clock::current()->steadyNanoseconds()) / 1e9;
    const double period = static_cast<double>(0.35f / speed);
    const auto channel = [&](float rate) {
        const double wave = std::sin(seconds * static_cast<double>(rate) * kPi / period);
        return static_cast<uint8_t>(std::min((wave + 1) * 96 + 64, 255.0)); // The crest would be 256.
    };
    node.setColor({channel(1), channel(1.7f), channel(1.3f)});
}

void hueCycle(const std::shared_ptr<Node>& node, float speed)
{
    setHueByClock(*node, speed);
    const auto again = [weak = std::weak_ptr(node), speed] {
        if (const auto cycled = weak.lock())
            hueCycle(cycled, speed);
    };
    node->callAfter(kHueSeconds, again);
}

void hueCycleScene(const std::shared_ptr<Node>& root, float speed)
{
    for (const auto& node : deepSearch(root, "hueCycle_"))
        hueCycle(node, speed);
}

void dumpSymbols(const std::string& title, const std::vector<std::string>& texts, int rows, int columns)
{
    constexpr const char* kLine = "------------------------------";
    log("%s", kLine);
    log("-- %s --", title.c_str());
    for (int row = 0; row < rows; ++row) {
        std::string line;
        for (int column = 0; column < columns; ++column)
            line += "  " + texts[static_cast<size_t>(column * rows + row)];
        log("%s", line.c_str());
    }
    log("%s", kLine);
}
