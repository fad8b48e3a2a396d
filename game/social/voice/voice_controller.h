#pragma once

#include "engine/names.h"

// The chat's voice messages.
class VoiceController : public Component {
public:
    static void DeleteAllSoundFile();

    static inline List<Text> soundFiles;  // the recordings that were stored since the start
};
