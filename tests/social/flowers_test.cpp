/*
 * Plays the giving and receiving of flowers against sandbox servers, whose friendships, guilds,
 * belongings and titles the tests change directly. For a gift, meet puts a receiver on the recent
 * list and hold fixes the number of flowers before the panel opens. After openGiving the server
 * does not answer by itself, so a test looks at the request and then replies with answerGift.
 */
#include "engine/render/particles.h"
#include "engine/widgets/label.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/CommonSpace.h"
#include "messages/FlowerSystem.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/people_server.h"
#include "settings/setting3d_static.h"
#include "social/gifts/flower_accept_panel_data.h"
#include "social/gifts/flower_system_logic.h"
#include "social/player_card/ranked_player_card.h"
#include "tests/kit/pages.h"

using LogicLibrary::FlowerMember;
using LogicLibrary::FlowerSystemLogic;
using sandbox::FriendServer;
using sandbox::PeopleServer;
using testing::IsEmpty;

namespace {

constexpr int32_t rose = 7901, bunch = 7902;

struct Flowers : Pages {
    using People = PeopleServer;

    static Ref<FlowerSystemLogic> logic() { return ModelManager::Get<FlowerSystemLogic>(); }
    // The role must be known to PeopleServer, because the result of find is used at once.
    void meet(int64_t role) const
    {
        const auto member = make<FlowerMember>();
        member->facade = PeopleServer::facadeOf(*part<PeopleServer>().find(role));
        logic()->AddRecentMember(member);
    }
    // Takes away what he has of the flower before giving, so count is the number he ends up with
    // and not an addition.
    void hold(int32_t flower, int32_t count) const
    {
        const auto& own = session().role->state<sandbox::Belongings>();
        part<sandbox::BelongingsServer>().subtract(session(), flower, own.count(flower));
        give(flower, count);
    }
    void openGiving(const Value& receiver = {}) { openUnanswered(1204, receiver); }
    void answerGift(int64_t role) const
    {
        const auto receiver = make<FlowerSystem::S_C_GivePlayerInfo>();
        receiver->facadeInfo = PeopleServer::facadeOf(*part<PeopleServer>().find(role));
        replyToWindow(99, 5, receiver);
    }
};

}

TEST_F(Flowers, WhoGetsSomeAgainComesToTheFrontOfTheLastTen)
{
    // Ten people fill the list. 911 moves to the front without being entered twice, and 921 then
    // pushes out the oldest, 912. The order is 921, 911, 920 down to 913.
    for (int64_t role = 911; role < 921; ++role)
        meet(role);
    meet(911);
    meet(921);
    const List<Ref<FlowerMember>>& recent = logic()->givenMemData;
    ASSERT_EQ(recent.size(), 10);
    EXPECT_EQ(recent[0]->role(), 921);
    EXPECT_EQ(recent[1]->role(), 911);
    EXPECT_EQ(recent[9]->role(), 913);
}

TEST_F(Flowers, AFriendGetsWhatIsHeldAtOnce)
{
    // The two are friends, so no question about strangers comes between the tap and the gift.
    part<FriendServer>().askFriendship(session().role->id, People::Mage);
    frames();
    meet(People::Mage);
    hold(bunch, 1);
    hold(rose, 20);
    openGiving();
    tap("九十九朵玫瑰/赠送");
    pass(3);
    tap("九十九朵玫瑰/赠送");
    const auto gift = sent<FlowerSystem::C_S_ClickGiveButton>("flower", 103);
    EXPECT_EQ(gift->strTargetRoleId, "902");
    EXPECT_EQ(gift->nFlowerType, 2);
    EXPECT_EQ(gift->nNum, 1);

    answerGift(People::Mage);
    tap("玫瑰/赠送");
    // His roses grow from 20 to 25 while the question is open. The first 全部使用 sends nothing, as he
    // had agreed to 20; the second, after a moment, sends all 25.
    hold(rose, 25);
    tap("全部使用");
    EXPECT_THAT(requests("flower", 103), IsEmpty()) << "there are more than he was told of";
    pass(0.3);
    tap("全部使用");
    EXPECT_EQ(sent<FlowerSystem::C_S_ClickGiveButton>("flower", 103)->nNum, 25);
}

TEST_F(Flowers, WhoHasOnlyAGuildIsOfferedItsMembersOnceTheyAreTold)
{
    auto& guilds = part<sandbox::GuildServer>();
    guilds.admit(guilds.found(session().role->id, "【1服】白鹿书院"), People::Novice);
    frames();
    // Without the client's own list the panel must wait until the server tells the members. That
    // is why it is opened with a server that answers, not through openGiving.
    client->mGuildList.clear();
    SystemOpenUtil::OpenPanel(1204);
    pass(0.5);
    EXPECT_EQ(read("flowersystempanel/name_lbl"), "小荷");
}

TEST_F(Flowers, AStrangerAndAPriceAreAskedAboutEachByItself)
{
    meet(People::Dancer);
    hold(bunch, 1);
    // Without a single rose the gift has to be paid for, which asks a question of its own.
    hold(rose, 0);
    openGiving();
    tap("九十九朵玫瑰/赠送");
    EXPECT_THAT(requests("flower", 103), IsEmpty());
    EXPECT_EQ(read("gou_lbl"), "本次登录不再提示");
    // Ticking the box silences the question about strangers, so the next bunch goes out at once.
    // It must not silence the question about the price. The one bunch can be given twice because
    // no server takes it away.
    tap("gouObj_go/box");
    tap("确定");
    sent<FlowerSystem::C_S_ClickGiveButton>("flower", 103);
    answerGift(People::Dancer);
    tap("九十九朵玫瑰/赠送");
    sent<FlowerSystem::C_S_ClickGiveButton>("flower", 103);
    answerGift(People::Dancer);
    tap("玫瑰/赠送");
    EXPECT_THAT(requests("flower", 103), IsEmpty()) << "it costs diamonds";
}

TEST_F(Flowers, NobodyElseGetsThemWhileTheReceiverIsLookedUp)
{
    meet(People::Dancer);
    // The panel is opened for someone who is not on the recent list, and his details never arrive.
    // Until they do nobody is chosen, and the gift may not fall to the dancer on the list.
    const auto wanted = make<Ranking3DDetailData::OpenParam>();
    wanted->roleid = People::Mage;
    openGiving(wanted);
    tap("九十九朵玫瑰/赠送");
    EXPECT_THAT(requests("flower", 103), IsEmpty());
    EXPECT_FALSE(shown("chosen_go"));
}

TEST_F(Flowers, WhomHeChoosesMeanwhileStaysChosen)
{
    meet(People::Dancer);
    const auto wanted = make<Ranking3DDetailData::OpenParam>();
    wanted->roleid = People::Mage;
    // The delay leaves time to choose another before the wanted receiver is known. When she
    // arrives she is listed, but the choice stays as he made it.
    server->latency = 2;
    SystemOpenUtil::OpenPanel(1204, wanted);
    frames(10);
    tap("柳如烟/bg");
    pass(2.5);
    EXPECT_TRUE(shown("苏晚晴"));
    EXPECT_EQ(read("chosen_go/name_lbl"), "柳如烟");
}

TEST_F(Flowers, WhoComesIntoAnEmptyListIsChosenAndKeepsHisNewCharm)
{
    openGiving();
    tap("receivers/friend_btn");
    EXPECT_FALSE(shown("chosen_go"));
    part<FriendServer>().askFriendship(session().role->id, People::Mage);
    frames();
    EXPECT_EQ(read("chosen_go/name_lbl"), "苏晚晴");

    const auto told = make<FlowerSystem::S_C_GivePlayerInfo>();
    told->facadeInfo = PeopleServer::facadeOf(*part<PeopleServer>().find(People::Mage));
    // The answer to a gift brings a new charm. Going to another tab and back must show 777 and not
    // the figure that came with the list of friends.
    told->facadeInfo->nWeekCharm = 777;
    replyToWindow(99, 5, told);
    tap("receivers/union_btn");
    tap("receivers/friend_btn");
    EXPECT_EQ(read("charm_lbl"), "777");
}

TEST_F(Flowers, TheFigureStaysAsHeHasTurnedItWhileFriendshipsChange)
{
    meet(People::Mage);
    openGiving();
    const Ref<Node> figure = shown("model_go/ModelBase");
    // Turned by hand, the figure shows whether it is built anew: that would set the angle back,
    // which must not happen when its receiver merely becomes a friend.
    figure->setLocalEuler({0, 100, 0});
    part<FriendServer>().askFriendship(session().role->id, People::Mage);
    frames();
    EXPECT_NEAR(figure->localEuler().y, 100, 0.1);
    // The counter-check: with another receiver the angle does change.
    meet(People::Dancer);
    tap("receivers/recent_btn");
    EXPECT_GT(std::abs(figure->localEuler().y - 100), 1) << "that is another one";
}

TEST_F(Flowers, NoNextTitleIsNamedOnceHeHasThemAll)
{
    silenceServer();
    openPanel("flowerwordpanel");
    // The first value is below every title and the second meant to be beyond the last, where no
    // next one may be named.
    for (const int32_t value : {0, 1'000'000'000}) {
        const auto state = make<FlowerSystem::S_C_FlowerLanguagePanel>();
        state->nFloralValue = value;
        replyToWindow(99, 2, state);
        EXPECT_EQ(bool(shown("下一称号")), value == 0);
    }
}

TEST_F(Flowers, ATapOnANameInTheNewsOpensHisCard)
{
    openGiving();
    const auto news = make<FlowerSystem::S_C_SendFlowerPanel>();
    news->listSendInfo.add(make<FlowerSystem::RecodeInfo>());
    news->listSendInfo[0]->strPlayerName = "柳如烟";
    news->listSendInfo[0]->strRoleId = std::to_string(People::Dancer);
    replyToWindow(99, 1, news);
    const auto label = shown("flowerEvent_lbl")->component<Label>();
    // The finger must hit the name itself, not the middle of the label. If there is no such link,
    // the test stops before the position is used.
    const std::optional<Vec2> name = sandbox::Finger::linkIn(label, "柳如烟");
    ASSERT_TRUE(name);
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        Input::feed(Touch{0, phase, *name});
        frames(1);
    }
    frames();
    const auto asked = requests(Id::cReqInfoPlayer);
    ASSERT_EQ(asked.size(), 1);
    // The news shows a name, but the card is asked for by the role that came with it.
    EXPECT_EQ(std::get<0>(asked[0].as<int64_t, Text>()), People::Dancer);
}

TEST_F(Flowers, AStandInReturnsARoseThatGrowsOld)
{
    const auto gift = make<FlowerSystem::C_S_ClickGiveButton>();
    gift->strTargetRoleId = std::to_string(People::Dancer);
    gift->nFlowerType = 2;
    gift->nNum = 1;
    Global::SendLuaMsg("flower", 103, gift);
    frames();
    // Moves the returned gift back by 2 * 3600 seconds, which the panel has to show as two hours.
    // The frames before this are needed for the gift to be there.
    session().role->state<sandbox::Flowers>().received[0].time -= 2 * 3600;
    openPanel("floweracceptpanel");
    frames();
    const Ref<FlowerAcceptItemData> newest = shown<FlowerAcceptItemData>();
    EXPECT_EQ(read(newest->name_lbl->node()), "柳如烟 送来了 玫瑰");
    EXPECT_EQ(read(newest->time_lbl->node()), "2小时前");
}

TEST_F(Flowers, APhraseBringsItsTitleAndThoseBeforeIt)
{
    session().role->state<sandbox::Flowers>().floralValue = 2000;
    const auto wish = make<FlowerSystem::C_S_Activate_Floral>();
    // Phrase 3 brings the titles 1010 and 1011, while 1012 belongs to a later one.
    wish->nAchieveId = 3;
    Global::SendLuaMsg("flower", 104, wish);
    frames();
    const auto& titles = session().role->state<sandbox::Titles>().owned;
    EXPECT_TRUE(titles.contains(1010) && titles.contains(1011));
    EXPECT_FALSE(titles.contains(1012));
}

TEST_F(Flowers, PetalsRainOnceAtATimeAndAgainAfterwards)
{
    // With the effect hidden in the settings no petals would fall at all.
    Setting3DStatic::hideFlowerEffect = false;
    const auto rains = [] {
        return bool(Global::uiMsgReceive->uiEffectPanel->below<ParticleSystem>());
    };
    const auto rain = [&] {
        reply(Id::cNotifyAlert, int32_t(2000), int32_t(0), Text("flower_999_effect"));
        pass(1);
        return rains();
    };
    EXPECT_TRUE(rain());
    // By now the first rain is over and cleared away. The second must start again, so nothing may
    // still hold it to be running.
    pass(30);
    EXPECT_FALSE(rains());
    EXPECT_TRUE(rain());
}
