/*
 * Keeps the state of a sign-up apart from the page, so that it goes on while the page is closed.
 * Requests go out as Lua messages; the answers come in through the two subclasses, which hand
 * their own message types to takeStatus and takePlayers. These bring state and countdowns up to
 * date first and then send the event by which the page redraws itself. battle() supplies the names
 * and numbers in which the two battles differ.
 */
#include "pvp/battlegrounds/sign_up_logic.h"

#include "core/global.h"
#include "messages/GrabFlagWar.h"
#include "messages/PeakednessFight.h"
#include "settings/functions/system_open_util.h"

namespace LogicLibrary {

// One template serves both battles, because their messages name these fields alike. The portrait
// is filled by position: icon, background, gender, job.
template<class Match>
static std::vector<SignUpLogic::Player> playersOf(const Match& match)
{
    std::vector<SignUpLogic::Player> players;
    for (const auto& player : match.lstSignUpPlayerInfo)
        players.push_back(
            {player->strName,
             {player->nHeadIcon, player->nHeadBackground, player->gender, player->nJob}});
    return players;
}

void SignUpLogic::signUp()
{
    // The state is tested first, so that ask() isn't called outside Idle. The state itself changes
    // only when a status arrives.
    if (state == Idle && signingUp.ask())
        Global::SendLuaMsg(battle().system, 101);
}

void SignUpLogic::cancel()
{
    if (state != Matching)
        return;
    Global::SendLuaMsg(battle().system, 102);
    // This doesn't wait for the server, and no event is sent; the page redraws itself once its
    // question has closed.
    state = Idle;
    matching.stop();
}

void SignUpLogic::inviteOthers()
{
    if (inviting.ask())
        Global::SendLuaMsg(battle().system, 106);
}

void SignUpLogic::Dipsose()
{
    matching.stop();
    entering.stop();
}

void SignUpLogic::takeStatus(int32_t status, const Value& message)
{
    enum { Searching = 1, Over = -1 };
    constexpr int32_t secondsToMatch = 30;
    // This precedes the filter, so even a status that is otherwise ignored counts as the answer.
    signingUp.answered();
    if (status != Searching && status != Over)
        return;
    // The old state is still needed here: a player who is Idle and doesn't have the page open gets
    // no alert.
    if (status == Over && (isPageShown || state != Idle))
        Global::Alert("TIP_MATCH_OVER", true);
    // Both countdowns stop, for otherwise an Over that comes after a match would still let
    // entering take the player to the battle.
    Dipsose();
    state = status == Searching ? Matching : Idle;
    // The callback is empty: when the 30 seconds run out, the state stays Matching. The page reads
    // the time left from this countdown.
    if (state == Matching)
        matching.start(secondsToMatch, Callback<int32_t>());
    MsgDispatch::SendMsg(battle().changed, message);
}

// The page shows the player whom he will meet, before he is taken to the battle. If he has closed
// the page, it opens again.
void SignUpLogic::takePlayers(std::vector<Player> found, const Value& message)
{
    constexpr int32_t secondsToEnter = 6;
    // State, players and countdown are set before the event goes out, since the page reads all
    // three while handling it.
    state = Matched;
    players = std::move(found);
    matching.stop();
    entering.start(secondsToEnter, Callback<int32_t>(), {this, &SignUpLogic::enter});
    MsgDispatch::SendMsg(battle().players, message);
    if (!isPageShown)
        SystemOpenUtil::OpenPanel(battle().function);
}

void SignUpLogic::enter()
{
    state = Idle;
    SystemOpenUtil::EnterActivity(battle().function);
}

const SignUpLogic::Battle& DianFengPanelLogic::battle() const
{
    static const Battle peakFight{"peakedness_fight", 1020, "DianFengPanelData_UpdateSignUpStatus",
                                  "DianFengPanelData_UpdateSignUpPlayerInfo"};
    return peakFight;
}

void DianFengPanelLogic::UpdateSignUpPlayerInfo(
    const Ref<PeakednessFight::Msg_S2C_GetSignUpPlayerInfo>& match)
{
    takePlayers(playersOf(*match), match);
}

void DianFengPanelLogic::UpdateSignUpStatus(
    const Ref<PeakednessFight::Msg_S2C_SignUpStatus>& status)
{
    takeStatus(status->nStatus, status);
}

// This and the next two methods pass their message on and leave the state of the sign-up alone.
void DianFengPanelLogic::UpdateFieldInfo(const Ref<PeakednessFight::Msg_S2C_FieldInfo>& field)
{
    MsgDispatch::SendMsg("DianFengPanelData_UpdateFieldInfo", field);
}

void DianFengPanelLogic::UpdateTeamInfo(const Ref<PeakednessFight::Msg_S2C_UpdateTeamInfo>& teams)
{
    MsgDispatch::SendMsg("DianFengPanelData_UpdateTeamInfo", teams);
}

void DianFengPanelLogic::UpdateEndInfo(const Ref<PeakednessFight::Msg_S2C_EndInfo>& result)
{
    MsgDispatch::SendMsg("DianFengPanelData_UpdateEndInfo", result);
}

void DianFengPanelLogic::UpdateSignUpPercent(const Ref<PeakednessFight::Msg_S2C_SiginUpPercent>&) {}

const SignUpLogic::Battle& DuoQiPanelLogic::battle() const
{
    static const Battle flagWar{"grab_flag_war", 1019, "DuoQiPanelData_UpdateSignUpStatus",
                                "DuoQiPanelData_UpdateSignUpPlayerInfo"};
    return flagWar;
}

void DuoQiPanelLogic::UpdateSignUpPlayerInfo(
    const Ref<GrabFlagWar::Msg_S2C_GetSignUpPlayerInfo>& match)
{
    takePlayers(playersOf(*match), match);
}

void DuoQiPanelLogic::UpdateSignUpStatus(const Ref<GrabFlagWar::Msg_S2C_SignUpStatus>& status)
{
    takeStatus(status->nStatus, status);
}

void DuoQiPanelLogic::UpdateFieldInfo(const Ref<GrabFlagWar::Msg_S2C_FieldInfo>& field)
{
    MsgDispatch::SendMsg("DuoQiPanelData_UpdateFieldInfo", field);
}

void DuoQiPanelLogic::UpdateTeamInfo(const Ref<GrabFlagWar::Msg_S2C_UpdateTeamInfo>& teams)
{
    MsgDispatch::SendMsg("DuoQiPanelData_UpdateTeamInfo", teams);
}

void DuoQiPanelLogic::UpdateEndInfo(const Ref<GrabFlagWar::Msg_S2C_EndInfo>& result)
{
    MsgDispatch::SendMsg("DuoQiPanelData_UpdateEndInfo", result);
}

void DuoQiPanelLogic::UpdateSignUpPercent(const Ref<GrabFlagWar::Msg_S2C_SiginUpPercent>&) {}

}
