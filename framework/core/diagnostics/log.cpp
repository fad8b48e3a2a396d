#include "core/diagnostics/log.h"

#include "core/diagnostics/thread_logger.h"
#include "core/game_config.h"
#include "core/text/format_text.h"
#include "engine/base/call_stack.h"
#include "engine/base/clock.h"
#include "engine/reflection/registry.h"

#include <fmt/format.h>

#include <fstream>
#include <thread>

// The two nearest calls are GetStackInfo itself and the method that writes the line. The function
// that logs comes next.
static constexpr size_t ownCalls = 2;

// A function that only its own file knows has no name on the stack, so the nearest one with a name
// is returned.
Text LoggerHelper::GetStackInfo()
{
    const CallStack calls = CallStack::here();
    size_t caller = ownCalls;
    while (calls.name(caller).find("+0x") != Text::npos)
        ++caller;
    Text name = calls.name(caller);
    for (size_t at; (at = name.find("::")) != Text::npos;)
        name.replace(at, 2, ".");
    return name.empty() ? name : name + "(): ";
}

// Leaves out the functions of the standard library, which only pass a call on.
Text LoggerHelper::GetStacksInfo()
{
    const CallStack calls = CallStack::here();
    Text lines;
    for (size_t i = ownCalls; i < calls.size(); ++i)
        if (const Text name = calls.name(i);
            !name.empty() && !name.starts_with("std::") && !name.starts_with('_'))
            lines += name + "\n";
    return lines;
}

// The first call also begins the log file. It sets hasBegun before that, because GameConfigManager
// logs lines of its own while it is made.
bool LoggerHelper::IsMainThread()
{
    static const std::thread::id mainThread = std::this_thread::get_id();
    if (std::this_thread::get_id() != mainThread)
        return false;
    static bool hasBegun = false;
    if (!std::exchange(hasBegun, true) && GameConfigManager::IS_BQ_DEMO() &&
        GameConfigManager::_instance()->isCanWriteAndroidOutLog) {
        outpath = GameConfigManager::APP_PATH_D + "outLog.txt";
        std::remove(outpath.c_str());
        engine::Log::received().add(&OnLogMessageReceived);
    }
    return true;
}

// An object is named by its class, since all that it leads to would fill the log.
static Text wordsOf(const Value& message)
{
    const bool isObject = message.kind() == Kind::Reference && !message.is<Ref<AnyBoxed>>();
    return isObject ? Text(Registry::classOf(*message.to<Ref<Object>>()).name) : textOf(message);
}

void LoggerHelper::Debug(const Value& message, const Ref<Object>& context, bool isShowStack)
{
    if (!GameConfigManager::IS_BQ_DEMO())
        return;
    if (!IsMainThread())
        ThreadLogger::Debug(wordsOf(message));
    else if (CurrentLogLevels & DEBUG)
        Log(fmt::format(" [DEBUG]: {}{} Index = {}", isShowStack ? GetStackInfo() : "",
                        wordsOf(message), ++index),
            DEBUG, context);
}

void LoggerHelper::Info(const Value& message, const Ref<Object>& context, bool isShowStack)
{
    if (GameConfigManager::IS_BQ_DEMO() && CurrentLogLevels & INFO)
        Log(" [INFO]: " + (isShowStack ? GetStackInfo() : "") + wordsOf(message), INFO, context);
}

void LoggerHelper::Warning(const Value& message, const Ref<Object>& context, bool isShowStack)
{
    if (!IsMainThread())
        ThreadLogger::Warn(wordsOf(message));
    else if (CurrentLogLevels & WARNING)
        Log(" [WARNING]: " + (isShowStack ? GetStackInfo() : "") + wordsOf(message), WARNING,
            context);
}

void LoggerHelper::Error(const Value& message, const Ref<Object>& context, bool isShowStack)
{
    if (!IsMainThread())
        ThreadLogger::Error(wordsOf(message));
    else if (CurrentLogLevels & ERROR)
        Log(" [ERROR]: " + wordsOf(message) + "\n" + (isShowStack ? GetStacksInfo() : ""), ERROR,
            context);
}

void LoggerHelper::Critical(const Value& message, const Ref<Object>& context, bool isShowStack)
{
    if (GameConfigManager::IS_BQ_DEMO() && CurrentLogLevels & CRITICAL)
        Log(" [CRITICAL]: " + wordsOf(message) + "\n" + (isShowStack ? GetStacksInfo() : ""),
            CRITICAL, context);
}

void LoggerHelper::Except(const std::exception& ex, const std::optional<Text>& message,
                          const Ref<Object>& context)
{
    if (GameConfigManager::IS_BQ_DEMO() && CurrentLogLevels & EXCEPT)
        Log(" [EXCEPT]: " + (message ? *message + "\n" : "") + ex.what(), CRITICAL, context);
}

void LoggerHelper::Log(const Text& message, ELogLevel level, const Ref<Object>& context)
{
    const LocalTime now = Clock::local();
    tempMsg =
        fmt::format("[LoggerHelper]{:04}-{:02}-{:02} {:02}:{:02}:{:02},{:03}{}", now.year,
                    now.month, now.day, now.hour, now.minute, now.second, now.millisecond, message);
    if (level == WARNING)
        engine::Log::warning(tempMsg, context);
    else if (level == ERROR)
        engine::Log::error(tempMsg, context);
    else
        engine::Log::plain(tempMsg, context);
}

void LoggerHelper::OnLogMessageReceived(const Text& message, const Text& stackTrace, LogType type)
{
    static constexpr std::pair<ELogLevel, const char*> levels[] = {
        {DEBUG, "DEBUG"}, {WARNING, "WARNING"}, {ERROR, "ERROR"},
        {DEBUG, "DEBUG"}, {EXCEPT, "EXCEPT"},
    };
    const auto [level, name] = levels[size_t(type)];
    if (!(CurrentLogLevels & level))
        return;
    tempMsg = fmt::format(" [SYS_{}]: {}\n{}", name, message, stackTrace);
    std::ofstream file(outpath, std::ios::app);
    file << tempMsg << "\n";
    if (!file.flush()) {
        // The failure is reported only once. Its own log line would come here too, and fail again.
        engine::Log::received().remove(&OnLogMessageReceived);
        throw Fault("can't write " + outpath);
    }
}

void BrindleEngine::BQUtil::LoggerHelper2::Error(const Text& msg)
{
    engine::Log::error(msg);
}
