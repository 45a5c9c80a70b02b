#include "engine/Application.h"

#include "engine/Log.h"

namespace {
Application* theApplication = nullptr;
}

Application::Application()
{
    ENGINE_ASSERT(!theApplication, "there is an application already");
    theApplication = this;
}

Application::~Application() { theApplication = nullptr; }
Application* Application::instance() { return theApplication; }
