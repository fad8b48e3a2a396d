/*
 * Keeps a seat for each meditating player and pays experience while he stays on it. sitDown stores
 * the land, the position and the time of the first gain; each tick compares them with the present
 * ones and either ends the sitting or pays what is due. Sitting down and standing up are told to
 * the clients around, but leaving only clears the seat.
 */
#include "sandbox/actors/sitting/meditation_server.h"

#include "engine/base/clock.h"
#include "messages/OnLineMeditation.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/map_server.h"

namespace sandbox {

void MeditationServer::onOpen()
{
    answer("onLineMeditation", 100, &MeditationServer::sitDown);
    answer("onLineMeditation", 200, &MeditationServer::standUp);
}

void MeditationServer::onLeave(Session& session)
{
    session.role->state<Sitting>().reset();
}

void MeditationServer::sitDown(Session& session)
{
    constexpr double untilFirstGain = 1;
    // Sitting down again replaces the seat, so the total gained starts from 0 and the next gain is
    // one second away.
    session.role->state<Sitting>() = Seat{&part<MapServer>().landOf(session), session.role->x,
                                          session.role->y, Clock::realTime() + untilFirstGain};
    tellAll(session);
}

void MeditationServer::standUp(Session& session)
{
    // The seat is emptied before tellAll, because describe reads it. A request to stand up without
    // a seat sends nothing.
    if (std::exchange(session.role->state<Sitting>(), {}))
        tellAll(session);
}

void MeditationServer::onTick(double)
{
    for (Session* session : server().players()) {
        Sitting& seat = session->role->state<Sitting>();
        if (!seat)
            continue;
        const Land& land = part<MapServer>().landOf(*session);
        // Lands are compared by address. standUp empties the seat, so it must not be used after
        // that call, and payment stands in the other branch.
        if (std::tuple(seat->land, seat->x, seat->y) !=
            std::tuple(&land, session->role->x, session->role->y))
            standUp(*session);
        else if (Clock::realTime() >= seat->nextGain)
            pay(*session, *seat);
    }
}

void MeditationServer::pay(Session& session, Seat& seat)
{
    constexpr int32_t gainsInAMinute = 12, percentForAVipLevel = 5;
    constexpr double minute = 60;
    // Gains come at a steady pace, but there are none for the time that the computer has slept.
    seat.nextGain = std::max(seat.nextGain + minute / gainsInAMinute, Clock::realTime());
    const int32_t level = session.role->level;
    // At level 50 without bonuses this is 2500 / 10 + 1 = 251. VIP level 2 adds 10 percent, cut to
    // 25, so 276 is paid. The 1 gives the lowest levels a gain too.
    const int32_t gain = (level * level / 10 + 1) *
                         (100 + part<BonusServer>().of(*session.role, Bonus::Meditation)) / 100;
    const int32_t bonus = session.role->state<Character>().vipLevel * percentForAVipLevel;
    const int32_t gained = gain + gain * bonus / 100;
    seat.gained += gained;
    give(session, ItemType::experience, gained);

    const auto report = make<OnLineMeditation::S_C_ResMeditationExpInfo>();
    report->nAllExp = seat.gained;
    // The base rate for a minute leaves out the VIP bonus: 251 * 12 = 3012.
    report->nBaseExp = gain * gainsInAMinute;
    report->nVipScale = bonus;
    report->nMedicineScale = 0;
    session.replyToWindow(98, 2, report);
}

Bytes MeditationServer::describe(const Role& role)
{
    return message(Id::S_C_OnLineMeditationStatusChange, int32_t(role.object()),
                   int32_t(role.state<Sitting>().has_value()));
}

void MeditationServer::tellAll(Session& session) const
{
    part<MapServer>().tellAround(session.role->object(), describe(*session.role));
}

}
