/*
 * Runs the page of the spirit pets: the sorted list, the details and model of the chosen pet, and
 * the requests to activate it or change the look. Server replies pass through UpdateServerInfo(),
 * which stores the records, rebuilds the list and refreshes the buttons. The first filled list
 * also chooses a pet through select(). The buttons, the countdown and the requests all follow from
 * the chosen pet and its stored record.
 */
#include "growth/spirit_pets/spirit_pets_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/time_format.h"
#include "engine/base/clock.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/pets/pet_system_logic.h"
#include "items/cells/item_cells.h"
#include "messages/Slave.h"
#include "messages/spiritPet.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "settings/unlock/unlock_param.h"
#include "tables/bufftriggerDB.h"
#include "tables/pet_baseDB.h"
#include "tables/spirit_petDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"
#include "world/scene/display_ground.h"

static constexpr int32_t list = 100, activate = 200, changeLook = 300;

void LingChongPanelData::onCreate()
{
    constexpr int32_t petWindow = 96;
    listen(petWindow, 1, &LingChongPanelData::showAll);
    listen(petWindow, 2, &LingChongPanelData::onLookChanged);
    listen(petWindow, 3, &LingChongPanelData::onActivated);
    listen(petWindow, 5, &LingChongPanelData::onOverdue);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &LingChongPanelData::onItemChange);
    ui3DModel = UI3DModelMgr::instance()->Pool(mModTran->node());
    ui3DModel->SetRotateStatus(true);
    mPubPowerData = InterfaceRoot::current()->AddPubPower(powerParent_tf, 0);
    Global::SendLuaMsg("SpiritPet", list, nullptr);
}

void LingChongPanelData::Init(const Value& param)
{
    // Kept until the list arrives, since wanted() needs the sorted pets to find the place.
    paramId = numberIn(param);
}

void LingChongPanelData::showAll(const Told& all)
{
    UpdateServerInfo(all);
    const List<Ref<spirit_petDB>> pets = sorted();
    // Only the first list chooses a pet. Later ones leave the player's choice and scroll position
    // alone.
    if (pets.empty() || chosen)
        return;
    const int32_t place = wanted(pets);
    select(pets[place]->_id);
    mScrollView->resetPosition();
    // The rows were filled from the same order in UpdateServerInfo(), so the place in the list is
    // also the number of the row.
    if (place > 0)
        Global::CenterOnScrollView(mScrollView, shownRows(ItemPare)[place]);
}

// Returns the place of the spirit pet for which the page was opened, by its id or the type of its
// card. Without one it is the first place, where a spirit pet stands that can be activated, if
// there is any.
int32_t LingChongPanelData::wanted(const List<Ref<spirit_petDB>>& pets) const
{
    int32_t ofCard = 0;
    // Runs backwards so that the first of several pets with the same card wins: matches at places
    // 5 and 2 give 2. A match by id returns at once and beats one by card. With paramId 0 the loop
    // doesn't run.
    for (int32_t i = pets.size() - 1; i >= 0 && paramId != 0; --i) {
        if (pets[i]->_id == paramId)
            return i;
        if (pets[i]->_act_card_id._key == paramId)
            ofCard = i;
    }
    return ofCard;
}

void LingChongPanelData::UpdateServerInfo(const Told& changed)
{
    for (const Ref<spiritPet::SpiritPetInfo>& info : changed->spiritPetList) {
        CacheLingChongServerData.set(info->typeID, info);
        // The server tells the seconds that are left, which would go stale. Stored as an end time,
        // 600 seconds told at 1000 become 1600, and a redraw at 1100 still finds 500. An end of 0
        // stands for no limit.
        ends.set(info->typeID, info->nTime > 0 ? Clock::unixSeconds() + info->nTime : 0);
    }
    // Follows the loop above because both the order and the rows read the stored records.
    showRows(ItemPare, LCItemBlueprint, sorted(),
             [this](LingChongItemData& row, const Ref<spirit_petDB>& pet) {
                 row.SetDbData(pet, stateOf(CacheLingChongServerData.get(pet->_id)));
                 row.SetSelect(pet == chosen);
                 row.chosen = {this, &LingChongPanelData::select};
             });
    UpdateButtonState();
}

void LingChongPanelData::onLookChanged(const Told& changed)
{
    asking.answered();
    UpdateServerInfo(changed);
}

void LingChongPanelData::onActivated(const Told& changed)
{
    asking.answered();
    // UpdateServerInfo() overwrites the stored records, so the earlier states have to be copied
    // first. Otherwise no pet could be recognised as locked before.
    const auto before = CacheLingChongServerData.clone();
    UpdateServerInfo(changed);
    Ref<spirit_petDB> known;  // a pet that the list has already shown as active before this reply
    for (const Ref<spiritPet::SpiritPetInfo>& info : changed->spiritPetList) {
        const auto pet = JsonDB::spirit_petDBDict.get(info->typeID);
        if (!pet || stateOf(info) == SpiritPetState::Locked)
            continue;
        // A pet that goes from locked to unlocked in this reply is announced at once. One whose
        // earlier state wasn't Locked, or that had no record, is only held back in case no such
        // change is found.
        if (stateOf(before.get(info->typeID)) == SpiritPetState::Locked)
            return announceUnlocked(pet->_unlock_id);
        if (!known)
            known = pet;
    }
    if (known)
        announceUnlocked(known->_unlock_id);
}

void LingChongPanelData::onOverdue(const Told& changed)
{
    UpdateServerInfo(changed);
}

// Spirit pets that can be activated come first, then the shown one, the other active ones, and the
// locked ones.
List<Ref<spirit_petDB>> LingChongPanelData::sorted() const
{
    const auto rank = [this](const Ref<spirit_petDB>& pet) {
        const SpiritPetState state = stateOf(CacheLingChongServerData.get(pet->_id));
        // Pairs compare their first part first, and false sorts before true. Among the rest the
        // negated state decides: Shown gives -2, Active -1, Locked 0 and Unknown 1.
        return std::pair(!LingChongItemData::canBeActivated(*pet, state), -int32_t(state));
    };
    const List<Ref<spirit_petDB>> pets;
    for (const auto& [id, pet, _] : JsonDB::spirit_petDBDict)
        pets.add(pet);
    pets.sort([&](const auto& one, const auto& other) { return rank(one) < rank(other); });
    return pets;
}

void LingChongPanelData::select(int32_t id)
{
    // Must be set before the calls below, since state() and the buttons work on the chosen pet.
    chosen = JsonDB::Get_spirit_petDB(id);
    for (const Ref<LingChongItemData>& row : shownRows<LingChongItemData>(ItemPare))
        row->SetSelect(row->mDB == chosen);
    showDetails(*chosen);
    UpdateButtonState();
    ShowMode(chosen->_model_id);
}

void LingChongPanelData::showDetails(const spirit_petDB& pet)
{
    _CurrentLcTitle->setText(pet._name);
    const Attributes attributes = pet._attribute;
    showAttributes(SxjcPare, attrsBlueprint, attributeLines(attributes));
    mPubPowerData->SetPower(attributes.fightPower(), false);
    const auto buff = DisplayGround::GetBufftriggerDB(pet._buff_type_id, 1);
    skillicon->node()->setActive(bool(buff));
    _skillDescLabel->setText(buff ? Global::GetBuffDesc(buff->_buff_type_id, buff->_desc) : "");
    if (buff)
        skillicon->setSpriteName(buff->_icon);
}

SpiritPetState LingChongPanelData::state() const
{
    // Without a chosen pet the state is Unknown, for which UpdateButtonState() hides all the
    // buttons.
    return stateOf(chosen ? CacheLingChongServerData.get(chosen->_id) : nullptr);
}

void LingChongPanelData::UpdateButtonState()
{
    const SpiritPetState now = state();
    const bool isLocked = now == SpiritPetState::Locked, isActive = now == SpiritPetState::Active,
               isShown = now == SpiritPetState::Shown;
    // isLocked is tested first because it implies a chosen pet, so the pointer isn't followed
    // while there is none.
    const bool hasCards = isLocked && LingChongItemData::canBeActivated(*chosen, now);
    cards_go->setActive(isLocked);
    _JiHuoButton->setActive(hasCards);
    // A locked pet offers either this or the activation, depending on whether the cards suffice.
    _GoToGet->setActive(isLocked && !hasCards);
    _YiJihuo->setActive(isActive);
    _HuanHuaButton->setActive(isActive);
    _YingCangButton->setActive(isShown);
    if (isLocked) {
        const auto [card, needed] = chosen->_act_card_id;
        showCost(_NeedItemParent, card, needed);
        // The lower bound of 1 avoids a division by zero. With 3 of 10 cards the bar is filled to
        // 0.3.
        _NeedItemProgressSP->setFillAmount(float(InterMsg::InterItemDef::GetItemNumInBag(card)) /
                                           float(std::max(needed, 1)));
        _getPetCardTips->setText(hasCards ? "" : chosen->_get_card_tip);
    }

    // The end time is read only for an active or shown pet. Its record and its end time were
    // stored together, so the entry exists.
    const int64_t seconds = isActive || isShown ? ends.at(chosen->_id) - Clock::unixSeconds() : 0;
    // Cleared first so that a pet without a limit doesn't keep the time of the one chosen before.
    time_lbl->setText("");
    if (seconds > 0)
        timeLeft.start(int32_t(seconds), time_lbl, {}, &LingChongPanelData::ParseTime2);
    else
        timeLeft.stop();
}

// Returns the model of the pet that is out, since it wears the ring. If none is out, a certain pet
// wears it.
static int32_t petToWearIt()
{
    constexpr int32_t out = 2, otherwise = 3;
    for (const auto& [id, pet, _] : ModelManager::Get<LogicLibrary::PetSystemLogic>()->petDataDict)
        if (pet->isOwned() && pet->state().nState == out)
            return pet->pet_baseDB->_modelID;
    const auto pet = JsonDB::pet_baseDBDict.get(otherwise);
    return pet ? pet->_modelID : 0;
}

void LingChongPanelData::ShowMode(int32_t model)
{
    const auto look = modelOn(mModTran, UI3DModelMgr::LingchongSystem, model);
    // The look combines two models: the chosen spirit pet and the pet that wears it.
    look->lingHuanId = model;
    look->clothID = petToWearIt();
    ui3DModel->LoadClothModel(look);
}

void LingChongPanelData::JiHuoClickItem()
{
    // Also returns if no pet is chosen, since the state is then Unknown. ask() stands last so that
    // it isn't reached without a request to send.
    if (state() != SpiritPetState::Locked || !asking.ask())
        return;
    const auto request = make<spiritPet::C_S_ReqActivateSpiritPet>();
    request->typeID = chosen->_id;
    Global::SendLuaMsg("SpiritPet", activate, request);
}

void LingChongPanelData::HuanHuaClickItem()
{
    // Shown passes as well as Active, so the same request also goes out for a pet whose look is
    // already on.
    if (state() < SpiritPetState::Active || !asking.ask())
        return;
    const auto request = make<spiritPet::C_S_ReqChangeSpiritPetAppearance>();
    request->typeID = chosen->_id;
    Global::SendLuaMsg("SpiritPet", changeLook, request);
}

void LingChongPanelData::QianWangHuoQu_Click()
{
    if (chosen)
        Global::ShowItemTips(chosen->_act_card_id._key);
}

void LingChongPanelData::onItemChange(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    // Only the buttons and red points follow the new card count. The rows keep their places until
    // the next server reply sorts them again.
    UpdateButtonState();
    for (const Ref<LingChongItemData>& row : shownRows<LingChongItemData>(ItemPare))
        row->Refreshhongdian();
}

void LingChongPanelData::UpdateZongInfo()
{
    // The window reads this map in its Init() as the records of all pets, so both must agree on
    // its type.
    UIManager::Open("lingchonginformation", CacheLingChongServerData);
}

void LingChongPanelData::Desp()
{
    constexpr int32_t help = 109;
    Global::ShowHelp(help);
}

// Writes the time in days, hours and minutes, but leaves out days and hours that are 0.
Text LingChongPanelData::ParseTime2(int32_t seconds)
{
    // Only leading zeros are dropped: 86700 seconds are written as 1 day, 0 hours and 5 minutes,
    // and 3599 seconds as 59 minutes. Less than a minute gives 0 minutes.
    const Span span(seconds);
    if (span.days > 0)
        return Global::GetTip("L_C_P_D_11425", span.days, span.hours, span.minutes);
    if (span.hours > 0)
        return Global::GetTip("T_F_H_10530", span.hours, span.minutes);
    return Global::GetTip("L_C_P_D_11428", span.minutes);
}
