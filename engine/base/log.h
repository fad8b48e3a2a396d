#pragma once

#include "engine/base/callback.h"

namespace engine {

enum class LogType { Plain, Warning, Error, Assert, Exception };

// The program's log. Any thread may write to it. The listeners of `received` hear of new lines once
// a frame, on the main thread.
namespace Log {

void plain(const Text& text, const Ref<Object>& about = {});
void warning(const Text& text, const Ref<Object>& about = {});
void error(const Text& text, const Ref<Object>& about = {});
void exception(const std::exception& problem, std::string_view context);

Event<Text, Text, LogType>& received();  // text, call stack, type

// Tells the listeners of `received` what was written since the last call. Every frame calls this.
void deliver();

}

}
