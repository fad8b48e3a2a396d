#pragma once

#include "core/time/answer_slot.h"
#include "engine/widgets/controls.h"
#include "social/red_packets/red_packet_panel.h"

namespace RedPacket {
struct Msg_S2C_RedPacket_Add_Result;
}

// The panel where the player puts diamonds into a red packet. He chooses the number of shares, the
// total and the greeting.
class SendRedPacketData : public RedPacketPanel {
public:
    void Init(const Value& kind) override;  // 1 for the guild, 3 for an activity
    void Jia_Click();                       // adds a share
    void Jian_Click();
    void Num_Click();
    void totalMoney_Click();
    void InputChange();
    void Send_Click();
    void ChongZhi_Click();
    void Help_Click();

    Ref<Label> packNum, totalMoney, mDiamond;
    Ref<Node> DiamondSprite;
    Ref<TextInput> packDesp;
    Ref<Sprite> jia, jian;

protected:
    void onCreate() override;
    void Close() override;

private:
    enum class Entry { None, Shares, Total };

    int32_t mostShares() const;
    void changeShares(int32_t count);
    void changeTotal(int32_t diamonds);
    void show();
    void openKeypad(Entry entry, int32_t value, int32_t most, const Ref<Label>& field);
    void keypadOpens();
    void typed(int32_t number);
    void takeResult(const Ref<RedPacket::Msg_S2C_RedPacket_Add_Result>& result);

    int32_t mType = 0, shares = 0, total = 0;
    Entry opening = Entry::None, typing = Entry::None;
    DeedSlot sending;
    bool hasSent = false;
};
