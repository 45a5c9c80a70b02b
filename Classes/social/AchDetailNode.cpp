#include "social/AchDetailNode.h"

#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Text.h"
#include "hud/HUDManager.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"

std::shared_ptr<AchDetailNode> AchDetailNode::createdetail(
    const std::string& ownerUUID, const std::string& slot, const std::string& sceneFile)
{
    const auto root = loadLayout(sceneFile);
    if (!root) {
        log(LogLevel::Error, "", "loadPanel: unable to load scene: %s", sceneFile.c_str());
        return nullptr;
    }
    const std::shared_ptr<AchDetailNode> detail(new AchDetailNode);
    if (!detail->configureScene(root))
        return nullptr;
    detail->configureAchievements(ownerUUID, slot);
    detail->addChild(root);
    ignoreFirstTaps(*detail);
    return detail;
}

bool AchDetailNode::configureScene(const std::shared_ptr<Node>& root)
{
    const auto panel = root->getChildByName("panel");
    const auto scroll = panel ? panel->getChildByName<ScrollView>("scroll") : nullptr;
    m_bars = scroll ? scroll->getChildByName("bars") : nullptr;
    const auto button = panel ? panel->getChildByName<Widget>("button_close") : nullptr;
    if (!m_bars || !button) {
        log(LogLevel::Error, "", "AchDetailNode: unable to find %s", m_bars ? "button_close" : "\"bars\" node");
        return false;
    }
    button->setHandler([this](Widget&, WidgetEvent event) {
        if (event == WidgetEvent::Ended)
            close();
    });
    m_blockPanel = HUDManager::getInstance()->getMaskPanel();
    m_blockPanel->setAnchor({0.5f, 0.5f});
    m_blockPanel->setPosition({0, 0});
    addChild(m_blockPanel, -1);
    return true;
}

void AchDetailNode::close()
{
    if (const auto block = std::exchange(m_blockPanel, nullptr))
        block->removeFromParent();
    closePopup(*this, Action::scaleTo(0.3f, 0.02f));
}

void AchDetailNode::showText(const std::string& label, const std::string& text) const
{
    const auto found = deepGetChildByName<Text>(m_bars, label);
    if (!found)
        return log(LogLevel::Error, "", "Error: Label %s not found", label.c_str());
    found->setText(text);
    found->setShadow();
}

void AchDetailNode::configureAchievements(const std::string& ownerUUID, const std::string& slot) const
{
    const DataManager& data = *DataManager::getInstance();
    const AchievementResults results = data.getAchievementsForUUID(ownerUUID);
    const bool isOwn = ownerUUID == data.getPlayerUUID();
    int total = 0;
    bool hasAll = true;
    for (int i = 0; i < kAchievementsPerSlot; ++i) {
        const auto result = results.find({slot, i});
        const bool isEarned = result != results.end();
        hasAll &= isEarned;
        total += isEarned ? result->second : 0;
        const std::string number = std::to_string(i);
        showText("label_desc_" + number, data.getAchievementData(slot, i).description);
        showText("label_betmult_" + number, isEarned && isOwn ? std::to_string(result->second) : "");
        for (const auto& [mark, isShown] : {std::pair("check_", isEarned), std::pair("disable_", !isEarned)})
            show(deepGetChildByName(m_bars, mark + number), isShown);
    }
    const int paidFor = static_cast<int>(static_cast<float>(total)); // As the tile sums it.
    showText("label_award", hasAll ? std::to_string(data.computeTrophyAward(paidFor)) : "--");
    showText("label_size", hasAll ? std::to_string(total) : "--");
}
