/*
 * Keeps what each elixir of a role has taken in, and builds the replies to the window from that
 * and the config tables, by way of describe. A wish passes through operate, which checks the id
 * and the unlocking level before refine or extract moves items from the bag into the elixir.
 * Whatever was fed also counts as fight power, which is stored again and told after each such
 * change.
 */
#include "sandbox/growth/alchemy/alchemy_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "growth/alchemy/alchemy_panel_logic.h"
#include "messages/alchemy.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/alchemy_attrDB.h"
#include "tables/alchemy_base_infoDB.h"
#include "tables/leach_attrDB.h"

namespace sandbox {

namespace {

using Logic = LogicLibrary::AlchemyPanelLogic;

// Replies to this window are numbered: 1 is the full list, 2 holds single elixirs, 3 follows
// refining and 4 follows extracting.
constexpr int32_t alchemyWindow = 2003;
// These are values of _type in the attribute table. What is not a Soul goes into the list of pills
// in describe.
enum AlchemyItem : int32_t { Soul = 1, InnerPill };

bool isOpen(const Role& role, int32_t elixir)
{
    return role.level >= BQUtil::ParseInt(JsonDB::Get_alchemy_base_infoDB(elixir)->_condition);
}

// Builds the message form of an elixir, which the power and the red point are computed from too.
// The lookup by [] adds an empty brew for an elixir that was never fed, so such an elixir is
// described with zeros.
Logic::Elixir describe(const Role& role, int32_t id)
{
    Elixirs::Brew& brew = role.state<Elixirs>().brews[id];
    const auto elixir = make<alchemy::SingleElixirInfo>();
    elixir->nId = id;
    elixir->nState = isOpen(role, id);
    elixir->nLeachLv = brew.level;
    elixir->nLeachCountSum = brew.pillsInAll;
    for (const auto& [item, row, _] : JsonDB::alchemy_attrDBDict)
        if (row->_belong_id == id) {
            const bool isSoul = row->_type == Soul;
            const auto entry = make<alchemy::ScheduleStruct>();
            entry->nKey = item;
            // Souls are counted by item, but pills have one counter for the whole elixir.
            entry->nValue = isSoul ? brew.souls[item] : brew.pills;
            (isSoul ? elixir->YaoHunInfo : elixir->NeiDanInfo).add(entry);
        }
    return elixir;
}

// The sum replaces the former entry, so calling this repeatedly does not add the power twice.
void enterAlchemyPower(const Role& role)
{
    int64_t power = 0;
    for (const int32_t id : JsonDB::alchemy_base_infoDBDict.keys())
        power += Logic::powerOf(describe(role, id));
    role.state<FeaturePowers>().byFeature["alchemy"] = power;
}

}

void AlchemyServer::onOpen()
{
    answer(Logic::SYSTEMLUA_NAME, 100, &AlchemyServer::list, Request::Form::Blank);
    answer(Logic::SYSTEMLUA_NAME, 200, &AlchemyServer::operate);
}

// Replaces whatever elixir 1 held. The power is stored but not told, as there is no session to
// tell it to.
void AlchemyServer::makeVeteran(Role& role)
{
    constexpr int32_t firstSoul = 8911;
    role.state<Elixirs>().brews[1] = {
        .souls = {{firstSoul, 20}, {firstSoul + 1, 8}}, .level = 1, .pillsInAll = 2};
    enterAlchemyPower(role);
}

// Looks for an elixir that is open and could use something from the bag: a soul below its maximum,
// or a pill while the elixir is not fully extracted. The pill is read from the first entry of
// NeiDanInfo, so an elixir needs a pill row in the attribute table.
bool AlchemyServer::hasWork(const Role& role)
{
    const auto isHeld = [&](int32_t type) { return role.state<Belongings>().count(type) > 0; };
    const auto takesSoul = [&](const auto& soul) {
        return soul->nValue < JsonDB::Get_alchemy_attrDB(soul->nKey)->_alchemy_max &&
               isHeld(soul->nKey);
    };
    return std::ranges::any_of(JsonDB::alchemy_base_infoDBDict.keys().view(), [&](int32_t id) {
        const Logic::Elixir elixir = describe(role, id);
        return isOpen(role, id) &&
               (std::ranges::any_of(elixir->YaoHunInfo.view(), takesSoul) ||
                (!Logic::isExtracted(elixir) && isHeld(elixir->NeiDanInfo[0]->nKey)));
    });
}

void AlchemyServer::onLevelChange(Session& session)
{
    const auto opened = make<alchemy::S_C_SingleAlchemyInfo>();
    // The level must equal the condition, so elixirs that were opened at lower levels are not sent
    // again. With a condition of 80, an elixir is told at level 80 but not at 81.
    for (const auto& [id, row, _] : JsonDB::alchemy_base_infoDBDict)
        if (BQUtil::ParseInt(row->_condition) == session.role->level)
            opened->SingleInfo.add(describe(*session.role, id));
    if (!opened->SingleInfo.empty())
        session.replyToWindow(alchemyWindow, 2, opened);
}

void AlchemyServer::list(Session& session)
{
    const auto all = make<alchemy::S_C_ElixirInfo>();
    for (const int32_t id : JsonDB::alchemy_base_infoDBDict.keys())
        all->list.add(describe(*session.role, id));
    session.replyToWindow(alchemyWindow, 1, all);
}

// An unknown id gets no reply at all. A locked elixir is refused and then described unchanged, as
// is one with an operation of another type. Refining and extracting return early, because they
// send replies of their own.
void AlchemyServer::operate(Session& session, const alchemy::C_S_ReqAlchemyOrLeach& wish)
{
    if (!JsonDB::alchemy_base_infoDBDict.has(wish.id))
        return;
    if (!isOpen(*session.role, wish.id))
        session.refuse("丹药尚未解锁");
    else if (wish.OperateType == Logic::Refine)
        return refine(session, wish.id);
    else if (wish.OperateType == Logic::Extract)
        return extract(session, wish.id);
    const auto same = make<alchemy::S_C_SingleAlchemyInfo>();
    same->SingleInfo.add(describe(*session.role, wish.id));
    session.replyToWindow(alchemyWindow, 2, same);
}

void AlchemyServer::refine(Session& session, int32_t id)
{
    // This snapshot holds the amounts from before the loop, so the reply below has to describe the
    // elixir anew.
    const Logic::Elixir before = describe(*session.role, id);
    bool hasTaken = false;
    for (const auto& soul : before->YaoHunInfo) {
        // With a maximum of 20, 8 taken in and 25 held, the room is 12 and 13 souls stay in the
        // bag. A full soul has no room and is passed over.
        const int64_t room = JsonDB::Get_alchemy_attrDB(soul->nKey)->_alchemy_max - soul->nValue;
        const int64_t some = std::min(room, session.role->state<Belongings>().count(soul->nKey));
        if (some > 0 && take(session, soul->nKey, some)) {
            session.role->state<Elixirs>().brews[id].souls[soul->nKey] += int32_t(some);
            hasTaken = true;
        }
    }
    // The power is told once for all souls together. The reply follows in either case, also after
    // a refusal.
    if (hasTaken)
        tellPower(session);
    else
        session.refuse("没有可以炼化的药魂");
    const auto change = make<alchemy::S_C_UpdateAlchemyInfo>();
    change->nId = id;
    change->YaoHunInfo = describe(*session.role, id)->YaoHunInfo;
    session.replyToWindow(alchemyWindow, 3, change);
}

// Feeds inner pills to an elixir. At the highest level its bar stays full.
void AlchemyServer::extract(Session& session, int32_t id)
{
    Elixirs::Brew& brew = session.role->state<Elixirs>().brews[id];
    const leach_attrDB& level = *Logic::leachRowOf(describe(*session.role, id));
    // The first pair names the pill and how many the present level needs in full.
    const DBVector2 need = TableText::pairs(level._consume)[0];
    // If a level needs 10, 7 are in and 5 are held, 3 are taken. On a full bar at the highest
    // level this is 0, which leads to the refusal.
    const int64_t some = std::min<int64_t>(need._value - brew.pills,
                                           session.role->state<Belongings>().count(need._key));
    if (some > 0 && take(session, need._key, some)) {
        brew.pills += int32_t(some);
        brew.pillsInAll += int32_t(some);
        // The bar starts again at 0 on the next level, while pillsInAll keeps growing. Without a
        // next level the bar is left full.
        if (brew.pills >= need._value && level._next_id > 0) {
            ++brew.level;
            brew.pills = 0;
        }
        tellPower(session);
    } else
        session.refuse("没有可以萃取的内丹");
    const Logic::Elixir elixir = describe(*session.role, id);
    const auto change = make<alchemy::S_C_UpdateLeachInfo>();
    change->nId = id;
    change->nLeachLv = elixir->nLeachLv;
    change->NeiDanInfo = elixir->NeiDanInfo;
    change->nLeachCountSum = elixir->nLeachCountSum;
    session.replyToWindow(alchemyWindow, 4, change);
}

// The power is stored first, so that anything reading FeaturePowers while the attributes are told
// finds the new value.
void AlchemyServer::tellPower(Session& session)
{
    enterAlchemyPower(*session.role);
    part<CharacterServer>().tellAttributes(session);
}

}
