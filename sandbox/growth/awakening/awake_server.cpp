/*
 * Runs a role's awakenings: the page shows the present level, a challenge starts a trial against
 * the next level's guardian, and a victory raises the level. That level is the one thing stored
 * here; the next step, its title and its fight power are looked up from it in the table. Whoever
 * changes the level must therefore enter the power again afterwards.
 */
#include "sandbox/growth/awakening/awake_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "messages/AwakeSysSpace.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "tables/awakenDB.h"
#include "tables/mondefDB.h"
#include "tables/titleDB.h"
#include "ui/kit/attribute_lines.h"

#include <fmt/format.h>

namespace sandbox {

static constexpr int32_t awakeDungeon = 351;

// Replaces the stored power but tells the client nothing, so win has to tell the attributes
// afterwards. A level without a row counts as 0.
static void enterAwakeningPower(const Role& role)
{
    const auto level = JsonDB::awakenDBDict.get(role.state<Awakening>().level);
    role.state<FeaturePowers>().byFeature["awakening"] =
        level ? Attributes(level->_attributecolumn).fightPower() : 0;
}

// The title is the first number of a list parted by semicolons, so "12;5" would give 12. The list
// must not be empty.
static int32_t titleOf(const awakenDB& level)
{
    return TableText::numbers(level._equip, ';')[0];
}

void AwakeServer::onOpen()
{
    answer("Awake", 100, &AwakeServer::show);
    answer("Awake", 102, &AwakeServer::challenge);
}

void AwakeServer::makeVeteran(Role& role)
{
    role.state<Awakening>().level = 2;
    enterAwakeningPower(role);
    // There is no session to award titles through here, so they are entered directly, one for each
    // level up to the 2 set above.
    for (const int32_t level : {1, 2})
        role.state<Titles>().owned[titleOf(*JsonDB::Get_awakenDB(level))];
}

void AwakeServer::onEnter(Session& session)
{
    tellLevel(session);
}

bool AwakeServer::hasWork(const Role& role)
{
    const Ref<awakenDB> next = nextOf(role);
    // This is the same test as in challenge, so the red point shows just when a challenge would be
    // accepted.
    return next && role.level >= next->_needlv;
}

Ref<awakenDB> AwakeServer::nextOf(const Role& role)
{
    const auto now = JsonDB::awakenDBDict.get(role.state<Awakening>().level);
    return now && now->_nextlevel != 0 ? JsonDB::Get_awakenDB(now->_nextlevel) : nullptr;
}

void AwakeServer::show(Session& session)
{
    const auto state = make<AwakeSysSpace::AwakeData>();
    state->nLv = session.role->state<Awakening>().level;
    session.replyToWindow(77, 1, state);
}

void AwakeServer::challenge(Session& session)
{
    const Ref<awakenDB> next = nextOf(*session.role);
    if (!next || session.role->level < next->_needlv)
        return;
    // The callbacks run after this method has returned, so they hold the row by value. The level
    // won is thus the one whose guardian was fought.
    part<TrialServer>().begin(
        session, {.map = "guardian",
                  .monsterKind = next->_boss_id,
                  .count = 1,
                  .progress =
                      [next](Session& player, int32_t slain) {
                          DungeonServer::tellAims(
                              player,
                              {fmt::format("击败{} {}/1",
                                           JsonDB::Get_mondefDB(next->_boss_id)->_name, slain)});
                      },
                  .won = [this, next](Session& winner, double) { win(winner, next); },
                  .lost = part<DungeonServer>().tellsLoss(awakeDungeon)});
}

void AwakeServer::win(Session& session, const Ref<awakenDB>& level)
{
    // The level comes first, because the power and the message to the client are both read from
    // it.
    session.role->state<Awakening>().level = level->_level;
    enterAwakeningPower(*session.role);
    tellLevel(session);
    part<TitleServer>().award(session, *JsonDB::titleDBDict.get(titleOf(*level)));
    part<CharacterServer>().tellAttributes(session);
    part<DungeonServer>().tellResult(session,
                                     {DungeonServer::Result::Won, awakeDungeon, level->_level});
}

// The client expects many more numbers behind the level, unless 100,000 is added to it.
void AwakeServer::tellLevel(Session& session)
{
    // Level 3, for example, is sent as 100003.
    constexpr int32_t onlyLevel = 100000, himself = 0;
    session.reply(Id::cNotifyRebornAttributeChange,
                  onlyLevel + session.role->state<Awakening>().level, himself);
}

}
