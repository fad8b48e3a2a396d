/*
 * Decides whether a piece of equipment can be improved right now, which is what a red point tells
 * the player. The checks for a piece share one path: they fetch its definition, look up the table
 * row for the next step and compare the price with what the hero holds. Without a hero,
 * definitionOf returns null and these checks end with false. Material is counted through holds and
 * CountItemNum, which leave out the piece itself, so that it can't pay for its own advance.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "growth/stages/player_system_def.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/EquipImproveDB.h"
#include "tables/EquipUpgradeDB.h"
#include "tables/hjwq_make_configDB.h"
#include "tables/itemdefDB.h"
#include "tables/pray_consume_lua_jsonDB.h"
#include "tables/upgradesys_luaDB.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/map/current_map.h"
#include "world/scene/display_ground.h"

using InterMsg::InterItemDef;

namespace {

// The largest number, so that a search for the lowest level can start from it; it also says that
// there is nothing to wash.
constexpr int32_t noLevel = std::numeric_limits<int32_t>::max();

Ref<itemdefDB> definitionOf(const Ref<InterMsg::InterItem>& item)
{
    // Callers rely on this: once they have a definition, they may use world::self() without a test
    // of their own.
    return world::self() ? itemRow(item) : nullptr;
}

// Returns whether a piece of this type can be worn. The rank is the number of rebirths, or for an
// amulet the grade of its growth system.
bool canWear(int32_t typeId, int32_t rank)
{
    const Ref<itemdefDB> definition = itemRow(typeId);
    return definition && rank >= definition->_need_param;
}

int32_t gradeIn(int32_t systemType)
{
    // Null if the hero lacks this system, and the grade is then 0. If stages of grades 3 and 5
    // share his model, the result is 5.
    const int32_t* model = world::self()->mPlayerSystem.find(systemType);
    int32_t grade = 0;
    for (const auto& [id, stage, _] : DisplayGround::playerSystemDefDic)
        if (model && stage->avata == *model)
            grade = std::max(grade, stage->grade);
    return grade;
}

}

bool RedPointTipsData::ShengJiePoint(const Ref<InterItem>& it, int32_t systemtype)
{
    const Ref<itemdefDB> piece = definitionOf(it);
    if (!piece || piece->_can_up_l < 1)
        return false;
    // A needed job of 0 suits every hero.
    if (piece->_need_job != 0 && piece->_need_job != world::self()->mJob)
        return false;
    const Ref<EquipUpgradeDB> step = JsonDB::EquipUpgradeDBDict.get(it->mTypeID);
    if (!step || step->_next_equip_id < 1)
        return false;
    // An advance may ask for an item, another piece, both or neither. An empty text or "0" asks
    // for nothing.
    for (const Text& need : {step->_need_item, step->_need_equip})
        if (!need.empty() && need != "0" && !holds(need, it))
            return false;
    // A piece at a position of 0 or more is not worn, so the hero needn't be able to wear the
    // result yet.
    if (it->mPosition >= 0)
        return true;

    // A worn piece must still fit the hero after its advance.
    const bool isAmulet = InterItemDef::isAmulet(it->mTypeID);
    // For an amulet the grade stands in for both the level and the number of rebirths in the tests
    // below.
    const int32_t level = isAmulet ? gradeIn(systemtype) : world::self()->mLevel;
    return level >= step->_need_level &&
           canWear(step->_next_equip_id, isAmulet ? level : world::self()->mRebornLevel);
}

bool RedPointTipsData::ShengPinPoint(const Ref<InterItem>& it)
{
    const Ref<itemdefDB> piece = definitionOf(it);
    if (!piece || piece->_can_up_q <= 0)
        return false;
    const Ref<EquipImproveDB> step = JsonDB::EquipImproveDBDict.get(it->mTypeID);
    // As with the advance, only a worn piece must fit the hero afterwards, but here the rebirths
    // alone decide.
    return step && holds(step->_need_item, it) &&
           (it->mPosition >= 0 || canWear(step->_next_equip_id, world::self()->mRebornLevel));
}

bool RedPointTipsData::RefinePoint(const Ref<InterItem>& it)
{
    constexpr int32_t refiningMaterial = 34;
    const Ref<itemdefDB> piece = definitionOf(it);
    if (!piece || piece->_refine_cnt < 1)
        return false;
    const int32_t kind = SelectCaiLiaoType(it);
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic) {
        const Ref<itemdefDB> material = definitionOf(item);
        // One item is enough if it is of the right kind for the piece's position and the hero has
        // the level and the gold to use it.
        if (material && material->_sub_type == refiningMaterial && material->_need_param == kind &&
            material->_need_level <= world::self()->mLevel &&
            material->_refine_price <= world::self()->mGold)
            return true;
    }
    return false;
}

bool RedPointTipsData::QiangHuaPoint(const Ref<InterItem>& it)
{
    const Ref<itemdefDB> piece = definitionOf(it);
    if (!piece || it->mUpgradeCount >= piece->_strengthen)
        return false;
    if (InterItemDef::Isshenqi(it->mTypeID) || InterItemDef::IsTopEarring(it->mTypeID))
        return false;
    // The row is that of the count already reached: a piece strengthened 3 times reads row 3.
    const Ref<upgradesys_luaDB> step = JsonDB::upgradesys_luaDBDict.get(it->mUpgradeCount);
    return step && holds(step->_consume, it);
}

bool RedPointTipsData::XiLianPoint(const Ref<InterItem>& it)
{
    constexpr int32_t washes = 5;
    if (!definitionOf(it))
        return false;
    const int32_t level = getPrayLevel(it, InterClient::TryGetItemDesp(it->mTypeID));
    if (level == noLevel)
        return false;
    // Here the row is that of the next level, unlike in QiangHuaPoint.
    const auto step = JsonDB::pray_consume_lua_jsonDBDict.get(level + 1);
    const List<int32_t> price = TableText::numbers(step ? step->_eqconsume : "", ';');
    // The price is an item and a count for one wash, and the point asks for five: a count of 4
    // needs 20. A text without exactly two numbers gives no point.
    return price.size() == 2 && CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(
                                    price[0], washes * price[1], false, false);
}

int32_t RedPointTipsData::getPrayLevel(const Ref<InterItem>& it, const Ref<InterItemDef>& def)
{
    if (!it || !def || def->DB->_polished == 0)
        return noLevel;
    const int32_t words[] = {it->mWashPrayflags1, it->mWashPrayflags2, it->mWashPrayflags3,
                             it->mWashPrayflags4, it->mWashPrayflags5, it->mWashPrayflags6};
    int32_t lowest = noLevel;
    // The level of an attribute is in the last three digits of its word, so 12007 has level 7.
    // Only as many words count as the piece has attributes, and at most six.
    for (int i = 0; i < std::min(def->DB->_pol_att_cnt, int(std::size(words))); ++i)
        lowest = std::min(lowest, words[i] % 1000);
    // The weakest attribute decides. With levels 7 and 12 and a limit of 10 the result is 7; with
    // a limit of 7 nothing is left to wash. A piece without attributes ends here with noLevel too.
    return lowest < def->DB->_polished ? lowest : noLevel;
}

bool RedPointTipsData::couldDaZao()
{
    for (const int32_t id : {1, 2}) {
        const Ref<hjwq_make_configDB> recipe = JsonDB::hjwq_make_configDBDict.get(id);
        if (!recipe)
            return false;
        // Material for one recipe is enough; the second is looked at only if that for the first
        // falls short. No piece is being improved, so none is left out of the count.
        if (CountItemNum(recipe->_need_item, nullptr) >= recipe->_need_num)
            return true;
    }
    return false;
}

bool RedPointTipsData::BaoZangPoint()
{
    // One item at any position from 2000 to 2119 is enough.
    for (int32_t position = 2000; world::self() && position < 2120; ++position)
        if (world::self()->mItems.get(position))
            return true;
    return false;
}

// Returns whether the bag holds what "item;count" asks for, and false for a damaged text.
bool RedPointTipsData::holds(const Text& need, const Ref<InterItem>& it)
{
    const List<DBVector2> items = TableText::pairs(need);
    // Only the first pair of the text counts.
    return !items.empty() && CountItemNum(items[0]._key, it) >= items[0]._value;
}

int32_t RedPointTipsData::CountItemNum(int32_t typeid_, const Ref<InterItem>& it)
{
    if (!world::self())
        return 0;
    // A piece in the bag is part of the bag's count and must not serve as its own material: with 5
    // of its type, 1 of them the piece, 4 remain. A worn piece takes nothing off.
    const bool isAmongThem =
        it && it->mTypeID == typeid_ && InterItemDef::IsPosInBag(it->mPosition);
    return InterItemDef::GetItemNumInBag(typeid_) - (isAmongThem ? it->mZipNum : 0);
}

// Returns the kind of material that refines a worn piece: 2 to 9 for the positions -4 to -18.
int32_t RedPointTipsData::SelectCaiLiaoType(const Ref<InterItem>& it)
{
    const int32_t position = it->mPosition;
    // Position -4 gives 2 and -18 gives 9. Odd positions and those outside the range, the bag
    // among them, give 0.
    return position >= -18 && position <= -4 && position % 2 == 0 ? -position / 2 : 0;
}

bool RedPointTipsData::IsPrivilegeCardId(int32_t id)
{
    return id == 1008604 || id == 1008605;
}

Ref<PlayerSystemDef> RedPointTipsData::GetPlayerSystemMattri(int32_t id)
{
    return DisplayGround::playerSystemDefDic.get(id);
}

int32_t RedPointTipsData::GetPlayerSyatemID(int32_t type)
{
    return world::self() ? world::self()->mPlayerSystemDic.get(type) : 0;
}
