/*
 * Holds the widgets and the state of the chapter map. The public handlers and turnTo ask for a
 * chapter, and the private message handlers fill the widgets from the manager's current chapter.
 * The panel itself keeps just the chapter it was opened for and the section items it reuses.
 */
#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/scroll.h"
#include "tasks/storyline/chapters/challenge_purchase.h"
#include "tasks/storyline/chapters/chapter_reward_item.h"
#include "tasks/storyline/chapters/section_item.h"
#include "tasks/storyline/chapters/storyline_custom_grid.h"

class StorylineManager;

// The map of one chapter: its sections, its stars and their chests.
class StorylinePanel : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the key of a section, whose chapter is shown

    void OnClickArrowLeftBtn();
    void OnClickArrowLRightBtn();
    void BuyChallengeTimesClick();
    void OnClickClose();
    void OnClickHelp();

    // Template that showSections copies whenever a chapter has more sections than there are items.
    Ref<SectionItem> sectionItem;
    Ref<ChapterRewardItem> chapterRewardItem;
    // Seconds between one section and the next; with 0.1 the section at index 3 is given a delay
    // of 0.3.
    float sectionItemDelay = 0;
    int32_t forwardChapter = 3;  // so many chapters beyond his own the player may look at

    Ref<TextureWidget> BgTex, BgTexCache, path_tex;
    Ref<Label> chapterName_label, chapterRewardTitle_label;
    Ref<Label> leftChallengeTimes_label, challengeTickets;
    Ref<Sprite> leftArrow_btn, rightArrow_btn, close_btn, chapterProgress_sprite;
    Ref<Node> leftArrow_redPoint, rightArrow_redPoint, chapterRewards_tran;
    Ref<ScrollView> ItemSv_sv;
    Ref<ScrollBar> scrollBar;
    Ref<StorylineCustomGrid> Items_grid;
    // Takes the last section of the chapter; the others stand in Items_grid.
    Ref<Grid> EndItem_grid;
    Ref<ChallengePurchase> buyChangesPanelTran;
    Ref<ChapterRewardDialog> chapterRewardPanel;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void turnTo(int32_t chapter);
    void enableArrows(bool areEnabled);
    void OnStoryChapterInfoUpdate();
    void showArrows(int32_t chapter);
    int32_t furthestChapter() const;
    // If appear is set, the sections come one by one.
    void showSections(const List<Ref<StorylineInfo>>& sections, bool appear);
    void openSections();
    void scrollToFurthestSection();
    void SetChapterRewards();
    void goOnToNextChests(const StorylineChapterInfo& chapter);
    void OnStoryChapterRewardPanel(const Ref<StorylineChapterRewardsInfo>& chest);
    void RefreshRewardPanel();
    void OnStorySweep();
    void OnSweepReturn(const Value& runs);
    void RefreshTickets();
    void SectionFinishMove();
    void endGuideWithoutButton();
    void InitGuide();
    void pointGuideAt(int32_t step);

    // Differs from 0, which asks for the chapter that the player has reached.
    static constexpr int32_t noChapter = -1;
    // Set in Init and kept while the panel lives. Any value but noChapter stops the map from
    // turning to further chests by itself.
    int32_t chapterOnOpen = noChapter;
    Ref<StorylineManager> manager;
    // May be longer than the chapter's list of sections; the surplus items are hidden.
    List<Ref<SectionItem>> sectionItemsList;
    RoutineSlot scrolling{this};
};
