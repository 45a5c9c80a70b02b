#include "desktop/ShownLayout.h"

#include <filesystem>

#include "ContentFolder.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Panel.h"
#include "engine/SpriteFrames.h"
#include "engine/View.h"

namespace {
namespace fs = std::filesystem;
constexpr int kFront = 1000;
const std::string kMaskName = "shown_layout";

void useSet(const fs::path& folder)
{
    Files::addSearchPath(folder);
    for (const std::string& sheet : sheetsIn(folder))
        SpriteFrames::addSheet(sheet);
}
}

bool showLayout(const std::string& name)
{
    const fs::path sets = CONTENT_FOLDER "/sets";
    const fs::path folder = (sets / name).parent_path();
    if (folder != sets && fs::is_directory(folder)) {
        useSet(folder);
        useSet(sets / "HUD");
    }
    const auto layout = loadLayout(fs::path(name).filename());
    const auto scene = Director::get().shownScene();
    if (!layout || !scene)
        return false;
    if (const auto last = scene->getChildByName(kMaskName))
        last->removeFromParent();
    const auto mask = Panel::create(View::get().designSize());
    mask->setName(kMaskName);
    mask->setFill({0, 0, 0, 192});
    scene->addChild(mask, kFront);
    const Size free = {mask->contentSize().width - layout->contentSize().width,
        mask->contentSize().height - layout->contentSize().height};
    layout->setPosition({free.width / 2, free.height / 2});
    mask->addChild(layout);
    return true;
}

std::vector<std::string> sheetsIn(const std::string& folder)
{
    std::vector<std::string> sheets;
    for (const auto& file : fs::directory_iterator(folder)) {
        if (file.path().extension() == ".plist" && Files::readText(file.path()).find("\"frames\"") != std::string::npos)
            sheets.push_back(file.path());
    }
    return sheets;
}
