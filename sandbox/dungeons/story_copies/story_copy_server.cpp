/*
 * Serves the story copies: lists them, starts fights in them, sweeps cleared ones for rewards, and
 * keeps each player's best times and daily entries. onOpen binds the requests to their handlers.
 * enter and both sweeps pay through useEntry; enter then hands TrialServer a trial whose callbacks
 * lead back here on victory, on leaving midway and, for the siege, on progress. The state is the
 * Copies record on the role, where a best time above 0 marks a copy as cleared and thereby opens
 * the next.
 */
#include "sandbox/dungeons/story_copies/story_copy_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/FuBenDisplayInfo.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/story_copy_configDB.h"

using LogicLibrary::ExperiencePanelLogic;

namespace sandbox {

namespace {

using Result = DungeonServer::Result;

constexpr int32_t copyWindow = 40;
constexpr int32_t siegeCopy = 2;  // the side panel shows this copy as a siege

// Asking for a copy that he has never played creates its record. That changes nothing for him, as
// its zeros mean the same as no record.
StoryCopyServer::Copy& copyOf(const Session& session, int32_t id)
{
    return session.role->state<StoryCopyServer::Copies>()[id];
}

// Called with 0 slain when the fight is prepared, which adds all three tips. Later calls replace
// the count of wolves, remove the help tip and leave the fire tip as it is.
void tellSiege(Session& session, const story_copy_configDB& row, int32_t slain)
{
    enum { Wolves = 1, Fire, Help };
    const auto changes = make<FuBenDisplayInfo::VecLeftTipsInfo>();
    const auto change = [&](int32_t tip, int32_t flag, const Text& first, const Text& second = {}) {
        const auto info = make<FuBenDisplayInfo::sLeftTipsInfo>();
        info->nKey = tip;
        info->nFlag = flag;
        info->strParam1 = first;
        info->strParam2 = second;
        changes->VecInfo.add(info);
    };
    enum { Remove, Add, Replace };
    changes->nActivity = 1;
    change(Wolves, slain == 0 ? Add : Replace, std::to_string(slain), row._mon_num);
    // This is sent as the countdown starts, before the fight's own time runs, so the prelude is
    // added to the limit.
    if (slain == 0)
        change(Fire, Add, std::to_string(TrialServer::prelude + row._limit_time));
    change(Help, slain == 0 ? Add : Remove, {});
    session.replyToWindow(36, 15, changes);
}

// With 2 free entries, the price is 0 while 0 or 1 are used, and _buy_times_cost from then on.
int32_t priceOfEntry(const Session& session, const story_copy_configDB& row)
{
    return copyOf(session, row._id).entries < row._enter_count ? 0 : row._buy_times_cost;
}

// The copy before is looked up as the id minus one, so the ids have to be consecutive, starting
// from 1.
bool mayEnterCopy(const Session& session, const story_copy_configDB& row)
{
    return session.role->level >= row._need_level &&
           (row._id == 1 || copyOf(session, row._id - 1).bestSeconds > 0);
}

}

void StoryCopyServer::onOpen()
{
    answer("story_copy", 100, &StoryCopyServer::tellList, Request::Form::Blank);
    answer("story_copy", 101, &StoryCopyServer::tellDetails);
    answer("story_copy", 102, &StoryCopyServer::enter);
    answer("story_copy", 104, &StoryCopyServer::sweepPlainly);
    answer("story_copy", 106, &StoryCopyServer::sweepForMore);
    // Only the entries start afresh. The best times have to stay, since they keep the later copies
    // open.
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        for (auto& [id, copy] : session.role->state<Copies>())
            copy.entries = 0;
    });
}

void StoryCopyServer::makeVeteran(Role& role)
{
    // With copies 1 and 2 cleared, copy 3 is open too if his level is high enough.
    role.state<Copies>() = {{1, {.bestSeconds = 21}}, {2, {.bestSeconds = 34}}};
}

void StoryCopyServer::tellList(Session& session)
{
    const auto list = make<StoryCopy::Msg_S2C_GetCopyShortInfoList>();
    for (const Ref<story_copy_configDB>& row : JsonDB::story_copy_configDBDict.values()) {
        const auto copy = make<StoryCopy::sCopyShortInfo>();
        copy->copyId = row->_id;
        copy->can_enter = mayEnterCopy(session, *row);
        copy->Ispass = copyOf(session, row->_id).bestSeconds > 0;
        list->lstCopyShortInfo.add(copy);
    }
    session.replyToWindow(copyWindow, 1, list);
}

void StoryCopyServer::tellDetails(Session& session,
                                  const StoryCopy::Msg_C2S_GetCopyDetailInfo& request)
{
    const story_copy_configDB& row = *JsonDB::Get_story_copy_configDB(request.copyId);
    const Copy& copy = copyOf(session, row._id);
    const auto details = make<StoryCopy::Msg_S2C_GetCopyDetailInfo>();
    details->copyId = row._id;
    details->today_total_times = row._enter_count;
    // entries counts free and bought ones together. With 2 free, 3 to buy and 4 used, no free one
    // is left and 4 - 2 = 2 are bought, so 1 can still be bought.
    details->today_left_times = std::max(row._enter_count - copy.entries, 0);
    details->today_buy_times = row._buy_times_max - std::max(copy.entries - row._enter_count, 0);
    details->fast_pass_time = copy.bestSeconds;
    details->can_enter = mayEnterCopy(session, row) && details->today_left_times > 0;
    details->can_sweep = copy.bestSeconds > 0 && details->today_left_times > 0;
    details->nBuyPrice = row._buy_times_cost;
    session.replyToWindow(copyWindow, 2, details);
}

void StoryCopyServer::enter(Session& session, const StoryCopy::Msg_C2S_EnterCopy& request)
{
    const Ref<story_copy_configDB> row = JsonDB::Get_story_copy_configDB(request.copyId);
    if (!mayEnterCopy(session, *row))
        return session.refuse("等级不足，或前一个副本未通关");
    // Until the first victory no entry is used, so he can lose as often as he likes for free.
    const bool usesEntry = copyOf(session, row->_id).bestSeconds > 0;
    // Read before useEntry, which counts the entry. After the last free one, the price would
    // already be that of a bought entry, and breaking off would pay back diamonds he never spent.
    const int32_t price = priceOfEntry(session, *row);
    // detains is asked first, so that a player who can't start a fight isn't charged.
    if (part<DungeonServer>().detains(session) || (usesEntry && !useEntry(session, row->_id)))
        return;
    session.replyToWindow(copyWindow, 3);
    TrialServer::Trial trial{
        .map = row->_mapid,
        .monsterKind = BQUtil::ParseInt(row->_mon_name),
        .count = BQUtil::ParseInt(row->_mon_num),
        .seconds = row->_limit_time,
        .title = row->_name,
        .award = row->_front_awards,
        .won = [this, row](Session& winner, double time) { win(winner, *row, time); },
        .lost = part<DungeonServer>().tellsLoss(ExperiencePanelLogic::storyCopy, row->_id)};
    if (row->_id == siegeCopy)
        trial.progress = [row](Session& player, int32_t slain) { tellSiege(player, *row, slain); };
    if (usesEntry)
        trial.brokenOff = [this, id = row->_id, price](Session& fighter) {
            // Gives back the entry and what it cost. The daily reset may have set the count to 0
            // during the fight, hence the lower limit.
            int32_t& entries = copyOf(fighter, id).entries;
            entries = std::max(entries - 1, 0);
            give(fighter, ItemType::diamonds, price);
        };
    part<TrialServer>().begin(session, std::move(trial));
}

void StoryCopyServer::win(Session& winner, const story_copy_configDB& row, double seconds)
{
    int32_t& best = copyOf(winner, row._id).bestSeconds;
    // Rounds up past the whole second: 33.4 becomes 34. The added second also keeps a very quick
    // win above 0, which would mean never cleared.
    best = std::min(best > 0 ? best : INT32_MAX, int32_t(seconds) + 1);
    const auto items = part<DungeonServer>().award(winner, row._front_awards);
    part<DungeonServer>().tellResult(winner,
                                     {row._id == siegeCopy ? Result::ActivityOver : Result::Won,
                                      ExperiencePanelLogic::storyCopy, row._id, items});
}

void StoryCopyServer::sweepPlainly(Session& session, const StoryCopy::Msg_C2S_SweepCopy& request)
{
    // useEntry is the gate here: it turns down a copy that he hasn't cleared, or an entry that he
    // can't pay for.
    const story_copy_configDB& row = *JsonDB::Get_story_copy_configDB(request.copyId);
    if (useEntry(session, row._id))
        part<DungeonServer>().award(session, row._front_awards);
}

void StoryCopyServer::sweepForMore(Session& session, const StoryCopy::Msg_C2S_SweepCopy& request)
{
    const story_copy_configDB& row = *JsonDB::Get_story_copy_configDB(request.copyId);
    // The second number in _items is the surcharge for the larger reward, so the field needs at
    // least two.
    if (useEntry(session, row._id, TableText::numbers(row._items, ';')[1]))
        part<DungeonServer>().award(session, row._front_awards, row._multiple);
}

// Uses an entry to a copy that he has cleared before. When the free ones are used up, he has to buy
// it.
bool StoryCopyServer::useEntry(Session& session, int32_t id, int32_t surcharge)
{
    const story_copy_configDB& row = *JsonDB::Get_story_copy_configDB(id);
    Copy& copy = copyOf(session, id);
    if (copy.bestSeconds == 0)
        return false;
    if (copy.entries >= row._enter_count + row._buy_times_max) {
        session.refuse("今日的挑战次数已用完");
        return false;
    }
    // The surcharge is due even for a free entry: with a surcharge of 20 the price is 20 + 0.
    const int32_t price = surcharge + priceOfEntry(session, row);
    if (price > 0 && !charge(session, ItemType::diamonds, price))
        return false;
    // Counted only once the payment has succeeded, so a failed one uses up nothing.
    ++copy.entries;
    return true;
}

}
