/*
 * Shows the state that a SignUpLogic keeps, and turns taps into calls on it. The battle's two
 * events, onEnable and the end of the question about stopping lead to showState, which draws the
 * page anew from the logic; only an event that finds the logic Idle closes the panels instead. The
 * subclasses supply the logic and the rules, which they read from their own tables.
 */
#include "pvp/battlegrounds/sign_up_page.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/animation/tween.h"
#include "items/cells/item_cells.h"
#include "net/inter_client.h"
#include "protocol/records/social.h"
#include "pvp/battlegrounds/script_rows.h"
#include "pvp/battlegrounds/sign_up_logic.h"
#include "pvp/match/event_rules.h"
#include "social/team/own_team.h"
#include "tables/grab_flag_war_configDB.h"
#include "tables/grab_flag_war_rank_awardDB.h"
#include "tables/peakedness_fight_configDB.h"
#include "tables/peakedness_fight_rank_awardDB.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::SignUpLogic;

void MatchPlayerItemData::Init(const Text& iconName, const Text& iconBgName, const Text& playerName,
                               bool isRight, const Text& jobStr)
{
    playerIcon_spr->setSpriteName(iconName);
    playerIconBg_spr->setSpriteName(iconBgName);
    playerName_lbl->setText(StringHelper::GetShortName(playerName));
    job_lbl->setText(jobStr);
    // A card at the left keeps the outline colour it has.
    if (isRight)
        for (const Ref<Label>& line : {playerName_lbl, job_lbl})
            line->setEffectColor(Color::fromBytes(6, 38, 68));
}

void SignUpPage::onCreate()
{
    listen(logic()->battle().changed, &SignUpPage::UpdateSignUpStatus);
    listen(logic()->battle().players, &SignUpPage::UpdateSignUpPlayerInfo);
    const Rules rules = this->rules();
    showRewards(ItemParent, Global::ParseAwardMsg(rules.awards));
    showOpeningTime(time_lbl, rules.activity);
}

void SignUpPage::onStart()
{
    search.show("rvmq_effect_match", matchEffect_spr);
}

// The player may have signed up before, and looked at other pages meanwhile.
void SignUpPage::onEnable()
{
    // The logic reads this flag to decide whether to alert the player and whether to open the page
    // for him.
    logic()->isPageShown = true;
    showState();
}

void SignUpPage::onDisable()
{
    logic()->isPageShown = false;
}

void SignUpPage::Match_Click()
{
    // With a team, the tap only offers to disband it; saying yes doesn't sign the player up, so he
    // has to tap again.
    if (InterMsg::InterGroupMember::hasTeam())
        ask(OwnTeam::questionAboutIt(Global::GetTip("TIP_MATCHING_QUIT_TEAM")),
            [] { Global::mInterClient->GroupDisband(); });
    else
        logic()->signUp();
}

void SignUpPage::UpdateSignUpStatus()
{
    if (logic()->state == SignUpLogic::Idle)
        return UIManager::CloseAll();
    showState();
}

void SignUpPage::UpdateSignUpPlayerInfo()
{
    showState();
}

// Shows how far the sign-up has come. The question whether to stop the search takes the place of
// the search's panel, but the search goes on.
void SignUpPage::showState(bool isAsking)
{
    SignUpLogic& match = *logic();
    const bool isMatched = match.state == SignUpLogic::Matched;
    mDownPanel->setActive(!isMatched);
    mEnterPanel->setActive(isMatched);
    matchEffect_spr->node()->setActive(!isMatched);
    // Grey is only the look. Without a team, a tap during the search does nothing because signUp()
    // tests the state itself.
    Global::SetGreyRecursively(match_btn, match.state == SignUpLogic::Matching);
    mMatchingPanel->setActive(match.state == SignUpLogic::Matching && !isAsking);
    if (isMatched) {
        showPlayers();
        // The time comes from the logic, so a page opened again 10 seconds into the search goes on
        // from about 20, not 30. The label for entering shows one second less than is left, 5 for
        // 6, and max keeps it from falling to -1.
        countdown.start(match.entering.left(),
                        {this, [this](int32_t left) {
                             mEnterText->setText(Global::GetTip("TIP_ENTER_MATCH_COUNTDOWN",
                                                                std::max(left - 1, 0)));
                         }});
    } else if (match.state == SignUpLogic::Matching)
        countdown.start(match.matching.left(),
                        {this, [this](int32_t left) {
                             mMacth->setText(Global::GetTip("TIP_MATCHING_COUNTDOWN", left));
                         }});
}

// Deals out the players, one to each column in turn.
void SignUpPage::showPlayers()
{
    const std::vector<SignUpLogic::Player>& players = logic()->players;
    // With 3 columns and 6 players, column 0 gets players 0 and 3, column 1 gets 1 and 4, and
    // column 2 gets 2 and 5. With fewer players than columns, the last columns get empty lists.
    for (int32_t column = 0; column < columns.size(); ++column) {
        List<SignUpLogic::Player> dealt;
        for (size_t i = size_t(column); i < players.size(); i += size_t(columns.size()))
            dealt.add(players[i]);
        // Of two columns only the second counts as right; of three or more all do, the first
        // included.
        const bool isRight = columns.size() > 2 || column > 0;
        showRows(columns[column], matchPlayerItem_pref, dealt,
                 [&](MatchPlayerItemData& card, const SignUpLogic::Player& player) {
                     const auto& [icon, frame, sex, job] = player.portrait;
                     card.Init(Global::GetPlayerHeadIconName(icon, sex, job),
                               Global::GetPlayerHeadIconBgName(frame), player.name, isRight,
                               Global::GetJobString(job));
                 });
    }
}

void SignUpPage::QuitMatching()
{
    asking.start(
        giveWayTo(ask(Global::GetTip("TIP_STOP_MATCHING"), {this, [this] { logic()->cancel(); }})));
}

// Hides the panel of the search as long as the question is open. Another question may take its
// place without a tap on any button, so this watches the dialog itself.
Routine SignUpPage::giveWayTo(Ref<TipParam> question)
{
    showState(true);
    do
        co_await nextFrame();
    while (CommTipData::current() == question);
    // This draws whatever state the logic has by now: Idle after a yes, Matching if the search
    // goes on, or Matched if players were found meanwhile.
    showState();
}

void SignUpPage::DespPanel()
{
    Global::ShowHelp(rules().help);
}

void SignUpPage::Call_Click()
{
    logic()->inviteOthers();
}

void SignUpPage::RankAwardClick()
{
    const List<RankAward> awards;
    for (const auto& [rank, award] : rules().ranks)
        awards.add({std::to_string(rank), award});
    openRankAwards(awards);
}

Ref<SignUpLogic> DianFengPanelData::logic() const
{
    return ModelManager::Get<LogicLibrary::DianFengPanelLogic>();
}

SignUpPage::Rules DianFengPanelData::rules() const
{
    // Without row 1 in the table, the id of the awards is 0. The ranks are gathered anew at each
    // call.
    const auto settings = JsonDB::Get_peakedness_fight_configDB(1);
    Rules rules{.awards = settings ? settings->_awards_front : 0, .activity = 8, .help = 57};
    for (const auto& row : JsonDB::peakedness_fight_rank_awardDBDict.values())
        rules.ranks.push_back({row->_rank, row->_awards_front});
    return rules;
}

Routine DianFengPanelData::Animation()
{
    constexpr float stepX = -34, stepY = -94, duration = 0.2f, pause = 0.1f;
    for (int32_t i = 0; i < RoleItemList.size(); ++i) {
        const auto line = float(i / 2);
        Tweens::moveLocal(RoleItemList[i]->node(), {stepX * line, stepY * line, 0}, duration)
            ->ease(Ease::Linear);
        co_await seconds(pause);
    }
}

Ref<SignUpLogic> DuoQiPanelData::logic() const
{
    return ModelManager::Get<LogicLibrary::DuoQiPanelLogic>();
}

SignUpPage::Rules DuoQiPanelData::rules() const
{
    // Built like the rules of the other page, but from this battle's tables and with its own
    // activity and help numbers.
    const auto settings = JsonDB::Get_grab_flag_war_configDB(1);
    Rules rules{.awards = settings ? settings->_awards_front : 0, .activity = 9, .help = 56};
    for (const auto& row : JsonDB::grab_flag_war_rank_awardDBDict.values())
        rules.ranks.push_back({row->_rank, row->_awards_front});
    return rules;
}
