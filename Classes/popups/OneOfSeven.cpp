#include "popups/OneOfSeven.h"

#include <string>

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Random.h"

void showOneOfSeven(const std::shared_ptr<Node>& panel, const char* popup)
{
    constexpr int kCount = 7;
    const int chosen = static_cast<int>(randomBits() % kCount);
    for (int i = 0; i < kCount; ++i) {
        const std::string name = "msg_" + std::to_string(i);
        if (const auto node = panel ? panel->getChildByName(name) : nullptr)
            node->setVisible(i == chosen);
        else
            log(LogLevel::Warning, "", "%s: Can't find image node: %s", popup, name.c_str());
    }
}
