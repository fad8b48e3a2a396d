#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "social/player_card/person.h"

namespace FlowerSystem {
struct RecodeInfo;
struct S_C_ReceiveFlowerPanel;
}

// A row with somebody who gave flowers to the player, and when he did.
class FlowerAcceptItemData : public CustomBehavior {
public:
    void SetData(const Ref<FlowerSystem::RecodeInfo>& gift);
    void IconClick();
    void GiveClick();

    Ref<Label> name_lbl, time_lbl, level_lbl;
    Ref<Sprite> iconQuality_spr, icon_spr;

private:
    Person giver;
};

class FlowerAcceptPanelData : public CustomBehavior {
public:
    Ref<Node> noAcceptFlowerbg_go;
    Ref<Label> charm_lbl;  // the player's charm of this week
    Ref<Grid> item_grid;
    Ref<FlowerAcceptItemData> flowerAcceptItem_pref;

protected:
    void onCreate() override;

private:
    void refresh();  // called again whenever somebody has given the player flowers
    void ShowMainUserCharmData();
    void UpdateAcceptRecord(const Ref<FlowerSystem::S_C_ReceiveFlowerPanel>& gifts);
};
