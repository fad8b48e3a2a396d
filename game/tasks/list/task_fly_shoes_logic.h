#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"
#include "core/time/slots.h"

namespace FlyingShoes {
struct S_C_UseSuccess;
}

namespace LogicLibrary {

// Carries the hero straight to a task's place, and lets him go on with it there.
class TaskFlyShoesLogic : public ModelBase {
public:
    static constexpr char useFlyingShoesSuccess[] = "TaskFlyShoesLogic_useFlyingShoesSuccess";
    static constexpr char ProtoName[] = "flying_shoes";

    void Init() override;

    static bool isDestination(const Text& flyshoesConfig);  // "MAP_X_Y"
    // Without shoes the player is asked whether he will pay. The callback runs once it is sent.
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
