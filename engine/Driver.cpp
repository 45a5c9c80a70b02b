#include "engine/Driver.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <optional>
#include <thread>
#include <vector>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Renderer.h"
#include "engine/TextField.h"
#include "engine/Touch.h"
#include "engine/Utf8.h"
#include "engine/View.h"
#include "engine/Widget.h"
#include "engine/Workers.h"

namespace {
constexpr uint32_t kSeed = 1;
constexpr auto kLongestWait = std::chrono::seconds(60);

bool rest()
{
    const auto end = std::chrono::steady_clock::now() + kLongestWait;
    for (std::string busy = busyWorkers(); !busy.empty(); busy = busyWorkers()) {
        if (std::chrono::steady_clock::now() > end) {
            log(LogLevel::Error, "driver", "still busy: %s", busy.c_str());
            return false;
        }
        std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    return true;
}

// Whether a touch there would reach the node. One that is no widget may have a listener: then nothing may swallow it.
bool isReached(const Node& node, Vec2 point)
{
    const View& view = View::get();
    if (!Rect {view.visibleOrigin(), view.visibleSize()}.contains(point))
        return false;
    const auto widgets = TouchDispatcher::get().widgetsAt(point);
    if (const auto* widget = dynamic_cast<const Widget*>(&node))
        return widget->isEnabled() && !widgets.empty() && widgets.front().get() == widget;
    return node.isPointShown(point)
        && std::ranges::none_of(widgets, [](const auto& widget) { return widget->isSwallowing(); });
}

// The middle of a node, or where that is covered the first place of a grid that is not.
std::optional<Vec2> findPoint(const Node& node)
{
    constexpr int kCells = 8;
    const Size size = node.contentSize();
    const auto middle = [](int cell) { return (static_cast<float>(cell) + 0.5f) / kCells; };
    std::vector<Vec2> places {{0.5f, 0.5f}};
    for (int cell = 0; cell < kCells * kCells; ++cell)
        places.push_back({middle(cell % kCells), middle(cell / kCells)});
    for (const Vec2 place : places)
        if (const Vec2 point = node.toWorld({size.width * place.x, size.height * place.y}); isReached(node, point))
            return point;
    return std::nullopt;
}

struct Target {
    Node* node = nullptr;
    Vec2 point {};
};

std::optional<Target> findTarget(const Node& root, std::string_view path)
{
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    const auto& children = root.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        if (!(*child)->isVisible())
            continue;
        if ((*child)->name() == name) {
            if (slash != std::string_view::npos) {
                if (const auto found = findTarget(**child, path.substr(slash + 1)))
                    return found;
            } else if (const auto point = findPoint(**child)) {
                return Target {child->get(), *point};
            }
        }
        if (const auto found = findTarget(**child, path))
            return found;
    }
    return std::nullopt;
}

std::optional<Target> findOnStage(std::string_view path)
{
    const auto scene = Director::get().runningScene();
    return scene ? findTarget(*scene, path) : std::nullopt;
}
}

Driver::Driver()
{
    m_clock = std::make_shared<SteppedClock>();
    Clock::replace(m_clock);
    seedRandom(kSeed);
    claimEngineThread();
}

Driver::~Driver() { Clock::replace(nullptr); }

bool Driver::step(float seconds)
{
    m_clock->advance(seconds);
    m_hasRested = rest();
    if (!m_hasRested)
        return false;
    Director::get().step(seconds);
    return m_hasRested = rest();
}

bool Driver::run(float seconds)
{
    const auto frames = static_cast<int>(std::lround(seconds / kFrame));
    for (int frame = 0; frame < frames; ++frame)
        if (!step())
            return false;
    return true;
}

bool Driver::runUntil(const std::function<bool()>& isReached, float atMostSeconds)
{
    for (float passed = 0; !isReached(); passed += kFrame)
        if (passed >= atMostSeconds || !step())
            return false;
    return true;
}

bool Driver::settle()
{
    while (rest()) {
        if (!hasPostedCalls())
            return true;
        runPostedCalls();
    }
    return false;
}

void Driver::touchDown(Vec2 point, int finger)
{
    TouchDispatcher::get().feed(TouchPhase::Began, finger, point);
    step();
}

void Driver::touchMove(Vec2 point, int finger)
{
    TouchDispatcher::get().feed(TouchPhase::Moved, finger, point);
    step();
}

void Driver::touchUp(Vec2 point, int finger)
{
    TouchDispatcher::get().feed(TouchPhase::Ended, finger, point);
    step();
}

void Driver::tap(Vec2 point)
{
    touchDown(point);
    touchUp(point);
}

void Driver::drag(Vec2 from, Vec2 to, int frames)
{
    touchDown(from);
    for (int frame = 1; frame <= frames; ++frame)
        touchMove(from + (to - from) * (static_cast<float>(frame) / static_cast<float>(frames)));
    touchUp(to);
}

Node* Driver::reachable(const std::string& path) const
{
    const auto target = findOnStage(path);
    return target ? target->node : nullptr;
}

bool Driver::tap(const std::string& path)
{
    const auto target = findOnStage(path);
    if (target)
        tap(target->point);
    return target.has_value();
}

void Driver::type(const std::string& text)
{
    for (size_t at = 0; at < text.size();) {
        size_t end = at + 1;
        while (end < text.size() && continuesCharacter(text[end]))
            ++end;
        if (text[at] == '\b')
            TextField::feedBackspace();
        else
            TextField::feedText(text.substr(at, end - at));
        at = end;
    }
    step();
}

void Driver::draw()
{
    const Application* application = Application::instance();
    if (!Renderer::get().isOpen())
        Renderer::get().open(application ? application->surfaceAttributes() : SurfaceAttributes {}, true);
    Director::get().draw();
}

bool Driver::shot(const std::string& file)
{
    draw();
    return Renderer::get().savePicture(file);
}

Color4 Driver::pixel(Vec2 point)
{
    draw();
    return Renderer::get().readPixel(point);
}
