#pragma once

#include "engine/names.h"

struct playersystem_attri_csv_jsonDB;
struct playersystem_lua_jsonDB;

// One stage of a growth system such as mount, wings or shield. It joins the rows of two tables.
struct PlayerSystemDef : Object {
    explicit PlayerSystemDef(int32_t key);
    void SetJsonData(const Ref<playersystem_lua_jsonDB>& jd);
    void SetPlayerSystemDef2(const Ref<playersystem_attri_csv_jsonDB>& jd);

    int32_t key, id = 0;
    Text name;
    int32_t grade = 0, star = 0;
    int32_t avata = 0, modeid = 0;  // models
    int32_t next_id = 0;            // the last stage names one that doesn't exist
    int32_t uplevel = 0, reach_bless = 0, max_bless = 0, counttime = 0, upgrade_rate = 0;
    // The two elixirs, and how many of each the system can take at this stage.
    int32_t item1ID = 0, item1Max = 0, item2ID = 0, item2Max = 0;
    int32_t consumeID = 0, consumeNum = 0;  // the price of one advance
    int32_t siglevalue = 0, features = 0;
    int32_t gradeAwardItem1ID = 0, gradeAwardItem1Num = 0;
    int32_t gradeAwardItem2ID = 0, gradeAwardItem2Num = 0;
    Map<int32_t, int32_t> attributecolumn;  // values by attribute
};
