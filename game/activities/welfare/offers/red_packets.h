#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace SevenDayPacket {
struct ButtonState;
struct PanelInfo;
}
namespace engine {
class Label;
}

// The red packet of one day, and the diamonds in it.
class SevenDayPacketItem : public CustomBehavior {
public:
    void SetInfo(int32_t diamonds, int32_t place);  // diamonds: below 0 for a missed day

    Ref<Label> day, num;
};

// The panel 七天红包: seven days, each with a red packet. After them the player takes what the
// packets have gathered.
class HongBaoData : public CustomBehavior {
public:
    void Go_BtnClick();
    void WenhaoClick();
    void CloseClick();

    Ref<SevenDayPacketItem> itemsBlueprint;
    Ref<Node> itemParent_tf, total_go, go_Btn_btn;
    Ref<Label> savenum_lbl, leijinum_lbl, Btn_Label;

protected:
    void onCreate() override;

private:
    enum ButtonState : int32_t { None, GoAndEarn, Claim };

    void Show(const Ref<SevenDayPacket::PanelInfo>& info);
    void FreshButton(const std::optional<Ref<SevenDayPacket::ButtonState>>& state);
    void closeIfOver();

    int32_t btState = None;
    DeedSlot claim;
};
