#pragma once

#include "engine/base/log.h"
#include "engine/names.h"

// The client's log lines: a time, a level, a text or any other value. Debug, information, critical
// and exception lines are written in demo builds only.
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
    };

    // Any thread may call these three; the other methods belong to the main thread. With
    // isShowStack a line names the function that logs it, and an error also names all functions on
    // the way there.
    static void Debug(const Value& message, const Ref<Object>& context = {},
                      bool isShowStack = false);
    static void Warning(const Value& message, const Ref<Object>& context = {},
                        bool isShowStack = true);
    static void Error(const Value& message, const Ref<Object>& context = {},
                      bool isShowStack = true);

    static void Info(const Value& message, const Ref<Object>& context = {},
                     bool isShowStack = false);
    static void Critical(const Value& message, const Ref<Object>& context = {},
                         bool isShowStack = true);
    static void Except(const std::exception& ex, const std::optional<Text>& message = {},
                       const Ref<Object>& context = {});

    static bool IsMainThread();  // whether this thread wrote the first line

    // Both skip the method of LoggerHelper that calls them.
    static Text GetStackInfo();   // the function that logs, as "Class.Method(): "
    static Text GetStacksInfo();  // all functions on the way there, a line each

private:
    static void Log(const Text& message, ELogLevel level, const Ref<Object>& context);
    static void OnLogMessageReceived(const Text& message, const Text& stackTrace, LogType type);

    static inline Text outpath;  // path of the file that keeps the engine's log, if any
    static inline Text tempMsg;
    static inline int CurrentLogLevels = 63;
    static inline uint64_t index = 0;  // counts the debug lines
};

namespace BrindleEngine::BQUtil {

// Reports the errors of the event bus, the loader and similar services.
struct LoggerHelper2 {
    static void Error(const Text& msg);
};

}
