/*
 * Runs the panel of a single pet: it draws title, power, model, skills and equipment, and switches
 * between the pages beside them. Init supplies the list and the first pet, and each change of pet
 * goes through choose, which redraws the pet and hands it to the open page. Handlers that receive
 * a message act only when it concerns the pet on show, while events bound to redrawSoon request a
 * fresh draw of the equipment. currentPetData and openTab are the state from which the drawing
 * methods and the pages work.
 */
#include "growth/pets/panel/pet_equip_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/list.h"
#include "growth/pets/equipment/pet_bag_page.h"
#include "growth/pets/equipment/pet_equip_item_data.h"
#include "growth/pets/equipment/pet_train_panel_data.h"
#include "growth/pets/list/pet_skill_item_data.h"
#include "growth/pets/panel/pet_growth_page.h"
#include "growth/pets/pet_grade.h"
#include "growth/pets/pet_rules.h"
#include "growth/pets/pet_system_logic.h"
#include "messages/Slave.h"
#include "protocol/inter_protocol.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_skillDB.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"

using LogicLibrary::PetData;
using LogicLibrary::PetSystemLogic;

Ref<PetSystemLogic> PetEquipPanelData::logic()
{
    return ModelManager::Get<PetSystemLogic>();
}

void PetEquipPanelData::onCreate()
{
    using Self = PetEquipPanelData;
    // ShowDatas leaves the open page alone. The growth page listens for the same event itself.
    listen(PetSystemLogic::INIT_ALL_PETS, &Self::ShowDatas);
    listen(PetSystemLogic::UPDATE_PET_DATA, &Self::UpdatePetData);
    listen(PetSystemLogic::UPDATE_POWER_DATA, &Self::UpdatePowerData);
    listen(PetSystemLogic::UPDATE_FOLLOW_STATUS, &Self::UpdateFollowStatus);
    listen(PetSystemLogic::UPDATE_SKILL_DATA, &Self::UpdateSkillData);
    listen(PetSystemLogic::UPDATE_LEVEL_DATA, &Self::redrawSoon);
    listen(PetSystemLogic::UPDATE_TRAIN_DATA, &Self::redrawSoon);
    listen(PetSystemLogic::UPDATE_EQUIP_HOLE_STATUS, &Self::redrawSoon);
    listen(LocalMsgType::FRESH_RED_POINT, &Self::CheckPetSystemRedPoint);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::redrawSoon);
    listen(InterMsg::InterProtocol::S_C_Item_Extra_Param_Common_Change_Ntfy, &Self::redrawSoon);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &Self::redrawSoon);
    // The index is captured by value, so each button keeps its own. The order of the buttons must
    // match the Tab enum.
    for (int32_t tab = 0; tab < AllButtons.size(); ++tab)
        AllButtons[tab]->events().click = [this, tab](const Ref<Node>&) { ClickTag(tab); };
    // The training page works with the panel's own grid, so it gets it here, before showTab can
    // open that page.
    swallow->equips_grid = equips_grid;
    pubPowerData = Global::AddWidget<PubPowerData>(power_tf, pubPower_pref->node());
    ui3DModel = UI3DModelMgr::instance()->Pool(model_go->node());
    ui3DModel->SetRotateStatus(true);
}

void PetEquipPanelData::Init(const Value& param)
{
    const auto opening = param.to<ValueMap>();
    petDataList = opening.at("dataList").to<List<Pet>>();
    // A page out of range is pulled to the nearest tab: with four buttons, 7 becomes 3 and -1
    // becomes 0. This must come before choose, which shows openTab.
    if (const Value page = opening.get("openPage"))
        openTab = std::clamp(page.to<int32_t>(), 0, AllButtons.size() - 1);
    // Without an owned pet choose isn't reached, so after a first opening currentPetData is still
    // null. ClickTag, ShowDatas and others test for that.
    const Pet pet = opening.at("curPetData").to<Pet>();
    if (!pet || !pet->isOwned())
        return LoggerHelper::Debug("PetSystemPanelData.OnItemSelect，服务器数据为空，id:0");
    choose(pet);
    // choose has already shown the page without a piece, so a second call hands the piece over.
    // showTab uses it only on the Swallow page, so the opener has to ask for that page as well.
    if (const Value piece = opening.get("piece"))
        showTab(piece.to<Piece>());
}

void PetEquipPanelData::onStart()
{
    InitGuide();
}

// Lets the list of pets behind this panel refresh itself, since it may have missed what was done
// here.
void PetEquipPanelData::onDestroy()
{
    MsgDispatch::SendMsg(PetSystemLogic::FRESH_SYSTEM_REDPOINT, {}, true);
}

void PetEquipPanelData::ClosePanel()
{
    Global::OpenCloseSound();
    UIManager::Close("petequippanel");
}

void PetEquipPanelData::choose(const Pet& pet)
{
    // Set first, since both calls below read it. UpdatePetData passes currentPetData itself, which
    // makes this a plain redraw of the pet and its page.
    currentPetData = pet;
    ShowDatas();
    showTab();
}

void PetEquipPanelData::ClickTag(int32_t tab)
{
    if (tab == openTab || !currentPetData)
        return;
    Global::OpenCloseSound();
    openTab = tab;
    showTab();
}

void PetEquipPanelData::showTab(const Piece& piece)
{
    markTabs(AllButtons, openTab);
    // LevelUp and Train share one page, and the last argument of growth->show tells it which of
    // the two to be.
    growth->node()->setActive(openTab == LevelUp || openTab == Train);
    bag->node()->setActive(openTab == Bag);
    swallow->node()->setActive(openTab == Swallow);
    // The equipment cells stay while the pages change, so their flag is set anew with each tab.
    // choose draws the cells before it calls showTab, so new cells get the flag too.
    for (const auto& cell : shownRows<PetEquipItemData>(equips_grid))
        cell->isTraining = openTab == Swallow;
    if (openTab == Bag)
        bag->show(currentPetData);
    else if (openTab == Swallow)
        swallow->SetCurrentData(currentPetData, piece);
    else
        growth->show(currentPetData, openTab == Train);
}

void PetEquipPanelData::trainPiece(const Piece& piece)
{
    // On the open training page the piece is only selected. From another page the tab changes
    // first and the piece goes along with it.
    if (openTab == Swallow)
        return swallow->SelectEquipItem(piece);
    openTab = Swallow;
    showTab(piece);
}

void PetEquipPanelData::ClickLeftBtn()
{
    step(-1);
}

void PetEquipPanelData::ClickRightBtn()
{
    step(1);
}

void PetEquipPanelData::step(int32_t direction)
{
    Global::OpenCloseSound();
    if (const Pet pet = neighbour(direction))
        choose(pet);
}

PetEquipPanelData::Pet PetEquipPanelData::neighbour(int32_t direction) const
{
    // At the first pet a step of -1 gives index -1, and at the last a step of 1 gives size(), so
    // both ends yield none. An unowned neighbour also yields none: the search doesn't go on to an
    // owned pet behind it.
    const int32_t index = petDataList.indexOf(currentPetData) + direction;
    return index >= 0 && index < petDataList.size() && petDataList[index]->isOwned()
               ? petDataList[index]
               : nullptr;
}

void PetEquipPanelData::ShowDatas()
{
    // INIT_ALL_PETS leads here too, possibly before a pet has been chosen.
    if (!currentPetData || !currentPetData->isOwned())
        return;
    ShowTitle();
    // The flag is false for a plain redraw and true in UpdatePowerData, where the server has
    // reported a change.
    pubPowerData->SetPower(currentPetData->state().nCE, false);
    ShowModel();
    ShowSkillData();
    ShowEquipData();
}

void PetEquipPanelData::ShowTitle()
{
    const pet_baseDB& row = *currentPetData->pet_baseDB;
    // A name in the table may contain a colour tag of its own, which is swapped here for the
    // title's colour. A name without that tag stays as it is.
    titleName_lbl->setText(replaceAll(row._name, "[5B3030FF]", "[633a14ff]"));
    tagBG_spr->setSpriteName(row._raceBGID);
    showPetGrade(quality_spr, row._quality);
    fightStatus_lbl->setText(
        Global::GetTip(currentPetData->state().nState == 2 ? "P_E_P_D_11777" : "P_E_P_D_11778"));
    // This is the test that step uses too, so an arrow is on show only if it leads to a pet.
    left_btn->setActive(bool(neighbour(-1)));
    right_btn->setActive(bool(neighbour(1)));
}

void PetEquipPanelData::ShowModel()
{
    const auto model =
        modelOn(model_go, UI3DModelMgr::YaojiSystem, currentPetData->pet_baseDB->_modelID);
    model->scale = 0.62f;
    model->defaultAni = 4;
    ui3DModel->LoadOtherModel(model);
}

// Shows each skill at its level, or as it is at level 1 if the pet hasn't learnt it. The main skill
// comes first, and every pet has it.
void PetEquipPanelData::ShowSkillData()
{
    constexpr int32_t main = 1;
    struct Skill {
        Ref<pet_skillDB> row;
        int32_t level;
    };
    Map<int32_t, int32_t> levels;
    for (const auto& learnt : currentPetData->sSlaveInfo->slaveSkillList)
        levels.set(learnt->nSkillID, learnt->nSkillLevel);
    const pet_baseDB& pet = *currentPetData->pet_baseDB;
    List<Skill> skills;
    // A skill has a row for each level, and the one drawn is that of the learnt level: 3 picks the
    // row of level 3, while 0, for a skill not learnt, picks that of level 1. The level passed on
    // stays 0 in that case, so the cell is told that it isn't learnt. The main skill passes the
    // shown level, at least 1, and so counts as learnt even if the server's list lacks it.
    for (const auto& [id, row, _] : JsonDB::pet_skillDBDict)
        if (const int32_t level = levels.get(row->_real_skill_id), shown = std::max(level, 1);
            row->_belong_pet_id == pet._id && row->_level == shown)
            skills.add({row, row->_skill_type == main ? shown : level});
    skills.sort([](const Skill& one, const Skill& other) {
        return one.row->_skill_type < other.row->_skill_type;
    });
    showRows(
        skillItem_grid, petSkillItem_pref, skills, [&](PetSkillItemData& cell, const Skill& skill) {
            cell.SetData(skill.row, skill.level, currentPetData->state().nType, skill.level > 0);
        });
}

void PetEquipPanelData::ShowEquipData()
{
    // The redraw slot can call this on an item or level change before a pet has been chosen.
    if (!currentPetData)
        return;
    const int32_t id = currentPetData->pet_baseDB->_id;
    equips_grid->node()->setActive(logic()->CheckEquipOpenStatus());
    const auto cells = showRows(equips_grid, petEquipItem_pref, PetSystemLogic::holes);
    // The index of a cell is also the number of its hole, under which the logic looks up its row
    // and its lock.
    for (int32_t hole = 0; hole < cells.size(); ++hole) {
        cells[hole]->trained = {this, &PetEquipPanelData::trainPiece};
        cells[hole]->SetData(id, logic()->Get_pet_equip_hole_act_cfgDB(id, hole),
                             logic()->IsEquipHoleLock(id, hole));
    }
    CheckPetSystemRedPoint();
}

void PetEquipPanelData::CheckPetSystemRedPoint()
{
    if (!currentPetData || !currentPetData->isOwned())
        return;
    constexpr int32_t training = 1090;
    const int32_t id = currentPetData->pet_baseDB->_id;
    // The list needs an entry for each Tab value, in that order. The first three points depend on
    // the pet on show; the last is a general one and doesn't change from pet to pet.
    btnRedPointList[LevelUp]->setActive(petRules::canLevel(*currentPetData));
    btnRedPointList[Train]->setActive(petRules::canWinStar(*currentPetData));
    btnRedPointList[Bag]->setActive(logic()->CheckEquipRedPoint(id));
    btnRedPointList[Swallow]->setActive(RedPointTipsData::HasRedPoint(training));
}

bool PetEquipPanelData::isShown(int32_t petID) const
{
    return currentPetData && currentPetData->pet_baseDB->_id == petID;
}

void PetEquipPanelData::UpdatePetData(const Ref<Slave::S_C_SendSingleSlaveInfo>& one)
{
    // The message is about a single pet, so only the first entry is read. choose redraws the open
    // page as well, unlike the narrower handlers below.
    if (isShown(one->slaveList[0]->slaveExtraDataList->nID))
        choose(currentPetData);
}

void PetEquipPanelData::UpdatePowerData(const Ref<Slave::S_C_SlaveCEChange>& change)
{
    if (isShown(change->nSlaveID))
        pubPowerData->SetPower(change->nCE, true);
}

void PetEquipPanelData::UpdateFollowStatus(const Ref<Slave::S_C_ResSlaveStateChange>& change)
{
    // The status text is drawn as part of the title, so nothing else needs a redraw.
    if (isShown(change->nSlaveID))
        ShowTitle();
}

void PetEquipPanelData::UpdateSkillData(const Ref<Slave::S_C_SlaveSkillChange>& change)
{
    if (isShown(change->nSlaveID))
        ShowSkillData();
}

void PetEquipPanelData::redrawSoon()
{
    // The slot calls ShowEquipData, which ends with the red points, so one request brings both up
    // to date.
    redraw.request();
}

void PetEquipPanelData::FightButtonClick()
{
    Global::OpenCloseSound();
    if (currentPetData)
        logic()->SendFollowCmd(*currentPetData);
}

void PetEquipPanelData::ShowTagTips()
{
    Global::OpenCloseSound();
    if (!currentPetData)
        return;
    // The help text comes from the pet's table row, so this needs a pet. The title is set after
    // the help has been opened.
    Global::ShowHelp(currentPetData->pet_baseDB->_raceDesc);
    Global::SetHelpTitle(Global::GetTip("P_E_P_D_11779"));
}

void PetEquipPanelData::HelpButtonClick()
{
    // This help doesn't depend on the pet, so there is no test for one.
    Global::OpenCloseSound();
    Global::ShowHelp(154);
}
