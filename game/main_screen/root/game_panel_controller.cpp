/*
 * Turns server messages and local events into what passes over the main screen: tips, the boss
 * effect, the fight mark, the horn's lines and invitations to ride along. onCreate subscribes to
 * the events, and CommonLuaMsg sorts the server's messages by their numbers and hands them on.
 * What lasts for a time runs as a routine in a slot, and onDisable hides what such a routine would
 * leave behind. MainPanel fills in mTopTips, BOSSPK, Joystick and expPanel while it builds its
 * parts.
 */
#include "main_screen/root/game_panel_controller.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/string_helper.h"
#include "main_screen/bottom/ui_joystick.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/root/main_panel.h"
#include "main_screen/tips/top_tips.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/Mount.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "social/horn/chat_horn_item_data.h"
#include "tables/mapinfoDB.h"
#include "ui/dialog/tip_param.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

namespace {

template<class Answer>
Callback<> answerRider(int32_t request, const Text& rider)
{
    // The callback runs when a button is pressed, long after the invitation was handled, so it
    // keeps its own copies of the request number and the rider's id.
    return [=] {
        const auto answer = make<Answer>();
        answer->strInviteRoleID = rider;
        Global::SendLuaMsg("mount", request, answer);
    };
}

void askToRideAlong(const Mount::Msg_S2C_Mount_Be_Notify_Love& invitation)
{
    const auto tip = make<TipParam>();
    tip->Width = 468;
    tip->Height = 330;
    tip->Title = Global::GetTip("A_U_G_P_L_10119");
    tip->Text = Global::GetTip("TIP_DOUBLE_MOUNT_REQ",
                               StringHelper::GetShortName(invitation.strSrcRoleName));
    tip->LButtonFont = Global::GetTip("M_P_N_P_2");
    tip->RButtonFont = Global::GetTip("t_1");
    // The left button refuses with request 203 and the right one agrees with 201. The count of 10
    // is tied to the left button, so it belongs to the refusal.
    tip->LCallBack = answerRider<Mount::Msg_C2S_Mount_Forbid_Love>(203, invitation.strSrcRoleID);
    tip->RCallBack = answerRider<Mount::Msg_C2S_Mount_Agree_Love>(201, invitation.strSrcRoleID);
    tip->nCountDown = 10;
    tip->countDownButton = "Left";
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, tip, true);
}

void showRoadArrows(bool shown)
{
    // The old arrows are cleared in both cases, so a repeated order to show them doesn't lay a
    // second set over the first.
    DisplayMap::mGround->ClearRoadEffect();
    if (shown)
        DisplayMap::mGround->ShowNormalRoadEffect();
}

}

void GamePanelController::onCreate()
{
    listen(LocalMsgType::TOPTIPS_SHOW, &GamePanelController::ShowTopTips);
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &GamePanelController::CommonLuaMsg);
    listen("ShowNextLabaContent", &GamePanelController::ShowNextLabaContent);
    listen(LocalMsgType::END_MAP_LOADING, &GamePanelController::QuitMapLoading);
}

void GamePanelController::onStart()
{
    SetExpPanelLayer();
}

// The routines that would hide these two end with the panel, so they are hidden here.
void GamePanelController::onDisable()
{
    SceneNodeExpand::BQHide(BOSSPK);
    // mBossEffect is null until the first boss has come. The test for active also keeps
    // NPCTALK_SLIDE_IN from being sent when nothing has slid out.
    if (mBossEffect && mBossEffect->active())
        endBossEffect();
}

void GamePanelController::CommonLuaMsg(const ValueMap& news)
{
    const WindowReply reply = WindowReply::fromValue(news);
    using namespace FuBenDisplayInfo;
    if (!reply.msg)
        return;
    // The two numbers pick the kind of message, and as gives null when they don't fit, so the
    // chain goes on to the next kind. A message that fits none of the three is ignored.
    if (const auto invitation = reply.as<Mount::Msg_S2C_Mount_Be_Notify_Love>(2012, 1))
        askToRideAlong(*invitation);
    else if (const auto tip = reply.as<TopTipsType>(36, 9))
        showTip(tip->nType, tip->nTime);
    else if (const auto line = reply.as<Msg_S2C_Guide_Line_Display>(36, 11))
        showRoadArrows(line->bDisplay);
}

void GamePanelController::showTip(int32_t kind, int32_t duration)
{
    // The two boss kinds run as timed routines of this panel. Other kinds go out as TOPTIPS_SHOW,
    // which comes back to ShowTopTips with the kind under "key" and the duration under "second".
    if (kind == TopTips::BossArrives)
        BossEffectTasklet.start(ShowBossCome_Effect(duration));
    else if (kind == TopTips::BossFight)
        ShowPKTipTasklet.start(ShowPKTip(duration));
    else
        MsgDispatch::SendMsg(LocalMsgType::TOPTIPS_SHOW,
                             ValueMap{{"key", kind}, {"second", duration}}, true);
}

void GamePanelController::ShowTopTips(const ValueMap& tip)
{
    if (!tip)
        return Global::Alert("G_P_C_11404", true);
    mTopTips->node()->setActive(true);
    mTopTips->InitData(tip);
}

void GamePanelController::QuitMapLoading()
{
    // Only a map whose row has 1 in _map_if_showpk shows the fight tip when loading ends. A map
    // without a row shows none.
    if (const Ref<mapinfoDB> map = world::mapRow(); !map || map->_map_if_showpk != 1)
        return;
    mTopTips->node()->setActive(true);
    // The countdown sits on the same banner that has just been switched on, so it is hidden to
    // leave the fight tip alone.
    mTopTips->FBStartCountDown->node()->setActive(false);
    mTopTips->ShowPKTip();
}

Routine GamePanelController::ShowBossCome_Effect(int32_t duration)
{
    // The effect is built for the first boss and only hidden afterwards, so later bosses use the
    // same node.
    if (!mBossEffect)
        mBossEffect = Global::AddWidget(MainPanel::_instance()->centerPanel, mBossEffectBlueprint);
    MsgDispatch::SendMsg(LocalMsgType::NPCTALK_SLIDE_OUT, {}, true);
    mBossEffect->setActive(true);
    // Only a positive duration waits. With 5 the effect stays for five seconds; with 0 it ends in
    // the same step.
    if (duration > 0)
        co_await seconds(duration);
    endBossEffect();
}

void GamePanelController::endBossEffect()
{
    // Hiding the effect and letting the NPC talk slide back belong together, because
    // ShowBossCome_Effect made the talk slide out. Both the routine and onDisable end the effect
    // through here.
    mBossEffect->setActive(false);
    MsgDispatch::SendMsg(LocalMsgType::NPCTALK_SLIDE_IN, {}, true);
}

Routine GamePanelController::ShowPKTip(int32_t duration)
{
    BOSSPK->setActive(true);
    if (duration > 0)
        co_await seconds(duration);
    BOSSPK->setActive(false);
}

void GamePanelController::ShowNextLabaContent()
{
    const Ref<ChatHornItemData> strip = Global::uiMsgReceive->GetChatHornItemData();
    // Without a strip to show it on, no line is taken, so the lines wait for a later event.
    if (!strip || mLabaDataTb.empty())
        return;
    // The line is copied out before removeAt takes its element from the list. One event shows one
    // line.
    const ValueMap line = mLabaDataTb.front();
    mLabaDataTb.removeAt(0);
    strip->node()->setActive(true);
    strip->InitMsg(line);
}

void GamePanelController::ChangJoystaic(bool isJoyLeft)
{
    // ChangeJoyDir takes no side, so it is called only if the present side differs from the wanted
    // one. With the joystick on the left and isJoyLeft true nothing happens; with isJoyLeft false
    // it changes over.
    if (!Joystick || (RotaryContrillers::JoyDir == RotaryContrillers::Dir::Left) == isJoyLeft)
        return;
    (_rotaryContrillers ? _rotaryContrillers : Global::uiMsgReceive->Rotary)->ChangeJoyDir();
}

void GamePanelController::OnLineClick()
{
    MsgDispatch::SendMsg("ZaiXianJiangLi_ICON_Click", {}, true);
}

void GamePanelController::SetExpPanelLayer()
{
    // onStart calls this after MainPanel may have set expPanel. In a layout without that panel
    // there is nothing to move.
    if (expPanel)
        UIManager::ChangeSpecificLayer(expPanel, UILayerType::ForegroundTip);
}
