/*
 * Checks what a married player sees of the mate, and the row of a person he follows. Couples
 * silences the server, so the panel learns about the marriage from tellCouple and about players
 * from describe. The mate can be named once both have spoken of the same role. Spouse instead
 * leaves the entry to the test, which needs a role that is married beforehand.
 */
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "marriage/couple/marry_fan_item_data.h"
#include "marriage/couple/marry_system_logic.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "sandbox/marriage/marriage_server.h"
#include "social/player_card/ranked_player_card.h"
#include "tables/love_value_addDB.h"
#include "tests/kit/playing.h"

using LogicLibrary::MarrySystemLogic;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct Couples : Playing {
    Couples() : Playing(Beginner)
    {
        silenceServer();
        hero().mMarryState = MarrySystemLogic::Married;
    }

    static constexpr int64_t mateRole = 904;
    // The wedding time is counted back in seconds from the local clock: 49 hours put it 176400
    // seconds before now.
    void tellCouple(int64_t hoursSinceWedding, bool isMateOnline = true,
                    int64_t mate = mateRole) const
    {
        const auto couple = make<MarrySystem::S_C_MarriagePanel>();
        couple->strTargetRoleId = std::to_string(mate);
        couple->nMarryDay = uint64_t(TimeFormatHelper::ConvertDateTimeSecondInt(Clock::local()) -
                                     hoursSinceWedding * 3600);
        couple->nMateOnlineState = isMateOnline;
        replyToWindow(102, 1, couple);
    }
    // The record has to be filled before the message goes out, since the message carries just the
    // two ids. Each call uses object 77, so describing a second player writes over the first.
    static void describe(int64_t role, const Text& name, int32_t sex)
    {
        constexpr uint32_t object = 77;
        const auto player = Global::mInterClient->miniGhostOrCreate(object);
        player->mID = object;
        player->roleID = role;
        player->mName = name;
        player->mGhostGender = sex;
        MsgDispatch::SendMsg(Id::cResInfoPlayer,
                             ValueMap{{"player_id", object}, {"role_id", role}});
        frames();
    }
};

struct Spouse : Playing {
    Spouse() : Playing(Nobody) {}
};

TEST_F(Spouse, IsKnownFromTheEntryOn)
{
    const sandbox::Role role = createRole(Veteran);
    // The marriage must be in the server's state before the role enters, because the name is
    // expected without any panel being opened.
    role.state<sandbox::Marriage>() = {
        .status = sandbox::Marriage::Married, .mate = 904, .mateName = "【1服】阿青"};
    enterAs(role);
    EXPECT_EQ(hero().mCoupleName, "【1服】阿青");
}

TEST_F(Couples, CountWholeDays)
{
    openPanel("marrycouplepanel");
    EXPECT_THAT(requests("marrySystem", 100), SizeIs(1));
    // Days are cut, not rounded: 23 hours make 0 days and 49 hours make 2.
    tellCouple(23);
    EXPECT_EQ(read("loveDates"), "相守0天");
    tellCouple(49);
    EXPECT_EQ(read("loveDates"), "相守2天");
}

TEST_F(Couples, StandSideBySideOnceTheMateIsKnown)
{
    openPanel("marrycouplepanel");
    tellCouple(1, false);
    // Details of role 905 must not be taken for those of mate 904.
    describe(905, "somebody else", 201);
    EXPECT_EQ(read("husband/name_lbl"), "");
    tap("赠花");
    EXPECT_FALSE(shown("flowersystempanel"));

    describe(mateRole, "甲", 200);
    EXPECT_EQ(read("husband/name_lbl"), "甲");
    EXPECT_EQ(read("wife/nickName_lbl"), "甲的仙侣");
    // Despite its name, online_go is shown for the one who is away, and it goes once the mate is
    // reported online.
    EXPECT_TRUE(shown("husband/online_go"));
    EXPECT_FALSE(shown("wife/online_go"));
    tellCouple(1);
    EXPECT_FALSE(shown("husband/online_go"));

    // A new mate id without details must also end the use of the old mate's details.
    tellCouple(1, true, 906);
    tap("赠花");
    EXPECT_FALSE(shown("flowersystempanel")) << "it isn't known yet who that is";
}

TEST_F(Couples, GiveTheirFlowersToEachOtherWhoeverElseIsLookedUp)
{
    openPanel("marrycouplepanel");
    tellCouple(1);
    describe(mateRole, "甲", 200);
    // This overwrites the record that described the mate, so the flowers reach 904 only if the
    // panel goes by the mate's role and not by the last answer.
    describe(905, "somebody else", 200);
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    tap("赠花");
    EXPECT_EQ(opened->arguments[1].to<Ref<Ranking3DDetailData::OpenParam>>()->roleid, mateRole);
}

TEST_F(Couples, ReadEachBonusToItsEnd)
{
    // The long text must be in the table before the panel opens and reads it. The words then have
    // to fit a width of 310.
    row(JsonDB::love_value_addDBDict, 1)._client_ring_add = Text(60, 'x');
    openPanel("marrycouplepanel");
    tellCouple(1);
    EXPECT_LE(shown("lovebonus/words_lbl")->component<Label>()->printedSize().x, 310);
}

TEST_F(Couples, LetGoWhomTheyFollowOnlyOnce)
{
    const auto row = open<MarryFanItemData>("marryfanitem");
    const auto person = make<MarrySystem::Relationship_Data>();
    person->ullRoleId = 905;
    // State 7 matches none of the three other buttons, which leaves the one for no longer
    // following.
    person->nButtonState = 7;
    row->SetData(1, person);
    frames();
    EXPECT_FALSE(shown("加好友"));
    EXPECT_FALSE(shown("求婚"));
    EXPECT_FALSE(shown("移除粉丝"));
    tap("取消关注");
    // The second tap comes before any answer and must not send another request.
    tap("取消关注");
    const auto request = sent<MarrySystem::C_S_Rem_Relationship>("marrySystem", 110);
    EXPECT_EQ(request->nRelationType, 1);
    EXPECT_EQ(request->strTargetRoleId, "905");
}

}
