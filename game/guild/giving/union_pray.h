#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

namespace GuildBless {
struct Msg_S2C_GuildBlessInfo;
}

// The panel 帮会祈福, on which members pray for presents. One prayer is free again after a while,
// the other one costs diamonds.
class UnionPrayData : public CustomBehavior {
public:
    void GoldPrayClick();
    void DiamondPrayClick();
    void Close();

    Ref<Grid> award_grid;
    Ref<Label> goldWords_lbl;     // what the first prayer is called
    Ref<Label> goldLeftTime_lbl;  // the time until the next free one
    Ref<Node> goldPrayRedPoint_go;
    Ref<Label> needDiamond_lbl, diamondLeftTime_lbl;
    Ref<Sprite> effect_spr;

protected:
    void onCreate() override;

private:
    void FreshDiamond();
    void SetDate(const Ref<GuildBless::Msg_S2C_GuildBlessInfo>& state);
    void becomeReady();
    void SendPrayMsg(int32_t type);

    int32_t needDiamond = 0;
    DeedSlot praying;
    CountdownSlot timeLeft{this};
    EffectSlot mist{this};
};
