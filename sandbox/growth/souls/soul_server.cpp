/*
 * Keeps the level and the discount of each soul in the role's Souls state, and answers the client
 * from it. A soul is asleep until its system reaches grade 2, then ready, and active once it has a
 * level. Diamonds awaken it through awaken, money through onPayment, and both end in awake. What
 * the client is told is built anew from the state each time, so the state must be changed before
 * the tell methods are called.
 */
#include "sandbox/growth/souls/soul_server.h"

#include "config/table_text.h"
#include "engine/base/clock.h"
#include "growth/souls/soul_system.h"
#include "messages/funcsystem.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/buff_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/player_sys_soulDB.h"
#include "ui/kit/attribute_lines.h"

namespace sandbox {

namespace {

// The discount is the part of the price that remains, in tenths: 600 * 5 / 10 = 300 diamonds.
constexpr int32_t gradeWithSoul = 2, soulForMoney = 409, discount = 5, tenths = 10;
constexpr int32_t soulPrice = 600, priceInMoney = 68, discountInMoney = 30;

// Needs a request that carries the name of a system in the list. The handlers get such requests
// because onOpen registers them under these very names.
const SoulSystem& soulAskedFor(const Request& request)
{
    const auto found = std::ranges::find_if(SoulSystem::all(), [&](const SoulSystem& system) {
        return request.system == system.growth().luaName;
    });
    return *found;
}

// Gives 0 if no discount has begun, if the soul is awake already, or if the time is over. With an
// end at 1000, it gives 600 at second 400 and 0 at second 1200.
int32_t secondsOfDiscount(const Role& role, int32_t system)
{
    const Souls& own = role.state<Souls>();
    const auto end = own.discountEnd.find(system);
    if (end == own.discountEnd.end() || own.levels.contains(system))
        return 0;
    return std::max(int32_t(end->second - Clock::unixSeconds()), 0);
}

// Having a level is what makes a soul active, so that is tested before the grade. Below grade 2
// the state keeps the value that a new SoulData has. The discount is filled in even when no
// seconds of it are left, so the countdown tells whether it applies.
Ref<funcsystem::SoulData> soulOf(const Role& role, int32_t system)
{
    const Souls& own = role.state<Souls>();
    const auto soul = make<funcsystem::SoulData>();
    if (own.levels.contains(system)) {
        soul->soulState = SoulSystem::Active;
        soul->soulLevel = own.levels.at(system);
    } else if (role.state<Growth>().grade(system) >= gradeWithSoul)
        soul->soulState = SoulSystem::Ready;
    soul->soulDiscountCD = secondsOfDiscount(role, system);
    soul->discount = discount;
    return soul;
}

// Adds up what the skills of all awake souls give for one kind of bonus. Each soul counts with the
// skills of its present level only.
int32_t givenBySouls(const Role& role, Bonus kind)
{
    int32_t percent = 0;
    for (const auto& [system, level] : role.state<Souls>().levels)
        for (const auto& [skill, skillLevel] :
             TableText::pairs(SoulSystem::of(system).level(level)->_skill))
            percent += BuffServer::passive(skill, skillLevel, kind);
    return percent;
}

}

void SoulServer::onOpen()
{
    // Skills reach the role through this function, whereas the attributes of souls are counted in
    // tellPower.
    part<BonusServer>().add(&givenBySouls);
    for (const SoulSystem& system : SoulSystem::all()) {
        answer(system.growth().luaName, 111, &SoulServer::show);
        answer(system.growth().luaName, 112, &SoulServer::awaken);
        answer(system.growth().luaName, 113, &SoulServer::raise);
    }
}

void SoulServer::onEnter(Session& session)
{
    // An entry stays after its discount has ended, so the list that is sent here may be empty.
    if (!session.role->state<Souls>().discountEnd.empty())
        tellDiscounts(session);
}

void SoulServer::describe(Session& session, int32_t system, funcsystem::funcsystem& state)
{
    constexpr int32_t hour = 3600;
    // An id of 0 marks a system that has no soul.
    if (SoulSystem::of(system).id == 0)
        return;
    Ref<funcsystem::SoulData> soul = soulOf(*session.role, system);
    // emplace adds an end only if the system has none yet. So the hour starts at the first look at
    // a ready soul, and later visits neither restart nor prolong it.
    if (soul->soulState == SoulSystem::Ready &&
        session.role->state<Souls>()
            .discountEnd.emplace(system, Clock::unixSeconds() + hour)
            .second) {
        tellDiscounts(session);
        // The first description was made before the discount began and says 0 seconds, so it has
        // to be made again.
        soul = soulOf(*session.role, system);
    }
    state.soulState = soul->soulState;
    state.soulLevel = soul->soulLevel;
    state.soulDiscountCD = soul->soulDiscountCD;
    state.soulDiscount = soul->discount;
}

void SoulServer::show(Session& session, const Request& request)
{
    tell(session, soulAskedFor(request));
}

void SoulServer::tell(Session& session, const SoulSystem& system)
{
    const bool forMoney = system.id == soulForMoney;
    const auto data = make<funcsystem::s_c_soul_base_data>();
    data->data = soulOf(*session.role, system.id);
    data->activeWay = forMoney;
    data->price = forMoney ? priceInMoney : soulPrice;
    // The soul for money has a fixed lower price, 30 instead of 68, while the others cost 300
    // instead of 600.
    data->disPrice = forMoney ? discountInMoney : soulPrice * discount / tenths;
    session.replyToWindow(system.window, 20, data);
}

// A soul that is asleep or already awake only gets its state told again. One for money is not
// awakened here: the client is told to pay, and onPayment does the rest.
void SoulServer::awaken(Session& session, const Request& request)
{
    constexpr int32_t payNext = 1;
    const SoulSystem& system = soulAskedFor(request);
    const Role& role = *session.role;
    if (soulOf(role, system.id)->soulState != SoulSystem::Ready)
        return tell(session, system);
    if (system.id == soulForMoney)
        return tellAwakening(session, system, payNext);
    // The price depends on the server's clock at this moment, not on what the window shows. Once
    // the hour is over, the full 600 are taken.
    const bool isCheaper = secondsOfDiscount(role, system.id) > 0;
    if (!take(session, ItemType::diamonds, isCheaper ? soulPrice * discount / tenths : soulPrice)) {
        session.refuse("钻石不足");
        return tell(session, system);
    }
    awake(session, system);
}

void SoulServer::tellAwakening(Session& session, const SoulSystem& system, int32_t style)
{
    const auto result = make<funcsystem::s_c_soul_active>();
    result->style = style;
    result->data = soulOf(*session.role, system.id);
    session.replyToWindow(system.window, 21, result);
}

// Two neighbouring payment grades belong to each soul, its own and the one after it. If the soul's
// grade is 40, both 40 and 41 awaken it.
void SoulServer::onPayment(Session& session, int32_t grade)
{
    for (const SoulSystem& system : SoulSystem::all())
        if (grade == system.grade || grade == system.grade + 1)
            awake(session, system);
}

// emplace leaves the level alone if the soul is awake already, so awakening it twice can't set it
// back to 1. The level has to be stored first: it ends the discount in secondsOfDiscount and makes
// soulOf report the soul as active.
void SoulServer::awake(Session& session, const SoulSystem& system)
{
    session.role->state<Souls>().levels.emplace(system.id, 1);
    tellDiscounts(session);
    tellPower(session);
    tellAwakening(session, system);
}

void SoulServer::raise(Session& session, const Request& request)
{
    const SoulSystem& system = soulAskedFor(request);
    const auto soul = session.role->state<Souls>().levels.find(system.id);
    // A soul that is not awake has no level to raise, and the request gets no answer.
    if (soul == session.role->state<Souls>().levels.end())
        return;
    const auto level = system.level(soul->second);
    // A next level of 0 marks the last one. It is tested before take, so that nothing is paid at
    // the top.
    if (level->_next_level == 0 || !take(session, level->_cost)) {
        session.refuse("养魂珠不足");
        return tell(session, system);
    }
    soul->second = level->_next_level;
    tellPower(session);
    const auto result = make<funcsystem::s_c_soul_upgrade>();
    result->data = soulOf(*session.role, system.id);
    session.replyToWindow(system.window, 22, result);
}

// The main screen has a button for each discount.
void SoulServer::tellDiscounts(Session& session)
{
    const auto offers = make<funcsystem::s_c_soul_discount>();
    // The list is always sent whole. A discount that has ended, or whose soul has been awakened,
    // is simply no longer in it.
    for (const SoulSystem& system : SoulSystem::all())
        if (const int32_t seconds = secondsOfDiscount(*session.role, system.id); seconds > 0) {
            offers->list.add(make<funcsystem::SoulDiscountNode>());
            offers->list.back()->moduleId = system.id;
            offers->list.back()->countdown = seconds;
            offers->list.back()->discount = discount;
        }
    session.replyToWindow(2009, 100, offers);
}

// Computes the sum afresh from all levels instead of adding a difference, so it can be called
// after any change. The sum is stored before the attributes are told.
void SoulServer::tellPower(Session& session)
{
    int64_t sum = 0;
    for (const auto& [system, level] : session.role->state<Souls>().levels)
        sum += Attributes(SoulSystem::of(system).level(level)->_attribute).fightPower();
    session.role->state<FeaturePowers>().byFeature["souls"] = sum;
    part<CharacterServer>().tellAttributes(session);
}

}
