/*
 * Plays the arena from the client's side, from the page of opponents to the fight and back. The
 * ArenaPage tests answer window 39 with messages of their own, let frames run, and then read
 * labels, cards and the requests that went out under "arena". The ArenaFight tests either announce
 * a battle in the same way or send a real challenge, which the sandbox server carries through with
 * maps and opponents. Since the client works frame by frame, a test has to let frames or seconds
 * pass between a cause and most of the effects it reads.
 */
#include "actors/actor/player3d.h"
#include "actors/animation/player3d_animator.h"
#include "actors/parts/player3d_weapon.h"
#include "core/global.h"
#include "main_screen/root/controller_show_ui_fun.h"
#include "messages/Arena.h"
#include "messages/GrabFlagWar.h"
#include "protocol/model_serializer.h"
#include "protocol/records/ghost.h"
#include "pvp/arena/arena_challenge_item_data.h"
#include "pvp/arena/arena_fight_data.h"
#include "pvp/arena/arena_panel_data.h"
#include "pvp/arena/arena_rewards.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/pvp/arena/arena_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/guest.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "tasks/xml_data_parse.h"
#include "tests/kit/pages.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

struct ArenaPage : Pages {
    void openArena() { openUnanswered(1010); }
    // Name and role id follow from the rank, so a test can tell players apart by one number: rank
    // 30 gives 斗者30 with the id 1030.
    static Ref<Arena::sArenaPlayerInfo> somebody(int32_t rank)
    {
        const auto player = make<Arena::sArenaPlayerInfo>();
        player->nRank = rank;
        player->ullRoleID = uint64_t(1000 + rank);
        player->strName = "斗者" + std::to_string(rank);
        player->nJob = 100;
        player->nGender = 200;
        return player;
    }
    // The first number counts the challenges already used, not those left: tellMain(2, ...) leaves
    // 5 - 2 = 3. The ranks are sent in the order given, and the page has to arrange them itself.
    void tellMain(int32_t used, std::initializer_list<int32_t> ranks)
    {
        const auto main = make<Arena::Msg_S_C_Arena_Answer_Main>();
        main->nCurCount = used;
        main->nMaxCount = 5;
        for (const int32_t rank : ranks)
            main->playerList.add(somebody(rank));
        replyToWindow(39, 1, main);
        frames(2);
    }
    // Reads the cards in the order of the grid, so the expected lists also check the places of the
    // players.
    static Lines cards()
    {
        Lines names;
        for (const auto& card :
             shownRows<ArenaChallengeItemData>(shown<ArenaPanelData>()->targets_grid))
            names.push_back(card->Name->text());
        return names;
    }
};

TEST_F(ArenaPage, ShowsTheBestInTheMiddle)
{
    openArena();
    // The lowest rank goes to the middle, the next to the left and the last to the right: 30, 4,
    // 12 becomes 12, 4, 30. A shorter answer must also take away the cards that are left over.
    tellMain(0, {30, 4, 12});
    EXPECT_THAT(cards(), ElementsAre("斗者12", "斗者4", "斗者30"));
    tellMain(0, {9});
    EXPECT_THAT(cards(), ElementsAre("斗者9"));
    tellMain(0, {});
    EXPECT_THAT(cards(), IsEmpty());
}

TEST_F(ArenaPage, StaysAtTheRankingUntilAChallengeIsRefused)
{
    openArena();
    tellMain(5, {30});
    tap("Boss3Button");
    frames();
    const auto best = make<Arena::Msg_S_C_Arena_Answer_Rank>();
    best->rankList.add(somebody(2));
    replyToWindow(39, 3, best);
    frames(2);
    passMidnight();
    // One challenge is free again after midnight, so the tap below challenges at once instead of
    // offering to sell one. The answer itself must leave the ranking on the page.
    tellMain(4, {31});
    EXPECT_THAT(cards(), ElementsAre("斗者2"));
    tellMain(4, {31});
    EXPECT_THAT(cards(), ElementsAre("斗者2")) << "unasked";

    // From here the page awaits the outcome of a challenge. A main answer now means a refusal, and
    // so it replaces the ranking, unlike the two before.
    tap("targets_grid/0/挑战");
    frames();
    tellMain(4, {32});  // the challenge was refused
    EXPECT_THAT(cards(), ElementsAre("斗者32"));
}

TEST_F(ArenaPage, ChallengesWhomTheCardShowsOnceOrWithAllThatIsLeft)
{
    openArena();
    setting("ARENA_CHALLENGE_ALL_LEVEL", "100");
    tellMain(4, {30, 4, 12});
    // Card 2 shows rank 30, hence the id 1030. One challenge is left, 5 - 4, so there is no
    // question about using them all, and the second tap must not disturb the first.
    tap("targets_grid/2/挑战");
    tap("targets_grid/2/挑战");
    frames();
    const auto once = sent<Arena::Msg_C_S_Arena_Notify_Fight>("arena", 102);
    EXPECT_EQ(once->strTargetRoleID, "1030");
    EXPECT_EQ(once->nTargetRank, 30);
    EXPECT_EQ(once->nFightTimes, 1);
    // A tap soon after a challenge is ignored, as the last tap of this test shows, so time has to
    // pass before the next one.
    pass(2.1);

    tellMain(2, {30, 4, 12});
    tap("targets_grid/1/挑战");
    frames();
    // Uses up what is left of the five: 5 - 2 = 3 fights in a single request.
    tap("全部用完");
    frames();
    EXPECT_EQ(sent<Arena::Msg_C_S_Arena_Notify_Fight>("arena", 102)->nFightTimes, 3);
    tap("targets_grid/0/挑战");
    frames();
    EXPECT_FALSE(shown("全部用完")) << "he is on his way to the arena";
}

TEST_F(ArenaPage, SellsAChallengeAndThenFightsTheSame)
{
    openArena();
    // With five of five used, the tap offers to sell a challenge, and agreeing sends request 105
    // without a body.
    tellMain(5, {30, 4, 12});
    tap("targets_grid/0/挑战");
    frames();
    tap("确定");
    frames();
    EXPECT_THAT(sent(), ElementsAre("arena 105 "));
    // The first card showed rank 12 and now shows rank 8. The purchase must remember whom he
    // chose, so the fight goes to 1012 and not to 1008.
    tellMain(5, {7, 8, 9});  // meanwhile the page shows other opponents
    const auto count = make<Arena::Msg_S_C_Arena_Answer_Enter_Count>();
    count->nCurCount = 4;
    replyToWindow(39, 5, count);
    frames();
    EXPECT_EQ(sent<Arena::Msg_C_S_Arena_Notify_Fight>("arena", 102)->strTargetRoleID, "1012");
    EXPECT_EQ(read("ChallengeTimes"), Global::GetTip("A_P_L_10547", 1, 5)) << "if it is refused";
    EXPECT_TRUE(shown("targets_grid/0/RedPoint"));
    // The same answer once more must not start another fight: the remembered opponent is used up
    // by the first.
    replyToWindow(39, 5, count);
    frames();
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(ArenaPage, OffersOthersEverySixSeconds)
{
    openArena();
    tellMain(0, {3});
    tap("ChangeButton");
    // A second tap within the pause is dropped. The caption gives whole seconds rounded down, so
    // it reads 5 right after the tap and 0 while half a second is still left.
    tap("ChangeButton");
    frames();
    EXPECT_EQ(read("ChangeButtonDesc"), "5秒");
    pass(5.5);
    EXPECT_EQ(read("ChangeButtonDesc"), "0秒");
    tap("ChangeButton");
    frames();
    // Three taps so far have led to one request. Asking for the requests also takes them away, so
    // the 1 at the end counts the last tap alone.
    EXPECT_EQ(requests("arena", 101).size(), 1);
    // 5.5 and 0.6 seconds together go beyond the six, and the button gets its usual caption back.
    pass(0.6);
    EXPECT_EQ(read("ChangeButtonDesc"), "换一批");
    tap("ChangeButton");
    frames();
    EXPECT_EQ(requests("arena", 101).size(), 1);
}

TEST_F(ArenaPage, TellsWhoFoughtWhomAndHowItEnded)
{
    openArena();
    const Text me = hero().mName;
    // The seconds lie on both sides of each change of unit: 59 and 60, 3599 and 3600. 90000
    // seconds are 25 hours and count as one day, as parts of a unit are dropped.
    const struct {
        const char *winner, *attacker;
        int32_t swapped, seconds;
        const char *time, *words;
    } cases[] = {
        {"me", "me", 1, 0, "刚刚", "你击败了小乙，取代了他的第7名"},
        {"me", "me", 0, 59, "59秒前", "你击败了小乙，排名不变"},
        {"小乙", "me", 0, 60, "1分钟前", "你挑战小乙，败下阵来，排名不变"},
        {"小乙", "小乙", 1, 3599, "59分钟前", "小乙击败了你，你降至第9名"},
        {"小乙", "小乙", 0, 3600, "1小时前", "小乙击败了你，排名不变"},
        {"me", "小乙", 0, 90000, "1天前", "小乙向你挑战，被你击退"},
    };
    for (const auto& [winner, attacker, swapped, seconds, time, words] : cases) {
        // The hero's name is known only at run time, so the table says "me" and it is replaced
        // here.
        const auto nameOf = [&](const Text& who) { return who == "me" ? me : who; };
        const auto fight = make<Arena::sArenaHisInfo>();
        fight->strWinerName = nameOf(winner);
        // The winner is a plain C string. Without the conversion to Text, the comparison would be
        // one of pointers.
        fight->strLoserName = Text(winner) == "me" ? "小乙" : me;
        fight->strAttackName = nameOf(attacker);
        fight->nIsExchangeRank = swapped;
        // Both ranks are those from before the fight. If they are swapped, the winner moves from 9
        // to 7 and the loser from 7 to 9, which are the numbers in the expected words.
        fight->nWinerRank = 9;
        fight->nLoserRank = 7;
        fight->nBattleTime = seconds;
        const auto history = make<Arena::Msg_S_C_Arena_Answer_History>();
        history->hisList.add(fight);
        replyToWindow(39, 4, history);
        frames();
        EXPECT_EQ(read("arenawaritem/Time"), time);
        EXPECT_EQ(read("arenawaritem/Desc"), words);
    }
}

TEST_F(ArenaPage, ClaimsTheRewardOfItsPlaceOnce)
{
    openArena();
    const auto info = make<Arena::Msg_S_C_Arena_Update_Award_Info>();
    // "101~0" has no upper end and must read as place 101 and beyond. The tier marked bSelf, here
    // "4", also fills the player's own row.
    for (const char* const places : {"3", "4", "101~0"}) {
        const auto tier = make<Arena::sArenaAwardInfo>();
        tier->strRank = Text(places);
        tier->bSelf = Text(places) == "4";
        info->awardList.add(tier);
    }
    replyToWindow(39, 6, info);
    frames();
    EXPECT_EQ(read("own/Rank"), "第4名");
    EXPECT_TRUE(shown("tiers_grid/第101名以后"));
    tap("GetMyRewardCollider");
    tap("GetMyRewardCollider");
    frames();
    EXPECT_EQ(requests("arena", 107).size(), 1);
    // State 1 means that the reward was claimed. The button is looked for without further frames,
    // so it must go as soon as the answer is handled.
    info->nAwardState = 1;
    replyToWindow(39, 6, info);
    EXPECT_FALSE(shown("GetMyRewardCollider"));
}

TEST_F(ArenaPage, OffersTheRewardOfANewDayWhileItIsOpen)
{
    openArena();
    tap("GetRewardButton");
    const auto claimed = make<Arena::Msg_S_C_Arena_Update_Award_Info>();
    claimed->nAwardState = 1;
    replyToWindow(39, 6, claimed);
    // Takes away what was sent so far, so that request 106 can only come from the midnight below.
    sent();
    passMidnight();
    EXPECT_THAT(sent(), Contains("arena 106 "));

    // Closes just the rewards; after that a new day gives no reason to ask for them.
    shown<ArenaPanelData>()->rewards->RewardCloseClick();
    passMidnight();
    EXPECT_THAT(sent(), Not(Contains("arena 106 ")));
}

// Offers two ways into a fight. begin() announces one by message alone, with a clock of the test's
// choosing and no opponent on the map; challenge() goes through the sandbox server, which also
// changes the map.
struct ArenaFight : Playing {
    void begin(int32_t seconds)
    {
        const auto battle = make<Arena::Msg_S_C_Arena_Answer_Battle_Info>();
        battle->strTargetName = Text("宗师");
        battle->nJob = 100;
        battle->nGender = 200;
        // The id under which the opponent is looked up among the ghosts of the map; the test of
        // his level adds a ghost with this id.
        battle->nID = 77;
        battle->nRemainTime = seconds;
        replyToWindow(39, 8, battle);
        frames();
    }
    void challenge()
    {
        const auto challenge = make<Arena::Msg_C_S_Arena_Notify_Fight>();
        challenge->strTargetRoleID = std::to_string(sandbox::PeopleServer::Mage);
        challenge->nFightTimes = 1;
        Global::SendLuaMsg("arena", 102, challenge);
        // A failed ASSERT leaves just this helper. The calling test would go on, with the failure
        // recorded.
        ASSERT_TRUE(until([] { return bool(shown("arenafight/fubenTime")); }));
    }
    // Takes the lock on walking and two parts of the main screen together. A false result
    // therefore doesn't tell which of them still holds him.
    static bool isFree()
    {
        return !XmlDataParse::mInstance->LockMouseClickMove && shown("Buttons") &&
               shown("onlinereward");
    }
};

TEST_F(ArenaFight, IsWithOneWhoLooksAndStrikesAsThePlayerDoes)
{
    const auto challenge = make<Arena::Msg_C_S_Arena_Notify_Fight>();
    challenge->strTargetRoleID = std::to_string(sandbox::PeopleServer::Mage);
    challenge->nFightTimes = 1;
    Global::SendLuaMsg("arena", 102, challenge);
    Ref<Player3D> foe;
    // The opponent has the object type of a monster but is drawn as a Player3D. Animator and
    // weapon may come later than the object, so the wait covers all three before they are used.
    ASSERT_TRUE(until([&] {
        for (const Ref<DisplayPixesObject>& object : DisplayMap::mLayerMid->mObjs)
            if (object->mObjectType == InterMsg::InterGhost::GHOST_TYPE_MONSTER)
                foe = object.as<Player3D>();
        return foe && foe->playerAnimator && foe->playerWeapon;
    }));
    EXPECT_TRUE(foe->saveClothMode->name().starts_with("61002"));
    EXPECT_TRUE(foe->playerWeapon->node()->name().starts_with("51002"));
    // The hero does nothing here, so the skill must be the opponent's own doing.
    EXPECT_TRUE(until([&] { return foe->IsState(Player3DAnimator::STATE_SKILL1); }, 20));
}

TEST_F(ArenaFight, HoldsTheHeroUntilHeLeaves)
{
    const ValueList hooks = hear("hook");
    begin(30);
    EXPECT_FALSE(isFree());
    EXPECT_FALSE(shown("onlinereward"));
    // The hook comes about four seconds into the fight: not yet after 3.5, and once by 4.1.
    pass(3.5);
    EXPECT_THAT(hooks, IsEmpty());
    pass(0.6);
    EXPECT_EQ(hooks.size(), 1);
    // That makes 31.1 seconds, past the 30 of the clock, so the button for leaving is gone.
    pass(27);
    EXPECT_FALSE(shown("arenafight/mLeaveButton"));

    begin(30);  // the next fight has its own clock and its way out
    EXPECT_TRUE(shown("arenafight/mLeaveButton"));
    EXPECT_EQ(read("fubenTime"), "00:00:30");
    // Leaving the map is what gives the controls back; the end of the clock isn't needed for it.
    reply(Id::cNotifyMapLeave);
    frames();
    EXPECT_TRUE(isFree());
}

TEST_F(ArenaFight, TellsTheFoesLevelOnceHeIsThere)
{
    begin(30);
    // No ghost with the id 77 is on the map yet, so the label has to stay empty.
    const Ref<Label> level = findNode("UI")->below<ArenaFightData>()->foe->Level;
    EXPECT_EQ(level->text(), "");
    const auto foe = make<InterMsg::InterGhost>();
    foe->mLevel = 85;
    client->mMap->mGhosts.set(77, foe);
    frames();
    EXPECT_EQ(level->text(), "85级");
}

TEST_F(ArenaFight, LeadsBackToTheArenasPageWhereverHeWasCalledFrom)
{
    for (const char* const land : {"field", "shijie1"}) {
        part<sandbox::MapServer>().travel(session(), land, 30, 30);
        ASSERT_TRUE(until([&] { return world::mapId() == land; }));
        pass(1);
        challenge();
        tap("arenafight/mLeaveButton");
        EXPECT_TRUE(until([] { return bool(shown<ArenaPanelData>()); })) << land;
        EXPECT_EQ(world::mapId(), land);
        // Otherwise the page of the first round would still be open and would satisfy the second
        // at once.
        UIManager::CloseAll();
    }
}

TEST_F(ArenaFight, ShowsWhoIsBeatenHisNewPlaceOnTheOpenPage)
{
    // Taken before the guest comes, since session() hands out whoever came last.
    sandbox::Session& own = session();
    SystemOpenUtil::OpenPanel(1010);
    frames(20);
    tap("Boss3Button");
    frames(20);
    auto& arena = part<sandbox::ArenaServer>();
    ASSERT_EQ(read("MyRankLable"), std::to_string(arena.placeOf(own)));

    sandbox::Guest rival(*server, {.account = "guest", .name = "阿青", .job = 101, .gender = 201});
    sandbox::Session& challenger = session();  // the guest has come last
    // The challenger's place before the fight. The two swap places, so this is what the hero's
    // label must show in the end.
    const int32_t below = arena.placeOf(challenger);
    const auto challenge = make<Arena::Msg_C_S_Arena_Notify_Fight>();
    challenge->strTargetRoleID = std::to_string(hero().roleID);
    challenge->nTargetRank = challenge->nFightTimes = 1;
    // The guest has no client that would pack the message, so it is serialized here and sent as
    // the bytes of a common message, with their length before them.
    const Bytes words = ModelSerializer().write(Value(challenge));
    rival.send(Id::cReqCommonLuaMsg, Text("arena"), 102, int32_t(words.size()),
               Text(words.begin(), words.end()));
    ASSERT_TRUE(until([&] { return challenger.role->state<sandbox::Whereabouts>().map == "jjc"; }));
    // Counts everything on the challenger's land as killed by him, which decides the fight without
    // waiting for the blows.
    for (const auto& [id, thing] : part<sandbox::MapServer>().landOf(challenger).things)
        arena.onKill(challenger, thing);
    frames(20);
    EXPECT_EQ(read("MyRankLable"), std::to_string(below));
    EXPECT_TRUE(shown("BackMainButton")) << "he still reads the ranking";
}

TEST_F(ArenaFight, GivesWayToABattleThatCallsHim)
{
    auto& dungeons = part<sandbox::DungeonServer>();
    challenge();
    // The lost fight would lead back to the arena's page, but the next map calls at once and must
    // win.
    dungeons.tellResult(session(), {sandbox::DungeonServer::Result::Lost});
    dungeons.enter(session(), "flagwar");
    const auto field = make<GrabFlagWar::Msg_S2C_FieldInfo>();
    field->nCreditMax = 300;
    replyToWindow(43, 3, field);
    ASSERT_TRUE(until([] { return world::mapId() == "flagwar"; }));
    // Time enough for the arena's page to turn up if it still wanted to.
    pass(5);
    EXPECT_FALSE(shown<ArenaPanelData>());
    EXPECT_EQ(read("threeboundaryduelleftpanel/own/score_lbl"), "0/300");
}

TEST_F(ArenaFight, GivesWayToTheWholeMainScreen)
{
    begin(30);
    EXPECT_FALSE(isFree());
    // A call for the whole main screen ends the hold although the 30 seconds have hardly begun.
    MsgDispatch::SendMsg("ControllerShowUIFun",
                         ControllerShowData{ControllerShowData::EventType::All, true});
    frames();
    EXPECT_FALSE(shown("ControlShow"));
    EXPECT_TRUE(isFree());
}

TEST_F(ArenaFight, EndsWithTheSession)
{
    begin(30);
    // The lock lives in a shared instance, so it would outlast the session if the fight didn't
    // release it on this message.
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    frames();
    EXPECT_FALSE(XmlDataParse::mInstance->LockMouseClickMove);
    EXPECT_FALSE(shown("ControlShow"));
}

}
