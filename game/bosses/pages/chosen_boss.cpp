/*
 * Shows the chosen boss's requirement, drops and figure, and sends the hero off to him. FreshPanel
 * rebuilds drops and figure only when the boss's id differs from the one in described. The button
 * passes the chosen boss to the derived page's enter, for which leaveFor offers the common way:
 * note the boss, send the request, close the window.
 */
#include "bosses/pages/boss_panel.h"

#include "actors/events/game_msg_receive.h"
#include "actors/panel_models/ui_3d_model.h"
#include "bosses/pages/boss_window.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/mapinfoDB.h"
#include "ui/color_format_helper.h"
#include "world/map/current_map.h"

void BossPanelData::FreshPanel()
{
    // The requirement is written even for the boss already shown, because its colour changes with
    // the player's level. The costlier drops and figure stay as they are.
    limitLv_lbl->setText(requirement(*curBoss));
    if (std::exchange(described, curBoss->id) == curBoss->id)
        return;
    CreateDropItems();
    ShowModel();
}

bool BossPanelData::admits(const FieldBoss& boss) const
{
    if (boss.map.empty())
        return true;
    const Ref<mapinfoDB> map = JsonDB::Get_mapinfoDB(boss.map);
    // A boss without a map, or with one that the table doesn't have, admits everybody. If the map
    // needs level 300, a player of level 299 is refused and one of 300 is let in.
    return !map || world::self()->mLevel >= map->_need_level;
}

Text BossPanelData::requirement(const FieldBoss& boss) const
{
    constexpr bool onDark = true;
    const Ref<mapinfoDB> map = boss.map.empty() ? nullptr : JsonDB::Get_mapinfoDB(boss.map);
    if (!map)
        return {};
    return Global::GetTip("W_B_P_D_11599",
                          ColorFormatHelper::GetEnoughColorHex(admits(boss), onDark),
                          Global::GetTotalLevelString(map->_need_level));
}

// Shows what the boss drops: "item#tag#count;...". An item with the tag 1 gets a mark in its
// corner. The count may be missing.
void BossPanelData::CreateDropItems()
{
    Rewards drops;
    const List<int32_t> tagged;
    for (const Text& drop : TableText::entries(curBoss->drops, ';')) {
        const List<Text> fields = TableText::entries(drop, '#');
        const int32_t type = fields.empty() ? 0 : BQUtil::ParseInt(fields[0]);
        // Items that the client has no description of are left out, and so is an entry without
        // fields, unless type 0 is described. If both items are known, "1001#1#5;1002" gives five
        // of 1001 with a mark, and 1002 with the count 0.
        if (!InterClient::mItemDesp2.has(type))
            continue;
        drops.entries.push_back({type, fields.size() > 2 ? BQUtil::ParseInt64(fields[2]) : 0});
        if (fields.size() > 1 && BQUtil::ParseInt(fields[1]) == 1)
            tagged.add(type);
    }
    showRewards(itemsParent_grid, drops, [&](ItemParam& icon) {
        // The mark is looked up by the item's type, so if one of two entries for the same item is
        // tagged, both icons show it.
        icon.BiaoQian = tagged.contains(icon.mTypeID);
        icon.ShowItemLevel = kind().dropsTellPhases;
    });
    dropItem_sv->resetPosition();
}

void BossPanelData::ShowModel()
{
    if (curBoss->model == 0)
        return;
    const auto sculpt = modelOn(modelParent_tf, UI3DModelMgr::BossSystem, curBoss->model);
    sculpt->defaultAni = 1;
    ui3DModel->LoadOtherModel(sculpt);
}

void BossPanelData::ClickOperateBtn()
{
    if (curBoss)
        enter(*curBoss);
}

void BossPanelData::leaveFor(const FieldBoss& boss, const Ref<Object>& request)
{
    // The id is stored before the request goes out, so that it is in place whenever the hero
    // arrives.
    Global::mGameMsgReceive->flyBossId = boss.id;
    Global::SendLuaMsg(kind().system, 101, request);
    closeWindow();
}

void BossPanelData::closeWindow()
{
    // A page that doesn't stand inside a boss window has nothing to close.
    if (const auto window = node()->above<BossWindowData>())
        window->ClosePanel();
}
