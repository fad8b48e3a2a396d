#pragma once

#include "engine/names.h"

// Plays the roads, and leaves their pictures in a folder.
namespace sandbox::Tour {

List<Text> roads();

// In this program, which must not have begun its scene. Without a window the clock is held.
bool play(const Text& road, const Text& folder);
// The second or third player's way on a shared road, in the world of the program that has started
// this one.
bool accompany(const Text& road, const Text& folder, const Text& initUrl, int port, int place);
// Each in a program of its own; without windows, several at a time.
bool playAll(const Text& folder, bool headless);

}
