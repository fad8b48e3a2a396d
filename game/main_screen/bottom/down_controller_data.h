#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"
#include "ui/panels/view_logic.h"

class DownCenterButtonData;

// The lower right corner of the main screen. It has two faces: the combat pad with a few small
// buttons, and the function buttons. Templates "downcontroller" and "downcontrollerpc".
class DownControllerData : public BQBaseData {
public:
    void SwitchButtons();
    void ShowButtons(bool isShow);     // the function buttons, or the combat pad
    void OnDownBtn(const Value& msg);  // a function id, as number or text
    void OnPet();
    void OnDuanZao();  // the forge
    void OnFriend();

    // The small buttons beside the pad.
    void OnBecomeStrong();
    void BeginHook();  // auto-combat
    void OnClickMealBtn();
    void SetHookButtonActive(bool active);
    void ChangePlayerHookStatus(bool on);
    void OnMealRefresh();

    static Ref<DownControllerData> Instance;

    Ref<Node> buttons, rightDownPanel;  // the two faces
    Ref<Node> buttonArrow, arrowRedPoint;
    List<Ref<DownCenterButtonData>> buttonList;  // in the order of the logic's `buttonId`
    List<Ref<Grid>> buttonGridList;
    Ref<Node> hide_tf;               // holds the buttons that the table doesn't place
    Ref<Node> rotaryController;      // the combat pad's template
    List<Ref<Node>> needHideEffect;  // effects that would shine through the faded pad
    Ref<Widget> needHideObj;

    Ref<Grid> rightDown_grid;
    Ref<Node> becomeStrongbutton, becomeStrongbuttonRedPoint, becomeStrongPanelBlueprint;
    Ref<Node> cashPoint_go;
    Ref<Label> cashPointTime_lbl;
    Ref<Node> objHookButton, mHookingEffect;
    Ref<Sprite> mHookButtonSP, mealBtn;

    Callback<bool> LogicShowButtons;
    Callback<Value> LogicOnRightDownBtn;
    DataCallLogic LogicOnBecomeStrong;
    Callback<> LogicUpdate;

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onFrame() override;
    void onDisable() override;
    void onDestroy() override;

private:
    EffectSlot hookEffect{this};
};
