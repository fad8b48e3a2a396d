#pragma once

#include "core/time/answer_slot.h"
#include "equipment/common/forge_page.h"
#include "equipment/improve/improve_page.h"
#include "ui/kit/effect_slot.h"

namespace sjsp {
struct Equipupgrade;
}
struct EquipImproveDB;
struct EquipTransferDB;

namespace LogicLibrary {

// Shows what the chosen piece becomes and what that costs, and asks the server for it. All but the
// fight power is read from the tables. When it is done, the server only tells the changed item.
class EquipTCQLogic : public ViewLogic<EquipTCQData> {
public:
    using Item = Ref<InterMsg::InterItem>;
    enum Mode { Wash = 0, Transfer = 1, Improvement = 4 };
    enum Request {
        Improve = 3,
        PreviewImprovement,
        Change,
        PreviewChange,
        PreviewWash,
        KeepStrength,  // the negative number means that it is no longer kept
        KeepPrayers,
        HandOn
    };
    enum Choice { Pieces, Amulets, TargetPieces, TargetAmulets };

    EquipTCQLogic();

    // improve_logic.cpp
    void InitDefault();
    void InitType();  // scripts choose another mode here
    void SetUIPosition();
    void CreatUpgradeQuaEquip();
    void chooseFirst(const Item& piece);  // does nothing if a piece has been chosen before
    void Select_Equip(const EquipChoice& choice);
    void GetEquipDate(const Item& piece);
    void Button_Click();
    void SendMsg(int32_t type);
    void Process_Item_Change(const ChangedItem& change);
    void mEquip_Click();
    void pEquip_Click();
    void tItem_Click();
    void Select_yEquip();
    void Help_Click();

    // improve_display.cpp
    void freshLeft();
    void SetEquipDate(const Ref<sjsp::Equipupgrade>& preview);
    void FreshNum();
    void SetRedPoint();
    void PlayEffect();
    void ClearmEquip();
    void ClearpEquip();
    void CleartItem();

    // hand_on.cpp: used by scripts only. A piece hands its strength and its prayers on to a target.
    // The target keeps its own ones if the player hasn't ticked those of the piece.
    void NewCreatPrayedEquip();
    void CreatPrayedEquip();
    void CreatPrayedAmulet();
    void CreatSuitEquip();
    void CreatSuitAmulet();
    void FreshmEquip_Click();
    void FreshtItem_Click();
    void Arrow_Click();
    void CheqType_Click();
    void Gou1_Click();
    void Gou2_Click();
    void SetSPEquipDate(const Ref<sjsp::Equipupgrade>& preview);
    void SelelctWash_Click(const Ref<TCQWashSelectData>& row);
    void Process_StrongTalisman_Change(const Item& changed);
    void ContinuZY();
    void DontShowZYTipToday(bool select);
    static bool hasPlugAttr(const Item& item);

    // improve_for_scripts.cpp
    void Requestor(const ValueMap& request);
    Routine StepShow(ValueMap request);
    void CreatNotmJobEquipInBag();
    void CreatCanUpgradeQuaEquip();
    void PlayAnim();
    void SetEquipPanelBGScroll(bool coulddrag, bool large);
    Text ChangeName(const Text& name);
    void LoadDone(const Ref<Texture>& texture, const Ref<TextureWidget>& target);
    Routine Reposition();
    Routine WaitClearpEquip();
    Text GetTodayString();
    static int32_t ShowSelectWashId(const List<Ref<Sprite>>& sprites);

    int32_t mUIType = Improvement;
    int32_t ShowEquipType = Pieces;
    Text mUIName;         // the title of the window around the page
    Item mEquip, pEquip;  // the chosen piece, and a copy of it as the result
    Item tEquip;          // the target to which the chosen piece hands on
    int32_t CostTypeID = 0;
    Ref<EquipImproveDB> mImproveDate;
    Ref<EquipTransferDB> mTransferDate;
    bool FirstOpen = true;  // whether the next list chooses a piece by itself
    bool DonotShowTipToday = false;
    bool couldClear = false;  // whether a piece has risen
    int32_t mKey = 0;         // the attribute chosen for a wash, from 0
    Map<int32_t, Text> ShowPro;

private:
    using Test = std::function<bool(const Item&)>;
    struct Step {
        int32_t next = 0;
        Text cost;  // "type;count"
    };

    void bind() override;
    void OnDestroy();
    bool isShown() const;
    void followChosen();
    void refuse(const char* reason);
    Step step() const;

    ItemBox materialBox() const;
    void clearBoxes();
    void showChosen();
    void showStep();
    void showPreview(const Item& preview);
    void showCost();

    void list(Choice kind, const List<int32_t>& positions);
    void chooseMain();
    void chooseTarget(const Item& target);
    void toggle(const Ref<Node>& mark, int32_t type);
    void writePrayers(InterMsg::InterItem& result, bool areKept) const;

    // The types of the two chosen pieces. They tell when another piece has taken such a place,
    // because the record of the place stays the same.
    int32_t chosenType = 0, targetType = 0;
    DeedSlot rising;
    EffectSlot success{this}, previewGlow{this};
    ListSlide slide{this, seconds};
};

}
