#include "slot/SlotBaseScene.h"

#include "engine/Clock.h"
#include "player/DataManager.h"
#include "rules/PaytableSet.h"
#include "shell/ConfigManager.h"

bool SlotBaseScene::loadRules(const std::string& slot, std::shared_ptr<ConfigManager> spec)
{
    m_slotName = slot;
    m_spec = std::move(spec);
    m_masterRNG.seed(static_cast<uint32_t>(Clock::current()->steadyNanoseconds() / 1'000'000));
    m_baseBet = m_spec->getInt("wagerMultiplier");
    return loadSpecData("basegame");
}

bool SlotBaseScene::loadSpecData(const std::string& prefix)
{
    m_bank = DataManager::getInstance()->getZIDData(m_slotName);
    return m_config.loadConfigData("", *m_spec, prefix, m_slotName);
}

int SlotBaseScene::getBetMultiple() const { return DataManager::getInstance()->getBetMultiple(); }
