#include "trivia/FillTransition.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "engine/Panel.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "engine/View.h"
#include "hud/HUDManager.h"

void FillTransition::loadSettings(const ConfigManager& config, const std::string& prefix)
{
    m_width = config.getInt(prefix + ".transitionWidth");
    m_height = config.getInt(prefix + ".transitionHeight");
    m_seconds = static_cast<float>(config.getDouble(prefix + ".transitionTime"));
    m_maxAngle = static_cast<float>(config.getDouble(prefix + ".transitionMaxAngle"));
    m_images = config.getStringArray(prefix + ".transitionImages");
}

void FillTransition::start(const std::shared_ptr<Node>& layer, bool isCovering)
{
    m_layer = layer;
    m_isCovering = isCovering;
    m_elapsed = 0;
    m_placed = 0;
    if (isCovering) {
        layTiles();
        const auto cover = HUDManager::getInstance()->getLockPanel();
        cover->setFill({0, 0, 0, 0}); // Nothing opens between the tiles.
        layer->addChild(cover);
    }
    shuffleRandomly(m_tiles);
}

void FillTransition::layTiles()
{
    m_tiles.clear();
    if (m_width < 1 || m_height < 1 || m_images.empty())
        return;
    const Vec2 origin = View::get().visibleOrigin();
    const Size visible = View::get().visibleSize();
    const auto width = static_cast<float>(m_width);
    const auto height = static_cast<float>(m_height);
    bool isShifted = false;
    const int bottom = static_cast<int>(origin.y - height * m_rowOffset);
    for (int y = bottom; static_cast<float>(y) < origin.y + visible.height + height; y += m_height) {
        const float shift = isShifted ? width / 2 : 0;
        for (int x = static_cast<int>(origin.x); static_cast<float>(x) < origin.x + visible.width + width; x += m_width)
            m_tiles.push_back({.position = {static_cast<float>(x) - shift, static_cast<float>(y)}});
        isShifted = !isShifted;
    }
}

bool FillTransition::update(float seconds)
{
    m_elapsed += seconds;
    const size_t count = m_tiles.size();
    const float share = m_seconds > 0 ? m_elapsed / m_seconds : 1;
    const size_t end = std::min(static_cast<size_t>(share * static_cast<float>(count)), count);
    for (; m_placed < end; ++m_placed) {
        FillData_t& data = m_tiles[m_placed];
        if (m_isCovering)
            showFillImage(data);
        else if (const auto tile = std::exchange(data.tile, nullptr))
            tile->removeFromParent();
    }
    if (m_placed < count)
        return true;
    if (!m_isCovering)
        m_layer->removeAllChildren();
    return false;
}

void FillTransition::showFillImage(FillData_t& data)
{
    data.tile = Sprite::create(m_images[randomBits() % m_images.size()]);
    if (!data.tile)
        return;
    data.tile->setPosition(data.position);
    if (const auto degrees = static_cast<uint32_t>(2 * m_maxAngle))
        data.tile->setRotation(static_cast<float>(randomBits() % degrees) - m_maxAngle);
    m_layer->addChild(data.tile);
}
