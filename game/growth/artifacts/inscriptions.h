#pragma once

#include "core/custom_behavior.h"
#include "tables/DBVector2.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
namespace InterMsg {
struct InterItem;
}
namespace Shenqi {
struct InscriptionPosStruce;
struct InscriptionStruct;
}
struct itemdefDB;

// Words of power in the slots of worn god soldiers. A slot takes one sort of inscription, and opens
// when its god soldier has been strengthened far enough.
namespace inscriptions {

struct Slot {
    int32_t number = 0, neededLevel = 0, sort = 0;  // the sort is an item sub type
};
List<Slot> slotsAt(int32_t equipPos);
Ref<Shenqi::InscriptionPosStruce> openSlot(int32_t equipPos, int32_t number);  // none if locked

List<Ref<InterMsg::InterItem>> inBag(int32_t sort);  // the highest phase first
int32_t phaseOf(int32_t inscription);                // 0 for an empty slot
// Returns whether the bag holds enough of an inscription to fuse them into the next one.
// `setAlready` counts those that are in a slot, since they are used too.
bool canFuse(int32_t inscription, int32_t setAlready = 0);
int32_t lowestOf(int32_t sort);  // the one to get first if the player has none
Text attributesOf(int32_t inscription);
bool canImprove(int32_t equipPos);  // any slot there can get a better inscription

}

// One slot of the chosen god soldier.
class InscriptionPosItemData : public BQBaseData {
public:
    void show(int32_t equipPos, const inscriptions::Slot& slot);
    void BgClick();
    void BetterClick();  // sets the best one of the bag, or raises the one in the slot

    int32_t GetInsPos() const;
    int32_t GetSubType() const;
    int32_t inscription() const { return set_; }  // 0 for none

    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, attr_lbl;
    Ref<Node> better_btn, lock_go, add_go;
    Callback<int32_t> choose;  // gets the slot's number

private:
    void showPicture(int32_t inscription, bool isSet);

    inscriptions::Slot slot_;
    int32_t equipPos_ = 0, set_ = 0, better_ = 0;
    bool isOpen_ = false, canRise_ = false;
};

// An inscription of the bag, or one that the player should get.
class InscriptionItemData : public BQBaseData {
public:
    void InitItemData(const Ref<InterMsg::InterItem>& item,
                      const Ref<InscriptionPosItemData>& slot);
    void ShowQuickGetItem(int32_t inscription);
    void ItemClick();
    // For scripts: removes the row's background if it shows this inscription.
    void ChangeSelect(int32_t inscription);

    Ref<Sprite> bg_spr;
    Ref<Node> itemParent_tf, add_go, betterTips_go, redPoint_spr;
    Ref<Label> name_lbl, attr_lbl;
    Callback<int32_t> choose;

private:
    void SetItemData(int32_t inscription);

    int32_t held_ = 0;
};
