/*
 * Answers what state a trigram is in and what can be done with it: whether it is open, can gain a
 * level, or can be fed up to one. Each answer combines the trigram's state from guaZhengData with
 * the table row of its level and, for feeding, with the bag. The tests for single trigrams feed
 * the ones over the whole array, which drive red points and conditions elsewhere. A missing row
 * counts as closed, and a missing next row marks the highest level.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "growth/talismans/refining_logic.h"
#include "messages/Wing.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "tables/GossipArrayDB.h"
#include "tables/refineSpirit_publicDB.h"

#include <fmt/format.h>

using Logic = WingLianLingPanelLogic;

static Ref<GossipArrayDB> rowOf(const Logic::Gua& gua)
{
    return gua ? Logic::GetGossipArrayDB(gua->nId, gua->nLevel) : nullptr;
}

static bool isAtTheTop(const Logic::Gua& gua)
{
    // Reads gua without a check, so callers first make sure that a row was found for it.
    return !Logic::GetGossipArrayDB(gua->nId, gua->nLevel + 1);
}

// Returns how much experience the player's materials of this list give.
static int64_t supplyOf(const Text& materials)
{
    int64_t supply = 0;
    // The count is widened to 64 bits before the multiplication, so large stacks can't overflow.
    // Three pieces worth 50 and two worth 200 give 550.
    for (const DBVector2& material : TableText::pairs(materials))
        supply += int64_t(InterMsg::InterItemDef::GetItemNum(material._key)) * material._value;
    return supply;
}

Logic::Gua Logic::GetGwUpPanelItemData(int32_t gua) const
{
    for (const Gua& known : guaZhengData)
        if (known->nId == gua)
            return known;
    return nullptr;
}

Ref<refineSpirit_publicDB> Logic::GetRefineSpirit_PublicDB()
{
    return JsonDB::refineSpirit_publicDBDict.get(1);
}

List<int32_t> Logic::guaIds()
{
    const Ref<refineSpirit_publicDB> settings = GetRefineSpirit_PublicDB();
    return TableText::numbers(settings ? settings->_guaItemId : "", ';');
}

Ref<GossipArrayDB> Logic::GetGossipArrayDB(int32_t gua, int32_t level)
{
    constexpr int32_t levels = 1000;
    // Levels outside 0 to 999 get null without a lookup. So the search for a next level also ends
    // at 999.
    const bool hasKey = InterMsg::InterItemDef::IsBaGuaItem(gua) && level >= 0 && level < levels;
    return hasKey ? JsonDB::GossipArrayDBDict.get(TableKeys::gossipArray(gua, level)) : nullptr;
}

Text Logic::guaSprite(int32_t gua, int32_t state, int32_t level)
{
    const Ref<GossipArrayDB> ofLevel = GetGossipArrayDB(gua, level);
    // If this level has no row, the pictures come from the row of the default level.
    const Ref<GossipArrayDB> row = ofLevel ? ofLevel : GetGossipArrayDB(gua);
    const List<Text> sprites = TableText::entries(row ? row->_stateIcon : "", ';');
    // The state is a place in the list of pictures and must not be negative. A place past the end
    // gives an empty name.
    return state < sprites.size() ? sprites[state] : "";
}

bool Logic::GuaItemIsOpen(const Ref<GossipArrayDB>& row)
{
    return row && Global::mInterClient->mMainCharacter->mLevel >= row->_open_level;
}

int32_t Logic::experienceOf(const Gua& gua, int32_t need)
{
    // A need without an entry in the experience list counts as not fed at all.
    return need < gua->expList.size() ? gua->expList[need]->nExp : 0;
}

bool Logic::GuaItemIsCanUpLevel(const Gua& gua)
{
    const Ref<GossipArrayDB> row = rowOf(gua);
    // The test for being open comes first and also catches a null gua, which isAtTheTop would
    // dereference.
    if (!GuaItemIsOpen(row) || isAtTheTop(gua))
        return false;
    const List<DBVector2> needs = TableText::pairs(row->_level_exp);
    for (int32_t i = 0; i < needs.size(); ++i)
        if (experienceOf(gua, i) < needs[i]._value)
            return false;
    const List<DBVector2> cost = TableText::pairs(row->_level_cost);
    // A row without a cost can't be raised by this test.
    return !cost.empty() && CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(
                                cost[0]._key, cost[0]._value, false, false);
}

bool Logic::GuaItemIsCanUpExp(const Gua& gua)
{
    constexpr int32_t yang = 100;
    const Ref<GossipArrayDB> row = rowOf(gua);
    const Ref<refineSpirit_publicDB> settings = GetRefineSpirit_PublicDB();
    // A closed trigram passes here, so callers have to ask GuaItemIsOpen themselves.
    if (!GuaItemIsOpen(row) || !settings)
        return true;
    // What is missing is summed by kind, and surplus in one need doesn't cover another. With 40 of
    // 100 yang and 80 of 50 yin, yangLack is 60 and yinLack is 0, so the sun materials must give
    // at least 60 and the shade ones aren't looked at.
    int64_t yangLack = 0, yinLack = 0;
    const List<DBVector2> needs = TableText::pairs(row->_level_exp);
    for (int32_t i = 0; i < needs.size(); ++i)
        (needs[i]._key == yang ? yangLack : yinLack) +=
            std::max<int64_t>(int64_t(needs[i]._value) - experienceOf(gua, i), 0);
    // If nothing is lacking, the answer is false: there is nothing left to feed, and
    // GuaItemIsCanUpLevel covers that case.
    return yangLack + yinLack > 0 && !isAtTheTop(gua) &&
           (yangLack == 0 || supplyOf(settings->_sun_exp) >= yangLack) &&
           (yinLack == 0 || supplyOf(settings->_shade_exp) >= yinLack);
}

bool Logic::MainGoToGuaUpLvPanelBtnRpState() const
{
    return std::ranges::any_of(guaZhengData.view(), [](const Gua& gua) {
        return GuaItemIsOpen(rowOf(gua)) && (GuaItemIsCanUpLevel(gua) || GuaItemIsCanUpExp(gua));
    });
}

bool Logic::GuaIsAllGetToOpenCondition() const
{
    // Also true while guaZhengData is empty.
    return std::ranges::all_of(guaZhengData.view(),
                               [](const Gua& gua) { return GuaItemIsOpen(rowOf(gua)); });
}

int32_t Logic::GetGuaLevel() const
{
    // This start value is also the result when no trigram is known.
    int32_t lowest = 999;
    for (const Gua& gua : guaZhengData)
        lowest = std::min(lowest, gua->nLevel);
    return lowest;
}

Text Logic::AttrValueGetPercent(int32_t attrValue, int32_t decimalPlaces, float multile)
{
    // Other numbers of decimals fall back to none. A value of 1250 with a multile of 100 and one
    // decimal gives "12.5%".
    const int32_t decimals = decimalPlaces == 1 || decimalPlaces == 2 ? decimalPlaces : 0;
    return fmt::format("{:.{}f}%", attrValue / double(multile), decimals);
}
