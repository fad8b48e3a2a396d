/*
 * Shows the guards of a fortress with their level, attributes and experience, and sends the
 * requests to raise them. The page asks for the fortress when it is created; that answer builds
 * the rows, and later messages update a single guard or just the prestige. The messages give a
 * guard's level as a number, and levelOf finds the table row with everything else. Each row has a
 * slot of its own that spans from the request in Buy to the answer in takeRise.
 */
#include "pvp/realm/inter_server_fort_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/list.h"
#include "messages/ServerInfoProto.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "tables/cross_play_guardDB.h"
#include "ui/kit/show_rows.h"

#include <fmt/format.h>

void InterRoleItemData::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(modeParent->node());
    mShuXingPanel->setActive(false);
}

void InterRoleItemData::GetJsonData(const Ref<cross_play_guardDB>& level, int32_t exp)
{
    constexpr int32_t man = 200;
    mIndex = level->_index;
    mName->setText(fmt::format("{}{}  {}", level->_lv, Global::GetTip("G_10437"), level->_name));
    mPower->setText(std::to_string(level->_fighting_power));
    Button_label->setText(Global::GetTip(level->_lv == 0 ? "I_R_I_L_10965" : "I_R_upgrade"));
    // An _exp of 0 marks the highest level. Treating it apart also avoids a division by zero in
    // the bar. On other levels, 30 of 120 experience fills a quarter.
    const bool isTop = level->_exp == 0;
    mExp->setText(isTop ? Global::GetTip("E_max_lv") : fmt::format("{}/{}", exp, level->_exp));
    mExpBar->setFillAmount(isTop ? 1 : float(exp) / float(level->_exp));
    // The first element spells out std::pair so that the type of the list can be deduced; the
    // braces after it are converted to that type.
    for (const auto& [label, value] : {std::pair(mGongJi, level->_power),
                                       {mMingZhong, level->_accuracy},
                                       {mShanBi, level->_dodge},
                                       {mBaoJi, level->_crit_rate},
                                       {mFangYu, level->_defence},
                                       {mShengMing, level->_vitality},
                                       {mRenXing, level->_anti_crit_rate}})
        label->setText(std::to_string(value));

    const auto look = modelOn(modeParent, UI3DModelMgr::InterServiceSw);
    look->job = level->_job_id;
    look->gender = man;
    look->clothID = level->_cloth_id;
    look->lWeaponID = level->_weapon_id;
    look->wingID = level->_wing_id;
    look->controlShowByRenderQ = true;
    ui3DModel->LoadClothModel(look);
}

// Shows the new level as the answer to a request. The first listing calls GetJsonData directly and
// so leaves the slot alone.
void InterRoleItemData::takeRise(const Ref<cross_play_guardDB>& level, int32_t exp)
{
    raising.answered();
    GetJsonData(level, exp);
}

void InterRoleItemData::ShowShuXing()
{
    const bool showsAttributes = !mShuXingPanel->active();
    // The two nodes always get opposite states, so either the attributes or the figure can be
    // seen.
    mShuXingPanel->setActive(showsAttributes);
    mRole->setActive(!showsAttributes);
}

void InterRoleItemData::Buy()
{
    // Ignores further clicks while a request for this guard is under way. Other guards can still
    // be raised, since the slot belongs to the row.
    if (!raising.ask())
        return;
    const auto request = make<ServerInfoProto::CS_GuardLevelUp>();
    request->iIndex = mIndex;
    Global::SendLuaMsg("cross_play", 300, request);
}

void InterServerFortPanelData::onCreate()
{
    // The handlers are registered before the request goes out, so that its answer finds them.
    listen(41, 1, &InterServerFortPanelData::UpdateGuardLevelUpInfo);
    listen(41, 10, &InterServerFortPanelData::UpdateGuardLevelChange);
    listen(41, 11, &InterServerFortPanelData::FortressPrestigeChagne);
    Global::mInterClient->LuaMsg("cross_play", 200, "");
}

// Returns the row for a level of a guard. The table lists the levels of each guard in their order,
// from 0 on.
Ref<cross_play_guardDB> InterServerFortPanelData::levelOf(int32_t guard, int32_t level)
{
    // Counts the rows of this guard only, as next++ is skipped when the index differs. If the
    // table holds guards 1, 1, 2, 2, then level 1 of guard 2 is the fourth row. The result depends
    // on the table's order, not on its _lv column.
    int32_t next = 0;
    for (const auto& [id, row, _] : JsonDB::cross_play_guardDBDict)
        if (row->_index == guard && next++ == level)
            return row;
    LoggerHelper::Error(fmt::format("cross_play_guard: guard {} has no level {}", guard, level));
    // Both callers check for null: the listing leaves the guard out, and an update keeps the row
    // as it was.
    return nullptr;
}

void InterServerFortPanelData::UpdateGuardLevelUpInfo(
    const Ref<ServerInfoProto::SC_GuardLevelUpInfo>& fortress)
{
    constexpr int32_t perFrame = 3;
    mShengWang_lbl->setText(StringHelper::GetShortNum(fortress->iPrestige));
    const List<Guard> guards;
    // The answer lists the guards by position without a number, so element 0 is guard 1. If a
    // guard's level isn't found, the rows after it move up, which is why UpdateGuardLevelChange
    // looks for mIndex and not for the position.
    for (int32_t i = 0; i < fortress->aGuardInfos.size(); ++i)
        if (const auto level = levelOf(i + 1, fortress->aGuardInfos[i]->iLevel))
            guards.add({level, fortress->aGuardInfos[i]->iExp});
    // Filling a row also loads a model, so the work is limited to a few rows per frame.
    showRows(
        roleParent_grid, roleItem_pref, guards,
        [](InterRoleItemData& row, const Guard& guard) { row.GetJsonData(guard.level, guard.exp); },
        {.perFrame = perFrame});
}

void InterServerFortPanelData::UpdateGuardLevelChange(
    const Ref<ServerInfoProto::SC_GuardLevelChange>& change)
{
    for (const auto& row : shownRows<InterRoleItemData>(roleParent_grid))
        if (row->mIndex == change->iGuardIndex)
            if (const auto level = levelOf(change->iGuardIndex, change->iGuardLevel))
                row->takeRise(level, change->iGuardExp);
}

void InterServerFortPanelData::FortressPrestigeChagne(
    const Ref<ServerInfoProto::SC_FortressPrestigeChage>& change)
{
    mShengWang_lbl->setText(StringHelper::GetShortNum(change->iPrestige));
}

void InterServerFortPanelData::ShengWangClick()
{
    SystemOpenUtil::OpenPanel(FunctionId::rankingAcrossServers);
}

void InterServerFortPanelData::HelpClick()
{
    Global::ShowHelp(1006);
}
