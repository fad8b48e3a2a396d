/*
 * Shows the welfare pages, their rows and the online reward icon with made-up data, without
 * playing up to these states. A page is opened first and then told its contents in the same kind
 * of message that a server reply would bring. Smaller parts get their data straight through their
 * setters, from table rows or from objects built here. The states are mixed on purpose, so that
 * one picture shows several looks.
 */
#include "sandbox/activities/welfare/welfare_samples.h"

#include "activities/welfare/find_back/experience_find_back.h"
#include "activities/welfare/find_back/find_back_dialogs.h"
#include "activities/welfare/gifts/day_gifts.h"
#include "activities/welfare/gifts/gift_list.h"
#include "activities/welfare/gifts/sign_in.h"
#include "activities/welfare/online/online_icon.h"
#include "activities/welfare/window/welfare_window.h"
#include "config/json_db.h"
#include "messages/Activitywindow.h"
#include "messages/JingYanFuBen.h"
#include "messages/OnLineReward.h"
#include "messages/WeekSignSpace.h"
#include "messages/djlb.h"
#include "messages/qrhl.h"
#include "sandbox/samples/windows.h"
#include "tables/ActivitywindowDB.h"
#include "tables/seven_days_rewardDB.h"
#include "tables/week_sign_inDB.h"

namespace {

void tellDayGifts()
{
    const auto states = make<qrhl::SevenStateInfo>();
    for (int32_t day = 1; day <= 15; ++day) {
        states->vecStateInfo.add(make<qrhl::OneStateInfo>());
        states->vecStateInfo.back()->nID = day;
        // Days 1 and 2 get state 2, day 3 gets 1 from the comparison, and days 4 to 15 get 0.
        states->vecStateInfo.back()->nState = day < 3 ? 2 : day == 3;
    }
    Sample::tellReply(50, 1, states);
}

Ref<Activitywindow::FindBackData> missedActivity(int32_t id, int32_t times)
{
    const auto missed = make<Activitywindow::FindBackData>();
    missed->nId = id;
    missed->nUnDoneNum = times;
    missed->nFlag = 1;
    // Item ids and counts are parallel lists: 19001 goes with 1400 and 2000, 19011 with 840 and
    // 1200. In both cases the first way returns 70% of the second.
    missed->nItemId_seven = missed->nItemId_ten = {19001, 19011};
    missed->nCount_seven = {1400, 840};
    missed->nCount_ten = {2000, 1200};
    return missed;
}

void enterWelfare()
{
    WindowSamples::enterAs(80);
    Sample::learnItems();
}

}

void WelfareSamples::welfaretab()
{
    const auto tab = open<WelfareTab>("welfaretab");
    tab->show(1297, "每周签到");
    tab->showChosen(true);
}

void WelfareSamples::welfaredaygifts()
{
    enterWelfare();
    openPanel("welfaredaygifts");
    tellDayGifts();
}

void WelfareSamples::welfareday()
{
    // Takes the real table row for day 3, so this sample follows changes of the table.
    open<QiRiHaoLiUpItemData>("welfareday")->SetInfo(JsonDB::Get_seven_days_rewardDB(3));
}

void WelfareSamples::welfaresignin()
{
    enterWelfare();
    openPanel("welfaresignin");
    const auto week = make<WeekSignSpace::WeekSignInfo>();
    week->nChoiceWeek = 1;
    week->nSignWeek = 4;
    // One state for each of the seven days, in the order of the week.
    for (const int32_t state : {2, 4, 2, 1, 3, 3, 3}) {
        week->vecWeekInfo.add(make<WeekSignSpace::SignState>());
        // The size is read after the add, so the first day gets index 1.
        week->vecWeekInfo.back()->nWeekIndex = week->vecWeekInfo.size();
        week->vecWeekInfo.back()->nState = state;
    }
    Sample::tellReply(49, 1, week);
}

void WelfareSamples::signinday()
{
    enterWelfare();
    const auto day = open<SignInDay>("signinday");
    day->SetInfo(3, *JsonDB::Get_week_sign_inDB(13));
    // The state is set after the day's data, as a separate step.
    day->SetState(1);
}

void WelfareSamples::welfarelevelgifts()
{
    enterWelfare();
    openPanel("welfarelevelgifts");
    const auto states = make<djlb::LevelStateInfo>();
    // A state's position gives the gift's id: gifts 1 and 2 get state 2, gifts 3 to 5 get 0, and
    // gifts 6 to 8 get 1.
    for (const int32_t state : {2, 2, 0, 0, 0, 1, 1, 1}) {
        states->vecStateInfo.add(make<djlb::OneLevelStateInfo>());
        states->vecStateInfo.back()->nID = states->vecStateInfo.size();
        states->vecStateInfo.back()->nState = state;
    }
    Sample::tellReply(51, 1, states);
}

void WelfareSamples::welfareonlinegifts()
{
    enterWelfare();
    openPanel("welfareonlinegifts");
    const auto states = make<OnLineReward::Msg_S2C_OnLine_SendOnLineRewardAllInfo>();
    for (const int32_t state : {2, 1, 3, 3, 3}) {
        const auto told = make<OnLineReward::sOnLineRewardInfo>();
        // Here the entry is added only at the end of the loop, so the size needs + 1 to give
        // indexes from 1 to 5.
        told->nIndex = states->OnLineRewardAllInfo.size() + 1;
        told->nState = state;
        // Gives the five rewards different times, from 200 to 1000.
        told->nCountTime = told->nIndex * 200;
        states->OnLineRewardAllInfo.add(told);
    }
    Sample::tellReply(56, 1, states);
}

void WelfareSamples::giftrow()
{
    enterWelfare();
    // The row is filled from a Gift directly, so no reply and no page are needed.
    const auto gift = make<Gift>();
    gift->condition = "达到80级可领取";
    gift->rewards = Text("8001;2|2001;5");
    gift->award = Award::ToClaim;
    open<GiftRow>("giftrow")->SetInfo(gift);
}

void WelfareSamples::welfarefindback()
{
    enterWelfare();
    openPanel("welfarefindback");
    const auto list = make<Activitywindow::FindBack_panel>();
    list->nNeedMoney = 18000;
    list->nDiamond = 76;
    // Three activities, each missed twice; the prices above are set by hand and not computed from
    // them.
    for (const int32_t id : {401, 402, 403})
        list->listFindBack.add(missedActivity(id, 2));
    Sample::tellReply(5, 2, list);
}

void WelfareSamples::findbackrow()
{
    enterWelfare();
    // Uses the same id for the table row and for the missed data, so that both describe one
    // activity.
    open<TaskZhaoHuiItemData>("findbackrow")
        ->GetData(JsonDB::Get_ActivitywindowDB(401), missedActivity(401, 2));
}

void WelfareSamples::backjingyantip()
{
    enterWelfare();
    List<Ref<JingYanFuBen::SaoDang>> ways;
    // The first entry is spelled as std::pair so that the element type can be deduced, and the
    // others may be plain braces. The experience comes to 25000, 37500 and 50000 for prices 0, 50
    // and 100.
    for (const auto& [rate, price] : {std::pair(1.f, 0), {1.5f, 50}, {2.f, 100}}) {
        ways.add(make<JingYanFuBen::SaoDang>());
        ways.back()->nExp = 25000 * rate;
        ways.back()->nPrice = price;
        ways.back()->nRate = rate;
    }
    open<BackJingYanTipData>("backjingyantip")->SetNum(ways);
}

void WelfareSamples::onlinereward()
{
    enterWelfare();
    // The icon's values are set on its logic object instead of coming in a reply.
    const auto logic =
        open<ZaiXianJiangLiData>("onlinereward")->GetLogic<LogicLibrary::ZaiXianJiangLiLogic>();
    logic->setMID(3);
    logic->setMTime(3725);
}
