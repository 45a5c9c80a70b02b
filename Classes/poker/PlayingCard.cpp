#include "poker/PlayingCard.h"

#include <algorithm>
#include <iterator>

#include "base/ConfigManager.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr const char* kSuits[PlayingCard::kSuitCount] = {"clubs", "diamonds", "hearts", "spades"};

struct Art {
    const char* holder;
    const char* key;
};
constexpr Art kArt[] = {
    {"node_card", ".numeral"},
    {"node_suit_small", ".suitSmall"},
    {"node_suit_large", ".suitLarge"},
    {"node_royal", ".badge"},
};

std::string suitWord(int suit) { return suit >= 0 && suit < PlayingCard::kSuitCount ? kSuits[suit] : ""; }
}

PlayingCard::PlayingCard(std::shared_ptr<const ConfigManager> config, std::string name, int suit)
    : m_config(std::move(config))
    , m_name(std::move(name))
    , m_suit(suit)
{
}

std::shared_ptr<PlayingCard> PlayingCard::create(
    const std::shared_ptr<const ConfigManager>& config, const std::string& name, int suit)
{
    return initialised(new PlayingCard(config, name, suit));
}

std::shared_ptr<PlayingCard> PlayingCard::create(
    const std::shared_ptr<const ConfigManager>& config, const std::string& name, const std::string& suitWord)
{
    return create(config, name, getSuitForString(suitWord));
}

std::shared_ptr<PlayingCard> PlayingCard::createBlank(const std::shared_ptr<const ConfigManager>& config)
{
    return create(config, "", 0);
}

int PlayingCard::getSuitForString(const std::string& word)
{
    return static_cast<int>(std::distance(std::begin(kSuits), std::ranges::find(kSuits, word)));
}

void PlayingCard::changeCard(const std::string& name, int suit)
{
    m_name = name;
    m_suit = suit;
    m_value = name + suitWord(suit);
    configureCard();
}

void PlayingCard::changeCard(const std::string& value, const std::string& deckName)
{
    const std::string key = deckName + "." + value;
    m_deckName = deckName;
    m_name = m_config->getString(key + ".card");
    m_suit = getSuitForString(m_config->getString(key + ".suit"));
    m_value = value;
    configureCard();
}

void PlayingCard::showCardFront(bool isFront)
{
    m_front->setVisible(isFront);
    m_back->setVisible(!isFront);
}

bool PlayingCard::isShown() const { return m_front->isVisible(); }

void PlayingCard::pulse() { genericPulse(std::static_pointer_cast<Node>(shared_from_this()), 1.06f, 0.25f, 1); }

bool PlayingCard::loadCard()
{
    const std::string folder = assetFolder("CardCommon") + "/";
    const std::string frontFile = folder + m_config->getString("sceneFile");
    m_front = loadLayout(frontFile);
    if (!m_front) {
        log(LogLevel::Error, "", "loadCard: unable to load scene: %s", frontFile.c_str());
        return false;
    }
    addChild(m_front);
    const std::string backFile = folder + m_config->getString("cardBackFile");
    m_back = Sprite::create(backFile);
    if (!m_back) {
        log(LogLevel::Error, "", "loadCard: unable to load card back: %s", backFile.c_str());
        return false;
    }
    addChild(m_back);
    configureCard();
    showCardFront(!m_name.empty());
    return true;
}

void PlayingCard::configureCard()
{
    const std::string entry = m_deckName + "." + m_name + suitWord(m_suit);
    m_ranks = m_config->getIntArray(entry + ".rank");
    m_isWild = m_config->getInt(entry + ".wild") != 0;
    for (const auto& [name, key] : kArt) {
        const auto holder = deepGetChildByName(m_front, name);
        if (!holder)
            continue;
        holder->removeAllChildren();
        if (const auto picture = getSpriteFromSheet(m_config->getString(entry + key)))
            holder->addChild(picture);
    }
}

std::shared_ptr<Sprite> PlayingCard::getSpriteFromSheet(const std::string& frameName)
{
    return SpriteFrames::has(frameName) ? Sprite::createWithFrameName(frameName) : nullptr;
}
