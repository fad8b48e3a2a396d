/*
 * Rates the player by looking up numbers in step tables. GetScore turns the player's power into a
 * percentage of the power recommended for his level, and the score table turns that into a text.
 * The tables from the global configuration are parsed on first use and then kept. While there is
 * no player character, the lookups give 0 or an empty text.
 */
#include "settings/stronger/change_stronger_logic.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/ChangeStronger.h"
#include "protocol/records/character.h"
#include "tables/BecomeStrong_infoDB.h"
#include "world/map/current_map.h"

using LogicLibrary::ChangeStrongerLogic;

namespace {

// Returns the value of the last step that the number has reached, or else that of the first step.
template<class Step>
decltype(Step::_value) stepAt(const List<Step>& steps, int32_t number)
{
    if (steps.empty())
        return {};
    // The steps must be in ascending order, as the search stops at the first one not reached. With
    // keys 1, 10 and 20, the number 15 gives the value of 10, and 0 that of 1.
    int reached = 0;
    while (reached + 1 < steps.size() && number >= steps[reached + 1]._key)
        ++reached;
    return steps[reached]._value;
}

// Returns the rating for a percentage. The setting has its thresholds in hundredths of a percent.
Text ratingAt(const List<DBVector2S>& known, const char* setting, int32_t percent)
{
    if (known.empty())
        for (const Text& entry : TableText::entries(Global::GetGlobalConfig(setting))) {
            const List<Text> parts = TableText::entries(entry, ';');
            DBVector2S band;
            if (parts.size() == 2) {
                // The division drops the remainder: 8050 becomes 80.
                band._key = BQUtil::ParseInt(parts[0]) / 100;
                band._value = parts[1];
            }
            known.add(band);
        }
    return stepAt(known, percent);
}

}

void ChangeStrongerLogic::SendGetAllDataRequest()
{
    Global::SendLuaMsg(ProtoName, 100);
}

void ChangeStrongerLogic::UpdateChangeStrongerAllData(
    const Ref<ChangeStronger::S_C_ChangeStrongeData>& values)
{
    // The data isn't kept here, so whoever needs it must be listening when the event is sent.
    MsgDispatch::SendMsg(ChangeStrongerAllData, values);
}

int64_t ChangeStrongerLogic::GetRecommendPower()
{
    if (powerArr.empty())
        powerArr = TableText::longPairs(Global::GetGlobalConfig("BECOMESTRONG_POWER_CONFIG"));
    return world::self() ? stepAt(powerArr, world::self()->mLevel) : 0;
}

Text ChangeStrongerLogic::GetScore()
{
    if (!world::self())
        return {};
    return ratingAt(scoreArr, "BECOMESTRONG_SCORE_CONFIG",
                    percentOf(world::self()->mAllce, GetRecommendPower()));
}

int32_t ChangeStrongerLogic::GetMaxPower(const Ref<BecomeStrong_infoDB>& db)
{
    return db && world::self() ? stepAt(db->_maxconfig, world::self()->mLevel) : 0;
}

Text ChangeStrongerLogic::GetStateStr(int32_t percent)
{
    return world::self() ? ratingAt(commentArr, "BECOMESTRONG_COMMENT_CONFIG", percent) : Text();
}

List<Ref<BecomeStrong_infoDB>> ChangeStrongerLogic::GetPageItemsDB(int32_t pageType)
{
    const List<Ref<BecomeStrong_infoDB>> ways = JsonDB::BecomeStrong_infoDBDict.values();
    ways.removeIf([=](const Ref<BecomeStrong_infoDB>& way) { return way->_page != pageType; });
    return ways;
}

int32_t ChangeStrongerLogic::percentOf(int64_t value, int64_t most)
{
    using Percent = std::numeric_limits<int32_t>;
    // This avoids a division by zero, and the minimum makes stepAt fall back to the first step.
    if (most == 0)
        return Percent::min();
    // 4500 of 6000 gives 75, and fractions are cut off. Working in double keeps 100 * value from
    // overflowing. The clamp has to come before the cast, because converting a double outside the
    // range of int32_t is undefined.
    return int32_t(
        std::clamp<double>(100 * double(value) / double(most), Percent::min(), Percent::max()));
}
