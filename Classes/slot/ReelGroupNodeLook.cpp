/*
 * Finds places in the reel window, exchanges the frames, resizes the window and moves the whole
 * group. Rocking and shaking set the position as a distance from m_basePosition, not from the last
 * position, so errors don't add up and stopping returns to the same place. Whether rows, rocking
 * and the rotated region are allowed depends on the configuration the group was made with, even
 * while a bonus has set another; symbol heights come from the current one.
 */
#include "slot/ReelGroupNode.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Clipping.h"
#include "rules/SlotConfigData.h"

namespace {
constexpr int kLayoutRows = 3; // The layout places its reels for a window of these.
constexpr float kRotatedWidth = 1400;
constexpr float kRockDegrees = 6;
constexpr float kRockDistance = 80;
constexpr float kShakeDistance = 5;
constexpr float kShakeSeconds = 3;
}

Vec2 ReelGroupNode::getCenterPos() const
{
    const Rect box = reelsBox();
    return m_clip->toWorld(box.origin + Vec2 {box.size.width / 2, box.size.height / 2});
}

Vec2 ReelGroupNode::getCellCenter(int position) const
{
    // With 3 rows and 5 reels, position 7 is row 1 of reel 2. A position past the end, such as 16,
    // falls on the last reel, 4, in row 1.
    const int reel = std::clamp(position / m_rows, 0, static_cast<int>(m_reels.size()) - 1);
    return m_reels[reel]->getCellCenter(position % m_rows);
}

float ReelGroupNode::placeInWindow(float middle, float width) const
{
    const Rect box = reelsBox();
    const float center = box.minX() + box.size.width / 2;
    // In a window from 100 to 1100, something 300 wide has room for 350 either way of 600, so a
    // wanted middle of 150 becomes 250. Anything wider than the window gets no room and is
    // centred.
    const float room = std::max((box.size.width - width) / 2, 0.0F);
    return std::clamp(middle, center - room, center + room);
}

void ReelGroupNode::showFrame(size_t alternate)
{
    const auto& frame = m_alternateFrames[alternate];
    if (!frame)
        return;
    frame->setVisible(true);
    frame->setOpacity(m_frameFadeSeconds > 0 ? 0 : 255);
    if (m_frameFadeSeconds > 0)
        frame->runAction(Action::fadeIn(m_frameFadeSeconds));
    if (!m_baseFrame)
        return;
    // After the fade the base frame is still visible but has no opacity, so hideFrame() must
    // restore both.
    if (m_frameFadeSeconds > 0)
        m_baseFrame->runAction(Action::fadeOut(m_frameFadeSeconds));
    else
        m_baseFrame->setVisible(false);
}

void ReelGroupNode::hideFrame(size_t alternate)
{
    const auto& frame = m_alternateFrames[alternate];
    // An alternate that isn't shown leaves the base frame and its actions alone.
    if (!frame || !frame->isVisible())
        return;
    frame->stopAllActions();
    frame->setVisible(false);
    if (!m_baseFrame)
        return;
    // A fade still running would go on taking the opacity down after it is restored.
    m_baseFrame->stopAllActions();
    m_baseFrame->setOpacity(255);
    m_baseFrame->setVisible(true);
}

void ReelGroupNode::setGroupRows(int rows)
{
    if (!m_baseConfig->useStencil)
        return;
    m_rows = rows;
    const auto height = static_cast<float>(m_config->symbolHeight);
    for (const auto& reel : m_reels) {
        reel->setRowCount(rows);
        // Keeps the bottom edge in place: 5 rows of 100 move the middle up by 100, and the clip
        // grows upwards from the same origin. Starting from the original position lets repeated
        // calls replace each other.
        reel->setPosition(reel->getOriginalPosition() + Vec2 {0, static_cast<float>(rows - kLayoutRows) * height / 2});
    }
    setClippingHeight(static_cast<float>(rows) * height);
    resetReels();
}

void ReelGroupNode::setClippingHeight(float height)
{
    const Rect region = m_clip->region();
    m_clip->setRegion({region.origin, {region.size.width, height}});
}

void ReelGroupNode::setRotatedClippingRegion(int rows)
{
    if (m_baseConfig->useStencil)
        return;
    const auto height = static_cast<float>(rows * m_config->symbolHeight);
    m_clip->setRegion({{0, m_reels.front()->position().y - height / 2}, {kRotatedWidth, height}});
}

void ReelGroupNode::dimReels(uint8_t opacity)
{
    for (const auto& reel : m_reels)
        reel->dimReel(opacity);
}

void ReelGroupNode::unDimReels()
{
    for (const auto& reel : m_reels)
        reel->unDimReel();
}

void ReelGroupNode::startRockReels()
{
    if (!m_baseConfig->useStencil)
        return;
    m_rockTimer.mark();
    m_isRocking = true;
    m_rockStopRequested = false;
}

void ReelGroupNode::stopRockReels(bool atOnce)
{
    if (!m_isRocking)
        return;
    m_rockStopRequested = true;
    if (!atOnce)
        return;
    m_isRocking = false;
    setRotation(0);
    setPosition(m_basePosition);
}

// To one side and back in a second.
void ReelGroupNode::rock()
{
    const float swing = std::sin(m_rockTimer.elapsed() * std::numbers::pi_v<float>);
    // Waits until the tilt is under one degree, which is at most about 13 units from the middle,
    // so that the jump to rest is small.
    if (m_rockStopRequested && std::abs(kRockDegrees * swing) < 1)
        return stopRockReels(true);
    setRotation(kRockDegrees * swing);
    setPosition(m_basePosition + Vec2 {kRockDistance * swing, 0});
}

void ReelGroupNode::startShakeReels()
{
    m_shakeTimer.mark();
    m_isShaking = true;
}

void ReelGroupNode::stopShakeReels()
{
    m_isShaking = false;
    setPosition(m_basePosition);
}

void ReelGroupNode::shake()
{
    if (m_shakeTimer.waitFor(kShakeSeconds))
        return stopShakeReels();
    // The side changes with each call, so two successive positions are 10 units apart.
    const float distance = m_shakesLeft ? -kShakeDistance : kShakeDistance;
    m_shakesLeft = !m_shakesLeft;
    setPosition(m_basePosition + Vec2 {distance, 0});
}
