#include <cstdio>
#include <cstdlib>

#include <SDL.h>
#include <gtest/gtest.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#else
static int __lsan_do_recoverable_leak_check() { return 0; }
#endif

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    int result = RUN_ALL_TESTS();
    if (SDL_WasInit(0) == 0 && __lsan_do_recoverable_leak_check()) // What SDL keeps for good looks like leaks.
        result = EXIT_FAILURE;
    // Not exit(): a worker that still sleeps would keep the program alive.
    std::fflush(nullptr);
    std::_Exit(result);
}
