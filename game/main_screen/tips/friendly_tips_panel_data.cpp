/*
 * Shows the server's suggestions in a list, and hides it when one is chosen or the hero is gone.
 * SetApfMainPanelInfo passes a push to the panel as an event, and AutoPushPanelInfo checks whether
 * it suits the moment and fills a row for each key found in the table. A click on a row sends an
 * event that closes the panel, and then runs the link of that row.
 */
#include "main_screen/tips/friendly_tips_panel_data.h"

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "messages/AutoPushFunction.h"
#include "tables/auto_push_functionDB.h"
#include "ui/kit/named_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/map/display_map.h"

using LogicLibrary::FriendlyTipsPanelLogic;
using Suggestions = AutoPushFunction::Msg_S2C_Apf_Main_PanelInfo;

void FriendlyTipsPanelLogic::SetApfMainPanelInfo(const Ref<Suggestions>& push)
{
    MsgDispatch::SendMsg(AutoPushPanelInfo, push, true);
}

void FriendlyTipsPanelData::onCreate()
{
    listen(FriendlyTipsPanelLogic::AutoPushPanelInfo, &FriendlyTipsPanelData::AutoPushPanelInfo);
    listen("FriendlyTips_ClickGoToEvent", &FriendlyTipsPanelData::ClickGoToEvent);
    UIManager::ChangeSpecificLayer(node(), UILayerType::BackgroundTip);
    ClosePanel();
}

void FriendlyTipsPanelData::onFrame()
{
    if (G_Panel->active() && !DisplayMap::mTarget)
        ClosePanel();
}

// Whether the hero fights. He may have begun after the suggestions were asked for.
static bool hasGoneToFight(const Player3DMain& hero)
{
    return DisplayMap::mAutoFightState != DisplayMap::notFighting ||
           (hero.playerAnimator && hero.playerAnimator->IsInFightAni());
}

void FriendlyTipsPanelData::AutoPushPanelInfo(const Ref<Suggestions>& push)
{
    const bool isBusy = (BqWindowMgr::Instance && BqWindowMgr::Instance->curWindow) ||
                        UIManager::HasLimitFramePanel();
    // The test of mTarget has to stand before hasGoneToFight, which needs a hero. A push that
    // comes while the panel is open is dropped, not kept for later.
    if (G_Panel->active() || !DisplayMap::mTarget || isBusy || !push ||
        hasGoneToFight(*DisplayMap::mTarget))
        return;
    const List<int32_t> keys = push->nKey;
    List<int> known;  // indexes into the server's lists
    // Places are kept instead of keys, because strDisNum is matched by place. If the keys are 5, 9
    // and 7 and 9 has no row, known holds 0 and 2, and key 7 still gets the third text.
    for (int place = 0; place < keys.size(); ++place)
        if (JsonDB::Get_auto_push_functionDB(keys[place]))
            known.add(place);
    G_Panel->setActive(!known.empty());
    showRows(mItemGrid, G_ItemBlueprint, known, [&](FriendlyTipsItemData& item, int place) {
        item.InitData(keys[place], place < push->strDisNum.size() ? push->strDisNum[place] : "");
    });
    mItemGrid->node()->above<ScrollView>()->resetPosition();
}

void FriendlyTipsPanelData::ClickGoToEvent()
{
    ClosePanel();
}

void FriendlyTipsPanelData::ClosePanel()
{
    // This goes out at each call, also from onCreate and when the panel is already hidden.
    MsgDispatch::SendMsg("ResetFriendlyTipsCountTime", {}, true);
    G_Panel->setActive(false);
}

void FriendlyTipsItemData::InitData(int32_t key, const Text& text)
{
    const Ref<auto_push_functionDB> function = JsonDB::Get_auto_push_functionDB(key);
    if (!function)
        return;
    mNameLab->setText(function->_t_name);
    mTImesLab->setText(text);
    mGotoEvent = function->_t_event;

    showNamedPicture(mIconSpr, mIconTex, function->_icon_id);
}

void FriendlyTipsItemData::ClickGoTo()
{
    // Without a link the click does nothing, and the panel stays open.
    if (mGotoEvent.empty())
        return;
    MsgDispatch::SendMsg("FriendlyTips_ClickGoToEvent", {}, true);
    Game::runLink(mGotoEvent);
}
