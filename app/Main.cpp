#include <cstdio>
#include <cstdlib>

#include <SDL_main.h>

#include "engine/Window.h"

// Called on the engine thread by the activity that has loaded this library. Ends the process: a phone would keep it,
// and start the next game on what this one has left.
int SDL_main(int, char**)
{
    const int result = runInWindow();
    std::fflush(nullptr);
    std::_Exit(result);
}
