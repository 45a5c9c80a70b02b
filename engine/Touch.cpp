#include "engine/Touch.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/Director.h"
#include "engine/ScrollView.h"

namespace {
std::shared_ptr<ScrollView> listAround(const Node& node)
{
    auto above = node.parent();
    while (above && !std::dynamic_pointer_cast<ScrollView>(above))
        above = above->parent();
    return std::static_pointer_cast<ScrollView>(above);
}
}

// Whoever hears of a finger: a widget, or a listener and the node it is bound to, if any.
struct TouchDispatcher::Receiver {
    std::shared_ptr<Widget> widget {};
    std::shared_ptr<TouchListener> listener {};
    std::weak_ptr<Node> node {};
    bool isBound = false;
};

struct TouchDispatcher::State {
    struct Fed {
        TouchPhase phase;
        int finger;
        Vec2 location;
    };
    struct Finger {
        Touch touch {};
        std::vector<Receiver> claimants {};
    };
    std::vector<Fed> fed;
    std::map<int, Finger> fingers;
    std::vector<std::pair<int, std::shared_ptr<TouchListener>>> fixed; // By priority, lower first.
};

std::shared_ptr<TouchListener> TouchListener::create(bool isSwallowing)
{
    std::shared_ptr<TouchListener> listener(new TouchListener);
    listener->isSwallowing = isSwallowing;
    return listener;
}

TouchDispatcher::TouchDispatcher()
    : m_state(std::make_shared<State>())
{
}

TouchDispatcher& TouchDispatcher::get()
{
    static TouchDispatcher dispatcher;
    return dispatcher;
}

void TouchDispatcher::addListener(const std::shared_ptr<TouchListener>& listener, int priority)
{
    const auto isAfter = [](int value, const auto& other) { return value < other.first; };
    auto& fixed = m_state->fixed;
    fixed.insert(std::upper_bound(fixed.begin(), fixed.end(), priority, isAfter), {priority, listener});
}

void TouchDispatcher::removeListener(const std::shared_ptr<TouchListener>& listener)
{
    std::erase_if(m_state->fixed, [&](const auto& entry) { return entry.second == listener; });
}

void TouchDispatcher::feed(TouchPhase phase, int finger, Vec2 location)
{
    m_state->fed.push_back({phase, finger, location});
}

void TouchDispatcher::collect(const std::shared_ptr<Node>& node, bool isVisible, std::vector<Receiver>& receivers) const
{
    isVisible = isVisible && node->m_isVisible;
    const auto& children = node->m_children;
    auto child = children.rbegin();
    for (; child != children.rend() && (*child)->m_z >= 0; ++child)
        collect(*child, isVisible, receivers);
    if (auto widget = std::dynamic_pointer_cast<Widget>(node); widget && isVisible && widget->isTouchEnabled())
        receivers.push_back({.widget = std::move(widget)});
    for (const auto& listener : node->m_touchListeners)
        receivers.push_back({.listener = listener, .node = node, .isBound = true});
    for (; child != children.rend(); ++child)
        collect(*child, isVisible, receivers);
}

bool TouchDispatcher::isAlive(const Receiver& receiver) const
{
    if (receiver.widget)
        return receiver.widget->isOnStage();
    if (!receiver.isBound) {
        const auto isIt = [&](const auto& entry) { return entry.second == receiver.listener; };
        return std::any_of(m_state->fixed.begin(), m_state->fixed.end(), isIt);
    }
    const auto node = receiver.node.lock();
    if (!node || !node->isOnStage())
        return false;
    const auto& listeners = node->m_touchListeners;
    return std::find(listeners.begin(), listeners.end(), receiver.listener) != listeners.end();
}

// Answers whether the search goes on below.
bool TouchDispatcher::offer(const Receiver& receiver, const Touch& touch, std::vector<Receiver>& claimants)
{
    if (receiver.widget) {
        if (!receiver.widget->isHit(touch.location))
            return true;
        const bool swallows = receiver.widget->isSwallowing();
        if (!receiver.widget->isFollowing() && receiver.widget->touchBegan(touch))
            claimants.push_back(receiver);
        return !swallows;
    }
    const auto node = receiver.node.lock(); // The handler may remove it.
    const auto onBegan = receiver.listener->onBegan; // A copy: it may be replaced while it runs.
    if (!onBegan || !onBegan(touch))
        return true;
    claimants.push_back(receiver);
    return !receiver.listener->isSwallowing;
}

void TouchDispatcher::begin(int finger, Vec2 location)
{
    follow(TouchPhase::Cancelled, finger, location); // Its end was never told.
    const auto scene = Director::get().runningScene();
    if (!scene || std::dynamic_pointer_cast<FadeTransition>(scene))
        return;
    std::vector<Receiver> receivers;
    collect(scene, true, receivers);
    for (const auto& [priority, listener] : m_state->fixed)
        receivers.push_back({.listener = listener});

    const Touch touch {finger, location, location};
    std::vector<Receiver> claimants;
    for (const Receiver& receiver : receivers) {
        const bool isSwallowed = isAlive(receiver) && !offer(receiver, touch, claimants);
        if (Director::get().runningScene() != scene)
            break;
        if (!isSwallowed)
            continue;
        const auto list = receiver.widget ? listAround(*receiver.widget) : nullptr;
        if (list && list->isTouchEnabled()) // It scrolls under its buttons, too.
            offer({.widget = list}, touch, claimants);
        break;
    }
    if (Director::get().runningScene() == scene)
        m_state->fingers[finger] = {touch, std::move(claimants)};
    else
        tellAll(claimants, TouchPhase::Cancelled, touch); // One of them has replaced the scene.
}

void TouchDispatcher::tell(const Receiver& receiver, TouchPhase phase, const Touch& touch)
{
    if (receiver.widget) {
        if (!receiver.widget->isFollowing())
            return; // It left the stage meanwhile.
        if (phase == TouchPhase::Moved)
            receiver.widget->touchMoved(touch);
        else if (phase == TouchPhase::Ended)
            receiver.widget->touchEnded(touch);
        else
            receiver.widget->touchCancelled(touch);
        return;
    }
    const auto node = receiver.node.lock(); // The handler may remove it.
    const TouchListener& listener = *receiver.listener;
    const auto& handler = phase == TouchPhase::Moved ? listener.onMoved
        : phase == TouchPhase::Ended                 ? listener.onEnded
                                                     : listener.onCancelled;
    if (const auto call = handler) // A copy: it may be replaced while it runs.
        call(touch);
}

void TouchDispatcher::follow(TouchPhase phase, int finger, Vec2 location)
{
    const auto found = m_state->fingers.find(finger);
    if (found == m_state->fingers.end())
        return;
    found->second.touch.location = location;
    const auto held = found->second;
    if (phase != TouchPhase::Moved)
        m_state->fingers.erase(found);
    tellAll(held.claimants, phase, held.touch);
}

void TouchDispatcher::tellAll(const std::vector<Receiver>& claimants, TouchPhase phase, const Touch& touch)
{
    const auto scene = Director::get().runningScene();
    for (const Receiver& receiver : claimants) {
        if (isAlive(receiver))
            tell(receiver, phase, touch);
        if (Director::get().runningScene() == scene)
            continue;
        if (phase == TouchPhase::Moved)
            return; // The others have been told with every held finger.
        phase = TouchPhase::Cancelled;
    }
}

void TouchDispatcher::takeFromInside(int finger, const Node& list)
{
    const auto found = m_state->fingers.find(finger);
    if (found == m_state->fingers.end())
        return;
    const Touch touch = found->second.touch;
    auto& claimants = found->second.claimants;
    const auto isOutside
        = [&](const Receiver& each) { return !each.widget || listAround(*each.widget).get() != &list; };
    const auto inside = std::stable_partition(claimants.begin(), claimants.end(), isOutside);
    const std::vector<Receiver> taken(inside, claimants.end());
    claimants.erase(inside, claimants.end());
    tellAll(taken, TouchPhase::Cancelled, touch);
}

void TouchDispatcher::dispatchFed()
{
    const auto fed = std::exchange(m_state->fed, {});
    for (const auto& [phase, finger, location] : fed) {
        if (phase == TouchPhase::Began)
            begin(finger, location);
        else
            follow(phase, finger, location);
    }
}

void TouchDispatcher::cancelAll()
{
    const auto fingers = std::exchange(m_state->fingers, {});
    for (const auto& [finger, held] : fingers)
        tellAll(held.claimants, TouchPhase::Cancelled, held.touch);
}

std::vector<std::shared_ptr<Widget>> TouchDispatcher::widgetsAt(Vec2 location) const
{
    std::vector<Receiver> receivers;
    if (const auto scene = Director::get().runningScene())
        collect(scene, true, receivers);
    std::vector<std::shared_ptr<Widget>> widgets;
    for (const Receiver& receiver : receivers)
        if (receiver.widget && receiver.widget->isHit(location))
            widgets.push_back(receiver.widget);
    return widgets;
}
