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

// A share of a packet, and who got it.
class RedPacketShare : public Component {
public:
    void SetInfo(const Ref<RedPacket::sRedPacketSubInfo>& share);

    Ref<Sprite> head_spr, frame_spr;
    Ref<Label> name_lbl, money_lbl;
};

// What the player has won from a red packet, and who else got something. The reward of a mine comes
// in the same envelope. It is made at the start, and stays hidden until there is something to show.
class RedPacketCtrlData : public RedPacketPanel {
public:
    void Check_Click();

    // Scripts can hand him a packet that is still closed: they set `info` and show that page.
    enum Page { Closed, Unopened, Outcome, Shares };
    void ShowUI(int32_t page);
    void Open_Click();
    Ref<RedPacket::sRedPacketMainInfo> info;
    Ref<Node> Effect1;  // the closed packet

    Ref<Node> mObj;  // all that is ever seen

    Ref<Node> AnimObj;  // what was won
    Ref<Label> GetDiamond;
    Ref<Sprite> GetDiamondIcon;
    Ref<Node> check_btn;
    Ref<Node> ChaiObj;  // only for a mine: a tip and its own button
    Ref<Label> mTipsLab, mButtonLab;

    Ref<Node> KanObj;  // who got what
    Ref<Label> NameLabel, NumLabel;
    Ref<Node> descLabGo;  // where the name isn't followed by what the player did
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

    void RedPacketAnswerGet(const Ref<Won>& outcome);
    void RedPacketAnswerHistory(const Ref<History>& history);
    void ShowSlaveMineReward(const ValueMap& reward);

    void showWon(const Text& amount, const Text& currency);
    void showPage(const Ref<Node>& page);
    void popUp(const Ref<Node>& page);

    int32_t packet = 0;              // whose outcome is shown
    Callback<> mSlaveMineBtnAction;  // while the reward of a mine is shown
};
