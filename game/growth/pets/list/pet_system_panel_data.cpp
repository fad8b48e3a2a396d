/*
 * Runs the page that lists the pets and leads on to the panel of a single one. Changes in the game
 * only ask for a redraw; refresh then sorts and filters the pets, builds the cards and settles
 * which pet is selected. The cards report taps through the callbacks that refresh gives them. A
 * request to open something waits in mSelectID until openAsked, which onStart calls once the list
 * is filled.
 */
#include "growth/pets/list/pet_system_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/scroll.h"
#include "growth/pets/list/pet_info_item_data.h"
#include "growth/pets/panel/pet_equip_panel_data.h"
#include "growth/pets/pet_rules.h"
#include "growth/pets/pet_system_logic.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_to.h"
#include "messages/Slave.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_raceDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::GuideManagerLogic;
using LogicLibrary::PetSystemLogic;

Ref<PetSystemLogic> PetSystemPanelData::logic()
{
    return ModelManager::Get<PetSystemLogic>();
}

void PetSystemPanelData::onCreate()
{
    using Self = PetSystemPanelData;
    for (const char* change :
         {PetSystemLogic::INIT_ALL_PETS, PetSystemLogic::UPDATE_PET_DATA,
          PetSystemLogic::UPDATE_LEVEL_DATA, PetSystemLogic::UPDATE_TRAIN_DATA,
          PetSystemLogic::UPDATE_FOLLOW_STATUS, PetSystemLogic::UPDATE_FIGHT_STATUS,
          PetSystemLogic::UPDATE_POWER_DATA, PetSystemLogic::UPDATE_PETALLATTRCHANGE,
          PetSystemLogic::FRESH_SYSTEM_REDPOINT})
        listen(change, &Self::redrawSoon);
    listen(LocalMsgType::FRESH_RED_POINT, &Self::redrawSoon);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::redrawSoon);
    listen(PetSystemLogic::GUIDE_GuidePetEquipInClose_END, &Self::GuideClose);
    // A tab's index is its race, so the order of btnList must match the ids of the race table. A
    // race without a row has its tab hidden.
    for (int32_t race = 0; race < btnList.size(); ++race) {
        btnList[race]->events().click = [this, race](const Ref<Node>&) { SelectType(race); };
        const Ref<pet_raceDB> row = JsonDB::pet_raceDBDict.get(race);
        btnList[race]->node()->setActive(race == 0 || row);  // 0 stands for all races
        if (row)
            setCaption(btnList[race]->node(), row->_race_name);
    }
    ui3DModel = UI3DModelMgr::instance()->Pool(mode_spr->node());
}

void PetSystemPanelData::redrawSoon()
{
    redraw.request();
}

void PetSystemPanelData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    // Page p is stored as -p - 1, so that even page 0 is negative and differs from 0, which asks
    // for nothing. Page 1 becomes -2, and OnInfoItemSelect turns that back into 1.
    constexpr int32_t equipmentPage = -PetEquipPanelData::Bag - 1;
    if (menu->menuUid == "1089")
        mSelectID = equipmentPage;
}

void PetSystemPanelData::Init(const Value& param)
{
    mSelectID = numberIn(param, mSelectID);
}

void PetSystemPanelData::onStart()
{
    // This must come first: openAsked searches the list that it fills, and InitGuide needs the
    // cards that it builds.
    refresh();
    itemInfo_sv->resetPosition();
    openAsked();
    InitGuide();
}

// Draws the page anew. If the player has no pet of the chosen race, it lists all pets of that race.
void PetSystemPanelData::refresh()
{
    petItemList = logic()->petDataDict.values();
    // SortedPetInfoFunc answers with a signed number, while the sort wants to know whether the
    // left pet goes first.
    petItemList.sort([](const Pet& left, const Pet& right) {
        return PetSystemLogic::SortedPetInfoFunc(left, right) < 0;
    });
    List<Pet> pets = listed();
    // The switch is lasting: later redraws go on listing all pets until OnClickActivate sets the
    // flag again. It has to happen before showTabs, which marks the tab by that flag.
    if (pets.empty() && showsOwned) {
        showsOwned = false;
        pets = listed();
    }
    showTabs();
    haveTip->setActive(pets.empty());
    showRows(itemInfo_grid, petInfoItem_pref, pets, [this](PetInfoItemData& card, const Pet& pet) {
        card.selected = {this, &PetSystemPanelData::OnSelectItem};
        card.opened = {this, &PetSystemPanelData::OnInfoItemSelect};
        card.SetData(pet);
    });
    if (guidedPlace)
        guidedPlace->setActive(!pets.empty() && pets[0] == guidedPet);
    ShowAttributeData();
    // Keeps the selection while that pet is still listed, and otherwise takes the first pet or
    // none. It runs after showRows because it also marks the chosen card.
    OnSelectItem(pets.contains(currentPetData) ? currentPetData : pets.empty() ? nullptr : pets[0]);
}

List<PetSystemPanelData::Pet> PetSystemPanelData::listed() const
{
    // removeIf works in place, so it gets a copy. petItemList must stay complete for the red
    // points, for openAsked and for the panel of a pet.
    const List<Pet> pets = petItemList.clone();
    pets.removeIf([this](const Pet& pet) {
        return (seletType != 0 && pet->pet_baseDB->_race_type != seletType) ||
               (showsOwned && !pet->isOwned());
    });
    return pets;
}

void PetSystemPanelData::showTabs()
{
    markTabs(btnList, seletType);
    markTabs({activateBtn_spr, allItemBtn_spr}, showsOwned ? 0 : 1);
    // Looks through petItemList and not the filtered list, so the red points cover all races
    // whichever tab is chosen.
    const auto anyRed = [this](bool isOwned) {
        return std::ranges::any_of(petItemList.view(), [&](const Pet& pet) {
            return pet->isOwned() == isOwned && petRules::hasRedPoint(pet);
        });
    };
    YiJiHRed_spr->setActive(anyRed(true));
    WeiJiHRed_spr->setActive(anyRed(false));
}

void PetSystemPanelData::OnClickActivate()
{
    Global::OpenCloseSound();
    showsOwned = true;
    refresh();
    itemInfo_sv->resetPosition();
}

void PetSystemPanelData::OnClickAllItem()
{
    Global::OpenCloseSound();
    showsOwned = false;
    refresh();
    itemInfo_sv->resetPosition();
}

void PetSystemPanelData::SelectType(int32_t race)
{
    if (race == seletType)
        return;
    seletType = race;
    // A newly chosen race starts with the player's own pets; refresh widens the list if there are
    // none.
    OnClickActivate();
}

void PetSystemPanelData::OnSelectItem(const Pet& pet)
{
    currentPetData = pet;
    for (const auto& card : shownRows<PetInfoItemData>(itemInfo_grid))
        card->SetSelectStatus(card->pet == pet);
    petName_lbl->setText(pet ? pet->pet_baseDB->_name : Text());
    fight_btn->setActive(pet && pet->isOwned());
    // Without a pet the name is cleared and the button hidden, but the model shown last stays.
    if (!pet)
        return;
    ShowModel(pet->pet_baseDB->_modelID);
    // The caption names what a tap will do, not the present state: at 0 it offers to switch the
    // skill on.
    if (pet->isOwned())
        fight_lbl->setText(pet->state().nSkillBattleState == 0 ? "启用战斗技能" : "停用战斗技能");
}

void PetSystemPanelData::OnInfoItemSelect(const Pet& pet)
{
    OnSelectItem(pet);
    const ValueMap param{{"curPetData", pet}, {"dataList", petItemList}};
    // Taking the request also clears it, so it picks the page just once. -1 gives page 0 and -2
    // gives page 1; later taps pass no page.
    if (mSelectID < 0)
        param.set("openPage", -std::exchange(mSelectID, 0) - 1);
    UIManager::Open("petequippanel", param);
}

void PetSystemPanelData::openAsked()
{
    constexpr int32_t firstWorn = 9000;
    // Positions of worn pieces are handled first. Numbers from 0 up to 8999 open nothing, and
    // negative ones open the first owned pet in sorted order.
    if (mSelectID >= firstWorn)
        return openWorn(std::exchange(mSelectID, 0));
    if (mSelectID >= 0)
        return;
    for (const Pet& pet : petItemList)
        if (pet->isOwned())
            return OnInfoItemSelect(pet);
    // No pet is owned, so the request is dropped. Otherwise it would still choose the page for a
    // pet opened later.
    mSelectID = 0;
}

void PetSystemPanelData::openWorn(int32_t position)
{
    // The holes of a pet follow its _pet_equip_pos, counted from 1. With 9010 there, position 9011
    // is hole 1, while 9010 itself gives 0 and fits none. If no owned pet has the position,
    // nothing opens.
    for (const Pet& pet : petItemList)
        if (const int32_t hole = position - pet->pet_baseDB->_pet_equip_pos;
            pet->isOwned() && hole >= 1 && hole <= PetSystemLogic::holes)
            UIManager::Open(
                "petequippanel",
                ValueMap{{"curPetData", pet},
                         {"dataList", petItemList},
                         {"openPage", int32_t(PetEquipPanelData::Swallow)},
                         {"piece", Global::mInterClient->mMainCharacter->mItems.get(position)}});
}

void PetSystemPanelData::ShowModel(int32_t id)
{
    // Each redraw selects a pet again and so ends up here; the check keeps the same model from
    // being loaded every time.
    if (id == 0 || id == curShowModelId)
        return;
    curShowModelId = id;
    ui3DModel->LoadOtherModel(modelOn(mode_spr, UI3DModelMgr::JianXianPanel, id));
}

// Shows what all pets give together. The speeds are left out, since they don't make the hero
// stronger.
void PetSystemPanelData::ShowAttributeData()
{
    constexpr int32_t speeds[] = {17, 18, 59, 60};
    const List<AttributeLine> lines = attributeLines(logic()->AllAtts_dic);
    lines.removeIf(
        [&](const AttributeLine& line) { return std::ranges::count(speeds, line.code) > 0; });
    showAttributes(attrGrid_grid, attItem_pre, lines);
}

void PetSystemPanelData::FightButtonClick()
{
    Global::OpenCloseSound();
    // The caption isn't changed here. It follows the pet's state the next time OnSelectItem runs.
    if (currentPetData && currentPetData->isOwned())
        logic()->SendFightCmd(*currentPetData);
}

void PetSystemPanelData::MinesClick()
{
    Global::OpenCloseSound();
    SystemOpenUtil::OpenPanel(FunctionId::petMines);
}

void PetSystemPanelData::ChangeFollowFlag(bool isFollow, const Ref<PetInfoItemData>& card)
{
    constexpr Vec3 place{-68, 92, 0};
    // There is one marker for the whole page, and it moves to the card of the pet that follows.
    // When the marker is switched off, the card isn't used. The position is set after the parent
    // because it is relative to the card.
    infoFollowStatus_go->setActive(isFollow);
    if (!isFollow)
        return;
    infoFollowStatus_go->setParent(card->node());
    infoFollowStatus_go->setLocalPosition(place);
}

void PetSystemPanelData::ChangeRoleTex(const Text& name)
{
    showCommonPicture(RoleBig_tex, name);
}

void PetSystemPanelData::HelpButtonClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(153);
}

// Continues the guide to the first pet. It leads through that pet's panel and back out of the
// window. The guide's finger is hidden while another card stands first, as under the tab of another
// race.
void PetSystemPanelData::InitGuide()
{
    if (!isLedHere(GuideIdentify::GuidePet, GuideIdentify::GuidePanelPet))
        return;
    if (const auto cards = shownRows<PetInfoItemData>(itemInfo_grid); !cards.empty()) {
        guidedPet = cards[0]->pet;
        // The spot is a node of its own, so that refresh can hide it without hiding the card. The
        // pet is remembered as well, so the guided tap opens that one even if the order of the
        // cards has changed.
        guidedPlace = Node::create("guided", cards[0]->node());
        guidedPlace->setLayer(cards[0]->node()->layer());
    }
    guideTo(
        GuideIdentify::GuidePetItemClick, guidedPlace, [this] { OnInfoItemSelect(guidedPet); },
        After::Pause);
}

void PetSystemPanelData::GuideClose()
{
    // Called when the guide's step inside the pet's panel has ended. The steps for closing are set
    // up before the guide is told to go on.
    guideToClose(GuideIdentify::GuidePetEquipInClose, GuideIdentify::GuidePetInClose);
    ModelManager::Get<GuideManagerLogic>()->DoNextGuideStep();
}
