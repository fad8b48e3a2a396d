/*
 * Turns a character's record into pairs of name and value and shows a row for each. Health, attack
 * and speed are built by hand, since the name of the attack depends on the job and the speed needs
 * converting. The others come from a table that ties each type to a field of the record, so a
 * further plain attribute takes just one more line there. The order of that table is the order on
 * the screen.
 */
#include "growth/role/fight_attributes.h"

#include "actors/actor/player3d_move_util.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "protocol/records/character.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

using InterMsg::InterGhost;

namespace {

// A finished line. Both parts are already text, so filling a row only copies them.
struct FightAttribute {
    Text name, value;
};

// Names a field and not a value, so the one constant table serves every character.
struct Row {
    int32_t type;
    // Read as character.*value. A field fits here only if it is an int32_t, as the compiler
    // converts no other type.
    int32_t InterGhost::* value;
    bool isRate = false;  // shown in percent if character_attributeDB says so
};

// The attributes that are listed after health, attack and speed.
constexpr Row rows[] = {
    {AttriType::TYPE_DEF, &InterGhost::denfence},
    {AttriType::TYPE_MDEF, &InterGhost::magic_defence},
    {AttriType::TYPE_SDMG, &InterGhost::sacred_dmg},
    {AttriType::TYPE_SACRED_DEFENCE, &InterGhost::sacred_defence, true},
    {AttriType::TYPE_ACC, &InterGhost::mAccuracy},
    {AttriType::TYPE_DOD, &InterGhost::mDodge},
    {AttriType::TYPE_CR, &InterGhost::mCritRate},
    {AttriType::TYPE_ACR, &InterGhost::anti_crit_rate},
    {AttriType::TYPE_CDR, &InterGhost::crit_dmg_rate, true},
    {AttriType::TYPE_ACDR, &InterGhost::anti_crit_dmg_rate, true},
    {AttriType::TYPE_DEFR, &InterGhost::reduce_defence_rate, true},
    {AttriType::TYPE_ADEFR, &InterGhost::anti_reduce_defence_rate, true},
    {AttriType::TYPE_DB, &InterGhost::dmg_add_rate, true},
    {AttriType::TYPE_DR, &InterGhost::dmg_reduce_rate, true},
    {AttriType::TYPE_SACRED_ADD_RATE, &InterGhost::sacred_add_rate, true},
    {AttriType::TYPE_ADMGD, &InterGhost::sacred_dmg_anti_rate, true},
    {AttriType::TYPE_CSEDMG, &InterGhost::crosssvr_extra_dmg, true},
    {AttriType::TYPE_BOSSEDMG, &InterGhost::boss_extra_dmg, true},
    {AttriType::TYPE_PARALYSIS, &InterGhost::paralysis_rate, true},
    {AttriType::TYPE_APARALYSIS, &InterGhost::anti_paralysis_rate, true},
    {AttriType::TYPE_REDUCEWSPD, &InterGhost::reduce_walkspeed_rate, true},
    {AttriType::TYPE_AREDUCEWSPD, &InterGhost::anti_reduce_walkspeed_rate, true},
    {AttriType::TYPE_PVP_DMG_ADD, &InterGhost::pvp_dmg_add_rate, true},
    {AttriType::TYPE_PVP_DMG_REDUCE, &InterGhost::pvp_dmg_reduce_rate, true},
    {AttriType::TYPE_REDNAME, &InterGhost::mPKValue},
};

// The speed in the player's own record is converted in another way than that in another player's.
List<FightAttribute> attributesOf(const InterGhost& character)
{
    // Compares addresses, not ids. A copy of the player's own record would count as another
    // player's, and its job and speed would be read in that way.
    const bool isOwn = &character == world::self().get();
    // The job comes from mJob for the player himself and from mGhostJob for others. It decides
    // which name the attack gets below.
    const int32_t job = isOwn ? world::self()->mJob : character.mGhostJob;
    const int32_t speed = isOwn ? Player3DMoveUtil::ConvertMainMoveSpeed(character.mWalkSpeed)
                                : Player3DMoveUtil::ConvertMoveSpeed(character.mWalkSpeed);
    // These three lead the list because they are added first. The list is const, but List still
    // lets add append to it.
    const List<FightAttribute> attributes{
        {Global::GetAttributeNameWithSpace(AttriType::TYPE_VITALITY),
         std::to_string(character.mMaxHp)},
        {StringHelper::AddAttributeNameWithSpace(Global::GetJobAttackType(job)),
         std::to_string(character.power)},
        {Global::GetAttributeNameWithSpace(AttriType::TYPE_WSPD), std::to_string(speed)},
    };
    // A rate goes to GetAttributeNum, which gets the type and so can choose the form. Other values
    // are written as they are: a dodge of 350 shows as "350".
    for (const auto& [type, value, isRate] : rows)
        attributes.add({Global::GetAttributeNameWithSpace(type),
                        isRate ? Global::GetAttributeNum(type, float(character.*value))
                               : std::to_string(character.*value)});
    return attributes;
}

}

void showFightAttributes(const AnyNode& grid, const Ref<AttributeRow>& blueprint,
                         const InterGhost& character)
{
    // The record is read only while the list is built, and the rows get finished texts. A later
    // change in the record shows only after another call.
    showRows(grid, blueprint, attributesOf(character),
             [](AttributeRow& row, const FightAttribute& attribute) {
                 row.name_lbl->setText(attribute.name);
                 row.value_lbl->setText(attribute.value);
             });
}
