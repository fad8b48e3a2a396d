/*
 * Shows the bosses that the server names, in its order, and keeps one of them selected. Init sends
 * the request and a change of level repeats it; takeBosses turns the answer into rows and picks
 * the selection, and select shows that boss's power, model and drops. The buttons for teams and
 * for the challenge act on the selection. hasChosen decides whether a new answer keeps the
 * selected row or moves on to the next boss.
 */
#include "dungeons/team/sword_pool_bosses.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/Bosswindow.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/bosswindowDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

using LogicLibrary::ExperiencePanelLogic;

static constexpr int32_t bossWindow = 14;

static bool isHighEnoughFor(const bosswindowDB& boss)
{
    return world::self()->mLevel >= boss._level;
}

// Returns the items that a boss drops, without their counts. The table writes them as
// "ITEM#TAG#COUNT;...".
static Rewards dropsOf(const bosswindowDB& boss)
{
    Rewards drops;
    // Only the part before the first '#' is read: "5001#1#3;5002#1#1" gives the items 5001 and
    // 5002.
    for (const Text& drop : TableText::entries(boss._drop_item, ';'))
        drops.entries.push_back({BQUtil::ParseInt(drop.substr(0, drop.find('#')))});
    return drops;
}

void JiXianItemData::SetJsonData(const Ref<bosswindowDB>& row, bool isBeaten)
{
    boss = row;
    mName->setText(row->_name);
    mLevel->setText(ColorFormatHelper::GetEnoughColorHex(isHighEnoughFor(*row)) +
                    Global::GetTotalLevelString(row->_level, true) + "[-]");
    bossHeadIcon_spr->setSpriteName("head_Boss_" + std::to_string(row->_boss_icon));
    // The state sprite marks a boss who is still to be beaten.
    state_spr->node()->setActive(!isBeaten);
}

void JiXianBossData::onCreate()
{
    listen(bossWindow, 4, &JiXianBossData::takeBosses);
    // enter takes the entering slot, and takeLack gives it back, so the page has to listen for
    // this answer.
    listen(teamWindow, 4, &JiXianBossData::takeLack);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &JiXianBossData::askAgain);
}

void JiXianBossData::Init(const Value&)
{
    hasChosen = false;
    LoadJson();
    tip_lbl->setText(Global::GetTip("TIP_TEAM_SWORDPOOL"));
}

void JiXianBossData::LoadJson()
{
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("bosswindow", 100, "4000"); });
}

void JiXianBossData::askAgain()
{
    // The player's level decides where the list ends and which levels are coloured as met, so the
    // rows have to be built again.
    repeatRequest(this);
}

void JiXianBossData::takeBosses(const Ref<Bosswindow::JiXian>& news)
{
    const bool readsOn = hasAskedByItself(this);
    showCounts(news->nRemainEnterNum, news->nRemainAssistNum);
    const List<Ref<bosswindowDB>> bosses;
    const List<bool> beaten;
    for (int32_t i = 0; i < news->nBossId->bossId.size(); ++i) {
        const auto boss = JsonDB::bosswindowDBDict.get(news->nBossId->bossId[i]);
        // An id without a table row is skipped, so places in the lists can differ from i. If the
        // second of three ids is unknown, the third boss gets place 1, but his flag is still
        // bPass[2]. Adding to both lists together keeps them in step.
        if (!boss)
            continue;
        bosses.add(boss);
        beaten.add(i < news->nBossId->bPass.size() && news->nBossId->bPass[i]);
        // The check follows the adding, so the first boss above the player's level is still
        // listed.
        if (!isHighEnoughFor(*boss))
            break;
    }
    showRows(itemGrid_grid, bossItem, bosses,
             [&](JiXianItemData& row, const Ref<bosswindowDB>& boss, int32_t place) {
                 row.SetJsonData(boss, beaten[place]);
                 row.itemButton_btn->events().click = {this, [this, chosen = &row] {
                                                           hasChosen = true;
                                                           select(chosen);
                                                       }};
             });
    const auto rows = shownRows<JiXianItemData>(itemGrid_grid);
    if (rows.empty()) {
        selected = nullptr;
        return;
    }
    // selected is a row and not a boss. It is selected again because the row may just have been
    // filled with other data.
    if (hasChosen && rows.contains(selected))
        return select(selected);

    // Select the first boss that the player hasn't beaten yet, or the one before it if he is too
    // low for that.
    int32_t next = beaten.indexOf(false);
    // With levels 10, 20 and 30, the first two beaten and a hero of level 25, next goes from 2 to
    // 1. If all are beaten, indexOf gives -1 and the last row is taken. The first row is kept even
    // if its level is too high.
    if (next < 0)
        next = rows.size() - 1;
    else if (next > 0 && !isHighEnoughFor(*bosses[next]))
        --next;
    const bool isSelected = selected == rows[next];
    select(rows[next]);
    if (readsOn && isSelected)
        return;  // the list stays where the player has scrolled it
    // Scrolls to the row before the selected one; max keeps the first row from asking for place
    // -1.
    itemSbar_sbar->setValue(Global::GetScrollBarValue(itemGrid_grid, itemPanel_sv,
                                                      rows[std::max(next - 1, 0)]->node()));
}

void JiXianBossData::select(const Ref<JiXianItemData>& row)
{
    selected = row;
    for (const auto& other : shownRows<JiXianItemData>(itemGrid_grid))
        other->selectBg->setSpriteName(other == row ? "img_fshhkxz2_2" : "img_fshhkxz1_1");
    type_lbl->setText(Global::GetTip("S_DO_7"));
    power_lbl->setText(std::to_string(row->boss->_need_power));
    modelSlot(modelTrans_spr->node(), false)
        ->LoadOtherModel(
            modelOn(modelTrans_spr, UI3DModelMgr::ExperienceTeamSwordPool, row->boss->_model));
    showAwards(dropsOf(*row->boss));
}

void JiXianBossData::TeamButtonClick()
{
    // Without a selection the search still opens, with 0 as the kind of team, while
    // ChallengeButtonClick does nothing.
    findTeam(ExperiencePanelLogic::swordPool, selected ? selected->boss->_small_type : 0);
}

void JiXianBossData::ChallengeButtonClick()
{
    if (selected)
        enter(selected->boss->_fb_index, selected->boss->_small_type);
}

void JiXianBossData::HelpClick()
{
    constexpr int32_t ofTheSwordPool = 52;
    Global::ShowHelp(ofTheSwordPool);
}
