#pragma once

#include "core/time/slots.h"
#include "main_screen/top_left/left_top_controller_data.h"
#include "ui/kit/effect_slot.h"

namespace InterMsg {
struct InterGhost;
}
namespace Vipwindow {
struct S_C_Free_vip_Grade_Info;
}
class BossHeadControllerData;

namespace LogicLibrary {

// Keeps the upper left corner in step with the player's character.
class LeftTopControllerLogic : public ViewLogic<LeftTopControllerData> {
public:
    // left_top_controller_logic.cpp
    LeftTopControllerLogic();
    void LogicOnEnable();
    void LogicStart();
    void Logicstart();
    void LogicOnDisable();
    void LogicOnDestroy();
    void OnEnterGameOver();
    void FirstRefreshInfo();
    void SetPortrait();
    void ChangeIcon(const Value& objectId);
    void LogicUpdatePower();
    void LogicUpdateLevelAndName();
    void OnLevelChange();
    void Process_GameMoneyChange();
    void CheckCashPointBtn();
    void ChangeAttackMode();
    void OnUpdateRedPointTip();
    void LogicClearCritText();

    void LoadPowerLabelEffect();  // this and the next are for scripts
    Routine wait();

    // left_top_vip.cpp
    void Process_NOTIFY_VIP_CHANGE();
    void RefreshVIPStatus();
    int32_t mExpVipTime() const;  // seconds of free VIP
    void setMExpVipTime(int32_t seconds);
    void Close();
    void endOffers();  // called when the session ends

    // left_top_offers.cpp
    void UpdateLevelUpCD();
    void UpdateFlyUpRodeCD();
    void foldOffers(bool areIconsShown);
    void CheckZSBJPanel();
    void CheckFlyUpRodePanel();
    void ShowsPecialNotice();
    void LoadSpecialBtnEffect();
    Routine CheckLevel();

    // bosses/boss_head/boss_head_place.cpp: the portrait of the hero's target, which appears a
    // moment after he has chosen it.
    void ShowBossHead(const Value& target);
    void BossHeadActive();
    void CloseBossHead();

private:
    // An offer that runs out: the direct level-up, the fly-up road.
    struct TimedOffer {
        Ref<Node> button, redPoint;
        Ref<Label> time;
        Ref<Sprite> effect;
        const char* effectSwitch;
        int32_t redPointId;
        int32_t* (*secondsLeft)();  // points into the server's message; null without a message
    };

    void bind() override;
    void makeParts();
    void keepBossHead(const Ref<Node>& head);
    void leaveTeamMode();
    Routine delayBossHead();
    void showFreeVip(const Ref<Vipwindow::S_C_Free_vip_Grade_Info>& grade);
    void placeFreeVipTip(int32_t grade);
    void showRecycle(const Ref<itemRecycle::S_C_NotifyMultRecycle>& notice);
    void showOffer(const TimedOffer& offer, CountdownSlot& countDown, EffectSlot& glow);
    void showNotice(int32_t index);
    Routine hideNoticeLater(Ref<Node> button);

    Ref<BossHeadControllerData> m_bossHeadController;
    Ref<InterMsg::InterGhost> m_Ig;  // the target whose portrait is shown, or is about to be
    int32_t mtime = 0;
    RoutineSlot DelayShowBossHeadCor{this};
    CountdownSlot mTasklet{this}, zsbjCountTimeCor{this}, flyUpRodeCountTimeCor{this};
    EffectSlot zsbjGlow{this}, flyUpRodeGlow{this};
};

}
