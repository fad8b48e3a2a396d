/*
 * Fills and animates the panel after a defeat. onCreate starts the opening animation, while Init
 * takes the stars, the buttons and the countdown from the result. The ids that Init keeps decide
 * what a new try enters; the other ways out, the end of the countdown among them, go through
 * Close, which leaves the dungeon.
 */
#include "dungeons/results/dungeon_lost.h"

#include "dungeons/experience/experience_panel_logic.h"
#include "engine/animation/tween.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tasks/storyline/storyline_manager.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::ExperiencePanelLogic;

void FuBenFailData::onCreate()
{
    ResultPanel::onCreate();
    appear("fbfailure");
    DoAnim();
}

void FuBenFailData::DoAnim()
{
    // The title starts to fill at 0.3 + 0.3 = 0.6 s, halfway through the 0.6 s in which the mask
    // empties.
    constexpr float uncovering = 0.6f, half = 0.3f;
    constexpr int32_t wholeWidth = 640;
    title_spr->setFillAmount(0);
    buttonGrid_grid->node()->setActive(false);
    Tweens::sequence()
        ->wait(0.3f)
        ->append(Tweens::fill(mask_tex, 0, uncovering))
        ->insert(0.3f + half, Tweens::fill(title_spr, 1, uncovering))
        ->append(Tweens::width(tile_lbl, wholeWidth, 0.5f))
        ->onComplete({buttonGrid_grid, [this] {
                          // Init can switch off either button, so the grid is laid out when it
                          // appears.
                          buttonGrid_grid->node()->setActive(true);
                          buttonGrid_grid->reposition();
                      }});
}

void FuBenFailData::Init(const Value& param)
{
    const auto result = param.to<ValueMap>();
    typeId = result.get("nCopyTypeID", 0).to<int32_t>();
    configId = result.get("nCopyID", 0).to<int32_t>();
    star_go->setActive(result.has("star"));
    for (int32_t i = 0; i < mStars.size(); ++i)
        mStars[i]->setSpriteName(i < result.get("star", 0).to<int32_t>() ? "img_scxx1"
                                                                         : "img_heisexx1");
    challengeAgainButton_btn->setActive(ExperiencePanelLogic::FailNeedAgain(typeId));
    gotoBeStrong_btn->setActive(isFunctionOpen(FunctionId::strongerGuide));
    countDown(result.at("time").to<int32_t>(), mMoveTime, "U_L_P_D_11774",
              {this, &FuBenFailData::Close});
}

void FuBenFailData::ChallengeAgainButtonClick()
{
    // A normal experience dungeon starts again at floor 1, whichever floor was lost. Other types
    // go back in by configId.
    constexpr int32_t firstFloor = 1;
    if (ExperiencePanelLogic::CheckIsNormalExperience(typeId))
        ExperiencePanelLogic::EnterCopy(typeId, firstFloor);
    else
        ExperiencePanelLogic::EnterOldCopy(typeId, configId);
    // Close would also leave the dungeon, which was just entered again.
    UIManager::Close("fubenfail");
}

// Leaves the dungeon. The guide to a stronger hero opens outside.
void FuBenFailData::GotoBeStrongClick()
{
    SystemOpenUtil::enterOpenUIID = FunctionId::strongerGuide;
    Close();
}

void FuBenFailData::Close()
{
    leaveDungeon();
    StorylineManager::CanOpenLeaveStoryline = true;
    UIManager::Close("fubenfail");
}
