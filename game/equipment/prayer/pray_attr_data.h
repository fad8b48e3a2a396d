#pragma once

#include "equipment/prayer/pray_line.h"
#include "ui/kit/effect_slot.h"
#include "ui/panels/view_logic.h"

struct ChangedItem;
struct EquipChoice;
struct WindowReply;

enum class PropertyType { None, Normal, NormalMaxLevel, BestQuality, BestQualityMaxLevel };

// One line of the prayer page, with the lock that keeps it from a wash. Its node is named by its
// number.
class PrayAttrData : public BQBaseData {
public:
    static bool IsPropertyOpen(const Ref<PrayAttrData>& row);

    void setUp(int32_t number);
    void SetPropertyOpen(bool isOpen);
    void SetLockSpr(bool isLocked);
    void SetHasWash(bool has);
    bool HasFirstProperty() const;
    void ChooseLock_Click();
    void TouZi_Click();  // shows the line anew, with an effect

    Ref<Node> mObj, AnimObj;
    Ref<Sprite> qua_spr, attrIcon_spr, ChooseLock, EffParent;
    Ref<Label> Label1, Label2;  // the second one rolls in
    Ref<Label> lv_lbl, LockLabel;
    Ref<Node> mLock;  // shown if the piece has no such line

    bool isOpenProperty = false, hasProperty = false;
    bool isLock = false;
    PropertyType type = PropertyType::Normal;
    DataCallLogic LogicStart, LogicChooseLock_Click, LogicTouZi_Click;
    EffectSlot sucEff{this}, ResetEff{this};
    RoutineSlot roll{this};

protected:
    void onCreate() override;
    void onDisable() override;
};

namespace LogicLibrary {

class PrayAttrLogic : public ViewLogic<PrayAttrData> {
public:
    PrayAttrLogic();

    // Only scripts use these. No button leads to them.
    void SendMsg();  // prays for this line alone
    void ContinuPray();
    void DontShowPrayTipToday(bool select);  // ContinuPray keeps this choice
    void RecMsg(const Text& newdesp);
    void IsChoooseLock();  // shows the lock as closed
    static Text BackLabel(const Text& label1, const Text& label2);

private:
    void bind() override;
    void InitDefault();
    void Select_Equip(const EquipChoice& choice);
    void SetDate(const Ref<InterMsg::InterItem>& item);
    void Process_Item_Change(const ChangedItem& change);
    void GetDesp();
    void redraw();
    void draw(bool keepsLock);
    void showAttribute(const PrayLine& line, int32_t highestLevel);
    void ChooseLock_Click();
    void IsAllSou(int32_t number);
    void CommonLuaMsg(const WindowReply& reply);
    void TouZi_Click();
    Routine AnimOver();

    Ref<InterMsg::InterItem> mEquip;
    PrayLine shownLine;
    int32_t mKey = 0;
    bool IsMaxWashData = false, DonotShowTipToday = false;
    int32_t AnimCount = 0;
};

}
