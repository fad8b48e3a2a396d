/*
 * Goes once through the table of spirit pets and builds two results from it: a text with every
 * buff found, and the attribute totals with their fight power.
 */
#include "growth/spirit_pets/spirit_pet_totals.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/list.h"
#include "growth/spirit_pets/spirit_pet_row.h"
#include "tables/bufftriggerDB.h"
#include "tables/spirit_petDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/panels/ui_manager.h"
#include "world/scene/display_ground.h"

void LCImfodata::Init(const Value& param)
{
    const Pets pets = param.to<Pets>();
    const Map<int32_t, int64_t> sum;
    Text buffs;
    for (const auto& [id, pet, _] : JsonDB::spirit_petDBDict) {
        // Shown ranks above Active and counts too. A pet without a record is Unknown, which is
        // below both.
        const bool isActive = stateOf(pets.get(id)) >= SpiritPetState::Active;
        // Pets that aren't active add 0, which still enters their attribute keys. An active pet
        // with 100 and a locked one with 50 of the same key give 100.
        for (const DBVectorL2& attribute : pet->_attribute)
            sum[int32_t(attribute._key)] += isActive ? attribute._value : 0;
        if (const auto buff = DisplayGround::GetBufftriggerDB(pet->_buff_type_id, 1))
            buffs +=
                pet->_name + ": " + Global::GetBuffDesc(buff->_buff_type_id, buff->_desc) + "\n";
    }
    buffs_lbl->setText(buffs);
    const Attributes attributes = sum;
    showAttributes(AttGrid, AttPrafab, attributeLines(attributes));
    LCzzl->setText(Global::GetTip("LCI_11423") + std::to_string(attributes.fightPower()));
}

void LCImfodata::OnCloseClick()
{
    UIManager::Close("lingchonginformation");
}
