#include "core/log.h"

#include "core/game_config.h"
#include "core/thread_logger.h"
#include "engine/clock.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>

#include <fstream>
#include <thread>

// The functions on the way here, nearest first; the first one is the caller.
[[gnu::noinline]] static std::vector<Text> callers()
{
    std::array<void*, 64> addresses;
    const int count = backtrace(addresses.data(), int(addresses.size()));
    std::vector<Text> names;
    // Sanitizers put a frame of their own before this function's.
    const auto end = addresses.begin() + count;
    for (auto at = std::find(addresses.begin(), end, __builtin_return_address(0)); at != end;
         ++at) {
        Dl_info function{};
        if (!dladdr(*at, &function) || !function.dli_sname) {
            names.push_back(fmt::format("{}", *at));
            continue;
        }
        const std::unique_ptr<char, decltype(&std::free)> name(
            abi::__cxa_demangle(function.dli_sname, nullptr, nullptr, nullptr), &std::free);
        names.push_back(name ? name.get() : function.dli_sname);
    }
    return names;
}

Text LoggerHelper::GetStackInfo()
{
    const std::vector<Text> names = callers();
    if (names.size() < 3)
        return {};
    Text name = names[2].substr(0, names[2].find('('));
    for (size_t at; (at = name.find("::")) != Text::npos;)
        name.replace(at, 2, ".");
    return name + "(): ";
}

Text LoggerHelper::GetStacksInfo()
{
    const std::vector<Text> names = callers();
    Text lines;
    for (size_t i = 2; i < names.size(); ++i)
        lines += names[i] + "\n";
    return lines;
}

bool LoggerHelper::IsMainThread()
{
    static const std::thread::id mainThread = [] {
        if (GameConfigManager::IS_BQ_DEMO() &&
            GameConfigManager::_instance()->isCanWriteAndroidOutLog) {
            outpath = GameConfigManager::APP_PATH_D + "outLog.txt";
            std::remove(outpath.c_str());
            engine::Log::received().add(&OnLogMessageReceived);
        }
        return std::this_thread::get_id();
    }();
    return std::this_thread::get_id() == mainThread;
}

void LoggerHelper::Debug(const Text& message, const Ref<Object>& context, bool isShowStack)
{
    if (!GameConfigManager::IS_BQ_DEMO())
        return;
    if (!IsMainThread())
        ThreadLogger::Debug(message);
    else if (CurrentLogLevels & DEBUG)
        Log(fmt::format(" [DEBUG]: {}{} Index = {}", isShowStack ? GetStackInfo() : "", message,
                        ++index),
            DEBUG, context);
}

void LoggerHelper::Info(const Text& message, const Ref<Object>& context, bool isShowStack)
{
    if (GameConfigManager::IS_BQ_DEMO() && CurrentLogLevels & INFO)
        Log(" [INFO]: " + (isShowStack ? GetStackInfo() : "") + message, INFO, context);
}

void LoggerHelper::Warning(const Text& message, const Ref<Object>& context, bool isShowStack)
{
    if (!IsMainThread())
        ThreadLogger::Warn(message);
    else if (CurrentLogLevels & WARNING)
        Log(" [WARNING]: " + (isShowStack ? GetStackInfo() : "") + message, WARNING, context);
}

void LoggerHelper::Error(const Text& message, const Ref<Object>& context, bool isShowStack)
{
    if (!IsMainThread())
        ThreadLogger::Error(message);
    else if (CurrentLogLevels & ERROR)
        Log(" [ERROR]: " + message + "\n" + (isShowStack ? GetStacksInfo() : ""), ERROR, context);
}

void LoggerHelper::Critical(const Text& message, const Ref<Object>& context, bool isShowStack)
{
    if (GameConfigManager::IS_BQ_DEMO() && CurrentLogLevels & CRITICAL)
        Log(" [CRITICAL]: " + message + "\n" + (isShowStack ? GetStacksInfo() : ""), CRITICAL,
            context);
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
        // Once told, or the telling itself would fail again with every frame.
        engine::Log::received().remove(&OnLogMessageReceived);
        throw Fault("can't write " + outpath);
    }
}

void BrindleEngine::BQUtil::LoggerHelper2::Error(const Text& msg)
{
    engine::Log::error(msg);
}
