#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/list.h"
#include "marriage/singles/single_item_data.h"

namespace GameActivity2 {
struct S_C_WantFindMatePanel;
}
namespace engine {
class ScrollView;
}

// Offers single players to each other, for as long as the activity runs.
class SinglePopUpPanelData : public CustomBehavior {
public:
    void GouKuangClick();  // shows only the opposite sex, or everybody
    void PublishClick();
    void CloseClick();

    Ref<Label> tip1_lbl, timer_lbl;
    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
    Ref<SingleItemData> singleItem;
    Ref<Node> gou_spr;  // the tick
    Ref<Node> nobody_go;

protected:
    void onCreate() override;

private:
    void SengLuaMsg(bool onlyOppositeSex);
    void ShowOffer(const Ref<GameActivity2::S_C_WantFindMatePanel>& offer);
    void showFriendships();
    void EndEdit(bool isConfirmed, const Text& manifesto);

    CountdownSlot timeLeft{this};
};
