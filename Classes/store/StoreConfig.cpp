#include "store/StoreConfig.h"

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "shell/GameApplication.h"

std::shared_ptr<const ConfigManager> loadStoreConfig()
{
    const std::string version = GameApplication::getConfigManager()->getString("coinStoreConfigVersion");
    return std::make_shared<const ConfigManager>("ConfigCoinStore_" + version + ".json", "Config", kBrand);
}
