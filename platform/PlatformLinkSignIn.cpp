#include "platform/PlatformLink.h"

#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/ManagedSide.h"
#include "platform/SignIn.h"
#include "shell/GameApplication.h"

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
bool PlatformLink::isGuestLogin() { return read(&PlatformLink::m_isGuestLogin); }
bool PlatformLink::hasLoginFailed() { return read(&PlatformLink::m_hasLoginFailed); }
void PlatformLink::setFBLoginFailed(bool failed) { write(&PlatformLink::m_hasLoginFailed, failed); }

void PlatformLink::setFBLoginSuccess()
{
    write(&PlatformLink::m_isLoggedIn, true);
    write(&PlatformLink::m_isLoggingIn, false);
}

void PlatformLink::LoginGuest()
{
    SignIn::start();
    write(&PlatformLink::m_isGuestLogin, true);
    write(&PlatformLink::m_hasLoginFailed, false);
    write(&PlatformLink::m_fbID, {});
    write(&PlatformLink::m_fbAccessToken, {});
    write(&PlatformLink::m_isLoggingIn, true);
    write(&PlatformLink::m_isLoggedIn, false);
    log(LogLevel::Debug, "PlatformLink", "*********************************** Login Guest");
    const std::string guest = getLocalStringForKey(kGuestKey);
    if (guest.empty())
        return createNewGuest();
    log(LogLevel::Debug, "PlatformLink", "*********************************** Guest UUID: %s", guest.c_str());
    confirmLocalGuest(guest);
}

// The managed side answers later, once, through the library's entry points.
void PlatformLink::LoginFB()
{
    static ManagedMethod method(kLocalDataManager, "loginFacebook", "()V");
    SignIn::start();
    write(&PlatformLink::m_isGuestLogin, false);
    write(&PlatformLink::m_hasLoginFailed, false);
    write(&PlatformLink::m_isLoggingIn, true);
    write(&PlatformLink::m_isLoggedIn, false);
    if (!method.call({}))
        setFBLoginFailed(true);
}

void PlatformLink::resumeSession()
{
    if (getFBID().empty())
        return LoginFB();
    SignIn::start();
    setFBLoginSuccess();
}

void PlatformLink::Logout()
{
    write(&PlatformLink::m_isLoggedIn, false);
    write(&PlatformLink::m_hasLoginFailed, false);
    write(&PlatformLink::m_isLoggingIn, false);
    post([] {
        GameApplication::setForcedLogin(true);
        GameApplication::requireLogin();
    });
}
