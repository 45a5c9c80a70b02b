#include "widgets/TapOutNode.h"

#include "engine/Log.h"
#include "engine/Touch.h"

std::shared_ptr<TapOutNode> TapOutNode::createOverScreen()
{
    const auto node = create();
    node->setAnchor({0.5f, 0.5f});
    node->setContentSize({1920, 1080});
    node->setPosition({960, 540});
    return node;
}

void TapOutNode::enable()
{
    m_hasTappedOut = false;
    addListener();
}

void TapOutNode::addListener()
{
    if (m_listener)
        return;
    m_listener = TouchListener::create(true);
    m_listener->onBegan = [](const Touch&) { return true; };
    m_listener->onEnded = [this](const Touch&) { // The listener dies with this node.
        m_hasTappedOut = true;
        log("TapOut Hit");
        disable();
    };
    addTouchListener(m_listener);
}

void TapOutNode::removeListener()
{
    if (m_listener)
        removeTouchListener(m_listener);
    m_listener = nullptr;
}
