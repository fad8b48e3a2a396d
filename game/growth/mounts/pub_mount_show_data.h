#pragma once

#include "core/time/answer_slot.h"
#include "growth/mounts/mount_figure.h"

namespace engine {
class Grid;
class TextInput;
class TextureWidget;
}
namespace Mount {
struct S_C_MountRenameResult;
}
class AttributeAddItemUsedPanelData;
class MountWornSlot;
struct ChangedItem;

// The player's mount, beside each of its pages: he looks at its next grade, names it, and dresses
// it. UIMsgReceive copies it from its blueprint.
class PubMountShowData : public MountFigure {
public:
    void Init(const Ref<PubMountShowParam>& param);

    void LeftClick();
    void RightClick();

    void OpenRename();
    void CloseRename();
    void Name_Input();  // keeps the name short while it is typed
    void ChangeName();
    void SetRandomName();

    void FashionClick();
    void ShuxingDanClick();  // the elixirs
    void OnClickDefualt();   // where to win material

    Ref<Node> changeName_go;
    Ref<TextInput> inputName_btn;
    Ref<Label> changePrice_lbl;
    Ref<Sprite> changePriceIcon_spr;
    Ref<TextureWidget> changePriceIcon_tex;
    Ref<Grid> equip_tf;
    Ref<MountWornSlot> equip_pref;
    Ref<Node> redPoint_go;  // of its fashions
    Ref<Node> elixir_tf;
    Ref<AttributeAddItemUsedPanelData> AttributeAddItemUsedPanel_pref;

protected:
    void onCreate() override;
    Value suitsOf() const override;

private:
    void UpdateInfo();
    void showGrade(int32_t grade);
    void showSlots();
    void showRenamePrice();
    void showRedPoint();
    void OnItemChange(const ChangedItem& change);
    bool isNamed(const Text& name) const;
    void ResultNameInfo(const Ref<Mount::S_C_MountRenameResult>& result);
    void HideElixirs();
    void ShowFourSystemEquipPanel(const Value& place);  // a "tag" and a "clickpos", or nothing

    Ref<Mount::S_C_MountData> info;
    int32_t showId = 0;  // the grade whose model is shown
    Ref<AttributeAddItemUsedPanelData> attrUsedPanel;
    DeedSlot naming;
    RefreshSlot redraw{this, &PubMountShowData::showSlots};
};
