#pragma once

#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "social/red_packets/red_packet_panel.h"

namespace RedPacket {
struct Msg_S2C_RedPacket_Answer_Get;
struct Msg_S2C_RedPacket_Answer_History;
struct sRedPacketMainInfo;
struct sRedPacketSubInfo;
}

// A row with a player and his share of a red packet.
class RedPacketShare : public Component {
public:
    void SetInfo(const Ref<RedPacket::sRedPacketSubInfo>& share);

    Ref<Sprite> head_spr, frame_spr;
    Ref<Label> name_lbl, money_lbl;
};

// Shows what the player has won from a red packet, and who else got something. It also shows the
// reward of a pet mine. It is made at the start, and stays hidden until there is something to show.
class RedPacketCtrlData : public RedPacketPanel {
public:
    void Check_Click();

    // Scripts can show the player a packet that is still closed. They set `info` and show the page
    // Unopened.
    enum Page { Closed, Unopened, Outcome, Shares };
    void ShowUI(int32_t page);
    void Open_Click();
    Ref<RedPacket::sRedPacketMainInfo> info;
    Ref<Node> Effect1;  // the page Unopened

    Ref<Node> mObj;  // holds all pages, and is hidden while the panel has nothing to show

    Ref<Node> AnimObj;  // the page Outcome: what the player has won
    Ref<Label> GetDiamond;
    Ref<Sprite> GetDiamondIcon;
    Ref<Node> check_btn;
    Ref<Node> ChaiObj;  // a tip and a button, only for the reward of a mine
    Ref<Label> mTipsLab, mButtonLab;

    Ref<Node> KanObj;  // the page Shares: who got what
    Ref<Label> NameLabel, NumLabel;
    // The words "你抢到了". They are hidden if the sender is unknown, because NameLabel then says
    // so.
    Ref<Node> descLabGo;
    Ref<ScrollView> mDragPanel;
    Ref<Grid> share_grid;
    Ref<RedPacketShare> mObjBlueprint;

protected:
    void onCreate() override;
    void onDestroy() override;
    void Close() override;

private:
    using Won = RedPacket::Msg_S2C_RedPacket_Answer_Get;
    using History = RedPacket::Msg_S2C_RedPacket_Answer_History;

    void Show_Packet(const Ref<RedPacket::sRedPacketMainInfo>& packet);  // asks for a share
    void RedPacketAnswerGet(const Ref<Won>& outcome);
    void RedPacketAnswerHistory(const Ref<History>& history);
    void ShowSlaveMineReward(const ValueMap& reward);

    void showWon(const Text& amount, const Text& currency);
    void showPage(const Ref<Node>& page);
    void popUp(const Ref<Node>& page);

    int32_t packet = 0;              // the packet whose outcome is shown, or 0
    Callback<> mSlaveMineBtnAction;  // set while the reward of a mine is shown
};
