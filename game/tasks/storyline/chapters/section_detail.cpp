/*
 * Fills the page of a section and decides how a fight or a sweep is paid for. Init has to store
 * the section before onStart, which draws the page from it and from StorylineManager. Both actions
 * use up the challenges left before they turn to tickets, and askForTickets puts a question first
 * unless the player has chosen not to be asked. Requests go out through StorylineProxy. The counts
 * on the page are redrawn when the messages registered in onCreate arrive.
 */
#include "tasks/storyline/chapters/section_detail.h"

#include "core/global.h"
#include "core/text/date_text.h"
#include "core/text/parse.h"
#include "guides/guide_to.h"
#include "items/cells/item_cells.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "settings/not_today.h"
#include "tasks/storyline/storyline_manager.h"
#include "tasks/storyline/storyline_proxy.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

namespace {

constexpr int32_t tallQuestion = 400, shortQuestion = 310;
constexpr const char* aboutTickets = "_meal_use";

}

void StorylinSectionDetailPanel::onCreate()
{
    manager = StorylineManager::current();
    listen(StorylineMsg::STORYLINE_BUY_CHALLENG_TIMES_UPDATE_PANEL,
           &StorylinSectionDetailPanel::RefreshLabel);
    listen(StorylineMsg::STORYLINE_SWEEP_RESULT, &StorylinSectionDetailPanel::noteSweep);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &StorylinSectionDetailPanel::RefreshTickets);
}

void StorylinSectionDetailPanel::Init(const Value& param)
{
    storylineInfo = param.to<Ref<StorylineInfo>>();
}

void StorylinSectionDetailPanel::onStart()
{
    // Without a section, the page stays as the layout made it, and the buttons to fight and sweep
    // do nothing but play their sound.
    if (!storylineInfo)
        return;
    title->setText(storylineInfo->chapterName + " " + storylineInfo->sectionName);
    if (const auto chapter = StorylineManager::GetChapterObjects(storylineInfo->chapter))
        showCommonPicture(sectionBG_tex, chapter->chapterSectionDetailPanelBGTex);
    showDemands();
    showGains();
    RefreshLabel();
    RefreshTickets();
    InitGuide();
}

void StorylinSectionDetailPanel::OnClickChallenge()
{
    Global::PlayTabSound();
    if (!storylineInfo)
        return;
    // The order of the tests matters. A level that is too low stops the player before anything is
    // spent, and a challenge that is left is used before a ticket. With neither, he is led on to
    // buy a challenge.
    if (world::self()->mLevel < storylineInfo->playerLevelLimit)
        Global::Alert("F_C_D_11380", true, storylineInfo->playerLevelLimit);
    else if (manager->GetLeftChallengeTimes() > 0)
        setOut();
    else if (StorylineManager::ticketsHeld() < 1)
        OnClickBuyChanges();
    else if (usesTicketsUnasked())
        setOut();
    else
        askForTickets("StorylineStrengthPanel_usemeal_tips", 1, tallQuestion,
                      {this, &StorylinSectionDetailPanel::setOut});
}

void StorylinSectionDetailPanel::SweepFiveBtnClick()
{
    sweep(sweepTimes, tallQuestion);
}

void StorylinSectionDetailPanel::SweepBtnClick()
{
    sweep(1, shortQuestion);
}

void StorylinSectionDetailPanel::OnClickBuyChanges()
{
    // The dialog isn't opened when no purchase is left, so the player gets an alert in its place.
    if (manager->GetLeftCanBuyNum() < 1)
        Global::Alert("StorylinSectionDetailPanel_buyTip5", true);
    else
        buyChangesPanelTran->Open();
}

void StorylinSectionDetailPanel::OnClickHelp()
{
    MsgDispatch::SendMsg("PubHelp_ShowHelp", 185, true);
}

void StorylinSectionDetailPanel::OnClickClose()
{
    UIManager::Close("storylinsectiondetailpanel");
}

void StorylinSectionDetailPanel::showDemands()
{
    const int32_t level = storylineInfo->playerLevelLimit, degree = int32_t(storylineInfo->degree);
    needLevel_label->setText(std::to_string(level));
    // A level equal to the limit is high enough.
    needLevel_label->setColor(world::self()->mLevel < level ? noEnoughLevelColor
                                                            : enoughLevelColor);
    sectionDegree_label->setText(
        Global::GetTip("StorylinSectionDetailPanel_degree" + std::to_string(degree)));
    // A degree that the list lacks leaves the label's colour as it was.
    for (const DegreeColorPairs& pair : degreeColorPairs)
        if (pair.degree == degree)
            sectionDegree_label->setColor(pair.labelColor);
}

void StorylinSectionDetailPanel::showGains()
{
    const bool isPassed = storylineInfo->IsPassSection();
    // The limit itself counts as reached: with a limit of 30, sweeps are open from section 30 on.
    const bool sweepsAreOpen = manager->GetCurrentChallengeSection() >=
                               BQUtil::ParseInt(Global::GetGlobalConfig("Saodang_Open_Limit"));
    // With 2 stars, the sprites 0 and 1 are lit and the later ones get the background sprite.
    for (int32_t i = 0; i < allStarsList.size(); ++i)
        allStarsList[i]->setSpriteName(i < storylineInfo->sectionStars ? starSpriteName
                                                                       : starSpriteBGName);
    // Both conditions must hold for the buttons, but the tip below depends on the second one
    // alone.
    sweep_btn->node()->setActive(isPassed && sweepsAreOpen);
    sweepFiveTimes_btn->node()->setActive(isPassed && sweepsAreOpen);
    tips_label->setText(sweepsAreOpen ? Global::GetTip("StorylinSectionDetailPanel_Tips")
                                      : Global::GetTip("guanka_saodang_open"));
    rewardTitle_label->setText(isPassed
                                   ? Global::GetTip("StorylinSectionDetailPanel_challenge_award")
                                   : Global::GetTip("StorylinSectionDetailPanel_first_title"));
    // The first pass has rewards of its own. Once the section is passed, the page lists those of a
    // sweep.
    showRewards(firstPassReward_grid,
                isPassed ? storylineInfo->sweepRewrds : storylineInfo->firstPassRewards);
}

void StorylinSectionDetailPanel::RefreshLabel()
{
    challengeTimesLeft_label->setText(std::to_string(manager->GetLeftChallengeTimes()));
}

void StorylinSectionDetailPanel::noteSweep()
{
    // Counterpart of the ask() in sweep: the slot learns here that the result has come.
    sweeping.answered();
}

void StorylinSectionDetailPanel::RefreshTickets()
{
    challengeTicketsValue->setText(std::to_string(StorylineManager::ticketsHeld()));
}

void StorylinSectionDetailPanel::InitGuide()
{
    // The loop relies on the steps between these two having consecutive values. The first step
    // that leads here starts the guide and ends the search, so at most one guide is started.
    for (auto step = int32_t(GuideIdentify::GuideStoryLineSelectItemOne);
         step <= int32_t(GuideIdentify::GuideStoryLineSelectItemNine); ++step)
        if (isLedHere(GuideIdentify(step)))
            return guideTo(GuideIdentify::GuideStoryLineInChallenge, challenge_btn,
                           {this, &StorylinSectionDetailPanel::OnClickChallenge}, After::Pause);
}

void StorylinSectionDetailPanel::setOut()
{
    // This may run straight from the click or later, from the question that askForTickets puts.
    // The request is sent first, then this page and the panel of the storyline function are
    // closed.
    StorylineProxy::RequestChallenge(storylineInfo->key());
    OnClickClose();
    SystemOpenUtil::ClosePanel(FunctionId::storyline);
}

void StorylinSectionDetailPanel::sweep(int32_t times, int32_t questionHeight)
{
    Global::PlayTabSound();
    if (!storylineInfo)
        return;
    // The callback may run later, from the question, so it keeps its own copy of times. The slot
    // is asked inside it, so a question that leads to no sweep leaves the slot untouched. Both
    // sweep buttons share this one slot.
    const Callback<> request{this, [=, this] {
                                 if (sweeping.ask())
                                     StorylineProxy::RequestSweepChapter(storylineInfo->key(),
                                                                         times);
                             }};
    // The order is the same as for a fight, except that the level isn't tested, and that a player
    // without challenges and tickets gets an alert and not the purchase dialog.
    if (manager->GetLeftChallengeTimes() > 0)
        request();
    else if (StorylineManager::ticketsHeld() < 1)
        Global::Alert("StorylinSectionDetailPanel_Challenge_notEnough", true);
    else if (usesTicketsUnasked())
        request();
    else
        askForTickets("StorylineStrengthPanel_usemeal_sweep_tips", times, questionHeight, request);
}

void StorylinSectionDetailPanel::askForTickets(const Text& key, int32_t count, int32_t height,
                                               const Callback<>& use)
{
    StorylineManager::dontTipsThisTime = false;  // the box in the question isn't ticked at first
    const Ref<TipParam> question =
        ask(Global::GetTip(key, count, StorylineManager::ticketsHeld()), [use] {
            // A tick alone only changes the shared flag, through GCallBack below. It is stored
            // here, when the question's callback runs, and from then on usesTicketsUnasked reads
            // the stored choice.
            notToday::choose(aboutTickets, StorylineManager::dontTipsThisTime);
            use();
        });
    question->Width = 526;
    question->Height = height;
    question->GouFont = Global::GetTip("TIP_STORY_BUY_CONFIRM_SHOW");
    question->GCallBack = [](bool isTicked) { StorylineManager::dontTipsThisTime = isTicked; };
}

bool StorylinSectionDetailPanel::usesTicketsUnasked()
{
    return notToday::isChosen(aboutTickets);
}

Text StorylinSectionDetailPanel::GetTodayString()
{
    return todayText();
}
