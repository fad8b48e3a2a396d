/*
 * Offers paid draws on a wheel that the server describes, and plays their results. The public
 * methods answer the panel's buttons, and the public fields are the widgets they work on. The
 * private part handles the server's messages and keeps what has to last between them: the latest
 * wheel, the awaited draw and the chosen kind of records.
 */
#pragma once

#include "activities/wheels/draw_price.h"
#include "activities/wheels/prize_ring.h"
#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

namespace GameActivity {
struct LuckWheelInfo;
struct S_C_BigLuckWheelRecode;
struct SingleInfo;
}
class UI3DModel;

// The wheel 超级转盘: a light runs round a ring of prizes, for one, ten or fifty draws at once.
class CjzppanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the id of the wheel's icon

    void Btn1Click();
    void Btn10Click();
    void Btn50Click();
    void OnClickDontPlayAnim();
    void OnClickRecordBtn();
    void OnClickCloseRecordBtn();
    void MyLogClick();
    void PubLogClick();
    void HelpClick();
    void Close_Click();

    // Both lists go by place: index 0 in each is place 1 of the ring.
    List<Ref<Node>> GoList, SelectList;  // the prizes, and the frames of what was won
    Ref<Node> select_Light_spr;
    // These three lists go by button, with index 0 for Btn1Click().
    List<Ref<Label>> drawLabels, priceLabels;
    List<Ref<Sprite>> priceIcons;
    Ref<Sprite> hasMoney_spr;
    Ref<Label> mXianyuLab, mActivityTimeLab;
    Ref<Sprite> uimodelspr, effect_tf;
    Ref<Node> tickSpr, recordPanel;
    Ref<Sprite> myLog_spr, pubLog_spr;
    Ref<Grid> log_grid;
    Ref<Node> mylabel_lbl, noRecords_go;

protected:
    void onCreate() override;

private:
    // The numbers go to the server and come back in its answers, so they must not be renumbered.
    enum Records { Own = 1, OfAll };

    void askForWheel();
    void ShowWheel(const Ref<GameActivity::LuckWheelInfo>& wheel);
    void ShowResult(const Ref<GameActivity::SingleInfo>& result);
    void ShowRecords(const Ref<GameActivity::S_C_BigLuckWheelRecode>& records);
    void showHeld();
    void tellSkip();
    void chooseRecords(Records kind);
    void ClickButton(int32_t button);
    void draw(int32_t button);

    int32_t iconId = 0;
    // Null until the server's first answer, which the button handlers and showHeld() check for.
    Ref<GameActivity::LuckWheelInfo> wheel;
    bool dontPlayAnim = false;
    Records shownRecords = OfAll;
    // Taken by draw() and freed by ShowResult().
    DeedSlot drawing;
    PrizeRing ring{this, {}};
    CountdownSlot timeLeft{this, CountdownSlot::KeepsLastSecond};
    EffectSlot rays{this};
    Ref<UI3DModel> ui3DModel2;
};
