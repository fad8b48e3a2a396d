#pragma once

#include "engine/widgets/list.h"
#include "social/red_packets/red_packet_panel.h"

namespace RedPacket {
struct Msg_S2C_RedPacket_Answer_List;
struct sRedPacketMainInfo;
}

// A row of the list, with a red packet and who gave it.
class RedPacketRow : public Component {
public:
    using Packet = Ref<RedPacket::sRedPacketMainInfo>;

    void SetInfo(const Packet& info);
    void Button_Click();

    Ref<Sprite> head_spr, frame_spr;
    // Shown in the place of a portrait if the server gives the packet.
    Ref<Node> worldFlag;
    Ref<Label> name_lbl, time_lbl, content_lbl;
    Ref<Sprite> state_spr;

    Callback<Packet> chosen;

private:
    Packet packet;
};

// Lists the red packets of one kind. Those that the player can still grab come first.
class RedPacketListData : public RedPacketPanel {
public:
    // The parameter is a redPackets::Kind, as a number or a text. With anything else the kind
    // stays.
    void Init(const Value& kind) override;
    void Expert_Click();
    void SendPacket_Click();
    void Help_Click();

    Ref<Grid> packet_grid;
    Ref<RedPacketRow> mObjBlueprint;
    Ref<Label> TipLabel;  // shown if there are no packets
    // The rules of the world's packets, and how many the player may still grab.
    Ref<Label> Tips1, Tips2;
    Ref<Node> Button1, Button2;  // to the ranking and to sending; only for the guild's packets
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
