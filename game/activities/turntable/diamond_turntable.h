#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/ring_light.h"

namespace DiamondTurnTable {
struct BoxRewardNode;
struct OpenPanel;
struct S_C_ReceiveReward;
}
struct DiamondTurnTableDB;

// A box that the player may open after a certain number of draws.
class XyzpTimesAwardItemData : public Component {
public:
    void InitData(const Ref<DiamondTurnTable::BoxRewardNode>& box);
    void RefreshState(int32_t state);
    void BoxClick();

    int32_t nId() const;

    Callback<int32_t> claimed;  // hears the box's number
    Ref<Node> hasGet_go, redPoint_go, item_tf;
    Ref<Label> times_lbl, itemName_lbl;

private:
    Ref<DiamondTurnTable::BoxRewardNode> nodeData;
    int32_t itemType = 0;
};

// The diamond turntable: a light runs round the prizes, for one, ten or fifty draws at once.
class XyzpPanelData : public CustomBehavior {
public:
    void OneTimeClick();
    void TenTimesClick();
    void FiftyTimesClick();
    void JumpAniClick();
    void GotoAddClick();
    void CloseClick();

    Ref<Label> lotteryTimes_lbl, hdTime_lbl, progress_lbl, xyPoolNum_lbl, record_lbl;
    Ref<ScrollView> record_sv, timesAward_sv;
    Ref<Grid> timesAward_grid;
    Ref<XyzpTimesAwardItemData> XyzpTimesAwardItem_pref;
    List<Ref<Node>> slots;  // the wheel's places, in the order in which the light reaches them
    List<Ref<Sprite>> coins;
    List<Ref<Label>> prices;  // for one, ten and fifty draws
    Ref<Node> select_tf, supperAwardTips_tf, jumpAniGou_go;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;

private:
    using State = Ref<DiamondTurnTable::OpenPanel>;

    void RefreshPanel(const State& state);
    void SetTextData(const DiamondTurnTable::OpenPanel& state);
    void showRecord(const DiamondTurnTable::OpenPanel& state);
    void RefreshTimesAward(const Ref<DiamondTurnTable::S_C_ReceiveReward>& reply);
    void ShowPoolAwardItem(int32_t pool);
    void draw(int32_t type);
    void claim(int32_t box);
    void roll(int32_t pool);
    void ShowResult();
    void announce();

    State panelData;
    State wonDraw;          // the last draw, until its prizes have been shown
    int32_t shownPool = 0;  // the pool whose prizes lie on the wheel
    List<int32_t> awardPoolItemIdList;
    DeedSlot drawing;
    std::map<int32_t, DeedSlot> claims;  // by box
    RingLight light{this, {.slowSteps = 10, .fast = 0.02, .slow = 0.1, .laps = 3, .goesOn = true}};
    CountdownSlot timeLeft{this, CountdownSlot::KeepsLastSecond};
};
