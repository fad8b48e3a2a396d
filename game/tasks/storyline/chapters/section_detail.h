#pragma once

#include "core/time/answer_slot.h"
#include "engine/widgets/list.h"
#include "tasks/storyline/chapters/challenge_purchase.h"
#include "tasks/storyline/storyline_info.h"

class StorylineManager;

// A degree of difficulty, and the colour in which the panel writes it. The layout lists them.
struct DegreeColorPairs {
    int32_t degree = 0;
    Color labelColor;
};

// The page of a section: what it demands and gives, and the buttons to fight or sweep it.
class StorylinSectionDetailPanel : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the section's StorylineInfo

    void OnClickChallenge();
    void SweepFiveBtnClick();
    void SweepBtnClick();
    void OnClickBuyChanges();
    void OnClickHelp();
    void OnClickClose();

    List<DegreeColorPairs> degreeColorPairs;
    Color enoughLevelColor, noEnoughLevelColor;
    Text starSpriteName, starSpriteBGName;
    int32_t sweepTimes = 5;

    Ref<Label> title, needLevel_label, sectionDegree_label, challengeTimesLeft_label;
    Ref<Label> challengeTicketsValue, tips_label, rewardTitle_label;
    Ref<TextureWidget> sectionBG_tex;
    List<Ref<Sprite>> allStarsList;
    Ref<Grid> firstPassReward_grid;
    Ref<Sprite> challenge_btn, sweepFiveTimes_btn, sweep_btn;
    Ref<ChallengePurchase> buyChangesPanelTran;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void showDemands();
    void showGains();
    void RefreshLabel();
    void RefreshTickets();
    void noteSweep();
    void InitGuide();

    void setOut();
    void sweep(int32_t times, int32_t questionHeight);
    void askForTickets(const Text& key, int32_t count, int32_t height, const Callback<>& use);
    static bool usesTicketsUnasked();
    static Text GetTodayString();

    Ref<StorylineInfo> storylineInfo;
    Ref<StorylineManager> manager;
    DeedSlot sweeping;
};
