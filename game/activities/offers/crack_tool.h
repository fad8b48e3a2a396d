#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

struct CrackToolDB;
struct ChangedItem;
namespace CrackTool {
struct S_C_OpenPanel;
}
namespace engine {
class Grid;
class Label;
class ScrollView;
}

// A reward, with the button that claims it.
class CrackToolItemData : public Component {
public:
    void InitData(const Ref<CrackToolDB>& row);
    void AddClick();

    Ref<Label> name_lbl, num_lbl;
    Callback<int32_t> claimed;  // hears the row's id

private:
    Ref<CrackToolDB> ctDB;
};

// The panel 百宝工具. A reward costs some of the player's uses (可用次数), and he gets more uses
// for an item.
class CrackToolPanelData : public CustomBehavior {
public:
    void AddTimesClick();
    void CloseClick();

    Ref<Node> item_tf;
    Ref<Label> itemNum_lbl, times_lbl;
    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
    Ref<CrackToolItemData> CrackToolItem_pref;

protected:
    void onCreate() override;

private:
    static constexpr int32_t addItemId = 1003;

    void LoadItem();
    void ShowPanel(const Ref<CrackTool::S_C_OpenPanel>& state);
    void NotifyItemChange();
    void claim(int32_t id);

    DeedSlot asking;
};
