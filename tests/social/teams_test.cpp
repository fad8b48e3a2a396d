/*
 * Plays through team life: founding, joining, leading, settings, following, votes on dungeons and
 * the sharing of loot. The hero is a real client, the other members are people of the sandbox or,
 * where a second connection matters, a Guest. Tests act through taps, through client calls or
 * directly on the server's parts, and then compare the panels, the shared team state in
 * InterGroupMember and OwnTeam, and the requests sent. Reading requests empties them, so a later
 * check sees only newer ones. Tests that need an exact order of answers silence the server and
 * supply the messages themselves.
 */
#include "engine/platform/input.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/tips/result_panel.h"
#include "messages/GroupProto.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/social/team_dungeon/team_dungeon_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/guest.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "social/team/own_team.h"
#include "social/team_dungeon/entry_vote.h"
#include "social/team_forming/team_player_list.h"
#include "tests/kit/double_tap.h"
#include "tests/kit/moved_lists.h"
#include "tests/kit/pages.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

using InterMsg::InterGroupMember;
using sandbox::PeopleServer;
using sandbox::TeamServer;
// The kind of team, the least level, the least power, and 1 if the team admits anybody unasked.
using TeamSettings = std::tuple<int32_t, int32_t, int64_t, int32_t>;

struct Teams : Playing {
    // Playing starts with nobody in the game, so that the server id is already set when the role
    // enters.
    Teams() : Playing(Nobody)
    {
        DisplayMap::mServerId = "1";  // on a cross server the main screen has no team tab
        enterAs(createRole(Veteran));
    }

    // Afterwards the hero leads a team with this member in it; the first call founds the team and
    // further ones enlarge it.
    void leadWith(int64_t member)
    {
        part<TeamServer>().invite(hero().roleID, member);
        frames();
    }

    // The kind, if given, is the activity for which the page looks for teams.
    void openTeam(const Value& kind = {})
    {
        SystemOpenUtil::OpenPanel(FunctionId::findTeam, kind);
        pass(0.5);
    }

    // Older requests are dropped first, so the settings returned are those of this tap. If the tap
    // sends none, at(0) throws and the test fails.
    TeamSettings confirmSettings()
    {
        requests();
        tap("teamsetpanel/Sure");
        return requests(Id::C_S_Group_SET).at(0).as<int32_t, int32_t, int64_t, int32_t>();
    }
};

TEST_F(Teams, TheBarFollowsASecondPlayerWhoJoinsLeadsAndGoesOffline)
{
    tap("SpriteTeam");
    // Kept in an optional so that the test can end the connection in its midst with reset.
    std::optional<sandbox::Guest> guest(
        std::in_place, *server,
        sandbox::Role{.account = "guest", .name = "远客", .job = 101, .gender = 201});
    const int64_t role = guest->object();
    EXPECT_FALSE(InterGroupMember::hasTeam());

    client->CreateGroup(1);
    frames();
    // The guest only applies; he becomes a member when the hero lets him pass in the list of
    // requests.
    part<TeamServer>().apply(role, hero().mGroupID);
    pass(0.5);
    tap("mTeamIcon");
    pass(0.5);
    tap("teamreqlist/Pass");
    frames();
    EXPECT_EQ(readAll("miniteam/NameLabel"), (Lines{"云游", "远客"}));
    EXPECT_EQ(read("Row1/HPLabel"), "1000/1000");
    EXPECT_TRUE(InterGroupMember::mIsCommder());

    client->GroupSetLeader(role);
    frames();
    EXPECT_FALSE(InterGroupMember::mIsCommder());
    EXPECT_TRUE(InterGroupMember::IsGroupCommder(role));
    EXPECT_TRUE(shown("Row1/flagTip"));

    guest.reset();
    // The loss of the connection reaches the hero with a delay, hence the wait for a condition and
    // not for fixed frames.
    EXPECT_TRUE(until([] { return InterGroupMember::hasOfflineMember(); }));
    frames();
    EXPECT_EQ(read("Row1/stateTip_lbl"), Global::GetTip("S_DH_6"));
}

TEST_F(Teams, NobodyLeadsWhoIsOffline)
{
    std::optional<sandbox::Guest> guest(
        std::in_place, *server,
        sandbox::Role{.account = "guest", .name = "远客", .job = 101, .gender = 201});
    const int64_t role = guest->object();
    part<TeamServer>().admit(part<TeamServer>().found(hero().roleID, 1), role);
    guest.reset();
    ASSERT_TRUE(until([] { return InterGroupMember::hasOfflineMember(); }));
    // Has to listen before the attempt. The list goes on filling after this line, so its size
    // tells how many notices the refusal caused: one.
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    client->GroupSetLeader(role);
    frames();
    EXPECT_TRUE(InterGroupMember::mIsCommder());
    EXPECT_EQ(notices.size(), 1);
}

TEST_F(Teams, AMemberWhoIsAddedTwiceHasOnePlaceAndInATeamThatIsGoneNone)
{
    // The member is the same each time, with id 77; only the level differs and shows which message
    // was used last.
    const auto addAtLevel = [this](int32_t level) {
        reply(Id::S_C_Add_Group_Member, int64_t(77), Text("双生"), 0, 100, level, int64_t(5),
              int64_t(9), int64_t(11), 0, 0, 0, 0, 200, 0, 0, Text());
    };
    leadWith(PeopleServer::Mage);
    tap("SpriteTeam");
    addAtLevel(7);
    addAtLevel(8);
    // The hero, the mage and one entry for 77, whose level has been brought up to date from 7 to
    // 8.
    ASSERT_EQ(OwnTeam::members().size(), 3);
    EXPECT_EQ(OwnTeam::at(2)->level, 8);

    reply(Id::S_C_Leave_Group);
    // There is no team at this moment, so the message may not create a member list.
    addAtLevel(9);
    EXPECT_TRUE(OwnTeam::members().empty());
    EXPECT_TRUE(shown("miniteam/bgObj"));  // leads the player to another team

    // The hero now has a team again. He and the 77 announced before it make two.
    reply(Id::cNotifyGroupInfo, hero().mID, 1, Text(), hero().roleID);
    frames();
    EXPECT_EQ(OwnTeam::members().size(), 2) << "the member was named before the team";
}

TEST_F(Teams, ThePopupOffersWhatFitsAndActsOnTheChosenMember)
{
    leadWith(PeopleServer::Mage);
    leadWith(PeopleServer::Swordsman);
    // The hero's own row must still be recognised after the change, so it can't be found by
    // comparing names.
    hero().mName = "改了名";
    tap("SpriteTeam");

    tap("Row0/mObj");
    // The hero's own row offers what a leader does for himself and the whole team. Another
    // member's row offers dealings with that person, and handing over the lead.
    EXPECT_EQ(readAll("teammemberoperate/Font"), (Lines{"召唤跟随", "取消跟随", "退出队伍"}));
    tap("teammemberoperate/Outside");
    tap("Row2/mObj");
    EXPECT_EQ(readAll("teammemberoperate/Font"),
              (Lines{"查看信息", "私聊", "加为好友", "移交队长", "请离队伍"}));

    client->GroupKickMember(PeopleServer::Swordsman);  // the mage moves up under the open popup
    frames();
    requests();
    tap("请离队伍");
    // The popup was opened for the mage, so the request has to name him, whatever row he stands in
    // now.
    EXPECT_EQ(requests(Id::C_S_Kick_Member_Group).at(0).as<int64_t>(),
              std::tuple(int64_t(PeopleServer::Mage)));

    tap("Row0/mObj");
    // Without a team the popup has nobody to act on and must close, while the bar returns to its
    // hint.
    reply(Id::S_C_Leave_Group);
    EXPECT_FALSE(shown("teammemberoperate/BG"));
    EXPECT_TRUE(shown("miniteam/TipLabel"));
}

TEST_F(Teams, SettingsKeepWhatWasNotTouched)
{
    leadWith(PeopleServer::Mage);
    const auto openSettings = [] {
        tap("队伍设置");
        pass(0.3);
    };

    // The menu lacks the first of these kinds, and the second isn't the first of its category.
    for (const int32_t kind : {OwnTeam::unlistedKind, 11}) {
        // The page is closed before the change so that it reads the settings anew for each kind.
        UIManager::CloseAll();
        client->ChangeGroupSet(kind, 70, 4500, 0);
        openTeam();
        openSettings();
        // Confirming without a change has to return all four values, also for a kind that the menu
        // can't display.
        EXPECT_EQ(confirmSettings(), TeamSettings(kind, 70, 4500, 0));
    }

    openSettings();
    EXPECT_FALSE(shown("teamsetpanel/比武场"));
    tap("teamsetpanel/山贼营寨");
    type("teamsetpanel/mPower", "99999999999");
    // Choosing another kind brings its own least level, 30, and admission without asking. The
    // power typed is beyond 32 bits and is capped at 2147483647.
    EXPECT_EQ(confirmSettings(), TeamSettings(2, 30, INT32_MAX, 1));

    openSettings();
    tap("6首领讨伐/0_MainBG");
    type("teamsetpanel/mLevel", std::to_string(Global::maxLevel));
    // For kind 19 a least level of 0 is expected in the request although the highest level was
    // typed.
    EXPECT_EQ(confirmSettings(), TeamSettings(19, 0, 0, 1));
}

TEST_F(Teams, SettingsThatAreNotKnownYetAreNotReset)
{
    leadWith(PeopleServer::Mage);
    client->ChangeGroupSet(11, 70, 4500, 0);
    frames();
    openPanel("teamsetpanel");  // before the server has told the settings
    frames();
    requests();
    tap("teamsetpanel/Sure");
    // The panel has no values of its own yet. Sending now would overwrite 11, 70 and 4500 with
    // defaults, so the button must do nothing and leave the panel open for the second try.
    EXPECT_TRUE(requests(Id::C_S_Group_SET).empty());
    pass(0.5);
    EXPECT_EQ(confirmSettings(), TeamSettings(11, 70, 4500, 0));
}

TEST_F(Teams, HeLeavesNoOtherTeamThanTheOneThatHeWasAskedAbout)
{
    leadWith(PeopleServer::Mage);
    openTeam();
    tap("退出队伍");
    pass(0.3);
    // The hero's team changes while the question is on the screen. His yes was meant for the
    // former team and may not be applied to the new one.
    hero().mGroupID += 1;
    tap("确定");
    frames();
    EXPECT_TRUE(requests(Id::C_S_Leave_Group).empty());
}

TEST_F(Teams, AMembersPopupGoesWithTheMap)
{
    leadWith(PeopleServer::Mage);
    tap("SpriteTeam");
    tap("Row1/mObj");
    EXPECT_TRUE(shown("teammemberoperate/BG"));
    // Only the notice is sent and the map isn't really left, so the popup has to close on the
    // message itself.
    MsgDispatch::SendMsg(Id::cNotifyMapLeave, {}, true);
    EXPECT_FALSE(shown("teammemberoperate/BG"));
}

TEST_F(Teams, WhoFindsNoTeamForHisActivityFoundsOneOfThatKindOnce)
{
    Global::uiMsgReceive->mAutoGroupTypeID = 1002;  // a stand-in leads a team for this activity
    openTeam(2);
    EXPECT_TRUE(requests(Id::C_S_Create_Group).empty());
    UIManager::CloseAll();

    Global::uiMsgReceive->mAutoGroupTypeID = 1001;
    // The server drops the first creation, so the player still has no team when he refreshes. The
    // page must remember that it has already tried, or each refresh would found another one.
    server->spoil(Id::C_S_Create_Group, sandbox::GameServer::Trouble::Ignored);
    openTeam(11);
    tap("刷新列表");
    frames();
    EXPECT_EQ(requests(Id::C_S_Create_Group).size(), 1);

    // The trouble covered only that one request, so founding by hand works. The new team takes its
    // target and its least power from the kind that the page was opened for.
    tap("创建队伍");
    pass(0.5);
    EXPECT_EQ(read("TargetLabel"), "组队副本");
    EXPECT_EQ(read("powerLimit_lbl"), "2000");
}

TEST_F(Teams, ADungeonsLinkToTheTeamNeitherFoundsOneNorChangesItsKind)
{
    constexpr int32_t formTeam = 998, dungeonsKind = 11;
    // Marks the function as open on the server's side, which the link requires before it leads
    // anywhere.
    client->serverSystemOpenDic.set(formTeam, 1);
    SystemOpenUtil::OpenPanel(formTeam, dungeonsKind);
    pass(0.5);
    EXPECT_TRUE(shown("刷新列表"));
    EXPECT_FALSE(InterGroupMember::hasTeam());
    UIManager::CloseAll();

    // Now that there is a team, the same link shows it, and the kind in the link must not be
    // written into its settings.
    leadWith(PeopleServer::Mage);
    SystemOpenUtil::OpenPanel(formTeam, dungeonsKind);
    pass(0.5);
    EXPECT_TRUE(shown("TargetLabel"));
    EXPECT_TRUE(requests(Id::C_S_Group_SET).empty());
}

TEST_F(Teams, ALaterListOfApplicantsReplacesOneThatIsStillBeingBuilt)
{
    // Builds the message by hand because the test needs freely chosen powers. Applicant 2 gets
    // 0xF0000000, which is above the signed range: read as signed it would be negative and come
    // last instead of first.
    const auto applicants = [](int32_t count) {
        InterMsg::ByteArray list;
        list.write(int16_t(Id::S_C_Want_To_Join_List_Group), count);
        for (int32_t i = 1; i <= count; ++i)
            list.write(int64_t(i), "p" + std::to_string(i), int64_t(), 100, 1,
                       uint32_t(i == 2 ? 0xF0000000 : i));
        return sandbox::finish(list);
    };
    openPanel("teamreqlist");
    silenceServer();
    // No frame passes between the two lists, so the rows of the first twenty are still being made
    // when the four arrive. None of the twenty may turn up afterwards.
    session().sendMessages(applicants(20));
    session().sendMessages(applicants(4));
    pass(0.3);
    EXPECT_EQ(readAll("teamreqlist/2_Name"), (Lines{"p2", "p4", "p3", "p1"}));

    // The second 4 and the unknown 99 stand for answers about people who are no longer listed;
    // they must remove nobody else.
    for (const int64_t answered : {4, 4, 99})
        reply(Id::S_C_Agree_Join_Group, answered);
    EXPECT_EQ(readAll("teamreqlist/2_Name"), (Lines{"p2", "p3", "p1"}));
    // A fixed spot on the screen, taken while applicant 3 is there. After his row is gone, the
    // same spot belongs to the next one.
    const Vec2 place = sandbox::Finger::middleOf(sandbox::Finger::shown("teamreqlist/3/Refuse"));
    const auto touch = [&] {
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            Input::feed(Touch{98, phase, place});
            frames(1);
        }
    };
    touch();
    reply(Id::S_C_Agree_Join_Group, int64_t(3));
    touch();  // on the player who has moved up under the quick finger
    const auto refusals = requests(Id::C_S_Agree_Join_Group);
    ASSERT_EQ(refusals.size(), 1);
    // The one refusal names applicant 3, and its 1 means no. The second touch came too soon after
    // the list had moved and has to be swallowed.
    EXPECT_EQ((refusals[0].as<int64_t, int32_t>()), std::tuple(int64_t(3), 1));
}

TEST_F(Teams, ALongListStaysInPlaceWhenSomebodyElseAsksOrInvites)
{
    silenceServer();
    const List<Ref<InterMsg::InterApplyGroupPlayerInfo>> applicants;
    const List<Ref<InterMsg::InterGroupInvitor>> invitations;
    for (int32_t number = 1; number <= 20; ++number) {
        applicants.add(make<InterMsg::InterApplyGroupPlayerInfo>());
        applicants.back()->rollid = number;
        invitations.add(make<InterMsg::InterGroupInvitor>());
        invitations.back()->groupId = number;
    }
    for (const auto& [panel, answer, list] :
         {std::tuple("teamreqlist", Id::S_C_Want_To_Join_List_Group, Value(applicants)),
          {"teaminvitorlist", Id::S_C_Group_Get_Invite_List, Value(invitations)}}) {
        // Sends the same twenty entries again, as the panel would get them when somebody else has
        // asked or invited.
        const auto tell = [&] {
            MsgDispatch::SendMsg(answer, list, true);
            pass(0.5);
        };
        openPanel(panel);
        tell();
        const List<Ref<Grid>> grids{shown<TeamPlayerList>()->item_grid};
        // The list is moved away from its start first; otherwise a list that jumps back would look
        // the same as one that stays.
        moveLists(grids);
        const std::vector<Vec2> place = waysOf(grids);
        tell();
        EXPECT_EQ(waysOf(grids), place) << panel;
        UIManager::Close(panel);
        frames();
    }
}

TEST_F(Teams, OpenListsHearOfWhoAsksOrInvitesMeanwhile)
{
    leadWith(PeopleServer::Mage);
    openPanel("teamreqlist");
    pass(0.3);
    // The panel is already open, so the applicant has to appear without a reopening.
    part<TeamServer>().apply(PeopleServer::Archer, hero().mGroupID);
    pass(1);
    EXPECT_EQ(readAll("teamreqlist/2_Name"), Lines{"燕北归"});

    client->LeaveGroup();
    frames();
    part<TeamServer>().invite(PeopleServer::Veteran, hero().roleID);
    // One invitation is there before the panel opens and the other comes while it is open; both
    // must be listed.
    openPanel("teaminvitorlist");
    pass(0.3);
    part<TeamServer>().invite(PeopleServer::Dancer, hero().roleID);
    pass(1);
    EXPECT_EQ(readAll("teaminvitorlist/2_Name"), (Lines{"柳如烟", "石中玉"}));
}

TEST_F(Teams, ThePageSuitsWhoNoLongerLeads)
{
    leadWith(PeopleServer::Mage);
    openTeam();
    const auto go = findNode("QianWangButtonBG")->component<Sprite>();
    EXPECT_TRUE(go->grey()) << "a plain team has no target";
    // The page stays open while the lead passes on. The button that was useless to a leader
    // without a target becomes the way to follow the new one.
    client->GroupSetLeader(PeopleServer::Mage);
    frames(5);
    EXPECT_EQ(read("QianWangButtonFont"), "跟随队长");
    EXPECT_FALSE(go->grey());
}

TEST_F(Teams, TheShoutWaitsFifteenSeconds)
{
    leadWith(PeopleServer::Mage);
    openTeam();
    // The waits add up: the first shout goes out at 0 seconds, 13 seconds later a tap is refused,
    // and 2 more make 15. The refused tap must not start the wait again, or the last one would
    // fail.
    for (const auto& [wait, shouts] : {std::pair(0, 1), {13, 0}, {2, 1}}) {
        pass(wait);
        tap("TalkBtn_spr");
        EXPECT_EQ(std::ssize(requests(Id::C_S_Group_One_Key)), shouts) << wait;
    }
}

TEST_F(Teams, AMemberAnswersHisLeaderAndTheServer)
{
    part<TeamServer>().invite(PeopleServer::Dancer, hero().roleID);
    // Here the hero is a plain member: he accepts an invitation into the dancer's team.
    client->AgreeInviteGroup(part<TeamServer>().teamOf(PeopleServer::Dancer)->id);
    frames();
    reply(Id::S_C_Group_Leader_Follow);
    pass(0.5);
    tap("确定");
    frames();
    EXPECT_EQ(OwnTeam::self()->status, OwnTeam::following);

    const auto prompt = make<GroupProto::ReqTeamTip>();
    prompt->text = "再来一次？";
    // Each button of the prompt has a label and an event. The server gets the event of the button
    // tapped, "stop", and not its label.
    prompt->lbtfont = Text("不了");
    prompt->lbtevent = Text("stop");
    prompt->rbtfont = Text("再来");
    prompt->rbtevent = Text("again");
    replyToWindow(46, 1, prompt);
    pass(0.5);
    tap("不了");
    EXPECT_EQ(requests("chatgroup", 101).at(0).text(), "stop");
}

TEST_F(Teams, AFollowerComesAtOnceAfterALeaderWhoHasTeleported)
{
    const sandbox::Guest guest(
        *server, {.account = "guest", .name = "远客", .job = 101, .gender = 201, .x = 33});
    part<TeamServer>().admit(part<TeamServer>().found(guest.object(), 1), hero().roleID);
    client->GroupReqFollow();
    sandbox::Session& leader = *part<PeopleServer>().sessionOf(guest.object());
    // Near means on the same map and at most two cells away. Without the test of the map, equal
    // coordinates on different maps would count as near.
    const auto isBesideHim = [&] {
        const sandbox::Role &self = *session().role, &other = *leader.role;
        return self.state<sandbox::Whereabouts>().map == other.state<sandbox::Whereabouts>().map &&
               sandbox::cellsBetween(self.x, self.y, other.x, other.y) <= 2;
    };
    // The leader moves only after following has begun; otherwise the test would check a plain walk
    // to where he stands.
    EXPECT_TRUE(until([&] { return DisplayMap::mFollowTargetID == guest.object(); }));
    part<sandbox::MapServer>().place(leader, 38, 36);
    EXPECT_TRUE(until(isBesideHim, 4)) << "within sight";
    // The limit of 3 seconds demands that the follower changes maps at once.
    part<sandbox::MapServer>().travel(leader, "field", 30, 30);
    EXPECT_TRUE(until(isBesideHim, 3)) << "on another map";
}

TEST_F(Teams, AFollowerWhoLeavesACaveStaysOutside)
{
    const sandbox::Guest guest(*server,
                               {.account = "guest", .name = "远客", .job = 101, .gender = 201});
    part<TeamServer>().admit(part<TeamServer>().found(guest.object(), 1), hero().roleID);
    part<sandbox::MapServer>().travel(*part<PeopleServer>().sessionOf(guest.object()), "cave", 32,
                                      18);
    client->GroupReqFollow();
    ASSERT_TRUE(until([] { return world::mapId() == "cave"; }));
    // Gives the following time to settle in the cave before the hero walks out of it.
    pass(2);
    leaveDungeon();
    ASSERT_TRUE(until([] { return world::mapId() == "field"; }));
    // The leader is still in the cave. If following went on, these seconds would pull the hero
    // back in.
    pass(3);
    EXPECT_EQ(world::mapId(), "field");
    EXPECT_EQ(DisplayMap::mFollowTargetID, 0);
}

TEST_F(Teams, AFollowerWhoTapsTwiceToLeaveADungeonGoesOnFollowing)
{
    const sandbox::Guest guest(*server,
                               {.account = "guest", .name = "远客", .job = 101, .gender = 201});
    sandbox::Session& leader = *part<PeopleServer>().sessionOf(guest.object());
    auto& dungeons = part<sandbox::DungeonServer>();
    part<TeamServer>().admit(part<TeamServer>().found(guest.object(), 1), hero().roleID);
    for (sandbox::Session* const one : {&leader, part<PeopleServer>().sessionOf(hero().roleID)})
        dungeons.enter(*one, "ghcj", 1);
    ASSERT_TRUE(until([] { return world::mapId() == "ghcj"; }));
    client->GroupReqFollow();
    ASSERT_TRUE(until([] { return DisplayMap::mFollowTargetID != 0; }));
    // The leader leaves first, so leaving brings the hero to him and not away from him. Unlike in
    // the cave, following has to survive, even when the exit is used twice.
    dungeons.goHome(leader);
    leaveDungeon();
    leaveDungeon();
    ASSERT_TRUE(until([] { return world::mapId() == "village"; }));
    pass(2);
    EXPECT_EQ(DisplayMap::mFollowTargetID, guest.object());
}

TEST_F(Teams, ANewVoteBeginsWithoutTheAnswersOfTheLast)
{
    leadWith(PeopleServer::Mage);
    leadWith(PeopleServer::Archer);
    const auto vote = shown<TeamInFBTipData>();
    // Writes one character for each member, x for a tick and - for none, in the order of the
    // vote's sprites.
    const auto ticks = [&] {
        Text marks;
        for (const Ref<Sprite>& tick : vote->Gou)
            marks += tick->spriteName() == "img_duihao" ? 'x' : '-';
        return marks;
    };

    part<sandbox::TeamDungeonServer>().callVote(session(), "洞穴");
    frames();
    // The two sandbox members agree at once, and the hero, in the first place, hasn't answered.
    // His tap completes the vote and closes it.
    EXPECT_EQ(ticks(), "-xx");
    tap("Button2BG");
    frames();
    EXPECT_EQ(requests("zdfb", 800).at(0).message<Zdfb::C2SMemberAnswer>()->nAnswer, 2);
    EXPECT_EQ(ticks(), "xxx");
    EXPECT_FALSE(vote->mObj->active());

    silenceServer();
    const auto offer = make<Zdfb::S2CLeaderWantEnter>();
    offer->bCanBuy = true;
    replyToWindow(28, 100, offer);
    // A new offer has to clear the ticks and make the button usable again, both left over from the
    // vote before.
    EXPECT_EQ(ticks(), "---");
    EXPECT_FALSE(vote->Button2BG->grey());
    const auto confirmed = make<Zdfb::S2CMemberAnswer>();
    confirmed->strMemberRoleID = std::to_string(hero().roleID);
    tap("Button2BG");
    replyToWindow(28, 200, confirmed);
    EXPECT_EQ(requests("zdfb", 800).size(), 1);
    // Two taps 3 seconds apart without an answer in between: the pause alone must not allow a
    // second purchase.
    for (int taps = 0; taps < 2; ++taps) {
        tap("Button3BG");
        pass(3);
    }
    EXPECT_EQ(requests("zdfb", 800).size(), 1) << "it pays for an entry";
    // The confirmation ends the wait for the purchase, yet doesn't permit another one in the same
    // vote. Only the next offer does.
    replyToWindow(28, 200, confirmed);
    tap("Button3BG");
    frames();
    EXPECT_TRUE(requests("zdfb", 800).empty()) << "he has bought one";
    replyToWindow(28, 100, offer);
    tap("Button3BG");
    frames();
    EXPECT_EQ(requests("zdfb", 800).size(), 1) << "another vote";
    offer->bCanBuy = false;
    replyToWindow(28, 100, offer);
    tap("Button3BG");
    frames();
    EXPECT_TRUE(requests("zdfb", 800).empty()) << "it isn't for sale";

    // Leaving the team closes the vote without sending an answer in the hero's name.
    reply(Id::S_C_Leave_Group);
    EXPECT_FALSE(vote->mObj->active());
    EXPECT_TRUE(requests("zdfb", 800).empty());
}

TEST_F(Teams, AVoteEndsWhenSomebodyDoesNotAnswer)
{
    const sandbox::Guest guest(
        *server, sandbox::Role{.account = "guest", .name = "远客", .job = 101, .gender = 201});
    client->CreateGroup(1);
    frames();
    // Lets the guest in on his application, without a tap on the list of requests.
    part<TeamServer>().teamOf(hero().roleID)->admitsUnasked = true;
    part<TeamServer>().apply(guest.object(), hero().mGroupID);
    const auto vote = shown<TeamInFBTipData>();
    const auto call = [&] {
        // The callback runs if the vote succeeds. The guest never answers, so any run of it is a
        // failure.
        part<sandbox::TeamDungeonServer>().callVote(
            session(), "洞穴", [](const auto&) { ADD_FAILURE() << "nobody has agreed for him"; });
        frames();
        tap("Button2BG");
        pass(20);
        EXPECT_TRUE(vote->mObj->active());
    };
    call();
    // 20 seconds after the hero's answer the vote is still open, and after 31 it has to be closed.
    pass(11);
    EXPECT_FALSE(vote->mObj->active());
    call();
    // The second vote ends by the other way: the one whose answer is missing leaves the team,
    // which must not turn the vote into a success.
    client->GroupKickMember(guest.object());
    pass(0.5);
    EXPECT_FALSE(vote->mObj->active());
}

TEST_F(Teams, ADoubleTapPassesOnOneThing)
{
    for (int32_t offers = 0; offers < 2; ++offers)
        part<sandbox::TeamDungeonServer>().offerLoot(session(), 4001);
    frames(10);
    // Two offers are open, so after the first is passed on the second can move under the finger.
    // It has to stay unanswered.
    doubleTap("teampickitem/Pass");
    EXPECT_EQ(requests("teampick", 100).size(), 1);
}

TEST_F(Teams, LootThatTheTablesLackWaitsForThePlayer)
{
    // The item has no entry in the tables, so the failed loading is expected and may not fail the
    // test.
    allowError("data/i/4000001");
    const auto offer = make<TeamPickUp::sPickInfos>();
    offer->sItemList.add(Value(ValueMap{{"sItemKey", 7}, {"sItemID", 4'000'001}, {"sPickTime", 3}})
                             .to<Ref<TeamPickUp::sPickItemInfo>>());
    replyToWindow(54, 1, offer);
    // One second longer than the time to choose. An item that can't be looked up gets no automatic
    // answer, but the player's own tap still sends its key.
    pass(4);
    EXPECT_TRUE(requests("teampick", 100).empty());
    tap("teampickitem/Pass");
    EXPECT_EQ(sent<TeamPickUp::cItemOperation>("teampick", 100)->cKey, 7);
}

TEST_F(Teams, LootIsRolledForByItselfUnlessThePlayerHasAnswered)
{
    const auto offer = make<TeamPickUp::sPickInfos>();
    // Key 7 comes twice and must make one row, so two rows are expected and not three.
    for (const int32_t key : {7, 8, 7})
        offer->sItemList.add(Value(ValueMap{{"sItemKey", key}, {"sItemID", 4001}, {"sPickTime", 3}})
                                 .to<Ref<TeamPickUp::sPickItemInfo>>());
    replyToWindow(54, 1, offer);
    EXPECT_EQ(readAll("teampickitem/name_lbl").size(), 2);

    tap("teampickitem/Pass");
    UIManager::CloseAll();
    // The panel is closed, yet the 3 seconds run on: 8 is rolled for by itself, while 7, already
    // passed on, gets no second answer.
    pass(4);
    Lines answers;
    for (const sandbox::Request& request : requests("teampick", 100)) {
        const auto answer = request.message<TeamPickUp::cItemOperation>();
        answers.push_back(std::to_string(answer->cKey) +
                          (answer->cType == 1 ? " rolls" : " passes"));
    }
    EXPECT_EQ(answers, (Lines{"7 passes", "8 rolls"}));

    replyToWindow(54, 1, offer);
    // The panel stays as long as a row is left: removing 8 leaves 7, the unknown 5 changes
    // nothing, and removing 7 closes it.
    for (const int32_t key : {8, 5, 7}) {
        EXPECT_TRUE(UIManager::IsPanelDisplay("teampickpanel"));
        const auto finished = make<TeamPickUp::sRemoveItem>();
        finished->sRemoveKey.add(key);
        replyToWindow(54, 2, finished);
    }
    EXPECT_FALSE(UIManager::IsPanelDisplay("teampickpanel"));
}

}
