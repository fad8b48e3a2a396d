/*
 * Fills the side list from the top: bosses first, then the ordinary monsters of the map in the
 * rows after them. Later messages don't rebuild the list but refresh rows found by the boss's id
 * or, for shared bosses, by his name. A tap, a fly event and the boss chosen in the notice all end
 * in `OnClickLabel`, which marks the row and lets it lead the hero. The notice's choice is looked
 * up only after the rows are filled, because it is found through them.
 */
#include "bosses/map_lists/boss_left_panel.h"
#include "items/tips/item_tip.h"

#include "bosses/notice/boss_attention_notice.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "items/chosen_piece.h"
#include "messages/ServerInfoProto.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/handbook_seedeDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

// Caps a wait computed in 64 bits so that it fits the 32-bit seconds of a row.
static constexpr int64_t mostSeconds = std::numeric_limits<int32_t>::max();

namespace {

struct MonsterGroup : Object {
    Ref<handbook_seedeDB> row;
    List<Text> spots;  // cells such as "30_24"
};

// Returns the groups of ordinary monsters on this map. A group belongs to the map of its first
// spot.
List<Ref<MonsterGroup>> ordinaryMonstersHere()
{
    constexpr int32_t ordinary = 0;
    const List<Ref<MonsterGroup>> groups;
    for (const auto& entry : JsonDB::handbook_seedeDBDict) {
        if (entry.value->_type != ordinary)
            continue;
        const auto group = make<MonsterGroup>();
        group->row = entry.value;
        for (const Text& spot : TableText::entries(entry.value->_pos, ';')) {
            const List<Text> parts = TableText::entries(spot, '_');
            // A spot that is malformed or on another map ends the reading but keeps the spots
            // before it. On map "A", "A_30_24;B_5_6;A_7_8" yields only "30_24", and a group that
            // starts with "B_5_6" stays empty and is dropped.
            if (parts.size() < 3 || parts[0] != world::mapId())
                break;
            group->spots.add(parts[1] + "_" + parts[2]);
        }
        if (!group->spots.empty())
            groups.add(group);
    }
    return groups;
}

}

void BossLeftPanelData::onCreate()
{
    listen("SecretBossLeftPanelItemData_Fly", &BossLeftPanelData::FlyPath);
}

void BossLeftPanelData::showBosses(const List<Ref<FieldBoss>>& news, Monsters below)
{
    // `SecretBossLeftPanelData::onEnable` asks the server again only while this is set.
    isInBossScene = true;
    const auto rows = showLines(news.size());
    for (int32_t i = 0; i < rows.size(); ++i)
        rows[i]->SetInfo(news[i]);
    // Must follow the filling of the boss rows: `LuaCall` takes the number of rows now shown as
    // the place where the monsters start.
    if (below == WithMonsters)
        LuaCall();
    AutoClickItem();
}

void BossLeftPanelData::LuaCall()
{
    ShowNormalMonster(shownRows(itemsParent_grid).size());
}

void BossLeftPanelData::ShowNormalMonster(int32_t startIndex)
{
    // A caller may pass any number. With 3 rows shown, 5 becomes 3 and -1 becomes 0, so no gap of
    // unfilled rows can arise above the monsters.
    const int32_t above = std::clamp(startIndex, 0, shownRows(itemsParent_grid).size());
    const List<Ref<MonsterGroup>> groups = ordinaryMonstersHere();
    // The count covers the whole list, or the bosses would be cut off. With 3 bosses and 2 groups
    // this shows 5 rows, and the groups fill rows 3 and 4.
    const auto rows = showLines(above + groups.size());
    for (int32_t i = 0; i < groups.size(); ++i)
        rows[above + i]->SetStaticInfo(groups[i]->row, groups[i]->spots);
    // Below bosses the mark and the scroll position are left as they are; only a list of monsters
    // alone starts afresh.
    if (above > 0)
        return;
    selectEffect_spr->node()->setActive(false);
    scrollView_sv->resetPosition();
}

List<Ref<BossLeftPanelItemData>> BossLeftPanelData::showLines(int32_t count)
{
    const auto rows = showRows(itemsParent_grid, item_pref, count);
    for (const auto& row : rows)
        row->clicked = {this, [this, row] { OnClickLabel(row); }};
    return rows;
}

void BossLeftPanelData::showBoss(const List<Ref<FieldBoss>>& news)
{
    // News of a boss who has no row here is ignored, so the list keeps its length and order.
    for (const Ref<FieldBoss>& boss : news)
        for (const auto& row : shownRows<BossLeftPanelItemData>(itemsParent_grid))
            if (row->boss() && row->boss()->id == boss->id)
                row->SetInfo(boss);
}

// Shows the bosses whom several servers share. The first message names all of them, later ones only
// those who have changed.
void BossLeftPanelData::FreshCrossServerBossPanel(
    const Ref<ServerInfoProto::SC_LeftBossWindow>& news, const Map<Text, int64_t>& returnTimes)
{
    isInBossScene = false;
    const auto fill = [&](BossLeftPanelItemData& row,
                          const Ref<ServerInfoProto::LeftBossInfo>& boss) {
        // A return time already past gives 0 instead of a negative wait: 1000 - 1060 = -60 becomes
        // 0.
        const int64_t left = returnTimes.get(boss->sBossName) - Clock::unixSeconds();
        row.SetCrossServerBossInfo(boss, int32_t(std::clamp<int64_t>(left, 0, mostSeconds)));
    };
    const auto isShared = [](const auto& row) { return !row->crossServerBoss().empty(); };
    const auto known = shownRows<BossLeftPanelItemData>(itemsParent_grid);
    // No row with a shared boss means that this is the first message, even if the list still shows
    // other bosses or monsters. Then the list is built anew, with one row for each boss in the
    // message.
    if (std::ranges::none_of(known.view(), isShared)) {
        const auto rows = showLines(news->LeftBossInfoList.size());
        for (int32_t i = 0; i < rows.size(); ++i)
            fill(*rows[i], news->LeftBossInfoList[i]);
        return;
    }
    for (const auto& boss : news->LeftBossInfoList)
        for (const auto& row : known)
            if (row->crossServerBoss() == boss->sBossName)
                fill(*row, boss);
}

void BossLeftPanelData::FlyPath(int32_t boss)
{
    for (const auto& row : shownRows<BossLeftPanelItemData>(itemsParent_grid))
        if (row->boss() && row->boss()->id == boss)
            return OnClickLabel(row);
}

// Leads the hero to the boss whom the player has chosen in the notice of a return. The notice then
// forgets that boss.
void BossLeftPanelData::AutoClickItem()
{
    const auto notice = BossAttertionNoticeTipData::Instance;
    const int32_t chosen = notice ? notice->chosen : 0;
    for (const auto& row : shownRows<BossLeftPanelItemData>(itemsParent_grid))
        if (row->boss() && row->boss()->monster == chosen) {
            // Forgotten before the wait, so that another full list arriving later doesn't lead the
            // hero there a second time.
            notice->chosen = 0;
            return waitClickItem.after(1, {this, [this, row] {
                                               OnClickLabel(row);
                                               scrollBar_sbar->setValue(Global::GetScrollBarValue(
                                                   itemsParent_grid, scrollView_sv, row->node()));
                                           }});
        }
}

void BossLeftPanelData::OnClickLabel(const Ref<BossLeftPanelItemData>& row)
{
    // All rows share this one mark. It moves under the chosen row, and the zero position then puts
    // it at that row's origin.
    selectEffect_spr->node()->setParent(row->node());
    selectEffect_spr->node()->setLocalPosition({});
    selectEffect_spr->node()->setActive(true);
    row->leadThere();
}

void BossLeftPanelData::offerItem(int32_t type)
{
    ItemTip tip{.type = type};
    for (const auto& held : Global::mInterClient->BagItemDic)
        if (held.value->mTypeID == type) {
            // The bag may change while the tip is open, so the piece is checked and its position
            // read only when the button is pressed. Without a piece in the bag the tip has no
            // button.
            const auto use = [type, remedy = ChosenPiece(held.value)] {
                if (remedy.held())
                    Global::mInterClient->BagUseItem(remedy.position(), type, 1, 0, 0);
            };
            tip.item = held.value;
            tip.buttons = List{tipButton("Use_tip", use)};
            break;
        }
    tip.showNext();
}
