#pragma once

#include "core/model_manager.h"
#include "core/time/slots.h"

namespace Misc {
struct FirstRechargePrompt;
struct S_C_OnlineSuperFashionCountDown;
}

namespace LogicLibrary {

// How long the offers of a super fashion and of the first recharge last.
class ChaoJiShiZhuangLogic : public ModelBase {
public:
    static constexpr const char* ChaoJiShiZhuangPanelData = "ChaoJiShiZhuangPanelData";
    static constexpr const char* FirstChargeTimerPanel_Tips = "FirstChargeTimerPanel_Tips";

    void Result_PanelData(const Ref<Misc::S_C_OnlineSuperFashionCountDown>& offer);
    void Result_FirstChargePanelData(const Ref<Misc::FirstRechargePrompt>& prompt);
    void Dipsose() override;

    // The seconds left of the super fashion. Its icon shows while there are any.
    static inline int32_t timer = 0;
    static inline int32_t FirstTimer = 0;  // seconds left of the offer of the first recharge

private:
    void tick(int32_t left);

    CountdownSlot timeLeft{this};
};

}
