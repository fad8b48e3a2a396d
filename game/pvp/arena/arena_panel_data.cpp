/*
 * Runs the arena's page: clicks send numbered requests, and the take methods store the replies and
 * redraw. main stays null until the first main reply, so whatever depends on it checks first. The
 * same grid shows either the targets or the ranking, and the visibility of BackMainButton tells
 * which. A challenge goes straight to the server, through the question about using all at once, or
 * through a purchase that remembers the wanted opponent until its reply. Two answer slots keep a
 * fight or a purchase from being requested twice at a time.
 */
#include "pvp/arena/arena_panel_data.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "guides/guide_to.h"
#include "messages/Arena.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "pvp/arena/arena_challenge_item_data.h"
#include "pvp/arena/arena_reports.h"
#include "pvp/arena/arena_rewards.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/player_widgets.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"
#include "world/map/current_map.h"

static constexpr int32_t arenaWindow = 39;

static void requestArena(int32_t id)
{
    Global::mInterClient->LuaMsg("arena", id, "");
}

void ArenaPanelData::onCreate()
{
    listen(arenaWindow, 1, &ArenaPanelData::takeMain);
    listen(arenaWindow, 2, &ArenaPanelData::takeTargets);
    listen(arenaWindow, 3, &ArenaPanelData::takeRanking);
    listen(arenaWindow, 4, &ArenaPanelData::takeReports);
    listen(arenaWindow, 6, &ArenaPanelData::takeRewards);
    listen(arenaWindow, 5, &ArenaPanelData::takePurchase);
    listen(arenaWindow, 7, &ArenaPanelData::takeRedPoints);
    listen(InterMsg::InterProtocol::cNotifyAttributeChange, &ArenaPanelData::showPower);
    ChangeButtonDesc->setText(Global::GetTip("A_P_L_10549"));
}

void ArenaPanelData::Init(const Value&)
{
    // If an earlier reply is at hand, the page is filled from it at once, while the request brings
    // fresh data.
    if (main)
        showMain();
    requestEachDay(this, [] { requestArena(100); });
}

// This reply also comes when a day begins, or when somebody has beaten the player. He then stays at
// the ranking that he is reading. Only if his fight can't take place does it lead him back.
void ArenaPanelData::takeMain(const Ref<Arena::Msg_S_C_Arena_Answer_Main>& answer)
{
    // Both parts must be read now: answered() ends the wait, and showMain() hides the button.
    const bool staysAtRanking = BackMainButton->active() && !fighting.isAwaited();
    fighting.answered();
    main = answer;
    targets = answer->playerList;
    showMain();
    // showMain() has just put the targets into the grid, so the ranking has to be drawn over them.
    if (staysAtRanking)
        showPlayers(ranking, true);
}

void ArenaPanelData::takeTargets(const Ref<Arena::Msg_S_C_Arena_Answer_Change_Target>& answer)
{
    // The targets are kept even while the ranking is on show, and appear when showMain() next
    // draws them.
    targets = answer->playerList;
    if (!BackMainButton->active())
        showPlayers(targets, false);
}

void ArenaPanelData::takeRanking(const Ref<Arena::Msg_S_C_Arena_Answer_Rank>& answer)
{
    ranking = answer->rankList;
    showPlayers(ranking, true);
}

void ArenaPanelData::takeReports(const Ref<Arena::Msg_S_C_Arena_Answer_History>& history)
{
    // Reports and rewards close each other, so that the two don't lie on top of one another.
    rewards->RewardCloseClick();
    reports->OpenWarReportPanel(history);
}

void ArenaPanelData::takeRewards(const Ref<Arena::Msg_S_C_Arena_Update_Award_Info>& info)
{
    reports->WarReportCloseClick();
    rewards->OpenRewardPanel(info);
}

void ArenaPanelData::takeRedPoints(const Ref<Arena::Msg_S_C_Arena_Update_RedPoint_Info>& points)
{
    WarReportRed->setActive(points->bHisPoint);
    GetRewardRed->setActive(points->bAwardPoint);
}

// Needs main, which the callers make sure of. It always ends at the targets, and so also leads
// back from the ranking.
void ArenaPanelData::showMain()
{
    const InterMsg::InterCharacter& hero = *world::self();
    showPortrait(Icon, HeadKuang,
                 {hero.GetHeadIcon(), hero.GetFashionIconBg(), hero.mGender, hero.mJob});
    MyRankLable->setText(std::to_string(main->nCurRank));
    showPower();
    showPlayers(targets, false);
}

void ArenaPanelData::showChallengesLeft()
{
    const int32_t left = challengesLeft();
    // With none left another text is chosen, and before the first main reply the label is blank.
    ChallengeTimes->setText(
        main ? Global::GetTip(left < 1 ? "A_P_L_10548" : "A_P_L_10547", left, main->nMaxCount)
             : "");
    for (const auto& card : shownRows<ArenaChallengeItemData>(targets_grid))
        card->RedPoint->setActive(left > 0);
}

void ArenaPanelData::showPower()
{
    const int64_t power = world::self()->mAllce;
    // This runs at every change of the hero's attributes, so the display is made once and then
    // only gets a new number.
    if (!mPubPowerData)
        mPubPowerData = InterfaceRoot::current()->AddPubPower(power_tf, power);
    mPubPowerData->SetPower(power, false);
}

// The player with the highest rank stands in the middle, larger than the others.
void ArenaPanelData::showPlayers(const List<Player>& players, bool isRanking)
{
    for (const Ref<Node>& button :
         {Boss3Button, WarReportButton, ExchangeButton, GetRewardButton, ChangeButton})
        button->setActive(!isRanking);
    BackMainButton->setActive(isRanking);

    // Works on a copy, since sorting and swapping would otherwise disturb the kept targets or
    // ranking.
    const List<Player> places = players.clone();
    places.sort([](const Player& a, const Player& b) { return a->nRank < b->nRank; });
    // Sorted ranks 5, 8, 12 become 8, 5, 12, so the best stands at index 1. A single player gives
    // min(0, 1) = 0 and stays where he is, still at full size. An empty list gives -1, and nothing
    // is swapped.
    const int32_t middle = std::min(places.size() - 1, 1);
    if (middle == 1)
        std::swap(places[0], places[1]);
    showRows(targets_grid, ChallengeTargetBlueprint, places,
             [&](ArenaChallengeItemData& card, const Player& player, int32_t place) {
                 card.UpdateInfo(player);
                 card.node()->setName(std::to_string(place));
                 const float size = place == middle ? 1 : 0.9f;
                 card.node()->setLocalScale({size, size, size});
                 // The ranking can contain the hero himself, who must not be able to challenge
                 // himself.
                 const bool isHero = int64_t(player->ullRoleID) == world::self()->roleID;
                 card.ChallengeButton->setActive(!isHero);
                 // Set at each fill, so that the button challenges the player now on the card. The
                 // player is captured by value, as the list is local.
                 card.ChallengeButton->events().click = {this,
                                                         [this, player] { challenge(player); }};
             });
    // This comes after the rows, because it also sets the red point on each card shown.
    showChallengesLeft();
    guideToTheLast();
}

void ArenaPanelData::guideToTheLast()
{
    if (!isLedHere({}, GuideIdentify::GuidePanelArena))
        return;
    const auto cards = shownRows<ArenaChallengeItemData>(targets_grid);
    // With three or more players the last card holds the largest rank number, since the swap
    // touches only the first two.
    const Ref<ArenaChallengeItemData> last = cards.empty() ? nullptr : cards.back();
    guideTo(GuideIdentify::GuideArenaInItemChallenge, last ? last->ChallengeButton : nullptr,
            {this, [this, last] { challenge(last->player); }}, After::Pause);
}

void ArenaPanelData::ChangeButtonClick()
{
    constexpr int32_t secondsBetween = 6;
    // While the count runs, the button is grey and further clicks send nothing.
    if (changing.running())
        return;
    requestArena(101);
    Global::SetGreyRecursively(ChangeButton, true);
    changing.start(secondsBetween,
                   {this,
                    [this](int32_t left) {
                        // The text shows one less than the time left, so 6 reads as 5 and 1 as 0.
                        // At zero the callback below restores the usual text.
                        if (left > 0)
                            ChangeButtonDesc->setText(std::to_string(left - 1) +
                                                      Global::GetTip("P_S_10285"));
                    }},
                   {this, [this] {
                        ChangeButtonDesc->setText(Global::GetTip("A_P_L_10549"));
                        Global::SetGreyRecursively(ChangeButton, false);
                    }});
}

void ArenaPanelData::Boss3ButtonClick()
{
    // The ranking is requested while none is kept; later clicks show the kept one without asking
    // the server.
    if (ranking.empty())
        requestArena(103);
    else
        showPlayers(ranking, true);
}

void ArenaPanelData::MyRankButtonClick()
{
    if (main)
        showMain();
}

void ArenaPanelData::WarReportButtonClick()
{
    requestArena(104);
}

void ArenaPanelData::GetRewardButtonClick()
{
    requestEachDay(rewards, [] { requestArena(106); });
}

void ArenaPanelData::ExchangeButtonClick()
{
    constexpr int32_t arenaShop = 1101;
    SystemOpenUtil::OpenPanel(arenaShop);
}

void ArenaPanelData::HelpButtonClick()
{
    constexpr int32_t ofTheArena = 47;
    Global::ShowHelp(ofTheArena);
}

int32_t ArenaPanelData::challengesLeft() const
{
    // nCurCount counts the challenges already used: with 10 allowed and 7 used, 3 are left.
    // Without main the answer is 0.
    return main ? main->nMaxCount - main->nCurCount : 0;
}

void ArenaPanelData::challenge(const Player& player)
{
    if (!main)
        return;
    if (fighting.isAwaited()) {
        fighting.ask();  // tells the player to wait
        return;
    }
    if (challengesLeft() > 0)
        return offerChallenge(player);
    // Worked out from the current count each time it is called: once challenges are left again,
    // there is nothing to buy and the result is empty.
    const auto question = [this]() -> std::optional<Question> {
        if (challengesLeft() > 0)
            return {};
        return Question{Global::GetTip("TIP_ARENA_BUY_TIMES", 0), {}};
    };
    askWhile(nullptr, showBuyConfirm, question, {this, [this, player] {
                                                     // While one purchase awaits its reply, another isn't
                                                     // sent, and the opponent remembered for the first
                                                     // isn't replaced.
                                                     if (!buying.ask())
                                                         return;
                                                     wanted = player;
                                                     requestArena(105);
                                                 }});
}

void ArenaPanelData::takePurchase(const Ref<Arena::Msg_S_C_Arena_Answer_Enter_Count>& answer)
{
    // The wait ends before the test of main, so an early return can't block the next purchase.
    buying.answered();
    if (!main)
        return;
    main->nCurCount = answer->nCurCount;
    showChallengesLeft();
    // The opponent is taken out as he is challenged, so a further reply doesn't start a second
    // fight. A purchase leads to a single challenge, without the question about using all.
    if (wanted)
        SendChallengeMsg(std::exchange(wanted, nullptr), 1);
}

// Challenges an opponent. From a certain level on, the player may use up all his challenges at
// once, and is asked about it. If he ticks the box, he isn't asked again, whatever he answers.
void ArenaPanelData::offerChallenge(const Player& player)
{
    constexpr int32_t heightWithBox = 360;
    const Text level = Global::GetGlobalConfig("ARENA_CHALLENGE_ALL_LEVEL");
    const int32_t left = challengesLeft();
    // Without a configured level the question is never asked. It also makes no sense with fewer
    // than two challenges left, so these cases send one challenge directly.
    if (level.empty() || world::self()->mLevel < BQUtil::ParseInt(level) || left < 2 ||
        !showChallengeAllConfirm)
        return SendChallengeMsg(player, 1);
    // The first callback uses one challenge, the second as many as were left when the question was
    // put.
    const auto question = ask(Global::GetTip("TIP_ARENA_USE_ALL_TIMES_CONFIRM"),
                              {this, [this, player] { SendChallengeMsg(player, 1); }},
                              {this, [this, player, left] { SendChallengeMsg(player, left); }});
    question->Height = heightWithBox;
    question->GouFont = Global::GetTip("TIP_CJZP_TIP_4");
    // The lambda captures nothing, so the flag isn't tied to this panel and still holds when the
    // panel is made anew.
    question->GCallBack = [](bool isTicked) { showChallengeAllConfirm = !isTicked; };
    question->LButtonFont = Global::GetTip("A_P_L_10545");
    question->RButtonFont = Global::GetTip("A_P_L_10546");
}

void ArenaPanelData::SendChallengeMsg(const Player& player, int32_t times)
{
    // All ways to a fight end here, so this one test stops a second request while the first is
    // awaited. takeMain() ends that wait.
    if (!fighting.ask())
        return;
    const auto request = make<Arena::Msg_C_S_Arena_Notify_Fight>();
    // The id goes as text and unsigned, so a very large one doesn't turn negative.
    request->strTargetRoleID = std::to_string(uint64_t(player->ullRoleID));
    request->nTargetRank = player->nRank;
    request->nFightTimes = times;
    Global::SendLuaMsg("arena", 102, request);
}
