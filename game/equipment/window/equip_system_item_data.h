/*
 * Declares a list row, its logic and the choice they send when the row is clicked. The row has the
 * widgets and the logic has the position with its piece, so code that holds a row asks position()
 * and never stores the piece itself.
 */
#pragma once

#include "equipment/common/equip_pos.h"
#include "equipment/common/item_box.h"
#include "net/changed_item.h"
#include "ui/panels/view_logic.h"

namespace InterMsg {
struct InterItemDef;
}

// A row of the forge's lists. It always shows the piece that is worn at its position now.
class EquipSystemItemData : public BQBaseData {
public:
    void InitPos(int32_t pos);
    void Equip_Click();
    void BG_Click();

    int32_t position() const;
    // Without a second line the name stands in the middle, and an earlier second line is emptied.
    void showName(const Text& name, const Text& secondLine = {});
    void showChosen(bool isChosen);
    ItemBox box() const;

    Ref<Node> star_go;
    Ref<Sprite> EquipQua;
    Ref<TextureWidget> EquipICON;
    Ref<Node> mLevelObj;
    Ref<Label> mLevelLabel;
    Ref<Node> SelectObj, RedPoint, MaxLv;
    Ref<Label> ItemInfo, secondLine_lbl;
    Ref<Sprite> BG;
    // At 0 or 1 the row's red point is also refreshed when the player's money changes.
    int32_t uiType = 0;

protected:
    void onCreate() override;
    void onDestroy() override;
};

// The parameter of "EquipSystem_Select_Equip".
struct EquipChoice {
    Ref<EquipSystemItemData> row;
    Ref<InterMsg::InterItem> item;  // none for an empty slot

    // Unpacks what toMap has packed, so a new field has to be added to both.
    static EquipChoice fromValue(const Value& value);
    ValueMap toMap() const;
    Value toValue() const { return toMap(); }
};

namespace LogicLibrary {

class EquipSystemItemLogic : public ViewLogic<EquipSystemItemData> {
public:
    EquipSystemItemLogic();

    void FRESH_RED_POINT();

    // Stays at none until the row's InitPos message arrives.
    int32_t mPostion = EquipPos::none;
    // Null while the slot is empty. It is replaced when the server reports a change at this
    // position.
    Ref<InterMsg::InterItem> mInterItem;
    Ref<InterMsg::InterItemDef> mInterItemDef;

private:
    void bind() override;
    void InitPos(const ValueMap& request);
    void loadItem();
    void Process_Item_Change(const ChangedItem& change);
    void OnMoneyChange();
    void Equip_Click();
    void BG_Click();
    void OnDestroy();
};

}
