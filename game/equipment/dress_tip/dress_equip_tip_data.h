#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "net/changed_item.h"

namespace InterMsg {
struct InterItem;
struct InterItemDef;
}
class RoleEquipData;

// Watches what comes into the bag, and offers one thing at a time on the main screen: to wear a
// better piece, to use an item, or to sell it. A beginner's better pieces are worn unasked.
class DressEquipTipData : public BQBaseData {
public:
    using Item = Ref<InterMsg::InterItem>;
    using Definition = Ref<InterMsg::InterItemDef>;
    enum Closing { CountDownOver = 0, ByTheButton = 1, WithoutUse = 2 };

    // dress_equip_tip_data.cpp: the prompt.
    void Item_Click();
    void Button_Click();
    void Close_Click();
    void HideObj(int32_t msgtype, bool playanim);
    void TrySendUseMsg(const Item& item);
    bool CouldUse(const Definition& def) const;
    // Whether the worn piece has improvements to hand on to the new one.
    static bool CheckIfBetterEquip(const Item& equipinrole, const Item& newItem);

    // offers.cpp: what is offered, and in which order.
    void LEVELUP(const Value& param);  // with a value, all offers begin anew
    void CheckNeedAdd(const Item& item, bool forceadd, bool is_item_get);
    void AddDic(const Item& item, bool better_equip);
    // Notes the power of the item at a position, or of all items for EquipPos::none.
    void SetMaxPowerDic(int32_t pos);
    void SetMaxPower(int32_t slot, const Definition& def, const Item& item);
    int64_t GetMaxPower(int32_t slot) const;
    // Returns whether a piece of the same type that is as good waits already.
    bool isOutdoneInQueue(const Item& piece) const;
    bool isShowing(const Item& item) const;
    static bool UseTypeLimit(const Definition& def);
    static bool JobLimit(const Definition& def);
    Routine DelayCheckItem();
    void debug();

    Ref<Node> mObj, item, TipArrow, NumObj;
    Ref<Label> BGLabel, NumLabel, mName, ButtonFont;

    int32_t MsgType = CountDownOver;
    int32_t ShowingTime = 0;  // seconds left, or 0 without a countdown
    int32_t maxShowTime = 10;
    bool inSorting = false;
    bool showUpAuction = false;
    // The items here are copies, because the record of a position is used again when another item
    // comes to lie there.
    Item CurShowItem;
    List<Item> ItemList;
    List<int32_t> betterEquipPosList;
    // The types that are offered once in a login, and were offered in this one.
    List<int32_t> BenCiDengLuTiShiGuoDeWuPin;
    Map<int32_t, int64_t> EquipPower;  // the best power that is known for a worn position

    // auto_dress.cpp: the slots into which a beginner sees his new pieces drop.
    void RefreshEquipMsg(int32_t pos);  // 0 for all cells
    void AutoUseHideObj(bool playanim);

    Ref<Node> autoUseObj, changeTrans;
    Ref<Grid> equipGrid;
    Ref<RoleEquipData> roleEquipItem;

    List<Item> autoItemList;  // pieces that the server was asked to put on, the oldest first
    List<int32_t> quene;      // worn positions whose change is still to be shown
    bool canShowAutoUse = true, canShowNextItem = true;
    Vec3 baseTransPos, targetTransPos;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;

private:
    void startUp();
    void SetUpAuctionState();
    void BackLogin();
    void endOffers();
    void hideAtOnce();
    void tick();
    void ShowObj();
    void showOffer(const Definition& def);
    void SetButton();
    void ScaleDown();
    void ClearItem();
    void use(const Item& held, const Definition& def);

    // Returns the record of a queued item, or none if its type has left the position.
    static Item stillHeld(const Item& queued);
    bool isBetter(const Item& item) const;
    void Process_Item_Change(const ChangedItem& change);
    void processWindowid(int32_t window);
    void Sort_Item_Begin(int32_t kind);
    void Sort_Item_End(int32_t kind);
    void dropWhatHasLeft(int32_t position);
    void dropWhatIsOutdone(int32_t slot);
    bool beatsTheWornOne(const Item& piece, const Definition& def) const;
    bool takesPlaceInQueue(const Item& item, const Definition& def);
    void wearUnasked(const Item& piece);

    void InitAutoUsePos();
    void InitEquipItem();
    void OnWornChange(const ChangedItem& change);
    void showNextChange();
    void ShowChangItem(int32_t pos);
    void AutoUseItemScaleDown(int32_t pos);
    void AutoUsePlayTweenScale(bool up);
    void AutoUseScaleDown();

    int32_t levelSeen = 0;  // the hero's level when the whole bag was looked through last
    float time = 0;
    Map<int32_t, Ref<RoleEquipData>> wornCells;  // by position
    Ref<RoleEquipData> changeItemData;           // the cell that drops into its slot
    RoutineSlot shaking{this}, areaClosing{this};
    RefreshSlot auctionWait{this, &DressEquipTipData::SetUpAuctionState};
};
