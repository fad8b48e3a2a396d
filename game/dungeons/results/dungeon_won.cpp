/*
 * Shows the victory and offers the next floor or section. Init stores the ids, sets the stars and
 * buttons, starts the countdown and, 0.3 s later, fills the list and has FuBenWinAniCtrl reveal
 * the rewards one by one. SetButtons works out canNext, on which ChallengeNextButtonClick relies,
 * and runs again when the storyline's message arrives. The end of the countdown acts like a click
 * on the next button: it goes on if canNext holds and leaves otherwise.
 */
#include "dungeons/results/dungeon_won.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "dungeons/results/dungeon_won_logic.h"
#include "engine/animation/tween.h"
#include "engine/widgets/scroll.h"
#include "protocol/records/character.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/copy_common_configDB.h"
#include "tasks/storyline/storyline_manager.h"
#include "tasks/storyline/storyline_proxy.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::ExperiencePanelLogic;
using LogicLibrary::FuBenWinLogic;

// The nCopyTypeID whose next step is found in checkpoints_copyDB and requested through
// StorylineProxy, instead of through FuBenWinLogic.
static constexpr int32_t storylineSection = 353;

// Returns the section that can be challenged next from the victory's panel, or none. There is none
// after the last section of a chapter, nor before the section from which the setting allows it.
static Ref<checkpoints_copyDB> sectionAfter(int32_t configId)
{
    constexpr int32_t lastButOne = 8;
    const Ref<checkpoints_copyDB> section = JsonDB::Get_checkpoints_copyDB(configId);
    const int32_t first = BQUtil::ParseInt(Global::GetGlobalConfig("CAN_CHALLENGE_PET_FUBENID"));
    // Section 8 still leads on to the row of its _next_id, while section 9 gives none.
    if (!section || configId < first || section->_next_id < 1 || section->_section > lastButOne)
        return nullptr;
    return JsonDB::Get_checkpoints_copyDB(section->_next_id);
}

void FuBenWinAniCtrl::ShowAward()
{
    for (const Ref<Node>& award : awardParent->children())
        award->setActive(false);
    revealing.start(reveal());
}

Routine FuBenWinAniCtrl::reveal()
{
    // One step is both the pause before an item and the time it takes to grow, so five items take
    // about 0.5 s.
    constexpr float step = 0.1f;
    co_await nextFrame();
    for (const Ref<Node>& award : awardParent->children()) {
        co_await seconds(step);
        // Shrunk to nothing before it is shown, or it would flash at full size.
        award->setLocalScale({});
        award->setActive(true);
        Tweens::scale(award, {1, 1, 1}, step);
    }
    co_await seconds(0.2);
    // The list was shorter until now, and a touch may have moved it.
    awardParent->above<ScrollView>()->confine(false);
    btnParent->setActive(true);
}

void FuBenWinData::onCreate()
{
    ResultPanel::onCreate();
    listen(StorylineMsg::STORYLINE_BUY_CHALLENG_TIMES_UPDATE_PANEL, &FuBenWinData::SetButtons);
    appear("fbsuccess");
}

void FuBenWinData::Init(const Value& param)
{
    const auto result = param.to<ValueMap>();
    typeId = result.get("nCopyTypeID", 0).to<int32_t>();
    configId = result.get("nCopyID", 0).to<int32_t>();
    // Stays empty if the result has no such entry, which mayTryAgain tells apart from 0.
    nParam1 = result.get("nParam1").to<std::optional<int32_t>>();
    showStars(result.get("star"));
    SetButtons();
    if (typeId == storylineSection)  // some servers tell the number of challenges only when asked
        StorylineProxy::RequestChapterInfo(0);
    victory.play("jiesuanshengli_effect", effectParent_tf);
    countDown(result.at("time").to<int32_t>(), mMoveTime, "U_L_P_D_11772",
              {this, &FuBenWinData::ChallengeNextButtonClick});
    // The items are copied into the callback, since result is gone when it runs.
    rewarding.after(0.3, [this, items = result.at("rewards").to<List<int32_t>>()] {
        showItems(mItemParent, mItemList, rewardsOf(items));
        rewards->ShowAward();
    });
}

void FuBenWinData::showStars(const Value& earned)
{
    starParent->setActive(bool(earned));
    emblem->setActive(!earned);
    const int32_t count = earned ? earned.to<int32_t>() : 0;
    for (int32_t i = 0; i < mStars.size(); ++i) {
        mStars[i]->setSpriteName(i < count ? "img_jsslxj_xx" : "img_jsslxj_xxwxz");
        mStars[i]->fitToPixels();
        if (i < count)
            Global::LoadEffect("jiesuanshenglixingji_effect", mStarEffectParents[i]);
    }
}

void FuBenWinData::SetButtons()
{
    // -1 means that nothing follows: no level is too low then, canNext is false and the button is
    // hidden. If 60 is needed at level 55, the button shows grey with the tip about the level. The
    // tries aren't looked at in that case, so the two tips never appear together.
    const int32_t need = nextNeedLevel();
    const bool isTooLow = world::self()->mLevel < need;
    const bool isOutOfTries = need >= 0 && !isTooLow && !mayTryAgain();
    canNext = need >= 0 && !isTooLow && !isOutOfTries;
    challengeNextButton_btn->setActive(need >= 0);
    Global::SetGreyRecursively(challengeNextButton_btn, !canNext);
    levelTip_lbl->node()->setActive(isTooLow);
    levelTip_lbl->setText(Global::GetTip("COPY_BUTTON_NEXT_LEVEL_NOT_ENOUGH",
                                         Global::GetTotalLevelString(need, true)));
    numTip_lbl->node()->setActive(isOutOfTries);
    numTip_lbl->setText(Global::GetTip("COPY_BUTTON_NEXT_NUM_NOT_ENOUGH"));
    allTip_lbl->node()->setActive(isTopFloor());
    allTip_lbl->setText(Global::GetTip("TIP_COPY_SUCCESS_CLEARALL"));
    mMoveTime->node()->setParent(need >= 0 ? challengeNextButton_btn : leaveButton_btn);
    // The position is relative to the parent, so it is set again after the label moves under a
    // button.
    mMoveTime->node()->setLocalPosition({0, -45, 0});
    buttonGrid_grid->repositionLater();
}

// Returns whether the player can fight once more. In the storyline tickets don't count here, since
// they are never used without a question.
bool FuBenWinData::mayTryAgain() const
{
    const Ref<StorylineManager> storyline = StorylineManager::current();
    if (typeId == storylineSection && storyline)
        return storyline->mayHaveChallenges();
    // Only a self boss can run out here: an nParam1 of 0 stops it, and a missing one counts as 1.
    return !ExperiencePanelLogic::CheckIsSelfBoss(typeId) || nParam1.value_or(1) > 0;
}

// Returns the level that the next floor or section needs, or -1 if nothing follows.
int32_t FuBenWinData::nextNeedLevel() const
{
    if (typeId != storylineSection)
        return ExperiencePanelLogic::SuccessNeedNext(typeId)
                   ? ModelManager::Get<FuBenWinLogic>()->CheckNextNeedLevel(typeId, configId)
                   : -1;
    const Ref<checkpoints_copyDB> next = sectionAfter(configId);
    const List<int32_t> limits = TableText::numbers(next ? next->_limit : "", ';');
    // The third number is the level: limits of 1, 0 and 60 give 60. A shorter list gives -1.
    return limits.size() >= 3 ? limits[2] : -1;
}

bool FuBenWinData::isTopFloor() const
{
    const auto floor = ExperiencePanelLogic::CheckIsNormalExperience(typeId)
                           ? JsonDB::Get_copy_common_configDB(configId)
                           : nullptr;
    // Floor 30 of 30 with nothing after it counts; a dungeon with a single floor doesn't.
    return floor && floor->_success_next_id < 1 && floor->_max_layer > 1 &&
           floor->_max_layer == floor->_layer;
}

void FuBenWinData::ChallengeNextButtonClick()
{
    if (canNext && ExperiencePanelLogic::SuccessNeedNext(typeId))
        ModelManager::Get<FuBenWinLogic>()->ChallengeNext(typeId, configId);
    else if (canNext && typeId == storylineSection) {
        StorylineManager::CanOpenLeaveStoryline = false;
        // canNext rests on a level read from the row of this same section, so the row is used
        // without another check.
        StorylineProxy::RequestChallenge(sectionAfter(configId)->_id);
        UIManager::Close("fubenwin");
    } else
        Close();
}

void FuBenWinData::Close()
{
    ModelManager::Get<FuBenWinLogic>()->Leave();
}
