#pragma once

// Launches the Application in a window and runs frames until the player closes it; answers the program's exit code.
// While a phone shows other apps, or the window is minimised, the Application is in the background.
int runInWindow();
