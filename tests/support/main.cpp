/*
 * Runs the tests inside the app's machine, on a fresh temporary folder that is removed afterwards.
 * Two watchers turn cloud problems and logged errors into failures of the test that caused them.
 * The result of the tests becomes that of the program.
 */
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include <gtest/gtest.h>

#include "cloud/LocalCloud.h"
#include "desktop/JavaMachine.h"
#include "support/MachineOptions.h"
#include "support/TestLog.h"

namespace {
std::string makeRoot()
{
    // mkdtemp writes the folder's real name over the X's, so the string must be modifiable.
    std::string name = std::filesystem::temp_directory_path() / "lumevale-test-XXXXXX";
    return mkdtemp(name.data()) ? name : std::string();
}

// Most callers ignore a server-side function's error; a test must not.
class CloudWatch : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override
    {
        const auto cloud = LocalCloud::current();
        for (const std::string& problem : cloud ? cloud->problems() : std::vector<std::string>())
            ADD_FAILURE() << "cloud: " << problem;
    }
};

int runTests()
{
    // Listing needs neither the folder nor the app.
    if (GTEST_FLAG_GET(list_tests))
        return RUN_ALL_TESTS(); // Without the machine.
    LocalCloud::keepCalls();
    const std::string root = makeRoot();
    if (root.empty())
        return EXIT_FAILURE;
    const int result = runInApp(root, machineOptions(GTEST_FLAG_GET(filter)), [] { return RUN_ALL_TESTS(); });
    // With an error code, a failed removal doesn't throw and leaves the tests' result as it is.
    std::error_code ignored;
    std::filesystem::remove_all(root, ignored);
    return result;
}
}

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new CloudWatch);
    testing::UnitTest::GetInstance()->listeners().Append(makeLogWatch());
    const int result = runTests();
    // Not exit(): a worker that still sleeps would keep the program alive.
    std::fflush(nullptr);
    // _Exit flushes no streams, hence the flush before it.
    std::_Exit(result);
}
