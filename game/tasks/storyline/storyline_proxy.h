#pragma once

#include "core/model_manager.h"

// The storyline's requests and replies. It is made anew for each character that loads.
class StorylineProxy : public BaseProxy {
public:
    void RegisterProxy() override;
    void DisposeProxy() override;

    static void RequestChapterInfo(int32_t chapter);  // 0: the one that he has reached
    static void RequestGetMeal();
    void CommonLuaMsg(const ValueMap& reply);
};
