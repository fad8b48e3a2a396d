/*
 * Drives the chapter map by request and answer. Turning to a chapter only locks the arrows and
 * sends a request; the pictures, arrows, sections and chests are redrawn when the chapter message
 * arrives, from the chapter that the manager then names as current. Drawing the chests can itself
 * request a further chapter, so that claiming leads the player from one chapter with chests to the
 * next. The sections report when they have stopped moving, and this is the moment at which a
 * running guide gets its button.
 */
#include "tasks/storyline/chapters/storyline_panel.h"

#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/platform/device.h"
#include "engine/scene/collider.h"
#include "engine/widgets/tweener.h"
#include "guides/guide_manager_logic.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tables/checkpoints_copyDB.h"
#include "tasks/storyline/storyline_manager.h"
#include "tasks/storyline/storyline_proxy.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using LogicLibrary::GuideManagerLogic;

void StorylinePanel::onCreate()
{
    using Self = StorylinePanel;
    manager = StorylineManager::current();
    ItemSv_sv->setVerticalBar(scrollBar);
    // Compares the screen with 16:9 by cross-multiplying, which needs no division. A screen of
    // 2400 by 1080 gives 21600 against 17280 and counts as wide.
    const bool isScreenWide = Device::screenWidth() * 9 > Device::screenHeight() * 16;
    for (const Ref<TextureWidget>& picture : {BgTex, BgTexCache})
        Global::ComputeAndSetUIScale(picture->node(), !isScreenWide, 1280, 720);
    listen(StorylineMsg::STORYLINE_CHAPTERINFO_UPDADE_PANEL, &Self::OnStoryChapterInfoUpdate);
    listen(StorylineMsg::STORYLINE_OPEN_CHAPTER_REWARDS_TIPS_PANEL,
           &Self::OnStoryChapterRewardPanel);
    listen(StorylineMsg::STORYLINE_BUY_CHALLENG_TIMES_UPDATE_PANEL, &Self::OnStorySweep);
    listen(StorylineMsg::STORYLINE_CHAPTER_REWARDS_STATE_CHANGE_UPDATE_PANEL,
           &Self::RefreshRewardPanel);
    listen(StorylineMsg::STORYLINE_SWEEP_RESULT, &Self::OnSweepReturn);
    listen(StorylineMsg::SECTION_FINISH_MOVE, &Self::SectionFinishMove);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::RefreshTickets);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &Self::openSections);
}

void StorylinePanel::Init(const Value& param)
{
    // A parameter without a number yields -1 and leaves chapterOnOpen at noChapter. A key below 1
    // sets 0 instead, which also opens the chapter that the player has reached but counts as a
    // request, so the tour of chapters with chests stays off.
    if (const int32_t key = numberIn(param, -1); key != -1)
        chapterOnOpen = key < 1 ? 0 : StorylineManager::GetChapterIDByConfigKey(key);
}

// Opens the chapter that was asked for. If none was, a beginner is led to a chapter with chests to
// claim first.
void StorylinePanel::onStart()
{
    // With no chapter asked for, current chapter 3 and chests waiting in 1 and 2, the map opens on
    // 1. With current chapter 4 it requests 0, because the maximum below turns noChapter into 0.
    constexpr int32_t lastEarlyChapter = 3;
    const List<int32_t> withChests = manager->GetHasAwardIds();
    if (chapterOnOpen == noChapter && !withChests.empty() &&
        manager->GetCurrentChapter() <= lastEarlyChapter)
        turnTo(withChests.front());
    else
        turnTo(std::max(chapterOnOpen, 0));
    RefreshTickets();
}

void StorylinePanel::OnClickArrowLeftBtn()
{
    const int32_t first = StorylineManager::GetAllChaptersObject().keys().front();
    // On the first chapter this asks for the same chapter again. The answer is still needed, as it
    // unlocks the arrows that turnTo has locked.
    turnTo(std::max(manager->GetCurrentChapter() - 1, first));
}

void StorylinePanel::OnClickArrowLRightBtn()
{
    // This bound is the end of the chapter table. How far beyond his own chapter the player may go
    // is decided in showArrows, which hides the button.
    const int32_t last = StorylineManager::GetAllChaptersObject().keys().back();
    turnTo(std::min(manager->GetCurrentChapter() + 1, last));
}

void StorylinePanel::BuyChallengeTimesClick()
{
    buyChangesPanelTran->Open();
}

// Closes the map. The main screen shows the chapter that the player has reached, so the server is
// asked for that one.
void StorylinePanel::OnClickClose()
{
    endGuideWithoutButton();
    SystemOpenUtil::ClosePanel(FunctionId::storyline);
    StorylineProxy::RequestChapterInfo(0);
}

void StorylinePanel::OnClickHelp()
{
    MsgDispatch::SendMsg("PubHelp_ShowHelp", 184, true);
}

void StorylinePanel::turnTo(int32_t chapter)
{
    // The arrows stay locked until showArrows runs for the answer. Otherwise a second click would
    // count from the old current chapter and ask for the same one twice.
    enableArrows(false);
    StorylineProxy::RequestChapterInfo(chapter);
}

void StorylinePanel::enableArrows(bool areEnabled)
{
    // Switches off the collider alone, so a locked arrow stays visible but takes no clicks.
    for (const Ref<Sprite>& arrow : {leftArrow_btn, rightArrow_btn})
        arrow->node()->component<BoxCollider>()->setEnabled(areEnabled);
}

void StorylinePanel::OnStoryChapterInfoUpdate()
{
    const Ref<StorylineChapterInfo> chapter =
        StorylineManager::GetAllChaptersObject().get(manager->GetCurrentChapter());
    if (!chapter)
        return;
    // The exchange clears the flag, so it holds for a single answer. When it was set, the player
    // keeps his scroll position and the sections do not come in one by one, since he is already
    // looking at the map.
    const bool readsOn = std::exchange(manager->hasAskedByItself, false);
    showArrows(chapter->chapter);
    chapterName_label->setText(chapter->chapterName);
    showCommonPicture(path_tex, chapter->chapterTextureName);
    // BgTexCache lies behind BgTex and shows the same picture, so that it is seen while the next
    // chapter's picture loads.
    showCommonPicture(
        BgTex, chapter->chapterBGTextureName,
        {this, [this, chapter] { showCommonPicture(BgTexCache, chapter->chapterBGTextureName); }});
    // A newly opened chapter starts at 0. The delayed call at the end then moves the bar to the
    // section that the player is at.
    if (!readsOn)
        scrollBar->setValue(0);
    showSections(chapter->section_sectionInfo_dic.values(), !readsOn);
    OnStorySweep();
    SetChapterRewards();
    if (!readsOn)
        scrolling.after(0.5, {this, &StorylinePanel::scrollToFurthestSection});
}

void StorylinePanel::showArrows(int32_t chapter)
{
    const List<int32_t> withChests = manager->GetHasAwardIds();
    leftArrow_btn->node()->setActive(StorylineManager::GetAllChaptersObject().keys().front() <
                                     chapter);
    rightArrow_btn->node()->setActive(chapter < furthestChapter());
    // An arrow is marked if chests wait anywhere on its side, not just in the neighbouring
    // chapter. On chapter 4 with chests in 2 and 7, both marks are lit.
    leftArrow_redPoint->setActive(
        std::ranges::any_of(withChests.view(), [=](int32_t id) { return id < chapter; }));
    rightArrow_redPoint->setActive(
        std::ranges::any_of(withChests.view(), [=](int32_t id) { return id > chapter; }));
    enableArrows(true);
}

// Gives the last chapter that the right arrow may reach. If the section ahead lies in chapter 5
// and forwardChapter is 3, the limit is 8; with only 7 chapters it is the last key. The limit is
// compared with the number of chapters, so their keys have to run from 1 without gaps.
int32_t StorylinePanel::furthestChapter() const
{
    const List<int32_t> chapters = StorylineManager::GetAllChaptersObject().keys();
    const int32_t limit = StorylineManager::sectionAhead()->_chapter + forwardChapter;
    return limit > chapters.size() ? chapters.back() : limit;
}

void StorylinePanel::showSections(const List<Ref<StorylineInfo>>& sections, bool appear)
{
    // Items are reused from chapter to chapter and the list only grows. After a chapter with ten
    // sections, one with eight leaves two items over, which the loop below hides.
    while (sectionItemsList.size() < sections.size())
        sectionItemsList.add(
            Global::AddWidget<SectionItem>(Items_grid->node(), sectionItem->node()));
    for (int32_t i = 0; i < sectionItemsList.size(); ++i) {
        const Ref<SectionItem> item = sectionItemsList[i];
        // The last section gets a grid of its own. Hidden items go back to Items_grid with the
        // rest, so an item that ended an earlier chapter does not linger in EndItem_grid.
        const bool isLast = i == sections.size() - 1;
        item->node()->setParent(isLast ? EndItem_grid->node() : Items_grid->node());
        // Moving each item to the end in list order makes the sibling order match the section
        // order again, whatever parent the item had before.
        item->node()->moveLast();
        // Stops a slide left from the chapter shown before, which would otherwise go on moving the
        // item against its new place.
        item->node()->component<PositionTween>()->setEnabled(false);
        if (i < sections.size())
            item->SetInfo(sections[i], i, appear, sectionItemDelay * float(i));
        else
            item->hide();
    }
    // The grids are laid out once all items have their parent and are shown or hidden. For
    // Items_grid this also restarts the slides of its children.
    Items_grid->reposition();
    EndItem_grid->reposition();
}

// Opens the sections for which the player's level was too low before.
void StorylinePanel::openSections()
{
    for (const Ref<SectionItem>& item : sectionItemsList)
        if (item->node()->active())
            item->checkLevel();
}

void StorylinePanel::scrollToFurthestSection()
{
    // If the section that the player is at is not part of this chapter, nothing matches and the
    // bar stays where it is.
    for (const Ref<SectionItem>& item : sectionItemsList)
        if (item->node()->active() && item->GetSection() == manager->GetCurrentChallengeSection())
            scrollBar->setValue(Global::GetScrollBarValue(Items_grid, ItemSv_sv, item->node()));
}

// Draws the star bar and places the chests along it. It runs both for a new chapter and after a
// chest has changed its state, which is how a claim comes to turn the map.
void StorylinePanel::SetChapterRewards()
{
    const Ref<StorylineChapterInfo> chapter =
        StorylineManager::GetAllChaptersObject().get(manager->GetCurrentChapter());
    if (!chapter)
        return;
    // The divisor is at least 1, so a chapter without stars to win does not divide by zero. With
    // 30 stars to win, 12 stars fill 0.4 of the bar, and a chest that needs 15 stands at 300 on a
    // bar 600 wide.
    const auto shareOf = [all = std::max(chapter->starsToWin(), 1)](int32_t stars) {
        return float(stars) / float(all);
    };
    chapterRewardTitle_label->setText(
        fmt::format("{}/{}", chapter->chapterStars, chapter->starsToWin()));
    chapterProgress_sprite->setFillAmount(shareOf(chapter->chapterStars));
    showRows(chapterRewards_tran, chapterRewardItem, chapter->chapterRewardsInfosList,
             [&](ChapterRewardItem& box, const Ref<StorylineChapterRewardsInfo>& chest) {
                 box.SetInfo(chest,
                             shareOf(chest->needStars) * float(chapterProgress_sprite->width()));
             });
    // Comes last because it may request another chapter.
    goOnToNextChests(*chapter);
}

// Turns to the next chapter with chests to claim, if those of this chapter are claimed. After the
// last such chapter, the map returns to the one that the player has reached.
void StorylinePanel::goOnToNextChests(const StorylineChapterInfo& chapter)
{
    constexpr int32_t bossSection = 9;
    const auto isClaimable = [](const Ref<StorylineChapterRewardsInfo>& chest) {
        return chest->state == StorylineChapterRewardsInfo::Claimable;
    };
    const List<int32_t> withChests = manager->GetHasAwardIds();
    // The map moves on only if no chapter was asked for, no chest here is claimable and the
    // manager's list still names this chapter, which tells that its chests have just been claimed.
    // The removal in the last test also takes this chapter out of the list, so front() below gives
    // another one. It must stay last, as the other tests decide whether the list is touched.
    if (chapterOnOpen != noChapter ||
        std::ranges::any_of(chapter.chapterRewardsInfosList.view(), isClaimable) ||
        !withChests.remove(chapter.chapter))
        return;
    // The map goes back if this chapter lies before the one of the challenge section, or if that
    // section's key ends in 9, as 109 does. Otherwise the player stays here and nothing is
    // requested.
    const int32_t passed = manager->GetCurrentChallengeSection();
    if (!withChests.empty())
        StorylineProxy::RequestChapterInfo(withChests.front());
    else if (chapter.chapter < StorylineManager::GetChapterIDByConfigKey(passed) ||
             passed % 10 == bossSection)
        StorylineProxy::RequestChapterInfo(0);
}

void StorylinePanel::OnStoryChapterRewardPanel(const Ref<StorylineChapterRewardsInfo>& chest)
{
    if (chest)
        chapterRewardPanel->Open(chest);
}

void StorylinePanel::RefreshRewardPanel()
{
    chapterRewardPanel->SetButtonState();
    SetChapterRewards();
}

void StorylinePanel::OnStorySweep()
{
    leftChallengeTimes_label->setText(std::to_string(manager->GetLeftChallengeTimes()));
}

void StorylinePanel::OnSweepReturn(const Value& runs)
{
    if (runs)
        UIManager::Open("sotrylinesweeppanel", runs);
}

void StorylinePanel::RefreshTickets()
{
    challengeTickets->setText(std::to_string(StorylineManager::ticketsHeld()));
}

// Lets a guide go on when all sections have come to rest.
void StorylinePanel::SectionFinishMove()
{
    // While several sections slide, the earlier messages find others still moving, and the last
    // one lets the guide go on. An empty list passes too, and InitGuide then ends the guide.
    if (std::ranges::none_of(sectionItemsList.view(), [](auto& item) { return item->isSliding(); }))
        InitGuide();
}

// Returns whether a guide leads through this map. Any other guide has no button to point at in
// here.
static bool isLedThroughMap(const GuideManagerLogic& guide)
{
    const auto isOwn = [](int32_t step) {
        return step == 0 || isWithin(step, int32_t(GuideIdentify::GuideStoryLineSelectItemOne),
                                     int32_t(GuideIdentify::GuideStoryLineInClose));
    };
    // The front of the queue counts as well as the present step, since the guide may still stand
    // on the step that led here. The check for an empty queue has to come before front().
    const bool comesNext = !guide.guideStepQueue.empty() && isOwn(guide.guideStepQueue.front());
    return guide.isGuiding && (comesNext || isOwn(guide.guideStep) ||
                               guide.CheckLastStepIsOpenPanel(FunctionId::storyline));
}

// Ends a guide if the player closes the map before the guide has a button to point at. The sections
// may not have come to rest yet, or the player's level may be too low for the section.
void StorylinePanel::endGuideWithoutButton()
{
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    const Ref<GuideTipParam> button = guide->allBtnDic.get(guide->guideStep);
    // A button whose target is gone counts as no button.
    if (isLedThroughMap(*guide) && !(button && button->target))
        guide->EndGuide(GuideManagerLogic::BrokenOff);
}

void StorylinePanel::InitGuide()
{
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    // Once the guide is at its closing step, later reports from the sections change nothing,
    // unless its last step was the one that opened this map.
    if (!isLedThroughMap(*guide) ||
        (guide->CheckIsGuideInPanel(GuideIdentify::GuideStoryLineInClose) &&
         !guide->CheckLastStepIsOpenPanel(FunctionId::storyline)))
        return;
    // The guide works with the sections of the first chapter, so it is broken off from chapter 2
    // on or when there are no sections.
    if (sectionItemsList.empty() || manager->GetCurrentChapter() >= 2)
        return guide->EndGuide(GuideManagerLogic::BrokenOff);
    // An empty queue and a 0 at its front both mean that no button is left to show, so the guide
    // counts as finished. Past this line front() is a real step.
    if (guide->guideStepQueue.empty() || guide->guideStepQueue.front() == 0)
        return guide->EndGuide(GuideManagerLogic::Finished);
    // The button is registered before the guide moves on, so that it is there when the step
    // begins.
    pointGuideAt(guide->guideStepQueue.front());
    guide->DoNextGuideStep();
}

// Points the guide at the button of a step. The last two digits of the step are the number of its
// section.
void StorylinePanel::pointGuideAt(int32_t step)
{
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    const auto leave = [this, guide] {
        OnClickClose();
        guide->EndGuide(GuideManagerLogic::Finished);
    };
    if (step == int32_t(GuideIdentify::GuideStoryLineInClose))
        return guide->AddGuideAllBtnDic(step, close_btn->node(), {this, leave}, false);
    // A step ending in 03 gives index 2. One ending in 00 gives -1, which the range check turns
    // away along with numbers beyond the last item.
    const int32_t index = step % 100 - 1;
    if (index < 0 || index >= sectionItemsList.size())
        return;
    // A section that cannot be challenged gets no button. The guide then stands without one, the
    // case that endGuideWithoutButton handles on closing.
    if (const Ref<SectionItem> item = sectionItemsList[index]; item->CanChallenge())
        guide->AddGuideAllBtnDic(step, item->node(), {item.get(), &SectionItem::OnClickChallenge},
                                 false);
}
