/*
 * Turns numbers of the game, such as job, level, VIP level, icon id, realm and model id, into the
 * names, sprites, colours and tiers that the UI shows. Many functions look up a single row, in the
 * small tables below or in a config table, and give a fallback or an empty text if there is none.
 * The level functions split a total level into a reborn level and a rest with the thresholds of
 * awakenDB. The VIP tiers come from a config text, which is parsed into dic_VipName when a tier is
 * first needed.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/awakenDB.h"
#include "tables/fashionsystemDB.h"
#include "tables/headiconDB.h"
#include "tables/realm_base_infoDB.h"
#include "tables/vipuiDB.h"
#include "ui/color_format_helper.h"

#include <fmt/format.h>

namespace {

struct Job {
    int32_t id;
    const char *nameKey, *sprite;
    Color color;
    bool isCharacter;
};
const Job jobs[] = {
    {100, "G_10431", "img_jianzun", {1, 0, 0, 1}, true},
    {101, "G_10432", "img_shennu", {0, 1, 1, 1}, true},
    {102, "G_10433", "img_yuhuang", {0, 1, 0, 1}, true},
    {103, "G_10434", "img_xiuluo", {1, 0, 0, 1}, false},
    {0, "G_10435", "", {1, 1, 1, 1}, false},  // any other job
};

// An unknown id gets the last row of the table, so the row with id 0 has to stay at the end. Job
// 105, for example, gets the name G_10435, no sprite and the colour white.
const Job& jobOf(int32_t id)
{
    const auto* job = std::ranges::find(jobs, id, &Job::id);
    return job == std::end(jobs) ? std::end(jobs)[-1] : *job;
}

struct ModelKind {
    int32_t first, last;  // ids of models, in thousands
    int32_t kind;
};
// Both ends of a range belong to it, and the ids between the ranges, such as 39 or 52, have no
// kind.
constexpr ModelKind modelKinds[] = {
    {36, 36, 3}, {37, 37, 2}, {38, 38, 5}, {40, 40, 4}, {41, 41, 6}, {45, 45, 24},
    {50, 51, 1}, {55, 55, 1}, {60, 61, 0}, {65, 65, 0}, {91, 91, 0},
};

// An id of 0 or less means that no look is chosen, and the table isn't asked. An id without a row
// gets the plain sprite too.
Text spriteOfLook(int32_t fashionId, const char* plain)
{
    const Ref<fashionsystemDB> row =
        fashionId > 0 ? JsonDB::Get_fashionsystemDB(fashionId) : nullptr;
    return row ? row->_spriteName : plain;
}

}

Text Global::GetJobString(int32_t job)
{
    return GetTip(jobOf(job).nameKey);
}

Text Global::GetJobSpr(int32_t id)
{
    return jobOf(id).sprite;
}

Color Global::GetJobColor(int32_t job)
{
    return jobOf(job).color;
}

bool Global::IsCharacter(int32_t job)
{
    return jobOf(job).isCharacter;
}

int32_t Global::GetTotalLevel(const Ref<InterMsg::InterGhost>& ig)
{
    return ig->mLevel;
}

int32_t Global::GetRebornLevel(int64_t level)
{
    int32_t reborn = 0;
    // Stopping at the first threshold that isn't passed works only while the rows come in
    // ascending order of _needlv. A level equal to the threshold still counts as the reborn level
    // before. If level 1 needs 100 and level 2 needs 200, a total of 100 gives 0, and 101 gives 1.
    for (const auto& awaken : JsonDB::awakenDBDict) {
        if (awaken.value->_needlv >= level)
            break;
        reborn = awaken.value->_level;
    }
    return reborn;
}

int32_t Global::GetReduceLevel(const Ref<InterMsg::InterGhost>& ig)
{
    return GetReduceLevel(ig->mRebornLevel, ig->mLevel);
}

// Gives the part of the level gained since the last rebirth. A reborn level without a row leaves
// the total as it is.
int32_t Global::GetReduceLevel(int32_t rebornLevel, int32_t totalLevel)
{
    const Ref<awakenDB> awaken = JsonDB::Get_awakenDB(rebornLevel);
    return awaken ? totalLevel - awaken->_needlv : totalLevel;
}

// Writes the reborn level, its word and the rest. If reborn level 1 needs 100, a total of 150
// becomes "1", the tip I_C_10237 and "50". The ending G_10437 is added only below the first
// rebirth or without a row. The unnamed flag has no effect.
Text Global::GetTotalLevelString(int64_t totalLevel, bool, bool isCharacter,
                                 bool alwaysShowRebornLevel)
{
    const int32_t reborn = GetRebornLevel(totalLevel);
    const Ref<awakenDB> awaken = JsonDB::Get_awakenDB(reborn);
    if (!awaken)
        return std::to_string(totalLevel) + GetTip("G_10437");

    Text text;
    if (reborn > 0 || alwaysShowRebornLevel) {
        text = isCharacter ? NumberToCharacter(reborn) : std::to_string(reborn);
        text += GetTip("I_C_10237");
    }
    text += std::to_string(totalLevel - awaken->_needlv);
    return reborn < 1 ? text + GetTip("G_10437") : text;
}

Text Global::GetVipName(int32_t vip, bool neeedVipSuffix)
{
    if (vip < 1 || vip > 3)
        return {};
    // Each tier has two neighbouring keys, the first with the suffix. Tier 1 uses G_10438 and
    // G_10439, tier 3 uses G_10442 and G_10443.
    return GetTip("G_" + std::to_string(10436 + 2 * vip + (neeedVipSuffix ? 0 : 1)));
}

void Global::InitVipName()
{
    // A filled map is kept, so the config text is not parsed again.
    if (!dic_VipName.empty())
        return;
    // Each entry has the form "level;name". Entries with fewer than two parts are skipped.
    for (const Text& tier : TableText::entries(GetGlobalConfig("VIP_NAME"))) {
        const List<Text> parts = TableText::entries(tier, ';');
        if (parts.size() >= 2)
            dic_VipName.set(StringExpand::BQToInt(parts[0]), parts[1]);
    }
}

// Finds the last tier that begins strictly below the level, which relies on ascending keys. With
// tiers at 0, 3 and 6, level 3 gives 0, and level 4 gives 3. GetVipLv then counts from 1 within a
// tier: level 3 is 3, and level 4 is 1.
int32_t Global::GetVipNameChangeLv(int32_t mlv)
{
    InitVipName();
    int32_t tier = 0;
    for (const auto& next : dic_VipName) {
        if (next.key >= mlv)
            break;
        tier = next.key;
    }
    return tier;
}

int32_t Global::GetVipLv(int32_t mlv)
{
    return mlv - GetVipNameChangeLv(mlv);
}

Text Global::GetVipName(int32_t mlv)
{
    // This call also fills dic_VipName, so it has to come before the lookup.
    const int32_t tier = GetVipNameChangeLv(mlv);
    return dic_VipName.get(tier);
}

Text Global::GetVipNameFromDB(int32_t mLv)
{
    // The rows are keyed by a hundred times the level, so level 4 reads row 400.
    const Ref<vipuiDB> row = JsonDB::Get_vipuiDB(mLv * 100);
    return row ? row->_vip_name : Text();
}

// The row decides which parts its sprite name gets. With both flags set, sex 1 and job 101 add
// "_1_101" to the default name. Without a row the name is "head_1_101".
Text Global::GetPlayerHeadIconName(int32_t id, int32_t sex, int32_t job, bool)
{
    const Ref<headiconDB> row = id > 0 ? JsonDB::Get_headiconDB(id) : nullptr;
    if (!row)
        return fmt::format("head_{}_{}", sex, job);
    Text name = row->_icon_default;
    if (row->_use_sex > 0)
        name += "_" + std::to_string(sex);
    if (row->_use_job > 0)
        name += "_" + std::to_string(job);
    return name;
}

Text Global::GetSelfHeadIconName(bool isMain)
{
    const InterMsg::InterCharacter& self = *mInterClient->mMainCharacter;
    return GetPlayerHeadIconName(self.GetHeadIcon(), self.mGender, self.mJob, isMain);
}

Text Global::GetJobHeadIconName(int32_t sex, int32_t job)
{
    return fmt::format("head0_{}_{}", sex, job);
}

Text Global::GetBigHeadIcon(int32_t sex, int32_t job)
{
    return GetJobHeadIconName(sex, job);
}

Text Global::GetPlayerHeadIconBgName(int32_t id)
{
    return spriteOfLook(id, "headIcon_kuang00");
}

Text Global::GetSelfHeadIconBgName()
{
    return GetPlayerHeadIconBgName(mInterClient->mMainCharacter->GetFashionIconBg());
}

Text Global::GetPlayerChatBubbleName(int32_t id)
{
    return spriteOfLook(id, "img_ltqp1");
}

Text Global::GetSelfChatBubbleName()
{
    return GetPlayerChatBubbleName(mInterClient->mMainCharacter->GetFashionChatItemBg());
}

Text Global::GetRealmName(int32_t RealmLevel)
{
    const Ref<realm_base_infoDB> row = JsonDB::Get_realm_base_infoDB(RealmLevel);
    return row ? row->_name : Text();
}

Text Global::GetRealmColor(int32_t RealmLevel)
{
    const Ref<realm_base_infoDB> row = JsonDB::Get_realm_base_infoDB(RealmLevel);
    return row ? ColorFormatHelper::GetHexColorByQuality(row->_quality) : Text();
}

int32_t Global::GetModelType(int32_t avata)
{
    // The division drops the last three digits, so model 50123 is looked up as 50 and has kind 1.
    const int32_t thousands = avata / 1000;
    for (const ModelKind& row : modelKinds)
        if (thousands >= row.first && thousands <= row.last)
            return row.kind;
    return -1;
}
