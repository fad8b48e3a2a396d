#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "items/chosen_piece.h"

struct ChangedItem;
namespace InterMsg {
struct InterItem;
}

// A cell of the guild's depot, or of the player's own items beside it.
class UnionBagItemData : public Component {
public:
    using Item = Ref<InterMsg::InterItem>;
    enum OperateType : int32_t { Deposit, Extract };

    void SetData(OperateType type, const Item& item);  // without an item the cell is empty
    void SetSelectStatus(bool isSelected);

    Ref<Node> icon_tf, select_go;
    OperateType operateType = Deposit;
    Item BagItem;
};

// The depot of the guild (帮会仓库). Members earn points by what they put in, and pay with points
// for what they take out. Officers can destroy items.
class UnionDepotPanelData : public CustomBehavior {
public:
    void SelectUsableItemsClick();
    void OpenEventClick();
    void HelpButtonClick();
    void OpenSettingClick();  // opens the rules for what is destroyed by itself

    void OpenDestroyClick();  // from now on taps mark items
    void DestroyClick();
    void CancelClick();

    Ref<Grid> depot_grid, bag_grid;
    Ref<UnionBagItemData> cell_pref;
    Ref<Label> points_lbl;
    Ref<Node> usable_go;                         // the tick at 只看我能用的
    Ref<Node> openDestroy_btn, openSetting_btn;  // only for officers
    Ref<Node> destroy_go;
    Ref<Sprite> highlight;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    using Item = UnionBagItemData::Item;

    void ShowBagData();
    void ShowDepotData();
    void OnItemSelect(const Ref<UnionBagItemData>& cell);
    void Process_Item_Change(const ChangedItem& change);
    void UpdateDepotMoneyData(int32_t points);
    void showDestroying(bool isOn);
    void forgetWhatIsGone();

    bool isEnterDestroyUI = false;
    std::vector<ChosenPiece> want2Destroy;
    RefreshSlot depotRedraw{this, &UnionDepotPanelData::ShowDepotData};
    RefreshSlot bagRedraw{this, &UnionDepotPanelData::ShowBagData};
};
