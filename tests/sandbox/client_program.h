/*
 * Starts the client through the shell and waits in the constructor until it ends, so both fields
 * are complete once the object exists.
 */
#pragma once

#include "engine/platform/device.h"

#include <cstdio>

// The built program, run without a window. All that it writes is kept.
struct ClientProgram {
    explicit ClientProgram(const std::string& arguments)
    {
        const std::string command = "ASAN_OPTIONS=detect_leaks=0 SDL_AUDIODRIVER=dummy '" +
                                    engine::Device::packagePath() + "/../client' --headless " +
                                    arguments + " 2>&1";
        std::FILE* pipe = popen(command.c_str(), "r");
        // The byte is kept as an int, since a char could not tell EOF from a byte of 255.
        for (int byte; (byte = std::fgetc(pipe)) != EOF;)
            output += char(byte);
        const int end = pclose(pipe);
        // A client that was ended by a signal has no exit code and gives -1.
        status = WIFEXITED(end) ? WEXITSTATUS(end) : -1;
    }

    std::string output;
    int status;
};
