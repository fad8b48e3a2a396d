#pragma once

#include "engine/base/containers.h"

// A second and a half of silence: one channel, 8 bits, 8000 a second.
inline engine::Bytes makeSilence()
{
    engine::Bytes wave = {'R', 'I', 'F',  'F',  0x04, 0x2f, 0,    0,    'W',  'A', 'V',
                          'E', 'f', 'm',  't',  ' ',  16,   0,    0,    0,    1,   0,
                          1,   0,   0x40, 0x1f, 0,    0,    0x40, 0x1f, 0,    0,   1,
                          0,   8,   0,    'd',  'a',  't',  'a',  0xe0, 0x2e, 0,   0};
    wave.resize(wave.size() + 12000, 0x80);
    return wave;
}
