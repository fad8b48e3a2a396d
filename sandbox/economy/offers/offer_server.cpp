#include "sandbox/economy/offers/offer_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "items/cells/item_cells.h"
#include "messages/CommonSpace.h"
#include "messages/FirstRecharge.h"
#include "messages/Misc.h"
#include "messages/tehui.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/mail/mail_server.h"
#include "tables/CashPointPublicDB.h"
#include "tables/CashPointTaskDB.h"
#include "tables/RechargeGradeDB.h"
#include "tables/tehui_libaoDB.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

constexpr int32_t bundleGrade = 401, levelUpGrade = 4301, cashPoints = 19036;
constexpr int32_t byLevel = 1;  // a cash-point task; the others are for what is paid in a day

constexpr struct {
    int32_t sum;  // 1: any
    const char* reward;
} dailySums[] = {
    {1, "4001;5|19011;5000"},
    {30, "4002;5|1170;20|5003;10"},
    {98, "5001;10|5003;20|19009;100"},
    {198, "5002;10|5004;3|19009;300"},
};

constexpr struct {
    const char *name, *picture;
    int32_t featured;  // its item, with a word on it
    const char *word, *reward;
} firstDays[] = {
    {"首日", nullptr, 20104, "神兵", "5001;5|1170;20|4002;5"},
    {"次日", "dragon_armor", 30104, "宝甲", "5002;3|1170;30|4002;5"},
    {"第三日", "dragon_helmet", 40104, "战盔", "5004;5|19009;300|4002;10"},
};

// A day without a picture shows the fine weapon of his job, all of them about as large.
Text exhibitOf(const char* picture, int32_t job)
{
    constexpr int32_t firstFineWeapon = 51001, firstJob = 100;
    constexpr int32_t percent[] = {170, 115, 160, 230};
    return picture ? Text("0;") + picture
                   : fmt::format("1;{};{};0;0;-300;0;180;0", firstFineWeapon + job - firstJob,
                                 percent[job - firstJob]);
}

int32_t awardState(bool isReached, bool isClaimed)
{
    return !isReached ? 0 : isClaimed ? 2 : 1;
}

// The first day comes with the payment, the others at midnight.
int32_t daysReached(const OfferServer::Offers& offers)
{
    return offers.firstPaid == 0 ? 0 : dayNumber() - offers.firstPaid + 1;
}

}

void OfferServer::onOpen()
{
    answer("FirstRecharge", 100, &OfferServer::tellSums);
    answer("FirstRecharge", 200, &OfferServer::claimSum);
    answer("CareerFirstRecharge", 100, &OfferServer::tellDays);
    answer("CareerFirstRecharge", 200, &OfferServer::claimDay);
    answer("CareerFirstRecharge", 500, &OfferServer::claimExtra);
    answer("tehui", 100, &OfferServer::tellBundle);
    answer("tehui", 200, &OfferServer::claimBundle);
    answer("misc", 114, &OfferServer::tellLevelUp);
    answer("misc", 115, &OfferServer::claimLevelUp);
    answer("CashPoint", 100, &OfferServer::tellCashPoints);
    answer("CashPoint", 101, &OfferServer::takeCashPoints);
    part<CalendarServer>().atEnd(eachDay, [this](Session& session) { sendUnclaimedSums(session); });
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { beginDay(session); });
}

void OfferServer::onEnter(Session& session)
{
    session.role->state<Offers>().areShown = false;
    show(session);
    markDays(session);
}

void OfferServer::onLevelChange(Session& session)
{
    show(session);
}

void OfferServer::show(Session& session)
{
    constexpr int32_t fromLevel = 10, fashionFor = 7200, levelUpFor = 5400;
    Offers& offers = session.role->state<Offers>();
    if (session.role->level < fromLevel || std::exchange(offers.areShown, true))
        return;
    for (const int32_t function : {10000, 10001, 133710})
        session.reply(Id::cNotifyWindowIcon, 1, function, 1);
    const auto fashion = make<Misc::S_C_OnlineSuperFashionCountDown>();
    fashion->nCountDown = offerSecondsLeft(offers.fashionEnd, fashionFor);
    session.replyToWindow(2009, 17, fashion);
    if (offers.levelUp == 2)
        return;
    const auto levelUp = make<Misc::s_c_directLevelup_cd>();
    levelUp->cd = offerSecondsLeft(offers.levelUpEnd, levelUpFor);
    session.replyToWindow(2009, 19, levelUp);
}

// Who has paid needn't hurry.
void OfferServer::onTick(double seconds)
{
    for (Session* session : server().players())
        if (Offers& offers = session->role->state<Offers>();
            offers.levelUp == 1 && offers.levelUpEnd != 0 &&
            offers.levelUpEnd <= Clock::unixSeconds()) {
            offers.levelUp = 2;
            part<MailServer>().sendUnclaimed(*session->role, "直升豪礼",
                                             Global::GetGlobalConfig("DirectLevelup_Award"));
        }
}

void OfferServer::onPayment(Session& session, int32_t grade)
{
    Offers& offers = session.role->state<Offers>();
    offers.paidToday += JsonDB::Get_RechargeGradeDB(grade)->_rechargePrice;
    if (offers.firstPaid == 0)
        offers.firstPaid = dayNumber();
    if (grade == bundleGrade)
        offers.bundle = 1;
    if (grade == levelUpGrade)
        offers.levelUp = 1;
    markDays(session);
}

void OfferServer::sendUnclaimedSums(const Session& session) const
{
    const Offers& offers = session.role->state<Offers>();
    Text rewards;
    for (const auto& [sum, reward] : dailySums)
        if (offers.paidToday >= sum && !offers.sums.contains(sum))
            rewards += Text("|") + reward;
    part<MailServer>().sendUnclaimed(*session.role, "昨日充值", rewards);
}

void OfferServer::beginDay(Session& session)
{
    markDays(session);
    Offers& offers = session.role->state<Offers>();
    offers.paidToday = 0;
    offers.sums.clear();
    std::erase_if(offers.cashTasks, [](int32_t task) {
        return JsonDB::Get_CashPointTaskDB(task)->_taskType != byLevel;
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
        tier->nButton = awardState(offers.paidToday >= sum, offers.sums.contains(sum));
        for (const Rewards::Entry& item : Rewards(Text(reward)).entries) {
            tier->listAwardInfo.add(make<FirstRecharge::AwardInfo>());
            tier->listAwardInfo.back()->nItem = item.typeId;
            tier->listAwardInfo.back()->nNum = int32_t(item.count);
        }
        told->listDisplay.add(tier);
    }
    session.replyToWindow(55, 1, told);
}

void OfferServer::claimSum(Session& session, Text sum)
{
    Offers& offers = session.role->state<Offers>();
    for (const auto& [wanted, reward] : dailySums)
        if (std::to_string(wanted) == sum && offers.paidToday >= wanted &&
            offers.sums.insert(wanted).second)
            give(session, reward);
    tellSums(session);
}

// Who looks for the first time has half an hour for something more.
void OfferServer::tellDays(Session& session)
{
    constexpr int32_t promptFor = 1800;
    Offers& offers = session.role->state<Offers>();
    const auto told = make<CareerFirstRecharge::s_c_get_base_data>();
    told->mRechargeInfos = make<CareerFirstRecharge::highRechargeData>();
    told->sRechargeInfos = make<CareerFirstRecharge::highRechargeData>();
    told->limitGift = make<CareerFirstRecharge::limitFreeGift>();
    told->finishRecharge = offers.firstPaid != 0;
    int32_t number = 0;
    for (const auto& [name, picture, featured, word, reward] : firstDays) {
        const auto award = make<CareerFirstRecharge::dayAward>();
        award->id = ++number;
        award->dayBtnName = name;
        award->awardBtnName = offers.firstPaid == 0 ? "去充值" : "领取";
        award->awardState = awardState(number <= daysReached(offers), offers.days.contains(number));
        award->ModelParam = exhibitOf(picture, session.role->job);
        const auto add = [&](int32_t type, int64_t count, const char* label) {
            const auto item = make<CareerFirstRecharge::itemInfo>();
            item->info = make<CommonSpace::ItemNode>();
            item->info->nItemID = type;
            item->info->nCount = int32_t(count);
            item->label = label;
            award->itemList.add(item);
        };
        add(featured, 1, word);
        for (const Rewards::Entry& item : Rewards(Text(reward)).entries)
            add(item.typeId, item.count, "");
        told->infos.add(award);
    }
    session.replyToWindow(66, 1, told);
    if (std::exchange(offers.hasPrompt, true) || offers.hasExtra)
        return;
    const auto prompt = make<Misc::FirstRechargePrompt>();
    prompt->nCountDown = promptFor;
    session.replyToWindow(2009, 18, prompt);
}

void OfferServer::markDays(Session& session)
{
    constexpr int32_t firstRecharge = 10003;
    const Offers& offers = session.role->state<Offers>();
    const auto reached = std::min(daysReached(offers), int32_t(std::size(firstDays)));
    part<RedPointServer>().set(session, firstRecharge, int32_t(reached - offers.days.size()));
}

void OfferServer::claimDay(Session& session, const CareerFirstRecharge::c_s_get_award& wish)
{
    Offers& offers = session.role->state<Offers>();
    if (isWithin(wish.id, 1, int(std::size(firstDays))) && wish.id <= daysReached(offers) &&
        offers.days.insert(wish.id).second) {
        give(session, firstDays[wish.id - 1].featured, 1);
        give(session, firstDays[wish.id - 1].reward);
        markDays(session);
    }
    tellDays(session);
}

void OfferServer::claimExtra(Session& session)
{
    Offers& offers = session.role->state<Offers>();
    const auto result = make<CareerFirstRecharge::s_c_receiveExtReward>();
    result->bSuccess = offers.firstPaid != 0 && !offers.hasExtra;
    if (result->bSuccess) {
        offers.hasExtra = true;
        give(session, Global::GetGlobalConfig("FIRST_RECHARGE_EXTRA_REWARD"));
    }
    session.replyToWindow(66, 4, result);
}

void OfferServer::tellBundle(Session& session)
{
    const auto told = make<tehui::TeHuiInfo>();
    told->nID = 1;
    told->nButtonState = session.role->state<Offers>().bundle;
    for (const Rewards::Entry& item :
         Rewards(Text(JsonDB::Get_tehui_libaoDB(1)->_reward)).entries) {
        told->listLiBaoInfo.add(make<tehui::AwardInfo>());
        told->listLiBaoInfo.back()->nItem = item.typeId;
        told->listLiBaoInfo.back()->nNum = int32_t(item.count);
    }
    session.replyToWindow(60, 1, told);
}

void OfferServer::claimBundle(Session& session)
{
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
        session.replyToWindow(2009, 19, make<Misc::s_c_directLevelup_cd>());
    }
    tellLevelUp(session);
}

// A task is done with the level, or the sum paid today, that it names.
void OfferServer::tellCashPoints(Session& session)
{
    Offers& offers = session.role->state<Offers>();
    const auto told = make<CashPoint::S_C_GetPanel>();
    for (const auto& [id, task, _] : JsonDB::CashPointTaskDBDict) {
        const auto info = make<CashPoint::TaskInfo>();
        info->nTaskId = id;
        info->nSchedule = task->_taskType == byLevel ? session.role->level : offers.paidToday;
        info->nState = info->nSchedule >= task->_finishNum;
        if (info->nState == 1 && offers.cashTasks.insert(id).second)
            offers.pool += task->_addCashPoint;
        told->taskList.add(info);
    }
    told->nCanTakeOut = offers.pool;
    told->recordList.addAll(atHome<OfferServer>().takeOuts_);
    session.replyToWindow(1015, 1, told);
}

void OfferServer::takeCashPoints(Session& session)
{
    int32_t& pool = session.role->state<Offers>().pool;
    if (pool < JsonDB::Get_CashPointPublicDB(1)->_takeOutBase)
        return session.refuse("现金点还不够，不能取出");
    const auto result = make<CashPoint::S_C_TakeOutSucc>();
    result->record = make<CashPoint::TakeOutRecord>();
    result->record->sName = session.role->name;
    result->record->nNum = result->nGetNum = std::exchange(pool, 0);
    atHome<OfferServer>().takeOuts_.insert(0, result->record);
    give(session, cashPoints, result->nGetNum);
    session.replyToWindow(1015, 2, result);
}

}
