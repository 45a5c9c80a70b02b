#include "platform/PlatformLink.h"

std::string PlatformLink::getFBID()
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_signInLock);
    return link.m_fbID;
}

void PlatformLink::setFBID(const std::string& id)
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_signInLock);
    link.m_fbID = id;
}

std::string PlatformLink::getIdentityID() { return getFBID(); }

std::string PlatformLink::getFBAccessToken()
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_signInLock);
    return link.m_fbAccessToken;
}

void PlatformLink::setFBAccessToken(const std::string& token)
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_signInLock);
    link.m_fbAccessToken = token;
}

bool PlatformLink::isLoggedIn()
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_signInLock);
    return link.m_isLoggedIn;
}

bool PlatformLink::isLoggingIn()
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_signInLock);
    return link.m_isLoggingIn;
}

bool PlatformLink::hasLoginFailed()
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_signInLock);
    return link.m_hasLoginFailed;
}

void PlatformLink::setFBLoginFailed(bool failed)
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_signInLock);
    link.m_hasLoginFailed = failed;
}

void PlatformLink::setFBLoginSuccess()
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_signInLock);
    link.m_isLoggedIn = true;
    link.m_isLoggingIn = false;
}
