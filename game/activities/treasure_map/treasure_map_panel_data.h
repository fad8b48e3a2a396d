#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/ring_light.h"

namespace DigSystem {
struct Msg_S2C_DigSystem_Notify_Lottery;
struct sAwardInfo;
}

class TreasureMapItemData : public Component {
public:
    void Init(int32_t typeId, int32_t num);

    Ref<Node> item_tf;
    Ref<Label> item_name;
};

// The panel 掘宝, which opens where the hero digs for a treasure. A light runs over the possible
// prizes and stops on the one that he gets. Then he goes on to the next place, as long as he has
// maps.
class TreasureMapPanelData : public CustomBehavior {
public:
    void SureClick();
    void CloseClick();

    Ref<Label> countTime_lbl;
    Ref<Grid> itemGrid_grid;
    Ref<TreasureMapItemData> treasureMapItem_pref;
    Ref<Node> selected_tf, sure_btn;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void DigTreasureMap();
    void UpdateAwardInfo(const Ref<DigSystem::Msg_S2C_DigSystem_Notify_Lottery>& prizes);
    void offerNext();
    void ShowGetItemChatMessage();

    Ref<DigSystem::sAwardInfo> won;  // the prize, until the chat has told of it
    bool canSure = false;            // true once the light has stopped
    RingLight light{this, {.fast = 0.05}};
    CountdownSlot untilNext{this, CountdownSlot::KeepsLastSecond};
};
