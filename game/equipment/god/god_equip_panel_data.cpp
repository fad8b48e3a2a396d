/*
 * Supplies the fusion bench with the formulas for worn equipment and shows the stars and success
 * rate of the chosen one. readFormulas enters the formulas that suit the hero, and the other
 * overrides tell the bench which pieces and materials a formula takes. currentEquipConfig is the
 * chosen formula and can be none, so the methods that read it check it first. The size of
 * want2MixPosList decides the success rate.
 */
#include "equipment/god/god_equip_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/fusion/material_system_logic.h"
#include "equipment/goals/equipment_goals.h"
#include "items/cells/item_face.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/FusionSystemDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/red_points/red_point_tips_data.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;
using LogicLibrary::MaterialSystemLogic;

static constexpr int32_t weapon = -4;

// Only weapons depend on the job. Other positions pass at once, while a weapon needs a definition
// that names the hero's job.
static bool isForTheHero(const FusionSystemDB& formula, int32_t position)
{
    const Ref<itemdefDB> made = JsonDB::itemdefDBDict.get(formula._mergeID);
    return position != weapon ||
           (made && made->_need_job == Global::mInterClient->mMainCharacter->mJob);
}

GodEquipPanelData::GodEquipPanelData()
{
    curSelectEquipPos = weapon;
}

void GodEquipPanelData::onCreate()
{
    FusionBenchData::onCreate();
    listen(LocalMsgType::FRESH_RED_POINT, &GodEquipPanelData::OnFreshRedPoint);
}

void GodEquipPanelData::onEnable()
{
    // The listener hears only of later changes, so the present state is drawn here.
    OnFreshRedPoint();
}

// Reads the formulas for the hero. A row of the table may name several, each with its phase.
void GodEquipPanelData::readFormulas()
{
    for (const auto& [id, group, _] : JsonDB::FusionSystemDBDict) {
        // The range includes firstEquipType and stops before petEquipType.
        if (group->_type < MaterialSystemLogic::firstEquipType ||
            group->_type >= MaterialSystemLogic::petEquipType)
            continue;
        // Each member holds a phase as its key and a formula's id as its value; ids without a
        // formula are skipped. The entry "10_5_3" stands for phase 10, quality 5 and 3 stars,
        // where the quality comes from the row and the stars from the formula itself.
        for (const DBVector2& member : group->_mergePhase)
            if (const Formula formula = JsonDB::Get_FusionSystemDB(member._value))
                if (const int32_t position = positionOf(formula->_mergeID);
                    isForTheHero(*formula, position))
                    enter(fmt::format("{}_{}_{}", member._key, group->_quality, formula->_star),
                          position, formula);
    }
}

int32_t GodEquipPanelData::positionOf(int32_t typeId) const
{
    return InterItemDef::GetEquipPosition(typeId);
}

bool GodEquipPanelData::isPiece(int32_t typeId) const
{
    return InterItemDef::IsNormalEquip(typeId);
}

bool GodEquipPanelData::uses(const FusionSystemDB& formula, const InterMsg::InterItem& piece) const
{
    // The stars must match exactly: a formula for 3 stars does not take a piece with 4.
    return int32_t(formula._condition.z) == piece.mExcellentStar;
}

List<GodEquipPanelData::Item> GodEquipPanelData::candidates() const
{
    if (!currentEquipConfig)
        return {};
    const auto& grade = currentEquipConfig->_condition;
    return fusion->GetEquipBagItemList(int32_t(grade.x), int32_t(grade.y), int32_t(grade.z),
                                       currentEquipConfig->_jobLimit == 1, want2MixPosList);
}

bool GodEquipPanelData::canFuse(const FusionSystemDB& formula) const
{
    return fusion->canFuse(formula, false);
}

Text GodEquipPanelData::lackOf(const FusionSystemDB& formula) const
{
    // These are the same three values and job limit that `candidates` searches by, so a change to
    // one has to be made in the other.
    const auto& grade = formula._condition;
    return Global::GetTip(
        "M_S_P_D_11546", formula._jobLimit == 1 ? Global::GetTip("M_S_P_D_11545") : Text(), grade.x,
        ColorFormatHelper::GetColorNameByQuality(int32_t(grade.y)), grade.z);
}

List<DBVector2> GodEquipPanelData::materials() const
{
    return currentEquipConfig ? currentEquipConfig->_consume : List<DBVector2>();
}

void GodEquipPanelData::ShowEquipTargetData()
{
    // The base draws the target first, and the stars are added to it.
    FusionBenchData::ShowEquipTargetData();
    targetEquipStar_go->setActive(bool(currentEquipConfig));
    if (currentEquipConfig)
        itemFace::showStars(targetEquipStar_go, currentEquipConfig->_star);
}

void GodEquipPanelData::ShowSuccessRate()
{
    if (!currentEquipConfig)
        return successRate_lbl->setText({});
    int32_t rate = 0;
    // Each entry pairs a number of pieces with a rate, stored as a hundred times the number shown.
    // With an entry of 3 and 7500, three chosen pieces show 75. A number of pieces without an
    // entry shows 0.
    for (const DBVector2& chance : currentEquipConfig->_successRate)
        if (chance._key == want2MixPosList.size())
            rate = chance._value;
    successRate_lbl->setText(Global::GetTip("G_E_P_D_1", float(rate) / 100));
}

void GodEquipPanelData::OnFreshRedPoint()
{
    constexpr int32_t advanceGoal = 1257;
    targetRedpoint->setActive(RedPointTipsData::HasRedPoint(advanceGoal));
}

void GodEquipPanelData::OpenTargetPanelClick()
{
    // The tip is kept in attriButeTip, so another click reuses it unless it has gone.
    AttrButeTipData::open(attriButeTip, node(), attrButeTip_pref, AttrButeTipData::Advance,
                          dialogDepth);
}

void GodEquipPanelData::HelpClick()
{
    constexpr int32_t godEquipmentHelp = 177;
    Global::ShowHelp(godEquipmentHelp);
}
