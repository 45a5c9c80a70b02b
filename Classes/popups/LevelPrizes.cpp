#include "popups/LevelPrizes.h"

#include <algorithm>
#include <string>
#include <vector>

#include "base/NumberFormat.h"
#include "engine/Sprite.h"
#include "hud/HUDManager.h"
#include "player/DataManager.h"
#include "widgets/LayoutPanel.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kPlaces = 4;
constexpr int64_t kBonusUnit = 500; // The payout of the bonus question that counts as once.

struct LevelPrize {
    std::shared_ptr<Sprite> badge {}; // Null when its picture is missing.
    std::string text {};
};

std::shared_ptr<Sprite> picture(const char* name)
{
    return Sprite::createWithFrameName(std::string("frames_xp/") + name);
}

std::vector<LevelPrize> levelPrizes(int level)
{
    DataManager& data = *DataManager::getInstance();
    const LevelMapData* const row = data.findLevelData(level);
    if (!row)
        return std::vector<LevelPrize>(kPlaces);
    SpriteFrames::addSheet("sheet_xp.plist");
    const LevelMapData* const known = data.findLevelData(level - 1);
    const LevelMapData& before = known ? *known : *row;
    const int maxBet = data.getMaxBetForLevel(level);

    std::vector<LevelPrize> prizes {{picture("hud_xp_popup_coin.png"), commaString(row->BonusCredits, true)}};
    if (row->Unlock != 0)
        prizes.push_back({HUDManager::getInstance()->getBadgeForSlot(row->Unlock), "NEW GAME!"});
    if (maxBet != data.getMaxBetForLevel(level - 1))
        prizes.push_back({picture("hud_xp_popup_betmult.png"), "MAX " + commaString(maxBet, true)});
    if (data.isQoDEnabled() && row->QoD != before.QoD)
        prizes.push_back({picture("hud_xp_popup_questionoftheday.png"), "WORTH " + commaString(row->QoD, true)});
    if (row->BonusQ != before.BonusQ)
        prizes.push_back(
            {picture("hud_xp_popup_timer_bonus.png"), "PAYS " + std::to_string(row->BonusQ / kBonusUnit) + "x"});
    if (data.getPlayerVIPTierIndex() > 0)
        prizes.push_back({picture("vip_points.png"), std::to_string(data.getVIPPointsAwardedForLevel(level))});
    prizes.resize(kPlaces);
    return prizes;
}

// Those left over go, and the others close up to the middle.
void arrangePlaces(const std::shared_ptr<Node>& node, int used)
{
    std::vector<std::shared_ptr<Node>> places;
    for (int place = 0; place < kPlaces; ++place)
        if (const auto found = deepGetChildByName(node, "prize_" + std::to_string(place + 1)))
            places.push_back(found);
    if (places.size() != kPlaces)
        return;
    const float distance = places[1]->position().x - places[0]->position().x;
    for (int place = 0; place < kPlaces; ++place) {
        const Vec2 position = places[place]->position();
        places[place]->setPosition({position.x + distance * static_cast<float>(kPlaces - used) / 2, position.y});
        places[place]->setVisible(place < used);
    }
}
}

bool bindLevelPrizes(LayoutPanel& panel, const std::shared_ptr<Node>& node, int firstTag)
{
    for (int place = 0; place < kPlaces; ++place)
        panel.configureLabel(node, "label_prize_" + std::to_string(place + 1), firstTag + place);
    return node != nullptr;
}

void showLevelPrizes(LayoutPanel& panel, const std::shared_ptr<Node>& node, int level, int firstTag, int maxWidth)
{
    const std::vector<LevelPrize> prizes = levelPrizes(level);
    for (int place = 0; place < kPlaces; ++place) {
        const auto holder = deepGetChildByName(node, "node_prize_" + std::to_string(place + 1));
        if (holder && prizes[place].badge)
            holder->addChild(prizes[place].badge);
        panel.setLabelString(firstTag + place, prizes[place].text, maxWidth);
    }
    const auto isUsed = [](const LevelPrize& prize) { return !prize.text.empty(); };
    arrangePlaces(node, static_cast<int>(std::ranges::count_if(prizes, isUsed)));
}
