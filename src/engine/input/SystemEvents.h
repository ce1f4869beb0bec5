// What the operating system reports, told to those it concerns: fingers and keys to the input, the rest as notices of
// the engine.
#pragma once

union SDL_Event;

namespace SystemEvents {
// Called by the frame: all that has come since the last one.
void Pump();
void Handle(SDL_Event const& event);

// Opens and closes the keyboard of devices that show one.
void ShowKeyboard(bool on);
}
