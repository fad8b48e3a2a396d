#pragma once

#include "core/model_manager.h"

// Sends the requests of the storyline, and turns the server's replies into events.
class StorylineProxy : public BaseProxy {
public:
    void RegisterProxy() override;
    void DisposeProxy() override;

    // Chapter 0 stands for the one that the player has reached.
    static void RequestChapterInfo(int32_t chapter);
    static void RequestChallenge(int32_t sectionIndex);
    static void RequestBuyChallengeTimes();
    static void RequestSweepChapter(int32_t copyId, int32_t num);
    static void RequestGetChapterRewards(int32_t chapter, int32_t index);
    static void RequestGetMeal();

    void CommonLuaMsg(const ValueMap& news) override;
};
