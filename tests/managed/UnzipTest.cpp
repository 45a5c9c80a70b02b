#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include <SDL.h>
#include <gtest/gtest.h>
#include <jni.h>

#include "desktop/JavaMachine.h"
#include "engine/TestFolder.h"
#include "support/Managed.h"
#include "support/TestLog.h"

namespace {
// An archive of uncompressed files, each holding its own name; a name that ends in "/" is a folder.
std::string zip(const std::vector<std::string>& names)
{
    std::string files, directory;
    for (const std::string& name : names) {
        const std::string content = name.ends_with('/') ? "" : name;
        const auto size = static_cast<uint32_t>(content.size());
        const std::string common = littleEndian(10, 2) + std::string(8, '\0')
            + littleEndian(SDL_crc32(0, content.data(), size), 4) + littleEndian(size, 4) + littleEndian(size, 4)
            + littleEndian(static_cast<uint32_t>(name.size()), 2) + littleEndian(0, 2);
        directory += "PK\1\2" + littleEndian(10, 2) + common + std::string(10, '\0')
            + littleEndian(static_cast<uint32_t>(files.size()), 4) + name;
        files += "PK\3\4" + common + name + content;
    }
    const auto count = static_cast<uint32_t>(names.size());
    return files + directory + "PK\5\6" + littleEndian(0, 4) + littleEndian(count, 2) + littleEndian(count, 2)
        + littleEndian(static_cast<uint32_t>(directory.size()), 4)
        + littleEndian(static_cast<uint32_t>(files.size()), 4) + littleEndian(0, 2);
}

std::string damaged(std::string archive)
{
    archive.replace(archive.find("b.txtb.txt"), 10, "b.txtB.txt"); // Name and content.
    return archive;
}

std::string read(const std::filesystem::path& file)
{
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

void unzip(const std::string& file, const std::string& destination, int index)
{
    JNIEnv* environment = javaEnvironment();
    const jclass manager = environment->FindClass("com/kavrel/manager/LocalFileManager");
    const jmethodID method
        = environment->GetStaticMethodID(manager, "UnZipFile", "(Ljava/lang/String;Ljava/lang/String;I)V");
    environment->CallStaticVoidMethod(manager, method, environment->NewStringUTF(file.c_str()),
        environment->NewStringUTF(destination.c_str()), index);
    EXPECT_FALSE(environment->ExceptionCheck());
    Managed::fire("failedFBLogin", {}); // Comes after the unzipper's answer, on the same thread.
}
}

TEST(UnzipTest, UnpacksAllOrNothing)
{
    const TestFolder files;
    const std::filesystem::path folder = files.path();
    files.write("out/a.txt", "an older and longer text");
    const std::pair<std::string, bool> cases[] = {
        {zip({"good.txt", "../evil.txt"}), false}, {zip({"good.txt", "deep/../../evil.txt"}), false},
        {zip({"good.txt", "/tmp/evil.txt"}), false}, {zip({"good.txt", "deep/.."}), false},
        {damaged(zip({"good.txt", "b.txt"})), false}, {"no zip at all", false},
        {zip({"a.txt", "deep/", "deep/er/b.txt"}), true},
        {zip({"a.txt/", "a.txt/c.txt", "deep"}), true}, // Files and folders have changed places.
    };
    for (int i = 0; const auto& [content, isGood] : cases) {
        files.write("in.download", content);
        takeLog(LogLevel::Debug);
        unzip(folder / "in.download", folder / "out", ++i);
        const auto answer = takeLog(LogLevel::Debug);
        EXPECT_EQ(std::ranges::count(answer, "JNIEXPORT completeUnZip index: " + std::to_string(i)), isGood ? 1 : 0)
            << i;
        EXPECT_EQ(std::ranges::count(answer, "JNIEXPORT fatalError"), isGood ? 0 : 1) << i;
        EXPECT_FALSE(std::filesystem::exists(folder / "in.download"));
        EXPECT_FALSE(std::filesystem::exists(folder / "out/good.txt"));
        EXPECT_FALSE(std::filesystem::exists(folder / "evil.txt"));
        EXPECT_EQ(read(folder / "out/deep/er/b.txt"), i == 7 ? "deep/er/b.txt" : "");
    }
    EXPECT_EQ(read(folder / "out/a.txt/c.txt"), "a.txt/c.txt");
    EXPECT_EQ(read(folder / "out/deep"), "deep");
}
