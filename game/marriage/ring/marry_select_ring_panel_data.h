#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "tables/DBVector3.h"

struct ChangedItem;
struct shop_itemDB;

// A ring that can be bought, or chosen if the bag holds it.
class MarrySelectRingItemData : public Component {
public:
    // Of the rings below the one that is worn, none can be bought.
    void SetData(const DBVector3& offer, int32_t worn);
    bool offers(int32_t itemType) const;
    void noteChange();    // of this ring in the bag
    void UpdateStatus();  // by what the bag holds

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

// The rings of marriage, to be bought and chosen: for a proposal, or in the place of the one that
// is worn.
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
