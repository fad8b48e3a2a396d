/*
 * Runs the popup of actions on a team member. Show() stores the member and where the request came
 * from; ShowKuang() then captions the buttons, hides the spare ones, fits the background and
 * places the popup. A button is known only by its caption: a click compares the displayed text
 * with the texts of memberActions and runs the match. While a member is selected, a change of the
 * team replaces him with a fresh copy and lays the popup out again, and Hide() forgets him.
 */
#include "social/team/team_member_operate.h"

#include "core/global.h"
#include "engine/widgets/panel.h"
#include "net/inter_client.h"
#include "social/friends/contacts.h"
#include "social/player_card/person.h"
#include "social/team/mini_team.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterGroupMember;

void TeamMemberOperateData::onCreate()
{
    pairWith("TeamMemberOperateLogic", "TeamMemberOperate_Awake");
}

void TeamMemberOperateData::Button_Click(const Ref<Node>& button)
{
    MsgDispatch::SendMsg("TeamMemberOperate_Button_Click", button, true);
}

void TeamMemberOperateData::Hide_Click()
{
    tellLogic("TeamMemberOperate_Hide");
}

namespace LogicLibrary {

namespace {

void lookAtMember(InterClient&, const InterGroupMember& member)
{
    InterGroupMember::CloseTeam();
    Contacts::showDetails(member.rollid, member.name, Contacts::stranger);
}

void whisperToMember(InterClient&, const InterGroupMember& member)
{
    InterGroupMember::CloseTeam();
    Person{.role = member.rollid,
           .name = member.name,
           .level = member.level,
           .portrait = {member.headIconID, member.frameID, member.sex, member.job}}
        .openPrivateChat();
}

// Ties a caption to what its button does. A key that actionKeys() returns needs an entry in the
// table below, or its button only closes the popup. Two keys may lead to the same request, as
// "m_10" and "mT_L_11043" do.
struct MemberAction {
    const char* key;  // the caption's key
    void (*run)(InterClient& client, const InterGroupMember& member);
};

// clang-format off
const MemberAction memberActions[] = {
    {"F_look",        lookAtMember},
    {"F_pri_chat",    whisperToMember},
    {"T_M_O_L_11063", [](auto& client, auto& member) { client.FriendChange(member.rollid, Contacts::friends); }},
    {"m_6",           [](auto& client, auto&) { client.LeaveGroup(); }},
    {"T_M_O_L_11061", [](auto& client, auto& member) { client.GroupSetLeader(member.rollid); }},
    {"T_M_O_L_11062", [](auto& client, auto& member) { client.GroupKickMember(member.rollid); }},
    {"m_10",          [](auto& client, auto&) { client.GroupReqFollow(); }},
    {"m_11",          [](auto& client, auto&) { client.GroupCancelFollow(); }},
    {"mT_L_11043",    [](auto& client, auto&) { client.GroupReqFollow(); }},
};
// clang-format on

}

TeamMemberOperateLogic::TeamMemberOperateLogic() : ViewLogic("TeamMemberOperate_Awake") {}

void TeamMemberOperateLogic::bind()
{
    listen("TeamMemberOperate_Show", &TeamMemberOperateLogic::Show);
    listen("TeamMemberOperate_Button_Click", &TeamMemberOperateLogic::Button_Click);
    listen("TeamMemberOperate_Hide", &TeamMemberOperateLogic::Hide);
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &TeamMemberOperateLogic::Hide);
    for (const int32_t change : OwnTeam::changes)
        listen(change, &TeamMemberOperateLogic::Get_Group_Member_List);
}

void TeamMemberOperateLogic::Show(const ValueMap& request)
{
    mType = request.at("type").to<int32_t>();
    selectedMember = request.at("info").to<OwnTeam::Member>();
    // Only the bar sends its row. After the page has opened the popup, an earlier row may still be
    // held here, but SetPos() reads it for type 0 only.
    if (const Value row = request.get("miniMemberData"))
        miniMemberData = row.to<Ref<MiniMemberData>>();
    UIManager::AddOtherPanelLayer(Data->node(), false, 1000);
    ShowKuang();
}

void TeamMemberOperateLogic::ShowKuang()
{
    Data->mObj->setActive(true);
    // The order matters: ShowButton() goes by the captions set here, and its count decides the
    // height of the background.
    SetButton();
    SetBG(ShowButton());
    SetPos();
}

// Chooses the actions by who is selected and who is looking. For himself the player gets the
// follow actions and leaving. For others, a leader looking at a member who isn't a friend gets
// five keys, while a plain member looking at a friend gets two.
List<Text> TeamMemberOperateLogic::actionKeys() const
{
    if (OwnTeam::isSelf(selectedMember)) {
        if (selectedMember->type == OwnTeam::leader)
            return {"m_10", "m_11", "m_6"};
        return {Text(selectedMember->status == OwnTeam::following ? "m_11" : "mT_L_11043"),
                Text("m_6")};
    }

    const List<Text> keys{Text("F_look"), Text("F_pri_chat")};
    if (selectedMember->isFriend != 1)
        keys.add("T_M_O_L_11063");
    if (InterGroupMember::mIsCommder()) {
        keys.add("T_M_O_L_11061");
        keys.add("T_M_O_L_11062");
    }
    return keys;
}

void TeamMemberOperateLogic::SetButton()
{
    const List<Text> keys = actionKeys();
    // Spare buttons get an empty caption, which is the sign for ShowButton() to hide them. With 2
    // keys and 5 captions, the last 3 are emptied.
    for (int32_t i = 0; i < Data->ButtonFonts.size(); ++i)
        Data->ButtonFonts[i]->setText(i < keys.size() ? Global::GetTip(keys[i]) : "");
}

int32_t TeamMemberOperateLogic::ShowButton()
{
    int32_t shown = 0;
    for (const Ref<Label>& caption : Data->ButtonFonts) {
        caption->node()->parent()->setActive(!caption->text().empty());
        shown += !caption->text().empty();
    }
    // Runs after the buttons have been switched, so that the grid arranges the ones now shown.
    Data->mGrid->reposition();
    return shown;
}

void TeamMemberOperateLogic::SetBG(int32_t buttons)
{
    // Each button takes 48, with 30 added once: three buttons give 174. No buttons still give 78,
    // the height for one.
    Data->BG->setHeight(std::max(buttons, 1) * 48 + 30);
    Data->BG->fitCollider();
}

void TeamMemberOperateLogic::SetPos()
{
    constexpr float xOnPage[] = {-106, 146, 402}, yBesideBar[] = {-307, -387, -467};
    constexpr float yOnPage = -30, xBesideBar = 341, inFront = -900;

    // From the page, the place is looked up by role id, with the first column for somebody not
    // found. From the bar, the row's own index counts.
    const int32_t place =
        mType != 0 ? std::max(OwnTeam::placeOf(selectedMember->rollid), 0) : miniMemberData->mIndex;
    // The arrays above have OwnTeam::places entries, so any other place would read outside them.
    // The popup then stays where it was.
    if (place < 0 || place >= OwnTeam::places)
        return;
    if (mType != 0)
        return Data->mObj->setLocalPosition({xOnPage[place], yOnPage, inFront});
    // The popup keeps its distance from the anchor when that moves. With the anchor at (640, 360),
    // place 0 gives x 341 - 640 = -299 and y 360 - 307 = 53.
    const Vec3 topRight = Global::mRTAnchor->node()->localPosition();
    Data->mObj->setLocalPosition(
        {xBesideBar - topRight.x, topRight.y + yBesideBar[place], inFront});
}

void TeamMemberOperateLogic::Button_Click(const Ref<Node>& button)
{
    const Ref<Label> caption = button->below<Label>();
    // Hide() sets selectedMember to null, so the member is held here until the action has run.
    const OwnTeam::Member member = selectedMember;
    Hide();
    if (!caption || !member || !Global::mInterClient)
        return;
    // The first entry with the same text wins, so captions of different actions must differ in the
    // displayed language too.
    for (const MemberAction& action : memberActions)
        if (caption->text() == Global::GetTip(action.key))
            return action.run(*Global::mInterClient, *member);
}

// Also runs when no popup is open, for instance when the player leaves the map, so its steps must
// bear repeating.
void TeamMemberOperateLogic::Hide()
{
    Data->mObj->setActive(false);
    UIManager::RemoveOtherPanelLayer(Data->node());
    mType = 0;
    selectedMember = nullptr;
    MsgDispatch::SendMsg("miniTeam_HideSelect", {}, true);
}

void TeamMemberOperateLogic::Get_Group_Member_List()
{
    // No member means that the popup is closed, and a change of the team must not open it again.
    if (!selectedMember)
        return;
    if (OwnTeam::members().empty())
        return Hide();
    // Searches by role id, because a member's place can shift when others leave.
    if (const OwnTeam::Member fresh = OwnTeam::at(OwnTeam::placeOf(selectedMember->rollid))) {
        selectedMember = fresh;
        ShowKuang();
    }
}

}
