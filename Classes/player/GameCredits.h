#pragma once

// The balance at a game's launch and when it was left, kept on the device: whoever asks for a rating compares them.
void markCreditsAtStart(); // Also forgets the end of the game before.
void markCreditsAtEnd();
