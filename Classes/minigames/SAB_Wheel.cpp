#include "minigames/SAB_Wheel.h"

#include "base/ConfigManager.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "engine/SpriteFrames.h"
#include "player/DataManager.h"
#include "popups/GP_YouWon.h"
#include "rules/SpecKeys.h"
#include "widgets/NodeHelpers.h"

namespace {
bool fail(const char* text)
{
    log(LogLevel::Error, "", "%s", text);
    return false;
}
}

std::shared_ptr<SAB_Wheel> SAB_Wheel::create(WheelSetup setup) { return initialised(new SAB_Wheel(std::move(setup))); }

SAB_Wheel::~SAB_Wheel()
{
    if (m_mask)
        m_mask->removeFromParent();
    if (m_total)
        m_total->removeFromParent();
    log("SAB_Wheel deleted");
}

void SAB_Wheel::RunBonus(const std::shared_ptr<Node>& parent, Vec2 position, int z)
{
    m_revealPosition = position;
    StandAloneBonus::RunBonus(parent, position - Vec2 {0, 1080}, z, 0); // One screen below its place.
    m_mask = getMaskPanel(); // Now: until the wheel comes, a tap would open something below it.
    parent->addChild(m_mask, z - 1);
}

bool SAB_Wheel::loadWheel()
{
    const std::string file = m_setup.config->getString(m_setup.dataSection + ".wheelNode");
    m_segmentCount = m_setup.config->getInt(m_setup.dataSection + ".segmentCount");
    if (file.empty())
        return fail("SAB_Wheel::loadWheel Error: Missing wheel node name.");
    m_wheel = loadLayout(file);
    if (!m_wheel)
        return fail(("SAB_Wheel::loadWheel: Unable to load wheel file: " + file).c_str());
    m_segmentNode = m_wheel->getChildByName("segment_node");
    m_particleNode = m_wheel->getChildByName("particle_node");
    const auto pointer = m_wheel->getChildByName("pointer_node");
    m_redPointer = pointer ? pointer->getChildByName("pointer_red") : nullptr;
    show(m_redPointer, false);
    if (!m_segmentNode)
        return fail("SAB_Wheel::loadWheel: Missing segmentNode.");
    if (!loadWheelData())
        return fail("SAB_Wheel::loadWheel: Unable to load wheel data.");
    if (!loadSegments(m_wheelIndex))
        return fail("SAB_Wheel::loadWheel: Unable to load wheel segments.");
    m_wheel->setScale(kSmallScale);
    addChild(m_wheel);
    return true;
}

bool SAB_Wheel::loadWheelData()
{
    const ConfigManager& config = *m_setup.config;
    const std::string& section = m_setup.dataSection;
    const std::string sheet = config.getString(section + ".wheelSheet");
    if (sheet.empty())
        return fail("SAB_Wheel::loadWheelData: missing wheel segment sprite sheet");
    SpriteFrames::addSheet(sheet);
    m_sets = readWheelSets(SpecKeys(config, section));
    return !m_sets.empty() && hasFramesOfAllSets();
}

// The super wheel's are first needed in the middle of a game: too late to find one missing.
bool SAB_Wheel::hasFramesOfAllSets() const
{
    for (const WheelSegments& segments : m_sets)
        for (const auto& [index, segment] : segments)
            if (!SpriteFrames::has(segment.image))
                return fail(("SAB_Wheel::loadSegments: unable to load segment: " + segment.image).c_str());
    return true;
}

bool SAB_Wheel::loadSegments(int wheel)
{
    for (int i = 0; i < m_segmentCount; ++i)
        if (!loadSegment(m_sets[wheel][i].image, i, -wheel))
            return false;
    return true;
}

bool SAB_Wheel::loadSegment(const std::string& image, int index, int z)
{
    const auto segment = Sprite::createWithFrameName(image);
    if (!segment)
        return fail(("SAB_Wheel::loadSegments: unable to load segment: " + image).c_str());
    segment->setAnchor({0.5f, 0});
    segment->setPosition({0, 0});
    segment->setRotation(static_cast<float>(-index) * segmentAngle());
    m_segmentSprites[index] = segment;
    m_segmentNode->addChild(segment, z);
    return true;
}

bool SAB_Wheel::loadButtons()
{
    const std::string size = std::to_string(m_setup.multiplier) + "x";
    configureButton(kButtonTag, findButton(m_wheel, "button_" + size));
    m_cap = deepGetChildByName(m_wheel, "cap_" + size);
    const auto button = getButton(kButtonTag);
    if (!button)
        return fail("loadButtons: missing wheel button");
    if (!m_cap)
        return fail("loadButtons: missing wheel cap");
    button->setEnabled(true);
    button->setTouchEnabled(true);
    button->setVisible(true);
    m_cap->setVisible(false);
    return true;
}

void SAB_Wheel::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    if (sender.tag() == kButtonTag)
        m_isPressed = true;
    else
        log(LogLevel::Error, "", "SAB_Wheel::buttonListener: ERROR: unknown button touched.  Tag: %d", sender.tag());
}

int SAB_Wheel::getWheelStop()
{
    if (m_stops.empty())
        drawStops();
    return m_stops.at(m_wheelIndex);
}

// The super wheel's, too, and all is owed at once: else one could end the app at a poor stop and draw again.
void SAB_Wheel::drawStops()
{
    const WheelSegmentData* last = nullptr;
    for (const WheelSegments& segments : m_sets) {
        const float target = randomReal() * static_cast<float>(wheelWeight(segments));
        m_stops.push_back(segmentIndexByWeight(segments, static_cast<int>(target)));
        last = &segments.at(m_stops.back());
        if (last->type != WheelSegmentType::SuperWheel)
            break;
    }
    const int64_t amount = last->value * m_setup.multiplier;
    if (last->type == WheelSegmentType::Numeric)
        DataManager::getInstance()->oweCredits(amount);
    else if (last->type == WheelSegmentType::Bells)
        DataManager::getInstance()->oweBells(amount);
    if (m_setup.onDrawn)
        m_setup.onDrawn(last->type);
}

std::shared_ptr<Sprite> SAB_Wheel::getSegment(int index) const
{
    const auto found = m_segmentSprites.find(index);
    return found == m_segmentSprites.end() ? nullptr : found->second;
}

int64_t SAB_Wheel::getSegmentValue(int wheel, int index) const
{
    return m_sets.at(wheel).at(index).value * m_setup.multiplier;
}

const WheelSegmentData& SAB_Wheel::stopSegment() const { return m_sets.at(m_wheelIndex).at(m_stopIndex); }
