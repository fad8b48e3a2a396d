/*
 * Keeps three counters in the state of a role: energy, purchases left and rewarded kills left.
 * They are renewed when the role is created and at each new day, and changed by purchases and by
 * kills of bosses whose lair costs energy. After a purchase, a kill or a daily renewal, tellEnergy
 * sends the new values, so the counters must be changed before it is called.
 */
#include "sandbox/bosses/god_energy_server.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "messages/GodPowerEquip.h"
#include "sandbox/bosses/boss_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/world/land.h"
#include "tables/GodPowerEquipPublicDB.h"
#include "tables/MountBossDB.h"

#include <fmt/format.h>

namespace sandbox {

static constexpr int32_t godWindow = 1010, price = 50;

static Ref<GodPowerEquipPublicDB> rules()
{
    return JsonDB::Get_GodPowerEquipPublicDB(1);
}

void GodEnergyServer::onOpen()
{
    answer("GodPowerEquip", 105, &GodEnergyServer::buy);
    part<CalendarServer>().atStart(eachDay, [this](Session& session) {
        session.role->state<Energy>().renew();
        tellEnergy(session);
    });
}

void GodEnergyServer::onCreateRole(Role& role)
{
    role.state<Energy>().renew();
}

void GodEnergyServer::Energy::renew()
{
    const GodPowerEquipPublicDB& daily = *rules();
    // Unspent energy carries over up to the maximum, while the two counts below start afresh. With
    // a maximum of 100 and 60 a day, 30 left become 90, but 70 left become 100.
    energy = std::min(energy + daily._dailyGetEnergy, daily._energyMax);
    purchases = daily._buyEnergyCount;
    rewards = daily._partInCount;
}

void GodEnergyServer::describe(const Session& session, GodPowerEquip::S_C_EnterGameSendData& state)
{
    const Energy& own = session.role->state<Energy>();
    state.nEnergy = own.energy;
    state.nPartInAwardsCnt = own.rewards;
    state.nRemainBuyEnergyCnt = own.purchases;
    state.nBuyEnergyPrice = price;
}

int32_t GodEnergyServer::costOf(const Lair& lair)
{
    // MountBossDB is only read for lairs of this type, because lair.id is a row of the table of
    // its own kind and would mean another boss elsewhere.
    return lair.kind->followType == LogicLibrary::NewBossLogic::TYPE_MountBoss
               ? JsonDB::Get_MountBossDB(lair.id)->_killConsumeEnergy
               : 0;
}

bool GodEnergyServer::hasReward(const Session& session)
{
    const Energy& own = session.role->state<Energy>();
    return own.energy > 0 && own.rewards > 0;
}

Text GodEnergyServer::energyOf(const Session& session)
{
    return fmt::format("{};{}", session.role->state<Energy>().energy, rules()->_energyMax);
}

void GodEnergyServer::buy(Session& session)
{
    Energy& own = session.role->state<Energy>();
    // The count is tested first, so charge isn't even called once the purchases of the day are
    // used up.
    if (own.purchases < 1 || !charge(session, ItemType::diamonds, price))
        return;
    --own.purchases;
    own.energy += rules()->_buyGetEnergy;
    // A purchase also grants one more rewarded kill, since energy alone wouldn't satisfy
    // hasReward.
    ++own.rewards;
    tellEnergy(session);
}

void GodEnergyServer::onKill(Session& session, const Thing& monster)
{
    // The map is part of the search, so the same monster killed where it has no lair yields no
    // lair, a cost of 0 and no change here.
    const std::optional<Lair> lair = lairOf(monster.kind, session.role->state<Whereabouts>().map);
    const int32_t cost = lair ? costOf(*lair) : 0;
    if (cost < 1 || !hasReward(session))
        return;
    Energy& own = session.role->state<Energy>();
    // hasReward only asks for some energy, not for the full cost. With 3 left and a cost of 10,
    // the kill still counts and the energy stops at 0.
    own.energy = std::max(own.energy - cost, 0);
    --own.rewards;
    tellEnergy(session);
}

void GodEnergyServer::tellEnergy(Session& session)
{
    const Energy& own = session.role->state<Energy>();
    const auto news = make<GodPowerEquip::S_C_RefreshEnergyData>();
    news->nEnergy = own.energy;
    news->nRemainBuyEnergyCnt = own.purchases;
    news->nBuyEnergyPrice = price;
    session.replyToWindow(godWindow, 6, news);
    const auto rewards = make<GodPowerEquip::S_C_RefreshPartInAwardsCount>();
    rewards->nPartInAwardsCnt = own.rewards;
    session.replyToWindow(godWindow, 7, rewards);
    part<BossServer>().tellMap(session);
}

}
