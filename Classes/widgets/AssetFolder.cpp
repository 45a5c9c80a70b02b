#include "widgets/AssetFolder.h"

#include "base/Brand.h"
#include "engine/Files.h"
#include "platform/PlatformLink.h"

std::string assetFolder(const std::string& set)
{
    return PlatformLink::fullPathToFile(std::string(kBrand) + "/" + set);
}

std::string addAssetFolder(const std::string& set)
{
    std::string path = assetFolder(set);
    Files::addSearchPath(path);
    return path;
}
