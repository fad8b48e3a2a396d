/*
 * Shows windows of growth systems with fixed data. A sample enters as a hero, opens a panel or
 * window, and then hands it ready-made messages, through GrowthSystemLogic or directly. The sample
 * for elixirs builds on the one for the mount, so a change to the mount's page shows in both.
 */
#include "sandbox/growth/growth_samples.h"

#include "core/global.h"
#include "growth/skills/wing_skill_tip_data.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/growth_system_logic.h"
#include "messages/funcsystem.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "sandbox/server/session.h"
#include "settings/functions/system_open_util.h"
#include "world/scene/display_ground.h"

using LogicLibrary::GrowthSystemLogic;

namespace {

struct Sight {
    int32_t function, stage, points = 20;
};

// Tells the page about its system, as the server would.
void tellSystem(const Sight& sight)
{
    // The front digits of a stage name its system: 20000104 / 100000 gives 200, the mount.
    constexpr int32_t stagesOfSystem = 100000;
    const PlayerSystemDef& stage = *DisplayGround::playerSystemDefDic.at(sight.stage);
    const int32_t system = sight.stage / stagesOfSystem;
    const auto state = make<funcsystem::funcsystem>();
    // The order is that of GrowthServer::tellState: stage, an unused value, points won, points
    // needed, and seconds until the points are lost.
    state->windowparam = {sight.stage, 0, sight.points, stage.max_bless, 4000};
    state->upgradeLvParam = {2};
    const auto notice = make<funcsystem::SystemAttNtfy>();
    notice->SystemID = system;
    notice->CE = 26840;
    notice->SystemAttr =
        sandbox::listOf(stage.attributecolumn, &funcsystem::singleAttribe::attribeCode,
                        &funcsystem::singleAttribe::attribeValue);
    notice->Size = notice->SystemAttr.size();
    const Ref<GrowthSystemLogic> logic = GrowthSystemLogic::of(system);
    logic->UpdateSystemDate(state);
    logic->UpdateRightDate(notice);
}

void showSystem(const Sight& sight)
{
    WindowSamples::enterAs(200);
    InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    hero.mJob = 100;
    hero.mGender = 200;
    hero.mCloth = 61001;
    hero.mWeapon = 51001;
    SystemOpenUtil::OpenPanel(sight.function);
    tellSystem(sight);
}

}

void GrowthSamples::mountgrowth()
{
    showSystem({1241, 20000104, 50});
}

void GrowthSamples::growthskilltip()
{
    constexpr int32_t arrays = 300;
    WindowSamples::enterAs(200);
    const auto skill = make<funcsystem::S_C_SystemSkill>();
    skill->nSkillTypeID = 41;
    skill->nLevel = 1;
    skill->nType = 2;
    open<WingSkillTipData>("growthskilltip")->SetData(arrays, skill);
}

// Opens the mount's page first, because the elixirs belong to that system. Of the first kind, 4
// out of 10 are taken, and the next grade allows 10 more.
void GrowthSamples::zzdattribute()
{
    constexpr int32_t mount = 200;
    mountgrowth();
    const auto elixirs = make<funcsystem::SysMedicalInfo>();
    elixirs->nMedicalType = 1;
    elixirs->nNowUse = 4;
    elixirs->nCanUse = 10;
    elixirs->nNextAdd = 10;
    GrowthSystemLogic::of(mount)->UpdateMedicalInfo(elixirs);
}
