#include "lobby/SlotPreviewNode.h"

#include "shell/GameApplication.h"

namespace {
constexpr float kSplashSeconds = 3;
}

void SlotPreviewNode::launchGame()
{
    runAction(Action::sequence({Action::delay(kSplashSeconds),
        Action::call([game = m_gameName, scene = m_sceneTemplate, folder = m_sceneFolder, specs = m_specsFile] {
            GameApplication::transitionToSlotNamed(game, scene, folder, specs);
        })}));
}
