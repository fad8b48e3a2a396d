/*
 * Lights and raises the parts of dragon gods, awakens the gods, and changes which one is shown.
 * The lasting state is the role's DragonGods; describe works out grade, look and power from it
 * anew for each answer, and just the summed power is stored, in FeaturePowers. Raising and
 * awakening therefore end in tellPower, which renews that sum before the attributes are told.
 * raise, awaken and changeLook reply to the window even after a refusal, so that it shows the
 * state as it is.
 */
#include "sandbox/growth/dragon_gods/dragon_god_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"
#include "messages/DragonGod.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/DragonGodGradeDB.h"
#include "tables/DragonGodOverviewDB.h"
#include "tables/DragonGodStarDB.h"
#include "tables/skilldefDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

namespace {

using Logic = LogicLibrary::DragonGodPanelLogic;

constexpr int32_t dragonWindow = 1018, partsOfAGod = 4, highestGrade = 5;

// The grade of a dragon god is the lowest star among his parts.
Logic::God describe(const Role& role, int32_t id)
{
    // The state can change here although the role is const: byGod[id] and stars[place] create
    // missing entries, asleep and with 0 stars. So a god whom the player never touched can be
    // described too.
    DragonGods& dragons = role.state<DragonGods>();
    DragonGods::Growth& growth = dragons.byGod[id];
    const auto god = make<DragonGod::DragonGodData>();
    AttributeSum gains;
    god->nDragonGodId = id;
    god->nDragonGodState = growth.isAwake;
    // The grade starts at the top and the loop pulls it down: for an awakened god with stars 2, 1,
    // 1, 1 it goes from 5 to 2 to 1. For a sleeping god it starts at 0 and stays there, however
    // many parts are lit.
    god->nGrade = growth.isAwake ? highestGrade : 0;
    if (growth.isAwake)
        god->nModelDressFg = dragons.worn == id ? Logic::Worn : Logic::Owned;
    for (int32_t place = 1; place <= partsOfAGod; ++place) {
        const auto part = make<DragonGod::DragonGodPartData>();
        part->nPartId = place;
        part->nStar = growth.stars[place];
        god->partList.add(part);
        god->nGrade = std::min(god->nGrade, part->nStar);
        // Lit parts add to the power even while the god sleeps.
        if (part->nStar > 0)
            gains.add(Logic::GetDragonGodStarDB(part, god)->_attr);
    }
    god->nTotalCE = gains.fightPower();
    return god;
}

void enterDragonPower(const Role& role)
{
    int64_t power = 0;
    for (const int32_t id : JsonDB::DragonGodOverviewDBDict.keys())
        power += describe(role, id)->nTotalCE;
    role.state<FeaturePowers>().byFeature["dragon gods"] = power;
}

bool raises(int32_t skill, Bonus kind)
{
    switch (skill) {
    case 8201: return kind == Bonus::Damage;
    case 8202: return kind == Bonus::Protection;
    case 8203: return kind == Bonus::DamageToMonsters;
    case 8204: return kind == Bonus::DamageToBosses;
    default: return false;
    }
}

// The skill of each awakened god helps the player, whether he shows the god or not.
int32_t givenByDragons(const Role& role, Bonus kind)
{
    // The percentages of several gods are added, not multiplied: 5 and 3 give 8. The row of a
    // god's grade names his skills and their levels, so a raised grade can change the sum.
    int32_t percent = 0;
    for (const auto& [id, growth] : role.state<DragonGods>().byGod)
        if (growth.isAwake)
            for (const auto& [skill, level] :
                 TableText::pairs(Logic::GetDragonGodGradeDB(describe(role, id))->_skill))
                if (raises(skill, kind))
                    percent += BQUtil::ParseInt(Skills::rowOf(skill, level)->_t_dec);
    return percent;
}

}

void DragonGodServer::onOpen()
{
    part<BonusServer>().add(&givenByDragons);
    answer(Logic::systemName, 101, &DragonGodServer::raise);
    answer(Logic::systemName, 102, &DragonGodServer::changeLook);
    answer(Logic::systemName, 105, &DragonGodServer::list, Request::Form::Blank);
    answer(Logic::systemName, 106, &DragonGodServer::awaken);
}

void DragonGodServer::makeVeteran(Role& role)
{
    DragonGods& dragons = role.state<DragonGods>();
    // God 1 is awake with grade 1, his lowest star. God 2 has two of his four parts lit, which
    // leaves parts 3 and 4 to be lit before he can be awakened.
    dragons.byGod[1] = {.stars = {{1, 2}, {2, 1}, {3, 1}, {4, 1}}, .isAwake = true};
    dragons.byGod[2] = {.stars = {{1, 1}, {2, 1}}};
    enterDragonPower(role);
}

static bool canRaisePart(const Role& role, bool isLit)
{
    const Belongings& own = role.state<Belongings>();
    return std::ranges::any_of(JsonDB::DragonGodOverviewDBDict.keys().view(), [&](int32_t id) {
        const Logic::God god = describe(role, id);
        return std::ranges::any_of(god->partList.view(), [&](const Logic::Part& part) {
            const auto star = Logic::GetDragonGodStarDB(part, god);
            const List<DBVector2> costs = TableText::pairs(star ? star->_consume : "");
            // isLit picks the parts that are asked about: canRaise looks at parts with a star,
            // canAwaken at those without. A row whose _nextId is not above 0 leads to no further
            // star.
            return (part->nStar > 0) == isLit && !costs.empty() && star->_nextId > 0 &&
                   own.count(costs[0]._key) >= costs[0]._value;
        });
    });
}

bool DragonGodServer::canRaise(const Role& role)
{
    return canRaisePart(role, true);
}

bool DragonGodServer::canAwaken(const Role& role)
{
    return canRaisePart(role, false) ||
           std::ranges::any_of(JsonDB::DragonGodOverviewDBDict.keys().view(), [&](int32_t id) {
               return Logic::DragonGodIsCanActive(describe(role, id));
           });
}

int32_t DragonGodServer::shareOfEquipment(const Role& role)
{
    int32_t share = 0;
    for (const auto& [id, growth] : role.state<DragonGods>().byGod)
        if (growth.isAwake)
            share += Logic::GetDragonGodGradeDB(describe(role, id))->_addEqpBaseAttrScale;
    return share;
}

void DragonGodServer::list(Session& session)
{
    const auto told = make<DragonGod::S_C_DragonGodStarPanel>();
    for (const int32_t id : JsonDB::DragonGodOverviewDBDict.keys())
        told->dragonGodList.add(describe(*session.role, id));
    session.replyToWindow(dragonWindow, 1, told);
}

void DragonGodServer::raise(Session& session, const DragonGod::C_S_DragonGodUpStar& wish)
{
    // The numbers are checked before byGod and stars are indexed, since [] would create an entry
    // for whatever number came in.
    if (!JsonDB::DragonGodOverviewDBDict.has(wish.nDragonGodId) || wish.nPartId < 1 ||
        wish.nPartId > partsOfAGod)
        return;
    // The reference points into the role's map, so ++star changes the stored value. A part that
    // was never raised begins at 0, so its first raise is what lights it.
    int32_t& star = session.role->state<DragonGods>().byGod[wish.nDragonGodId].stars[wish.nPartId];
    const auto row = JsonDB::DragonGodStarDBDict.get(
        TableKeys::dragonGodStar(wish.nDragonGodId, wish.nPartId, star));
    // take stands last, so that no material is taken when the part has no row or no further star.
    if (row && row->_nextId > 0 && take(session, row->_consume)) {
        ++star;
        tellPower(session);
    } else
        session.refuse("龙神材料不足");

    const Logic::God god = describe(*session.role, wish.nDragonGodId);
    const auto result = make<DragonGod::S_C_DragonGodUpStarSucc>();
    result->nDragonGodId = god->nDragonGodId;
    result->nModelDressFg = god->nModelDressFg;
    result->nGrade = god->nGrade;
    result->nTotalCE = god->nTotalCE;
    // describe adds the parts in the order 1 to 4, so part 3 is found at index 2.
    result->partList = god->partList[wish.nPartId - 1];
    session.replyToWindow(dragonWindow, 2, result);
}

void DragonGodServer::awaken(Session& session, const DragonGod::C_S_ActDragonGod& wish)
{
    if (!JsonDB::DragonGodOverviewDBDict.has(wish.nDragonGodId))
        return;
    if (Logic::DragonGodIsCanActive(describe(*session.role, wish.nDragonGodId))) {
        // Awakening leaves nTotalCE as it was, since lit parts count either way. It lifts the
        // grade from 0 to the lowest star and lets the god count in givenByDragons and
        // shareOfEquipment.
        session.role->state<DragonGods>().byGod[wish.nDragonGodId].isAwake = true;
        tellPower(session);
    } else
        session.refuse("点亮所有部位后才能觉醒");

    const Logic::God god = describe(*session.role, wish.nDragonGodId);
    const auto result = make<DragonGod::S_C_ActDragonGodSucc>();
    result->nDragonGodId = god->nDragonGodId;
    result->nModelDressFg = god->nModelDressFg;
    result->nGrade = god->nGrade;
    result->nTotalCE = god->nTotalCE;
    result->nDragonGodState = god->nDragonGodState;
    session.replyToWindow(dragonWindow, 4, result);
}

void DragonGodServer::changeLook(Session& session, const DragonGod::C_S_DragonGodDressModel& wish)
{
    DragonGods& dragons = session.role->state<DragonGods>();
    // Kept for the comparison and the reply below. If god 1 was worn and god 2 is wished for, the
    // flags of both change, so the window must be told of both.
    const int32_t before = dragons.worn;
    if (!dragons.byGod[wish.nDragonGodId].isAwake)
        session.refuse("龙神尚未觉醒");
    else
        dragons.worn = before == wish.nDragonGodId ? 0 : wish.nDragonGodId;
    if (dragons.worn != before) {
        // After a god is taken off, worn is 0; then no grade is looked up, and the look is set to
        // model 0.
        const auto grade = dragons.worn > 0
                               ? Logic::GetDragonGodGradeDB(describe(*session.role, dragons.worn))
                               : nullptr;
        part<LooksServer>().show(session, Looks::DragonGod, grade ? grade->_model : 0);
    }
    const auto result = make<DragonGod::S_C_DragonGodDressModelSucc>();
    for (const int32_t id : {before, wish.nDragonGodId})
        if (id > 0) {
            result->modelList.add(make<DragonGod::DressModelResult>());
            result->modelList.back()->nDragonGodId = id;
            result->modelList.back()->nModelDressFg = describe(*session.role, id)->nModelDressFg;
        }
    session.replyToWindow(dragonWindow, 3, result);
}

void DragonGodServer::tellPower(Session& session)
{
    enterDragonPower(*session.role);
    part<CharacterServer>().tellAttributes(session);
}

}
