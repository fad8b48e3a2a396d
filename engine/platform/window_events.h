#pragma once

union SDL_Event;

namespace engine {

// Hands on what the player did, as the window's system tells it.
void feedInput(const SDL_Event& event);

// The devices serve another program now: nothing is held any more, and nothing was clicked.
void letGoOfInput();

}
