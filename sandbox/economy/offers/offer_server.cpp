/*
 * Runs three offers that hang on payments: awards for the sum paid in a day, a bundle and a
 * package, and the countdown of the fashion offer. onPayment() is where money enters, and it only
 * changes the Offers state of the role. The panels read that state, and the claims move it on.
 * What a player leaves unclaimed reaches him by mail, the sums at the end of the day and the
 * package when its time is over.
 */
#include "sandbox/economy/offers/offer_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "items/cells/item_cells.h"
#include "messages/FirstRecharge.h"
#include "messages/Misc.h"
#include "messages/tehui.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/mail/mail_server.h"
#include "tables/RechargeGradeDB.h"
#include "tables/tehui_libaoDB.h"

namespace sandbox {

namespace {

// A payment of exactly one of these grades buys the offer. The amount doesn't matter.
constexpr int32_t bundleGrade = 401, levelUpGrade = 4301;

// The tiers are independent: paying 100 in a day opens those for 1, 30 and 98. The sum is also the
// key under which a claim is stored and requested, so each must occur once.
constexpr struct {
    int32_t sum;  // in yuan; 1 stands for any payment
    const char* reward;
} dailySums[] = {
    {1, "4001;5|19011;5000"},
    {30, "4002;5|1170;20|5003;10"},
    {98, "5001;10|5003;20|19009;100"},
    {198, "5002;10|5004;3|19009;300"},
};

}

void OfferServer::onOpen()
{
    answer("FirstRecharge", 100, &OfferServer::tellSums);
    answer("FirstRecharge", 200, &OfferServer::claimSum);
    answer("tehui", 100, &OfferServer::tellBundle);
    answer("tehui", 200, &OfferServer::claimBundle);
    answer("misc", 114, &OfferServer::tellLevelUp);
    answer("misc", 115, &OfferServer::claimLevelUp);
    // The mail is built from paidToday and sums, so it has to be made before the start of the new
    // day clears both.
    part<CalendarServer>().mailAtEnd(eachDay, "昨日充值", unclaimedSums);
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        Offers& offers = session.role->state<Offers>();
        offers.paidToday = 0;
        offers.sums.clear();
    });
}

void OfferServer::onEnter(Session& session)
{
    // Without this reset, show() would take the icons as shown already and send nothing after a
    // second entry.
    session.role->state<Offers>().areShown = false;
    show(session);
}

void OfferServer::onLevelChange(Session& session)
{
    show(session);
}

void OfferServer::show(Session& session)
{
    constexpr int32_t fromLevel = 10, fashionFor = 7200, levelUpFor = 5400;
    Offers& offers = session.role->state<Offers>();
    // The level is tested first. Below level 10 the exchange doesn't run and areShown stays false,
    // so the icons can still appear once the level is reached.
    if (session.role->level < fromLevel || std::exchange(offers.areShown, true))
        return;
    for (const int32_t function : {10000, 10001, 133710})
        session.reply(Id::cNotifyWindowIcon, 1, function, 1);
    const auto fashion = make<Misc::S_C_OnlineSuperFashionCountDown>();
    // The end is stored with the role, so a player who enters again sees the time that is left and
    // not a fresh two hours.
    fashion->nCountDown = offerSecondsLeft(offers.fashionEnd, fashionFor);
    session.replyToWindow(2009, 17, fashion);
    // A package that is over gets no countdown. The fashion offer above is sent regardless.
    if (offers.levelUp == 2)
        return;
    const auto levelUp = make<Misc::s_c_directLevelup_cd>();
    levelUp->cd = offerSecondsLeft(offers.levelUpEnd, levelUpFor);
    session.replyToWindow(2009, 19, levelUp);
}

// When the time for the package 直升豪礼 is over, a player who has paid for it gets it by mail.
void OfferServer::onTick(double seconds)
{
    // An end of 0 means that the countdown hasn't begun, as for a player who paid below level 10.
    // Without that test it would count as long past, and the mail would go out at once.
    for (Session* session : server().players())
        if (Offers& offers = session->role->state<Offers>();
            offers.levelUp == 1 && offers.levelUpEnd != 0 &&
            offers.levelUpEnd <= Clock::unixSeconds()) {
            // State 2 keeps the next tick from sending the package again.
            offers.levelUp = 2;
            part<MailServer>().sendUnclaimed(*session->role, "直升豪礼",
                                             Global::GetGlobalConfig("DirectLevelup_Award"));
        }
}

void OfferServer::onPayment(Session& session, int32_t grade)
{
    Offers& offers = session.role->state<Offers>();
    // Payments for the bundle and the package count towards the day's sum too.
    offers.paidToday += JsonDB::Get_RechargeGradeDB(grade)->_rechargePrice;
    if (grade == bundleGrade)
        offers.bundle = 1;
    if (grade == levelUpGrade)
        offers.levelUp = 1;
}

Text OfferServer::unclaimedSums(const Session& session)
{
    const Offers& offers = session.role->state<Offers>();
    Text rewards;
    // With 40 paid and the award for 1 claimed, only the tier for 30 is added, as
    // |4002;5|1170;20|5003;10. The text stays empty if nothing waits.
    for (const auto& [sum, reward] : dailySums)
        if (offers.paidToday >= sum && !offers.sums.contains(sum))
            rewards += Text("|") + reward;
    return rewards;
}

bool OfferServer::hasSumToClaim(const Role& role)
{
    const Offers& offers = role.state<Offers>();
    // Uses the same condition as unclaimedSums(), and the two have to change together.
    return std::ranges::any_of(dailySums, [&](const auto& tier) {
        return offers.paidToday >= tier.sum && !offers.sums.contains(tier.sum);
    });
}

void OfferServer::tellSums(Session& session)
{
    const Offers& offers = session.role->state<Offers>();
    const auto told = make<FirstRecharge::DisplayInfo>();
    told->nCurrMoney = offers.paidToday;
    for (const auto& [sum, reward] : dailySums) {
        const auto tier = make<FirstRecharge::FirstRechargeInfo>();
        tier->JsonKey = sum;
        // The states are 0 for not reached, 1 for claimable and 2 for claimed. With 100 paid and
        // the first award claimed, the tiers get 2, 1, 1 and 0.
        tier->nButton = offers.paidToday < sum ? 0 : offers.sums.contains(sum) ? 2 : 1;
        tier->listAwardInfo =
            listOf(Rewards(Text(reward)).entries, &FirstRecharge::AwardInfo::nItem,
                   &FirstRecharge::AwardInfo::nNum);
        told->listDisplay.add(tier);
    }
    session.replyToWindow(55, 1, told);
}

void OfferServer::claimSum(Session& session, Text sum)
{
    Offers& offers = session.role->state<Offers>();
    // The request carries the sum as text. Comparing texts means that malformed input matches no
    // tier. insert() stands last, so a sum that isn't paid yet is never recorded as claimed.
    for (const auto& [wanted, reward] : dailySums)
        if (std::to_string(wanted) == sum && offers.paidToday >= wanted &&
            offers.sums.insert(wanted).second)
            give(session, reward);
    // The panel is sent again even if nothing was given, so it shows the true state.
    tellSums(session);
}

void OfferServer::tellBundle(Session& session)
{
    const auto told = make<tehui::TeHuiInfo>();
    told->nID = 1;
    told->nButtonState = session.role->state<Offers>().bundle;
    // The panel shows _reward, while claimBundle() gives _real_reward. A change to the bundle has
    // to look at both columns.
    told->listLiBaoInfo = listOf(Rewards(Text(JsonDB::Get_tehui_libaoDB(1)->_reward)).entries,
                                 &tehui::AwardInfo::nItem, &tehui::AwardInfo::nNum);
    session.replyToWindow(60, 1, told);
}

void OfferServer::claimBundle(Session& session)
{
    // Only state 1 brings the reward, and it turns to 2 before the gift. Any other request just
    // gets the panel again.
    if (int32_t& state = session.role->state<Offers>().bundle; state == 1) {
        state = 2;
        give(session, JsonDB::Get_tehui_libaoDB(1)->_real_reward);
    }
    tellBundle(session);
}

void OfferServer::tellLevelUp(Session& session)
{
    const auto told = make<Misc::s_c_directLevelup_data>();
    told->state = session.role->state<Offers>().levelUp;
    session.replyToWindow(2009, 20, told);
}

void OfferServer::claimLevelUp(Session& session)
{
    if (int32_t& state = session.role->state<Offers>().levelUp; state == 1) {
        state = 2;
        give(session, Global::GetGlobalConfig("DirectLevelup_Award"));
        // A countdown without a time tells the client that the offer is over.
        session.replyToWindow(2009, 19, make<Misc::s_c_directLevelup_cd>());
    }
    tellLevelUp(session);
}

}
