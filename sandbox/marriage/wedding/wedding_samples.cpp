/*
 * Shows five wedding windows filled with invented data. Each sample first enters the game through
 * enter(), and then brings a message built here to its window. Three of them send it through
 * MsgDispatch to the logic classes; the left and top panels get it directly, through SetStatusData
 * on the object that open() returns. In each case the window is opened before the message goes
 * out.
 */
#include "sandbox/marriage/wedding/wedding_samples.h"

#include "config/json_db.h"
#include "marriage/couple/marry_system_logic.h"
#include "marriage/wedding/wedding_left_panel.h"
#include "marriage/wedding/wedding_panel_logic.h"
#include "marriage/wedding/wedding_top_panel.h"
#include "messages/MarrySystem.h"
#include "messages/WeddingParty.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::MarrySystemLogic;
using LogicLibrary::WeddingPanelLogic;

namespace {

constexpr const char *groom = "【1服】石中玉", *bride = "【1服】苏晚晴";

void enter()
{
    WindowSamples::enterAs(120);
    Sample::learnItems();
}

}

void WeddingSamples::marryweddingbookpanel()
{
    enter();
    UIManager::Open("marryweddingbookpanel", JsonDB::Get_wedding_bookDB(2));
    const auto times = make<MarrySystem::S_C_BookWedding>();
    // The list shows each state from 0 to 3 at least once. Both names go into every entry, even a
    // free one (0), whereas WeddingServer names a couple only where there is a wedding.
    for (const int32_t state : {2, 3, 0, 1, 0, 0, 3}) {
        const auto time = make<MarrySystem::BookWeddingInfo>();
        // The size is read before the entry is added, so the index runs from 0 to 6 and the clock
        // from 10:30 to 16:30. An eleventh entry would read 110:30.
        time->nTimeIndex = times->listInfo.size();
        time->strClock = "1" + std::to_string(time->nTimeIndex) + ":30";
        time->nState = state;
        time->strHusband = groom;
        time->strWife = bride;
        times->listInfo.add(time);
    }
    MsgDispatch::SendMsg(MarrySystemLogic::UPDATE_WEDDING_DATA, times);
}

void WeddingSamples::marryweddingnotifypanel()
{
    enter();
    openPanel("marryweddingnotifypanel");
    const auto card = make<MarrySystem::S_C_WeddingCardPanel>();
    card->nWeddingType = 3;
    card->strHusband = groom;
    card->strWife = bride;
    card->nHusbandJob = 100;
    card->nWifeJob = 102;
    card->nHusbandSex = 200;
    card->nWifeSex = 201;
    card->strDate = "2026-08-19";
    card->strTime = "19:30";
    card->nCountDown = 245;
    MsgDispatch::SendMsg(MarrySystemLogic::UPDATE_WEDDING_NOTIFY_DATA, card);
}

void WeddingSamples::weddingleftpanel()
{
    enter();
    const auto ranking = make<WeddingParty::S_C_LeftRankPanel>();
    for (const char* name : {groom, bride}) {
        ranking->listRank.add(make<WeddingParty::LeftRankInfo>());
        ranking->listRank.back()->strName = name;
        // The entry is already in the list here, so the size is 1 for the groom and 2 for the
        // bride: 320 and 120 points. A third name would come out below zero.
        ranking->listRank.back()->nScore = 520 - 200 * ranking->listRank.size();
    }
    ranking->nWeddingType = 1;
    ranking->strParam_1 = "我的祝福：[eef620]120[-]";
    ranking->strParam_2 = "获得经验：3500";
    ranking->strParam_3 = "42";
    ranking->nPlantGap = 10;
    open<WeddingLeftPanelData>("weddingleftpanel")->SetStatusData(ranking);
}

void WeddingSamples::weddingtoppanel()
{
    enter();
    const auto progress = make<WeddingParty::S_C_TopInfo>();
    progress->nWeddingType = 2;
    progress->nMood = 340;
    progress->nActState = 1;
    progress->nCountDown = 95;
    const auto panel = open<WeddingTopPanelData>("weddingtoppanel");
    panel->node()->setLocalPosition({0, 300, 0});
    panel->SetStatusData(progress);
    panel->Stage1Click();
}

void WeddingSamples::weddingpatrolpanel()
{
    enter();
    openPanel("weddingpatrolpanel");
    const auto couple = make<WeddingParty::S_C_WalkPanel>();
    couple->strHusbanName = groom;
    couple->strWifeName = bride;
    const auto parade = make<WeddingParty::S_C_WalkLeftPanel>();
    parade->nWeddingType = 1;
    parade->nMyWalkTime = 34;
    parade->nExpNum = 12000;
    parade->nCountDown = 47;
    for (const int32_t state : {1, 1, 0}) {
        parade->listAwardState.add(make<WeddingParty::WalkAwardState>());
        parade->listAwardState.back()->nState = state;
    }
    MsgDispatch::SendMsg(WeddingPanelLogic::UPDATE_PATROL_DATA, couple);
    MsgDispatch::SendMsg(WeddingPanelLogic::UPDATE_PATROL_LEFT_DATA, parade);
}
