#pragma once

union SDL_Event;

namespace engine {

// Hands an event of the window's on to Input or TextEntry.
void feedInput(const SDL_Event& event);

// Called when another program gets the keyboard: nothing is held any more, and nothing was clicked.
void letGoOfInput();

}
