/*
 * Counts the gems in the bag and tells what can be raised, composed or put into a hole. recount
 * fills the static maps that the other queries read, so it has to run after the bag changes and
 * before they are asked. stacksFor reads the bag itself and can therefore be newer than the
 * counts.
 */
#include "equipment/gems/gem_stock.h"

#include "config/json_db.h"
#include "core/global.h"
#include "messages/StoneInlay.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/AutoFusionDB.h"
#include "tables/itemdefDB.h"

namespace gems {

bool takesGems(int32_t position)
{
    return std::ranges::count(positions, position) > 0;
}

bool isGem(int32_t subType)
{
    return subType >= 1000 && subType <= 1999;
}

// Sub type 1203 gives family 12 here and level 3 in levelOf.
int32_t familyOf(int32_t subType)
{
    return subType / 100;
}

int32_t levelOf(int32_t subType)
{
    return subType % 100;
}

int32_t phaseOf(int32_t typeId)
{
    const Ref<itemdefDB> gem = itemRow(typeId);
    return gem ? gem->_phase : 0;
}

Ref<Piece> pieceAt(const Ref<Record>& record, int32_t position)
{
    if (record)
        for (const Ref<Piece>& piece : record->posList)
            if (piece->nPos == position)
                return piece;
    return nullptr;
}

Ref<Piece> shownAt(const Ref<Record>& record, int32_t position)
{
    if (!record || position == nowhere)
        return nullptr;
    const Ref<Piece> piece = pieceAt(record, position);
    return piece ? piece : make<Piece>();
}

bool isFree(const Hole& hole)
{
    return hole.nItemID == 0 && hole.nNeedVipLevel <= Global::mInterClient->mMainCharacter->mVip;
}

}

void GemStock::recount()
{
    GemNum.clear();
    TypeNum.clear();
    TypeLevel.clear();
    typeidPosDic.clear();
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic) {
        const Ref<itemdefDB> gem = itemRow(item);
        if (!gem || !gems::isGem(gem->_sub_type))
            continue;
        const int32_t family = gems::familyOf(gem->_sub_type);
        GemNum[item->mTypeID] += item->mZipNum;
        TypeNum[family] += item->mZipNum;
        TypeLevel[family][gems::levelOf(gem->_sub_type)] += item->mZipNum;
        if (!typeidPosDic.has(item->mTypeID))
            typeidPosDic.set(item->mTypeID, item->mPosition);
    }

    if (!SubTypeID.empty())  // the definitions don't change with the bag
        return;
    // If several items share a sub type, the first one met stands for it.
    for (const auto& [type, definition, _] : InterClient::mItemDesp2)
        if (const Ref<itemdefDB>& gem = definition->DB;
            gem && gems::isGem(gem->_sub_type) && !SubTypeID.has(gem->_sub_type))
            SubTypeID.set(gem->_sub_type, gem->_item_id);
}

bool GemStock::canRaise(int32_t inlaidType)
{
    const Ref<AutoFusionDB> recipe = JsonDB::AutoFusionDBDict.get(inlaidType);
    // If the recipe needs 3 gems, 2 in the bag are enough, since the inlaid one is the third.
    return recipe && GemNum.get(inlaidType) >= recipe->_need_num - 1;
}

bool GemStock::canCompose(int32_t typeId)
{
    const Ref<AutoFusionDB> recipe = JsonDB::AutoFusionDBDict.get(typeId);
    return recipe && GemNum.get(typeId) >= recipe->_need_num;
}

bool GemStock::holdsBetterThan(int32_t typeId)
{
    const Ref<itemdefDB> gem = itemRow(typeId);
    if (!gem)
        return false;
    for (const auto& [level, count, _] : TypeLevel.get(gems::familyOf(gem->_sub_type)))
        if (level > gems::levelOf(gem->_sub_type) && count > 0)
            return true;
    return false;
}

List<Ref<InterMsg::InterItem>> GemStock::stacksFor(int32_t stoneType)
{
    // An item without a definition gets sub type 0, which isGem rejects, so it drops out below.
    const auto subTypeOf = [](const Ref<InterMsg::InterItem>& item) {
        const Ref<itemdefDB> gem = itemRow(item);
        return gem ? gem->_sub_type : 0;
    };
    const auto stacks = Global::mInterClient->BagItemDic.values();
    stacks.removeIf([&](const Ref<InterMsg::InterItem>& item) {
        return !gems::isGem(subTypeOf(item)) ||
               gems::familyOf(subTypeOf(item)) != gems::familyOf(stoneType);
    });
    // Within one family a higher sub type is a higher level, so 1205 comes before 1203.
    stacks.sort([&](const Ref<InterMsg::InterItem>& one, const Ref<InterMsg::InterItem>& other) {
        return subTypeOf(one) > subTypeOf(other);
    });
    return stacks;
}

gems::Offer GemStock::offerFor(int32_t stoneType)
{
    const auto stacks = stacksFor(stoneType);
    // The stone type is the family's level 0, so for 1200 this looks up 1201. The offer's bag
    // position keeps its default, `nowhere`.
    if (stacks.empty())
        return {SubTypeID.get(stoneType + 1)};
    return {stacks[0]->mTypeID, stacks[0]->mPosition};
}

// A gain needs the same position as in the last call and a higher type id. If position -4 showed 0
// and now shows a gem, that is a gain; going from -4 to -6 is not, whatever the ids. The call also
// stores what it was given, so a second call with the same values returns false.
bool GemArrival::hasGained(int32_t position, int32_t typeId)
{
    const bool isNew = CachePos == position && CacheID < typeId;
    CachePos = position;
    CacheID = typeId;
    return isNew;
}
