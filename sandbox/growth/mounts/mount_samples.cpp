/*
 * Opens the mount's panels on the state of an invented rider. riderOf fills a Role,
 * MountServer::describe turns it into the same record that the server sends, and openPage gives
 * that to MountBasePanelLogic before the page opens. Samples of windows that belong to a page open
 * the page first and do the rest inside soon. The skill book picker needs no mount and gets its
 * contents directly.
 */
#include "sandbox/growth/mounts/mount_samples.h"

#include "core/global.h"
#include "growth/mounts/attribute_add_item_used_panel_data.h"
#include "growth/mounts/mount_base_panel_data.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/pub_mount_show_data.h"
#include "growth/mounts/training/skill_book_offer.h"
#include "messages/Mount.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

using sandbox::MountServer;
using sandbox::Stable;

namespace {

// The numbers under which MountServer::marksOf reports the same two pages.
constexpr int32_t feeding = 123505, washing = 123504;
constexpr uint32_t hero = 1;

// Returns a role with a well trained mount. `object` becomes the id of its character.
sandbox::Role riderOf(uint32_t object)
{
    sandbox::Role role;
    role.id = object;
    Stable& stable = role.state<Stable>();
    stable.level = 12;
    stable.experience = 320;
    stable.grade = 2;
    stable.gradeExperience = 40;
    // Rates count in ten-thousandths, so 1250 is 12.5 %.
    stable.rates = {{1, 1250}, {2, 900}, {3, 707}, {4, 2400}};
    stable.bloodlines = {{1, {2, 60}}, {2, {1, 200}}, {3, {0, 30}}, {4, {}}};
    // Must be a key of the bloodlines above, or describe would leave the main bloodline's fields
    // unset.
    stable.mainBloodline = 1;
    stable.skills = {{1, 1}, {2, 3}};
    return role;
}

void openPage(int32_t function)
{
    WindowSamples::enterAs(200);
    Sample::learnItems();
    // The record carries the same id in nTargetUIID, which makes it the player's own mount. The
    // sample of another player's mount uses two different ids.
    Global::mInterClient->mMainCharacter->mID = hero;
    // Comes before the page opens, so that the page finds the mount's data.
    ModelManager::Get<MountBasePanelLogic>()->UpdateMountData(MountServer::describe(riderOf(hero)));
    SystemOpenUtil::OpenPanel(function);
}

}

void MountSamples::mountusetip()
{
    openPage(feeding);
    // The food window is opened from a component of the feeding page, so that page has to be there
    // first.
    soon([] { findNode("UI")->below<MountBasePanelData>()->OpenFood(); });
}

void MountSamples::mountelixirs()
{
    openPage(feeding);
    soon([] {
        // Opens the elixirs as a click would, and then supplies the reply that a server would
        // send: four pills taken, and 480 gained in all.
        findNode("UI")->below<PubMountShowData>()->ShuxingDanClick();
        const auto panel = make<Mount::S_C_AttrElixirPanel>();
        panel->elixirData.add(make<Mount::AttrElixirUseData>());
        panel->elixirData[0]->nItemId = 8261;
        panel->elixirData[0]->nCount = 4;
        panel->attrList = sandbox::mountValues({{1, 480}});
        ModelManager::Get<MountBasePanelLogic>()->UpdateAttrElixirPanel(panel);
    });
}

// The washed rates wait for the player's decision.
void MountSamples::mountwashpanel()
{
    openPage(washing);
    soon([] {
        const sandbox::Role rider = riderOf(hero);
        const auto panel = make<Mount::S_C_WashingMarrowPanel>();
        // Gives the present rates and the washed ones a node for each type. The braces copy both
        // lists, so this relies on copies of a List sharing their contents; otherwise the panel's
        // own lists would stay empty.
        for (const auto& [type, rate] : rider.state<Stable>().rates)
            for (const auto& list : {panel->list, panel->lastWashResult}) {
                list.add(make<Mount::WashingMarrowNode>());
                list.back()->nAttrType = type;
                list.back()->nMax = 3000;
                list.back()->nExp = rate;
            }
        // One value for all types shows the different outcomes: type 1 stays at 1250, types 2 and
        // 3 rise from 900 and 707, and type 4 falls from 2400.
        for (const Ref<Mount::WashingMarrowNode>& washed : panel->lastWashResult)
            washed->nExp = 1250;
        panel->nCE = 12400;
        ModelManager::Get<MountBasePanelLogic>()->Update_WashOpenInfo(panel);
    });
}

void MountSamples::skillbookpanel()
{
    WindowSamples::enterAs(200);
    learnItems();
    // The picker receives its items and texts with the call that opens it, so no mount is
    // described here.
    const auto picker = make<SkillBookDate>();
    picker->itemDic = {{1, "8224;1"}, {2, "8225;1"}, {3, "8226;1"}};
    picker->bookType = UtilBookType::MountBlood;
    picker->titleName = Global::GetTip("MountSystem_Tip_11");
    picker->DownTip = Global::GetTip("MountSystem_Tip_12");
    picker->btnName = Global::GetTip("MountSystem_Tip_14");
    UIManager::Open("skillbookpanel", picker);
}

// Another player's mount. In the game, this page is part of the window 玩家详情.
void MountSamples::viewingmountbasepanel()
{
    constexpr uint32_t other = 77;
    WindowSamples::enterAs(200);
    learnItems();
    Global::mInterClient->mMainCharacter->mID = hero;
    const Ref<MountBasePanelLogic> logic = ModelManager::Get<MountBasePanelLogic>();
    // Names the viewed player before the record with the same id arrives.
    logic->TempId = other;
    logic->UpdateMountData(MountServer::describe(riderOf(other)));
    openPanel("viewingmountbasepanel");
}

void MountSamples::pubmountshow()
{
    // The view of the mount is part of the feeding page, where mountelixirs finds it too, so
    // opening that page is enough.
    openPage(feeding);
}

void MountSamples::pubmountview()
{
    // Shows the whole window of the other player's mount, with his id set up as above.
    viewingmountbasepanel();
}
