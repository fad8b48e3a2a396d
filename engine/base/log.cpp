#include "engine/base/log.h"

#include <cstdio>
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

static void write(LogType type, Text text, Text stack = {})
{
    static constexpr const char* marks[] = {"", "Warning: ", "Error: ", "Error: ", "Error: "};
    const std::lock_guard hold(lock);
    std::fprintf(stderr, "%s%s%s%s\n", marks[size_t(type)], text.c_str(),
                 stack.empty() ? "" : " in ", stack.c_str());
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
    const auto* fault = dynamic_cast<const Fault*>(&problem);
    write(LogType::Exception, problem.what(),
          Text(context) + (fault ? fault->calls.nearest() : ""));
}

Event<Text, Text, LogType>& received()
{
    static Event<Text, Text, LogType> event;
    return event;
}

void deliver()
{
    std::vector<Entry> entries;
    {
        const std::lock_guard hold(lock);
        entries.swap(undelivered);
    }
    for (const Entry& entry : entries)
        received()(entry.text, entry.stack, entry.type);
}

}
