#include "sandbox/activities/welfare/talk_offer_server.h"

#include "core/text/parse.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

constexpr int32_t noNpc = 0, rechargeTalk = 40, fundTalk = 33;
constexpr int32_t wholeList = 0, single = 1;

constexpr struct {
    const char *name, *content;
} rechargeActivities[] = {
    {"单日累充",
     "活动期间，每日累计充值达到指定数额，奖励次日通过邮件发放。"
     "$累计充值￥30*8012&1|7501&2#累计充值￥128*8013&2|7502&1#累计充值￥328*8013&5|7502&3"},
    {"连续充值", "连续三日充值任意金额，即可获得额外好礼。"
                 "$连续一日*8011&1|4002&2#连续二日*8011&2|5004&2#连续三日*8013&3|19009&300"},
};

constexpr struct {
    const char* key;
    int32_t cost, gain;
} funds[] = {{"silver", 300, 900}, {"gold", 980, 4900}, {"jade", 1980, 11880}};

}

void TalkOfferServer::onOpen()
{
    answer(Id::cReqIconTalk, &TalkOfferServer::talk);
    answer("mwmk", 100, &TalkOfferServer::refuseBeastRealm);
}

void TalkOfferServer::refuseBeastRealm(Session& session)
{
    NoticeServer::notice(session, "兽魂幻境尚未开启，请留意活动时间");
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
    for (int32_t id = 1; const auto& activity : rechargeActivities)
        list += fmt::format("{}{}|{}", id > 1 ? "#" : "", activity.name, id), ++id;
    session.reply(Id::cResNPCTalkWindow, noNpc, rechargeTalk, wholeList, list);
}

void TalkOfferServer::tellActivity(Session& session, const Text& id) const
{
    const int32_t number = BQUtil::ParseInt(id);
    if (number >= 1 && number <= int32_t(std::size(rechargeActivities)))
        session.reply(Id::cResNPCTalkWindow, noNpc, rechargeTalk, single,
                      Text(rechargeActivities[number - 1].content));
}

void TalkOfferServer::tellFunds(Session& session) const
{
    Text list;
    for (const auto& [key, cost, gain] : funds)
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
    if (fund == std::end(funds) || bought.contains(key))
        return;
    if (!take(session, ItemType::diamonds, fund->cost))
        return NoticeServer::notice(session, "钻石不足，无法购买基金");
    bought.insert(key);
    session.reply(Id::cResNPCTalkWindow, noNpc, fundTalk, single, key);
}

}
