// Times whole frames at 1920 x 1080, offscreen. Each ends by reading a pixel back, or the drawing would not be counted.
#include <cstdio>
#include <cstdlib>

#include <benchmark/benchmark.h>

#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "tests/engine/TestFolder.h"

namespace {
constexpr float kFrameSeconds = 1.f / 60;

Vec2 place(int index) { return {static_cast<float>(index * 397 % 1920), static_cast<float>(index * 253 % 1080)}; }

void runFrames(benchmark::State& state, const std::shared_ptr<Scene>& scene)
{
    Director& director = Director::get();
    Renderer::get().open({}, true);
    director.runScene(scene);
    for (auto frame : state) {
        director.step(kFrameSeconds);
        director.draw();
        benchmark::DoNotOptimize(Renderer::get().readPixel({960, 540}));
    }
}

void drawABusyScene(benchmark::State& state)
{
    const TestFolder folder;
    folder.picture("tile.png", 100, 100, [](int x, int y) {
        return Color4 {static_cast<uint8_t>(x * 2), static_cast<uint8_t>(y * 2), 200, 230};
    });
    const auto scene = Scene::create();
    for (int i = 0; i < 200; ++i) {
        const auto sprite = Sprite::create("tile.png");
        sprite->setPosition(place(i));
        if (i % 10 == 0)
            sprite->runAction(Action::repeatForever(Action::rotateBy(1, 90)));
        scene->addChild(sprite);
    }
    for (int i = 0; i < 40; ++i) {
        const auto text = Text::create("Win " + std::to_string(i * 12'345), "Main.ttf", 40);
        text->setShadow({0, 0, 0, 255}, {2, -2});
        text->setPosition(place(i * 7));
        scene->addChild(text);
    }
    runFrames(state, scene);
}

void moveManyNodes(benchmark::State& state)
{
    const auto scene = Scene::create();
    for (int i = 0; i < 2000; ++i) {
        const auto node = Node::create();
        node->runAction(Action::repeatForever(Action::moveBy(1, {10, 10})));
        scene->addChild(node);
    }
    runFrames(state, scene);
}

BENCHMARK(drawABusyScene)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(moveManyNodes)->Unit(benchmark::kMillisecond)->UseRealTime();
}

int main(int argc, char** argv)
{
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    std::fflush(nullptr);
    std::_Exit(0); // SDL is never shut down.
}
