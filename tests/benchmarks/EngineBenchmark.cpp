// Times whole frames at 1920 x 1080, offscreen. Each ends by reading a pixel back, or the drawing would not be counted.
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <functional>

#include "engine/Audio.h"
#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/Texture.h"
#include "tests/engine/TestFolder.h"

namespace {
constexpr float kFrameSeconds = 1.f / 60;

// Repeats the body for a second and prints its mean time. What prepares a round doesn't count.
void measure(const char* name, const std::function<void()>& body, const std::function<void()>& prepare = nullptr)
{
    std::chrono::duration<double, std::milli> spent {};
    int rounds = 0;
    for (; spent < std::chrono::seconds(1); ++rounds) {
        if (prepare)
            prepare();
        const auto start = std::chrono::steady_clock::now();
        body();
        spent += std::chrono::steady_clock::now() - start;
    }
    std::printf("%-16s %10.4f ms\n", name, spent.count() / rounds);
}

Vec2 place(int index) { return {static_cast<float>(index * 397 % 1920), static_cast<float>(index * 253 % 1080)}; }

void runFrames(const char* name, const std::shared_ptr<Scene>& scene)
{
    Director& director = Director::get();
    Renderer::get().open({}, true);
    director.runScene(scene);
    measure(name, [&] {
        director.step(kFrameSeconds);
        director.draw();
        Renderer::get().readPixel({960, 540});
    });
}

void drawABusyScene()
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
        text->setShadow();
        text->setPosition(place(i * 7));
        scene->addChild(text);
    }
    runFrames("drawABusyScene", scene);
}

void moveManyNodes()
{
    const auto scene = Scene::create();
    for (int i = 0; i < 2000; ++i) {
        const auto node = Node::create();
        node->runAction(Action::repeatForever(Action::moveBy(1, {10, 10})));
        scene->addChild(node);
    }
    runFrames("moveManyNodes", scene);
}

// A list as long as the table of leaders: only its top is seen.
void openALongList()
{
    const TestFolder folder;
    for (int i = 0; i < 300; ++i)
        folder.picture("portrait" + std::to_string(i) + ".png", 100, 100, {200, 200, 200, 255});
    Renderer::get().open({}, true);
    const auto prepare = [] {
        Director::get().runScene(Scene::create());
        Director::get().step(kFrameSeconds); // The last list ends here.
        Texture::dropUnused();
        const auto scene = Scene::create();
        for (int i = 0; i < 300; ++i) {
            const auto tile = Node::create();
            tile->setPosition({500, 1000.f - 120.f * static_cast<float>(i)});
            tile->addChild(Sprite::create("portrait" + std::to_string(i) + ".png"));
            const auto name = Text::create("Player " + std::to_string(i), "Main.ttf", 40);
            name->setPosition({300, 0});
            name->setOutline({0, 0, 0, 255}, 3);
            tile->addChild(name);
            scene->addChild(tile);
        }
        Director::get().runScene(scene);
    };
    const auto body = [] {
        Director::get().step(kFrameSeconds);
        Director::get().draw();
        Renderer::get().readPixel({960, 540});
    };
    measure("openALongList", body, prepare);
}

void countOnTenMeters()
{
    const TestFolder folder;
    const auto scene = Scene::create();
    std::vector<std::shared_ptr<Text>> meters;
    for (int i = 0; i < 10; ++i) {
        meters.push_back(Text::create("0", "Main.ttf", 60));
        meters.back()->setPosition({960, 50.f + 100.f * static_cast<float>(i)});
        meters.back()->setOutline({0, 0, 0, 255}, 4);
        scene->addChild(meters.back());
    }
    Renderer::get().open({}, true);
    Director::get().runScene(scene);
    int coins = 12'345'678;
    measure("countOnTenMeters", [&] {
        coins += 1'111;
        for (const auto& meter : meters)
            meter->setText(std::to_string(coins));
        Director::get().step(kFrameSeconds);
        Director::get().draw();
        Renderer::get().readPixel({960, 540});
    });
}

void wrapALongText()
{
    const TestFolder folder;
    std::string rules;
    for (int i = 0; i < 3000; ++i)
        rules += "words and ";
    const auto text = Text::create("", "Main.ttf", 30);
    text->setWrapSize({800, 0});
    measure("wrapALongText", [&] {
        text->setText("");
        text->setText(rules);
        text->contentSize();
    });
}

void startLongMusic()
{
    const TestFolder folder;
    for (int i = 0; i < 5; ++i)
        folder.sound("music" + std::to_string(i) + ".wav", 120);
    Audio::get().init();
    int next = 0;
    measure("startLongMusic", [&] { // Five are too many to be kept.
        Audio::get().stop(Audio::get().play("music" + std::to_string(next++ % 5) + ".wav", true, 1));
    });
}
}

int main()
{
    openALongList();
    countOnTenMeters();
    wrapALongText();
    startLongMusic();
    drawABusyScene();
    moveManyNodes();
    std::fflush(nullptr);
    std::_Exit(0); // SDL is never shut down.
}
