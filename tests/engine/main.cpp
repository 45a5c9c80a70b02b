#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    const int result = RUN_ALL_TESTS();
    // Not exit(): a worker that still sleeps would keep the program alive.
    std::fflush(nullptr);
    std::_Exit(result);
}
