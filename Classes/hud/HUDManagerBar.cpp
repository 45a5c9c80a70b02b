// The top bar: its meters, its bars and the player's picture.
#include "hud/HUDManager.h"

#include <algorithm>

#include "engine/Clipping.h"
#include "engine/Sprite.h"
#include "hud/HUDTabID.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr unsigned kShortCommas = SlotMeterFlags::Comma | SlotMeterFlags::Abbreviate;
constexpr float kBalanceWidth = 245;
constexpr float kBankWidth = 124; // Beside its $.
constexpr float kCoinFlightX = -300; // From the experience bar to where the coin's flight ends.

int64_t credits() { return DataManager::getInstance()->getCredits(); }
int64_t bells() { return DataManager::getInstance()->getBells(); }
}

bool HUDManager::loadMeters(const std::shared_ptr<Node>& root)
{
    m_meters.configureLabel(root, "label_credits", HUDMeterCredits, kShortCommas);
    m_meters.configureLabel(root, "label_bells", HUDMeterBells, kShortCommas);
    m_meters.configureLabel(root, "label_zid", HUDMeterZodevUvira, kShortCommas);
    for (const int balance : {HUDMeterCredits, HUDMeterBells}) {
        if (SlotMeter* const meter = m_meters.getMeter(balance)) {
            meter->setMaxWidth(kBalanceWidth);
            meter->setMode(SlotMeterFlags::Comma);
        }
    }
    if (SlotMeter* const meter = m_meters.getMeter(HUDMeterZodevUvira)) {
        meter->setMaxWidth(kBankWidth);
        meter->setMode(SlotMeterFlags::PriceFraction);
    }

    m_coin = deepGetChildByName(root, "coin");
    m_bellCoin = deepGetChildByName(root, "coin_bell");
    if (m_coin)
        m_coinHome = m_coin->position();
    if (m_bellCoin)
        m_bellCoinHome = m_bellCoin->position();
    m_experience = deepGetChildByName(root, "node_xp");
    if (m_experience) {
        const auto full = deepGetChildByName(m_experience, "progress_meter");
        m_experiencePanel = full ? deepGetChildByName(m_experience, "meter_panel") : nullptr;
        if (m_experiencePanel)
            m_experienceFullSize = full->contentSize();
        m_coinTarget = m_experience->position() + Vec2 {kCoinFlightX, 0};
    }
    m_bellProgress = deepGetChildByName(root, "bell_progress");
    m_bellIcon = deepGetChildByName(root, "bell_icon");
    setXPProgress(0);
    m_meters.configureLabel(root, "label_level", HUDMeterLevel, kShortCommas);
    m_trophyBadge = deepGetChildByName(root, "button_achievements");
    return true;
}

void HUDManager::updateCredits() { m_meters.setMeterValue(HUDMeterCredits, credits()); }
void HUDManager::updateBells() { m_meters.setMeterValue(HUDMeterBells, bells()); }

void HUDManager::updateZodevUvira(const std::string&)
{
    m_meters.setMeterValue(HUDMeterZodevUvira, DataManager::getInstance()->getZodevUvira());
}

void HUDManager::rollupCredits(bool isSilent)
{
    pulseCoin();
    m_meters.rollupMeterValue(HUDMeterCredits, credits(), 0, 0, isSilent, false);
}

void HUDManager::rollupCreditsIndexed(int row, bool isSilent)
{
    pulseCoin();
    m_meters.rollupMeterValueIndexed(HUDMeterCredits, credits(), row, 0, 0, isSilent);
}

void HUDManager::rollupCreditsTimed(float seconds, int loopSoundIndex, int duckedIndex)
{
    pulseCoin();
    m_meters.rollupTimedMeterValue(HUDMeterCredits, credits(), seconds, loopSoundIndex, duckedIndex);
}

void HUDManager::rollupBells(bool isSilent)
{
    m_meters.rollupMeterValue(HUDMeterBells, bells(), 0, 0, isSilent, false);
}

void HUDManager::rollupBellsIndexed(int row, bool isSilent)
{
    m_meters.rollupMeterValueIndexed(HUDMeterBells, bells(), row, 0, 0, isSilent);
}

void HUDManager::rollupBellsTimed(float seconds, int loopSoundIndex, int duckedIndex)
{
    m_meters.rollupTimedMeterValue(HUDMeterBells, bells(), seconds, loopSoundIndex, duckedIndex);
}

void HUDManager::rollupZodevUvira(bool isSilent)
{
    m_meters.rollupMeterValue(HUDMeterZodevUvira, DataManager::getInstance()->getZodevUvira(), 0, 0, isSilent, false);
}

void HUDManager::setGems(int64_t gems) { m_meters.setMeterValue(HUDMeterGems, gems); }
void HUDManager::setLevel(int64_t level) { m_meters.setMeterValue(HUDMeterLevel, level); }

void HUDManager::updatePBells()
{
    if (m_bellProgress)
        m_bellProgress->setScale(std::clamp(DataManager::getInstance()->getBellAccumulator(), 0.0f, 1.0f), 1);
}

void HUDManager::setXP(int64_t xp)
{
    if (xp < 0)
        return;
    const int64_t required = DataManager::getInstance()->getXPRequired();
    setXPProgress(required > 0 ? static_cast<float>(std::min(xp, required)) / static_cast<float>(required) : 0);
}

void HUDManager::setXPProgress(float fraction)
{
    if (m_experiencePanel)
        m_experiencePanel->setContentSize(
            {m_experienceFullSize.width * std::clamp(fraction, 0.0f, 1.0f), m_experienceFullSize.height});
}

void HUDManager::setPlayerImage(const std::shared_ptr<Sprite>& picture)
{
    m_playerImage = picture;
    const auto frame = m_root ? deepGetChildByName<Sprite>(m_root, "user_mask") : nullptr;
    if (!frame || !picture)
        return;
    if (!m_pictureClip) {
        m_pictureClip = ClipStencil::create(Sprite::create(frame->frame()));
        m_pictureClip->setPosition({frame->contentSize().width / 2, frame->contentSize().height / 2});
        frame->addChild(m_pictureClip);
    }
    const auto shown = Sprite::create(picture->frame());
    shown->setScale(static_cast<float>(scaleToFill(shown->contentSize(), frame->contentSize())));
    m_pictureClip->removeAllChildren();
    m_pictureClip->addChild(shown);
}
