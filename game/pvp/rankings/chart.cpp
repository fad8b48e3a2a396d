/*
 * Holds the layout of the charts and turns their rows into text. RankedPlayer::of reads a row of
 * the server into typed fields. Chart::find gives the columns for a chart's type, and
 * RankedPlayer::text writes one such column. The helpers at the end word places and rebirths in
 * the same way for the different ranking rows.
 */
#include "pvp/rankings/chart.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "net/inter_client.h"
#include "tables/titleDB.h"

namespace {

// clang-format off
constexpr Chart charts[] = {
    {100, {"A_R_role_name", "R_DP_D_11666", "R_DD_4"},           Chart::Guild,   Chart::Levels},
    {107, {"A_R_role_name", "C_union",       "p_10189"},          Chart::Guild,   Chart::ShortNumber},
    {110, {"A_R_role_name", "C_union",       "R_DP_D_11667"},     Chart::Guild,   Chart::ShortNumber},
    {111, {"A_R_role_name", "C_union",       "p_10192"},          Chart::Guild,   Chart::ShortNumber},
    {112, {"A_R_role_name", "C_union",       "R_DP_D_11668"},     Chart::Guild,   Chart::Number},
    {114, {"A_R_role_name", "C_union",       "R_DP_D_11669"},     Chart::Guild,   Chart::Number},
    {115, {"A_R_role_name", "PET_NAME",      "A_R_power"},        Chart::PetName, Chart::ShortNumber},
    {117, {"A_R_role_name", "C_union",       "R_DP_D_11670"},     Chart::Guild,   Chart::Number},
    {118, {"A_R_role_name", "C_union",       "R_DP_D_11671"},     Chart::Guild,   Chart::Title},
    {119, {"u_29",          "R_DD_4",        "R_DP_D_11673"},     Chart::Levels,  Chart::Number},
    {120, {"A_R_role_name", "R_DD_4",        "R_DP_D_11674"},     Chart::Levels,  Chart::Number},
    {121, {"A_R_role_name", "R_DD_4",        "F_W_P_1"},          Chart::Levels,  Chart::Number},
    {122, {"R_DP_D_11676",  "R_DP_D_11677",  "R_DP_D_11678"},     Chart::Mate,    Chart::Number},
    {123, {"A_R_role_name", "C_union",       "M_I_T_L_10886"},    Chart::Guild,   Chart::Number},
    {124, {"A_R_role_name", "C_union",       "R_DP_D_11679"},     Chart::Guild,   Chart::Number},
    {125, {"A_R_role_name", "C_union",       "R_DP_D_11680"},     Chart::Guild,   Chart::Number},
    {126, {"A_R_role_name", "C_union",       "R_DP_D_11681"},     Chart::Guild,   Chart::Number},
    {128, {"A_R_role_name", "R_DP_D_11666", "Ranking3D_Tip_3"},  Chart::Guild,   Chart::Number},
    {129, {"A_R_role_name", "R_DP_D_11666", "Ranking3D_Tip_1"},  Chart::Guild,   Chart::Number},
    {130, {"A_R_role_name", "R_DP_D_11666", "Ranking3D_Tip_2"},  Chart::Guild,   Chart::Number},
};
// clang-format on

// Returns the title of an official. It depends on his place in the chart.
Text titleOf(int32_t place)
{
    // Both ends of a title's range count as inside, and the first match in order of id wins. An id
    // without a row is skipped. A place outside all the ranges gives an empty text.
    constexpr int32_t first = 11301, last = 11305;
    for (int32_t id = first; id <= last; ++id)
        if (const Ref<titleDB> title = JsonDB::titleDBDict.get(id))
            if (place >= title->_t_param1 && place <= title->_t_param2)
                return title->_t_title;
    return {};
}

}

const Chart* Chart::find(int32_t type)
{
    // The search yields the end of the table for an unknown type, which becomes null here, so
    // callers must check the result. A found chart lies in a static table: it may be kept, and
    // nobody has to free it.
    const auto chart = std::ranges::find(charts, type, &Chart::type);
    return chart == std::end(charts) ? nullptr : chart;
}

RankedPlayer RankedPlayer::of(const ValueMap& row)
{
    // A missing key gives 0 or an empty text. A row without the fields of a wife therefore still
    // works and leaves the mate empty.
    const auto number = [&](const char* key) { return row.get(key, 0).to<int32_t>(); };
    const auto longNumber = [&](const char* key) { return row.get(key, int64_t()).to<int64_t>(); };
    const auto text = [&](const char* key) { return row.get(key, Text()).to<Text>(); };
    // In a couple's row this is the id of the wife, in a pet's row the name of the pet.
    const Text first = text("DDGuildName");
    // The fields must be named in the order in which the struct declares them, or this won't
    // compile. The text under "DDGuildName" goes both to mate.role, as a number, and to petName.
    // The chart decides which of them has a meaning. The player's guild comes from
    // "DDNewGuildName" instead.
    return {.page = number("DDPage"),
            .player = {.role = longNumber("DDRoleID"),
                       .name = text("DDName"),
                       .level = number("DDLevel"),
                       .portrait = {number("DDHeadId"), number("DDheadBgId"), number("DDGender"),
                                    number("DDJob")},
                       .guild = text("DDNewGuildName")},
            .mate = {.role = BQUtil::ParseInt64(first),
                     .name = text("DDParam2"),
                     .level = number("DDWifeLevel"),
                     .portrait = {number("DDWifeHeadID"), number("DDWifeHeadBgID"),
                                  number("DDWifeGender"), number("DDWifeJob")}},
            .rebirths = number("DDRebornLevel"),
            .mateRebirths = number("DDWifeRebornLevel"),
            .petName = first,
            .pet = longNumber("DDParam3"),
            .value = longNumber("DDParam")};
}

Text RankedPlayer::text(Chart::Column column, int32_t place) const
{
    // Just the title depends on the place; the other columns come from the fields. Levels uses the
    // player's level and not the ranked value. Nothing ends in the default and gives an empty
    // text.
    switch (column) {
    case Chart::Guild: return StringHelper::GetShortName(player.guild);
    case Chart::PetName: return StringHelper::GetShortName(petName);
    case Chart::Levels: return Global::GetTotalLevelString(player.level);
    case Chart::Mate: return StringHelper::GetShortName(mate.name);
    case Chart::Number: return std::to_string(value);
    case Chart::ShortNumber: return StringHelper::GetShortNum(value);
    case Chart::Title: return titleOf(place);
    default: return {};
    }
}

Text Ranking3DUtil::GetQiSprite(int32_t place)
{
    // Place 2 gives "img_ph2". Places 0 and 4 both give an empty text, which showPlace takes as
    // the sign to write a number.
    return place >= 1 && place <= 3 ? "img_ph" + std::to_string(place) : "";
}

void Ranking3DUtil::showPlace(int32_t place, const Ref<Sprite>& flag, const Ref<Label>& number)
{
    const Text sprite = GetQiSprite(place);
    // Flag and number exclude each other. Place 2 shows the flag and empties the label, so that no
    // number from an earlier use of the row remains. Place 4 hides the flag and writes "4".
    flag->node()->setActive(!sprite.empty());
    if (!sprite.empty())
        flag->setSpriteName(sprite);
    number->setText(sprite.empty() ? std::to_string(place) : "");
}

Text Ranking3DUtil::ownPlaceText(const char* unrankedKey)
{
    // The client keeps a single place for all charts, so this must be called after the wanted
    // chart has come and before another replaces it. A place of 0 selects the caller's text for
    // the unranked.
    const int32_t place = Global::mInterClient->mChartMyRank;
    return place ? Global::GetTip("A_P_L_10563", place) : Global::GetTip(unrankedKey);
}

Text Ranking3DUtil::rebirthText(int32_t rebirths)
{
    // Without rebirths the text is empty, so no "0" appears.
    return rebirths > 0 ? Global::GetTip("R_DP_D_11682", rebirths) : "";
}
