/*
 * Connects the corner's nodes with DownControllerLogic, which holds the behaviour. Lifecycle steps
 * and the switch request leave as "DownController_" messages, while clicks on function buttons and
 * the frame tick go through the Logic callbacks, which the logic fills in its bind(). The
 * auto-combat and meal buttons are handled right here: they share rightDown_grid, so a change of
 * their visibility is followed by a reposition.
 */
#include "main_screen/bottom/down_controller_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "messages/Misc.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/meal_configDB.h"
#include "tasks/storyline/storyline_manager.h"

Ref<DownControllerData> DownControllerData::Instance;

void DownControllerData::onCreate()
{
    mealBtn->node()->setActive(false);
    // Set ahead of pairWith, so that code reached through the pairing already finds the instance.
    Instance = this;
    pairWith("DownControllerLogic", "DownController_Awake");
    listen(LocalMsgType::SET_HOOK_BUTTON_ACTIVE, &DownControllerData::SetHookButtonActive);
    listen(LocalMsgType::CHANGE_PLAYER_HOOK_STATUS, &DownControllerData::ChangePlayerHookStatus);
    listen("STORYLINE_REFRESH_MEAL", &DownControllerData::OnMealRefresh);
}

void DownControllerData::onEnable()
{
    // Reads the meal's state directly, so the button is right without waiting for the next
    // STORYLINE_REFRESH_MEAL.
    OnMealRefresh();
    for (const Ref<Grid>& grid : buttonGridList)
        grid->reposition();
    MsgDispatch::SendMsg("DownController_OnEnable", {}, true);
}

void DownControllerData::onStart()
{
    MsgDispatch::SendMsg("DownController_Start", {}, true);
}

void DownControllerData::onFrame()
{
    LogicUpdate();
}

void DownControllerData::onDisable()
{
    MsgDispatch::SendMsg("DownController_OnDisable", {}, true);
}

void DownControllerData::onDestroy()
{
    MsgDispatch::SendMsg("DownController_OnDestroy", {}, true);
}

void DownControllerData::SwitchButtons()
{
    MsgDispatch::SendMsg("DownController_SwitchButtons", {}, true);
}

void DownControllerData::ShowButtons(bool isShow)
{
    LogicShowButtons(isShow);
}

void DownControllerData::OnDownBtn(const Value& msg)
{
    LogicOnRightDownBtn(msg);
}

void DownControllerData::OnPet()
{
    // The number travels as a Value. LogicOnRightDownBtn turns it into text and parses it back, so
    // 1087 and "1087" open the same function.
    OnDownBtn(1087);
}

void DownControllerData::OnDuanZao()
{
    OnDownBtn(FunctionId::forge);
}

void DownControllerData::OnFriend()
{
    OnDownBtn(FunctionId::friends);
}

void DownControllerData::OnBecomeStrong()
{
    LogicOnBecomeStrong({});
}

void DownControllerData::BeginHook()
{
    MsgDispatch::SendMsg("hook");
}

void DownControllerData::SetHookButtonActive(bool active)
{
    objHookButton->setActive(active);
    rightDown_grid->reposition();
}

void DownControllerData::ChangePlayerHookStatus(bool on)
{
    mHookButtonSP->setSpriteName(on ? "quxiaoguaji" : "guanji");
    // The size is fitted after the sprite's name is set, because it depends on the new picture.
    mHookButtonSP->fitToPixels();
    mHookingEffect->setActive(on);
    if (on)
        hookEffect.show("rvmq_autoattack_effect", mHookingEffect->component<Sprite>());
}

void DownControllerData::OnClickMealBtn()
{
    if (isFunctionOpen(FunctionId::storyline))
        openFeaturePanel("storylinestrengthpanel");
}

void DownControllerData::OnMealRefresh()
{
    constexpr int32_t noMeal = 0, served = 1;
    const Ref<Misc::Msg_S_C_Send_Meal> meal = StorylineManager::GetMeal();
    // No meal, or state 0, hides the button. State 1 shows it with the red point, other states
    // show it without.
    mealBtn->node()->setActive(meal && meal->state != noMeal);
    if (meal) {
        mealBtn->node()->find("redpoint")->setActive(meal->state == served);
        // Without a table row for this index the button keeps the sprite it had.
        if (const Ref<meal_configDB> row = JsonDB::Get_meal_configDB(meal->index))
            mealBtn->setSpriteName(row->_btnName);
    }
    rightDown_grid->reposition();
}
