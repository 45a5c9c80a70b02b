#pragma once

// The two ways to run the Application that has been made. Both launch it on the calling thread, the engine thread.

// Opens a window and runs frames until the player closes it; answers the program's exit code.
// Without a display it says so in one line, and how to write a picture instead.
int runInWindow();

// Draws offscreen; a Driver moves the frames. False when the application refuses to launch.
bool launchOffscreen();
