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

// Sitting down and standing up, as the server is asked for them.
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

// The button on the main screen by which the hero sits down, and the box that tells what it brings.
class SittingData : public Component, public Listener {
public:
    // What moves the hero asks these two, also while the main screen isn't there.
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
