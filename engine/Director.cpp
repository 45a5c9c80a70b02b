#include "engine/Director.h"

#include <algorithm>

#include "engine/ActionRunner.h"
#include "engine/Audio.h"
#include "engine/Clock.h"
#include "engine/Renderer.h"
#include "engine/Scheduler.h"
#include "engine/Touch.h"
#include "engine/Workers.h"

namespace {
constexpr double kLongestFrame = 0.1; // After a slow frame a fade must still be seen.
}

Director& Director::get()
{
    static Director director;
    return director;
}

std::shared_ptr<Scene> Director::shownScene() const
{
    const auto fade = std::dynamic_pointer_cast<FadeTransition>(m_scene);
    return fade ? fade->incoming() : m_scene;
}

void Director::leave(const std::shared_ptr<Scene>& scene)
{
    if (scene->m_isOnStage)
        scene->leaveStage();
    scene->stopSubtree();
}

void Director::setStage(std::shared_ptr<Scene> scene)
{
    if (m_scene)
        m_left.push_back(m_scene);
    m_scene = std::move(scene);
    if (!m_scene->m_isOnStage)
        m_scene->enterStage();
}

void Director::runScene(const std::shared_ptr<Scene>& scene)
{
    if (!scene || scene == m_scene)
        return;
    TouchDispatcher::get().cancelAll();
    if (const auto fade = std::dynamic_pointer_cast<FadeTransition>(m_scene)) {
        leave(fade->outgoing());
        leave(fade->incoming());
    }
    if (m_scene)
        leave(m_scene);
    setStage(scene);
}

void Director::replaceScene(const std::shared_ptr<Scene>& scene, float fadeSeconds)
{
    const auto fade = std::dynamic_pointer_cast<FadeTransition>(m_scene);
    const auto outgoing = shownScene();
    if (!scene || scene == outgoing)
        return;
    if (!outgoing || fadeSeconds <= 0)
        return runScene(scene);
    TouchDispatcher::get().cancelAll();
    if (fade) {
        leave(fade->outgoing());
        leave(fade);
    }
    setStage(FadeTransition::create(outgoing, scene, fadeSeconds));
    if (!scene->m_isOnStage)
        scene->enterStage();
}

void Director::endTransition(FadeTransition& transition)
{
    if (m_scene.get() != &transition)
        return;
    const auto fade = m_scene;
    const auto incoming = transition.incoming();
    leave(transition.outgoing());
    setStage(incoming);
    leave(fade);
}

void Director::stopFrames()
{
    m_isRunning = false;
    Audio::get().rest();
}

void Director::startFrames()
{
    m_isRunning = true;
    m_lastFrameNanoseconds = Clock::current()->steadyNanoseconds(); // The pause is no frame.
    Audio::get().wake();
}

void Director::tick()
{
    const int64_t now = Clock::current()->steadyNanoseconds();
    const double passed = m_lastFrameNanoseconds == 0 ? 0 : static_cast<double>(now - m_lastFrameNanoseconds) / 1e9;
    m_lastFrameNanoseconds = now;
    step(static_cast<float>(std::clamp(passed, 0.0, kLongestFrame)));
}

void Director::step(float seconds)
{
    if (!m_isRunning)
        return;
    claimEngineThread();
    Scheduler::get().beginFrame();
    runPostedCalls();
    TouchDispatcher::get().dispatchFed();
    ActionRunner::get().advance(seconds);
    Scheduler::get().update(seconds);
    Audio::get().update();
    m_left.clear();
}

void Director::draw()
{
    Renderer& renderer = Renderer::get();
    renderer.beginFrame();
    if (m_scene)
        m_scene->drawTree(renderer, {}, {});
    renderer.endFrame();
}
