/*
 * Pays a role for its time away out of a limited stock of seconds, and lets cards add to that
 * stock or raise experience for a while. onLeave stamps the time in the role's Account, and the
 * next welcomeBack request turns the stamp into seconds for payAbsence. The end of the raised
 * experience also stands in Account, where onEnter reads it for the client and givenByStatusCards
 * for BonusServer.
 */
#include "sandbox/settings/offline_server.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/itemdefDB.h"
#include "tables/offlineitemDB.h"

namespace sandbox {

// Compares the end with the clock at each call, so a status that has run out needs no clearing.
static int32_t givenByStatusCards(const Role& role, Bonus kind)
{
    constexpr int32_t moreExperience = 50;
    const int64_t until = role.state<OfflineServer::Account>().learnsMoreUntil;
    return kind == Bonus::Experience && until > Clock::unixSeconds() ? moreExperience : 0;
}

void OfflineServer::onOpen()
{
    answer("plugin", 101, &OfflineServer::welcomeBack);
    answer("plugin", 105, &OfflineServer::tellTime, std::nullopt);
    answer("plugin", 102, &OfflineServer::useTimeCard);
    answer(Id::cReqBagUseItem, &OfflineServer::useStatusCard);
    part<BonusServer>().add(&givenByStatusCards);
}

void OfflineServer::onEnter(Session& session)
{
    constexpr int32_t moreExperience = 260001, none = 0;
    const int64_t left = session.role->state<Account>().learnsMoreUntil - Clock::unixSeconds();
    if (left > 0)
        session.reply(Id::cNotifyStatusChange, session.role->object(), moreExperience,
                      int32_t(left), none, none, none, Text(), none);
}

void OfflineServer::onLeave(Session& session)
{
    session.role->state<Account>().leftAt = Clock::realTime();
}

void OfflineServer::welcomeBack(Session& session)
{
    // The exchange empties the stamp while reading it, so a second request before the next leave
    // pays nothing.
    if (const auto leftAt = std::exchange(session.role->state<Account>().leftAt, {}))
        payAbsence(session, toInt(Clock::realTime() - *leftAt));
}

void OfflineServer::payAbsence(Session& session, int32_t seconds)
{
    constexpr int32_t minute = 60, minutesForAPotion = 10, potion = 10045;
    // Read before the experience is given, which may raise it. The gains use this old level, and
    // the difference is reported as levels won.
    const int32_t level = session.role->level;
    int32_t& left = session.role->state<Account>().seconds;
    // Only whole minutes count, up to the stock. 3725 seconds away with 7200 left make 62 minutes,
    // cost 3720 and leave 3480.
    const int32_t minutes = std::min(seconds, left) / minute;
    if (minutes == 0)
        return;
    left -= minutes * minute;

    const auto gains = make<Plugin::Msg_S2C_Hook_Answer_Result>();
    // The product starts as int64_t, so it is computed in 64 bits. Level 40 and 60 minutes bring
    // 192000.
    const int64_t experience = int64_t(2) * level * level * minutes;
    give(session, ItemType::experience, experience);
    gains->nCostTime = minutes * minute;
    gains->nAddExp = double(experience);
    gains->nPlayerAddLevel = session.role->level - level;
    // 62 minutes bring 1 + 62 / 10 = 7 potions, and a single minute still brings one.
    for (const auto& [type, count] :
         {std::pair(ItemType::gold, level * minutes), {potion, 1 + minutes / minutesForAPotion}}) {
        give(session, type, count);
        gains->pickupList.add(make<Plugin::sHookItemInfo>());
        gains->pickupList.back()->nItemID = type;
        gains->pickupList.back()->nCount = count;
    }
    session.replyToWindow(57, 1, gains);
}

void OfflineServer::tellTime(Session& session)
{
    const auto info = make<Plugin::Msg_S2C_Hook_Send_Info>();
    info->nRemainTime = session.role->state<Account>().seconds;
    session.replyToWindow(57, 2, info);
}

void OfflineServer::useTimeCard(Session& session,
                                const Plugin::Msg_C2S_Hook_Notify_Use_Plugin_Item& card)
{
    const Ref<offlineitemDB> cards = JsonDB::Get_offlineitemDB(1);
    const int32_t type = card.nIndex == 1 ? cards->_id1 : cards->_id2;
    // The stock grows only after a card has been taken.
    if (!take(session, type, 1))
        return session.refuse("没有这种挂机卡，可在商城购买");
    session.role->state<Account>().seconds += int32_t(JsonDB::Get_itemdefDB(type)->_power);
    tellTime(session);
}

void OfflineServer::useStatusCard(Session& session, const Request& request)
{
    const auto [position, type] = request.as<int32_t, int32_t>();
    const Ref<offlineitemDB> cards = JsonDB::offlineitemDBDict.get(2);
    // The type comes from the request, so it must be one of the two cards of row 2 and be held.
    // Other items get no answer here.
    if (!cards || (type != cards->_id1 && type != cards->_id2) ||
        session.role->state<Belongings>().count(type) < 1)
        return;
    int64_t& until = session.role->state<Account>().learnsMoreUntil;
    // Time is added to what remains: 100 seconds left and a card of 1800 make 1900. After the end
    // has passed, it counts from now.
    until = std::max(until, Clock::unixSeconds()) + JsonDB::Get_itemdefDB(type)->_power;
    // Sends the client the new remaining time.
    onEnter(session);
    // The card is taken last, because the page reads the status as soon as the card is gone.
    take(session, type, 1);
}

}
