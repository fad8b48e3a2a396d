#pragma once

#include "core/time/answer_slot.h"
#include "equipment/advance/equip_advance_data.h"
#include "equipment/common/forge_page.h"
#include "ui/kit/effect_slot.h"

namespace sjsp {
struct Equipupgrade;
}
class AttrButeTipData;
struct EquipUpgradeDB;

namespace LogicLibrary {

// Shows what the chosen piece becomes and what that costs, and asks the server to advance it. The
// server answers an advance only with the changed item.
class EquipAdvanceLogic : public ViewLogic<EquipAdvanceData> {
public:
    using Item = Ref<InterMsg::InterItem>;
    enum Request { Advance = 1, Information = 2 };

    EquipAdvanceLogic();

    // equip_advance_logic.cpp
    void InitDefault();
    void CreatAllEquip();
    void InitGuide();
    void GuideClose();
    void Select_Equip(const EquipChoice& choice);
    void GetEquipDate(const Item& equip);
    void Button_Click();
    void ContinuLevelUp();
    void DontShowTipToday(bool select);
    void SendMsg(int32_t type);
    void Process_Item_Change(const ChangedItem& change);
    void ShowStrength(const Item& piece);
    void mEquip_Click();
    void pEquip_Click();
    void tItem_Click();
    void tEquip_Click();
    void Arrow_Click();
    void Help_Click();
    void Target_Click();
    void Click_GotoMaterialSystem();
    static bool hasUpgradeAttr(const Item& item);
    static bool hasPrayAttr(const Item& item);
    static bool isAmulet(int32_t id);

    // advance_display.cpp
    void freshLeft();
    void SetEquipDate(const Ref<sjsp::Equipupgrade>& preview);
    void FreshNum();
    void SetRedPoint();
    void PlayEffect();
    void ClearmEquip();
    void ClearpEquip();
    void CleartItem();
    void CleartEquip();

    // advance_for_scripts.cpp: only scripts and hidden buttons use these.
    void TryGettEquip(int32_t tequipid);
    void InstantiateEquip(const Item& equip);
    void Role_Click();
    void Bag_Click();
    void CheqType_Click();
    void FreshShowEquip();
    void FRESH_RED_POINT();
    void PlayAnim();
    Routine PlayFontEffect();
    Routine HideEffect();
    Routine WaitClearpEquip();
    static bool isShenqi(int32_t typeId);
    static bool suitAbleJob(int32_t typeId);

    Item mEquip, pEquip;  // the chosen piece, and a copy of it as the next one
    Item tEquip;          // the piece from the bag that the advance uses up
    Ref<EquipUpgradeDB> mAdvanceDate;
    int32_t NeedItemID = 0, NeedEquipID = 0;
    int32_t ShowEquipPos = 0;   // 0 worn pieces, 1 those in the bag
    int32_t ShowEquipType = 0;  // 0 equipment, 1 amulets
    bool DonotShowTipToday = false;
    bool couldClear = false;  // whether a piece has advanced

private:
    void bind() override;
    void OnStart();
    void OnDisable();
    void OnDestroy();
    void showPieceTip(const Item& piece);
    bool showsNext() const;

    ItemBox materialBox() const;
    ItemBox targetBox() const;
    void clearBoxes();
    void showChosen(const Item& piece);
    void showPreview(int32_t power);
    void showMaterial();
    void showTarget();

    void chooseSource(int32_t source);
    void ChangeTypeButton();
    void CheckShowEquipType();

    Ref<AttrButeTipData> attriButeTip;
    // Waits for the preview of the next piece. No piece advances before that is shown.
    AnswerSlot preview;
    // Each change in the bag makes the page ask for the preview again. If the player presses the
    // button meanwhile, he means the preview that he has seen, so the advance is sent as soon as
    // the new one is shown.
    bool advancesNext = false;
    DeedSlot advancing;
    EffectSlot success{this}, previewGlow{this};
    ListSlide slide{this, seconds};
};

}
