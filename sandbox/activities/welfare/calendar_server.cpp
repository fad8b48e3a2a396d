/*
 * Compares each online player's saved date with today's on every tick and, when they differ, runs
 * one list of parts that renew the role's daily state. The date is saved in the role's own state,
 * so a player who was away gets his new day on the first tick after he comes.
 */
#include "sandbox/activities/welfare/calendar_server.h"

#include "engine/base/clock.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/activities/welfare/daily_counts.h"
#include "sandbox/activities/welfare/find_back_server.h"
#include "sandbox/activities/welfare/gift_server.h"
#include "sandbox/activities/welfare/investment_server.h"
#include "sandbox/activities/welfare/sign_in_server.h"
#include "sandbox/bosses/god_energy_server.h"
#include "sandbox/economy/cards/card_server.h"
#include "sandbox/economy/offers/offer_server.h"
#include "sandbox/economy/premium/premium_server.h"
#include "sandbox/economy/premium/privilege_server.h"
#include "sandbox/economy/support/support_server.h"
#include "sandbox/economy/vip_server.h"
#include "sandbox/growth/realm/cultivation_server.h"
#include "sandbox/tasks/business_server.h"

namespace sandbox {

namespace {

struct LastDay {
    int32_t date = 0;
};

// Packs the date into one number: 7 March 2024 becomes (2024 * 100 + 3) * 100 + 7 = 20240307.
int32_t dateNow()
{
    const LocalTime now = Clock::local();
    return (now.year * 100 + now.month) * 100 + now.day;
}

}

void CalendarServer::onCreateRole(Role& role)
{
    // Without this the date would stay 0, and the first tick would begin a second day for a new
    // role.
    role.state<LastDay>().date = dateNow();
}

void CalendarServer::onTick(double seconds)
{
    const int32_t today = dateNow();
    // The exchange stores today while it compares, so a role begins the day once however many
    // ticks follow.
    for (Session* session : server().players())
        if (std::exchange(session->role->state<LastDay>().date, today) != today) {
            // This session has the role but no connection, so the role's state is renewed without
            // writing to the player's own session.
            Session nobody(nullptr);
            nobody.role = session->role;
            beginDay(isQuiet ? nobody : *session);
        }
}

void CalendarServer::beginDay(Session& session) const
{
    part<GiftServer>().beginDay(session);
    part<SignInServer>().beginDay(session);
    part<FindBackServer>().beginDay(session);
    part<InvestmentServer>().beginDay(session);
    part<PremiumServer>().beginDay(session);
    part<PrivilegeServer>().beginDay(session);
    part<SupportServer>().beginDay(session);
    part<OfferServer>().beginDay(session);
    part<CardServer>().beginDay(session);
    part<VipServer>().beginDay(session);
    part<BusinessServer>().beginDay(session);
    part<CultivationServer>().beginDay(session);
    part<GodEnergyServer>().beginDay(session);
    // This replaces DailyServer::Day, so it must come before DailyServer tells the player.
    renewDailyCounts(session);
    part<DailyServer>().onEnter(session);  // tells of them
}

}
