/*
 * Finds the texts that a player can see by searching the shown scene from front to back, and taps
 * what can be reached within a time limit. A path is matched step by step at any depth.
 * Constructing a Stage puts its own empty scene on, replacing the one before.
 */
#include "support/Stage.h"

#include <gtest/gtest.h>

#include "engine/BitmapText.h"
#include "engine/Text.h"
#include "engine/TextField.h"

namespace {
constexpr float kPatienceSeconds = 5;

class EmptyScene : public LayeredScene {
public:
    static std::shared_ptr<EmptyScene> create() { return initialised(new EmptyScene); }
};

// Null means that the node is no text at all; an empty text still gives a pointer.
const std::string* textOf(const Node& node)
{
    if (const auto* text = dynamic_cast<const Text*>(&node))
        return &text->text();
    if (const auto* text = dynamic_cast<const BitmapText*>(&node))
        return &text->text();
    const auto* field = dynamic_cast<const TextField*>(&node);
    return field ? &field->text() : nullptr;
}

const std::string* findText(const Node& root, const std::string& path)
{
    const size_t slash = path.find('/');
    const auto& children = root.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        const Node& node = **child;
        // A hidden node hides all that is below it, too.
        if (!node.isVisible())
            continue;
        const std::string* found = nullptr;
        if (node.name() == path.substr(0, slash))
            found = slash == std::string::npos ? textOf(node) : findText(node, path.substr(slash + 1));
        // Also after a match without a text: with "A/B" and an outer A that has no B, an A further
        // inside still counts.
        if (!found)
            found = findText(node, path);
        if (found)
            return found;
    }
    return nullptr;
}
}

std::string textOnStage(const std::string& path)
{
    const auto scene = sceneOnStage();
    const std::string* text = scene ? findText(*scene, path) : nullptr;
    return text ? *text : "";
}

Stage::Stage()
    : m_scene(EmptyScene::create())
{
    Director::get().runScene(m_scene);
}

bool Stage::tap(const std::string& path)
{
    const bool isTapped = runUntil([&] { return canTap(path); }, kPatienceSeconds) && Driver::tap(path);
    EXPECT_TRUE(isTapped) << path << " can't be tapped";
    return isTapped;
}
