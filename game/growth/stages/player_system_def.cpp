/*
 * Turns the rows of two tables into the typed fields of one growth stage. The two setters fill
 * separate fields, so they can run in either order. A text column with too few pairs leaves its
 * fields as they were, which is 0 on a fresh object.
 */
#include "growth/stages/player_system_def.h"

#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "tables/playersystem_attri_csv_jsonDB.h"
#include "tables/playersystem_lua_jsonDB.h"

PlayerSystemDef::PlayerSystemDef(int32_t key) : key(key) {}

static void take(DBVector2 pair, int32_t& item, int32_t& count)
{
    item = pair._key;
    count = pair._value;
}

void PlayerSystemDef::SetJsonData(const Ref<playersystem_lua_jsonDB>& jd)
{
    id = jd->_id;
    name = jd->_name;
    // The grade is the thousands and hundreds digits of the id: 1020305 % 10000 is 305, and 305 /
    // 100 gives 3.
    grade = id % 10000 / 100;
    star = jd->_star;
    avata = jd->_avata;
    modeid = jd->_modeid;
    next_id = jd->_next_id;
    uplevel = jd->_uplevel;
    reach_bless = jd->_reach_bless;
    max_bless = jd->_max_bless;
    counttime = jd->_counttime;
    upgrade_rate = jd->_upgrade_rate;
    siglevalue = jd->_siglevalue;

    // Both pairs must be there, otherwise neither is taken.
    if (const List<DBVector2> pills = TableText::pairs(jd->_danuse); pills.size() >= 2) {
        take(pills[0], item1ID, item1Max);
        take(pills[1], item2ID, item2Max);
    }
    if (const List<DBVector2> price = TableText::pairs(jd->_consume); !price.empty())
        take(price[0], consumeID, consumeNum);
    if (const List<DBVector2> awards = TableText::pairs(jd->_award); awards.size() >= 2) {
        take(awards[0], gradeAwardItem1ID, gradeAwardItem1Num);
        take(awards[1], gradeAwardItem2ID, gradeAwardItem2Num);
    }
}

void PlayerSystemDef::SetPlayerSystemDef2(const Ref<playersystem_attri_csv_jsonDB>& jd)
{
    // A second call must not keep attributes of the former row.
    attributecolumn.clear();
    // An entry that gives no pair is logged and skipped, and an empty one is skipped silently.
    for (const Text& entry : TableText::entries(jd->_attributecolumn))
        if (const List<DBVector2> attribute = TableText::pairs(entry); !attribute.empty())
            attributecolumn.set(attribute[0]._key, attribute[0]._value);
        else if (!entry.empty())
            LoggerHelper::Error("属性配置格式出错: " + entry);
    features = jd->_features;
}
