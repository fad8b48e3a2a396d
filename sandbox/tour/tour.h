#pragma once

#include "engine/names.h"

// Plays the roads of the tour, and saves their pictures in a folder.
namespace sandbox::Tour {

List<Text> roads();

// Plays a road in this program, which must not have begun its scene yet. Without a window the clock
// is held.
bool play(const Text& road, const Text& folder);
// Plays the part of the second or third player on a shared road. The program that has started this
// one holds the world.
bool accompany(const Text& road, const Text& folder, const Text& initUrl, int port, int place);
// Plays each road in a program of its own. Without windows, several run at a time.
bool playAll(const Text& folder, bool headless);

}
