#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace QuanMinDaTiSpace {
struct AwardInfo;
struct DisResult;
struct DisRight;
struct GiftInfo;
struct LeftDisplay;
struct RightNum;
struct dischoose;
}

// The panel of the quiz that is held on a map, where the player answers by going to the ring A or
// B. The question stands in the side panel of the map, the gifts in the corner of the screen.
class QuanMinDaTiData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the first question
    void SetLeftParent(const Ref<Node>& parent);

    void ShowLeftQuestion(const Ref<QuanMinDaTiSpace::LeftDisplay>& info);
    void HandleTalk8(const Ref<QuanMinDaTiSpace::dischoose>& info);
    void HandleTalk2(const Ref<QuanMinDaTiSpace::DisResult>& info);
    void HandleTalk3(const Ref<QuanMinDaTiSpace::DisRight>& info);
    void UpdateGift(const Ref<QuanMinDaTiSpace::GiftInfo>& info);
    void UpdateRightNum(const Ref<QuanMinDaTiSpace::RightNum>& info);
    void HandleTalk6(const Ref<QuanMinDaTiSpace::AwardInfo>& info);

    void ClickBtnGoA();
    void ClickBtnGoB();

    Ref<Node> questionLeft_tf;
    Ref<Sprite> titleBg_spr;
    Ref<Label> tip_lbl, title_lbl, content_lbl, leftnum_lbl, leftTime_lbl;
    Ref<Node> a_go, b_go, selectA_go, selectB_go;
    Ref<Label> optionA_lbl, optionB_lbl;
    Ref<Sprite> optionA_spr, optionB_spr;
    Ref<Node> begin_go, true_go, false_go;  // banners, each with a tween

    Ref<Node> rightTopAnchor;
    Ref<Node> itemTransFirst_tf, itemTransSecond_tf, alreadyGetFirst_go, alreadyGetSecond_go;
    Ref<Label> rewardNameFirst_lbl, rewardNameSecond_lbl, rewardNumFirst_lbl, rewardNumSecond_lbl;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void SwitchRightDown(bool isSwitched);
    void AutoRemainTile(int32_t seconds);
    void markChoice(const char* sprite);
    void RefreshReward();

    bool showBegin = true;
    Ref<QuanMinDaTiSpace::GiftInfo> giftInfo;
    int32_t giftRightNumber = 0;
    RoutineSlot banner{this};
    CountdownSlot timeLeft{this};
};
