#include "engine/Window.h"

#include <algorithm>

#include <SDL.h>

#include "engine/Application.h"
#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/TextField.h"
#include "engine/Touch.h"
#include "engine/View.h"
#include "engine/Workers.h"

namespace {
constexpr int kMouseFinger = -1;

void feed(TouchPhase phase, int finger, float x, float y)
{
    TouchDispatcher::get().feed(phase, finger, View::get().fromScreen({x, y}));
}

void feedFinger(TouchPhase phase, const SDL_TouchFingerEvent& event)
{
    const Size screen = View::get().screenSize();
    feed(phase, static_cast<int>(event.fingerId), event.x * screen.width, event.y * screen.height);
}

// Makes a window smaller whose shape would cut off buttons.
void limitShape(const SDL_WindowEvent& event)
{
    const int width = std::min(event.data1, event.data2 * 20 / 9);
    const int height = std::min(event.data2, event.data1 * 3 / 4);
    if (width != event.data1 || height != event.data2)
        SDL_SetWindowSize(SDL_GetWindowFromID(event.windowID), width, height);
}

void handleWindow(const SDL_WindowEvent& event)
{
    if (event.event != SDL_WINDOWEVENT_SIZE_CHANGED)
        return;
    View::get().setScreenSize({static_cast<float>(event.data1), static_cast<float>(event.data2)});
    limitShape(event);
}

// SDL calls it as soon as it learns of an event: a phone may rest or end the app before that is read. These four come
// on the engine thread; a phone reports its window, too.
int followApplication(void*, SDL_Event* event)
{
    const auto is = [event](uint32_t type, uint8_t windowEvent) {
        return event->type == type || (event->type == SDL_WINDOWEVENT && event->window.event == windowEvent);
    };
    if (is(SDL_APP_DIDENTERBACKGROUND, SDL_WINDOWEVENT_MINIMIZED) && Director::get().isRunning())
        Application::instance()->onEnteredBackground();
    else if (is(SDL_APP_WILLENTERFOREGROUND, SDL_WINDOWEVENT_RESTORED) && !Director::get().isRunning())
        Application::instance()->onWillEnterForeground();
    return 0;
}

// False once the player closes the window, or nothing can be drawn any more.
bool handle(const SDL_Event& event)
{
    const auto mouse = [&](TouchPhase phase, int x, int y) {
        if (event.button.which != SDL_TOUCH_MOUSEID) // Fingers come by themselves.
            feed(phase, kMouseFinger, static_cast<float>(x), static_cast<float>(y));
    };
    switch (event.type) {
    case SDL_QUIT: return false;
    case SDL_WINDOWEVENT: handleWindow(event.window); break;
    case SDL_APP_LOWMEMORY: Application::instance()->didReceiveMemoryWarning(); break;
    case SDL_RENDER_DEVICE_RESET: return Renderer::get().recover();
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            mouse(event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended, event.button.x,
                event.button.y);
        break;
    case SDL_MOUSEMOTION: mouse(TouchPhase::Moved, event.motion.x, event.motion.y); break;
    case SDL_FINGERDOWN: feedFinger(TouchPhase::Began, event.tfinger); break;
    case SDL_FINGERMOTION: feedFinger(TouchPhase::Moved, event.tfinger); break;
    case SDL_FINGERUP: feedFinger(TouchPhase::Ended, event.tfinger); break;
    case SDL_TEXTINPUT: TextField::feedText(event.text.text); break;
    case SDL_KEYDOWN:
        if (event.key.keysym.sym == SDLK_BACKSPACE)
            TextField::feedBackspace();
        break;
    default: break;
    }
    return true;
}
}

int runInWindow()
{
    claimEngineThread();
    Application& application = *Application::instance();
    if (!Renderer::get().open(application.surfaceAttributes(), false))
        return 1;
    SDL_AddEventWatch(followApplication, nullptr);
    if (!application.onLaunched())
        return 1;
    Director& director = Director::get();
    while (true) {
        const uint64_t start = SDL_GetTicks64();
        SDL_Event event;
        while (SDL_PollEvent(&event))
            if (!handle(event)) {
                application.onEnteredBackground(); // For good.
                return 0;
            }
        if (director.isRunning()) {
            director.tick();
            director.draw();
        }
        const auto interval = static_cast<uint64_t>(director.frameInterval() * 1000);
        const uint64_t spent = SDL_GetTicks64() - start;
        if (spent < interval)
            SDL_Delay(static_cast<uint32_t>(interval - spent));
    }
}
