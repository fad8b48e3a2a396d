/*
 * Shows what an artifact becomes at its next level and what that costs, and sends the request to
 * raise it. show() stores the artifact and fills the dialog from the row of the next item, and
 * showMaterial() then reads the cost from the stored artifact. ClickUpLevel() works on the stored
 * piece and leaves the dialog open after sending.
 */
#include "growth/artifacts/artifact_up_level_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "tables/hjwq_update_configDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/attribute_lines.h"

#include <fmt/format.h>

using Logic = LogicLibrary::ArtifactSystemLogic;

void ArtifactUpLevelPanelData::show(const Ref<EquipDate>& artifact)
{
    const Ref<itemdefDB> next = itemRow(artifact->_updateDB->_next_item);
    // Without a next item the function ends before it changes anything, so the dialog is neither
    // opened nor filled.
    if (!next)
        return;
    mDate = artifact;
    piece = ChosenPiece(artifact->_it);
    node()->setActive(true);
    ShowModel(next->_avatar_id);
    label_name_lbl->setText(artifacts::fullName(*next));
    label_innateDes_lbl->setText(next->_desp);
    const artifacts::Kind kind = artifacts::kindOf(next->_item_id);
    const bool isSoldier = kind == artifacts::GodSoldier;
    attributeTitle_lbl->setText(Global::GetTip(isSoldier ? "A_U_L_P_D_11261" : "A_U_L_P_D_11263"));
    innateTitle_lbl->setText(Global::GetTip(isSoldier ? "A_U_L_P_D_11262" : "A_U_L_P_D_11264"));
    showAttributes({.names = list_labelParams},
                   attributeLines(artifacts::attributesOf(next->_item_id)));
    // The icon belongs to the type, which is found through the type digit of the next item's id.
    for (const artifacts::Type& type : artifacts::typesOf(kind))
        if (type.id == Logic::GetHundredsNum(next->_item_id))
            sprite_innateIcon_spr->setSpriteName(type.icon);
    showMaterial();
}

// Shows how many artifacts the raising takes, and how many the player has. The artifact that is
// raised counts in both numbers.
void ArtifactUpLevelPanelData::showMaterial()
{
    const auto cost = artifacts::costOf(mDate->_updateDB->_cousume);
    const Ref<itemdefDB> material = cost ? itemRow(cost->_key) : nullptr;
    // The value 0 tells ClickMaterial() that there is no material to show.
    NeedItemID = material ? cost->_key : 0;
    if (!material)
        return label_deleteItem_lbl->setText("");
    const int32_t held = Logic::GetEquipNum(mDate->_it->mPosition, NeedItemID);
    // The colour compares the numbers without the raised artifact, while the text adds it to both.
    // With a cost of 2 and 1 other held, the text says (2/3) in the colour for too few.
    label_deleteItem_lbl->setText(fmt::format(
        "{}{}{}{} ({}/{})[-]", held >= cost->_value ? "[2a7138]" : "[cb0a05]", material->_phase,
        Global::GetTip("p_10181"), artifacts::plainName(*material), held + 1, cost->_value + 1));
}

void ArtifactUpLevelPanelData::ShowModel(int32_t avata)
{
    // The model holder is taken from the pool at the first use and kept for later calls.
    if (!ui3DModel)
        ui3DModel = UI3DModelMgr::instance()->Pool(tf_ModelParent_tf->node());
    ui3DModel->LoadOtherModel(
        modelOn(tf_ModelParent_tf, UI3DModelMgr::ArtifactUpLevelPanel, avata));
}

void ArtifactUpLevelPanelData::hide()
{
    node()->setActive(false);
}

void ArtifactUpLevelPanelData::ClickClose()
{
    hide();
}

void ArtifactUpLevelPanelData::ClickMaterial()
{
    if (NeedItemID > 0)
        Global::ShowItemTips(NeedItemID);
}

void ArtifactUpLevelPanelData::ClickUpLevel()
{
    Global::OpenCloseSound();
    // If the piece is no longer held, there is nothing to raise and the dialog closes. making is
    // asked last, so its slot is taken only when the request really follows.
    if (!piece.held())
        hide();
    else if (ModelManager::Get<Logic>()->making.ask())
        Global::SendLuaMsg(Logic::server, 300, std::to_string(piece.position()));
}
