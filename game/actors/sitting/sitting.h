#pragma once

#include "core/events/event_handler.h"
#include "core/model_manager.h"

namespace OnLineMeditation {
struct S_C_ResMeditationExpInfo;
}
namespace engine {
class Label;
}

namespace LogicLibrary {

// Asks the server to let the hero sit down and meditate, or stand up.
class SittingLogic : public ModelBase {
public:
    static constexpr const char* protoFileName = "onLineMeditation";
    static constexpr const char* SittingData_UpdateSittingMsg = "SittingData_UpdateSittingMsg";

    void GoSitting();
    void CanelSitting();
    bool CheckMapCanSitting();

    void StartSitting();
    void UpdateSittingMsg(const Ref<OnLineMeditation::S_C_ResMeditationExpInfo>& gains);
};

}

// The button on the main screen that lets the hero meditate, and the box that shows what he gains
// by it.
class SittingData : public Component, public Listener {
public:
    // These two also work while the main screen isn't there.
    static void GoSitting(bool needAlert);
    static void CanelSitting();

    void SittingClick();

    Ref<Node> sittingMsg_go, effectQuan_spr;
    Ref<Label> sittingExp_lbl, sittingRate_lbl, sittingVipAdd_lbl, sittingMedicineAdd_lbl;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    static void HideSitting();
    void DisConnect();
    void UpdateSittingMsg(const Ref<OnLineMeditation::S_C_ResMeditationExpInfo>& gains);
    void ChangeSittingState(const ValueMap& change);
    void ChangeSittingMsgPos(int32_t icons);
    void showBox(bool isShown);

    static inline Ref<SittingData> Instance;
};
