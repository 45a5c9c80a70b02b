#pragma once

#include <memory>
#include <vector>

#include "engine/Scene.h"

// Runs the frames and says which scene is on stage.
// One frame: the calls posted before it began; touches; actions; per-frame callbacks; ends of sounds; drawing.
class Director {
public:
    static Director& get();

    // Scenes.
    std::shared_ptr<Scene> runningScene() const { return m_scene; } // The transition during a fade; null at first.
    std::shared_ptr<Scene> shownScene() const; // The same, but during a fade the one that it leads to.
    void runScene(const std::shared_ptr<Scene>& scene); // At once.
    // On stage at once behind a fade through black. Touches wait until the end; held ones are cancelled.
    void replaceScene(const std::shared_ptr<Scene>& scene, float fadeSeconds);

    // Frames. While stopped nothing advances except the clock.
    void setFrameInterval(double seconds) { m_frameInterval = seconds; }
    double frameInterval() const { return m_frameInterval; }
    void stopFrames();
    void startFrames();
    bool isRunning() const { return m_isRunning; }

    void endTransition(FadeTransition& transition);

    // For the program's loop and for tests.
    void tick(); // One frame with the time that the clock says has passed, at most 0.1 s.
    void step(float seconds); // One frame of any length, without drawing.
    void draw(); // Draws the running scene and shows it.

private:
    void setStage(std::shared_ptr<Scene> scene);
    static void leave(const std::shared_ptr<Scene>& scene);

    std::shared_ptr<Scene> m_scene;
    std::vector<std::shared_ptr<Scene>> m_left; // Kept until the callback that replaced them has returned.
    double m_frameInterval = 1.0 / 60;
    int64_t m_lastFrameNanoseconds = 0;
    bool m_isRunning = true;
};
