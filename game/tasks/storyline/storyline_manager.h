#pragma once

#include "core/model_manager.h"

namespace Misc {
struct Msg_S_C_Send_Meal;
}

// Of the storyline, so far how far the player has come, and its meals: rewards that can be claimed
// at certain times of day. A section's key is its chapter * 1000 + its number.
class StorylineManager : public BaseManager {
public:
    void Init() override;
    int32_t GetLeftChallengeTimes() const;

    static void OnGetMeal(const Ref<Misc::Msg_S_C_Send_Meal>& obj);
    static Ref<Misc::Msg_S_C_Send_Meal> GetMeal();  // none until the server tells of one
    static int32_t GetCurrentChallengeSection();    // the furthest one passed, or 0

private:
    int32_t challengeTimes = 0;
    static inline Ref<Misc::Msg_S_C_Send_Meal> meal;
};
