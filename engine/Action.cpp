#include "engine/Action.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/ActionRunner.h"
#include "engine/Node.h"

namespace {
// Sums of frame times may fall short of a duration by this much.
constexpr double kTolerance = 1e-5;

class Call : public Action {
public:
    explicit Call(std::function<void()> function)
        : m_function(std::move(function))
    {
    }
    void begin(Node&) override { }
    std::optional<float> advance(Node&, float seconds) override
    {
        if (const auto function = m_function) // A copy: the call may release this action.
            function();
        return seconds;
    }

private:
    std::function<void()> m_function;
};

class RemoveSelf : public Action {
public:
    void begin(Node&) override { }
    std::optional<float> advance(Node& node, float seconds) override
    {
        node.removeFromParent();
        return seconds;
    }
};

class Sequence : public Action {
public:
    explicit Sequence(std::vector<ActionPtr> steps)
        : m_steps(std::move(steps))
    {
    }
    void begin(Node&) override
    {
        m_index = 0;
        m_hasStepBegun = false;
    }
    std::optional<float> advance(Node& node, float seconds) override
    {
        while (m_index < m_steps.size()) {
            const ActionPtr step = m_steps[m_index];
            if (!std::exchange(m_hasStepBegun, true))
                step->begin(node);
            const auto rest = step->advance(node, seconds);
            if (!rest)
                return {};
            seconds = *rest;
            ++m_index;
            m_hasStepBegun = false;
            if (m_index < m_steps.size() && ActionRunner::get().isInterrupted())
                return {};
        }
        return seconds;
    }

private:
    std::vector<ActionPtr> m_steps;
    size_t m_index = 0;
    bool m_hasStepBegun = false;
};

class Repeat : public Action {
public:
    static constexpr int kForever = -1;
    Repeat(int times, ActionPtr body)
        : m_times(times)
        , m_body(std::move(body))
    {
    }
    void begin(Node&) override
    {
        m_left = m_times;
        m_hasBodyBegun = false;
    }
    std::optional<float> advance(Node& node, float seconds) override
    {
        while (m_left != 0) {
            if (!std::exchange(m_hasBodyBegun, true))
                m_body->begin(node);
            const auto rest = m_body->advance(node, seconds);
            if (!rest)
                return {};
            m_hasBodyBegun = false;
            const bool hasLength = *rest < seconds;
            seconds = *rest;
            if (m_left == kForever) {
                if (!hasLength || seconds <= kTolerance || ActionRunner::get().isInterrupted())
                    return {};
            } else if (--m_left > 0 && ActionRunner::get().isInterrupted()) {
                return {};
            }
        }
        return seconds;
    }

private:
    int m_times;
    ActionPtr m_body;
    int m_left = 0;
    bool m_hasBodyBegun = false;
};

// Runs from 0 to 1 over its seconds; the end is set exactly.
class Timed : public Action {
public:
    explicit Timed(float seconds)
        : m_seconds(seconds)
    {
    }
    void begin(Node& node) override
    {
        m_elapsed = 0;
        start(node);
    }
    std::optional<float> advance(Node& node, float seconds) override
    {
        m_elapsed += seconds;
        const bool isOver = m_elapsed + kTolerance >= m_seconds;
        set(node, isOver ? 1 : static_cast<float>(m_elapsed / m_seconds));
        if (!isOver)
            return {};
        return static_cast<float>(std::max(m_elapsed - m_seconds, 0.0));
    }

    virtual void start(Node&) { }
    virtual void set(Node&, float) { }
    float seconds() const { return m_seconds; }

private:
    float m_seconds;
    double m_elapsed = 0; // A float would lose frames in a wait of minutes.
};

float mix(float from, float to, float part) { return part == 1 ? to : from + (to - from) * part; }
Vec2 mix(Vec2 from, Vec2 to, float part) { return {mix(from.x, to.x, part), mix(from.y, to.y, part)}; }

// Moves one value of a node from what it is at the start. `By` adds to it instead of reaching a value.
template <class Value, Value (*Get)(const Node&), void (*Set)(Node&, Value)> class Change : public Timed {
public:
    Change(float seconds, Value value, bool isRelative)
        : Timed(seconds)
        , m_value(value)
        , m_isRelative(isRelative)
    {
    }
    void start(Node& node) override
    {
        m_from = Get(node);
        m_to = m_isRelative ? m_from + m_value : m_value;
    }
    void set(Node& node, float part) override { Set(node, mix(m_from, m_to, part)); }

private:
    Value m_value;
    bool m_isRelative;
    Value m_from {};
    Value m_to {};
};

Vec2 positionOf(const Node& node) { return node.position(); }
void movePosition(Node& node, Vec2 position) { node.setPosition(position); }
Vec2 scaleOf(const Node& node) { return {node.scaleX(), node.scaleY()}; }
void changeScale(Node& node, Vec2 scale) { node.setScale(scale.x, scale.y); }
float rotationOf(const Node& node) { return node.rotation(); }
void turn(Node& node, float degrees) { node.setRotation(degrees); }
float opacityOf(const Node& node) { return node.opacity(); }
void fade(Node& node, float opacity)
{
    node.setOpacity(static_cast<uint8_t>(std::lround(std::clamp(opacity, 0.0f, 255.0f))));
}
using Move = Change<Vec2, positionOf, movePosition>;
using Scale = Change<Vec2, scaleOf, changeScale>;
using Rotate = Change<float, rotationOf, turn>;
using Fade = Change<float, opacityOf, fade>;

class Bezier : public Timed {
public:
    Bezier(float seconds, Vec2 control1, Vec2 control2, Vec2 end)
        : Timed(seconds)
        , m_control1(control1)
        , m_control2(control2)
        , m_end(end)
    {
    }
    void start(Node& node) override { m_start = node.position(); }
    void set(Node& node, float part) override
    {
        const float rest = 1 - part;
        node.setPosition(part == 1 ? m_end
                                   : m_start * (rest * rest * rest) + m_control1 * (3 * part * rest * rest)
                    + m_control2 * (3 * part * part * rest) + m_end * (part * part * part));
    }

private:
    Vec2 m_start, m_control1, m_control2, m_end;
};

float bounced(float part)
{
    constexpr float kStrength = 7.5625f;
    constexpr float kWidth = 2.75f;
    for (const auto& [until, center, height] : {std::array {1 / kWidth, 0.0f, 0.0f},
             std::array {2 / kWidth, 1.5f / kWidth, 0.75f}, std::array {2.5f / kWidth, 2.25f / kWidth, 0.9375f}})
        if (part < until)
            return kStrength * (part - center) * (part - center) + height;
    part -= 2.625f / kWidth;
    return kStrength * part * part + 0.984375f;
}

float eased(Ease ease, float part)
{
    constexpr float kPi = std::numbers::pi_v<float>;
    constexpr float kOvershoot = 1.70158f;
    const auto backIn = [](float at, float overshoot) { return at * at * ((overshoot + 1) * at - overshoot); };
    switch (ease) {
    case Ease::SineIn: return 1 - std::cos(part * kPi / 2);
    case Ease::SineOut: return std::sin(part * kPi / 2);
    case Ease::SineInOut: return (1 - std::cos(part * kPi)) / 2;
    case Ease::BackIn: return backIn(part, kOvershoot);
    case Ease::BackOut: return 1 - backIn(1 - part, kOvershoot);
    case Ease::BackInOut:
        return part < 0.5f ? backIn(part * 2, kOvershoot * 1.525f) / 2
                           : 1 - backIn(2 - part * 2, kOvershoot * 1.525f) / 2;
    case Ease::BounceOut: return bounced(part);
    }
    return part;
}

class Eased : public Timed {
public:
    Eased(Ease ease, std::shared_ptr<Timed> inner)
        : Timed(inner->seconds())
        , m_ease(ease)
        , m_inner(std::move(inner))
    {
    }
    void start(Node& node) override { m_inner->start(node); }
    void set(Node& node, float part) override { m_inner->set(node, part == 1 ? 1 : eased(m_ease, part)); }

private:
    Ease m_ease;
    std::shared_ptr<Timed> m_inner;
};
}

ActionPtr Action::delay(float seconds) { return std::make_shared<Timed>(seconds); }
ActionPtr Action::call(std::function<void()> function) { return std::make_shared<Call>(std::move(function)); }

ActionPtr Action::sequence(std::vector<ActionPtr> steps)
{
    std::erase(steps, nullptr);
    return std::make_shared<Sequence>(std::move(steps));
}

ActionPtr Action::repeat(int times, ActionPtr body)
{
    return std::make_shared<Repeat>(std::max(times, 0), std::move(body));
}

ActionPtr Action::repeatForever(ActionPtr body) { return std::make_shared<Repeat>(Repeat::kForever, std::move(body)); }
ActionPtr Action::removeSelf() { return std::make_shared<RemoveSelf>(); }
ActionPtr Action::moveTo(float seconds, Vec2 position) { return std::make_shared<Move>(seconds, position, false); }
ActionPtr Action::moveBy(float seconds, Vec2 distance) { return std::make_shared<Move>(seconds, distance, true); }

ActionPtr Action::bezierTo(float seconds, Vec2 control1, Vec2 control2, Vec2 end)
{
    return std::make_shared<Bezier>(seconds, control1, control2, end);
}

ActionPtr Action::scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }

ActionPtr Action::scaleTo(float seconds, float scaleX, float scaleY)
{
    return std::make_shared<Scale>(seconds, Vec2 {scaleX, scaleY}, false);
}

ActionPtr Action::rotateTo(float seconds, float degrees) { return std::make_shared<Rotate>(seconds, degrees, false); }
ActionPtr Action::rotateBy(float seconds, float degrees) { return std::make_shared<Rotate>(seconds, degrees, true); }
ActionPtr Action::fadeTo(float seconds, uint8_t opacity) { return std::make_shared<Fade>(seconds, opacity, false); }

ActionPtr Action::ease(Ease ease, ActionPtr timed)
{
    auto inner = std::dynamic_pointer_cast<Timed>(timed);
    return inner ? std::make_shared<Eased>(ease, std::move(inner)) : timed;
}
