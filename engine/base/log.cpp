/*
 * Prints log entries to stderr and queues them for listeners. All levels go through write(), which
 * does both under one mutex; deliver() later empties the queue and calls the listeners without it.
 * Repeated exceptions are thinned out on stderr, but each of them is queued.
 */
#include "engine/base/log.h"

#include "engine/base/traced.h"

#include <chrono>
#include <cstdio>
#include <map>
#include <mutex>

namespace engine {

void logGuarded(const std::exception& problem, std::string_view context)
{
    Log::exception(problem, context);
}

}

namespace engine::Log {

namespace {
struct Entry {
    Text text, stack;
    LogType type;
};
}

static std::mutex lock;
static std::vector<Entry> undelivered;

// Returns how often this error has come, counting on as long as it comes back within a second.
static int timesInARow(const Text& error)
{
    using Clock = std::chrono::steady_clock;
    struct Run {
        int times = 0;
        Clock::time_point last;
    };
    // Has no lock of its own: write() holds the mutex whenever this is reached.
    static std::map<Text, Run> runs;
    const auto now = Clock::now();
    // Dropping old runs before the lookup makes a late error start again at 1, and keeps the map
    // from growing for ever.
    std::erase_if(runs,
                  [&](const auto& run) { return now - run.second.last > std::chrono::seconds(1); });
    runs[error].last = now;
    return ++runs[error].times;
}

// An error may come back in every frame. The terminal has it once, and then how often it has come.
static void print(LogType type, const Text& text, const Text& stack)
{
    // Indexed by LogType, so the order and number of marks must follow the enum.
    static constexpr const char* marks[] = {"", "Warning: ", "Error: ", "Error: ", "Error: "};
    // The stack is part of the key, so the same text from two places counts as two errors. A
    // steady run is printed at times 1, 10, 1000, 2000 and so on.
    const int times = type == LogType::Exception ? timesInARow(text + stack) : 1;
    if (times == 1)
        std::fprintf(stderr, "%s%s%s%s\n", marks[size_t(type)], text.c_str(),
                     stack.empty() ? "" : " in ", stack.c_str());
    else if (times == 10 || times % 1000 == 0)
        std::fprintf(stderr, "Error: %s (%d times in a row)\n", text.c_str(), times);
}

static void write(LogType type, Text text, Text stack = {})
{
    // Held over both steps, so that stderr and the queue have the same order. Printing comes first
    // because the texts are moved away afterwards.
    const std::lock_guard hold(lock);
    print(type, text, stack);
    undelivered.push_back({std::move(text), std::move(stack), type});
}

static Text naming(const Text& text, const Ref<Object>& about)
{
    const Object* object = about.get();
    if (!object)
        return text;
    return text + " (" + typeName(typeid(*object)) + " " + std::to_string(object->instanceId()) +
           ")";
}

void plain(const Text& text, const Ref<Object>& about)
{
    write(LogType::Plain, naming(text, about));
}

void warning(const Text& text, const Ref<Object>& about)
{
    write(LogType::Warning, naming(text, about));
}

void error(const Text& text, const Ref<Object>& about)
{
    write(LogType::Error, naming(text, about));
}

void exception(const std::exception& problem, std::string_view context)
{
    Text calls;
    // An exception that is neither Traced nor a Fault leaves `calls` empty, and its stack is then
    // the context alone.
    if (const auto* traced = dynamic_cast<const Traced*>(&problem))
        calls = traced->calls;
    else if (const auto* fault = dynamic_cast<const Fault*>(&problem))
        calls = fault->calls.nearest();
    write(LogType::Exception, problem.what(), Text(context) + calls);
}

Event<Text, Text, LogType>& received()
{
    // Made at the first call, so it is ready even for a listener added during static
    // initialization.
    static Event<Text, Text, LogType> event;
    return event;
}

void deliver()
{
    std::vector<Entry> entries;
    {
        const std::lock_guard hold(lock);
        // Only the swap is locked. A listener may log too, which would otherwise lock the same
        // mutex twice; its line waits for the next delivery.
        entries.swap(undelivered);
    }
    for (const Entry& entry : entries)
        received()(entry.text, entry.stack, entry.type);
}

}
