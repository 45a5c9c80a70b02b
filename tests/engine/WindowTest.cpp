/*
 * Lets the application post a phone's life cycle to the SDL event queue during its launch, then
 * compares what it was told. Each callback appends a word to one string, so a single comparison
 * checks both the order and the number of calls.
 */
#include "engine/Window.h"

#include <string>

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/Director.h"
#include "engine/Renderer.h"

namespace {
void report(uint32_t type, uint8_t windowEvent = SDL_WINDOWEVENT_NONE)
{
    SDL_Event event {.type = type};
    if (type == SDL_WINDOWEVENT)
        event.window.event = windowEvent;
    SDL_PushEvent(&event);
}

class RestingApplication : public Application {
public:
    bool onLaunched() override
    {
        for (int time = 0; time < 2; ++time) { // As phones do.
            report(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
            report(SDL_APP_WILLENTERBACKGROUND);
            report(SDL_APP_DIDENTERBACKGROUND);
            // Added while the events are still being pushed, so "leave" can only stand before
            // "rest" if the application hears of the background during the push, not once the loop
            // drains the queue.
            story += "rest ";
            report(SDL_APP_WILLENTERFOREGROUND);
            report(SDL_APP_DIDENTERFOREGROUND);
            report(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESTORED);
            report(SDL_RENDER_DEVICE_RESET);
        }
        report(SDL_APP_LOWMEMORY);
        report(SDL_QUIT);
        story += "play ";
        return true;
    }
    void onEnteredBackground() override
    {
        story += "leave ";
        Director::get().stopFrames();
    }
    void onWillEnterForeground() override
    {
        story += "return ";
        Director::get().startFrames();
    }

    void didReceiveMemoryWarning() override { story += "tidy "; }

    std::string story;
};
}

TEST(WindowTest, TellsTheApplicationOnceAndAtOnceWhenItRests)
{
    RestingApplication application;
    ASSERT_TRUE(Renderer::get().open({}, true));
    EXPECT_EQ(runInWindow(), 0);
    // Two events announce each rest, yet one "leave" is expected.
    EXPECT_EQ(application.story, "leave rest return leave rest return play tidy leave ");
}
