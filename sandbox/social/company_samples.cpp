/*
 * Fills the client with made-up people and opens the windows for friends and teams on them. The
 * table of companions feeds contacts, team members and server records, turned into value maps
 * whose keys name the fields of the target. Samples that need a player or a team call beCompanion
 * or leadCompanions before they open a window. Where a panel takes its content as a message, that
 * is sent after opening. Several samples of a list item just run the sample of the panel around
 * it.
 */
#include "sandbox/social/company_samples.h"

#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/CommonSpace.h"
#include "messages/TeamPickUp.h"
#include "messages/Zdfb.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "social/friends/contacts.h"
#include "social/friends/friend_chat_param.h"
#include "social/invitation_code/invitation_code_panel.h"
#include "social/player_card/friend_attribute_panel.h"
#include "social/player_offers/player_offers.h"
#include "social/team/mini_team.h"
#include "social/team_dungeon/entry_vote.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterProtocol;

namespace {

// The ids run from 1 without gaps, and code below calculates with them: 1 leads the team and 3 has
// another status.
struct Companion {
    int64_t id;
    const char* name;
    int32_t job, sex, level;
    int64_t power;
};

// The first of them is the player himself.
constexpr Companion companions[] = {
    {1, "云游", 100, 200, 120, 86400},
    {2, "苏晚晴", 101, 201, 96, 61250},
    {3, "燕北归", 102, 200, 88, 53780},
    {4, "柳如烟", 103, 201, 150, 120300},
};
// Leaves out the player, who shouldn't appear among his own friends or applicants.
constexpr auto otherCompanions = std::span(companions).subspan(1);

// enterAs comes first, because the lines after it change the main character.
void beCompanion()
{
    WindowSamples::enterAs(companions[0].level);
    InterMsg::InterCharacter& player = *Global::mInterClient->mMainCharacter;
    player.roleID = companions[0].id;
    player.mJob = companions[0].job;
    player.mGender = companions[0].sex;
}

// online_state is spread by id: 2 gives 1, 3 gives 2 and 4 gives 0, so the three friends show
// three different states. Intimacy is just derived from the level, 96 giving 288.
ValueMap asContact(const Companion& player)
{
    return {{"ullRoleID", player.id},
            {"name", player.name},
            {"title", Contacts::friends},
            {"job", player.job},
            {"gender", player.sex},
            {"level", player.level},
            {"online_state", int32_t(player.id - 1) % 3},
            {"intimacy", player.level * 3}};
}

// The keys that fields returns must be names of fields in Record, as the map is converted into
// one. Yields three records, in the order of the table.
template<class Record>
List<Ref<Record>> recordsOfCompanions(const std::function<ValueMap(const Companion&)>& fields)
{
    const List<Ref<Record>> records;
    for (const Companion& player : otherCompanions)
        records.add(Value(fields(player)).to<Ref<Record>>());
    return records;
}

void leadCompanions()
{
    beCompanion();
    Global::mInterClient->mMainCharacter->mGroupID = 1;
    // Takes the player and the next two, so 柳如烟 stays outside the team. Health is 60 per level out
    // of 7200: the player at level 120 is at full health, 苏晚晴 at 96 has 5760 and 燕北归 at 88 has
    // 5280. The look follows the job: 102 gives the cloth 61003 and the weapon 51003.
    for (const Companion& player : std::span(companions).first(3))
        Global::mInterClient->mGroupMemberList.add(
            Value(ValueMap{{"rollid", player.id},
                           {"name", player.name},
                           {"type", int32_t(player.id == 1)},
                           {"job", player.job},
                           {"sex", player.sex},
                           {"level", player.level},
                           {"compat", player.power},
                           {"curHp", player.level * 60},
                           {"maxHp", 7200},
                           {"clothId", 61001 + player.job % 100},
                           {"weaponId", 51001 + player.job % 100},
                           {"status", int32_t(player.id == 3)}})
                .to<OwnTeam::Member>());
}

// Used by both the team's panel and its settings, so the two show the same values.
ValueMap sampleTeamSettings()
{
    return {
        {"groupType", 11}, {"limitLevel", 60}, {"limitCompat", int64_t(20000)}, {"autoAgree", 1}};
}

}

void FriendSamples::friendpanel()
{
    beCompanion();
    for (const Companion& player : otherCompanions)
        Contacts::relations().set(player.id, asContact(player));
    for (const char* words : {"今晚去狼王洞穴吗？", "好，我先去买些药", "soundKey#6#greeting#"}) {
        const auto line = make<FriendChatParam>();
        line->msg = words;
        // The size is read before the line is added, so it is 0, 1 and 2 in turn and just the
        // second line is put on the right, as the player's answer. This counts on a conversation
        // that starts empty. The key 2 is the id of 苏晚晴.
        line->right = Global::FriendChatDic[2].size() == 1;
        Global::FriendChatDic[2].add(line);
    }
    SystemOpenUtil::OpenPanel(1296);
}

void FriendSamples::frienditem()
{
    friendpanel();
}

void FriendSamples::friendchatitem()
{
    friendpanel();
}

void FriendSamples::recommendfrienditem()
{
    show("addfriendpanel");
}

void FriendSamples::friendapplypanel()
{
    beCompanion();
    // The requests are kept by name, so companions need different names. They are stored before
    // the panel opens.
    for (const auto& player :
         recordsOfCompanions<CommonSpace::PlayerFacadeInfo>([](const Companion& it) {
             return ValueMap{{"strRoleName", it.name},
                             {"nJob", it.job},
                             {"nGender", it.sex},
                             {"nLevel", it.level},
                             {"nCE", it.power}};
         }))
        Global::uiMsgReceive->mAllReqFriendInfoDic.set(player->strRoleName, player);
    UIManager::Open("friendapplypanel", "");
}

void FriendSamples::friendapplyitem()
{
    friendapplypanel();
}

void FriendSamples::friendattributepanel()
{
    beCompanion();
    const Ref<Node> card = openPanel("friendattributepanel");
    card->setActive(true);
    card->component<FriendAttributePanelData>()->GetData(asContact(companions[1]));
}

void FriendSamples::onekeyaddfriendspanel()
{
    // Colons part the players and underscores their fields; the last two are job and level, as in
    // the table above. They are written out by hand, so a change to the companions has to be
    // repeated here.
    UIManager::Open("onekeyaddfriendspanel", ValueMap{{"msg", "苏晚晴_0_101_96:燕北归_0_102_88"}});
}

void FriendSamples::onekeyfriend()
{
    onekeyaddfriendspanel();
}

void FriendSamples::invitationroleitem()
{
    const auto row = open<InvitationRoleItemData>("invitationroleitem");
    row->invitationRole_lbl->setText(companions[1].name);
    row->jindunum_lbl->setText("96/120");
    // The bar matches the text above it: 96 / 120 = 0.8.
    row->jindu_spr->setFillAmount(0.8f);
}

void FriendSamples::recommenditem()
{
    const auto row = open<RecommendItemData>("recommenditem");
    row->SetName("", companions[1].name);
    row->SetLevel(companions[1].level);
    row->SetPower(companions[1].power);
}

void FriendSamples::acceptinginvitationitem()
{
    open<AcceptingInvitationItemData>("acceptinginvitationitem")
        ->desp_lbl->setText("等级达到120级");
}

void FriendSamples::jylitem()
{
    jylpanel();
}

void FriendSamples::jylpanel()
{
    // The parts between the hash signs begin with a head made of sex and job, then name and level.
    // 201, 101 and 96 are those of 苏晚晴 in the table, and have to be kept in step with it.
    for (const char* offer : {"head_201_101#苏晚晴#96#法师#邀请你一同历练#event:none",
                              "head_200_102#燕北归#88#弓手#想与你结伴同行#event:none"})
        JYLPanelData::AddParam(JYLPanelData::MakeJYLPanelParam({{"seed", 1}}, offer));
    UIManager::Open("jylpanel");
}

void TeamSamples::mteampanel()
{
    leadCompanions();
    SystemOpenUtil::OpenPanel(FunctionId::ownTeam);
    // Sent once the panel is open, so that it is there to receive the settings.
    MsgDispatch::SendMsg(InterProtocol::S_C_Group_GET_SET_INFO, sampleTeamSettings());
}

void TeamSamples::miniteam()
{
    leadCompanions();
    openPanel("miniteam")->setLocalPosition({-130, 400, 0});
    MsgDispatch::SendMsg("miniTeam_Show");
}

void TeamSamples::teammemberoperate()
{
    leadCompanions();
    openPanel("teammemberoperate");
    // Index 1 is the second member, 苏晚晴, so the menu is for someone other than the player.
    // leadCompanions must have filled the list before.
    MsgDispatch::SendMsg("TeamMemberOperate_Show", ValueMap{{"type", 1}, {"info", OwnTeam::at(1)}});
}

void TeamSamples::teamsetpanel()
{
    UIManager::Open("teamsetpanel", sampleTeamSettings());
}

void TeamSamples::teamlistitem()
{
    show("teamlistpanel");
}

void TeamSamples::teaminvitorlist()
{
    UIManager::Open("teaminvitorlist");
    // The companion's id serves as the id of his team, so the three invitations belong to
    // different teams.
    MsgDispatch::SendMsg(InterProtocol::S_C_Group_Get_Invite_List,
                         recordsOfCompanions<InterMsg::InterGroupInvitor>([](const Companion& it) {
                             return ValueMap{{"groupId", it.id},      {"groupType", 2},
                                             {"leaderName", it.name}, {"leaderLevel", it.level},
                                             {"leaderJob", it.job},   {"sex", it.sex},
                                             {"compat", it.power},    {"memberCount", 2}};
                         }));
}

void TeamSamples::teamreqlist()
{
    UIManager::Open("teamreqlist");
    MsgDispatch::SendMsg(
        InterProtocol::S_C_Want_To_Join_List_Group,
        recordsOfCompanions<InterMsg::InterApplyGroupPlayerInfo>([](const Companion& it) {
            return ValueMap{{"m_name", it.name}, {"m_compat", it.power}};
        }));
}

void TeamSamples::teaminfbtip()
{
    leadCompanions();
    const auto vote = make<Zdfb::S2CLeaderWantEnter>();
    vote->strCopyName = "狼王洞穴";
    vote->nLeftTime = 30;
    vote->strFreeNum = Text("2/2");
    // A vote closes every panel that was opened by its name, so a copy of the panel shows it.
    const Ref<Node> opened = openPanel("teaminfbtip");
    // Show is called on the copy; the panel opened by name just supplies the original and its
    // parent.
    instantiate(opened, opened->parent())
        ->component<TeamInFBTipData>()
        ->GetLogic<LogicLibrary::TeamInFBTipLogic>()
        ->Show(vote);
}

void TeamSamples::teampickpanel()
{
    beCompanion();
    // Comes before the offer is shown, as the panel is given nothing but ids of items.
    learnItems();
    const auto offer = make<TeamPickUp::sPickInfos>();
    // The id of the item is also its key, so the items listed here must differ.
    for (const int32_t item : {20304, 4001})
        offer->sItemList.add(
            Value(ValueMap{{"sItemKey", item}, {"sItemID", item}, {"sPickTime", 15}})
                .to<Ref<TeamPickUp::sPickItemInfo>>());
    UIManager::Open("teampickpanel", offer);
}

void TeamSamples::teampickitem()
{
    teampickpanel();
}
