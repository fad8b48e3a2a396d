/*
 * Shows the player's charm of the week and the people who gave him flowers. The charm is read from
 * the local character at once, while the list is requested and arrives later as
 * UPDATE_ACCEPT_RECORD, which fills the rows. A row turns its record into a Person and keeps it
 * for its two buttons.
 */
#include "social/gifts/flower_accept_panel_data.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "messages/FlowerSystem.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "social/gifts/flower_system_logic.h"
#include "ui/kit/show_rows.h"

void FlowerAcceptPanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyCharmChange, &FlowerAcceptPanelData::refresh);
    listen(LogicLibrary::FlowerSystemLogic::UPDATE_ACCEPT_RECORD,
           &FlowerAcceptPanelData::UpdateAcceptRecord);
    // Comes after both listeners are set, so that the list it requests can't arrive before anybody
    // listens.
    refresh();
}

void FlowerAcceptPanelData::refresh()
{
    ShowMainUserCharmData();
    Global::SendLuaMsg("flower", 102, nullptr);
}

void FlowerAcceptPanelData::ShowMainUserCharmData()
{
    charm_lbl->setText(std::to_string(Global::mInterClient->mMainCharacter->mWeekCharm));
}

void FlowerAcceptPanelData::UpdateAcceptRecord(
    const Ref<FlowerSystem::S_C_ReceiveFlowerPanel>& gifts)
{
    // A null message counts as an empty list: the old rows go and the empty notice appears.
    const List<Ref<FlowerSystem::RecodeInfo>> received =
        gifts ? gifts->listReceInfo : List<Ref<FlowerSystem::RecodeInfo>>();
    noAcceptFlowerbg_go->setActive(received.empty());
    showRows(item_grid, flowerAcceptItem_pref, received, &FlowerAcceptItemData::SetData);
}

void FlowerAcceptItemData::SetData(const Ref<FlowerSystem::RecodeInfo>& gift)
{
    giver = {.role = BQUtil::ParseInt64(gift->strRoleId),
             .name = Text(gift->strPlayerName),
             .level = gift->nLevel,
             .portrait = {gift->nHeadId, gift->nHeadBgId, gift->nSex, gift->nJob}};
    // No name label is passed, because the name becomes part of the coloured sentence below.
    showPerson({icon_spr, iconQuality_spr, nullptr, level_lbl}, giver);
    time_lbl->setText(TimeFormatHelper::Second2Display3(gift->nTime));
    name_lbl->setText("[381414FF]" + StringHelper::GetShortName(giver.name) + "[-] [831C1CFF]" +
                      Global::GetTip("F_A_I_D_11376") + "[-] [0264D2FF]" +
                      Text(gift->strFlowerName) + "[-]");
}

void FlowerAcceptItemData::IconClick()
{
    giver.openCard();
}

void FlowerAcceptItemData::GiveClick()
{
    giver.openFlowerGiving();
}
