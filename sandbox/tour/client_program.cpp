/*
 * Starts the built client through the shell, collects what it prints and keeps its exit status.
 * The constructor of ClientProgram does all of this and returns only when the client has ended, so
 * callers that want several at once use threads, for which sideBySide() shares out a list of
 * names.
 */
#include "sandbox/tour/client_program.h"

#include "core/text/format_text.h"
#include "engine/platform/device.h"
#include "sandbox/tour/client_command.h"
#include "sandbox/world.h"

#include <fmt/format.h>

#include <cstdio>
#include <thread>

namespace sandbox {

// Within single quotes the shell takes everything literally except the quote itself, which is
// closed, escaped and opened again: it's becomes 'it'\''s'. The leading space separates the word
// from the one before.
static Text quotedForShell(const Text& word)
{
    return " '" + replaceAll(word, "'", "'\\''") + "'";
}

Text clientCommand(const std::vector<Text>& arguments)
{
    // The assignment before the program's name holds for this command only. It turns off the leak
    // check of AddressSanitizer, whose report would otherwise mix with the client's output and
    // could change its exit status.
    Text command =
        "ASAN_OPTIONS=detect_leaks=0" + quotedForShell(Device::packagePath() + "/../client");
    for (const Text& word : arguments)
        command += quotedForShell(word);
    return command;
}

ClientProgram::ClientProgram(const std::vector<Text>& arguments, bool headless)
{
    Text command = (headless ? "SDL_AUDIODRIVER=dummy " : "") + clientCommand(arguments);
    command += fmt::format(" --size {}x{}{}", Device::screenWidth(), Device::screenHeight(),
                           headless ? " --headless" : "");
    if (World::lineDelay)
        command += fmt::format(" --delay {}", *World::lineDelay);

    std::FILE* pipe = popen((command + " 2>&1").c_str(), "r");
    if (!pipe)
        throw Fault("can't run " + command);
    // Reads to the end before pclose(), as a client facing a full pipe would block and never exit.
    // The variable is an int so that the byte 255 differs from EOF.
    for (int byte; (byte = std::fgetc(pipe)) != EOF;)
        output += char(byte);
    const int end = pclose(pipe);
    status = WIFEXITED(end) ? WEXITSTATUS(end) : -1;
}

// Each thread draws the next free index until none is left, so slow names don't hold up the
// others. The threads join when the vector goes out of scope, before the counter they share.
// `work` runs on several threads at once and must let no exception out, since that would end the
// program.
void sideBySide(std::span<const Text> names, const std::function<void(const Text&)>& work)
{
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> workers(std::max(std::thread::hardware_concurrency(), 1u));
    for (std::jthread& worker : workers)
        worker = std::jthread([&] {
            for (size_t i; (i = next++) < names.size();)
                work(names[i]);
        });
}

}
