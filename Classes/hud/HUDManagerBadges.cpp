// The badges in the middle of a slot: whether the bet is high enough for a feature.
#include "hud/HUDManager.h"

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

struct HUDManager::Badge {
    const char* name;
    const char* configKey;
    float xOfThree;
    float xPaired;
    bool wasEligible = false; // Of the last one shown, whichever node and HUD that was.
};

namespace {
constexpr int kBadgeZ = 300;
constexpr float kMiddleX = 960;
constexpr float kMiddleY = 540;
constexpr float kSmallScale = 0.01f;
}

// The three features side by side; fewer stand as a pair or alone.
HUDManager::Badge HUDManager::s_badges[] = {
    {"eligibleTsM", "eligibleTsMNode", 560, 760},
    {"eligibleZID", "eligibleZIDNode", 960, 1160},
    {"eligiblePJB", "eligiblePJBNode", 1360, 1160},
};

std::shared_ptr<Node> HUDManager::makeBadge(const Badge& badge, const std::string& file, int64_t minBet)
{
    const std::string path = addAssetFolder("HUD") + "/" + file;
    const std::string place = std::string("HUDManager::show") + static_cast<char>(std::toupper(badge.name[0]));
    const auto node = loadLayout(path);
    if (!node) {
        log(LogLevel::Error, "", "%s%s: unable to load scene: %s", place.c_str(), badge.name + 1, path.c_str());
        return nullptr;
    }
    const auto label = deepGetChildByName<Text>(node, "label_minbet");
    if (!label) {
        log(LogLevel::Error, "", "%s%s: can't find label_minbet", place.c_str(), badge.name + 1);
        return nullptr;
    }
    label->setText(commaString(minBet, true));
    node->setName(badge.name);
    return node;
}

void HUDManager::showEligible(Badge& badge, bool isEligible, int64_t minBet, bool isPaired, int featureCount)
{
    const std::string file = m_config->getString(badge.configKey);
    if (file.empty() || !m_root)
        return;
    auto node = m_root->getChildByName(badge.name);
    if (!node) {
        badge.wasEligible = !isEligible; // A new badge always sounds.
        node = makeBadge(badge, file, minBet);
        if (!node)
            return;
        node->setPosition({featureCount == 3 ? badge.xOfThree : isPaired ? badge.xPaired : kMiddleX, kMiddleY});
        m_root->addChild(node, kBadgeZ);
        node->setScale(kSmallScale);
        node->runAction(Action::ease(Ease::BounceOut, Action::scaleTo(0.5f, 1)));
    }
    if (badge.wasEligible != isEligible)
        PlatformLink::playSoundFile(
            "HUD", assetFolder("HUD"), "", isEligible ? "ThresholdBetYes.mp3" : "ThresholdBetNo.mp3", "", 1, false);
    show(deepGetChildByName(node, "node_eligible"), isEligible);
    show(deepGetChildByName(node, "node_noteligible"), !isEligible);
    badge.wasEligible = isEligible;
}

void HUDManager::hideEligible(const Badge& badge)
{
    if (const auto node = m_root ? m_root->getChildByName(badge.name) : nullptr)
        node->runAction(
            Action::sequence({Action::ease(Ease::BackIn, Action::scaleTo(0.25f, kSmallScale)), Action::removeSelf()}));
}

void HUDManager::showEligibleTsM(bool isEligible, int64_t minBet, bool isPaired, int featureCount)
{
    showEligible(s_badges[0], isEligible, minBet, isPaired, featureCount);
}

void HUDManager::showEligibleZID(bool isEligible, int64_t minBet, bool isPaired, int featureCount)
{
    showEligible(s_badges[1], isEligible, minBet, isPaired, featureCount);
}

void HUDManager::showEligiblePJB(bool isEligible, int64_t minBet, bool isPaired, int featureCount)
{
    showEligible(s_badges[2], isEligible, minBet, isPaired, featureCount);
}

void HUDManager::hideEligibleTsM() { hideEligible(s_badges[0]); }
void HUDManager::hideEligibleZID() { hideEligible(s_badges[1]); }
void HUDManager::hideEligiblePJB() { hideEligible(s_badges[2]); }
