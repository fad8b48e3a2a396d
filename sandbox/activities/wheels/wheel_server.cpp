/*
 * Runs the two prize wheels and the draws in the hall, which share one prize table. A request is
 * checked first, then paid for, and only then are prizes drawn, added to the belongings and
 * reported. The wheels keep records of what was won, one set with the role and one in the part
 * reached through atHome. The hall instead counts the role's draws, and this count opens rungs
 * with extra rewards that can be claimed once.
 */
#include "sandbox/activities/wheels/wheel_server.h"

#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/event_time.h"

namespace sandbox {

using namespace GameActivity;
using namespace GameActivity2;

namespace {

constexpr int32_t activitiesWindow = 61;

// The order matters: replies name a prize by its position here plus 1, and a wheel with fewer
// places uses only the first entries.
constexpr struct {
    int32_t type, count;
} wheelPrizes[] = {{8001, 2}, {1170, 5},  {5001, 2},  {19009, 88}, {4002, 3},
                   {5002, 2}, {8012, 1},  {20405, 1}, {5004, 1},   {2001, 20},
                   {8011, 1}, {11205, 1}, {8013, 1},  {30405, 1}};

struct DrawOption {
    int32_t draws, price;
};

// places is how many entries of wheelPrizes the wheel offers, so it must not exceed the size of
// that table.
struct WheelKind {
    int32_t icon, places, currency;
    bool panelTells;  // The panel itself shows what was won.
    std::vector<DrawOption> options;
};

// More draws at once are cheaper: ten cost 450 instead of 500 on the first wheel, and fifty cost
// 3500 instead of 4000 on the second.
const WheelKind wheelKinds[] = {
    {10010, 8, ItemType::diamonds, true, {{1, 50}, {10, 450}}},
    {10017,
     int32_t(std::size(wheelPrizes)),
     ItemType::boundDiamonds,
     false,
     {{1, 80}, {10, 750}, {50, 3500}}},
};

const DrawOption hallOptions[] = {{1, 60}, {10, 550}};
constexpr struct {
    int32_t draws, type, count;
} hallRungs[] = {{1, 8001, 3},  {5, 1170, 10}, {10, 5002, 5},
                 {30, 8012, 2}, {50, 8013, 2}, {100, 30405, 1}};

// Gives null for an icon that has no wheel, which the callers take as a request to ignore.
const WheelKind* wheelOf(int32_t icon)
{
    const auto wheel = std::ranges::find(wheelKinds, icon, &WheelKind::icon);
    return wheel == std::end(wheelKinds) ? nullptr : &*wheel;
}

Ref<CommonSpace::ItemNode> itemNode(int32_t type, int32_t count)
{
    const auto node = make<CommonSpace::ItemNode>();
    node->nItemID = type;
    node->nCount = count;
    return node;
}

bool canClaimRung(const WheelServer::Draws& draws, int32_t number)
{
    // The range check has to come first, since number comes straight from a request and is used as
    // an index right after it.
    return isWithin(number, 1, int32_t(std::size(hallRungs))) &&
           draws.inHall >= hallRungs[number - 1].draws && !draws.claimedRungs.contains(number);
}

List<Ref<WanXianShengDianCountAwards>> ladderOf(const Session& session)
{
    const auto& draws = session.role->state<WheelServer::Draws>();
    const List<Ref<WanXianShengDianCountAwards>> ladder;
    for (const auto& rung : hallRungs) {
        ladder.add(make<WanXianShengDianCountAwards>());
        // The new entry is already counted, so ids run from 1 and fit the numbers that
        // canClaimRung expects.
        ladder.back()->nId = ladder.size();
        ladder.back()->nCount = rung.draws;
        // 2 means claimed; otherwise the bool becomes 1 for a rung that can be claimed and 0 for
        // one still out of reach.
        ladder.back()->nState =
            draws.claimedRungs.contains(ladder.size()) ? 2 : canClaimRung(draws, ladder.size());
        ladder.back()->awards = itemNode(rung.type, rung.count);
    }
    return ladder;
}

}

void WheelServer::onOpen()
{
    answer("GameActivity", 400, &WheelServer::open);
    answer("GameActivity", 401, &WheelServer::spin);
    answer("GameActivity", 402, &WheelServer::tellRecords);
    answer("GameActivity", 1030, &WheelServer::openHall);
    answer("GameActivity", 1031, &WheelServer::drawInHall);
    answer("GameActivity", 1032, &WheelServer::claimRung);
}

void WheelServer::open(Session& session, const Text& icon)
{
    constexpr int32_t bound = 2, inDiamonds = 3,
                      modelOnStage = 31005;  // a pet whose egg is among the prizes
    const WheelKind* wheel = wheelOf(BQUtil::ParseInt(icon));
    if (!wheel)
        return;
    // The currency alone decides which type of wheel and which kind of money the panel is told.
    const bool isBound = wheel->currency == ItemType::boundDiamonds;
    const auto told = make<LuckWheelInfo>();
    told->mNum = make<UseInfo>();
    told->nCountDown = eventSecondsLeft(1);
    told->nLuckWheelType = isBound ? bound : inDiamonds;
    told->nMoneyType = isBound ? bound : 1;
    told->nModelId = modelOnStage;
    told->strDes = "10010";
    told->sPlayDesc = "1. 每次抽奖都有奖励。\n2. 连抽次数越多，价格越优惠。";
    told->ListRecord = atHome<WheelServer>().records_[wheel->icon];
    for (const DrawOption& option : wheel->options) {
        told->listButtonInfo.add(make<LuckWheelButtonInfo>());
        told->listButtonInfo.back()->nTimes = option.draws;
        told->listButtonInfo.back()->nNeedMoney = option.price;
    }
    // Lists only the prizes that spin can draw on this wheel, in the same order, so that
    // nRewardItem points at the right place.
    for (int32_t i = 0; i < wheel->places; ++i) {
        told->ListRewardInfo.add(make<GameActivity::RewardInfo>());
        told->ListRewardInfo.back()->nRewardID = wheelPrizes[i].type;
        told->ListRewardInfo.back()->nRewardCount = wheelPrizes[i].count;
    }
    session.replyToWindow(activitiesWindow, 9, told);
}

void WheelServer::spin(Session& session, const C_S_ClickLuckWheel& press)
{
    const WheelKind* wheel = wheelOf(press.nIconId);
    // Buttons count from 1. An unknown wheel or button ends here, before anything is paid.
    if (!wheel || !isWithin(press.nButtonIndex, 1, int32_t(wheel->options.size())))
        return;
    const DrawOption& option = wheel->options[size_t(press.nButtonIndex) - 1];
    if (!take(session, wheel->currency, option.price))
        return NoticeServer::notice(session, "余额不足，无法抽奖");
    // Both are references to the lists kept for this wheel, so the inserts below change the stored
    // records.
    const auto &all = atHome<WheelServer>().records_[wheel->icon],
               &own = session.role->state<Draws>().records[wheel->icon];
    const auto result = make<SingleInfo>();
    result->mNum = make<UseInfo>();
    for (int32_t i = 0; i < option.draws; ++i) {
        // The draws don't depend on each other, so one prize can come up several times in a
        // series.
        const int32_t won = Random::index(wheel->places);
        // The last argument is the opposite of panelTells, so a prize that the panel shows itself
        // isn't announced a second time.
        part<BelongingsServer>().add(session, wheelPrizes[won].type, wheelPrizes[won].count,
                                     !wheel->panelTells);
        result->ListReward.add(make<SendRewardInfo>());
        result->ListReward.back()->nRewardID = wheelPrizes[won].type;
        result->ListReward.back()->nRewardCount = wheelPrizes[won].count;
        result->ListReward.back()->nRewardItem = won + 1;

        const auto record = make<GameActivity::RecordInfo>();
        record->strName = session.role->name;
        record->nReward = wheelPrizes[won].type;
        record->nCount = wheelPrizes[won].count;
        // One record object goes into both lists, at the front, so the newest win comes first.
        all.insert(0, record);
        own.insert(0, record);
    }
    constexpr int32_t longestRecord = 30;
    // The braces copy both lists, so the trim relies on copies of a List sharing their entries.
    // After fifty draws the 30 latest records remain, while ListReward still names all fifty
    // prizes.
    for (const auto& records : {all, own})
        records.resize(std::min(records.size(), longestRecord));
    result->ListRecord = all;
    session.replyToWindow(activitiesWindow, 13, result);
}

void WheelServer::tellRecords(Session& session, const C_S_BigLuckWheelRecode& request)
{
    constexpr int32_t own = 1;
    const auto told = make<S_C_BigLuckWheelRecode>();
    told->nRecodeType = request.nRecodeType;
    // Type 1 asks for the player's own wins; any other value brings the common record.
    told->ListRecord = request.nRecodeType == own
                           ? session.role->state<Draws>().records[request.nIconId]
                           : atHome<WheelServer>().records_[request.nIconId];
    session.replyToWindow(activitiesWindow, 26, told);
}

void WheelServer::openHall(Session& session, const C_S_WanXianShengDianPanel& request)
{
    const auto told = make<S_C_WanXianShengDianPanel>();
    told->nActType = request.nActType;
    told->nSumCnt = session.role->state<Draws>().inHall;
    // The hall draws from the whole table, not from a part of it as the first wheel does.
    for (const auto& prize : wheelPrizes)
        told->pond.add(itemNode(prize.type, prize.count));
    told->cntAwards = ladderOf(session);
    for (const DrawOption& option : hallOptions) {
        told->consume.add(make<WanXianShengDianLotteryConsume>());
        told->consume.back()->nCount = option.draws;
        told->consume.back()->consumeItem = itemNode(ItemType::diamonds, option.price);
    }
    session.replyToWindow(activitiesWindow, 140, told);
}

void WheelServer::drawInHall(Session& session, const C_S_WanXianShengDianLottery& request)
{
    // The hall's request names the number of draws, 1 or 10, and not the position of a button.
    const auto option = std::ranges::find(hallOptions, request.nCount, &DrawOption::draws);
    // take runs only if the option was found, so an unknown number of draws costs nothing. In both
    // cases no reply is sent.
    if (option == std::end(hallOptions) || !take(session, ItemType::diamonds, option->price))
        return;
    Draws& draws = session.role->state<Draws>();
    const auto result = make<S_C_WanXianShengDianLotteryResult>();
    for (int32_t i = 0; i < option->draws; ++i) {
        const int32_t won = Random::index(int32_t(std::size(wheelPrizes)));
        part<BelongingsServer>().add(session, wheelPrizes[won].type, wheelPrizes[won].count, false);
        result->nIndex.add(won + 1);
    }
    // The count must grow before ladderOf looks at it. Ten draws on top of 5 give 15, and the
    // reply then shows the rung for 10 as reached.
    draws.inHall += option->draws;
    result->nSumCnt = draws.inHall;
    result->cntAwards = ladderOf(session);
    session.replyToWindow(activitiesWindow, 141, result);
}

// Applies the same test as claimRung, so it is true only while a claim would succeed.
bool WheelServer::hasRungToClaim(const Role& role)
{
    const Draws& draws = role.state<Draws>();
    for (int32_t number = 1; number <= int32_t(std::size(hallRungs)); ++number)
        if (canClaimRung(draws, number))
            return true;
    return false;
}

void WheelServer::claimRung(Session& session, const C_S_WanXianShengDianGetCntAwards& request)
{
    constexpr int32_t claimed = 2;
    Draws& draws = session.role->state<Draws>();
    // Also turns away a number outside the table, which makes the index below valid.
    if (!canClaimRung(draws, request.nId))
        return;
    // The claim is recorded before the reward is given, so a repeated request fails the check
    // above.
    draws.claimedRungs.insert(request.nId);
    give(session, hallRungs[request.nId - 1].type, hallRungs[request.nId - 1].count);
    const auto told = make<S_C_WanXianShengDianGetCntAwards>();
    told->nId = request.nId;
    told->nState = claimed;
    session.replyToWindow(activitiesWindow, 142, told);
}

}
