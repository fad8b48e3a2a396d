#pragma once

#include "engine/widgets/list.h"
#include "social/red_packets/red_packet_panel.h"

namespace RedPacket {
struct Msg_S2C_RedPacket_Answer_Rank_Info;
struct sRedPacketRankInfo;
}

// The best player of a category, or a vacant place.
class RedPacketPlace : public Component {
public:
    void SetInfo(const RedPacket::sRedPacketRankInfo& place);
    void SetVacant();

    Ref<Sprite> head_spr, frame_spr;
    Ref<Label> name_lbl, num_lbl;
    Ref<Node> money_go;
    Ref<Label> TipLabel;
};

// The most generous and the luckiest with red packets: one player for each category.
class RedPacketExpertData : public RedPacketPanel {
public:
    Ref<Grid> place_grid;
    Ref<RedPacketPlace> place_pref;

protected:
    void onCreate() override;
    void onStart() override;
    void Close() override;

private:
    void FreshData(const Ref<RedPacket::Msg_S2C_RedPacket_Answer_Rank_Info>& ranking);

    List<Ref<RedPacketPlace>> places;  // by category, from the first
};
