#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"
#include "core/time/slots.h"

namespace FlyingShoes {
struct S_C_UseSuccess;
}

namespace LogicLibrary {

// Lets the hero fly straight to the place of a task with the flying shoes, and go on with the task
// there.
class TaskFlyShoesLogic : public ModelBase {
public:
    static constexpr char useFlyingShoesSuccess[] = "TaskFlyShoesLogic_useFlyingShoesSuccess";
    static constexpr char ProtoName[] = "flying_shoes";

    void Init() override;

    static bool isDestination(const Text& flyshoesConfig);  // the text must be "MAP_X_Y"
    // If the player has no shoes, he is asked whether he will pay. The callback runs when the
    // request has been sent.
    void RequestqUseFlyingShoes(const Text& flyshoesConfig, int32_t taskID,
                                const Callback<>& SendCallBack = {});
    void Send_C_S_UseFlyingShoes(const Text& mapId, int32_t x, int32_t y, int32_t taskId);
    void UpdateUseSuccess(const Ref<FlyingShoes::S_C_UseSuccess>& flight);
    void ProcessUseFlyingShoesSuccsess(const Ref<FlyingShoes::S_C_UseSuccess>& flight);

    static bool IsTheMapIDCanUse(const Text& mapID);
    static bool IsCanFreeUseFlyShoes();
    static bool IsOpenFlyShoes();

private:
    static Routine goOnWith(int32_t taskId);

    DeedSlot flying;
    RoutineSlot goingOn{this};
};

}
