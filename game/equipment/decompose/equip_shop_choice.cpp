/*
 * Keeps the choice of bag items to decompose, shows what they would yield and sends the request.
 * Each judged position goes either into allCanBreakItems or into spared, through CreatItem and
 * DestroyItem, and Reposition then sums up the yields. The thresholds make the first choice in
 * CheckAllItem; later changes of the bag go through keepChoices, which puts earlier decisions
 * first. Changes during the sorting after a decomposition are held back until Sort_Item_End goes
 * over the whole bag.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/scene/collider.h"
#include "engine/widgets/list.h"
#include "equipment/common/forge_page.h"
#include "equipment/decompose/decompose_rule.h"
#include "equipment/decompose/equip_shop_logic.h"
#include "items/bag/equip_bag_logic.h"
#include "items/cells/held/eq_item_logic.h"
#include "items/cells/item_cells.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/DecomposeDB.h"
#include "tables/itemdefDB.h"
#include "tables/spirit_equip_purify_consumeDB.h"
#include "ui/kit/questions.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;

namespace {

using Yield = Map<int32_t, int64_t>;

Ref<InterItem> knownInBagAt(int32_t position)
{
    // Items without a table row count as absent, so callers may read DB once they have checked for
    // null.
    const Ref<InterItem> item = Global::mInterClient->BagItemDic.get(position);
    return item && item->DB ? item : nullptr;
}

// Removes the piece that is like the item from the list. Returns false if there is none.
bool takeOneLike(std::vector<ChosenPiece>& pieces, const Ref<InterItem>& item)
{
    const auto found =
        std::ranges::find_if(pieces, [&](const ChosenPiece& piece) { return piece.isLike(item); });
    if (found == pieces.end())
        return false;
    // Erasing the match lets a remembered piece stand for one item only, so the numbers stay right
    // among several alike.
    pieces.erase(found);
    return true;
}

// Adds to the caller's map in spite of the const reference. With times 2, "1001;3" adds 6 of type
// 1001. An entry with fewer than two fields, such as "-1", adds nothing.
void addYield(const Yield& yield, const Text& typeAndCount, int64_t times)
{
    if (const List<Text> fields = TableText::entries(typeAndCount, ';'); fields.size() >= 2)
        yield[BQUtil::ParseInt(fields[0])] += times * BQUtil::ParseInt(fields[1]);
}

Yield yieldOf(const InterItem& item)
{
    const Yield yield;
    // Spirit equipment yields what the row for its quality and purification level says, and
    // nothing if there is no such row.
    if (InterItemDef::IsSpiritEquip(item.mTypeID)) {
        if (const auto row = JsonDB::Get_spirit_equip_purify_consumeDB(
                TableKeys::spiritPurifyConsume(item.DB->_quality, item.mPurifyLevel)))
            addYield(yield, row->_decompose, 1);
        return yield;
    }

    // A positive mZipNum takes precedence over mNum, and a negative mNum counts as 0.
    const int64_t count = item.mZipNum > 0 ? item.mZipNum : std::max(item.mNum, 0);
    const auto addRefund = [&](int32_t key) {
        if (const Ref<DecomposeDB> row = JsonDB::Get_DecomposeDB(key))
            for (const DBVector2& material : row->_decompose)
                yield[material._key] += count * material._value;
    };
    // Stars and spirit levels are refunded on top of the item's own materials, which are added
    // below.
    if (InterItemDef::IsNormalEquip(item.mTypeID)) {
        if (item.mExcellentStar > 0)
            addRefund(TableKeys::decomposedStars(item.mTypeID, item.mExcellentStar));
        if (item.mSpiritLevel > 0)
            addRefund(TableKeys::decomposedSpirit(item.mSpiritLevel,
                                                  InterItemDef::GetEquipPosition(item.mTypeID)));
    }
    // Entries are divided by colons and their fields by semicolons: for a count of 3,
    // "1001;2:1002;1" yields 6 and 3.
    for (const Text& material : TableText::entries(item.DB->_decompose, ':'))
        addYield(yield, material, count);
    return yield;
}

}

namespace LogicLibrary {

void EquipShopLogic::CheckAllItem()
{
    if (!Data->isDecomposeOpen)
        return;
    // Starts afresh, so choices made by hand are forgotten too.
    allCanBreakItems.clear();
    spared.clear();
    for (const int32_t position : Global::mInterClient->BagItemDic.keys())
        chooseByThresholds(position);
    // The choose calls leave the shown materials alone, so the sum is worked out once, after the
    // last of them.
    Reposition();
}

// Chooses the item at a position if the thresholds say so. An item that can never be decomposed has
// "-1" in its row. The bag hides it meanwhile, so it isn't chosen.
void EquipShopLogic::chooseByThresholds(int32_t position)
{
    const Ref<InterItem> item = knownInBagAt(position);
    choose(position, EquipShopData::CheckDecomposeCondition(item) && item->DB->_decompose != "-1");
}

// Chooses the item at a position or leaves it out, and lets the bag mark its cell accordingly.
void EquipShopLogic::choose(int32_t position, bool isChosen)
{
    if (isChosen)
        CreatItem(position);
    else
        DestroyItem(position);
    MsgDispatch::SendMsg(isChosen ? EventId("EquipShop_Add_DecomposeItem")
                                  : EventId("EquipShop_Remove_DecomposeItem"),
                         position, true);
}

// Keeps the player's choices after the items at these positions have changed or moved. What he has
// chosen or left out stays so, at whichever of the positions it lies now. The thresholds only judge
// new items.
void EquipShopLogic::keepChoices(const List<int32_t>& positions)
{
    // All old decisions are gathered before the first new one, because choose overwrites the
    // entries of positions that a moved piece may have come from.
    std::vector<ChosenPiece> chosenBefore, sparedBefore;
    for (const int32_t position : positions) {
        if (const Ref<BrokenItemInfo> chosen = allCanBreakItems.get(position))
            chosenBefore.push_back(chosen->piece);
        sparedBefore.push_back(spared.get(position));
    }
    for (const int32_t position : positions) {
        const Ref<InterItem> item = knownInBagAt(position);
        // What was left out is matched first. If one of two like pieces was spared and the other
        // chosen, the first found is spared and the second chosen.
        if (takeOneLike(sparedBefore, item))
            choose(position, false);
        else if (takeOneLike(chosenBefore, item))
            choose(position, true);
        else
            chooseByThresholds(position);
    }
    Reposition();
}

void EquipShopLogic::Add_DecomposeItem(int32_t position)
{
    if (!Data->isDecomposeOpen)
        return;
    CreatItem(position);
    Reposition();
}

void EquipShopLogic::Remove_DecomposeItem(int32_t position)
{
    if (!Data->isDecomposeOpen)
        return;
    DestroyItem(position);
    Reposition();
}

void EquipShopLogic::CreatItem(int32_t position)
{
    const Ref<InterItem> item = knownInBagAt(position);
    // An empty position can't be chosen, and the call also drops an old entry there.
    if (!item)
        return DestroyItem(position);
    const auto chosen = make<BrokenItemInfo>();
    // Remembers the piece itself and not just its position, so that it can be recognised after a
    // move.
    chosen->piece = ChosenPiece(item);
    chosen->mTypeID_num_dic = yieldOf(*item);
    allCanBreakItems.set(position, chosen);
    spared.remove(position);
}

void EquipShopLogic::DestroyItem(int32_t position)
{
    allCanBreakItems.remove(position);
    // Rejections by the thresholds are recorded here as well, not only the player's own. This lets
    // keepChoices leave the piece out later without judging it again.
    spared.set(position, ChosenPiece(knownInBagAt(position)));
}

void EquipShopLogic::Reposition()
{
    // The same material from several pieces is added up into one entry.
    const Yield total;
    for (const auto& chosen : allCanBreakItems)
        for (const auto& material : chosen.value->mTypeID_num_dic)
            total[material.key] += material.value;
    Rewards materials;
    for (const auto& material : total)
        materials.entries.push_back({material.key, material.value});

    // Both nodes go by the materials, not by the number of choices, so a chosen piece that yields
    // nothing doesn't hide the hint.
    Data->BrokenItemTipsWord->setActive(total.empty() && mShowType == 1);
    Data->mPageAnim->setActive(!total.empty());
    for (const auto& icon : showRewards(Data->mDecomposeItemTran, materials)) {
        NodeEvents& events = icon->mCollider->node()->events();
        events.dragStart = {Data, &EquipShopData::DragStart};
        events.dragEnd = {Data, &EquipShopData::DragEnd};
    }
}

void EquipShopLogic::Process_Item_Change(const ChangedItem& change)
{
    // While sorting, a piece may leave one position before it turns up at another. Handled one by
    // one, such changes would lose the choice.
    if (Data->isDecomposeOpen && change.fromServer && !inSorting &&
        InterItemDef::IsPosInBag(change.position))
        keepChoices({change.position});
}

void EquipShopLogic::Sort_Item_Begin(int32_t kind)
{
    if (kind == EquipBagLogic::afterDecomposing)
        inSorting = true;
}

void EquipShopLogic::Sort_Item_End(int32_t kind)
{
    if (kind != EquipBagLogic::afterDecomposing)
        return;
    // These two come before the test for an open page. Otherwise a page closed meanwhile would
    // leave the flag set and the request unanswered.
    inSorting = false;
    working.answered();
    if (!Data->isDecomposeOpen)
        return;
    const List<int32_t> positions;
    // Empty positions are included, since the old decisions stored there have to be gathered too.
    for (int32_t position = 0; position < InterItemDef::BagSize(); ++position)
        positions.add(position);
    keepChoices(positions);
}

void EquipShopLogic::DecomposeAll_Click()
{
    Global::OpenCloseSound();
    // Without valuables there is nothing to ask, and the request goes out at once.
    if (!lossOfValuables())
        return SendDecomposeMsg();
    // SendDecomposeMsg gathers the pieces itself, so what is sent are the choices at the time of
    // the confirmation.
    const Ref<TipParam> dialog =
        ask([this] { return lossOfValuables(); }, {this, &EquipShopLogic::SendDecomposeMsg});
    dialog->Width = 468;
    dialog->Height = 360;
}

List<Ref<InterItem>> EquipShopLogic::toDecompose() const
{
    const List<Ref<InterItem>> items;
    // A chosen piece may be gone by now, so it is looked up again. Quality 5 still passes, 6 and
    // above don't.
    for (const auto& [position, chosen, _] : allCanBreakItems)
        if (const Ref<InterItem> item = chosen->piece.held();
            item && item->DB->_quality < indestructibleQuality)
            items.add(item);
    return items;
}

std::optional<Question> EquipShopLogic::lossOfValuables() const
{
    std::vector<Value> valuables;
    for (const Ref<InterItem>& item : toDecompose())
        if (IsShowDecomposeLimit(item))
            valuables.insert(valuables.end(),
                             {item->mPosition, item->mTypeID, item->mComat_effectiveness});
    if (valuables.empty())
        return {};
    return Question{Global::GetTip("TIP_BAG_DECOMPOSE_CONFIRM"), valuables};
}

bool EquipShopLogic::IsShowDecomposeLimit(const Ref<InterItem>& item)
{
    // A single star isn't enough for a warning, but one level of strengthening or any prayer gain
    // is.
    return item->mExcellentStar > 1 || item->mUpgradeCount > 0 || forgePage::hasPrayed(*item);
}

// Sends a digit for each position of the bag, 1 for an item to decompose. Another request has to
// wait for the answer, because until then the choices are those of pieces that may be gone, and
// what they yielded may lie in their places.
void EquipShopLogic::SendDecomposeMsg()
{
    // In a bag of 5 with chosen pieces at 1 and 3 the text becomes "01010", and `first` is 1. A
    // negative size is raised to 0 before the conversion, which would make it huge.
    Text positionFlag(size_t(std::max(InterItemDef::BagSize(), 0)), '0');
    // The test of the position keeps the index below within the text.
    for (const Ref<InterItem>& item : toDecompose())
        if (InterItemDef::IsPosInBag(item->mPosition))
            positionFlag[size_t(item->mPosition)] = '1';
    const size_t first = positionFlag.find('1');
    // Sends nothing if `working` refuses because a request is still open; Sort_Item_End releases
    // it. With all zeros there is no position to register, and `working` isn't asked.
    if (first == Text::npos || working.ask(int32_t(first)))
        Global::mInterClient->OneKeyDecomposeEquip(0, positionFlag);
}

}
