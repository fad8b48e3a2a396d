#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

struct ChangedItem;
struct shop_itemDB;

// A ring that can be bought, or chosen if the bag holds it.
class MarrySelectRingItemData : public Component {
public:
    // Rings below the one that the player wears can't be bought.
    void SetData(int32_t ring, int32_t currency, int32_t price, int32_t worn);
    bool offers(int32_t itemType) const;
    void noteChange();    // called when the bag holds more or fewer of this ring
    void UpdateStatus();  // shows the buttons by what the bag holds

    void SelectClick();
    void BuyClick();

    Ref<Node> isUsed_go, item_tf, select_btn, buy_btn;
    Ref<Label> ownNum_lbl, name_lbl, moneyNum_lbl;
    Ref<Sprite> moneyIcon_spr;

private:
    void buy();

    int32_t itemID = 0, moneyID = 0, moneyNum = 0, curRingId = 0;
    DeedSlot buying;
};

// The list of marriage rings. The player buys and chooses one for a proposal, or to replace the
// ring that he wears.
class MarrySelectRingPanelData : public CustomBehavior {
public:
    void CloseClick();

    Ref<Grid> item_grid;
    Ref<MarrySelectRingItemData> marrySelectRingItem_pref;
    Ref<Label> timer;  // today's date

protected:
    void onCreate() override;
    void onStart() override;

private:
    void GetRingID(int32_t worn);
    void Process_Item_Change(const ChangedItem& change);
};
