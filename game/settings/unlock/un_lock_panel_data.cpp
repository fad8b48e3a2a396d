/*
 * Shows the icon and name of an opened function with one button, which a countdown can press by
 * itself. Init fills the panel and starts the countdown; both ways of pressing end in
 * MButtonClick, which runs the callback and then closes the panel, lets the icon fly, or tells the
 * guide to go on.
 */
#include "settings/unlock/un_lock_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/diagnostics/log.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/tweener.h"
#include "settings/unlock/unlock_param.h"
#include "tables/function_showDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/panels/ui_manager.h"
#include "guides/guide_manager_logic.h"

void UnLockPanelData::Init(const Value& param)
{
    unlockParam = param.to<Ref<UnlockParam>>();
    setCaption(mButton_btn->node(), unlockParam->mFontText);
    const Ref<function_showDB> row = JsonDB::Get_function_showDB(unlockParam->configID);
    // unlockParam and the caption are already set here, so the button still works without a table
    // row.
    if (!row)
        return LoggerHelper::Debug("UnLockPanelData.Init，功能显示配置表找不到Key，configID:" +
                                   std::to_string(unlockParam->configID));
    iconName_lbl->setText(row->_desc);
    UITextureManager::Instance().show(icon_tex, "data/i/" + row->_iconID);
    if (unlockParam->countdownTime > 0)
        countdownTasklet = startRoutine(StartCountdown());
}

Routine UnLockPanelData::StartCountdown()
{
    // A time of 3 shows 3, 2 and 1, and the button is pressed after three seconds.
    for (float remaining = unlockParam->countdownTime; remaining > 0; --remaining) {
        countTimetip_lbl->setText(Global::GetTip("U_L_P_D_11773", remaining));
        co_await seconds(1);
    }
    MButtonClick();
}

void UnLockPanelData::MButtonClick()
{
    stopRoutine(countdownTasklet);
    unlockParam->MCallBack();
    const auto guide = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    if (!guide->isGuiding)
        UIManager::Close("unlockpanel");
    else if (unlockParam->showMove)
        fly();
    else
        guide->GuideUnlockFinish();
}

void UnLockPanelData::fly()
{
    const UnlockParam& flight = *unlockParam;
    // With nowhere to fly, the step ends at once as if the icon had landed.
    if (!flight.target)
        return flight.finishBack();
    const Ref<Node> icon = icon_tex->node();
    // The icon moves to the panel's own node before its group is hidden, so it stays in view, and
    // its position is then in the space that toLocal returns.
    icon->setParent(node(), true);
    iconNode_go->setActive(false);
    const Vec3 to = node()->toLocal(flight.target->position());
    PositionTween::begin(icon, flight.duringTime, {to.x, to.y})->finished.add(flight.finishBack);
    if (flight.showScale)
        ScaleTween::begin(icon, flight.duringTime, flight.targetScale);
}
