#pragma once

#include "engine/base/containers.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <string>
#include <thread>
#include <vector>

#include <unistd.h>

// A sound that has the same level from its beginning to its end, so that the mixer's output tells
// which clips play and how loud: 8 bits, one channel, 8000 a second.
inline engine::Bytes makeSound(int level, int seconds)
{
    engine::Bytes wave = {'R', 'I', 'F', 'F', 0, 0, 0,   0,   'W', 'A',  'V',  'E', 'f', 'm',  't',
                          ' ', 16,  0,   0,   0, 1, 0,   1,   0,   0x40, 0x1f, 0,   0,   0x40, 0x1f,
                          0,   0,   1,   0,   8, 0, 'd', 'a', 't', 'a',  0,    0,   0,   0};
    const auto setSize = [&](size_t at, uint32_t size) {
        std::memcpy(&wave[at], &size, sizeof size);
    };
    setSize(4, uint32_t(36 + 8000 * seconds));
    setSize(40, uint32_t(8000 * seconds));
    wave.resize(wave.size() + size_t(8000 * seconds), uint8_t(0x80 + level));
    return wave;
}

// Reads what the mixer hands to the sound device, which is a file here. A test makes this object
// before the program's first sound.
class MixedSound {
public:
    MixedSound()
    {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", path_.c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "10", 1);
    }
    ~MixedSound() { std::filesystem::remove(path_); }

    // Returns the level that is heard now, in the unit of makeSound.
    float level() const
    {
        if (!std::filesystem::exists(path_))  // the program has made no sound yet
            return 0;
        constexpr size_t buffer = 2048 * 4;  // 2048 samples of 16 bits on two channels
        const size_t before = std::filesystem::file_size(path_);
        for (int i = 0; i < 2000 && std::filesystem::file_size(path_) < before + 3 * buffer; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        std::ifstream file(path_, std::ios::binary);
        file.seekg(std::streamoff(before + 2 * buffer));
        std::vector<int16_t> samples(buffer / 2);
        file.read(reinterpret_cast<char*>(samples.data()), buffer);
        return file ? float(*std::ranges::max_element(samples)) / 256 : -1;
    }

private:
    std::string path_ = std::filesystem::temp_directory_path() /
                        ("client-sound-" + std::to_string(getpid()) + ".raw");
};
