#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// What all views that show a voice message have in common.
namespace chat {

// Plays the voice message with this key, and silences the game's own sound for so many seconds.
void askForVoice(const Text& key, int32_t length);

// Shows the waves one by one, again and again for so many seconds. At the end all of them are
// shown.
Routine animateWaves(List<Ref<Sprite>> waves, int32_t length);
void showWaves(const List<Ref<Sprite>>& waves, bool shown);

}
