/*
 * Shows the current meal and lets the player claim it. The meal is read from StorylineManager on
 * each refresh and click, so the panel keeps no copy. RefreshUI combines its state with the row of
 * meal_configDB: the state decides on the button and the hint, the row on the picture or items. A
 * claim goes out through the proxy, and the answer comes back as STORYLINE_REFRESH_MEAL, which
 * draws the panel again. When the meal is over, the panel closes itself.
 */
#include "tasks/storyline/storyline_strength_panel.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "items/cells/item_cells.h"
#include "messages/Misc.h"
#include "protocol/records/character.h"
#include "tables/meal_configDB.h"
#include "tasks/storyline/storyline_manager.h"
#include "tasks/storyline/storyline_proxy.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

namespace {

// Compared with the state that the server sends, so the numbers have to match its own.
enum MealState { NoMeal, MealServed, MealEaten };
enum MealAward { AwardAsPicture = 1, AwardAsItems };

// Returns the dishes for the player's level. The table writes "1-50*DISHES#51-999*DISHES", or the
// same dishes for all levels without any "#".
Text dishesForLevel(const Text& award)
{
    if (award.find('#') == Text::npos)
        return award;
    // A segment without exactly one "*" is logged, but the lookup below still runs. In the format
    // above, a player of level 60 gets the dishes of the second segment.
    for (const Text& segment : TableText::entries(award, '#'))
        if (std::ranges::count(segment, '*') != 1)
            LoggerHelper::Error("等级段填写错误");
    return TableText::inRange(award, world::self()->mLevel);
}

// Reads dishes that are written "ITEM;COUNT;BOUND|ITEM;COUNT;BOUND".
Rewards dishesOf(const Text& award)
{
    Rewards dishes;
    for (const Text& entry : TableText::entries(dishesForLevel(award))) {
        // "101;5;1" becomes 5 of item 101. The third part must be present but isn't passed on.
        const List<Text> parts = TableText::entries(entry, ';');
        if (parts.size() < 2)
            LoggerHelper::Error("meal_config表award字段格式错误");
        else if (parts.size() >= 3)
            dishes.entries.push_back({BQUtil::ParseInt(parts[0]), BQUtil::ParseInt(parts[1])});
    }
    return dishes;
}

// Meals are numbered from 1 without gaps for this to work: of 3 meals, index 2 announces the times
// of row 3, and index 3 gives the text for the last one. A missing row gives an empty text, which
// OnClickGet doesn't show.
Text nextMealHint(int32_t index)
{
    if (index >= JsonDB::meal_configDBDict.size())
        return Global::GetTip("StorylineStrengthPanel_last_tips");
    const Ref<meal_configDB> next = JsonDB::Get_meal_configDB(index + 1);
    return next ? Global::GetTip("StorylineStrengthPanel_hasGet_tips", next->_begin_tm,
                                 next->_end_tm)
                : Text();
}

}

void StorylineStrengthPanel::onCreate()
{
    listen(StorylineMsg::STORYLINE_REFRESH_MEAL, &StorylineStrengthPanel::OnRefreshData);
}

void StorylineStrengthPanel::OnRefreshData()
{
    // Ends the wait that OnClickGet began with eating.ask(), before the new state is drawn.
    eating.answered();
    RefreshUI();
}

void StorylineStrengthPanel::onStart()
{
    RefreshUI();
}

void StorylineStrengthPanel::OnClickGet()
{
    Global::PlayTabSound();
    const Ref<Misc::Msg_S_C_Send_Meal> meal = StorylineManager::GetMeal();
    if (!meal)
        OnClickClose();
    else if (meal->state == MealServed) {
        // The request is sent only if the slot accepts it, which keeps repeated clicks from each
        // sending a claim.
        if (eating.ask())
            StorylineProxy::RequestGetMeal();
    } else if (meal->state != MealEaten)
        closeAsOver();
    else if (const Text hint = nextMealHint(meal->index); !hint.empty())
        Global::Alert(hint, false);
}

void StorylineStrengthPanel::OnClickClose()
{
    UIManager::Close("storylinestrengthpanel");
}

void StorylineStrengthPanel::RefreshUI()
{
    const Ref<Misc::Msg_S_C_Send_Meal> meal = StorylineManager::GetMeal();
    if (!meal) {
        LoggerHelper::Debug("活动结束");
        return OnClickClose();
    }
    if (meal->state == NoMeal)
        return closeAsOver();
    // Without a row the panel stays open as it was, and the index is logged.
    const Ref<meal_configDB> config = JsonDB::Get_meal_configDB(meal->index);
    if (!config)
        return LoggerHelper::Error(
            fmt::format("后端Misc.proto的talkid = 10 传过来的index在meal_config找不到，index：{}",
                        meal->index));

    titleSpr->setSpriteName(config->_titleSprName);
    titleSpr->fitToPixels();
    // Only picture awards are announced here. The result is cleared before the message is shown,
    // since onStart and later events run this method again with the same meal.
    if (meal->getAwardRes == 1 && config->_award_type == AwardAsPicture) {
        StorylineManager::SetMealGetReward();
        Global::Alert("StorylineStrengthPanel_getMeal_tips", true, config->_award);
    }
    showAward(*config);
    showButton(*config, meal->state);
}

// Both displays are switched on every refresh, so changing from one kind to the other leaves
// nothing behind. An unknown type hides both.
void StorylineStrengthPanel::showAward(const meal_configDB& config)
{
    strengthTypeTex->node()->setActive(config._award_type == AwardAsPicture);
    itemGrid->node()->setActive(config._award_type == AwardAsItems);
    if (config._award_type == AwardAsPicture)
        showCommonPicture(strengthTypeTex, config._typePictureName);
    else if (config._award_type == AwardAsItems)
        showRewards(itemGrid, dishesOf(config._award));
}

void StorylineStrengthPanel::showButton(const meal_configDB& config, int32_t state)
{
    // For an unknown state just the hint is emptied, and the button keeps its look.
    if (state != MealServed && state != MealEaten)
        return tipsLabel->setText("");
    const bool isEaten = state == MealEaten;
    // One button serves both states; after the meal it looks claimed, and a click on it shows the
    // hint for the next meal.
    showClaimed(btnGet, isEaten);
    btnGet->node()->below<Label>(true)->setText(Global::GetTip(isEaten ? "B_X_I_1" : "B_X_I_2"));
    tipsLabel->setText(isEaten ? nextMealHint(config._id)
                               : Global::GetTip("StorylineStrengthPanel_canGet_tips",
                                                config._begin_tm, config._end_tm));
}

// Shared by the refresh and the click, so a meal that has run out ends with the same message
// either way.
void StorylineStrengthPanel::closeAsOver()
{
    Global::Alert("StorylineStrengthPanel_timeOver_tips", true);
    OnClickClose();
}
