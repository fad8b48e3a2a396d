/*
 * Asks the server who can be invited, lists those players, and sends an invitation when a row's
 * button is pressed. The panel shows each list that arrives and closes itself once a main record
 * says that the player is paired. Every row has its own countdown against repeated invitations,
 * which survives a new list only if the row still shows the same player.
 */
#include "marriage/hot_spring/hot_spring_select_player.h"

#include "core/global.h"
#include "marriage/hot_spring/hot_spring_panel_logic.h"
#include "messages/CommonSpace.h"
#include "messages/Sauna.h"
#include "social/player_card/person.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::HotSpringPanelLogic;

void HotSpringSelectPlayerPanelData::onCreate()
{
    listen(HotSpringPanelLogic::HotSpringLeftPanelData_UpdateMainInfo,
           &HotSpringSelectPlayerPanelData::hearMainInfo);
    listen(HotSpringPanelLogic::HotSpringSelectPlayerPnaelData_UpdateSelectPlayerInfo,
           &HotSpringSelectPlayerPanelData::showPlayers);
    title_lbl->setText(Global::GetTip("H_S_S_P_P_D_11469"));
    tip_lbl->setText(Global::GetTip("TIP_HOTSPRINGSELECTPLAYERPANEL"));
    noPlayerTip_lbl->setText(Global::GetTip("TIP_HOTSPRINGSELECTPLAYER_NOPLAYER"));
    // Sent after the listeners are set, so that the answer finds them.
    Global::SendLuaMsg(HotSpringPanelLogic::protoFileName, 106, nullptr);
}

void HotSpringSelectPlayerPanelData::hearMainInfo(
    const Ref<Sauna::Msg_S2C_Sauna_Update_Main_Info>& info)
{
    constexpr int32_t paired = 1;
    if (info && info->nLoveSign == paired)
        Close();
}

void HotSpringSelectPlayerPanelData::showPlayers(
    const Ref<Sauna::Msg_S2C_Sauna_Send_Can_Love_List>& players)
{
    noTip_go->setActive(players->facadeList.empty());
    showRows(itemParent_grid, Go_HotSpringSelectPlayerItem, players->facadeList,
             &HotSpringSelectPlayerItemData::SetData);
}

void HotSpringSelectPlayerPanelData::Close()
{
    UIManager::Close("hotspringselectplayerpanel");
}

// If the row now shows another player, its button works at once.
void HotSpringSelectPlayerItemData::SetData(const Ref<CommonSpace::PlayerFacadeInfo>& info)
{
    // Compared before mInfo is replaced, or every player would look like the same one. A row that
    // was empty counts as changed.
    const bool isSame = mInfo && mInfo->strRoleID == info->strRoleID;
    mInfo = info;
    showPerson({head_spr, headBg_spr, name_lbl, level_lbl}, Person::of(*info));
    if (isSame)
        return;
    inviteTime.stop();
    // The stopped countdown won't take the grey away any more, so it is done here.
    Global::SetGreyRecursively(btn_go, false);
}

// The button works again one second before it stops being grey.
void HotSpringSelectPlayerItemData::ClickBtn()
{
    constexpr int32_t greySeconds = 10, lastGreySecond = 1;
    // Presses are ignored while 10 to 2 seconds are left and count again at 1.
    if (!mInfo || (inviteTime.running() && inviteTime.left() > lastGreySecond))
        return;
    const auto invitation = make<Sauna::Msg_C2S_Sauna_Notify_Love>();
    invitation->strTargetRoleID = mInfo->strRoleID;
    Global::SendLuaMsg(HotSpringPanelLogic::protoFileName, 103, invitation);
    Global::SetGreyRecursively(btn_go, true);
    // The seconds aren't shown anywhere, so the callback for each tick is empty and only the end
    // does something.
    inviteTime.start(greySeconds, Callback<int32_t>(),
                     [this] { Global::SetGreyRecursively(btn_go, false); });
}
