#include "social/HUDLeaderboard.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/ScrollView.h"
#include "engine/SpriteFrames.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "social/HUDLBNode.h"
#include "widgets/NodeHelpers.h"

using LeaderRows = std::vector<std::shared_ptr<HUDLBNode>>;

struct LeaderboardTab {
    int tag;
    const char* button;
    const char* name; // For the log.
    const char* title;
    void (DataManager::*load)();
    bool (DataManager::*isLoaded)() const;
    LeaderRows (*makeRows)();
};

namespace {
constexpr int kTitleTag = 13062;
constexpr int kTriviaTag = 13067;
constexpr float kPollSeconds = 0.25f;

template <auto kLeader, auto kCount> LeaderRows makeRows()
{
    const DataManager& data = *DataManager::getInstance();
    LeaderRows rows;
    for (int place = 1; place <= (data.*kCount)(); ++place) {
        const auto* const leader = (data.*kLeader)(place);
        if (const auto row = leader ? HUDLBNode::create(*leader) : nullptr)
            rows.push_back(row);
    }
    return rows;
}

using Data = DataManager;
constexpr LeaderboardTab kBoards[] = {
    {13063, "button_level", "Level", "HIGHEST LEVEL ACHIEVED", &Data::loadLevelLeaderboard,
        &Data::isLevelLeaderboardLoaded, makeRows<&Data::getLevelLeader, &Data::getLevelLeaderCount>},
    {13064, "button_trophy", "Trophy", "BIGGEST TROPHY SIZE", &Data::loadTrophyLeaderboard,
        &Data::isTrophyLeaderboardLoaded, makeRows<&Data::getTrophyLeader, &Data::getTrophyLeaderCount>},
    {13065, "button_win", "Win", "GREATEST SINGLE WIN (SLOTS)", &Data::loadWinLeaderboard,
        &Data::isWinLeaderboardLoaded, makeRows<&Data::getWinLeader, &Data::getWinLeaderCount>},
    {13066, "button_winx", "WinX", "LARGEST SINGLE WIN MULTIPLE (SLOTS)", &Data::loadWinXLeaderboard,
        &Data::isWinXLeaderboardLoaded, makeRows<&Data::getWinXLeader, &Data::getWinXLeaderCount>},
    {kTriviaTag, "button_trivia", "Trivia", "MOST RIGHT ON 1ST GUESS", &Data::loadTriviaLeaderboard,
        &Data::isTriviaLeaderboardLoaded, makeRows<&Data::getTriviaLeader, &Data::getTriviaLeaderCount>},
    {13073, "button_pokerwin", "Poker Win", "GREATEST SINGLE WIN (POKER)", &Data::loadPWinLeaderboard,
        &Data::isPWinLeaderboardLoaded, makeRows<&Data::getPWinLeader, &Data::getPWinLeaderCount>},
    {13074, "button_pokerwinx", "Poker WinX", "LARGEST SINGLE WIN MULTIPLE (POKER)", &Data::loadPWinXLeaderboard,
        &Data::isPWinXLeaderboardLoaded, makeRows<&Data::getPWinXLeader, &Data::getPWinXLeaderCount>},
};

std::string titleOf(const LeaderboardTab& board)
{
    if (board.tag != kTriviaTag)
        return board.title;
    return board.title + std::string(14, ' ')
        + "Your Score: " + std::to_string(DataManager::getInstance()->getTriviaFirst());
}
}

HUDLeaderboard::HUDLeaderboard(int tabId)
    : HUDPanel(tabId)
    , m_board(std::begin(kBoards))
{
    DataManager::getInstance()->loadLevelLeaderboard();
}

HUDLeaderboard::~HUDLeaderboard() { stopMusic(); }

void HUDLeaderboard::stopMusic() { PlatformLink::stopSoundWithIndex(std::exchange(m_music, 0)); }

bool HUDLeaderboard::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDPanel::configurePanel(layout) || !panel())
        return false;
    m_activeHighlight = deepGetChildByName(panel(), "active_highlight");
    m_scrollView = panel()->getChildByName<ScrollView>("scrollview");
    if (!m_scrollView)
        return false;
    m_music = PlatformLink::playSoundFile("HUD", assetPath(), "", "S_Leaderboard_Loop.caf", "", 1, true);
    SpriteFrames::addSheet("sheet_xp.plist");
    PlatformLink::muteWithExceptions("HUD");
    showBoard(*m_board);
    return true;
}

bool HUDLeaderboard::loadLabels(const std::shared_ptr<Node>& node)
{
    if (node)
        configureLabel(node, "label_title", kTitleTag);
    return node != nullptr;
}

bool HUDLeaderboard::loadButtons(const std::shared_ptr<Node>& node)
{
    HUDPanel::loadButtons(node);
    for (const LeaderboardTab& board : kBoards)
        configureButton(board.tag, findButton(node, board.button));
    return true;
}

void HUDLeaderboard::buttonListener(Widget& sender, WidgetEvent event)
{
    const auto board = std::find_if(
        std::begin(kBoards), std::end(kBoards), [&](const LeaderboardTab& each) { return each.tag == sender.tag(); });
    if (event != WidgetEvent::Ended || isClosing() || board == std::end(kBoards)) {
        if (event == WidgetEvent::Ended && sender.tag() == HUDTabClose)
            stopMusic();
        return HUDPanel::buttonListener(sender, event);
    }
    if (board == m_board)
        return;
    m_board = board;
    if (board != std::begin(kBoards)) // The first one was fetched with the panel.
        (DataManager::getInstance()->*board->load)();
    clearLB();
    showBoard(*board);
    if (m_activeHighlight)
        m_activeHighlight->setPosition(sender.position());
}

void HUDLeaderboard::slideIn()
{
    PlatformLink::unMute();
    HUDPanel::slideIn();
}

void HUDLeaderboard::clearLB()
{
    for (const auto& row : m_rows)
        row->removeFromParent();
    m_rows.clear();
}

void HUDLeaderboard::showBoard(const LeaderboardTab& board)
{
    if (m_board != &board)
        return; // Another one was chosen meanwhile.
    setLabelString(kTitleTag, "", 0);
    if (!(DataManager::getInstance()->*board.isLoaded)()) {
        log("Delaying leaderboard display until data is ready");
        callAfter(kPollSeconds, [this, &board] { showBoard(board); });
        return;
    }
    log("showing %s Leaderboard", board.name);
    clearLB();
    setLabelString(kTitleTag, titleOf(board), 0);
    m_rows = board.makeRows();
    if (!m_rows.empty())
        return placeRows();
    std::string name = board.name;
    std::erase(name, ' ');
    log("show%sLB: No leaders found.", name.c_str());
}

void HUDLeaderboard::placeRows()
{
    const Size view = m_scrollView->contentSize();
    const Size row = m_rows.front()->rowSize();
    const auto width = static_cast<float>(static_cast<int>(row.width));
    const auto height = static_cast<float>(static_cast<int>(row.height));
    const float inner
        = std::max(static_cast<float>(m_rows.size()) * height, static_cast<float>(static_cast<int>(view.height)));
    m_scrollView->setInnerSize({view.width, inner});
    float y = inner;
    for (const auto& each : m_rows) {
        y -= height;
        each->setPosition({(view.width - width) / 2, y});
        m_scrollView->addChild(each);
    }
    m_scrollView->jumpToTop();
}
