/*
 * Wraps a guild skill's row and splits its attribute text into a type and an amount: "3;50" gives
 * 3 and 50. With fewer than two parts both stay 0.
 */
#include "combat/skills/union_skill_def.h"

#include "config/table_text.h"
#include "core/text/parse.h"
#include "tables/guildskilldefDB.h"

UnionSkillDef::UnionSkillDef(const Ref<guildskilldefDB>& row)
    : DB(row ? row : make<guildskilldefDB>())
{
    // The row is a fresh one here, so DB is never null and the icon is set without touching the
    // table.
    constexpr int32_t noIcon = -1;
    if (!row)
        DB->_t_icon = noIcon;
    const List<Text> addition = TableText::entries(DB->_t_attack_addition1, ';');
    if (addition.size() < 2)
        return;
    t_addition_type = StringExpand::BQToInt(addition[0]);
    t_attack_addition = StringExpand::BQToInt(addition[1]);
}
