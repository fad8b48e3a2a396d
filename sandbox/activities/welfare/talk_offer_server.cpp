/*
 * Sells funds and announces recharge rewards through the NPC talk window, while the goods
 * themselves go out by mail. Payments add up in the role's Recharges until the day ends, when
 * rewardRecharges turns the sum into mails and clears it. A bought fund is a counter in the role's
 * Funds, which payFundsBack raises at the start of a day until ten returns are sent. The window's
 * contents travel as plain text, structured only by separators.
 */
#include "sandbox/activities/welfare/talk_offer_server.h"

#include "config/json_db.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "tables/RechargeGradeDB.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

constexpr int32_t noNpc = 0, rechargeTalk = 40, fundTalk = 33;
// Sent as the talk id: wholeList goes with a complete list, single with one activity's content or
// the key of the fund just bought.
constexpr int32_t wholeList = 0, single = 1;

struct RechargeActivity {
    // goal is a format pattern with one {}, which tellActivity fills with the number that a reward
    // needs.
    const char *name, *words, *goal;
    // The rewards, by the money or the days that they need.
    std::vector<std::pair<int32_t, const char*>> rewards;
};

const RechargeActivity ofOneDay{
    "单日累充",
    "活动期间，每日累计充值达到指定数额，奖励次日通过邮件发放。",
    "累计充值￥{}",
    {{30, "8012;1|7501;2"}, {128, "8013;2|7502;1"}, {328, "8013;5|7502;3"}}};
const RechargeActivity inARow{
    "连续充值",
    "连续三日充值任意金额，即可获得额外好礼，奖励次日通过邮件发放。",
    "连续{}日",
    {{1, "8011;1|4002;2"}, {2, "8011;2|5004;2"}, {3, "8013;3|19009;300"}}};
const RechargeActivity* const rechargeActivities[] = {&ofOneDay, &inARow};

constexpr struct {
    const char* key;
    const char* name;
    // Keep gain a multiple of daysOfReturns, since a mail carries gain / daysOfReturns in whole
    // diamonds: silver pays 900 / 10 = 90 a day.
    int32_t cost, gain;
} funds[] = {
    {"silver", "银基金", 300, 900}, {"gold", "金基金", 980, 4900}, {"jade", "玉基金", 1980, 11880}};
constexpr int32_t daysOfReturns = 10;

}

void TalkOfferServer::onOpen()
{
    answer(Id::cReqIconTalk, &TalkOfferServer::talk);
    part<CalendarServer>().atEnd(eachDay,
                                 [this](Session& session) { rewardRecharges(*session.role); });
    part<CalendarServer>().atStart(eachDay,
                                   [this](Session& session) { payFundsBack(*session.role); });
}

void TalkOfferServer::onPayment(Session& session, int32_t grade)
{
    session.role->state<Recharges>().today += JsonDB::Get_RechargeGradeDB(grade)->_rechargePrice;
}

void TalkOfferServer::rewardRecharges(const Role& role) const
{
    const auto send = [&](const RechargeActivity& activity, const Text& rewards) {
        part<MailServer>().send(role, {.title = activity.name,
                                       .content = "感谢少侠昨日的支持，奖励随信送上。",
                                       .items = MailServer::attachments(rewards)});
    };
    Recharges& recharges = role.state<Recharges>();
    // Reading the sum and clearing it in one step lets the next day start at zero, even on the
    // early return below.
    const int32_t paid = std::exchange(recharges.today, 0);
    if (paid == 0)
        return void(recharges.daysInARow = 0);

    Text rewards;
    // The steps add up: 128 paid brings the rewards for 30 and for 128, while 20 brings none and
    // no mail.
    for (const auto& [money, reward] : ofOneDay.rewards)
        if (paid >= money)
            rewards += Text("|") + reward;
    if (!rewards.empty())
        send(ofOneDay, rewards);
    // daysInARow counts the paid days before this one, so 0 picks the first reward. After the
    // third reward it wraps to 0 and a new row begins; a day without payment also resets it.
    send(inARow, inARow.rewards[size_t(recharges.daysInARow)].second);
    recharges.daysInARow = (recharges.daysInARow + 1) % int32_t(inARow.rewards.size());
}

void TalkOfferServer::payFundsBack(const Role& role) const
{
    // A fund with ten returns stays in the map, which ends its mails and also keeps buyFund from
    // selling it again.
    auto& bought = role.state<Funds>().bought;
    for (const auto& [key, name, cost, gain] : funds)
        if (const auto fund = bought.find(key);
            fund != bought.end() && fund->second < daysOfReturns)
            part<MailServer>().send(role, {.title = name,
                                           .content = fmt::format("第{}日的返还，共{}日。",
                                                                  ++fund->second, daysOfReturns),
                                           .items = {{ItemType::diamonds, gain / daysOfReturns}}});
}

void TalkOfferServer::talk(Session& session, const Text& system, const Text& map, const Text& param)
{
    if (system == "czhd")
        tellActivity(session, param);
    else if (system == "foundation")
        param == "100" ? tellFunds(session) : buyFund(session, param);
}

void TalkOfferServer::listActivities(Session& session) const
{
    Text list = "充值活动$";
    // Ids start at 1, as tellActivity expects them back: 充值活动$单日累充|1#连续充值|2.
    for (int32_t id = 1; const RechargeActivity* activity : rechargeActivities)
        list += fmt::format("{}{}|{}", id > 1 ? "#" : "", activity->name, id), ++id;
    session.reply(Id::cResNPCTalkWindow, noNpc, rechargeTalk, wholeList, list);
}

void TalkOfferServer::tellActivity(Session& session, const Text& id) const
{
    const int32_t number = BQUtil::ParseInt(id);
    if (!isWithin(number, 1, int32_t(std::size(rechargeActivities))))
        return;
    const RechargeActivity& activity = *rechargeActivities[number - 1];
    Text content = activity.words;
    // The first reward follows a $ and later ones a #, so 30 with 8012;1|7501;2 becomes
    // $累计充值￥30*8012&1|7501&2.
    for (char separator = '$'; const auto& [needed, reward] : activity.rewards) {
        content += std::exchange(separator, '#') +
                   fmt::format(fmt::runtime(activity.goal), needed) + "*" +
                   replaceAll(reward, ";", "&");
    }
    session.reply(Id::cResNPCTalkWindow, noNpc, rechargeTalk, single, content);
}

void TalkOfferServer::tellFunds(Session& session) const
{
    Text list;
    // An entry reads E_300_900_silver, with D in place of E once the fund is bought.
    for (const auto& [key, name, cost, gain] : funds)
        list += fmt::format("{}{}_{}_{}_{}", list.empty() ? "" : "#",
                            session.role->state<Funds>().bought.contains(key) ? "D" : "E", cost,
                            gain, key);
    session.reply(Id::cResNPCTalkWindow, noNpc, fundTalk, wholeList, list);
}

void TalkOfferServer::buyFund(Session& session, const Text& key)
{
    const auto fund =
        std::ranges::find_if(funds, [&](const auto& fund) { return fund.key == key; });
    auto& bought = session.role->state<Funds>().bought;
    // Both checks come before take, so an unknown key or a second purchase costs nothing.
    if (fund == std::end(funds) || bought.contains(key))
        return;
    if (!take(session, ItemType::diamonds, fund->cost))
        return NoticeServer::notice(session, "钻石不足，无法购买基金");
    // No returns so far; the first one goes out when the next day starts.
    bought[key] = 0;
    NoticeServer::notice(session, fmt::format("返还将分{}日通过邮件发放", daysOfReturns));
    session.reply(Id::cResNPCTalkWindow, noNpc, fundTalk, single, key);
}

}
