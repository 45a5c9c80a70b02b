// What a tile is made of.
#include "lobby/GamePreviewNode.h"

#include <string>

#include "bank/ZIDManager.h"
#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Particles.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "player/DataManager.h"
#include "player/ProgressiveNode.h"
#include "shell/GameApplication.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr Size kTileSize {430, 550};
enum LabelTag { Achievements = 10004, Trophies, BankValue, BankFound, BankSize };
}

int GamePreviewNode::loadConfigData(const std::string& game)
{
    const ConfigManager& config = *m_config;
    const std::string key = "slots." + game;
    m_content = GameContent::find(config, game);
    m_levelRequired = config.getInt(key + ".levelRequired");
    m_sceneTemplate = config.getString(key + ".sceneTemplate");
    m_sceneFolder = config.getString(key + (GameApplication::isWide() ? ".sceneFolderWide" : ".sceneFolder"));
    m_specsFile = m_content.specs.name;
    m_previewScene = config.getString(key + ".previewScene");
    m_splash = config.getString(key + ".splash");
    m_stinger = config.getSound(key + ".stinger");
    m_isDisplayOnly = config.getInt(key + ".displayOnly") == 1;
    return 1;
}

int GamePreviewNode::configureForGame(const std::string& game)
{
    loadConfigData(game);
    setContentSize(kTileSize);
    setAnchor({0.5f, 0.5f});
    m_gameName = game;
    setName(game);
    m_hasBank = DataManager::getInstance()->getZIDData(game).playZodevUviraBonus;
    if (suffix(m_previewScene) == "csb")
        buildLayout();
    else
        buildPicture();
    setActionState();
    if (!m_isDisplayOnly)
        addEvents();
    return 1;
}

void GamePreviewNode::buildPicture()
{
    const auto picture = Sprite::create(m_previewScene);
    if (!picture)
        return;
    picture->setPosition({kTileSize.width / 2, kTileSize.height / 2});
    addChild(picture, -1);
}

void GamePreviewNode::buildLayout()
{
    const auto layout = loadAnimatedLayout(m_previewScene);
    if (!layout)
        return;
    layout->setAnchor({0.5f, 0.5f});
    layout->setPosition({kTileSize.width / 2, kTileSize.height / 2});
    m_lock = layout->getChildByName("lock");
    m_bank = layout->getChildByName("zid_node");
    show(m_bank, false);
    show(m_lock, false);
    if (const auto level = m_lock ? m_lock->getChildByName<Text>("label_level") : nullptr)
        level->setText(m_isDisplayOnly ? "" : std::to_string(m_levelRequired));
    const Progressive jackpot = DataManager::getInstance()->getProgresivesData(m_gameName);
    if (const auto sign = jackpot.nodeName.empty() ? nullptr : layout->getChildByName(jackpot.nodeName))
        ProgressiveNode::create(m_gameName, sign, static_cast<float>(jackpot.maxWidthLobby));

    DataManager& data = *DataManager::getInstance();
    const int achievements = data.countAchievementsForPlayer(m_gameName);
    const int trophies = data.getTrophyCount(data.getPlayerUUID(), m_gameName);
    buildTrophy(layout, achievements, trophies);
    configureDownloadButton(layout);
    configureLabel(layout, "label_achcount", Achievements);
    configureLabel(layout, "label_trophycount", Trophies);
    setLabelString(Achievements, std::to_string(achievements) + "/" + std::to_string(kAchievementsPerSlot));
    setLabelString(Trophies, std::to_string(trophies));
    if (m_hasBank)
        buildBank(layout);
    addChild(layout, -1);
}

// Either one trophy that is there or not, or nine that fill up.
void GamePreviewNode::buildTrophy(const std::shared_ptr<Node>& layout, int achievements, int trophies)
{
    m_trophyNode = deepGetChildByName(layout, "node_trophy");
    m_trophy = deepGetChildByName(layout, "trophy");
    m_medal = deepGetChildByName(layout, "medal");
    const auto sparks = deepGetChildByName<Particles>(layout, "trophy_emitter");
    const auto count = deepGetChildByName(layout, "label_achcount");
    const bool hasOneTrophy = m_trophy != nullptr;
    if (!hasOneTrophy) {
        for (int i = 0; i < kAchievementsPerSlot; ++i)
            show(deepGetChildByName(layout, "trophy_" + std::to_string(i)), false);
        if (achievements >= 1)
            m_trophy = deepGetChildByName(layout, "trophy_" + std::to_string(achievements - 1));
    }
    const bool isFillingUp = !hasOneTrophy && achievements >= 1;
    const bool isComplete = achievements == kAchievementsPerSlot;
    const bool showsTrophy = isComplete || isFillingUp;
    show(deepGetChildByName(layout, "trophy_grey"), !showsTrophy);
    show(m_trophy, showsTrophy);
    show(count, showsTrophy ? isFillingUp : hasOneTrophy);
    if (sparks && isComplete)
        sparks->restart();
    else if (sparks)
        sparks->stop();
    show(m_medal, trophies >= 1);
}

void GamePreviewNode::buildBank(const std::shared_ptr<Node>& layout)
{
    configureLabel(layout, "label_vb", BankValue);
    configureLabel(layout, "label_count", BankFound);
    configureLabel(layout, "label_max", BankSize);
    setLabelString(BankSize, std::to_string(DataManager::getInstance()->getZIDData(m_gameName).symbols.size()));
    showBankValues();
}

void GamePreviewNode::showBankValues()
{
    ZIDManager& banks = *ZIDManager::getInstance();
    setLabelString(BankValue, priceString(banks.getZIDLiveData(m_gameName).cents()));
    setLabelString(BankFound, std::to_string(banks.countSymbolsFound(m_gameName)));
    banks.dataDisplayed(m_gameName);
}

bool GamePreviewNode::configureLabel(const std::shared_ptr<Node>& root, const std::string& name, int tag)
{
    return root && m_labels.bindLabel(root, name, tag);
}

void GamePreviewNode::setLabelString(int tag, const std::string& text)
{
    if (const auto label = m_labels.label(tag))
        label->setText(text);
}

void GamePreviewNode::showLock() { show(m_lock, true); }
void GamePreviewNode::hideLock() { show(m_lock, false); }
void GamePreviewNode::showTrophy() { show(m_trophyNode, true); }
void GamePreviewNode::hideTrophy() { show(m_trophyNode, false); }
void GamePreviewNode::hideZID() { show(m_bank, false); }
void GamePreviewNode::showDownloadButton() { show(m_downloadButton, true); }
void GamePreviewNode::hideDownloadButton() { show(m_downloadButton, false); }

void GamePreviewNode::showZID()
{
    if (DataManager::getInstance()->getZIDData(m_gameName).thresholdWager > 0)
        show(m_bank, true);
}
