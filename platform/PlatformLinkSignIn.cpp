#include "platform/PlatformLink.h"

template <class Type> Type PlatformLink::read(Type PlatformLink::*signInMember)
{
    const std::lock_guard lock(getInstance()->m_signInLock);
    return getInstance()->*signInMember;
}

template <class Type> void PlatformLink::write(Type PlatformLink::*signInMember, const Type& value)
{
    const std::lock_guard lock(getInstance()->m_signInLock);
    getInstance()->*signInMember = value;
}

std::string PlatformLink::getFBID() { return read(&PlatformLink::m_fbID); }
void PlatformLink::setFBID(const std::string& id) { write(&PlatformLink::m_fbID, id); }
std::string PlatformLink::getIdentityID() { return getFBID(); }
std::string PlatformLink::getFBAccessToken() { return read(&PlatformLink::m_fbAccessToken); }
void PlatformLink::setFBAccessToken(const std::string& token) { write(&PlatformLink::m_fbAccessToken, token); }
bool PlatformLink::isLoggedIn() { return read(&PlatformLink::m_isLoggedIn); }
bool PlatformLink::isLoggingIn() { return read(&PlatformLink::m_isLoggingIn); }
bool PlatformLink::hasLoginFailed() { return read(&PlatformLink::m_hasLoginFailed); }
void PlatformLink::setFBLoginFailed(bool failed) { write(&PlatformLink::m_hasLoginFailed, failed); }

void PlatformLink::setFBLoginSuccess()
{
    write(&PlatformLink::m_isLoggedIn, true);
    write(&PlatformLink::m_isLoggingIn, false);
}
