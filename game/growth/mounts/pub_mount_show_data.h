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

// The player's mount at the left of each of its pages. Here he looks at its grades, names it, and
// puts on its equipment. UIMsgReceive copies it from its blueprint.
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
    void ShuxingDanClick();  // shows which elixirs the mount has had
    void OnClickDefualt();   // opens the dungeon where material is won

    Ref<Node> changeName_go;
    Ref<TextInput> inputName_btn;
    Ref<Label> changePrice_lbl;
    Ref<Sprite> changePriceIcon_spr;
    Ref<TextureWidget> changePriceIcon_tex;
    Ref<Grid> equip_tf;
    Ref<MountWornSlot> equip_pref;
    Ref<Node> redPoint_go;  // for the mount's fashions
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
    void ShowFourSystemEquipPanel(const Value& place);  // gets a "tag" and a "clickpos", or nothing

    Ref<Mount::S_C_MountData> info;
    int32_t showId = 0;  // the grade whose model is shown
    Ref<AttributeAddItemUsedPanelData> attrUsedPanel;
    DeedSlot naming;
    RefreshSlot redraw{this, &PubMountShowData::showSlots};
};
