/*
 * Turns a table row of a VIP grade into the object that the lists show, and reads reward texts
 * into items with counts.
 */
#include "economy/vip/vip_ui_def.h"

#include "config/table_text.h"
#include "core/text/parse.h"
#include "tables/vipuiDB.h"

Ref<VIPUIDef> VIPUIDef::CreateFromJson(const Ref<vipuiDB>& row)
{
    const auto grade = make<VIPUIDef>();
    grade->id = row->_id;
    grade->word = row->_word;
    grade->name = row->_name;
    grade->sprite_name = row->_sprite_name;
    grade->needDiamond = row->_need_diamond;
    return grade;
}

List<Ref<VIPUIRewardDef>> VIPUIDef::MakeRewardDefList(const Text& rewards)
{
    const List<Ref<VIPUIRewardDef>> list;
    for (const Text& entry : TableText::entries(rewards)) {
        const List<Text> parts = TableText::entries(entry, '#');
        list.add(make<VIPUIRewardDef>());
        list.back()->itemID = BQUtil::ParseInt(parts[0]);
        // "1170#3" gives item 1170 with 3 pieces. An entry without a count, such as "1170", gets
        // 0, not 1.
        list.back()->number = parts.size() > 1 ? BQUtil::ParseInt(parts[1]) : 0;
    }
    return list;
}
