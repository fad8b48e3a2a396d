/*
 * Keeps the preview on the main screen in step with the player's level, the waiting rewards and
 * the switch that other features set. OnLevelChange renews text and picture too, while
 * OnPlayerLevelChange renews only whether the preview is seen and its red point. Both start from
 * GetNextPreview, which does more than return a row: it also sets hasAward.
 */
#include "settings/preview/new_function_preview_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/preview/function_preview_proxy.h"
#include "tables/level_noticeDB.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"

void NewFunctionPreviewData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &NewFunctionPreviewData::OnLevelChange);
    listen(LocalMsgType::SET_FUNCTION_PREVIEW_ACTIVE,
           &NewFunctionPreviewData::OnSetFunctionPreviewActive);
    listen(LocalMsgType::NPCTALK_SLIDE_OUT, &NewFunctionPreviewData::OnSlideOut);
    listen(FunctionPreviewProxy::refreshEvent, &NewFunctionPreviewData::OnPlayerLevelChange);
    listen("FunctionOfForecast", &NewFunctionPreviewData::FreshRedPoint);
}

// The preview outlives a character, and may have been made before there was one. So it is brought
// up to date here.
void NewFunctionPreviewData::onEnable()
{
    OnLevelChange();
}

void NewFunctionPreviewData::onStart()
{
    firstLook.after(1, {this, &NewFunctionPreviewData::showRedPoint});
}

void NewFunctionPreviewData::OnLevelChange()
{
    const Ref<level_noticeDB> next = GetNextPreview();
    OnPlayerLevelChange();
    // The functions are all reached here, so the last row of the table lends its picture.
    if (hasAward) {
        labelTitle->setText(Global::GetTip("Function_Tips"));
        picture.show(*JsonDB::level_noticeDBDict.values().back(), iconMain, modelTrans_spr);
    } else if (next && show) {
        // Kept for OnClicked, which hands it to the panel as the level to begin at.
        locateIndex = next->_open_level;
        systemLabel->setText(next->_system_name);
        labelTitle->setText(openingText(*next));
        picture.show(*next, iconMain, modelTrans_spr);
    }
}

void NewFunctionPreviewData::OnPlayerLevelChange()
{
    // Has to come before hasAward is read, since the call renews it.
    const bool hasNext = bool(GetNextPreview());
    // A waiting reward is seen even while show is false; a coming function is not.
    SetObjContentState(hasAward || (hasNext && show));
    showRedPoint();
}

void NewFunctionPreviewData::OnSetFunctionPreviewActive(bool active)
{
    show = active;
    // Renews text and picture as well, since those of a coming function aren't kept up while show
    // is false.
    OnLevelChange();
}

void NewFunctionPreviewData::FreshRedPoint()
{
    if (Global::mInterClient &&
        Global::mInterClient->mRedPointDic.has(FunctionPreviewProxy::redPoint))
        OnLevelChange();
}

void NewFunctionPreviewData::OnSlideOut()
{
    if (UIManager::IsPanelDisplay("functionpreviewpanel"))
        UIManager::Close("functionpreviewpanel");
}

void NewFunctionPreviewData::OnClicked()
{
    UIManager::Open("functionpreviewpanel", locateIndex);
}

void NewFunctionPreviewData::LoadDiEffect()
{
    effect2.show("effect_lefticon_eff", di_EffParent);
}

Ref<level_noticeDB> NewFunctionPreviewData::GetNextPreview()
{
    // Cleared first, so that the early returns leave no old award behind.
    hasAward = false;
    if (!Global::mInterClient || !Global::mInterClient->mMainCharacter)
        return nullptr;
    // The first match is the next function only if the rows rise by level. With rows at 10, 20 and
    // 30, a player of level 20 gets the row of 30, and one of level 30 gets none.
    for (const Ref<level_noticeDB>& function : JsonDB::level_noticeDBDict.values())
        if (function->_open_level > Global::mInterClient->mMainCharacter->mLevel)
            return function;
    hasAward = !JsonDB::level_noticeDBDict.empty() &&
               RedPointTipsData::HasRedPoint(FunctionPreviewProxy::redPoint);
    return nullptr;
}

void NewFunctionPreviewData::SetObjContentState(bool shown)
{
    objContent->setActive(shown);
    MsgDispatch::SendMsg(LocalMsgType::CHANGE_FUNCTION_PREVIEW_ACTIVE, shown);
    if (!shown)
        OnSlideOut();
}

void NewFunctionPreviewData::showRedPoint()
{
    // Reads whether the content is active, so it has to run after SetObjContentState.
    redPoint->setActive(objContent->active() && Global::mInterClient &&
                        RedPointTipsData::HasRedPoint(FunctionPreviewProxy::redPoint));
}
