/*
 * Shows the privileges that a guild wins together and lets the player claim their rewards. The
 * server tells the whole list, which showTasks keeps, sorts and draws; choose then shows one
 * privilege in full. A claim goes out for the guild or for the person, and takeResult writes the
 * new state into the kept list and draws it again. When the next privilege is due to open, the
 * page asks for the list anew.
 */
#include "guild/activities/guild_privilege.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/base/clock.h"
#include "items/cells/item_cells.h"
#include "messages/GameActivity2.h"
#include "tables/guildPrivilegeDB.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"

#include <fmt/format.h>

using Privileges = GuildPrivilegePanelData;

// Counts just the rewards that have items. Those without are claimed by claimEmpty, so they need
// no red dot.
static bool canBeClaimed(const GameActivity2::GuildPrivilegeNode& task)
{
    const Ref<guildPrivilegeDB> row = JsonDB::Get_guildPrivilegeDB(task.nTaskId);
    return row &&
           ((awardOf(task.nGuildAwardState) == Award::ToClaim && !row->_guildAwards.empty()) ||
            (awardOf(task.nPersonAwardState) == Award::ToClaim && !row->_personAwards.empty()));
}

void GuildPrivilegeTagItemData::InitData(const Ref<GameActivity2::GuildPrivilegeNode>& task)
{
    id = task->nTaskId;
    if (const Ref<guildPrivilegeDB> row = JsonDB::Get_guildPrivilegeDB(id))
        name_lbl->setText(row->_taskName);
    redpoint_go->setActive(canBeClaimed(*task));
    lock_go->setActive(task->nOpenCountdown > 0);
}

void GuildPrivilegeTagItemData::Select(bool isSelected)
{
    markTab(bg_spr, isSelected, name_lbl);
}

void GuildPrivilegeTagItemData::ItemClick()
{
    clicked(id);
}

void PrivilegeAwards::show(const List<DBVector2>& awards, int32_t state)
{
    Rewards rewards;
    for (const DBVector2& award : awards)
        rewards.entries.push_back({award._key, award._value});
    showRewards(award_grid, rewards);
    node()->setActive(!awards.empty());
    showAward({claim_btn, redPoint_go, hasGet_go}, awardOf(state));
}

void PrivilegeAwards::ClaimClick()
{
    claim();
}

void Privileges::onCreate()
{
    listen(61, 85, &Privileges::showTasks);
    listen(61, 86, &Privileges::takeResult);
    // Reads chosen at the click, so the claim goes to whatever privilege is shown then.
    guildAwards->claim = {this, [this] { claim(chosen, OfGuild); }};
    personAwards->claim = {this, [this] { claim(chosen, OfPerson); }};
    personTip_lbl->setText("·" + Global::GetTip("P&G_P_P&4"));
    askServer();
}

void Privileges::askServer()
{
    Global::SendLuaMsg("GameActivity", 975);
}

void Privileges::showTasks(const Ref<GameActivity2::S_C_GuildPrivilegePanel>& state)
{
    const bool isAsBefore = std::exchange(readsOn, false);
    // Has to come before choose, which leads to claimEmpty: a new list allows one more try for
    // each empty reward.
    claimedByItself.clear();
    toldAt = Clock::realTime();
    tasks = state->list.clone();
    tasks.sort([](const Task& a, const Task& b) { return a->nTaskId < b->nTaskId; });
    if (tasks.empty())
        return;
    // Also true if the privilege shown before is missing from the new list. Then the claimable one
    // with the lowest number is chosen, or else the first in the list.
    const bool isFirstLook = !find(chosen);
    if (isFirstLook) {
        const auto first = std::ranges::find_if(
            tasks.view(), [](const Task& task) { return canBeClaimed(*task); });
        chosen = first == tasks.view().end() ? tasks[0]->nTaskId : (*first)->nTaskId;
    }
    showTags();
    choose(chosen);
    // choose was given the id it already had, so it hasn't scrolled the rewards back. That is done
    // here, unless the page has asked by itself and the player should keep the place.
    if (!isAsBefore)
        for (const Ref<PrivilegeAwards>& awards : {guildAwards, personAwards})
            awards->award_sv->resetPosition();
    if (isFirstLook)
        for (const auto& tag : shownRows<GuildPrivilegeTagItemData>(tag_grid))
            if (tag->id == chosen)
                tag_sv->setOffset({0, Global::GetScrollBarValue(tag_grid, tag_sv, tag->node())});

    // Finds the shortest wait above zero; 0 means none found yet. Waits of 0, 300 and 120 give
    // 120.
    int32_t next = 0;
    for (const Task& task : tasks)
        if (task->nOpenCountdown > 0 && (next == 0 || task->nOpenCountdown < next))
            next = task->nOpenCountdown;
    if (next > 0)
        untilNextOpens.start(next, [](int32_t) {}, {this, [this] {
                                                        readsOn = true;
                                                        askServer();
                                                    }});
}

void Privileges::showTags()
{
    showRows(tag_grid, tag_pref, tasks, [this](GuildPrivilegeTagItemData& tag, const Task& task) {
        tag.clicked = {this, &Privileges::choose};
        tag.InitData(task);
        // InitData sets the id that is compared here, so it has to run first.
        tag.Select(tag.id == chosen);
    });
}

Privileges::Task Privileges::find(int32_t id) const
{
    for (const Task& task : tasks)
        if (task->nTaskId == id)
            return task;
    return nullptr;
}

void Privileges::choose(int32_t id)
{
    const bool isAnother = std::exchange(chosen, id) != id;
    for (const auto& tag : shownRows<GuildPrivilegeTagItemData>(tag_grid))
        tag->Select(tag->id == chosen);
    if (const Task task = find(id))
        showTask(task);
    if (isAnother)
        for (const Ref<PrivilegeAwards>& awards : {guildAwards, personAwards})
            awards->award_sv->resetPosition();
}

void Privileges::showTask(const Task& task)
{
    // Takes off the time since the list came: 30 seconds later, 100 become 70 and 20 become 0.
    // Values of zero or less stay as they are, since SetTime reads -1 as endless and 0 as over.
    const auto left = [passed = int32_t(Clock::realTime() - toldAt)](int32_t seconds) {
        return seconds > 0 ? std::max(seconds - passed, 0) : seconds;
    };
    SetTime(left(task->nOpenCountdown), left(task->nCloseCountdown));
    const Ref<guildPrivilegeDB> row = JsonDB::Get_guildPrivilegeDB(task->nTaskId);
    if (!row)
        return;
    condition_lbl->setText(row->_taskDesc);
    progress_lbl->setText(fmt::format("{}/{}", int32_t(task->nSchedule), row->_exp));
    // 50 of 200 gives 0.25. A privilege that needs nothing counts as won.
    const float share = row->_exp > 0 ? float(task->nSchedule) / float(row->_exp) : 1;
    progress_spr->setFillAmount(share);
    have_go->setActive(share >= 1);
    showCommonPicture(title_tex, row->_titleIcon);
    Text buffs;
    for (const Text& line : TableText::entries(row->_guildBuffDesc, ';'))
        buffs += "·" + line + "\n";
    buff_lbl->setText(buffs);
    guildAwards->show(row->_guildAwards, task->nGuildAwardState);
    personAwards->show(row->_personAwards, task->nPersonAwardState);
    claimEmpty(task);
}

// If a reward has no items, it has no button either, and the page claims it by itself. If the
// server refuses, the page doesn't try again before the server tells all tasks anew.
void Privileges::claimEmpty(const Task& task)
{
    // showTask, which calls this, has already returned if the table has no row.
    const guildPrivilegeDB& row = *JsonDB::Get_guildPrivilegeDB(task->nTaskId);
    const auto claimOnce = [&](AwardType type, int32_t state, bool isEmpty) {
        // The insertion comes last, so the one try isn't used up while the reward can't be claimed
        // yet.
        if (isEmpty && awardOf(state) == Award::ToClaim &&
            claimedByItself.insert({task->nTaskId, type}).second)
            claim(task->nTaskId, type);
    };
    claimOnce(OfGuild, task->nGuildAwardState, row._guildAwards.empty());
    claimOnce(OfPerson, task->nPersonAwardState, row._personAwards.empty());
}

// The wait for opening goes before the one for closing. The two fixed texts need no count-down, so
// an earlier one is stopped first; otherwise it would write over them.
void Privileges::SetTime(int32_t untilOpen, int32_t untilClose)
{
    constexpr int32_t endless = -1;
    const bool isToOpen = untilOpen > 0;
    timeLeft.stop();
    if (!isToOpen && untilClose == endless)
        return time_lbl->setText("[0EFF43]" + Global::GetTip("P&G_P_P&7"));
    if (!isToOpen && untilClose == 0)
        return time_lbl->setText("[FF0000]" + Global::GetTip("P&G_P_P&6"));
    timeLeft.start(
        isToOpen ? untilOpen : untilClose, time_lbl, {},
        [key = isToOpen ? "P&G_P_P&9" : "P&G_P_P&5"](int32_t left) {
            return left < 1 ? Global::GetTip("P&U_G_B_P&1", TimeFormatHelper::ConvertTime(0, false))
                            : "[FEF4E0FF]" +
                                  Global::GetTip(key, "[-][2ECD2EFF]" +
                                                          TimeFormatHelper::TimeToString(left));
        });
}

void Privileges::claim(int32_t id, AwardType type)
{
    const Task task = find(id);
    const int32_t state = !task             ? 0
                          : type == OfGuild ? task->nGuildAwardState
                                            : task->nPersonAwardState;
    // The state is checked first, so a reward that can't be claimed doesn't take up a slot. The
    // guild's and the person's reward of a privilege have separate slots.
    if (awardOf(state) != Award::ToClaim || !claiming[{id, type}].ask())
        return;
    const auto request = make<GameActivity2::C_S_GetGuildPrivilegeAward>();
    request->nTaskId = id;
    request->nType = type;
    Global::SendLuaMsg("GameActivity", 976, request);
}

void Privileges::takeResult(const Ref<GameActivity2::S_C_GetGuildPrivilegeAwardResult>& result)
{
    // Frees the slot before the search, so this happens even if the list no longer has the
    // privilege.
    claiming[{result->nTaskId, AwardType(result->nType)}].answered();
    const Task task = find(result->nTaskId);
    if (!task)
        return;
    (result->nType == OfGuild ? task->nGuildAwardState : task->nPersonAwardState) =
        result->nAwardState;
    // The red dot can change on a privilege that isn't shown, so the tags are drawn in any case.
    // If an empty reward is still claimable after this answer, claimedByItself keeps showTask from
    // claiming it in a loop.
    showTags();
    if (task->nTaskId == chosen)
        showTask(task);
}
