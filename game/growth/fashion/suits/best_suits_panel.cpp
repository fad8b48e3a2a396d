/*
 * Adds a mount, its rider and a window of full attributes to the shared page of suits. When a suit
 * is shown, its mount is loaded if it differs from the last one. The hero follows in three steps:
 * ModelLoadCallback composes his look, DelayShowModel shows it after a delay, and
 * LoadRoleModelDone puts him on the mount when his model is there. The steps read `chosen` anew,
 * since the choice can change between them.
 */
#include "growth/fashion/suits/best_suits_panel.h"

#include "actors/animation/player3d_animator.h"
#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "growth/fashion/fashion_preview.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "growth/fashion/suits/fashion_suit_rows.h"
#include "tables/fashionsuitDB.h"
#include "tables/fashionsystemDB.h"
#include "tables/fashionsystem_attri_csv_jsonDB.h"
#include "tables/mounting_yDB.h"
#include "ui/kit/attribute_sum.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::FashionSystemPanelLogic;

void FashionPerfectestPanelData::onCreate()
{
    FashionSuitsPage::onCreate();
    mount = UI3DModelMgr::instance()->Pool(mountTrans_spr->node());
}

List<int32_t> FashionPerfectestPanelData::suitsOfPage() const
{
    return fashionLogic()->fashionPerSuitList;
}

int32_t FashionPerfectestPanelData::pageNumber() const
{
    return FashionSystemPanelLogic::bestSuitPage;
}

const char* FashionPerfectestPanelData::clickEvent() const
{
    return FashionSystemPanelLogic::FashionPerfectestLeftSuitItemData_ItemClick;
}

// Also shows pieces that the other pages don't list.
bool FashionPerfectestPanelData::showsPiece(int32_t piece) const
{
    return JsonDB::fashionsystemDBDict.has(piece);
}

void FashionPerfectestPanelData::tiersChanged()
{
    Global::SetGreyRecursively(dressSuit_btn, !IsActive);
}

void FashionPerfectestPanelData::showSuit()
{
    FashionSuitsPage::showSuit();
    // The exchange stores the new mount and compares the old one. Server replies also lead here,
    // so the same mount isn't loaded again each time. Going from mount 7 to a suit with 0 hides
    // the node and loads nothing.
    if (std::exchange(shownMount, chosen->db->_MountId) == chosen->db->_MountId)
        return;
    mountTrans_spr->node()->setActive(shownMount > 0);
    if (shownMount > 0)
        mount->LoadOtherModel(
            modelOn(mountTrans_spr, UI3DModelMgr::FashionIllusionSystem, shownMount));
}

// Sets the hero on the suit's mount. If he holds its reins, he has no hand free for a weapon.
void FashionPerfectestPanelData::ModelLoadCallback(int32_t)
{
    constexpr int32_t sitting = 15, holdsReins = 1;
    if (!chosen)
        return;
    const Ref<PlayerSculptParam> rider = heroModel();
    for (const int32_t piece : chosen->itemIdList)
        if (const auto row = JsonDB::fashionsystemDBDict.get(piece))
            wearFashion(*rider, row->_avata);
    rider->haloID = shownHalo();
    rider->defaultAni = sitting;
    const auto seat = JsonDB::mounting_yDBDict.get(chosen->db->_MountId);
    if (seat && seat->_cutscene_type == holdsReins)
        rider->lWeaponID = PlayerSculptParam::noWeapon;
    DelayShowModel(rider);
}

void FashionPerfectestPanelData::DelayShowModel(const Ref<PlayerSculptParam>& rider)
{
    mounting.after(1, {this, [this, rider] {
                           // The callback is set before showFigure gets the figure, so that the
                           // end of loading can't be missed.
                           rider->modelLoadAction = {
                               this, &FashionPerfectestPanelData::LoadRoleModelDone};
                           preview->showFigure(rider);
                           for (const Ref<UI3DModel>& turned : {preview->model, mount})
                               turned->SetRotateStatus(false);
                       }});
}

void FashionPerfectestPanelData::LoadRoleModelDone(int32_t)
{
    constexpr int32_t onTheGround = -1;
    const Ref<Node> figure = preview->model->modelInstance;
    const auto rider = figure ? figure->component<Player3DAnimator>() : nullptr;
    // `chosen` may be null by now: addOpenedSuits clears it until the next reply with red points.
    // Without a figure or a row for the mount, the hero stays as he was loaded.
    const auto seat = chosen ? JsonDB::mounting_yDBDict.get(chosen->db->_MountId) : nullptr;
    if (!rider || !seat)
        return;
    rider->SetMountAniIndex(seat->_cutscene_type, onTheGround);
    rider->UpMount();
}

void FashionPerfectestPanelData::ActiveAttrClick()
{
    // With 4 pieces owned and 4 active there is nothing to gain, so an alert replaces the request;
    // with 5 owned the request goes out. Owning none also ends in the alert, as 0 >= 0. Without a
    // chosen suit the base method is called, which then does nothing.
    if (chosen && chosen->hasCount >= chosen->hasItemCount)
        Global::Alert("fashionsuitType_3", true);
    else
        FashionSuitsPage::ActiveAttrClick();
}

void FashionPerfectestPanelData::DressSuitClick()
{
    if (chosen && !IsActive)
        Global::Alert("fashionsuitType_4", true);
    else
        FashionSuitsPage::DressSuitClick();
}

void FashionPerfectestPanelData::FullShowClick()
{
    if (!chosen)
        return;
    const Map<int32_t, int64_t> sum = fullAttributes();
    const List<int32_t> codes = sum.keys();
    codes.sort([](int32_t one, int32_t other) {
        return Global::GetAttrSortName(one) < Global::GetAttrSortName(other);
    });
    Text lines;
    // The line break goes before each line except the first, so the text doesn't end with an empty
    // line.
    for (const int32_t code : codes)
        lines += (lines.empty() ? "" : "\n") + Global::GetAttributeNameWithSpace(code, true) +
                 "    " + Global::GetAttributeNum(code, float(sum.at(code)), true);
    fullAttr_go->setActive(true);
    fullAttr_lbl->setText(lines);
    fullPower_lbl->setText(Global::GetTip("P&F_P_P&6", Global::ComputeFightByAttri(sum)));
    fullAttr_sv->resetPosition();
}

// Needs a chosen suit, which FullShowClick has checked. The attributes of the suit's tiers aren't
// part of this sum.
Map<int32_t, int64_t> FashionPerfectestPanelData::fullAttributes() const
{
    AttributeSum all;
    for (const int32_t piece : chosen->itemIdList) {
        Ref<fashionsystem_attri_csv_jsonDB> highest;
        // Climbs from 1 star until the table has no row, and keeps the last one found. With rows
        // for 1, 2 and 3 stars, the lookup for 4 ends the loop and only the row for 3 is added. A
        // gap in the table would end the climb early, and a piece without a row for 1 star adds
        // nothing.
        for (int32_t stars = 1; const auto level = JsonDB::fashionsystem_attri_csv_jsonDBDict.get(
                                    FashionSystemPanelLogic::FashionGetAttrConfigId(piece, stars));
             ++stars)
            highest = level;
        if (highest)
            all.add(highest->_attributecolumn);
    }
    return all.byCode();
}

void FashionPerfectestPanelData::FullAttrCloseClick()
{
    fullAttr_go->setActive(false);
}

void FashionPerfectestPanelData::CloseClick()
{
    UIManager::Close("fashionperfectestpanel");
}
