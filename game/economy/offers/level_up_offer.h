#pragma once

#include "core/custom_behavior.h"
#include "economy/payment/paid_offer.h"
#include "ui/kit/effect_slot.h"

namespace Misc {
struct s_c_directLevelup_data;
}
namespace engine {
class Grid;
class ScrollView;
class Sprite;
}

// The panel of a package that lifts the player by some levels. It can be bought while its button is
// on the main screen.
class ZSBJPanelData : public CustomBehavior {
public:
    void GetRewardClick();
    void CloseClick();

    Ref<Sprite> effect_spr;
    Ref<ScrollView> rewardItem_sv;
    Ref<Grid> rewardItem_grid;
    Ref<Node> getReward_btn;
    Ref<Label> getReward_lbl;

protected:
    void onCreate() override;

private:
    enum State { ToBuy, ToClaim };

    void Ask();
    void takeState(const Ref<Misc::s_c_directLevelup_data>& data);

    Ref<Misc::s_c_directLevelup_data> panelData;
    PaidOffer package{this, &ZSBJPanelData::Ask};
    DeedSlot claiming;
    EffectSlot rays{this};
};
