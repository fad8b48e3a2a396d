#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/panels/view_logic.h"

namespace engine {
class ScrollView;
}
namespace funcsystem {
struct s_c_soul_discount;
}
namespace itemRecycle {
struct S_C_NotifyMultRecycle;
}

struct HeadIconSpriteName : Object {
    int32_t job = 0, sex = 0;
    Text spriteName;
};

// Where the tip of a free VIP grade stands, with time left and without.
struct TiYanVipTipsVector : Object {
    int32_t key = 0;
    Vec3 pos, dontHaveTimeLabelPos;
};

// The upper left corner of the main screen: who the hero is and how he fares, and the offers that
// come and go. Template "lefttopcontroller".
class LeftTopControllerData : public BQBaseData {
public:
    // Ids of functions, and of their red points.
    static constexpr int32_t directLevelUp = 1338, flyUpRoad = 1339;

    // left_top_controller_data.cpp
    void UpdateHpMp();
    void UpdatePower();
    void UpdateLevelAndName();
    void start();  // called when the character has loaded
    void ClearCritText();
    void GameMoneyChange();
    void OnHideRolePanelTrue();
    void OnHideRolePanelFalse();
    void SetRolePanelActive(bool active);

    void Portrait_Click();
    void ShowModePanel();
    void Vip_Click();
    void ClickGetVip();
    void YuanbaoClick();
    void XianyuClick();
    void CashPointClick();
    void Attribute_Click();
    void ClickZSBJBtn();       // the direct level-up
    void ClickFlyUpRodeBtn();  // the fly-up road
    void RechargeCardClick();
    void OnZhuanShengNotice();
    void OnKuaFuNotice();
    void OnMarryNotice();
    void OnGodSkillNoticec();
    void OnSecretBossNoticec();

    void AttackModePrompt(int32_t skillID);
    void ShowRecycle(const Ref<itemRecycle::S_C_NotifyMultRecycle>& notice);
    void SmallAssistantClick();
    void OnClickRecycle();

    // left_top_offers.cpp
    void ShowRechargeCard(int32_t hide, const Text& description, int32_t seconds);
    void ShowRecycleBtn();
    void ShowSoulDiscount(const Ref<funcsystem::s_c_soul_discount>& discounts);

    static Ref<LeftTopControllerData> Instance;

    Ref<Node> RolePanel;  // slides out of the screen and back
    Ref<Node> GuideBG;
    Ref<Sprite> headIcon_spr, headBG, spriteHp, spriteAttackMode;
    Ref<Label> labelHp, labelLevel, jobName, labelPower, labelAttackMode;
    Ref<Node> powerLabelEffectParent;
    List<Ref<HeadIconSpriteName>> headIconSpriteNames;  // portraits that replace that of a job
    Ref<Label> lblXianyu, lblYuanbao, cashNum_lbl;
    Ref<Node> cashPoint_btn;

    Ref<Sprite> VipButtonBg;
    Ref<Node> objVipRedPoint;
    Ref<Node> TiYanVipObj;  // the free VIP grade
    Ref<Label> TiYanVip;
    Ref<Sprite> TiYanVipSprTips, TiYanVipEff_spr;
    List<Ref<TiYanVipTipsVector>> vipTiYanTipPos;

    Ref<Node> specialNoteciParent;
    Ref<Grid> specialNotice_grid;
    List<Ref<Node>> mSpecialNoticeBtn;  // in the order of the rows of special_notice
    Ref<Node> rechargeCard_btn;
    Ref<Label> rechargeCardTime_lbl, rechargeCardDesp_lbl;
    Ref<Grid> huodongGrid;
    Ref<Node> zsbjBtn, zsbjRP_go, flyUpRodeBtn, flyUpRoadRP_go;
    Ref<Label> zsbjCountTimeLab, flyUpRodeCountTimeLab;
    Ref<Sprite> zsbjEffect_spr, flyUpRoadEffect_spr;
    Ref<Sprite> recycleBtnGo;
    Ref<Label> recycleCountDownLbl;
    Ref<itemRecycle::S_C_NotifyMultRecycle> RecycleInfo;
    Ref<ScrollView> soul_sv;
    Ref<Grid> soulParent_grid;
    int32_t SALevel = 0;  // from the operator's file openlevel.txt
    Text SANotice;

    Ref<Node> soulItem_go;
    Ref<Node> attributeChangePanelBlueprint, buffManagerBlueprint, bossHeadControllerBlueprint;

    void endRecycling();

    DataCallLogic LogicStart, LogicOnEnable, LogicOnDisable, LogicOnDestroy;
    DataCallLogic Logicstart, LogicClearCritText, LogicUpdatePower, LogicUpdateLevelAndName;

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onDisable() override;
    void onDestroy() override;

private:
    void showKeptOffers();
    void hideRecycleBtn();

    CountdownSlot rechargeCartTimeCor{this}, recycleCo{this};
};
