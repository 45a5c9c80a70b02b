#include "lobby/ParallaxBackground.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/View.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kBehindScene = -100;
constexpr const char* kAddition = "background_addition"; // A decoration on every other repetition.

std::shared_ptr<Node> additionOf(const std::shared_ptr<Node>& layout)
{
    return layout ? deepGetChildByName(layout, kAddition) : nullptr;
}
}

bool ParallaxBackground::setMultiLayerBackground(const ConfigManager& config, const std::string& folder,
    const std::shared_ptr<Node>& scene, const std::shared_ptr<ScrollView>& list, CopyPlace copyPlace)
{
    const auto files = config.getStringArray("backgroundLayers");
    const auto zs = config.getIntArray("backgroundZValues");
    const auto xs = config.getDoubleArray("backgroundXValues");
    const auto ys = config.getDoubleArray("backgroundYValues");
    const auto widths = config.getDoubleArray("backgroundWidths");
    const auto speeds = config.getDoubleArray("backgroundMoveOffSet");
    const auto segments = config.getIntArray("backgroundSegments");
    const auto count = std::min({static_cast<size_t>(std::max(config.getInt("backgroundLayerCount"), 0)), files.size(),
        zs.size(), xs.size(), ys.size(), widths.size(), speeds.size(), segments.size()});
    const bool allowsAnimation = config.getInt("allowAnimated") == 1;
    const Vec2 origin = View::get().visibleOrigin();
    m_scene = scene;
    m_list = list;
    m_copyPlace = copyPlace;
    for (size_t i = 0; i < count; ++i) {
        Layer& layer = m_layers.emplace_back(Layer {.file = assetFolder(folder) + "/" + files[i],
            .start = origin + Vec2 {static_cast<float>(xs[i]), static_cast<float>(ys[i])},
            .width = static_cast<float>(widths[i]),
            .speed = static_cast<float>(speeds[i]),
            .segments = segments[i],
            .z = zs[i] + kBehindScene,
            .isAnimated = allowsAnimation && segments[i] == 1});
        layer.node = loadAnimatedLayout(layer.file);
        if (!findParts(layer)) {
            log(LogLevel::Error, "", "lobby background: layer %s can't be shown", files[i].c_str());
            layer.node = nullptr;
            continue;
        }
        layer.node->setPosition(layer.start);
        scene->addChild(layer.node, layer.z);
    }
    m_lastX = list->innerPosition().x;
    return count > 0;
}

bool ParallaxBackground::findParts(Layer& layer) const
{
    layer.background = layer.node ? layer.node->getChildByName("background") : nullptr;
    layer.panel = layer.background ? layer.background->getChildByName("background_panel") : nullptr;
    layer.image = layer.panel ? layer.panel->getChildByName<Sprite>("background_image") : nullptr;
    if (!layer.image)
        return false;
    layer.image->setAnchor({0.5f, 0.5f});
    if (const auto panel = std::dynamic_pointer_cast<Panel>(layer.panel)) {
        panel->setClipping(false);
        panel->setTouchEnabled(false);
    }
    return true;
}

void ParallaxBackground::scrollEvent()
{
    const auto list = m_list.lock();
    if (!list)
        return;
    const float distance = list->innerPosition().x - m_lastX;
    m_lastX = list->innerPosition().x;
    for (Layer& layer : m_layers)
        if (layer.node)
            move(layer, distance * layer.speed);
}

// A gap is filled before the jump back is tested: a copy made here may go at once.
void ParallaxBackground::move(Layer& layer, float distance)
{
    const float left = View::get().visibleOrigin().x;
    const float right = left + View::get().visibleSize().width;
    const float width = layer.width;
    layer.node->setX(layer.node->position().x + distance);
    if (layer.copy && layer.isAnimated && m_copyPlace == CopyPlace::Scene)
        layer.copy->setX(layer.copy->position().x + distance);

    const float x = layer.node->position().x;
    if (x >= left) {
        fillGap(layer, Side::Left);
    } else if (x + width <= right) {
        fillGap(layer, Side::Right);
    } else if (x >= left - width / 10 * 9 && x <= left - width / 10) {
        removeCopy(layer);
    }

    if (x <= left - width)
        wrap(layer, layer.start);
    else if (layer.segments >= 2 && layer.copy && x >= left + width / static_cast<float>(layer.segments))
        wrap(layer, layer.start - Vec2 {width - layer.copy->contentSize().width, 0});
    else if (x >= left + width)
        wrap(layer, layer.start);
}

void ParallaxBackground::fillGap(Layer& layer, Side side)
{
    if (layer.copy && layer.copySide == side)
        return;
    removeCopy(layer); // The player has turned round: it is out of sight on the other side.
    layer.copySide = side;
    if (layer.isAnimated)
        addLayoutCopy(layer, side);
    else
        addPictureCopy(layer, side);
}

void ParallaxBackground::addPictureCopy(Layer& layer, Side side)
{
    const bool isStrip = side == Side::Left && layer.segments != 1;
    const auto last = isStrip
        ? layer.panel->getChildByName<Sprite>("background_image_" + std::to_string(layer.segments - 1))
        : layer.image;
    const auto copy = last ? Sprite::create(last->frame()) : nullptr;
    if (!copy)
        return;
    copy->setAnchor({0.5f, 0.5f});
    copy->setScale(layer.image->scale());
    const Vec2 image = layer.image->position();
    if (isStrip)
        copy->setPosition({image.x - copy->contentSize().width * layer.image->scale(), last->position().y});
    else
        copy->setPosition({image.x + (side == Side::Left ? -layer.width : layer.width), image.y});
    layer.panel->addChild(copy);
    layer.copy = copy;
}

void ParallaxBackground::addLayoutCopy(Layer& layer, Side side)
{
    const auto copy = loadAnimatedLayout(layer.file);
    const auto scene = m_scene.lock();
    if (!copy || !scene)
        return;
    const float offset = side == Side::Left ? -layer.width : layer.width;
    copy->setScale(layer.node->scale());
    if (m_copyPlace == CopyPlace::Scene) {
        copy->setPosition(layer.node->position() + Vec2 {offset, 0});
        scene->addChild(copy, layer.z);
    } else {
        copy->setPosition(layer.background->position() + Vec2 {offset, 0});
        layer.panel->addChild(copy);
    }
    const auto addition = additionOf(layer.node);
    if (const auto other = additionOf(copy); other && addition)
        other->setVisible(!addition->isVisible());
    layer.copy = copy;
}

void ParallaxBackground::wrap(Layer& layer, Vec2 place)
{
    layer.node->setPosition(place);
    const auto addition = additionOf(layer.node);
    if (const auto other = layer.isAnimated ? additionOf(layer.copy) : nullptr; other && addition)
        addition->setVisible(other->isVisible());
    removeCopy(layer);
}

void ParallaxBackground::removeCopy(Layer& layer)
{
    if (const auto copy = std::exchange(layer.copy, nullptr))
        copy->removeFromParent();
}
