#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ContentFolder.h"
#include "cloud/LocalCloud.h"
#include "engine/Driver.h"
#include "engine/TestFolder.h"
#include "platform/PlatformLink.h"
#include "support/Managed.h"

namespace {
class DownloadsTest : public testing::Test {
protected:
    // The first object in the storage that ends like this, as folder and file.
    std::pair<std::string, std::string> object(const std::string& ending) const
    {
        const std::filesystem::path bucket = CONTENT_FOLDER "/storage/qvd-lumevale";
        for (const auto& entry : std::filesystem::recursive_directory_iterator(bucket))
            if (const auto path = entry.path().lexically_relative(bucket); path.string().ends_with(ending))
                return {path.parent_path(), path.filename()};
        return {};
    }
    uint32_t download(const std::pair<std::string, std::string>& object)
    {
        return PlatformLink::downloadFile("lumevale", object.first, object.second);
    }
    bool isThere(const std::string& name) const
    {
        return std::filesystem::exists(PlatformLink::getFilesPath() + "/lumevale/" + name);
    }

    Driver m_driver;
    std::shared_ptr<LocalCloud> m_cloud = LocalCloud::current();
    const std::pair<std::string, std::string> m_configuration {"", "android_config_lumevale_1_1_3.json"};
};
}

TEST_F(DownloadsTest, FetchesAFile)
{
    EXPECT_TRUE(PlatformLink::downloadIsComplete(0));
    m_cloud->hold("GetCredentials", ""); // The picture doesn't wait for them.
    const uint32_t index = download(m_configuration);
    EXPECT_EQ(index, 1);
    m_driver.settle();
    EXPECT_FALSE(PlatformLink::downloadIsComplete(index));
    EXPECT_FALSE(PlatformLink::allDownloadsComplete());
    m_cloud->release();
    m_driver.settle();
    EXPECT_TRUE(PlatformLink::downloadIsComplete(index));
    EXPECT_NE(PlatformLink::readFileAtPathInBucket("lumevale", "", m_configuration.second), "");
}

TEST_F(DownloadsTest, UnpacksAZipOnceAskedForIt)
{
    const auto zip = object(".zip");
    const uint32_t index = download(zip);
    m_driver.settle();
    EXPECT_EQ(PlatformLink::downloadPercent(index), 1);
    EXPECT_FALSE(isThere(zip.first));
    PlatformLink::downloadIsComplete(index);
    m_driver.settle();
    EXPECT_TRUE(PlatformLink::downloadIsComplete(index));
    EXPECT_TRUE(isThere(zip.first));
    EXPECT_TRUE(std::filesystem::is_empty(PlatformLink::getFilesPath() + "/../download"));
}

TEST_F(DownloadsTest, UnpacksAZipOnceWhoseEndIsToldTwice)
{
    const auto zip = object(".zip");
    m_cloud->stopDownload(zip.first + "/" + zip.second, {.bytes = UINT64_MAX, .kind = LocalCloud::Stop::Hold});
    const uint32_t index = download(zip);
    m_driver.settle();
    Managed::next("unzip", "hold");
    Managed::calls();
    EXPECT_FALSE(PlatformLink::downloadIsComplete(index));
    m_cloud->release();
    m_driver.settle();
    EXPECT_FALSE(PlatformLink::downloadIsComplete(index));
    EXPECT_EQ(Managed::calls().size(), 1);
    Managed::release();
    m_driver.settle();
    EXPECT_TRUE(PlatformLink::downloadIsComplete(index));
}

TEST_F(DownloadsTest, UnpacksAZipThatIsCalledZip)
{
    const TestFolder storage;
    const auto zip = object(".zip");
    std::filesystem::create_directories(storage.path() + "/qvd-lumevale/HUD");
    std::filesystem::copy_file(std::filesystem::path(CONTENT_FOLDER "/storage/qvd-lumevale") / zip.first / zip.second,
        storage.path() + "/qvd-lumevale/HUD/zip");
    const auto cloud = LocalCloud::open(":memory:", storage.path(), "");
    const uint32_t index = download({"HUD", "zip"});
    m_driver.settle();
    EXPECT_FALSE(PlatformLink::downloadIsComplete(index));
    m_driver.settle();
    EXPECT_TRUE(isThere("HUD"));
}

TEST_F(DownloadsTest, TellsFailuresApart)
{
    m_cloud->fail("Download", m_configuration.second, "cut", 1);
    const uint32_t failed = download(m_configuration);
    m_driver.settle();
    const uint32_t retried = download(m_configuration);
    const uint32_t missing = download({"Config", "nothing.json"});
    m_driver.settle();
    EXPECT_TRUE(PlatformLink::downloadFailed(failed));
    EXPECT_TRUE(PlatformLink::downloadIsComplete(retried));
    EXPECT_TRUE(PlatformLink::downloadFailed(missing));
    EXPECT_FALSE(PlatformLink::allDownloadsComplete());
    PlatformLink::resetDownloads();
    EXPECT_TRUE(PlatformLink::downloadIsComplete(failed));
    EXPECT_EQ(download(m_configuration), missing + 1);
}

TEST_F(DownloadsTest, StaysInItsFolder)
{
    const uint32_t index = download({"../..", "evil.json"});
    m_driver.settle();
    EXPECT_TRUE(PlatformLink::downloadFailed(index));
    EXPECT_TRUE(m_cloud->calls().empty());
    EXPECT_EQ(PlatformLink::readFileAtPathInBucket("lumevale", "/etc", "passwd"), "");
    EXPECT_EQ(PlatformLink::readFileAtPathInBucket("lumevale", "../..", "keys"), "");
}
