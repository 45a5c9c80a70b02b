#include "store/HUDMultistorePanel.h"

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Button.h"
#include "engine/Log.h"
#include "engine/ScrollView.h"
#include "engine/SpriteFrames.h"
#include "engine/Text.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "store/MS_CoinsNode.h"
#include "store/MS_ComingSoonNode.h"
#include "store/MS_MyPrizesNode.h"
#include "store/MS_PrizesNode.h"
#include "store/MS_WheelsNode.h"
#include "store/StoreConfig.h"
#include "vip/GP_VIPDetail.h"
#include "vip/VIPPopups.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"
#include "widgets/TapSound.h"

namespace {
constexpr const char* kPageButtons[] = {"button_coins", "button_wheels", "button_prizes", "button_myprizes"};
constexpr int kPageButtonCount = std::size(kPageButtons);
enum Tag { Coins, ZodevUvira, Bells, FirstPage, Badge = FirstPage + kPageButtonCount };
constexpr const char* kPictures = "store.plist";
constexpr const char* kShownPage = "tabContent";
constexpr int kCreditsWidth = 260;
constexpr int kScrollZ = 10;
constexpr int kDetailZ = 300;
constexpr float kCardScale = 0.26F;

std::shared_ptr<MS_ContentNode> makePage(const StorePage& page, const std::string& kind)
{
    if (kind == "coins")
        return MS_CoinsNode::create(page);
    if (kind == "wheels")
        return MS_WheelsNode::create(page);
    if (kind == "prizes")
        return MS_PrizesNode::create(page);
    if (kind == "myprizes")
        return MS_MyPrizesNode::create(page);
    if (kind == "comingsoon")
        return MS_ComingSoonNode::create(page);
    log(LogLevel::Error, "", "HUDMultistorePanel: invalid tab template: %s", kind.c_str());
    return nullptr;
}
}

HUDMultistorePanel::HUDMultistorePanel(int tabId, int startPage)
    : HUDPanel(tabId)
    , m_startPage(startPage)
{
}

std::shared_ptr<HUDMultistorePanel> HUDMultistorePanel::create(int tabId, int startPage)
{
    return initialised(new HUDMultistorePanel(tabId, startPage));
}

void HUDMultistorePanel::close(const std::weak_ptr<HUDMultistorePanel>& store)
{
    if (const auto open = store.lock())
        open->slideIn();
}

bool HUDMultistorePanel::loadPanel(int)
{
    if (loadLayoutFile(getPanelFilename(), Binding::Required))
        return true;
    log(LogLevel::Error, "", "HUDMultistorePanel: unable to open the store");
    return false;
}

std::string HUDMultistorePanel::getPanelFilename() const
{
    addAssetFolder("CoinStore");
    return DataManager::getInstance()->getPurchaseStoreFile();
}

bool HUDMultistorePanel::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!layout->getChildByName("tab_panel"))
        return false;
    SpriteFrames::addSheet(kPictures);
    m_store = loadStoreConfig();
    m_scrollView = deepGetChildByName<ScrollView>(layout, "scroll_view");
    if (!m_scrollView) {
        log(LogLevel::Error, "", "HUDMultistorePanel: Missing scroll_view");
        return false;
    }
    if (!loadTabs() || !HUDPanel::configurePanel(layout))
        return false;
    showBalances();
    m_scrollView->setZ(kScrollZ);
    if (!showBadge(layout))
        return false;
    showTab(m_startPage);
    DataManager::getInstance()->setHasShownStore();
    return true;
}

bool HUDMultistorePanel::loadTabs()
{
    const std::vector<std::string> keys = m_store->getStringArray("tabs");
    for (const std::string& key : keys) {
        const StorePage page {.store = std::static_pointer_cast<HUDMultistorePanel>(shared_from_this()),
            .scrollView = m_scrollView,
            .config = m_store,
            .key = key};
        if (m_store->getString(key + ".sceneFile").empty()) {
            log(LogLevel::Error, "", "HUDMultistorePanel: missing sceneFile");
            return false;
        }
        const auto node = makePage(page, m_store->getString(key + ".tabTemplate"));
        if (!node)
            return false;
        m_pages.push_back(node);
    }
    return true;
}

bool HUDMultistorePanel::loadButtons(const std::shared_ptr<Node>& node)
{
    HUDPanel::loadButtons(node);
    for (int page = 0; page < kPageButtonCount; ++page)
        configureButton(FirstPage + page, findButton(node, kPageButtons[page]));
    return true;
}

bool HUDMultistorePanel::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_coins", Coins);
    configureLabel(node, "label_vb", ZodevUvira);
    configureLabel(node, "label_bells", Bells);
    return node != nullptr;
}

void HUDMultistorePanel::showBalances()
{
    const DataManager& data = *DataManager::getInstance();
    setLabelString(Coins, commaString(data.getCredits(), false), kCreditsWidth);
    setLabelString(ZodevUvira, priceString(data.getZodevUvira()), 0);
    setLabelString(Bells, commaString(data.getBells(), true), 0);
    if (const auto label = getLabel(ZodevUvira))
        label->setColor({126, 245, 150});
}

bool HUDMultistorePanel::showBadge(const std::shared_ptr<Node>& layout)
{
    const auto badge = deepGetChildByName(layout, "badge_node");
    if (!badge) {
        log(LogLevel::Error, "", "HUDMultistorePanel:Error: Unable to load badge_node");
        return false;
    }
    if (DataManager::getInstance()->getPlayerVIPTierIndex() == 0) {
        if (const auto invitation = deepGetChildByName(badge, "join_now"))
            genericPulseLoop2(invitation, 0.75F, 0.85F, 0.5F);
    } else {
        badge->removeAllChildren();
        if (const auto card = HUDManager::getInstance()->getPlayerVIPCard()) {
            card->setScale(kCardScale);
            badge->addChild(card);
            hueCycleScene(card, 1);
        }
    }
    const auto button = Button::create();
    button->setContentSize({300, 130});
    button->setAnchor({0.5F, 0.5F});
    configureButton(Badge, button);
    badge->addChild(button, 1);
    return true;
}

bool HUDMultistorePanel::showTab(int page)
{
    log("ShowTab %d", page);
    if (page < 0 || page >= static_cast<int>(m_pages.size())) {
        log(LogLevel::Warning, "", "HUDMultistorePanel: invalid tab number: %d", page);
        return false;
    }
    if (const auto shown = m_scrollView->getChildByName<MS_ContentNode>(kShownPage))
        shown->stopScene();
    m_scrollView->removeAllChildren();
    m_scrollView->setInnerSize(m_pages[page]->getSceneSize());
    m_scrollView->addChild(m_pages[page]);
    m_scrollView->jumpToTop();
    m_scrollView->setSwallowing(false);
    m_pages[page]->startScene();
    for (int other = 0; other < kPageButtonCount; ++other)
        if (const auto button = getButton(FirstPage + other))
            button->setBright(other != page); // The shown one looks chosen, and still answers.
    return true;
}

void HUDMultistorePanel::buttonListener(Widget& sender, WidgetEvent event)
{
    const int tag = sender.tag();
    if (event != WidgetEvent::Ended || isClosing())
        return;
    if (tag == Badge)
        return openVIPDetail();
    if (tag < FirstPage || tag >= FirstPage + kPageButtonCount)
        return HUDPanel::buttonListener(sender, event);
    keepTapSilent();
    showTab(tag - FirstPage);
}

void HUDMultistorePanel::openVIPDetail()
{
    if (presentOn(parent(), GP_VIPDetail::create("HUD", position()), kDetailZ))
        PlatformLink::analyticsUI("VIPDetail", "Store");
    slideIn();
}

void HUDMultistorePanel::slideIn()
{
    if (!beginClosing())
        return;
    DataManager& data = *DataManager::getInstance();
    if (data.getFlag("showStoreRV") > 0) { // It was opened for a player who can't afford the wager.
        HUDManager::getInstance()->queuePopup(HUDTabVideoOffer, "Store", "");
        data.setFlag("showStoreRV", 0);
    }
    PlatformLink::playSoundFile("HUD", assetPath(), config().getSound("sounds.sound_slidein"), false);
}

Vec2 HUDMultistorePanel::getScrollPos() const { return m_scrollView->innerPosition(); }
