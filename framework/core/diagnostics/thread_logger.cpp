/*
 * Passes lines from other threads to the main one: add stores them under the lock, and onFrame
 * takes them all and gives them to LoggerHelper. Within a frame they come out by level, debug
 * lines first, not in the order in which they were logged.
 */
#include "core/diagnostics/thread_logger.h"

#include "core/diagnostics/log.h"

Ref<ThreadLogger> ThreadLogger::Instance()
{
    if (!instance) {
        Ref<Node> node = findNode("ThreadLogger");
        if (!node) {
            node = Node::create("ThreadLogger");
            keepOnReload(node);
        }
        instance = node->component<ThreadLogger>();
        if (!instance)
            instance = node->add<ThreadLogger>();
    }
    return instance;
}

void ThreadLogger::Debug(const Text& text)
{
    add(&Lines::debugList, text);
}

void ThreadLogger::Warn(const Text& text)
{
    add(&Lines::warnList, text);
}

void ThreadLogger::Error(const Text& text)
{
    add(&Lines::errorList, text);
}

void ThreadLogger::add(std::vector<Text> Lines::* list, const Text& text)
{
    const std::lock_guard lock(lockobj);
    // Lines that come before the component exists wait for its first frame. After onDestroy they
    // are dropped until onCreate runs again.
    if (!isDisposed)
        (waiting_.*list).push_back(text);
}

void ThreadLogger::onCreate()
{
    const std::lock_guard lock(lockobj);
    isDisposed = false;
}

void ThreadLogger::onFrame()
{
    Lines lines;
    {
        // The lock is held for the swap only, so other threads needn't wait while the lines are
        // written.
        const std::lock_guard lock(lockobj);
        std::swap(lines, waiting_);
    }
    for (const Text& text : lines.debugList)
        LoggerHelper::Debug("ThreadDebug:" + text);
    for (const Text& text : lines.warnList)
        LoggerHelper::Warning("ThreadWarn:" + text);
    // A stack taken here would show onFrame, not the code that logged the error.
    for (const Text& text : lines.errorList)
        LoggerHelper::Error("ThreadError:" + text, {}, false);
}

void ThreadLogger::onDestroy()
{
    const std::lock_guard lock(lockobj);
    isDisposed = true;
    waiting_ = {};
    instance = nullptr;
}
