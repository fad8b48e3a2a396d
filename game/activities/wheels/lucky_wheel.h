#pragma once

#include "activities/wheels/draw_price.h"
#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"

namespace GameActivity {
struct LuckWheelInfo;
struct SingleInfo;
struct UseInfo;
}

// The wheel 幸运大转盘: a pointer turns over eight prizes, for diamonds or for spins.
class XingYunZhuanPanData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the id of the wheel's icon

    void OneClick();
    void TenClick();
    void HelpClick();
    void LabelEvent(const Ref<Node>& line);  // opens a link in a record
    void Close();

    void GotoShop();
    void CreateLog(const Text& RoleName, int32_t itemId, int32_t Count);  // adds a record
    static Text GetTimeStr(int32_t seconds);  // "1D02H30M"; empty for the last minute

    // web_draw.cpp: a draw by the operator's web service, for one prize or several.
    void PostLotteryResult(int32_t times);
    void PostLotteryComplete(const Value& reply);
    void PostLotteryDataComplete(const Value& reply);  // shows the prizes on the wheel

    Ref<Node> mHand, mMask;  // the mask lies over the panel while the service draws
    List<Ref<Node>> itemsParent, itemsFrame;  // places and frames of the eight prizes
    Ref<Label> mTimesLab, mActivityTimeLab;
    List<Ref<Label>> buttonLabels, priceLabels;
    List<Ref<Sprite>> priceIcons;
    Ref<Grid> mLogItemGrid;
    Ref<Node> mLogBlueprint;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    enum WheelType { ForSpins = 1, ForBoundDiamonds, ForDiamonds };

    void askForWheel();
    void ShowWheel(const Ref<GameActivity::LuckWheelInfo>& wheel);
    void ShowSpins(const Ref<GameActivity::UseInfo>& spins);
    void ShowResult(const Ref<GameActivity::SingleInfo>& result);
    void showHeld();
    bool costsMoney() const;
    void press(int32_t button);
    void spin(int32_t button);
    void endSpin();
    void tellWon();

    int32_t iconId = 0;
    Ref<GameActivity::LuckWheelInfo> wheel;
    int32_t mHaveTimes = 0;                   // spins left
    Ref<GameActivity::SingleInfo> wonPrizes;  // until the chat has told of them
    DeedSlot spinning;
    RoutineSlot turning{this};
    CountdownSlot timeLeft{this, CountdownSlot::KeepsLastSecond};
};
