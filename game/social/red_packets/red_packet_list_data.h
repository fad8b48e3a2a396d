#pragma once

#include "engine/widgets/list.h"
#include "social/red_packets/red_packet_panel.h"

namespace RedPacket {
struct Msg_S2C_RedPacket_Answer_List;
struct sRedPacketMainInfo;
}

// A packet of the list, and who put it there.
class RedPacketRow : public Component {
public:
    using Packet = Ref<RedPacket::sRedPacketMainInfo>;

    void SetInfo(const Packet& info);
    void Button_Click();

    Ref<Sprite> head_spr, frame_spr;
    Ref<Node> worldFlag;  // in the place of a head, for those that the server gives
    Ref<Label> name_lbl, time_lbl, content_lbl;
    Ref<Sprite> state_spr;

    Callback<Packet> chosen;

private:
    Packet packet;
};

// The red packets of one kind, those first that can still be grabbed.
class RedPacketListData : public RedPacketPanel {
public:
    void Init(const Value& kind) override;  // "1" to "4"; anything else leaves it
    void Expert_Click();
    void SendPacket_Click();
    void Help_Click();

    Ref<Grid> packet_grid;
    Ref<RedPacketRow> mObjBlueprint;
    Ref<Label> TipLabel;         // where there are none
    Ref<Label> Tips1, Tips2;     // the rules of the world's packets, and how many he may grab
    Ref<Node> Button1, Button2;  // experts, and sending: only for a guild
    Ref<Node> help_btn;

protected:
    void onCreate() override;
    void Close() override;

private:
    using PacketList = RedPacket::Msg_S2C_RedPacket_Answer_List;

    void ask();
    void ShowList(const Ref<PacketList>& list);
    void open(const RedPacketRow::Packet& packet);
    bool mayGrabElseTold() const;

    int32_t mType = redPackets::OfGuild;
    Ref<PacketList> mList;
};
