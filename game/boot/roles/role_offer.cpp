/*
 * Turns the setting into lists of fields and searches them by job and sex. The fields stay text
 * and are parsed on each query.
 */
#include "boot/roles/role_offer.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"

namespace {

// The order is that of the fields in an entry, so a new column belongs at the end.
enum Column {
    ClothColumn,
    WingColumn,
    WeaponColumn,
    JobColumn,
    SexColumn,
    SoulRingColumn,
    DragonGodColumn
};

// A missing field gives no value, which equals no job or sex, so short entries never match.
std::optional<int32_t> numberIn(const List<Text>& fields, Column column)
{
    return column < fields.size() ? std::optional(StringExpand::BQToInt(fields[column]))
                                  : std::nullopt;
}

}

RoleOffer RoleOffer::read()
{
    RoleOffer offer;
    for (const Text& entry :
         TableText::entries(Global::GetGlobalConfig("CREATE_ROLE_MODEL_CONFIG")))
        offer.entries.add(TableText::entries(entry, ';'));
    return offer;
}

bool RoleOffer::offers(int32_t job) const
{
    return std::ranges::any_of(
        entries.view(), [&](const auto& fields) { return numberIn(fields, JobColumn) == job; });
}

bool RoleOffer::offers(int32_t job, int32_t sex) const
{
    return lookOf(job, sex).has_value();
}

// The loop goes on after a match, so a later entry overrides an earlier one. Cloth, wing and
// weapon can be dereferenced because they stand before the job and sex that have just matched.
std::optional<RoleOffer::Look> RoleOffer::lookOf(int32_t job, int32_t sex) const
{
    std::optional<Look> look;
    for (const List<Text>& fields : entries)
        if (numberIn(fields, JobColumn) == job && numberIn(fields, SexColumn) == sex)
            look = {*numberIn(fields, ClothColumn), *numberIn(fields, WingColumn),
                    *numberIn(fields, WeaponColumn), numberIn(fields, SoulRingColumn),
                    numberIn(fields, DragonGodColumn)};
    return look;
}
