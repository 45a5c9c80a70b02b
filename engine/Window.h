#pragma once

// Launches the Application in a window and runs frames until the player closes it; answers the program's exit code.
// Without a display it says so in one line, and how to write a picture instead.
int runInWindow();
