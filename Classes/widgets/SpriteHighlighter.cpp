#include "widgets/SpriteHighlighter.h"

#include "engine/Random.h"
#include "engine/Sprite.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kMargin = 20;
constexpr float kSweepSeconds = 1.5f;

void setBlend(const std::shared_ptr<Node>& node, Blend blend)
{
    if (const auto sprite = std::dynamic_pointer_cast<Sprite>(node))
        sprite->setBlend(blend);
}
}

SpriteHighlighter::SpriteHighlighter(const std::shared_ptr<Node>& root, const std::string& frameName,
    const std::string& maskName, const std::string& highlightName)
    : m_frame(deepGetChildByName(root, frameName))
    , m_mask(deepGetChildByName(root, maskName))
    , m_highlight(deepGetChildByName(root, highlightName))
{
    if (!m_frame || !m_highlight)
        return;
    m_frameSize = m_frame->boundingBox().size;
    m_highlightSize = m_highlight->boundingBox().size;
    setBlend(m_highlight, {BlendFactor::Zero, BlendFactor::OneMinusSourceAlpha});
    setBlend(m_mask, {BlendFactor::OneMinusDestinationAlpha, BlendFactor::DestinationAlpha});
    hideMask();
}

SpriteHighlighter::~SpriteHighlighter()
{
    if (m_highlight)
        m_highlight->stopAllActions();
}

void SpriteHighlighter::startHighlight()
{
    if (!m_frame || !m_highlight)
        return;
    m_highlight->stopAllActions();
    scheduleNextHighlight();
}

void SpriteHighlighter::stopHighlight()
{
    if (!m_frame || !m_highlight)
        return;
    m_highlight->stopAllActions();
    hideMask();
}

void SpriteHighlighter::beginHighlight()
{
    const Vec2 place = m_frame->position();
    resetMask();
    const Vec2 end {place.x + m_frameSize.width - m_highlightSize.width - kMargin, place.y};
    m_highlight->runAction(
        Action::sequence({Action::moveTo(kSweepSeconds, end), Action::call([this] { hideMask(); })}));
    scheduleNextHighlight();
}

void SpriteHighlighter::scheduleNextHighlight()
{
    const float wait = static_cast<float>(static_cast<unsigned>(randomReal() * 100)) / 10 + 10;
    m_highlight->callAfter(wait, [this] { beginHighlight(); });
}

void SpriteHighlighter::resetMask() { m_highlight->setPosition(m_frame->position() + Vec2 {kMargin, 0}); }
void SpriteHighlighter::hideMask() { m_highlight->setPosition(m_frame->position() - Vec2 {m_highlightSize.width, 0}); }
