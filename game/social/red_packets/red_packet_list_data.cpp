/*
 * Lists the red packets of one kind and leads to opening them. Init picks the kind and asks for
 * the list, and ShowList takes the answer, builds the rows and gives each its callback. A tap on a
 * row comes back to open, which checks the limits in mList and then has the packet grabbed or its
 * history asked for. When a share is taken or a packet is sent, the list is asked for anew.
 */
#include "social/red_packets/red_packet_list_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/number_in.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "messages/RedPacket.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/open_feature.h"
#include "social/red_packets/red_packet_ctrl_logic.h"
#include "tables/HelpDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using namespace redPackets;

void RedPacketRow::SetInfo(const Packet& info)
{
    packet = info;
    node()->setName(std::to_string(info->nPacketID));
    const int32_t kind = info->nPacketType;
    // OfActivity passes both this test and isEvents below: it gets a player's portrait, but the
    // default text of an event.
    const bool isPlayers = kind == OfGuild || kind == OfActivity;
    head_spr->node()->setActive(isPlayers);
    frame_spr->node()->setActive(isPlayers);
    worldFlag->setActive(!isPlayers);
    if (isPlayers)
        showPerson({head_spr, frame_spr, name_lbl}, playerOf(info->playerInfo));
    else
        name_lbl->setText(Global::GetTip(kind == OfWorld ? "R_P_L_L_11117" : "R_P_L_L_11118"));

    const LocalTime sent = TimeFormatHelper::GetDateTimeFrom1970Ticks(info->nTime);
    time_lbl->setText(fmt::format("{:04}-{:02}-{:02} {:02}:{:02}", sent.year, sent.month, sent.day,
                                  sent.hour, sent.minute));
    const bool isEvents = kind == OfActivity || kind == OfSystem;
    content_lbl->setText(info->strContent.empty()
                             ? Global::GetTip(isEvents ? "R_P_L_L_11119" : "s_10")
                             : Text(info->strContent));
    Global::SetGrey(state_spr, info->nRemainCount < 1 || info->bGet);
}

void RedPacketRow::Button_Click()
{
    chosen(packet);
}

void RedPacketListData::onCreate()
{
    RedPacketPanel::onCreate();
    listen(48, 1, &RedPacketListData::ShowList);
    listen(48, 3, &RedPacketListData::ask);  // a share was taken
    listen(48, 5, &RedPacketListData::ask);  // a packet was sent
    for (const Ref<Node>& later : {Button1, Button2, TipLabel->node()})
        later->setActive(false);
}

void RedPacketListData::Init(const Value& kind)
{
    const int32_t wish = numberIn(kind);
    // A wish outside of 1 to 4 leaves mType alone, which is OfGuild at first. The list is asked
    // for in either case.
    if (wish >= OfGuild && wish <= OfSystem)
        mType = wish;
    help_btn->setActive(mType != OfSystem);
    ask();
}

void RedPacketListData::ask()
{
    // The request reads mType when it runs, not when it is set up, so a later run asks for the
    // kind chosen by then.
    requestEachDay(this, [this] { Global::SendLuaMsg("red_packet", 100, std::to_string(mType)); });
}

// A list of another kind was asked for before the panel was opened anew, so it isn't shown.
void RedPacketListData::ShowList(const Ref<PacketList>& list)
{
    constexpr int32_t worldRules = 81;
    if (list->nPacketType != mType)
        return;
    mList = list;
    // Both texts stay empty for the other kinds, which clears what the world's list may have left
    // in the labels.
    Text rules, grabsLeft;
    if (mType == OfWorld) {
        if (const Ref<HelpDB> help = JsonDB::Get_HelpDB(worldRules))
            rules = replaceAll(help->_content, "#", "\n");
        grabsLeft = Global::GetTip("R_P_L_L_11114", list->nLeftTime);
        if (Global::mInterClient->mMainCharacter->mVip == 0)
            grabsLeft += Global::GetTip("R_P_L_L_11115");
    }
    Tips1->setText(rules);
    Tips2->setText(grabsLeft);
    Button1->setActive(mType == OfGuild);
    Button2->setActive(mType == OfGuild);

    const auto packets = list->packetList.clone();
    packets.sort([](const auto& a, const auto& b) {
        const auto order = [](const RedPacket::sRedPacketMainInfo& packet) {
            // false sorts before true, so empty packets go last, and taken ones come just before
            // them. With equal flags the newest comes first, because the time is negated, in 64
            // bits so that a 32-bit value can't overflow. An open packet sent at 100 precedes a
            // taken one from 200, and an empty one from 300 ends the list.
            return std::tuple(packet.nRemainCount < 1, packet.bGet, -int64_t(packet.nTime));
        };
        return order(*a) < order(*b);
    });
    TipLabel->setText(Global::GetTip("R_P_L_L_11116"));
    TipLabel->node()->setActive(packets.empty());
    showRows(packet_grid, mObjBlueprint, packets,
             [this](RedPacketRow& row, const RedPacketRow::Packet& packet) {
                 row.SetInfo(packet);
                 row.chosen = {this, &RedPacketListData::open};
             });
}

// Opens a packet. If the player has had his share, or the packet is empty, he can still read who
// got what.
void RedPacketListData::open(const RedPacketRow::Packet& packet)
{
    Global::OpenCloseSound();
    if (!mayGrabElseTold())
        return;
    if (!packet->bGet && packet->nRemainCount > 0)
        return MsgDispatch::SendMsg("RedPacketCtrl_Show_Packet", packet, true);
    Global::Alert(packet->bGet ? "R_P_L_L_11124" : "R_P_L_L_11125", true);
    ModelManager::Get<LogicLibrary::RedPacketCtrlLogic>()->AskHistory(packet->nPacketID);
}

bool RedPacketListData::mayGrabElseTold() const
{
    const InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    // A needed level of 0 means no limit. The text is put together here, so Alert gets false,
    // while the calls that pass a tip's key give true.
    if (mList->nNeedLevel && hero.mLevel < mList->nNeedLevel) {
        Global::Alert(std::to_string(mList->nNeedLevel) + Global::GetTip("R_P_L_L_11121"), false);
        return false;
    }
    // Without this field there is no limit, so an absent value must not be read as no grabs left.
    if (mList->nLeftTimeSpecified() && mList->nLeftTime < 1) {
        const bool wantsVip = mType == OfWorld && hero.mVip < 1;
        Global::Alert(wantsVip ? "R_P_L_L_11123" : "R_P_L_L_11122", true);
        return false;
    }
    return true;
}

void RedPacketListData::Expert_Click()
{
    Global::OpenCloseSound();
    openFeaturePanel("redpacketexpert");
}

void RedPacketListData::SendPacket_Click()
{
    Global::OpenCloseSound();
    openFeaturePanel("sendredpacket", mType);
}

void RedPacketListData::Help_Click()
{
    constexpr int32_t help[] = {69, 80, 138};
    Global::OpenCloseSound();
    // Kinds start at 1, so OfActivity opens help[2], which is 138. OfSystem has no entry and would
    // read past the end.
    if (mType <= std::ssize(help))
        Global::ShowHelp(help[mType - 1]);
}

void RedPacketListData::Close()
{
    UIManager::Close("redpacketpanel");
}
