#pragma once

#include "engine/names.h"

namespace Misc {
struct Msg_S_C_Send_Meal;
}

// Of the storyline, so far only its meals: rewards that can be claimed at certain times of day.
class StorylineManager {
public:
    static void OnGetMeal(const Ref<Misc::Msg_S_C_Send_Meal>& obj);
    static Ref<Misc::Msg_S_C_Send_Meal> GetMeal();  // none until the server tells of one
    static int32_t GetCurrentChallengeSection();    // the furthest one passed, or 0

private:
    static inline Ref<Misc::Msg_S_C_Send_Meal> meal;
};
