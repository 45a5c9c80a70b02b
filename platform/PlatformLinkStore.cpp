#include "platform/PlatformLink.h"

#include "platform/ManagedSide.h"

void PlatformLink::saveLocalIntForKey(int32_t value, const std::string& key)
{
    static ManagedMethod method(kLocalDataManager, "saveLongForKey", "(JLjava/lang/String;)V");
    method.call({int64_t {value}, key});
}

void PlatformLink::saveLocalDoubleForKey(double value, const std::string& key)
{
    static ManagedMethod method(kLocalDataManager, "saveDoubleForKey", "(DLjava/lang/String;)V");
    method.call({value, key});
}

void PlatformLink::saveLocalStringForKey(const std::string& value, const std::string& key)
{
    static ManagedMethod method(kLocalDataManager, "saveStringForKey", "(Ljava/lang/String;Ljava/lang/String;)V");
    method.call({value, key});
}

int32_t PlatformLink::getLocalIntForKey(const std::string& key)
{
    static ManagedMethod method(kLocalDataManager, "getLongForKey", "(Ljava/lang/String;)J");
    return static_cast<int32_t>(method.ask<int64_t>({key}));
}

double PlatformLink::getLocalDoubleForKey(const std::string& key)
{
    static ManagedMethod method(kLocalDataManager, "getDoubleForKey", "(Ljava/lang/String;)D");
    return method.ask<double>({key});
}

std::string PlatformLink::getLocalStringForKey(const std::string& key)
{
    static ManagedMethod method(kLocalDataManager, "getStringForKey", "(Ljava/lang/String;)Ljava/lang/String;");
    return method.ask<std::string>({key});
}

std::string PlatformLink::getVersionForFile(const std::string& fileKey)
{
    static ManagedMethod method(kLocalDataManager, "getVersionForFile", "(Ljava/lang/String;)Ljava/lang/String;");
    return method.ask<std::string>({fileKey});
}

void PlatformLink::setVersionForFile(const std::string& version, const std::string& fileKey)
{
    static ManagedMethod method(kLocalDataManager, "setVersionForFile", "(Ljava/lang/String;Ljava/lang/String;)V");
    method.call({version, fileKey});
}

void PlatformLink::resetVersionData()
{
    static ManagedMethod method(kLocalDataManager, "resetVersionData", "()V");
    method.call({});
}
