#pragma once

#include "engine/names.h"

#include <mutex>

// Collects the lines that other threads log, and writes them once a frame on the main thread.
class ThreadLogger : public Component {
public:
    static Ref<ThreadLogger> Instance();  // made on first use, by the main thread

    // Any thread may call these.
    static void Debug(const Text& text);
    static void Warn(const Text& text);
    static void Error(const Text& text);

protected:
    int frameOrder() const override { return -200; }
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;

private:
    struct Lines {
        std::vector<Text> debugList, warnList, errorList;
    };
    static void add(std::vector<Text> Lines::* list, const Text& text);

    static inline Ref<ThreadLogger> instance;
    static inline std::mutex lockobj;  // guards waiting_ and isDisposed
    static inline Lines waiting_;
    static inline bool isDisposed = false;
};
