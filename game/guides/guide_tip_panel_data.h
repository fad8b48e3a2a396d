#pragma once

#include "core/time/slots.h"
#include "engine/animation/animator.h"
#include "engine/widgets/label.h"
#include "ui/panels/ui_manager.h"

struct GuideTipParam;
struct guide_step_configDB;

// The arrangement of a tip. Left and right say on which side of the text box the button is.
enum class GuideTipType { LeftTop = 1, RightTop, LeftDown, RightDown };

// A finger that points at the button to tap, with a few words beside it. The player taps an area of
// this tip that lies over the button.
class GuideTipPanelData : public Component {
public:
    void Init(const Ref<guide_step_configDB>& db);
    void ClickNextClick();
    void CloseClick();  // asks whether to leave the guide

    Ref<Node> clickNext_btn;
    Ref<Node> tipContent_tf;  // moves to the button
    Ref<Node> content_tf;
    Ref<Sprite> glow_spr, bg_spr, npc_tex, close_btn;
    Ref<Label> desp_lbl;
    Ref<Node> icon_tf;  // the finger
    Ref<Sprite> arrowSpr;

protected:
    void onEnable() override;
    void onFrame() override;

private:
    bool isCovered() const;
    void revealTarget();
    void giveUpHiddenTarget();
    void SetClickBtn();
    void SetNpcTexAndDesp(GuideTipType type);
    void SetIcon(GuideTipType type);
    void SetContentTrans(GuideTipType type, int32_t offset);
    void SetArrowTrans(GuideTipType type);
    void SetTween(Vec3 to);
    void SetTipContentTrans(int32_t id);
    Routine DelayedGuide(Ref<GuideTipParam> param);
    void goToTarget();
    void keepWordsOnScreen();

    Ref<guide_step_configDB> configdb;
    Ref<Node> pointedAt;      // none until the tip has moved to the button
    Vec3 pointedPlace;        // where the button was when the tip moved there
    bool isPointing = false;  // still true when the button has just gone
    RoutineSlot revealing{this}, givingUp{this};
    UILayerType tipLayer = UILayerType::Foreground;
};

// The gestures of the guide's model.
class Guide3DAnimator : public Component {
public:
    void PaiShow();  // claps
    void Guide();

protected:
    void onCreate() override;

private:
    Ref<Animator> animator;
};
