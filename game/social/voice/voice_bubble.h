#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// What all rows that show a voice line have in common.
namespace chat {

// Has the file played, while the game's own sound is silent.
void askForVoice(const Text& key, int32_t length);

// The waves appear one by one, again and again for so many seconds, and stay at the end.
Routine animateWaves(List<Ref<Sprite>> waves, int32_t length);
void showWaves(const List<Ref<Sprite>>& waves, bool shown);

}
