#pragma once

#include "engine/base/callback.h"

namespace engine {

enum class LogType { Plain, Warning, Error, Assert, Exception };

// The program's log. Any thread may write; `received` tells the main thread once a frame.
namespace Log {

void plain(const Text& text, const Ref<Object>& about = {});
void warning(const Text& text, const Ref<Object>& about = {});
void error(const Text& text, const Ref<Object>& about = {});
void exception(const std::exception& problem, std::string_view context);

Event<Text, Text, LogType>& received();  // text, call stack, type

// Hands what was written since the last call to the listeners; the frame does it.
void deliver();

}

}
