/*
 * Decides what the prompt offers and in which order. A changed position arrives in
 * Process_Item_Change, while LEVELUP walks the whole bag; both lead to CheckNeedAdd, which judges
 * an item, and on to AddDic, which queues a copy or has the piece worn at once. EquipPower holds
 * the best power known for a slot and has to be brought up to date before CheckNeedAdd runs,
 * because a normal piece is offered only if its power equals that best. The mark of a better piece
 * is kept apart from the queue, by position in betterEquipPosList, so code that withdraws an offer
 * has to look after both lists.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/date_text.h"
#include "engine/platform/device.h"
#include "equipment/common/equip_pos.h"
#include "equipment/dress_tip/dress_equip_tip_data.h"
#include "equipment/dress_tip/use_types.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "net/item_details.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/taskRunBusinessDB.h"
#include "tables/taskRunBusinessRateDB.h"

#include <fmt/format.h>

using InterMsg::InterItem;
using InterMsg::InterItemDef;
using LogicLibrary::SpiritEquipPanelLogic;

namespace {

constexpr int32_t sortOfTheBag = 0;

// Spirit pieces have a position table of their own, so asking the general one for them would mix
// up the keys of EquipPower.
int32_t slotOfType(int32_t type)
{
    return InterItemDef::IsSpiritEquip(type) ? InterItemDef::GetSpiritEquipPosition(type)
                                             : InterItemDef::GetEquipPosition(type);
}

// The server's figure counts if it is at least 1, and the table's power stands in otherwise. With
// a figure of 0 and a table power of 350, the result is 350.
int64_t plainPowerOf(const InterItem& piece)
{
    return piece.serverEquipCE >= 1 || !piece.DB ? piece.serverEquipCE
                                                 : piece.DB->_combat_effectiveness;
}

int64_t powerOfPiece(const Ref<InterItem>& piece)
{
    // An empty slot counts as 0, so a piece with any positive power beats it.
    if (!piece)
        return 0;
    return InterItemDef::IsSpiritEquip(piece->mTypeID)
               ? ModelManager::Get<SpiritEquipPanelLogic>()->GetSpiritEquipPower(piece, false)
               : plainPowerOf(*piece);
}

bool suitsTheHero(const Ref<InterItemDef>& def)
{
    return DressEquipTipData::UseTypeLimit(def) && EquipUtil::IsEnoughLevelToEquip(def) &&
           DressEquipTipData::JobLimit(def);
}

// Adds up what all running delivery tasks want of one item type. Two tasks that want 3 and 5 of it
// give 8. Tasks in state 0 are passed over, and the table keeps the target as text, hence the
// comparison with the number as a string.
int32_t neededForBusiness(int32_t type)
{
    constexpr int32_t deliversGoods = 4;
    int32_t needed = 0;
    for (const auto& [id, task, _] : Global::mInterClient->mMainCharacter->mTasks) {
        if (!InterMsg::InterTask::IsRunBusinessTask(task->mTaskID) || task->mState == 0)
            continue;
        const auto run = JsonDB::taskRunBusinessRateDBDict.get(task->mTaskID);
        const auto step =
            JsonDB::taskRunBusinessDBDict.get(TableKeys::task(task->mTaskID, task->mState));
        if (run && run->_task_type == deliversGoods && step &&
            step->_t_target == std::to_string(type))
            needed += step->_t_target_num;
    }
    return needed;
}

bool hasSurplusForSale(const InterItem& goods, const itemdefDB& row)
{
    if (InterItemDef::CheckItemFlag(goods.mItemFlags, InterItemDef::Bind) ||
        row._tag_items_type <= 0)
        return false;
    const int32_t type = goods.mTypeID;
    // The count comes from the storage in which the item lies. An item that belongs to none of
    // these gets 0 and so is never a surplus.
    const int32_t held =
        InterItemDef::IsPosInBag(goods.mPosition) ? InterItemDef::GetItemNumInBag(type)
        : InterItemDef::IsPetEquip(type)          ? InterItemDef::GetPetItemNum(type)
        : InterItemDef::IsFourSystemEquip(type)   ? InterItemDef::GetFourSystemEquipNumInBag(type)
                                                  : 0;
    // Only what exceeds the need of the tasks is for sale: with 5 needed, 5 held give no offer,
    // but 6 do.
    return neededForBusiness(type) < held;
}

int32_t turnInQueue(const Ref<InterItem>& offer)
{
    // Types that need the button get the largest number and so go to the end. Offers of the types
    // 7, 3 and 4 are queued as 3, 4, 7.
    const int32_t type = offer->DB ? offer->DB->_use_type : 0;
    return useType::needsTheButton(type) ? std::numeric_limits<int32_t>::max() : type;
}

// An offer is recognised by position and type together. Its count and power play no part, and a
// missing item equals nothing, not even another missing one.
bool isSameOffer(const Ref<InterItem>& one, const Ref<InterItem>& other)
{
    return one && other && one->mPosition == other->mPosition && one->mTypeID == other->mTypeID;
}

}

void DressEquipTipData::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer || change.bagType == BagType::GuildDepot || !Global::mInterClient)
        return;
    const int32_t position = change.position;
    // The power is noted first, since both the withdrawal below and CheckNeedAdd further down rely
    // on the current best. A new piece stronger than the noted best would otherwise fail the test
    // for equality.
    SetMaxPowerDic(position);
    dropWhatIsOutdone(position);
    if (EquipUtil::IsItemEquiping(position))
        return OnWornChange(change);
    dropWhatHasLeft(position);

    const Item held = itemFace::heldAt(position);
    if (CurShowItem && CurShowItem->mPosition == position) {
        // Compared before the prompt is hidden, while CurShowItem still tells what was on show. If
        // the same type still lies there, for instance with another count, it isn't offered again
        // straight after closing.
        const bool isTheShownOne = isShowing(held);
        HideObj(WithoutUse, true);
        if (isTheShownOne)
            return;
    }
    const InterClient& client = *Global::mInterClient;
    if (held && change.showFlags > 0 &&
        (client.BagItemDic.has(position) || client.FourSysEquipInBag.has(position) ||
         client.PetItemDic.has(position)))
        CheckNeedAdd(held, false, true);
}

void DressEquipTipData::dropWhatHasLeft(int32_t position)
{
    const auto isThere = [&](const Item& offer) { return offer->mPosition == position; };
    // An offer stays if its type still lies at the position. The mark of a better piece goes only
    // when no offer for that position is left.
    ItemList.removeIf([&](const Item& offer) { return isThere(offer) && !stillHeld(offer); });
    if (std::ranges::none_of(ItemList.view(), isThere))
        betterEquipPosList.removeIf([&](int32_t other) { return other == position; });
}

// Withdraws the offers that are no better than the piece which the hero wears now. Otherwise the
// countdown of an offer would replace the better piece that the player has put on meanwhile.
void DressEquipTipData::dropWhatIsOutdone(int32_t slot)
{
    // The loop runs over a copy, because offers are taken out of ItemList on the way.
    for (const Item& offer : ItemList.clone()) {
        // A tie is withdrawn too: against a worn piece of 500, an offer of 500 goes and one of 501
        // stays. God power pieces are left out, as they are ranked by phase and not by power.
        if (!isBetter(offer) || InterItemDef::IsGodPowerEquip(offer->mTypeID) ||
            slotOfType(offer->mTypeID) != slot ||
            powerOfPiece(offer) > powerOfPiece(itemFace::heldAt(slot)))
            continue;
        ItemList.remove(offer);
        betterEquipPosList.removeIf([&](int32_t other) { return other == offer->mPosition; });
        if (isShowing(offer))
            HideObj(WithoutUse, true);
    }
}

void DressEquipTipData::processWindowid(int32_t window)
{
    constexpr int32_t looksThroughTheBag = 10102;
    if (window == looksThroughTheBag)
        LEVELUP(window);
}

void DressEquipTipData::Sort_Item_Begin(int32_t kind)
{
    if (kind == sortOfTheBag)
        inSorting = true;
}

void DressEquipTipData::Sort_Item_End(int32_t kind)
{
    if (kind != sortOfTheBag)
        return;
    inSorting = false;
    LEVELUP(kind);
}

Routine DressEquipTipData::DelayCheckItem()
{
    co_await seconds(3);
    LEVELUP(true);
}

void DressEquipTipData::LEVELUP(const Value& param)
{
    if (param) {
        ItemList.clear();
        autoItemList.clear();
        betterEquipPosList.clear();
        startUp();
    }
    if (!Global::mInterClient || !Global::mInterClient->mMainCharacter)
        return;
    const List<Item> bag = Global::mInterClient->BagItemDic.values();
    // The old level is kept for the comparison below. If the hero rose from 30 to 32, a piece that
    // needs level 31 was refused by SetMaxPower before and has to be noted now.
    const int32_t before = std::exchange(levelSeen, Global::mInterClient->mMainCharacter->mLevel);
    for (const Item& held : bag)
        if (held->DB && held->DB->_need_level > before)
            SetMaxPowerDic(held->mPosition);
    // A second pass, because the best power of each slot has to be known before a single piece is
    // judged. In one pass, a weaker piece could be offered before the stronger one was seen.
    for (const Item& held : bag)
        CheckNeedAdd(held, false, false);
}

void DressEquipTipData::CheckNeedAdd(const Item& held, bool forceadd, bool is_item_get)
{
    const Definition def = ClientState::TryGetItemDesp(held->mTypeID);
    if (!def)
        return;
    // What is on show already is only drawn again and doesn't enter the queue a second time.
    if (isShowing(held))
        return showOffer(def);
    // Items that the hero can't use may still be offered for sale. Equipment that suits him but
    // isn't better is offered for sale only when it has just been received, not when the whole bag
    // is looked through.
    const bool isForSale = showUpAuction && def->DB->_business_task_price > 0;
    if (!forceadd && !suitsTheHero(def)) {
        if (isForSale)
            AddDic(held, false);
    } else if (!InterItemDef::IsEquip(held->mTypeID))
        AddDic(held, false);
    else if (beatsTheWornOne(held, def))
        AddDic(held, true);
    else if (isForSale && is_item_get && !InterItemDef::IsGodPowerEquip(held->mTypeID))
        AddDic(held, false);
}

// Of several better pieces for one slot only the best is offered.
bool DressEquipTipData::beatsTheWornOne(const Item& piece, const Definition& def) const
{
    const int32_t type = piece->mTypeID;
    if (InterItemDef::IsGodPowerEquip(type)) {
        const Item worn = itemFace::heldAt(InterItemDef::GetGodPowerEquipPos(def->DB->_sub_type));
        return !worn || (worn->DB && worn->DB->_phase < def->DB->_phase);
    }
    // With 500 worn and 620 and 700 in the bag, the best is 700 and only that piece passes. A best
    // of 0, as set for a worn piece of high quality, lets nothing pass. The last test stops a twin
    // of equal power.
    const int32_t slot = slotOfType(type);
    const int64_t best = GetMaxPower(slot);
    return powerOfPiece(itemFace::heldAt(slot)) < best && powerOfPiece(piece) == best &&
           !isOutdoneInQueue(piece);
}

void DressEquipTipData::AddDic(const Item& held, bool better_equip)
{
    constexpr int32_t askingToDress = 1127;
    const Definition def = ClientState::TryGetItemDesp(held->mTypeID);
    if (better_equip && Global::GetTotalLevel(Global::mInterClient->mMainCharacter) <
                            SystemOpenUtil::GetUIDOPenLevel(askingToDress))
        return wearUnasked(held);
    const auto isThisOne = [&](const Item& offer) { return isSameOffer(offer, held); };
    // This has to come before takesPlaceInQueue, which writes down items that are limited to once
    // a day or a login and would refuse them the second time.
    if (std::ranges::none_of(ItemList.view(), isThisOne)) {
        if (!def || !takesPlaceInQueue(held, def))
            return;
        ItemList.add(held->Clone());
    }
    if (better_equip)
        betterEquipPosList.add(held->mPosition);
    ItemList.sort(
        [](const Item& one, const Item& other) { return turnInQueue(one) < turnInQueue(other); });
}

// Puts on a better piece without asking. If the prompt is closing just now, it keeps its MsgType,
// which tells how it was closed.
void DressEquipTipData::wearUnasked(const Item& piece)
{
    RefreshEquipMsg(0);
    betterEquipPosList.add(piece->mPosition);
    const int32_t closing = std::exchange(MsgType, ByTheButton);
    TrySendUseMsg(piece);
    MsgType = closing;
    // From this list isOutdoneInQueue learns of the piece, so a twin that is no stronger isn't put
    // on as well.
    autoItemList.add(piece->Clone());
}

bool DressEquipTipData::takesPlaceInQueue(const Item& held, const Definition& def)
{
    const itemdefDB& row = *def->DB;
    // The item is marked when it enters the queue, whether or not the player ever uses it.
    if (row._use_type == useType::onceALogin) {
        if (BenCiDengLuTiShiGuoDeWuPin.contains(row._item_id))
            return false;
        BenCiDengLuTiShiGuoDeWuPin.add(row._item_id);
        return true;
    }
    if (row._use_type == useType::onceADay) {
        const Text key = std::to_string(row._item_id);
        if (Settings::getText(key) == todayText())
            return false;
        Settings::set(key, todayText());
        return true;
    }
    // Goods with a business price need a surplus, and others need a use type other than 0.
    if (!InterItemDef::IsGodPowerEquip(held->mTypeID))
        return row._business_task_price < 1 ? row._use_type != 0 : hasSurplusForSale(*held, row);
    // One god power piece is queued for each subtype. A queued phase 3 gives way to phase 4 but
    // not to another 3. The copy keeps the rival alive while its entry is removed.
    for (const Item& rival : ItemList)
        if (rival->DB && rival->DB->_sub_type == row._sub_type)
            return rival->DB->_phase < row._phase && ItemList.remove(Item(rival));
    return true;
}

// Notes the power of the item at a position if it is the best one known for its slot. A worn piece
// of the highest qualities sets this back to 0, so that what the bag holds by then isn't offered.
void DressEquipTipData::SetMaxPowerDic(int32_t pos)
{
    constexpr int32_t keptQuality = 5;
    if (pos == EquipPos::none) {
        EquipPower.clear();
        if (!Global::mInterClient || !Global::mInterClient->mMainCharacter)
            return;
        levelSeen = Global::mInterClient->mMainCharacter->mLevel;
        // EquipPos::none is skipped because it would start this whole branch again without end.
        for (const int32_t position : Global::mInterClient->mMainCharacter->mItems.keys())
            if (position != EquipPos::none)
                SetMaxPowerDic(position);
        return;
    }
    const Item held = itemFace::heldAt(pos);
    const Definition def = held ? ClientState::TryGetItemDesp(held->mTypeID) : nullptr;
    if (!def)
        return;
    const bool isWorn = pos < 0 || SpiritEquipPanelLogic::spiritEquipPos.contains(pos);
    if (isWorn && def->DB->_quality >= keptQuality)
        EquipPower.set(slotOfType(held->mTypeID), 0);
    else
        SetMaxPower(slotOfType(held->mTypeID), def, held);
}

void DressEquipTipData::SetMaxPower(int32_t slot, const Definition& def, const Item& held)
{
    // Pieces that the hero can't wear yet must not count. If one of 900 were noted, a wearable one
    // of 700 would no longer equal the best and would not be offered.
    if (suitsTheHero(def))
        EquipPower.set(slot, std::max(GetMaxPower(slot), powerOfPiece(held)));
}

int64_t DressEquipTipData::GetMaxPower(int32_t slot) const
{
    return EquipPower.get(slot);
}

DressEquipTipData::Item DressEquipTipData::stillHeld(const Item& queued)
{
    const Item held = queued ? itemFace::heldAt(queued->mPosition) : nullptr;
    // Hands back the live record and not the queued copy, so the caller sees its present state.
    return isSameOffer(held, queued) ? held : nullptr;
}

bool DressEquipTipData::isBetter(const Item& offer) const
{
    // The mark belongs to the position, so it says something about this offer only as long as
    // dropWhatHasLeft clears it in time.
    return InterItemDef::IsEquip(offer->mTypeID) && betterEquipPosList.contains(offer->mPosition);
}

bool DressEquipTipData::isShowing(const Item& held) const
{
    return isSameOffer(CurShowItem, held);
}

bool DressEquipTipData::isOutdoneInQueue(const Item& piece) const
{
    const auto isAsGood = [&](const Item& offer) {
        // Equal power counts as outdone, and a piece that is queued itself is found here too,
        // which keeps it from being added twice.
        return offer->mTypeID == piece->mTypeID && powerOfPiece(offer) >= powerOfPiece(piece);
    };
    return std::ranges::any_of(autoItemList.view(), isAsGood) ||
           std::ranges::any_of(ItemList.view(), isAsGood);
}

bool DressEquipTipData::UseTypeLimit(const Definition& def)
{
    return useType::isOffered(def->DB->_use_type) ||
           InterItemDef::IsGodPowerEquip(def->DB->_item_id);
}

bool DressEquipTipData::JobLimit(const Definition& def)
{
    // A needed job of 0 admits every hero.
    const int32_t job = def->DB->_need_job;
    return job == 0 || job == Global::mInterClient->mMainCharacter->mJob;
}

void DressEquipTipData::debug()
{
    for (const Item& offer : ItemList)
        LoggerHelper::Debug(fmt::format("{} UseType = {}", offer->DB->_name, offer->DB->_use_type));
}
