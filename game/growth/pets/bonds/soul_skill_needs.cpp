/*
 * Compares what a soul skill needs for its next level with what the player owns. rowOf looks up
 * the row of the skill's current level, the constructor counts pets, stars and materials against
 * it, and canRise joins both into one answer.
 */
#include "growth/pets/bonds/soul_skill_needs.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "growth/pets/pet_system_logic.h"
#include "messages/Slave.h"
#include "messages/SlaveSoulSkill.h"
#include "protocol/records/item_def.h"
#include "tables/pet_baseDB.h"
#include "tables/slave_soul_skillDB.h"

SoulSkillNeeds::SoulSkillNeeds(const slave_soul_skillDB& row)
    : neededStars(std::max(row._need_slave_star, 0))
{
    if (const List<DBVector2> need = TableText::pairs(row._need_slave_num); !need.empty()) {
        race = need[0]._key;
        neededPets = need[0]._value;
    }
    const auto logic = ModelManager::Get<LogicLibrary::PetSystemLogic>();
    for (const auto& [id, pet, _] : logic->petDataDict)
        if (pet->isOwned()) {
            pets += race == 0 || pet->pet_baseDB->_race_type == race;
            stars += pet->state().nType;
        }
    // One shortfall turns the flag false for good, while an empty list leaves it true.
    for (const DBVector2& material : TableText::pairs(row._consume))
        hasMaterial &= InterMsg::InterItemDef::GetItemNumInBag(material._key) >= material._value;
}

Ref<slave_soul_skillDB> SoulSkillNeeds::rowOf(const SlaveSoulSkill::SkillData& skill)
{
    for (const auto& [id, row, _] : JsonDB::slave_soul_skillDBDict)
        if (row->_skill_id == skill.nSkillId && row->_skill_level == skill.nSkillLv)
            return row;
    return nullptr;
}

bool SoulSkillNeeds::canRise(const SlaveSoulSkill::SkillData& skill)
{
    const Ref<slave_soul_skillDB> row = rowOf(skill);
    // A skill below level 1 or on a row without a next level can't rise, whatever the player owns.
    if (!row || skill.nSkillLv < 1 || row->_skill_next_level < 1)
        return false;
    const SoulSkillNeeds needs(*row);
    return needs.hasPets() && needs.hasMaterial;
}
