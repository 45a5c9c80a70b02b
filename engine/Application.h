#pragma once

// What the window's surface is asked for before it is made.
struct SurfaceAttributes {
    int redBits = 8;
    int greenBits = 8;
    int blueBits = 8;
    int alphaBits = 8;
    int depthBits = 24;
    int stencilBits = 8;
};

// The game's application object. Subclassed and made once, on the loading thread, before window and engine thread
// exist.
class Application {
public:
    Application();
    virtual ~Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;
    static Application* instance(); // Null before one is made.

    // Called on the engine thread.
    virtual SurfaceAttributes surfaceAttributes() const { return {}; }
    virtual bool onLaunched() = 0; // False ends the program.
    virtual void onEnteredBackground() { }
    virtual void onWillEnterForeground() { }
    virtual void didReceiveMemoryWarning() { }
};
