#pragma once

#include <memory>

class ConfigManager;

std::shared_ptr<const ConfigManager> loadStoreConfig(); // The store's goods and pages, read afresh. Never null.
