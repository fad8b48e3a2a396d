#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

class FlowerItemBtnData;
class WeddingCeremony;
namespace WeddingParty {
struct S_C_TopInfo;
}
struct wedding_bookDB;

enum class StageType { None, Stage1, Stage2, Stage3, Stage4 };

// A chest on the bar of the mood. All guests get it once the mood has come that far.
class MoodChest : public Component {
public:
    void show(int32_t needed, int32_t mood, float place);

    Ref<Label> btn_lbl;
    Ref<Node> boxSelect_go;
};

// The panel of a wedding at the top of the screen: its four stages, its mood, and what the guests
// can do for it.
class WeddingTopPanelData : public Component {
public:
    void SetStatusData(const Ref<WeddingParty::S_C_TopInfo>& progress);

    void Stage1Click();
    void Stage2Click();
    void Stage3Click();
    void Stage4Click();
    void DescMaskClick();
    void Box1Click();
    void Box2Click();
    void Box3Click();
    void RewardMaskClick();
    void FlowerClick();
    void CloseFlowerClick();
    void RedPacketClick();
    void PatrolClick();

    List<Ref<Sprite>> stages;  // in their order
    Ref<Label> moodNum_lbl;
    Ref<Sprite> progress_spr;
    List<Ref<MoodChest>> chests;

    Ref<Node> rewards_go;
    Ref<Label> rewardTitle_lbl;
    Ref<Grid> rewardItem_grid;

    Ref<Node> description_go;
    Ref<Label> descTitle_lbl, descContent_lbl, descCountdown_lbl;

    Ref<Node> notice_go;
    Ref<Table> noticeContent_tb;
    Ref<Sprite> stage_spr;
    Ref<Label> stage_lbl, minNum_lbl, secNum_lbl;
    Ref<Node> minIcon_go, secIcon_go;

    Ref<Node> patrol_btn;  // shown while the parade is on
    Ref<Node> flowerPanel_go;
    Ref<Sprite> flowerBg_spr;
    Ref<Grid> flower_grid;
    Ref<FlowerItemBtnData> FlowerItemBtn_pref;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void showMood(const wedding_bookDB& kind);
    void enter(StageType stage);
    void announce(const Text& picture, StageType stage);
    void countDown(int32_t seconds);
    void endNotice();
    void PlayWeddingCallBack();
    void ShowDescriptionData(StageType stage);
    void showStageTime(int32_t left);
    void ShowRewardData(int32_t chest);

    Ref<WeddingParty::S_C_TopInfo> last;
    StageType currentStageType = StageType::None, described = StageType::None;
    CountdownSlot notice{this}, stageTime{this};
    Ref<WeddingCeremony> ceremony;
};
