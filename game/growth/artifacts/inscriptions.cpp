/*
 * Works out which inscription slots a worn god soldier has and what could go into them, then draws
 * those slots and the inscriptions offered for them. The free functions combine config tables, the
 * bag and the slot records held by ArtifactSystemLogic, and keep no state. A slot cell stores
 * their answers in show(), and its click handlers act on the stored answers, so show() has to run
 * first and again whenever the bag or the slot changes. Clicks end in a request to the server or
 * in the choose callback; no slot is changed locally.
 */
#include "growth/artifacts/inscriptions.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/Shenqi.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "tables/FusionSystemDB.h"
#include "tables/GodEquipDressPosDB.h"
#include "tables/GodEquipInscriptionAttrDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/common_picture.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;
using LogicLibrary::ArtifactSystemLogic;

namespace inscriptions {

List<Slot> slotsAt(int32_t equipPos)
{
    const List<Slot> slots;
    // The table is keyed by the negated place. An entry such as "2;30;7" becomes slot 2 with
    // needed level 30 and sort 7; an entry with fewer than three numbers is dropped, and numbers
    // after the third are ignored.
    if (const auto row = JsonDB::GodEquipDressPosDBDict.get(-equipPos))
        for (const Text& entry : TableText::entries(row->_inscription))
            if (const List<int32_t> parts = TableText::numbers(entry, ';'); parts.size() >= 3)
                slots.add({parts[0], parts[1], parts[2]});
    return slots;
}

Ref<Shenqi::InscriptionPosStruce> openSlot(int32_t equipPos, int32_t number)
{
    // A slot counts as open when the place's record lists it. The needed level from the table is
    // not compared here, so a place without a record has all its slots locked.
    const auto held =
        ModelManager::Get<ArtifactSystemLogic>()->godSoldierInscriptionStructDic.get(equipPos);
    if (held)
        for (const Ref<Shenqi::InscriptionPosStruce>& slot : held->posList)
            if (slot->nPos == number)
                return slot;
    return nullptr;
}

List<Ref<InterItem>> inBag(int32_t sort)
{
    const List<Ref<InterItem>> found;
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic)
        if (const auto row = itemRow(item->mTypeID);
            row && row->_sub_type == sort && InterItemDef::IsInscriptionEquip(item->mTypeID))
            found.add(item);
    // Callers take element 0 as the best one, so the descending order matters. Equal phases keep
    // the order in which the bag gave them.
    std::ranges::stable_sort(found.view(), std::greater{},
                             [](const Ref<InterItem>& item) { return phaseOf(item->mTypeID); });
    return found;
}

int32_t phaseOf(int32_t inscription)
{
    const Ref<itemdefDB> row = itemRow(inscription);
    return row ? row->_phase : 0;
}

bool canFuse(int32_t inscription, int32_t setAlready)
{
    // Looks at the first ingredient of each recipe that yields an inscription. If a recipe takes 3
    // and one is already set, setAlready is 1 and two in the bag are enough.
    for (const auto& [id, recipe, _] : JsonDB::FusionSystemDBDict)
        if (!recipe->_consume.empty() && recipe->_consume[0]._key == inscription &&
            InterItemDef::IsInscriptionEquip(recipe->_mergeID) &&
            InterItemDef::GetItemNumInBag(inscription) + setAlready >= recipe->_consume[0]._value)
            return true;
    return false;
}

int32_t lowestOf(int32_t sort)
{
    Ref<itemdefDB> lowest;
    // The strict comparison keeps the first id found when several share the lowest phase. The
    // result is 0 if the sort has no inscription with an item row.
    for (const int32_t id : JsonDB::GodEquipInscriptionAttrDBDict.keys())
        if (const auto row = itemRow(id);
            row && row->_sub_type == sort && (!lowest || row->_phase < lowest->_phase))
            lowest = row;
    return lowest ? lowest->_item_id : 0;
}

Text attributesOf(int32_t inscription)
{
    // The line break goes in front of each attribute but the first, so the text never ends with an
    // empty line. An id without a row gives empty text.
    Text lines;
    if (const auto row = JsonDB::GodEquipInscriptionAttrDBDict.get(inscription))
        for (const DBVector2& attribute : row->_attr)
            lines += (lines.empty() ? "" : "\n") + Global::GetAttributeName(attribute._key) + " +" +
                     Global::GetAttributeNum(attribute._key, float(attribute._value));
    return lines;
}

bool canImprove(int32_t equipPos)
{
    if (!ArtifactSystemLogic::CheckhasItem(equipPos))
        return false;
    // This must agree with the conditions for better_ and canRise_ in
    // InscriptionPosItemData::show, or a hint for the place would not match the button on its
    // slots.
    return std::ranges::any_of(slotsAt(equipPos).view(), [&](const Slot& slot) {
        const auto open = openSlot(equipPos, slot.number);
        if (!open)
            return false;
        const List<Ref<InterItem>> offered = inBag(slot.sort);
        // The bag's best must have a strictly higher phase, so a phase 3 inscription does not
        // count against another phase 3. The check for an id above 0 keeps an empty slot out of
        // the fusion test.
        return (open->nItemId > 0 && canFuse(open->nItemId, 1)) ||
               (!offered.empty() && phaseOf(offered[0]->mTypeID) > phaseOf(open->nItemId));
    });
}

}

void InscriptionPosItemData::show(int32_t equipPos, const inscriptions::Slot& slot)
{
    slot_ = slot;
    equipPos_ = equipPos;
    const auto open = inscriptions::openSlot(equipPos, slot.number);
    isOpen_ = open != nullptr;
    // Ids below 0 are treated like 0, so the rest of the class needs just one value for an empty
    // slot.
    set_ = open ? std::max<int32_t>(open->nItemId, 0) : 0;
    const List<Ref<InterItem>> offered = inscriptions::inBag(slot.sort);
    const bool hasBetter = isOpen_ && !offered.empty() &&
                           inscriptions::phaseOf(offered[0]->mTypeID) > inscriptions::phaseOf(set_);
    // A locked slot gets 0 here even if the bag holds a fitting inscription, which also keeps the
    // button hidden.
    better_ = hasBetter ? offered[0]->mTypeID : 0;
    canRise_ = set_ > 0 && inscriptions::canFuse(set_, 1);

    lock_go->setActive(!isOpen_);
    add_go->setActive(isOpen_ && set_ == 0);
    better_btn->setActive(better_ > 0 || canRise_);
    attr_lbl->setText(inscriptions::attributesOf(set_));
    name_lbl->setText(isOpen_ ? itemName(set_) : Global::GetTip("P&G_S_U_P&14", slot.neededLevel));
    // An open but empty slot shows a grey preview: the bag's best if it is an improvement,
    // otherwise the lowest inscription of the sort as the one to get first. A locked slot hides
    // the picture altogether.
    const int32_t preview = better_ > 0 ? better_ : inscriptions::lowestOf(slot.sort);
    icon_tex->node()->setActive(isOpen_);
    if (isOpen_)
        showPicture(set_ > 0 ? set_ : preview, set_ > 0);
}

void InscriptionPosItemData::showPicture(int32_t inscription, bool isSet)
{
    if (const Ref<itemdefDB> row = itemRow(inscription))
        showItemPicture(icon_tex, *row);
    Global::SetGrey(icon_tex, !isSet);
}

void InscriptionPosItemData::BgClick()
{
    Global::OpenCloseSound();
    if (!isOpen_)
        Global::Alert("P&G_S_U_P&16", true);
    else if (better_ > 0)
        BetterClick();
    else
        choose(slot_.number);
}

void InscriptionPosItemData::BetterClick()
{
    // ask() comes last so that it is not called when there is nothing to set or raise. If it
    // refuses, no request is sent.
    if ((better_ == 0 && !canRise_) || !ModelManager::Get<ArtifactSystemLogic>()->inscribing.ask())
        return;
    // Setting a better one wins over raising when both are possible. Message 601 names the item to
    // load, while 606 needs just the place and slot, as it works on the inscription already set.
    if (better_ > 0) {
        const auto request = make<Shenqi::C_S_LoadInscription>();
        request->nEquipPos = equipPos_;
        request->nInscriptionPos = slot_.number;
        request->nInscriptionItemId = better_;
        return Global::SendLuaMsg(ArtifactSystemLogic::server, 601, request);
    }
    const auto request = make<Shenqi::C_S_InscriptionUpLevel>();
    request->nEquipPos = equipPos_;
    request->nInscriptionPos = slot_.number;
    Global::SendLuaMsg(ArtifactSystemLogic::server, 606, request);
}

int32_t InscriptionPosItemData::GetInsPos() const
{
    return slot_.number;
}

int32_t InscriptionPosItemData::GetSubType() const
{
    return slot_.sort;
}

void InscriptionItemData::InitItemData(const Ref<InterItem>& item,
                                       const Ref<InscriptionPosItemData>& slot)
{
    held_ = item->mTypeID;
    add_go->setActive(false);
    // Without a slot to compare with, no hint is shown. An empty slot has phase 0, so an
    // inscription of phase 1 or more is marked as better.
    betterTips_go->setActive(slot && inscriptions::phaseOf(held_) >
                                         inscriptions::phaseOf(slot->inscription()));
    showItem(itemParent_tf, held_, item->mZipNum);
    SetItemData(held_);
}

void InscriptionItemData::ShowQuickGetItem(int32_t inscription)
{
    // Zero marks a row the player does not own, so ItemClick plays its sound but chooses nothing.
    held_ = 0;
    add_go->setActive(true);
    betterTips_go->setActive(false);
    redPoint_spr->setActive(false);
    showItem(itemParent_tf, inscription);
    SetItemData(inscription);
}

void InscriptionItemData::SetItemData(int32_t inscription)
{
    name_lbl->setText(itemName(inscription));
    attr_lbl->setText(inscriptions::attributesOf(inscription));
}

void InscriptionItemData::ChangeSelect(int32_t inscription)
{
    // The test against 0 keeps a row made by ShowQuickGetItem from matching when the caller passes
    // 0 for no inscription.
    if (held_ > 0 && held_ == inscription)
        bg_spr->setSpriteName("");
}

void InscriptionItemData::ItemClick()
{
    Global::OpenCloseSound();
    if (held_ > 0)
        choose(held_);
}
