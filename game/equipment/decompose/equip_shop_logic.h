#pragma once

#include "core/helpers/small_records.h"
#include "core/time/answer_slot.h"
#include "equipment/decompose/equip_shop_data.h"
#include "items/cells/held/swipe.h"
#include "items/chosen_piece.h"
#include "net/changed_item.h"
#include "ui/dialog/tip_param.h"

struct shop_itemDB;

namespace LogicLibrary {

// A position of the bag that is chosen for decomposing.
struct BrokenItemInfo : Object {
    ChosenPiece piece;
    Map<int32_t, int64_t> mTypeID_num_dic;  // the materials that it yields, and their counts
};

// Keeps the thresholds of decomposing and recycling, and what is chosen on the page beside the bag.
class EquipShopLogic : public ViewLogic<EquipShopData> {
public:
    using Settings = Map<int32_t, Ref<setInfo>>;

    // equip_shop_settings.cpp: the settings. Those of recycling are kept on the device, the others
    // by the server.
    static constexpr int32_t decomposing = 0, recycling = 1;
    // The key of the switch. If its value is 1, the server destroys what the thresholds choose.
    static constexpr int32_t automaticKey = 1;
    static constexpr int32_t usualQuality = 3;  // stands for a quality that isn't set
    // Tells whether the settings of decomposing or of recycling are in force.
    static inline int32_t mType = decomposing;

    static void Reset();
    // Returns a setting of decomposing or of recycling, as mType says.
    static Ref<setInfo> GetClientBrokenSetting(int32_t key);
    static void SetClientBrokenSetting(int32_t key, const Ref<setInfo>& setting);
    static Ref<setInfo> GetclientRecycleSetting(int32_t key);
    static void SetClientRecycleSetting(int32_t key, const Ref<setInfo>& setting);
    static int32_t threshold(EquipShopCategory category);
    static Ref<setInfo> settingOf(EquipShopCategory category, int32_t value);
    // Returns the settings that change when the player chooses a value. A phase also brings a
    // quality and a number of stars if these aren't set.
    static List<Ref<setInfo>> settingsFor(EquipShopCategory category, int32_t value);

    void RequestBrokenSetting();
    void OnReceiveBrokenSetting(const List<Ref<setInfo>>& settings);
    void RefreshAutoBreakDown();

    // equip_shop_logic.cpp: the page.
    EquipShopLogic();
    void Show_Shop();
    void Decompose();
    void Buy_Click();
    void Close_Shop();
    void HideShop();
    void OnDestroy();
    void ChangeButton();
    void Set_Click();
    void PageUp();
    void PageDown();
    void DragStart();
    void DragEnd();

    // equip_shop_choice.cpp: the chosen items.
    void CheckAllItem();
    void Add_DecomposeItem(int32_t position);
    void Remove_DecomposeItem(int32_t position);
    void CreatItem(int32_t position);
    void DestroyItem(int32_t position);
    void Reposition();  // shows the yield
    void Process_Item_Change(const ChangedItem& change);
    void Sort_Item_Begin(int32_t kind);
    void Sort_Item_End(int32_t kind);
    void DecomposeAll_Click();
    static bool IsShowDecomposeLimit(const Ref<InterMsg::InterItem>& item);
    void SendDecomposeMsg();

    Map<int32_t, Ref<BrokenItemInfo>> allCanBreakItems;  // the chosen items, by position
    bool inSorting = false;
    int32_t mShowType = 1;  // 1 decomposing, 0 goods
    int32_t mPage = 0, mTotalPage = 5;
    float PageDistance = 560;
    List<Ref<shop_itemDB>> mGoodDate;

private:
    void bind() override;
    static void makeTables();
    void CheckJson();
    void turnTo(int32_t page, float seconds);
    void choose(int32_t position, bool isChosen);
    void chooseByThresholds(int32_t position);
    void keepChoices(const List<int32_t>& positions);
    List<Ref<InterMsg::InterItem>> toDecompose() const;
    std::optional<Question> lossOfValuables() const;

    static inline Settings clientBrokenSetting, clientRecycleSetting;
    // Whether the server has told its settings. If the page sent its own ones before that, it would
    // overwrite those of the server.
    static inline bool hasServersSettings = false;

    Map<int32_t, ChosenPiece> spared;  // the items of the bag that aren't chosen, by position
    DeedSlot working;
    Swipe swipe;
};

}
