#pragma once

#include "core/custom_behavior.h"
#include "items/chosen_piece.h"

namespace engine {
class Label;
class Sprite;
}
class UI3DModel;
struct EquipDate;

// The dialog that raises an artifact. It shows what the artifact becomes.
class ArtifactUpLevelPanelData : public CustomBehavior {
public:
    void show(const Ref<EquipDate>& artifact);
    void hide();
    void ClickClose();
    void ClickMaterial();  // shows the tip of the artifacts that are needed
    void ClickUpLevel();

    Ref<Sprite> tf_ModelParent_tf, sprite_innateIcon_spr;
    Ref<Label> label_name_lbl, label_innateDes_lbl, label_deleteItem_lbl;
    Ref<Label> attributeTitle_lbl, innateTitle_lbl;
    List<Ref<Label>> list_labelParams;

private:
    void showMaterial();
    void ShowModel(int32_t avata);

    Ref<EquipDate> mDate;
    int32_t NeedItemID = 0;
    ChosenPiece piece;
    Ref<UI3DModel> ui3DModel;
};
