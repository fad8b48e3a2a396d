/*
 * Runs the team's bar on the main screen and the member rows inside it. Events reach the two logic
 * classes through the listeners made in bind(). When the team changes, both the bar and its rows
 * go through their refresh() and read the member list anew from OwnTeam. A click on a row sends
 * the member to the popup and then to the bar, which puts its mark on that row. The bar also opens
 * and closes the team's window on network events and turns the server's questions into dialogs.
 */
#include "social/team/mini_team.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/tweener.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/GroupProto.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/player_widgets.h"
#include "tables/mapinfoDB.h"
#include "ui/kit/questions.h"
#include "ui/windows/bq_window_mgr.h"

using InterMsg::InterGroupMember;
using InterMsg::InterProtocol;

// clang-format off
void miniTeamData::onCreate() { pairWith("miniTeamLogic", "miniTeam_Awake"); }
void miniTeamData::BG_Click() { LogicBG_Click(nullptr); }

void MiniMemberData::onCreate() { pairWith("MiniMemberLogic", "MiniMember_Awake"); }
void MiniMemberData::miniMember_Click() { tellLogic("MiniMember_miniMember_Click"); }
// clang-format on

namespace LogicLibrary {

// The rows and the selection mark share this step, so that the mark lands on its row: place 2 puts
// the row at y -132 and the mark at 35 - 132 = -97.
static constexpr float memberRowHeight = 66;

miniTeamLogic::miniTeamLogic() : ViewLogic("miniTeam_Awake") {}

void miniTeamLogic::bind()
{
    Data->LogicBG_Click = {this, &miniTeamLogic::BG_Click};

    listen("miniTeam_Show", &miniTeamLogic::Show);
    listen("miniTeam_Hide", &miniTeamLogic::Hide);
    listen("miniTeam_Select", &miniTeamLogic::Select);
    listen("miniTeam_HideSelect", &miniTeamLogic::HideSelect);
    listen("miniTeam_BG_Click", &miniTeamLogic::BG_Click);
    listen("miniTeam_MoveLeft", &miniTeamLogic::MoveLeft);
    listen("miniTeam_MoveRight", &miniTeamLogic::MoveRight);
    listen("miniTeam_SetObjPos", &miniTeamLogic::SetObjPos);
    listen("Activity_State", &miniTeamLogic::setShown);

    // Leaving the team and receiving the member list are among these changes and are listened to
    // again below, so such an event leads to refresh() and to a second handler.
    for (const int32_t change : OwnTeam::changes)
        listen(change, &miniTeamLogic::refresh);
    listen(InterProtocol::cNotifyCharacterLoad, &miniTeamLogic::refresh);
    listen(InterProtocol::S_C_Get_Group_Member_List, &miniTeamLogic::joined);
    listen(InterProtocol::S_C_Leave_Group, &miniTeamLogic::closeWindows);
    listen(InterProtocol::cNotifyMapLeave, &miniTeamLogic::closeWindows);
    listen(InterProtocol::S_C_Group_Leader_Follow, &miniTeamLogic::askToFollow);
    listen(46, 1, &miniTeamLogic::askForServer);

    listen(LocalMsgType::ResetGameData, &miniTeamLogic::sessionEnded);
}

// Keeps the given place in curObjV3, which MoveLeft() and MoveRight() go by later. Without a place
// the bar goes to a default Vec3.
void miniTeamLogic::Show(std::optional<Vec3> home)
{
    setShown(true);
    curObjV3 = home.value_or(Vec3());
    Data->mObj->setLocalPosition(curObjV3);
    refresh();
}

// Drops the selection too, so that a later Show() brings the bar back without a mark.
void miniTeamLogic::Hide()
{
    HideSelect();
    setShown(false);
}

// Moves the bar but leaves curObjV3 alone, so the next MoveLeft() or MoveRight() still goes by the
// place from Show(). Without a place the bar stays where it is.
void miniTeamLogic::SetObjPos(std::optional<Vec3> place)
{
    if (place)
        Data->mObj->setLocalPosition(*place);
}

void miniTeamLogic::MoveLeft()
{
    // The slide starts from the home place even if SetObjPos() or an unfinished slide has left the
    // bar elsewhere.
    Data->mObj->setLocalPosition(curObjV3);
    slideTo({-1000, curObjV3.y, 0});
}

void miniTeamLogic::MoveRight()
{
    slideTo(curObjV3);
}

// Marks the row of a member, or clears the mark on null. The member is kept in selectMember so
// that refresh() can place the mark again.
void miniTeamLogic::Select(const OwnTeam::Member& member)
{
    selectMember = member;
    Data->Select->setActive(bool(member));
    if (!member)
        return;
    // Somebody who is no longer in the team has place -1, which becomes the first row. Place 1
    // gives y 35 - 66 = -31.
    const int32_t place = std::max(OwnTeam::placeOf(member->rollid), 0);
    Data->Select->setLocalPosition({156, 35 - memberRowHeight * float(place), 0});
}

void miniTeamLogic::HideSelect()
{
    Select(nullptr);
}

// Opens the team's window for a player without a team. Nothing opens on a map whose _special
// contains "cannotgroup", nor on one without a record in the table.
void miniTeamLogic::BG_Click()
{
    if (!OwnTeam::members().empty())
        return;
    const Ref<mapinfoDB> map = JsonDB::Get_mapinfoDB(Global::mInterClient->mMap->mMap_ID);
    if (map && map->_special.find("cannotgroup") == Text::npos)
        InterGroupMember::OpenTeam();
}

void miniTeamLogic::refresh()
{
    const bool isAlone = OwnTeam::members().empty();
    Data->TipLabel->setText(Global::GetTip("m_T_L_11040"));
    Data->TipLabel->node()->setActive(isAlone);
    Data->bgObj->setActive(isAlone);
    // Selecting the same member again isn't idle: his place may have changed, and the mark has to
    // follow. Without a team the selection is cleared.
    Select(isAlone ? nullptr : selectMember);
}

void miniTeamLogic::setShown(bool isShown)
{
    Data->mObj->setActive(isShown);
}

// Only a visible bar is animated. A hidden one is put at its place at once, so it is already there
// when it is shown.
void miniTeamLogic::slideTo(Vec3 place)
{
    if (Data->mObj->active())
        PositionTween::begin(Data->mObj, 0.2f, place);
    else
        Data->mObj->setLocalPosition(place);
}

// When the player has joined a team, its page takes the place of the list of teams.
void miniTeamLogic::joined()
{
    // The member list also arrives while the list of teams is closed, and then no window may pop
    // up.
    if (!BqWindowMgr::Instance ||
        !BqWindowMgr::Instance->isOpen(std::to_string(FunctionId::findTeam)))
        return;
    InterGroupMember::CloseTeam();
    InterGroupMember::OpenTeam();
}

void miniTeamLogic::closeWindows()
{
    InterGroupMember::CloseTeam();
}

void miniTeamLogic::sessionEnded()
{
    Global::uiMsgReceive->mAutoGroupTypeID = 0;  // otherwise CloseTeam would open the window again
    closeWindows();
    // Hiding the popup makes it forget its member, and its Hide() clears the mark on the bar in
    // turn.
    MsgDispatch::SendMsg("TeamMemberOperate_Hide", {}, true);
}

void miniTeamLogic::askToFollow()
{
    Text leader;
    for (const OwnTeam::Member& member : OwnTeam::members())
        if (member->type == OwnTeam::leader && leader.empty())
            leader = StringHelper::GetShortName(member->name);

    // The client is looked up when the player answers, not when he is asked, since the connection
    // may be gone by then. If no member has the leader's type, the question begins without a name.
    const Ref<TipParam> question = ask(leader + Global::GetTip("m_T_L_11041"), [] {
        if (Global::mInterClient)
            Global::mInterClient->GroupReqFollow();
    });
    question->Width = 468;
    question->Height = 330;
}

void miniTeamLogic::askForServer(const Ref<GroupProto::ReqTeamTip>& prompt)
{
    // Makes a callback for one button. It holds its own copy of the answer, because the button is
    // pressed after this method has returned.
    const auto answerWith = [](const Text& answer) -> Callback<> {
        return [answer] {
            if (Global::mInterClient)
                Global::SendLuaMsg("chatgroup", 101, answer);
        };
    };
    // The right button's answer is passed first and the left button's second; swapping them would
    // send the server the opposite reply.
    const Ref<TipParam> question =
        ask(prompt->text, answerWith(prompt->rbtevent), answerWith(prompt->lbtevent));
    question->LButtonFont = Text(prompt->lbtfont);
    question->RButtonFont = Text(prompt->rbtfont);
    question->Width = 468;
    question->Height = 390;
}

MiniMemberLogic::MiniMemberLogic() : ViewLogic("MiniMember_Awake") {}

void MiniMemberLogic::bind()
{
    listenToView("MiniMember_miniMember_Click", &MiniMemberLogic::miniMember_Click);
    for (const int32_t change : OwnTeam::changes)
        listen(change, &MiniMemberLogic::refresh);
    listen(InterProtocol::cNotifyCharacterLoad, &MiniMemberLogic::refresh);
    listen(InterProtocol::S_C_ChangeName, &MiniMemberLogic::S_C_ChangeName);
    // Fills the row at once from the present list, without waiting for the next change of the
    // team.
    refresh();
}

void MiniMemberLogic::miniMember_Click()
{
    // Type 0 makes the popup stand beside the bar. It then takes its height from the mIndex of
    // this row, which is why the row is sent along.
    constexpr int32_t fromBar = 0;
    if (!selfMember)
        return;
    MsgDispatch::SendMsg(
        "TeamMemberOperate_Show",
        ValueMap{{"type", fromBar}, {"info", selfMember}, {"miniMemberData", Data}});
    // The mark stays until the popup's Hide() sends miniTeam_HideSelect.
    MsgDispatch::SendMsg("miniTeam_Select", selfMember);
}

// Reacts only in the player's own row, and only if the renamed object is his character. The new
// name comes from the map's record of that object and goes into this row's copy of the member, so
// no new member list is needed.
void MiniMemberLogic::S_C_ChangeName(uint32_t object)
{
    const InterClient& client = *Global::mInterClient;
    if (!selfMember || !OwnTeam::isSelf(selfMember) || object != client.mMainCharacter->mID)
        return;
    if (const Ref<InterMsg::InterGhost> hero = client.mMap->mGhosts.get(object)) {
        selfMember->name = hero->mName;
        draw();
    }
}

void MiniMemberLogic::GetCampNumber(int32_t page)
{
    Global::mInterClient->GetCampPage(page);
}

// Takes a new copy of the member at mIndex. A place beyond the end of the team gives null, which
// hides the row and makes the click and rename handlers do nothing.
void MiniMemberLogic::refresh()
{
    selfMember = OwnTeam::at(Data->mIndex);
    Data->mObj->setActive(bool(selfMember));
    if (!selfMember)
        return;
    Data->node()->setLocalPosition({0, -memberRowHeight * float(Data->mIndex), 0});
    draw();
}

// Needs selfMember to be set; both callers check that first.
void MiniMemberLogic::draw()
{
    const InterGroupMember& member = *selfMember;
    Data->NameLabel->setText((OwnTeam::isSelf(selfMember) ? "[FFCC00]" : "[FFFFFF]") +
                             StringHelper::GetShortName(member.name) + "[-]");
    // A maxHp of 0 gives an empty bar instead of a division by zero. The clamp keeps 1200 of 1000
    // at a full bar, while the label still shows both numbers as they are.
    Data->HPBar->setFillAmount(
        member.maxHp == 0 ? 0 : std::clamp(float(member.curHp) / float(member.maxHp), 0.f, 1.f));
    Data->HPLabel->setText(std::to_string(member.curHp) + "/" + std::to_string(member.maxHp));
    Data->LevelLabel->setText(Global::GetTotalLevelString(member.level, true));
    Data->PowerLabel->setText(Global::GetTip("R_power1") + std::to_string(member.compat));
    showPortrait(Data->mPhoto, Data->mPhotoBg,
                 {member.headIconID, member.frameID, member.sex, member.job});
    Data->flagTip->setActive(member.type == OwnTeam::leader);

    // One mark serves two states. The second text is also set for members who are near and online,
    // but then the mark is hidden.
    Data->stateTip->setActive(member.status == OwnTeam::far || member.status == OwnTeam::offline);
    Data->stateTip_lbl->setText(member.status == OwnTeam::far ? Global::GetTip("M_M_L_11039")
                                                              : Global::GetTip("S_DH_6"));
}

}
