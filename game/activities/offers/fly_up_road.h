#pragma once

#include "core/custom_behavior.h"
#include "economy/payment/paid_offer.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/effect_slot.h"

class UI3DModel;
namespace Misc {
struct s_c_flyUpRoad_data;
}
namespace engine {
class Grid;
class ScrollView;
class Sprite;
}

// The offer 飞升之路: the player buys it, fulfils its tasks, and claims its rewards. The panel can
// be opened as long as the offer's button is on the main screen.
class FlyUpRoadPanelData : public CustomBehavior {
public:
    void RechargeClick();
    void GotoBossClick();
    void ClostClick();

    Ref<Sprite> effect_spr, model_spr;
    Ref<Label> recharge_lbl, gotoBoss_lbl, taskDesp_lbl;
    Ref<Node> recharge_btn;
    Ref<ScrollView> reward_sv, attrItem_sv;
    Ref<Grid> reward_grid, attrItem_grid;
    Ref<AttributeRow> attrLine_pref;

protected:
    void onCreate() override;

private:
    enum State { ToBuy, ToClaim };

    void Ask();
    void LoadDBData();
    void showModel();
    void RefreshPanel(const Ref<Misc::s_c_flyUpRoad_data>& data);

    Ref<Misc::s_c_flyUpRoad_data> panelData;
    Ref<UI3DModel> ui3DModel;
    PaidOffer road{this, &FlyUpRoadPanelData::Ask};
    DeedSlot claiming;
    EffectSlot glow{this};
};
