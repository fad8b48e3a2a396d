/*
 * Shows the guild's members and opens what can be done from there: a member's card, his
 * management, the applicants, the list of guilds and leaving. The view half asks for the guild on
 * Init and on start, and its clicks go to the logic half as events, with the tapped row where a
 * member is meant. When the reply comes, GetmUnionMember converts the record's members and hands
 * them to the view, whose base class sorts and draws them. Both row actions first pass through
 * chosenOther, which turns away empty rows and the player himself.
 */
#include "guild/members/union_member.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "guild/hall/union_system_logic.h"
#include "guild/members/officer.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "social/friends/contacts.h"
#include "social/player_card/player_widgets.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/map/current_map.h"
#include "world/map/guild_util.h"
#include "world/map/own_guild.h"

using InterMsg::InterProtocol;

// clang-format off
void UnionMemberData::onCreate() { pairWith("UnionMemberLogic", "UnionMember_Awake"); }
void UnionMemberData::Init(const Value&) { OwnGuild::ask(); }
// Looking at the list of guilds has dropped the members from the client.
void UnionMemberData::OnStart() { OwnGuild::ask(); }
// Sends the row instead of the button, because the row's name holds the role id by which the logic
// finds the member.
void UnionMemberData::Interactive_Click(const Ref<Node>& button) { tellRow("UnionMember_Interactive_Click", button); }
void UnionMemberData::ShowPlayerAttribute_Click(const Ref<Node>& button) { tellRow("UnionMember_ShowPlayerAttribute_Click", button); }
void UnionMemberData::ReqList_Click() { tellLogic("UnionMember_ReqList_Click"); }
void UnionMemberData::UnionList_Click() { tellLogic("UnionMember_UnionList_Click"); }
void UnionMemberData::QuitUnion_Click() { tellLogic("UnionMember_QuitUnion_Click"); }
// clang-format on

namespace LogicLibrary {

using Info = UnionMemberInfo;

// In the order of their arrows.
enum MemberColumn : size_t { Level, Job, Title, Power, Contribution, OffTime };

// The time offline decides first: a member gone for 600 seconds stands above one gone for 172800.
// Equal times fall to the higher title, then to contribution, power, level and job number.
static const PeopleList::Order memberOrder = {
    {
        {[](const Info& member) -> int64_t { return member.totalLevel(); }, false},
        {[](const Info& member) -> int64_t { return member.mJob; }, true},
        {[](const Info& member) -> int64_t { return member.mFunction; }, false},
        {[](const Info& member) -> int64_t { return member.mPower; }, false},
        {[](const Info& member) -> int64_t { return member.mContribution; }, false},
        {[](const Info& member) -> int64_t { return member.mOffTime; }, true},
    },
    {OffTime, Title, Contribution, Power, Level, Job},
    6};

UnionMemberLogic::UnionMemberLogic() : ViewLogic("UnionMember_Awake") {}

void UnionMemberLogic::bind()
{
    listen("UnionMember_Interactive_Click", &UnionMemberLogic::ManageMember);
    listen("UnionMember_ShowPlayerAttribute_Click", &UnionMemberLogic::ShowPlayerAttribute);
    listenToView("UnionMember_ReqList_Click", &UnionMemberLogic::ReqList_Click);
    listenToView("UnionMember_UnionList_Click", &UnionMemberLogic::UnionList_Click);
    listenToView("UnionMember_QuitUnion_Click", &UnionMemberLogic::QuitUnion_Click);
    listen(InterProtocol::cResListGuildMember, &UnionMemberLogic::GetmUnionMember);
    listen(LocalMsgType::FRESH_RED_POINT, &UnionMemberLogic::FRESH_RED_POINT);

    // Arranged once here, not with each list, so the player's sorting outlasts later replies.
    Data->arrange(memberOrder, Data->MemberObj, SetMemberLabel);
    // Sets the dot for the present state; later changes come as events.
    FRESH_RED_POINT();
}

void UnionMemberLogic::FRESH_RED_POINT()
{
    constexpr int32_t applicantsWait = 10771;
    Data->RedPoint->setActive(RedPointTipsData::HasRedPoint(applicantsWait));
}

// If the reply has brought the applicants instead of the members, there is no list of members.
void UnionMemberLogic::GetmUnionMember()
{
    const Ref<InterMsg::InterGuild> guild = OwnGuild::record();
    // Otherwise the page keeps the rows it has.
    if (guild && guild->mRealMembers)
        Data->showPeople(Info::of(guild->mRealMembers));
}

static Text timeSince(int32_t seconds)
{
    // A month is 30 * 24 * 60 * 60 = 2592000 seconds, so 59 gives the first text, 60 to 2591999 a
    // formatted time, and 2592000 the last text.
    constexpr int32_t minute = 60, month = 30 * 24 * 60 * minute;
    return seconds < minute  ? Global::GetTip("U_M_L_11107")
           : seconds < month ? TimeFormatHelper::Second2Display3(seconds)
                             : Global::GetTip("U_M_L_11108");
}

static Text presenceOf(const Info& member)
{
    const bool isOnline = member.mOnline == 1;
    // The colour string has to precede the words it colours.
    return ColorFormatHelper::NewGetPanelColorStr(
               isOnline ? NewPanelColor::green_lihgt_6 : NewPanelColor::red_light_4, true) +
           (isOnline ? Global::GetTip("u_40") : timeSince(member.mOffTime));
}

// Static, because FillRow is a plain function pointer, which can't carry an object.
void UnionMemberLogic::SetMemberLabel(const Ref<Node>& row, const Info& member)
{
    row->findBelow("Title")->setActive(!member.isEmpty());
    // Filler rows carry no member, so their labels aren't touched once "Title" is hidden.
    if (member.isEmpty())
        return;
    showPortrait(rowSprite(row, "0_Photo"), rowSprite(row, "Pic"),
                 {member.mHeadIconID, member.mFrameID, member.mGender, member.mJob});
    rowLabel(row, "1_Name")->setText(member.mNickName);
    rowLabel(row, "2_Level")->setText(Global::GetTotalLevelString(member.mLevel, true));
    row->findBelow("3_Hook")->setActive(member.mHookStatus != 0);
    rowLabel(row, "4_Function")->setText(UnionSystemLogic::GetTitleName(member.mFunction));
    rowLabel(row, "5_Power")->setText(std::to_string(member.mPower));
    rowLabel(row, "6_Contribution")->setText(std::to_string(member.mContribution));
    rowLabel(row, "7_OffTime")->setText(presenceOf(member));
}

PeopleList::Person UnionMemberLogic::chosenOther(const Ref<Node>& row)
{
    const PeopleList::Person member = Data->personOn(row);
    // An empty row gives none silently, as personOn has found nobody; the player's own row gives
    // none with a notice.
    if (!member || member->RollID != world::self()->roleID)
        return member;
    Global::Alert("U_M_L_11111", true);
    return nullptr;
}

void UnionMemberLogic::ManageMember(const Ref<Node>& row)
{
    const PeopleList::Person member = chosenOther(row);
    if (!member)
        return;
    Global::OpenCloseSound();
    // The panel reads the value back as this same type, a reference to a UnionMemberInfo.
    if (isOfficerElseTold())
        UIManager::Open("uniontitlemanage", member);
}

void UnionMemberLogic::ShowPlayerAttribute(const Ref<Node>& row)
{
    const PeopleList::Person member = chosenOther(row);
    if (!member)
        return;
    // A member who has no relation to the player yields no title here and is shown as a stranger.
    const Value relation = Contacts::relations().get(member->RollID).get("title");
    // The card gets the full mName, not the shortened mNickName that the list shows.
    Global::uiMsgReceive->ShowPlayerAttribute(
        ValueMap{{"ullRoleID", member->RollID},
                 {"name", member->mName},
                 {"title", relation ? relation : Value(Contacts::stranger)},
                 {"job", member->mJob},
                 {"gender", member->mGender},
                 {"level", member->mLevel},
                 {"headIconID", member->mHeadIconID},
                 {"head_bg_id", member->mFrameID},
                 {"guildName", OwnGuild::name()},
                 {"isNear", false},
                 {"guild", true}});
}

void UnionMemberLogic::ReqList_Click()
{
    openFeaturePanel("unionreqlistpanel");
}

void UnionMemberLogic::UnionList_Click()
{
    SystemOpenUtil::OpenPanel(FunctionId::guildList);
}

void UnionMemberLogic::QuitUnion_Click()
{
    constexpr int32_t leavesTheGuild = 1;
    // Outside a guild the tap opens nothing.
    if (GuildUtil::IsInGuild())
        UIManager::Open("unionquiteunion", leavesTheGuild);
}

}
