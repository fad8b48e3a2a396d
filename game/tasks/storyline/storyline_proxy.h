#pragma once

#include "core/model_manager.h"

struct WindowReply;

// The storyline's requests, and its replies turned into events.
class StorylineProxy : public BaseProxy {
public:
    void RegisterProxy() override;
    void DisposeProxy() override;

    static void RequestChapterInfo(int32_t chapter);  // 0: the one that he has reached
    static void RequestChallenge(int32_t sectionIndex);
    static void RequestBuyChallengeTimes();
    static void RequestSweepChapter(int32_t copyId, int32_t num);
    static void RequestGetChapterRewards(int32_t chapter, int32_t index);
    static void RequestGetMeal();

    void CommonLuaMsg(const WindowReply& reply);
};
