#include "engine/Node.h"

#include <algorithm>
#include <numbers>
#include <typeinfo>
#include <utility>

#include <cxxabi.h>

#include "engine/ActionRunner.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "engine/Touch.h"

std::shared_ptr<Node> Node::create() { return initialised(new Node); }

Node::~Node()
{
    stopAllActions(); // Or they would be taken for those of the next node at this address.
    unscheduleUpdate();
    for (const auto& child : m_children)
        child->m_parent.reset();
}

void Node::addChild(const std::shared_ptr<Node>& child, int z)
{
    if (!ENGINE_ASSERT(child, "no child to add") || !ENGINE_ASSERT(!child->parent(), "the child has a parent already"))
        return;
    child->m_z = z;
    const_cast<Node&>(content()).adopt(child);
}

void Node::adopt(const std::shared_ptr<Node>& child)
{
    child->m_parent = std::static_pointer_cast<Node>(shared_from_this());
    insertSorted(child);
    if (m_isOnStage)
        child->enterStage();
}

void Node::insertSorted(const std::shared_ptr<Node>& child)
{
    const auto isAfter = [](int z, const std::shared_ptr<Node>& other) { return z < other->m_z; };
    m_children.insert(std::upper_bound(m_children.begin(), m_children.end(), child->m_z, isAfter), child);
}

std::shared_ptr<Node> Node::release()
{
    const auto self = std::static_pointer_cast<Node>(shared_from_this());
    if (const auto owner = parent()) {
        std::erase(owner->m_children, self);
        m_parent.reset();
    }
    if (m_isOnStage)
        leaveStage();
    return self;
}

void Node::removeFromParent()
{
    if (!parent())
        return;
    const auto self = release();
    self->stopSubtree();
}

void Node::removeAllChildren()
{
    const auto removed = children();
    for (const auto& child : removed)
        child->removeFromParent();
}

void Node::detach()
{
    if (parent())
        release();
}

void Node::stopSubtree()
{
    stopAllActions();
    unscheduleUpdate();
    for (const auto& child : m_children)
        child->stopSubtree();
}

void Node::enterStage()
{
    m_isOnStage = true;
    m_stageFrame = Scheduler::get().frame();
    onStageChanged();
    const auto entering = m_children;
    for (const auto& child : entering)
        child->enterStage();
}

void Node::leaveStage()
{
    m_isOnStage = false;
    onStageChanged();
    const auto leaving = m_children;
    for (const auto& child : leaving)
        child->leaveStage();
}

std::shared_ptr<Node> Node::getChildByName(std::string_view name) const
{
    const auto& list = children();
    const auto found
        = std::find_if(list.begin(), list.end(), [name](const auto& child) { return child->m_name == name; });
    return found == list.end() ? nullptr : *found;
}

std::shared_ptr<Node> Node::getChildByTag(int tag) const
{
    const auto& list = children();
    const auto found = std::find_if(list.begin(), list.end(), [tag](const auto& child) { return child->m_tag == tag; });
    return found == list.end() ? nullptr : *found;
}

bool Node::isShown() const
{
    const auto owner = parent();
    return m_isOnStage && m_isVisible && (!owner || owner->isShown());
}

bool Node::isPointShown(Vec2 worldPoint) const
{
    const auto owner = parent();
    return !owner || (!owner->clipsAway(owner->toLocal(worldPoint)) && owner->isPointShown(worldPoint));
}

void Node::setZ(int z)
{
    if (z == std::exchange(m_z, z))
        return;
    const auto owner = parent();
    if (!owner)
        return;
    const auto self = std::static_pointer_cast<Node>(shared_from_this());
    std::erase(owner->m_children, self);
    owner->insertSorted(self);
}

std::string Node::description() const
{
    int status = 0;
    char* type = abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, &status);
    std::string text = std::string(type ? type : "Node") + " \"" + m_name + "\", tag " + std::to_string(m_tag);
    std::free(type);
    return text;
}

ActionPtr Node::runAction(ActionPtr action)
{
    if (action)
        ActionRunner::get().run(*this, action);
    return action;
}

void Node::callAfter(float seconds, std::function<void()> function)
{
    runAction(Action::sequence({Action::delay(seconds), Action::call(std::move(function))}));
}

void Node::stopAction(const ActionPtr& action)
{
    if (action)
        ActionRunner::get().stop(*this, action);
}

void Node::stopAllActions() { ActionRunner::get().stop(*this, nullptr); }
ActionPtr Node::getActionByTag(int tag) const { return ActionRunner::get().findByTag(*this, tag); }
int Node::runningActionCount() const { return ActionRunner::get().count(*this); }
void Node::scheduleUpdate(int priority) { Scheduler::get().add(*this, priority); }
void Node::unscheduleUpdate() { Scheduler::get().remove(*this); }
void Node::pause() { m_isPaused = true; }
void Node::resume() { m_isPaused = false; }

Affine Node::toParent() const
{
    const Vec2 pivot = anchorPoint();
    const float turn = -m_rotation * std::numbers::pi_v<float> / 180;
    const float cosine = m_rotation == 0 ? 1 : std::cos(turn);
    const float sine = m_rotation == 0 ? 0 : std::sin(turn);
    Affine transform {
        cosine * m_scaleX, sine * m_scaleX, -sine * m_scaleY, cosine * m_scaleY, m_position.x, m_position.y};
    if (m_isPlacedByCorner)
        transform.tx += pivot.x, transform.ty += pivot.y;
    transform.tx -= transform.a * pivot.x + transform.c * pivot.y;
    transform.ty -= transform.b * pivot.x + transform.d * pivot.y;
    return transform;
}

Affine Node::toWorld() const
{
    const auto owner = parent();
    return owner ? owner->toWorld() * toParent() : toParent();
}

Rect Node::boundingBox() const { return toParent().boundsOf({{}, contentSize()}); }

void Node::addTouchListener(const std::shared_ptr<TouchListener>& listener) { m_touchListeners.push_back(listener); }
void Node::removeTouchListener(const std::shared_ptr<TouchListener>& listener)
{
    std::erase(m_touchListeners, listener);
}

void Node::drawTree(Renderer& renderer, const Affine& parentToWorld, Color4 parentTint)
{
    if (!m_isVisible)
        return;
    const Affine world = parentToWorld * toParent();
    const Color4 own {m_color.r, m_color.g, m_color.b, m_opacity};
    const Color4 tint = parentTint.times(own);
    const Color4 childTint = m_isCascading ? tint : Color4 {};
    size_t next = 0;
    for (; next < m_children.size() && m_children[next]->m_z < 0; ++next)
        m_children[next]->drawTree(renderer, world, childTint);
    draw(renderer, world, tint);
    for (; next < m_children.size(); ++next)
        m_children[next]->drawTree(renderer, world, childTint);
}
