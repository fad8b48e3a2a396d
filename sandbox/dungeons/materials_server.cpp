/*
 * Runs the dungeons that a player can enter a limited number of times a day. Entries counts his
 * uses of each dungeon and is renewed daily; tell turns the counts into the panel's buttons and
 * labels. enter checks level, fight and entries, takes the price if no free entry is left, counts
 * the entry, and starts the fight through TrialServer. Its callbacks report the result or, if the
 * fight is broken off, undo the entry and the payment.
 */
#include "sandbox/dungeons/materials_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/JinJieProto.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/jinjie_fb_configDB.h"

#include <fmt/format.h>

namespace sandbox {

static constexpr int32_t materialsWindow = 31;

// A bought entry counts as used, too: after 2 free ones and a bought one the difference is -1,
// which max turns into 0.
static int32_t freeEntriesLeft(const Role& role, const jinjie_fb_configDB& row)
{
    return std::max(row._free_enter_num - role.state<MaterialsServer::Entries>()[row._id], 0);
}

static bool canBuyEntry(const Session& session, const jinjie_fb_configDB& row)
{
    // Also true while free entries are left, so callers ask freeEntriesLeft first. With 2 free
    // entries, a third can be bought at 2 used, and none at 3. The VIP level is left to the
    // callers.
    return session.role->state<MaterialsServer::Entries>()[row._id] <= row._free_enter_num;
}

bool MaterialsServer::hasFreeEntry(const Role& role)
{
    return std::ranges::any_of(
        JsonDB::jinjie_fb_configDBDict.values().view(), [&](const auto& row) {
            // The recommended power matters for this hint, but enter doesn't ask for it.
            return freeEntriesLeft(role, *row) > 0 && role.level >= row->_need_level &&
                   CharacterServer::fightPower(role) >= row->_recommend_power;
        });
}

void MaterialsServer::onOpen()
{
    answer("jinjiefb", 100, &MaterialsServer::tell);
    answer("jinjiefb", 200, &MaterialsServer::enter);
    part<CalendarServer>().renew<Entries>(eachDay);
}

void MaterialsServer::tell(Session& session)
{
    enum { Enter = 0, PayForReset = 3, FirstVip = 4, Nothing = 9 };
    const auto panel = make<JinJieProto::Panel_info>();
    // The panel's lists run in parallel, and a dungeon is known by its position in them. Each pass
    // has to add to every list, or the later dungeons would shift.
    for (const Ref<jinjie_fb_configDB>& row : JsonDB::jinjie_fb_configDBDict.values()) {
        const int32_t free = freeEntriesLeft(*session.role, *row);
        const bool isVip = session.role->state<Character>().vipLevel > 0;
        // Leaves out the VIP level, which only decides between the two tips for a dungeon on sale.
        // With 1 free entry, 0 used gives Enter, 1 used gives PayForReset or FirstVip, and 2 used
        // gives Nothing.
        const bool isForSale = free == 0 && canBuyEntry(session, *row);
        panel->mConsume.add(Rewards(row->_price).entries[0].count);
        panel->mButton.add(free > 0    ? Global::GetTip("Challenge_tip")
                           : isForSale ? "再次挑战"
                                       : "今日已完成");
        panel->mButtonState.add(0);
        panel->mTipWindId.add(free > 0     ? Enter
                              : !isForSale ? Nothing
                              : isVip      ? PayForReset
                                           : FirstVip);
        panel->mDouble.add(0);
        panel->strLable.add(free > 0     ? fmt::format("今日免费{}次", free)
                            : !isForSale ? "明日再来"
                            : isVip      ? "还可挑战1次"
                                         : "成为VIP后可再挑战1次");
        panel->bNeedDisPrice.add(false);
    }
    session.replyToWindow(materialsWindow, 1, panel);
}

void MaterialsServer::enter(Session& session, const Text& dungeon)
{
    const auto row = JsonDB::jinjie_fb_configDBDict.get(BQUtil::ParseInt(dungeon));
    // detains comes last because it tells the player to leave his fight, which is of use only if
    // he could enter otherwise.
    if (!row || session.role->level < row->_need_level || part<DungeonServer>().detains(session))
        return tell(session);
    const bool isFree = freeEntriesLeft(*session.role, *row) > 0;
    if (!isFree) {
        if (!canBuyEntry(session, *row) || session.role->state<Character>().vipLevel < 1)
            return tell(session);
        // Taking the price is the last test, so nothing refuses him after he has paid.
        if (!take(session, row->_price)) {
            tell(session);
            return session.refuse("钻石不足");
        }
    }
    // Counted before the fight, free or bought, so a bought entry also uses up the day's one
    // purchase.
    ++session.role->state<Entries>()[row->_id];
    const auto answer = make<JinJieProto::CloseWindowFlag>();
    answer->mCloseFlag = 1;
    session.replyToWindow(materialsWindow, 2, answer);
    // The price goes along only for a bought entry, so that a fight broken off gives back just
    // what was paid.
    fight(session, *row, isFree ? "" : row->_price);
}

void MaterialsServer::fight(Session& session, const jinjie_fb_configDB& row, const Text& price)
{
    using LogicLibrary::ExperiencePanelLogic;
    using Result = DungeonServer::Result;
    // Holds the id by value, because row is a reference and the callbacks run after this method
    // has returned. An award of 0, as for a loss, leaves the list of items empty.
    const auto end = [this, id = row._id](Session& player, Result::Outcome outcome, int32_t award) {
        DungeonServer::Items items;
        if (award > 0)
            items = part<DungeonServer>().award(player, award);
        part<DungeonServer>().tellResult(player,
                                         {outcome, ExperiencePanelLogic::materials, id, items});
    };
    part<TrialServer>().begin(
        session, {.map = row._map_id,
                  .monsterKind = BQUtil::ParseInt(row._mon_name),
                  .count = BQUtil::ParseInt(row._mon_num),
                  .seconds = row._time,
                  .title = row._name,
                  .award = row._front_awards,
                  .won = [=, award = row._front_awards](
                             Session& winner, double) { end(winner, Result::Won, award); },
                  .lost = [=](Session& loser) { end(loser, Result::Lost, 0); },
                  .brokenOff =
                      [this, id = row._id, price](Session& fighter) {
                          // If Entries was renewed during the fight, used is 0 here and would fall
                          // to -1, which freeEntriesLeft would count as an extra free entry.
                          int32_t& used = fighter.role->state<Entries>()[id];
                          used = std::max(used - 1, 0);
                          give(fighter, price);
                      }});
}

}
