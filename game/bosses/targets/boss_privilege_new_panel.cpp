/*
 * Lists the boss privileges in the order of their ids and lets the player pay for the next one.
 * The panel asks the server for the list as it is created, and the reply fills the rows. A tap to
 * rise doesn't pay at once: it asks the server, whose answer names the privilege to be paid for.
 */
#include "bosses/targets/boss_privilege_new_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/BossPrivilege.h"
#include "net/inter_client.h"
#include "tables/BossPrivilegeDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void BossPrivilegeNewItemData::InitData(const Ref<BossPrivilege::PanelData>& privilege)
{
    const bool isActive = privilege->nActive == 1;
    desc_lbl->setText(JsonDB::Get_BossPrivilegeDB(privilege->nId)->_desp);
    desc_lbl->setAlpha(isActive ? 1 : 0.6f);
    active_go->setActive(isActive);
    inactive_go->setActive(!isActive);
}

void BossPrivilegeNewPanelData::onCreate()
{
    constexpr int32_t privilegeWindow = 2035;
    listen(privilegeWindow, 1, &BossPrivilegeNewPanelData::ShowPanel);
    listen(privilegeWindow, 2, &BossPrivilegeNewPanelData::Pay);
    Ask();
}

void BossPrivilegeNewPanelData::Ask()
{
    Global::mInterClient->LuaMsg("BossPrivilege", 100, "");
}

void BossPrivilegeNewPanelData::ShowPanel(const Ref<BossPrivilege::S_C_OpenPanel>& panel)
{
    const List<Ref<BossPrivilege::PanelData>> known;
    // A privilege without a table row is dropped here, because InitData reads the description from
    // that row without a check.
    for (const auto& privilege : panel->list)
        if (JsonDB::Get_BossPrivilegeDB(privilege->nId))
            known.add(privilege);
    known.sort([](const auto& a, const auto& b) { return a->nId < b->nId; });
    showRows(row_grid, row_pref, known, &BossPrivilegeNewItemData::InitData);
}

void BossPrivilegeNewPanelData::LevelUpClick()
{
    if (!rising.ask())
        return;
    // Set only once the slot has accepted the tap, so that Pay can tell an answer to it from a
    // message that came unasked.
    wantsNext = true;
    Global::mInterClient->LuaMsg("BossPrivilege", 200, "");
}

// Only the answer to a tap of the player may begin a payment.
void BossPrivilegeNewPanelData::Pay(const Ref<BossPrivilege::S_C_RisePrivilege>& answer)
{
    rising.answered();
    // The exchange clears the wish even if the privilege can't rise, so one tap leads to one
    // payment at most.
    if (!std::exchange(wantsNext, false) || !answer->bCanRise)
        return;
    next.show(answer->nId);
    next.pay();
}

void BossPrivilegeNewPanelData::HelpClick()
{
    constexpr int32_t aboutPrivileges = 249;
    Global::ShowHelp(aboutPrivileges);
}

void BossPrivilegeNewPanelData::CloseClick()
{
    UIManager::Close("bossprivilegenewpanel");
}
