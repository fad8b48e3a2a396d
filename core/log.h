#pragma once

#include "engine/names.h"

#include <mutex>

// The client's log lines: a level, a time, a text. Debug, information, critical and exception
// lines are written in demo builds only.
class LoggerHelper {
public:
    enum ELogLevel {
        NONE = 0,
        DEBUG = 1,
        INFO = 2,
        WARNING = 4,
        ERROR = 8,
        EXCEPT = 16,
        CRITICAL = 32,
        ALL = 63,
    };

    // Any thread may write these three; the others belong to the main thread. With isShowStack a
    // line names its caller, from errors on the whole stack.
    static void Debug(const Text& message, const Ref<Object>& context = {},
                      bool isShowStack = false);
    static void Warning(const Text& message, const Ref<Object>& context = {},
                        bool isShowStack = true);
    static void Error(const Text& message, const Ref<Object>& context = {},
                      bool isShowStack = true);

    static void Info(const Text& message, const Ref<Object>& context = {},
                     bool isShowStack = false);
    static void Critical(const Text& message, const Ref<Object>& context = {},
                         bool isShowStack = true);
    static void Except(const std::exception& ex, const std::optional<Text>& message = {},
                       const Ref<Object>& context = {});

    static bool IsMainThread();
};

namespace BrindleEngine::BQUtil {

// How the bus, the loader and their like report errors.
struct LoggerHelper2 {
    static void Error(const Text& msg);
};

}
