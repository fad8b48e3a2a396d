/*
 * Opens the panels of the battlegrounds with made-up data in place of a running battle. Each
 * sample first calls enterBattle to set up the player, then builds a message by hand and passes it
 * on in the way the panel takes it: through the logic that receives it, through the view's own
 * methods, or as the argument of Open. tiersOf and rankingOf build the rewards and texts that
 * several samples share.
 */
#include "sandbox/pvp/battlegrounds/battleground_samples.h"

#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GrabFlagWar.h"
#include "messages/PeakednessFight.h"
#include "messages/lxmk.h"
#include "protocol/records/character.h"
#include "pvp/battlegrounds/battle_scores.h"
#include "pvp/battlegrounds/sign_up_logic.h"
#include "pvp/immortal_war/immortal_war_left_panel_data.h"
#include "pvp/immortal_war/immortal_war_top_panel_data.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using FuBenDisplayInfo::otherReward;

namespace {

// The first name is that of the player in enterBattle, so he leads the samples that list these
// names with falling scores.
constexpr const char* warriors[] = {"云游", "苏晚晴", "燕北归", "柳如烟", "石中玉", "叶孤舟"};

void enterBattle()
{
    WindowSamples::enterAs(120);
    world::self()->mName = Text("云游");
    // immortalwarleftpanel counts its ids up from this same number, so the player's own camp is
    // among those it shows.
    world::self()->mTeamID = 100000001;
    Sample::learnItems();
}

List<Ref<otherReward>> tiersOf(std::initializer_list<const char*> words)
{
    const List<Ref<otherReward>> tiers;
    for (const char* const line : words) {
        const auto tier = make<otherReward>();
        tier->strAwardDes = Text(line);
        tier->itemList.add(make<CommonSpace::AwardItemNode>());
        tier->itemList[0]->nItemID = 8142;
        // The size is read before this tier is added, so the amounts fall 5, 4, 3 and so on. A
        // sixth line would get 0.
        tier->itemList[0]->nItemMinNum = 5 - tiers.size();
        tiers.add(tier);
    }
    return tiers;
}

Ref<FuBenDisplayInfo::RankInfos> rankingOf(const char* words)
{
    const auto ranking = make<FuBenDisplayInfo::RankInfos>();
    ranking->mRankInfo = make<FuBenDisplayInfo::InfoList>();
    ranking->mRankInfo->stringDesp = Text(words);
    ranking->mRewardInfo = tiersOf({"胜方奖励", "败方奖励", "参与奖励"});
    return ranking;
}

}

void BattlegroundSamples::dianfengpanel()
{
    enterBattle();
    openPanel("dianfengpanel");
    const auto found = make<PeakednessFight::Msg_S2C_GetSignUpPlayerInfo>();
    for (int32_t i = 0; i < int32_t(std::size(warriors)); ++i) {
        const auto player = make<PeakednessFight::sSignUpPlayerInfo>();
        player->strName = Text(warriors[i]);
        // Jobs run from 100 to 103 and genders from 200 to 201, so the six players show each job
        // at least once; the fifth starts again at 100 and 200.
        player->nJob = 100 + i % 4;
        player->gender = 200 + i % 2;
        found->lstSignUpPlayerInfo.add(player);
    }
    // The message goes straight to the logic. The server's announce sends the same type when a
    // match has been found.
    ModelManager::Get<LogicLibrary::DianFengPanelLogic>()->UpdateSignUpPlayerInfo(found);
}

void BattlegroundSamples::duoqipanel()
{
    enterBattle();
    openPanel("duoqipanel");
    const auto status = make<GrabFlagWar::Msg_S2C_SignUpStatus>();
    // The same status that signUp in the battleground server sends when a search has begun.
    status->nStatus = 1;
    ModelManager::Get<LogicLibrary::DuoQiPanelLogic>()->UpdateSignUpStatus(status);
}

void BattlegroundSamples::matchaccountpanel()
{
    enterBattle();
    const auto end = make<PeakednessFight::Msg_S2C_EndInfo>();
    end->nLeftTime = 15;
    for (const char* const name : warriors) {
        const auto line = make<PeakednessFight::RankRoleInfo>();
        line->playerName = Text(name);
        // The length of the list before this line joins it serves as the rank. Credits run from
        // 300 down to 100 in steps of 40, kills from 6 to 1 and defeats from 0 to 5.
        line->nCredit = 300 - 40 * end->rankList.size();
        line->nKillPlayerCount = 6 - end->rankList.size();
        line->nBeKilledPlayerCount = end->rankList.size();
        end->rankList.add(line);
    }
    end->itemList.add(make<CommonSpace::ItemNode>());
    end->itemList[0]->nItemID = 8142;
    end->itemList[0]->nCount = 2;
    UIManager::Open("matchaccountpanel", ValueMap{{"matchType", 0}, {"msg", end}});
}

void BattlegroundSamples::matchpreviewawardpanel()
{
    enterBattle();
    UIManager::Open("matchpreviewawardpanel",
                    ValueMap{{"tipText", "积分越高，奖励越丰厚"},
                             {"awardList", tiersOf({"胜方奖励", "败方奖励", "参与奖励"})}});
}

void BattlegroundSamples::fairymagichegemonyleftpanel()
{
    enterBattle();
    const auto view = open<FairyMagicHegemonyLeftPanelData>("fairymagichegemonyleftpanel");
    const auto field = make<PeakednessFight::Msg_S2C_FieldInfo>();
    field->nMyTeamId = 1;
    field->nCreditMax = 600;
    // Red has half of the maximum and blue a quarter, so the two sides can be told apart.
    field->nRedCredit = 300;
    field->nBlueCredit = 150;
    view->InitCamp(field);
    view->InitMain(rankingOf("我的积分：120\n再得30分可获得下一档奖励\n积分越高，奖励越丰厚"));
}

void BattlegroundSamples::threeboundaryduelleftpanel()
{
    enterBattle();
    const auto view = open<ThreeBoundaryDuelLeftPanelData>("threeboundaryduelleftpanel");
    const auto field = make<GrabFlagWar::Msg_S2C_FieldInfo>();
    // Camps count from 1, as in the server's tellField, so the player is on the blue side, which
    // leads with 60 of 100.
    field->nMyTeamId = 2;
    field->nCreditMax = 100;
    field->nRedCredit = 10;
    field->nBlueCredit = 60;
    field->nYellowCredit = 35;
    view->InitCamp(field);
    view->InitMain(rankingOf("我的积分：120\n再得30分可获得下一档奖励\n积分越高，奖励越丰厚"));
}

void BattlegroundSamples::panguaccountpanel()
{
    enterBattle();
    const auto result = make<lxmk::AwardPanel>();
    for (const char* const name : warriors) {
        result->strName.add(Text(name));
        // Scores fall by 60 from 500 to 200. The rank and score set below have to agree with the
        // first line, which bears the player's name.
        result->nScore.add(500 - 60 * result->nScore.size());
    }
    result->nSelfRank = 1;
    result->nSelfScore = 500;
    result->nCountDown = 15;
    UIManager::Open("panguaccountpanel", result);
}

void BattlegroundSamples::panguleftpanel()
{
    enterBattle();
    open<PanguLeftPanelData>("panguleftpanel")
        ->InitMain(rankingOf("盘古之巅第三层\n被击败：2次\n击败：7人\n我的积分：420\n第一名：560"));
}

void BattlegroundSamples::pangupreviewawardpanel()
{
    enterBattle();
    UIManager::Open("pangupreviewawardpanel",
                    tiersOf({"第一名", "第二名", "第三名", "第四至十名", "参与奖励"}));
}

void BattlegroundSamples::immortalwarleftpanel()
{
    enterBattle();
    const auto view = open<ImmortalWarLeftPanelData>("immortalwarleftpanel");
    view->InitLeftItem();
    const auto tips = make<FuBenDisplayInfo::VecLeftTipsInfo>();
    for (int32_t key = 5; key <= 11; ++key) {
        const auto tip = make<FuBenDisplayInfo::sLeftTipsInfo>();
        tip->nKey = key;
        tip->nFlag = 1;
        // The ids cycle through three camps: key 5 gives 100000003, key 6 gives 100000001, key 7
        // gives 100000002. Key 8 has 0 in its first parameter instead, but still names a camp in
        // the third.
        tip->strParam1 = key == 8 ? Text("0") : std::to_string(100000001 + key % 3);
        tip->strParam2 = Text("9");
        tip->strParam3 = std::to_string(100000001 + key % 3);
        tip->strParam4 = Text("15");
        tips->VecInfo.add(tip);
    }
    view->Init(tips);
    view->RankClick();
}

void BattlegroundSamples::immortalwartoppanel()
{
    enterBattle();
    const auto view = open<ImmortalWarTopPanelData>("immortalwartoppanel");
    const auto score = make<FuBenDisplayInfo::TopScoreInfo>();
    score->nKill = 7;
    score->nAssisant = 3;
    score->nSum = 420;
    view->InitTopScore(score);
    const auto awards = make<FuBenDisplayInfo::TopScoreAwardInfo>();
    for (const char* const words : {"积分达到100", "积分达到300", "积分达到600"}) {
        const auto tier = make<FuBenDisplayInfo::DisAwardPanel>();
        tier->strDisLable = Text(words);
        tier->listAwardItem.add(make<FuBenDisplayInfo::DisAward>());
        // The same item as the silver in the arena's rewards.
        tier->listAwardItem[0]->nItemId = 19011;
        tier->listAwardItem[0]->nCount = 2000;
        awards->lisPanel.add(tier);
    }
    view->InitItem(awards);
    const auto pictures = make<FuBenDisplayInfo::DisPlayPicTips>();
    pictures->tabPicName = {Text("zhanling"), Text("word_swords")};
    view->AddTip(pictures);
    view->SetWaitingState(false);
    view->DownDragClick();
}
