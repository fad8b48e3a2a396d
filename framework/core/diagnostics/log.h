#pragma once

#include "engine/base/log.h"
#include "engine/names.h"

// The client's log lines: a time, a level, a text. Debug, information, critical and exception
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

    static bool IsMainThread();  // the thread that wrote the first line

    // The functions on the way here, from the one that called the caller on.
    static Text GetStackInfo();   // only the first: "Class.Method(): "
    static Text GetStacksInfo();  // a line each

private:
    static void Log(const Text& message, ELogLevel level, const Ref<Object>& context);
    static void OnLogMessageReceived(const Text& message, const Text& stackTrace, LogType type);

    static inline Text outpath;  // keeps the engine's log, where that is wanted
    static inline Text tempMsg;
    static inline int CurrentLogLevels = 63;
    static inline uint64_t index = 0;  // debug lines so far
};

namespace BrindleEngine::BQUtil {

// How the bus, the loader and their like report errors.
struct LoggerHelper2 {
    static void Error(const Text& msg);
};

}
