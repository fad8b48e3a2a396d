#pragma once

#include "core/time/answer_slot.h"
#include "growth/mounts/mount_page.h"
#include "tables/DBVector2.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace Mount {
struct BloodlineNode;
struct S_C_BloodlineBreakResult;
struct S_C_BloodlinePanel;
struct S_C_SmeltResult;
}
class BookItemData;
struct SkillBookDate;
struct MountBloodlineCfgDB;

// A row for a bloodline. It knows what feeds the bloodline and what its break-through costs.
class mountBloodItemData : public Component {
public:
    void SetInfo(const Ref<Mount::BloodlineNode>& node);
    void SelectClick();
    void select(bool isSelected);

    bool isTop() const;   // also true if the table doesn't know the bloodline
    bool isFull() const;  // needs a break-through to go on
    List<DBVector2> foods() const;
    DBVector2 breakCost() const;
    DBVector2 mainCost() const;  // of making the bloodline the main one
    bool isUpRp() const;         // the player has enough food to be worth a look
    bool isBreakRp() const;      // the player can pay for the break-through
    void CheckRedPoint();

    Ref<Sprite> bar_spr, bg_btn;
    Ref<Label> bloodType_lbl, quality_lbl, bloodLv_lbl;
    Ref<Node> redPoint_go, select_go;
    Ref<Mount::BloodlineNode> bloodline;
    Ref<MountBloodlineCfgDB> DB;  // none if the table doesn't know the bloodline
};

// The page on which the mount's bloodlines are fed and broken through. One of them can be made the
// main one.
class MountBloodlinesData : public MountPage {
public:
    void OnClickUp();
    void OnClickAutoUp();
    void OnClickBreak();
    void OnClickL();
    void OnClickR();
    void OnClickGou();
    void OnClickChangeBtn();
    void HelpClick();

    Ref<Label> name_lbl, autobtn_lbl;
    Ref<Grid> bloodItem_tf;
    Ref<mountBloodItemData> bloodItemGo;
    Ref<Node> redPoint_go, full_go, upGo_go;
    Ref<Node> upBtn_go, break_btn, upRp_go, autoRp_go, breakRp_go;
    Ref<Node> l_btn, r_btn, gouSpr_go, item_tf, book_tf;

protected:
    void onCreate() override;
    void onDisable() override;

private:
    void UpdateBloodPanelInfo(const Ref<Mount::S_C_BloodlinePanel>& info);
    void ResultUpInfo(const Ref<Mount::S_C_SmeltResult>& result);
    void ResultBreakInfo(const Ref<Mount::S_C_BloodlineBreakResult>& result);
    void ResultSetMainInfo();
    Ref<SkillBookDate> SetBook();
    void UpdateSelectItem(const Ref<mountBloodItemData>& row);
    void UpdateItemInfo();
    void chooseFood(int32_t index);
    void CheckRp();
    void SetName(const Ref<Mount::BloodlineNode>& bloodline);  // names the main one, or none
    void OnItemChange();
    void OnClickChangeItem(const Ref<BookItemData>& picked);

    static Ref<Mount::BloodlineNode> mainBloodline();
    Ref<mountBloodItemData> rowOf(const Ref<Mount::BloodlineNode>& bloodline) const;
    DBVector2 food() const;  // the chosen food and a count of 1
    void feed(DeedSlot& answer);
    bool feedByItself();
    void showAuto(bool isOn);

    Ref<mountBloodItemData> selectItem;
    int32_t upItemIndex = 0;
    DeedSlot feeding, nextFeeding, breaking, choosingMain;
    AutoSlot feedings{this, &MountBloodlinesData::feedByItself, 0.3,
                      &MountBloodlinesData::showAuto};
    EffectSlot sheen{this};
};
