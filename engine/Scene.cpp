#include "engine/Scene.h"

#include <algorithm>

#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/View.h"

std::shared_ptr<Scene> Scene::create() { return initialised(new Scene); }

bool Scene::init()
{
    setContentSize(View::get().designSize());
    return Node::init();
}

FadeTransition::FadeTransition(std::shared_ptr<Scene> outgoing, std::shared_ptr<Scene> incoming, float seconds)
    : m_outgoing(std::move(outgoing))
    , m_incoming(std::move(incoming))
    , m_seconds(seconds)
{
}

std::shared_ptr<FadeTransition> FadeTransition::create(
    std::shared_ptr<Scene> outgoing, std::shared_ptr<Scene> incoming, float seconds)
{
    return initialised(new FadeTransition(std::move(outgoing), std::move(incoming), seconds));
}

bool FadeTransition::init()
{
    if (!Scene::init())
        return false;
    scheduleUpdate();
    return true;
}

void FadeTransition::update(float seconds)
{
    m_elapsed += seconds;
    if (m_elapsed >= m_seconds)
        Director::get().endTransition(*this);
}

void FadeTransition::drawTree(Renderer& renderer, const Affine& parentToWorld, Color4 parentTint)
{
    const float part = std::clamp(m_elapsed / m_seconds, 0.0f, 1.0f) * 2; // First out, then in.
    (part < 1 ? m_outgoing : m_incoming)->drawTree(renderer, parentToWorld, parentTint);
    const float black = part < 1 ? part : 2 - part;
    renderer.fillRect({{}, contentSize()}, parentToWorld, {0, 0, 0, static_cast<uint8_t>(black * 255)});
}
