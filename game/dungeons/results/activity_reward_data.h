#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "main_screen/tips/result_panel.h"
#include "ui/kit/effect_slot.h"

// The panel at the end of an activity or a challenge. It shows a title, the rewards, and up to two
// lines. Its parameter is a map, whose keys are all read in Init.
class ActivityRewardData : public ResultPanel {
public:
    void Init(const Value& param) override;
    void LeaveButtonClick();
    void Close_Click();
    void Close(bool sendmsg);  // with sendmsg, also asks to leave the map

    Ref<Sprite> winEff_spr, title_spr, titleBg_spr;
    Ref<TextureWidget> bg_tex;
    Ref<Node> rankBg_go;  // the medal behind the number of a rank
    Ref<Node> title_go;   // the banner that replaces a missing title
    Ref<Label> titleWord_lbl;
    Ref<Label> downTip_lbl, otherTip_lbl, emptyTip_lbl, otherScaleTip_lbl, leave_lbl, time_lbl;
    Ref<Node> ItemPanel;
    Ref<ScrollView> mScroll;
    Ref<Grid> awardGrid_grid;

protected:
    void onCreate() override;

private:
    void endByItself();
    void showTitle(const Text& title);
    void showBanner(const ValueMap& result);
    void showMultiple(bool hasReward);

    bool isDream = false;  // the experience dungeon, where the player stays when the time is up
    bool clickLeaveNeedSendMsg = true;  // false after a sweep or a quiz, which have no map to leave
    EffectSlot glory{this};
};
