#pragma once

// What a tap sounds like: whatever it starts by the next frame, else a button's click. Every button expects that by
// itself; the rest is for other things that answer taps, and for taps that are meant to be silent.
void expectTapSound();
void keepTapSilent();
