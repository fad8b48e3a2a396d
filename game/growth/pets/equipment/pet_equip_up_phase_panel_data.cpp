/*
 * Supplies the fusion bench with the rules for pets' equipment. readFormulas files the formulas by
 * the grade and sub type of the piece they make, candidates offers bag pieces that suit the chosen
 * formula, and isReady reports when three are picked. The shared state, such as the chosen formula
 * and the picked positions, lives in the base class.
 */
#include "growth/pets/equipment/pet_equip_up_phase_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "equipment/fusion/material_system_logic.h"
#include "protocol/records/item_def.h"
#include "tables/FusionSystemDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"

#include <fmt/format.h>

using LogicLibrary::MaterialSystemLogic;

PetEquipUpPhasePanelData::PetEquipUpPhasePanelData()
{
    constexpr int32_t claws = 3301;
    curSelectEquipPos = claws;
}

void PetEquipUpPhasePanelData::readFormulas()
{
    // A product of phase 3 and quality 4 is filed under "3_4", then by its sub type; a formula
    // whose product has no row is left out.
    for (const auto& [id, formula, _] : JsonDB::FusionSystemDBDict)
        if (formula->_type == MaterialSystemLogic::petEquipType)
            if (const Ref<itemdefDB> made = JsonDB::itemdefDBDict.get(formula->_mergeID))
                enter(fmt::format("{}_{}", made->_phase, made->_quality), made->_sub_type, formula);
}

int32_t PetEquipUpPhasePanelData::positionOf(int32_t typeId) const
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(typeId);
    return row ? row->_sub_type : 0;
}

bool PetEquipUpPhasePanelData::isPiece(int32_t typeId) const
{
    return InterMsg::InterItemDef::IsPetEquip(typeId);
}

bool PetEquipUpPhasePanelData::uses(const FusionSystemDB&, const InterMsg::InterItem&) const
{
    // No formula turns a piece down here; the narrowing by grade happens in candidates.
    return true;
}

List<PetEquipUpPhasePanelData::Item> PetEquipUpPhasePanelData::candidates() const
{
    if (!currentEquipConfig)
        return {};
    const auto& grade = currentEquipConfig->_condition;
    return fusion->GetPetEquipBagItemList(int32_t(grade.x), int32_t(grade.y), want2MixPosList);
}

bool PetEquipUpPhasePanelData::canFuse(const FusionSystemDB& formula) const
{
    return fusion->canFuse(formula, true);
}

Text PetEquipUpPhasePanelData::lackOf(const FusionSystemDB& formula) const
{
    return Global::GetTip("P&P_E_U_P_P_D&1", formula._condition.x,
                          ColorFormatHelper::GetColorNameByQuality(int32_t(formula._condition.y)));
}

bool PetEquipUpPhasePanelData::isReady() const
{
    constexpr int32_t pieces = 3;
    return want2MixPosList.size() == pieces;
}

void PetEquipUpPhasePanelData::HelpClick()
{
    constexpr int32_t fusionHelp = 212;
    Global::ShowHelp(fusionHelp);
}
