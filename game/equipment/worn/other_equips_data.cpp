/*
 * Shows another player's equipment from one record: slots with their gem bars around a figure that
 * wears his clothes, weapon and wings. Init stores the record first, because CreateEquip and
 * ShowModel both read it. Each cell is reset and named by InitPos and then receives its piece, if
 * there is one, together with the wearer's id for its tip.
 */
#include "equipment/worn/other_equips_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "equipment/gems/equip_gem_bar.h"
#include "items/tips/item_tip.h"
#include "protocol/records/ghost.h"
#include "protocol/records/item.h"
#include "ui/kit/show_rows.h"

void OtherEquipsBlueprintData::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(modelParent_tf->node());
    ui3DModel->SetRotateStatus(true);
}

void OtherEquipsBlueprintData::Init(const Ref<InterMsg::InterGhost>& ig)
{
    if (!ig)
        return;
    mIg = ig;
    CreateEquip();
    ShowModel();
}

void OtherEquipsBlueprintData::CreateEquip()
{
    const List<int32_t> slots = EquipPos::aroundTheFigure(12);
    // The amulet is not looked up among mInfoItems. This record, which holds only a type, lets it
    // go through SetEquipInfo like a piece.
    const auto talisman = make<InterMsg::InterItem>();
    talisman->mTypeID = mIg->GetTalismanItemID();
    showRows(gem_grid, gemBarBlueprint, slots, [&](EquipGemBar& bar, int32_t position) {
        bar.position = position;
        bar.SetTargetID(int32_t(mIg->mID));
    });
    showRows(equip_go, cellBlueprint, slots, [&](OtherEquipsItemData& cell, int32_t position) {
        cell.InitPos(position);
        cacheEquips.set(position, Ref(&cell));
        const auto piece =
            position == EquipPos::talisman ? talisman : mIg->mInfoItems.get(position);
        // An empty slot stays as InitPos left it, with its name showing.
        if (piece)
            cell.SetEquipInfo(piece, int32_t(mIg->mID));
    });
}

void OtherEquipsBlueprintData::ShowModel()
{
    // The model comes from onCreate, so without it only the slots are filled.
    if (!ui3DModel)
        return;
    const auto sculpt = modelOn(modelParent_tf, UI3DModelMgr::Ranking3DDetailSystem);
    sculpt->job = mIg->mGhostJob;
    sculpt->gender = mIg->mGhostGender;
    sculpt->clothID = mIg->mCloth;
    sculpt->lWeaponID = mIg->mWeapon;
    sculpt->wingID = mIg->mWing;
    ui3DModel->LoadClothModel(sculpt);
}

void OtherEquipsItemData::onCreate()
{
    // If InitPos has already run, the cell may hold a piece, and a reset here would wipe it.
    if (mPosition == EquipPos::none)
        InitDefault();
}

void OtherEquipsItemData::InitDefault()
{
    mInterItem = nullptr;
    box().clearWorn(sprite_Frame_spr, sprite_Effect_spr);
    name_lbl->node()->setActive(true);
    spirit.hide();
}

void OtherEquipsItemData::InitPos(int32_t pos)
{
    // The reset comes first, so that a cell used again loses its former piece and shows its name.
    InitDefault();
    mPosition = pos;
    node()->setName("Pos" + std::to_string(pos));
    name_lbl->setText(Global::GetEquipPosDefaultLabelName(pos));
}

void OtherEquipsItemData::SetEquipInfo(const Ref<InterMsg::InterItem>& interItem, int32_t targetID)
{
    mInterItem = interItem;
    mTargetID = targetID;
    spirit.show("equip_append_spirit_effect", effect_tf, interItem->mSpiritLevel != 0);
    // The name gives way only when the piece was really drawn.
    if (box().showWorn(interItem->mTypeID, interItem, sprite_Frame_spr, sprite_Effect_spr))
        name_lbl->node()->setActive(false);
}

ItemBox OtherEquipsItemData::box() const
{
    return {sprite_Qua_spr, tex_Icon_tex, level_go, label_level_lbl, star_go};
}

// Shows the tip of the piece. The record of an amulet has nothing but a type, so its tip is that
// of the type.
void OtherEquipsItemData::ClickItem()
{
    if (!mInterItem || mInterItem->mTypeID == 0)
        return;
    ItemTip tip{.type = mInterItem->mTypeID, .wearer = mTargetID};
    if (mPosition != EquipPos::talisman)
        tip.item = mInterItem;
    tip.showNext();
}
