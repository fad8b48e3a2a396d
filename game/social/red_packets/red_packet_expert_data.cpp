/*
 * Shows one row for each of three categories with its best player. onStart makes the rows, sets
 * them vacant and only then asks for the ranking, so they look right until FreshData fills in the
 * answer.
 */
#include "social/red_packets/red_packet_expert_data.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "messages/RedPacket.h"
#include "net/inter_client.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void RedPacketPlace::SetInfo(const RedPacket::sRedPacketRankInfo& place)
{
    const Person holder = playerOf(place.playerInfo);
    // playerOf gives an empty name if the message holds no player, and the row is then shown as
    // vacant.
    if (holder.name.empty())
        return SetVacant();
    TipLabel->node()->setActive(false);
    money_go->setActive(true);
    showPerson({head_spr, frame_spr, name_lbl}, holder);
    num_lbl->setText(StringHelper::GetShortNum(place.nValue));
}

void RedPacketPlace::SetVacant()
{
    TipLabel->setText(Global::GetTip("r_2"));
    TipLabel->node()->setActive(true);
    money_go->setActive(false);
    for (const Ref<Sprite>& picture : {head_spr, frame_spr})
        picture->setSpriteName("null");
    for (const Ref<Label>& words : {name_lbl, num_lbl})
        words->setText("");
}

void RedPacketExpertData::onCreate()
{
    RedPacketPanel::onCreate();
    listen(48, 2, &RedPacketExpertData::FreshData);
}

void RedPacketExpertData::onStart()
{
    constexpr int32_t categories = 3;
    places = showRows(place_grid, place_pref, categories);
    for (const Ref<RedPacketPlace>& place : places)
        place->SetVacant();
    // Unlike the request for the list, this one needs its text wrapped as a message.
    Global::mInterClient->ByteLuaMsg("red_packet", 101, ModelSerializer().write(Value("1")));
}

void RedPacketExpertData::FreshData(
    const Ref<RedPacket::Msg_S2C_RedPacket_Answer_Rank_Info>& ranking)
{
    // Categories count from 1 and rows from 0, so type 3 fills places[2]. Other types are skipped,
    // and a row that the answer doesn't mention keeps what it shows. Before onStart the list is
    // empty, so nothing matches.
    for (const Ref<RedPacket::sRedPacketRankInfo>& best : ranking->rankList)
        if (best->nType >= 1 && best->nType <= places.size())
            places[best->nType - 1]->SetInfo(*best);
}

void RedPacketExpertData::Close()
{
    UIManager::Close("redpacketexpert");
}
