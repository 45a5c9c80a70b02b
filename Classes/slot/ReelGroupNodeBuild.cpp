/*
 * Builds the group out of a screen's layout, turning placeholders into reels and taking over the
 * frames. create() makes the object and build() does the rest, since the reels need a shared
 * pointer to their group, which a constructor can't give. The reels keep the coordinates of the
 * layout while the group itself moves to the base frame, so the clip and the overlay are shifted
 * back by the same distance. The order in build() matters: the reels give the window its size, and
 * the group's position must be settled before a frame is made relative to it.
 */
#include "slot/ReelGroupNode.h"

#include "base/ConfigManager.h"
#include "engine/Clipping.h"
#include "engine/Log.h"
#include "rules/ReelStripSet.h"
#include "rules/SlotConfigData.h"

namespace {
constexpr int kGroupZ = 2;
constexpr int kClipZ = 1; // Over the frame.
constexpr int kOverlayZ = 10;
constexpr float kClipMargin = 200; // Left and right of the reels, for amounts wider than a symbol.
constexpr const char* kBaseFrame = "reel_frame";
}

std::shared_ptr<ReelGroupNode> ReelGroupNode::create(
    const std::shared_ptr<Node>& layout, const SlotConfigData& config, std::shared_ptr<const ConfigManager> spec)
{
    const auto group = initialised(new ReelGroupNode(config, std::move(spec)));
    // The speed is tested first, so a refusal for that leaves the layout untouched; a build that
    // fails later may already have removed placeholders from it.
    if (config.reelTargetVelocity > 0 && group->build(*layout))
        return group;
    log(LogLevel::Error, "", "ReelGroupNode::create: Error: Unable to create ReelGroupNode.");
    return nullptr;
}

ReelGroupNode::ReelGroupNode(const SlotConfigData& config, std::shared_ptr<const ConfigManager> spec)
    : m_spec(std::move(spec))
    , m_baseConfig(&config)
    , m_config(&config)
    , m_paylines(config.getPaylineSet())
    , m_paytable(config.getPaytableSet())
    , m_rows(config.reelRows)
    , m_columns(config.reelColumns)
{
}

bool ReelGroupNode::build(const Node& layout)
{
    setZ(kGroupZ);
    m_overlay = Node::create();
    addChild(m_overlay, kOverlayZ);
    m_clip = ClipRect::create({});
    addChild(m_clip, kClipZ);

    const std::string prefix = getGroupName();
    const auto strips = m_config->getStripSet();
    // Counts names, not reels: with the second of three placeholders missing, the third name still
    // gets strip 2, though its reel has index 1.
    int place = 0;
    for (const std::string& name : m_spec->getStringArray(prefix + ".reels"))
        if (!extractReel(layout, name, strips->getStrip(place++)))
            return false;
    // reelsBox() below needs at least one reel.
    if (m_reels.empty() || static_cast<int>(m_reels.size()) > m_columns)
        return false;
    const Rect window = reelsBox();
    // Reels from x = 100 to 1100 give a clip from -100 to 1300; the height gets no margin.
    m_clip->setRegion(
        {window.origin - Vec2 {kClipMargin, 0}, {window.size.width + 2 * kClipMargin, window.size.height}});

    if (const auto frame = layout.getChildByName(kBaseFrame)) {
        setPosition(frame->position());
        m_clip->setPosition(Vec2 {} - position());
        m_overlay->setPosition(m_clip->position());
    }
    m_basePosition = position();
    m_baseFrame = extractFrame(layout, kBaseFrame);
    constexpr std::array kAlternates {".reelFrame", ".reelFrame2", ".reelFrame3"};
    for (size_t i = 0; i < kAlternates.size(); ++i) {
        // An alternate is stored at the place of its suffix, the index that showFrame() and
        // hideFrame() take.
        m_alternateFrames[i] = extractFrame(layout, m_spec->getString(prefix + kAlternates[i]));
        if (m_alternateFrames[i])
            m_alternateFrames[i]->setVisible(false);
    }
    m_frameFadeSeconds = static_cast<float>(m_spec->getDouble(prefix + ".frameFadeTime"));
    return true;
}

// A placeholder that is missing leaves out its reel.
bool ReelGroupNode::extractReel(const Node& layout, const std::string& name, std::shared_ptr<ReelStrip> strip)
{
    const auto placeholder = layout.getChildByName(name);
    if (!placeholder) {
        log(LogLevel::Error, "", "Error: reel placeholder not found: %s", name.c_str());
        return true;
    }
    placeholder->removeFromParent();
    const Size size = placeholder->contentSize();
    const Vec2 center = placeholder->toParent().apply({size.width / 2, size.height / 2});
    const auto reel = ReelNode::createReelNode(
        static_cast<int>(m_reels.size()), name, center, size, m_config->getSymbolSet(), std::move(strip));
    // Unlike a missing placeholder, a reel that can't be made gives up the whole group.
    if (!reel)
        return false;
    // Also loads the speed and direction from the group, so it must come before the reel turns.
    reel->setReelGroup(std::static_pointer_cast<ReelGroupNode>(shared_from_this()));
    reel->setOriginalPosition(center);
    reel->setPaylineBox(m_config->paylineBoxFile);
    m_reels.push_back(reel);
    m_clip->addChild(reel, 1);
    return true;
}

std::shared_ptr<Node> ReelGroupNode::extractFrame(const Node& layout, const std::string& name)
{
    const auto frame = name.empty() ? nullptr : layout.getChildByName(name);
    if (!frame)
        return nullptr;
    frame->detach();
    // With the group at (500, 300), a frame at (510, 300) goes to (10, 0) and stays where it was
    // on the screen.
    frame->setPosition(frame->position() - position());
    addChild(frame);
    return frame;
}

Rect ReelGroupNode::reelsBox() const
{
    Rect box = m_reels.front()->boundingBox();
    for (const auto& reel : m_reels)
        box = box.united(reel->boundingBox());
    return box;
}
