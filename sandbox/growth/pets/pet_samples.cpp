#include "sandbox/growth/pets/pet_samples.h"

#include "core/global.h"
#include "growth/pets/bonds/slave_skill_logic.h"
#include "growth/pets/mines/slave_mine.h"
#include "growth/pets/pet_system_logic.h"
#include "messages/Slave.h"
#include "messages/SlaveMine.h"
#include "messages/SlaveSoulSkill.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "ui/dialog/tip_param.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::PetSystemLogic;
using LogicLibrary::SlaveSkillLogic;

namespace {

// The player is at level 200, and has three pets.
void keepPets()
{
    WindowSamples::enterAs(200);
    Sample::learnItems();
    sandbox::Role keeper;
    keeper.state<sandbox::Kennel>().pets = {{1, {12, 60, 3, 120}}, {2, {6, 20, 1, 40}}, {3, {}}};
    keeper.state<sandbox::Kennel>().out = 1;
    ModelManager::Get<PetSystemLogic>()->InitAllPetData(sandbox::PetServer::describeAll(keeper));
}

}

void PetSamples::petsystempanel()
{
    constexpr int32_t pets = 1088;
    keepPets();
    SystemOpenUtil::OpenPanel(pets);
}

void PetSamples::petequippanel()
{
    keepPets();
    const auto pets = ModelManager::Get<PetSystemLogic>()->petDataDict;
    UIManager::Open("petequippanel",
                    ValueMap{{"curPetData", pets.at(1)}, {"dataList", pets.values()}});
}

void PetSamples::petfetterpanel()
{
    constexpr int32_t bonds = 1091;
    keepPets();
    SystemOpenUtil::OpenPanel(bonds);
    soon([] {
        const auto fetters = make<Slave::S_C_Fetter_Race_Data_Res>();
        fetters->info = make<Slave::RaceNode>();
        fetters->nRedPoint = {1, 0, 0};
        for (const int32_t star : {1, 2}) {
            const auto fetter = make<Slave::FetterStarNode>();
            fetter->nStar = star;
            fetter->nLevel = 2 - star;
            for (const int32_t pet : {1, 3}) {
                fetter->slaveList.add(make<Slave::FetterSlaveNode>());
                fetter->slaveList.back()->nID = pet;
                fetter->slaveList.back()->nState = star == 1 ? 2 : pet == 1;
            }
            fetters->info->starList.add(fetter);
        }
        ModelManager::Get<PetSystemLogic>()->InitPetFetterData(fetters);
    });
}

void PetSamples::soulskillpanel()
{
    constexpr int32_t skills = 1239;
    keepPets();
    SystemOpenUtil::OpenPanel(skills);
    soon([] {
        const auto panel = make<SlaveSoulSkill::S_C_SoulSkillPanel>();
        for (const int32_t skill : {901, 902, 903, 904}) {
            panel->list.add(make<SlaveSoulSkill::SkillData>());
            panel->list.back()->nSkillId = skill;
            panel->list.back()->nSkillLv = skill == 901 ? 2 : 0;
        }
        ModelManager::Get<SlaveSkillLogic>()->ResSoulSkillPanelFun(panel);
    });
}

void PetSamples::petequipupphasepanel()
{
    constexpr int32_t fusion = 1301, claws = 150001;
    keepPets();
    const auto told = make<item::s_c_item_list_res>();
    for (int32_t position = sandbox::Belongings::petBag; told->itemList.size() < 3; ++position) {
        told->itemList.add(sandbox::Belongings::makeItem(claws));
        told->itemList.back()->pos = position;
    }
    Global::mInterClient->UpdateItemSystemDate(Global::ProtoSerialize(told));
    SystemOpenUtil::OpenPanel(fusion,
                              Global::mInterClient->PetItemDic.get(sandbox::Belongings::petBag));
}

void PetSamples::pettraintippanel()
{
    constexpr int32_t fruit = 11213;
    keepPets();
    UIManager::Open("pettraintippanel", ValueMap{{"petID", 1},
                                                 {"consumeItemID", fruit},
                                                 {"consumeItemNum", 2},
                                                 {"tipParam", make<TipParam>()}});
}

void PetSamples::slaveminepanel()
{
    constexpr int32_t toJoin = 1153, fox = 11202;
    keepPets();
    SystemOpenUtil::OpenPanel(toJoin);
    const auto mine = make<SlaveMine::singleMineInfo>();
    mine->nMineID = mine->nMineKey = 1;
    mine->nState = 2;
    mine->nTime = 600;
    mine->strPlayerName.add("山中客");
    mine->nSlaveID.add(fox);
    mine->nScore.add(12);
    const auto mines = make<SlaveMine::openMineList>();
    mines->nRate = 1;
    mines->mineInfo.add(mine);
    tellReply(slaveMine::window, 2, mines);
}

void PetSamples::slavemineopenpanel()
{
    constexpr int32_t opening = 1152;
    keepPets();
    SystemOpenUtil::OpenPanel(opening);
    const auto kinds = make<SlaveMine::mineList>();
    kinds->nMineKey = {1, 2, 3, 4};
    kinds->nMaxNum = kinds->nRemainNum = 3;
    kinds->nRate = 2;
    tellReply(slaveMine::window, 1, kinds);
}
