#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Action.h"
#include "engine/Color.h"
#include "engine/Geometry.h"
#include "engine/Object.h"

class Renderer;
class TouchListener;

// An element of the scene tree: the base of everything that is shown.
// Its own space starts at the lower left corner of its content rectangle, y upwards.
class Node : public Object {
public:
    static std::shared_ptr<Node> create();
    ~Node() override;

    // The tree. Children stay sorted by z, equal z by order of adding.
    void addChild(const std::shared_ptr<Node>& child, int z = 0);
    void removeFromParent(); // Stops actions and per-frame callbacks of the whole subtree.
    void removeAllChildren();
    void detach(); // Leaves the parent but keeps actions and callbacks; they go on when it is on stage again.
    std::shared_ptr<Node> parent() const { return m_parent.lock(); }
    const std::vector<std::shared_ptr<Node>>& children() const { return content().m_children; }
    int childCount() const { return static_cast<int>(children().size()); }
    std::shared_ptr<Node> getChildByName(std::string_view name) const; // Direct children only, the first, else null.
    template <class Type> std::shared_ptr<Type> getChildByName(std::string_view name) const
    {
        return std::dynamic_pointer_cast<Type>(getChildByName(name));
    }
    std::shared_ptr<Node> getChildByTag(int tag) const;
    bool isOnStage() const { return m_isOnStage; }
    bool isShown() const; // On stage, with every node above it visible.
    bool isPointShown(Vec2 worldPoint) const; // Whether no clipping node above cuts it away.

    // Properties.
    const std::string& name() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    int tag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }
    int z() const { return m_z; }
    void setZ(int z);
    Vec2 position() const { return m_position; }
    void setPosition(Vec2 position) { m_position = position; }
    void setX(float x) { m_position.x = x; }
    void setY(float y) { m_position.y = y; }
    Vec2 anchor() const { return m_anchor; }
    void setAnchor(Vec2 anchor) { m_anchor = anchor; } // A fraction of the content size; the position keeps its value.
    virtual Size contentSize() const { return m_contentSize; }
    virtual void setContentSize(Size size) { m_contentSize = size; }
    float scale() const { return m_scaleX; }
    float scaleX() const { return m_scaleX; }
    float scaleY() const { return m_scaleY; }
    void setScale(float scale) { m_scaleX = m_scaleY = scale; }
    void setScale(float scaleX, float scaleY) { m_scaleX = scaleX, m_scaleY = scaleY; }
    float rotation() const { return m_rotation; } // Degrees, clockwise, not wrapped.
    void setRotation(float degrees) { m_rotation = degrees; }
    uint8_t opacity() const { return m_opacity; }
    void setOpacity(uint8_t opacity) { m_opacity = opacity; }
    Color3 color() const { return m_color; }
    void setColor(Color3 color) { m_color = color; }
    // Whether opacity and colour reach the children.
    void setCascading(bool isCascading) { m_isCascading = isCascading; }
    bool isVisible() const { return m_isVisible; }
    void setVisible(bool isVisible) { m_isVisible = isVisible; }
    virtual std::string description() const; // With class, name and tag, for the log.

    // Actions and the per-frame callback run only on stage; started earlier they wait for it.
    ActionPtr runAction(ActionPtr action); // First ticked in the next frame. Running a running one changes nothing.
    void callAfter(float seconds, std::function<void()> function); // An action, too. Must not own the node.
    void stopAction(const ActionPtr& action);
    void stopAllActions(); // Not the children's.
    ActionPtr getActionByTag(int tag) const; // Null when none runs.
    int runningActionCount() const;
    void scheduleUpdate(int priority = 0); // Calls update() once a frame, lower priorities first.
    void unscheduleUpdate();
    virtual void update(float) { }
    void pause(); // This node's actions and callback, not the children's.
    void resume();

    // Spaces. "World" is the screen in design units.
    Affine toParent() const;
    Affine toWorld() const;
    Vec2 toWorld(Vec2 point) const { return toWorld().apply(point); }
    Vec2 toLocal(Vec2 worldPoint) const { return toWorld().inverted().apply(worldPoint); }
    Vec2 anchorPoint() const { return {m_anchor.x * contentSize().width, m_anchor.y * contentSize().height}; }
    Vec2 toWorldFromAnchor(Vec2 point) const { return toWorld(point + anchorPoint()); }
    Vec2 toLocalFromAnchor(Vec2 worldPoint) const { return toLocal(worldPoint) - anchorPoint(); }
    Rect boundingBox() const; // In the parent's space.

    // Sees touches in the place where this node is drawn. Dies with the node.
    void addTouchListener(const std::shared_ptr<TouchListener>& listener);
    void removeTouchListener(const std::shared_ptr<TouchListener>& listener);

    // For the engine: draws children below z 0, the node's own picture, then the other children.
    virtual void drawTree(Renderer& renderer, const Affine& parentToWorld, Color4 parentTint);

protected:
    Node() = default;
    // Scroll and zoom views hold an inner container: the children that the game gives them, seeks and removes are its.
    virtual const Node& content() const { return *this; }
    void adopt(const std::shared_ptr<Node>& child); // Makes it this node's own child all the same.
    // The node's own picture, in its own space; `tint` holds the colour and opacity of the nodes above and its own.
    virtual void draw(Renderer&, const Affine& /*toWorld*/, Color4 /*tint*/) { }
    // Whether a point in this node's space can be seen and touched below it; clipping nodes cut.
    virtual bool clipsAway(Vec2) const { return false; }
    virtual void onStageChanged() { } // For widgets that hold the keyboard or a finger.
    // The position is that of the lower left corner and the anchor only the pivot, as for layers.
    void setPlacedByCorner() { m_isPlacedByCorner = true; }

private:
    friend class ActionRunner;
    friend class Scheduler;
    friend class Director;
    friend class TouchDispatcher;
    void enterStage();
    void leaveStage();
    void stopSubtree();
    void insertSorted(const std::shared_ptr<Node>& child);
    std::shared_ptr<Node> release(); // Takes this node out of its parent and off the stage.

    std::weak_ptr<Node> m_parent;
    std::vector<std::shared_ptr<Node>> m_children;
    std::vector<std::shared_ptr<TouchListener>> m_touchListeners;
    std::string m_name;
    int m_tag = -1;
    int m_z = 0;
    Vec2 m_position;
    Vec2 m_anchor;
    Size m_contentSize;
    float m_scaleX = 1;
    float m_scaleY = 1;
    float m_rotation = 0;
    uint8_t m_opacity = 255;
    Color3 m_color;
    bool m_isCascading = true;
    bool m_isVisible = true;
    bool m_isOnStage = false;
    bool m_isPaused = false;
    bool m_isPlacedByCorner = false;
    bool m_isScheduled = false;
    uint64_t m_stageFrame = 0; // When it entered the stage: actions and callbacks begin in the next frame.
    int m_actionCount = 0;
};
