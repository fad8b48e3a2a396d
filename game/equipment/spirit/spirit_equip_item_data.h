#pragma once

#include "engine/widgets/label.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"

struct ButtonParam;

// A cell with a piece of spirit equipment, or for a place where one is worn.
class SpiritEquipItemData : public Component {
public:
    using Item = Ref<InterMsg::InterItem>;
    using SpiritEquipItemType = LogicLibrary::SpiritEquipPanelLogic::SpiritEquipItemType;

    void InitPos(int32_t mPosition);  // shows the place where the hero wears a piece
    void Init(const Item& it, SpiritEquipItemType type);
    void SetRefineLock(bool isLocked);
    void SetUpIcon(bool state);
    void SetSelect(bool state);
    void ChangePurifyLevel(int32_t level);
    Item GetInterItem() const;

    void ShowTipClick();
    void QuickGetClick();
    void UpIconClick();

    Ref<Sprite> spiritEquipBg_spr;
    Ref<TextureWidget> spiritEquipIcon_tex;
    Ref<Label> spiritEquipLvl_lbl, level_lbl;
    Ref<Node> lock_go, selectedEff_go;
    Ref<Node> active_go;  // covers a closed place
    Ref<Label> activeCondition_lbl;
    Ref<Node> upIcon_btn;    // shown if a better piece is in the bag
    Ref<Node> quickGet_btn;  // leads to the bosses that drop pieces

private:
    bool showWhetherOpen();
    List<Ref<ButtonParam>> bagButtons() const;

    Item mInterItem;
    SpiritEquipItemType itemType = SpiritEquipItemType::InBag;
    int32_t equipPos = -1;
};
