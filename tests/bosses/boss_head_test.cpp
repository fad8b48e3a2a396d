/*
 * Checks the plate that shows the health of the hero's target, and the notice that tells him a
 * boss has returned. The first test is plain arithmetic; the others run on the Playing fixture,
 * some with a second player joined as a guest, some with server messages made up by hand. Most
 * change the world or send a message, let game time pass, and then look at the screen or at the
 * requests sent. BossNotice fills the boss tables beforehand, since a notice names a monster that
 * has to be found there.
 */
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "bosses/boss_head/boss_head_controller_data.h"
#include "bosses/notice/boss_attention_notice.h"
#include "core/events/event_ids.h"
#include "messages/BossAttention.h"
#include "messages/MountBoss.h"
#include "messages/SecretBoss.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "sandbox/world/guest.h"
#include "tables/MountBossDB.h"
#include "tables/SecretBossDB.h"
#include "tables/WorldBossDB.h"
#include "tables/mapinfoDB.h"
#include "tests/kit/playing.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

namespace {

TEST(StackedBars, ShowEveryHealth)
{
    // With 500 points in five bars a bar holds 100, so 450 leaves four full bars and a fifth at
    // half: "5 0.5". On an exact edge the lower bar counts as full, which makes 400 "4 1" and not
    // "5 0".
    const struct {
        int64_t health, most;
        int32_t bars;
        const char* shown;
    } cases[] = {
        {500, 500, 5, "5 1"}, {400, 500, 5, "4 1"},  {450, 500, 5, "5 0.5"},
        {100, 500, 5, "1 1"}, {50, 500, 5, "1 0.5"}, {1, 500, 5, "1 0.01"},
        {0, 500, 5, "0 0"},   {504, 504, 5, "5 1"},  // 504 doesn't divide by five
        {3, 3, 5, "5 1"},                            // less than a point for each bar
        {1, 3, 5, "1 1"},     {7, 10, 1, "1 0.7"},   {7, 0, 0, "0 1"},
    };
    for (const auto& [health, most, bars, shown] : cases) {
        const auto stacked = StackedBars::of(health, most, bars);
        EXPECT_EQ(fmt::format("{} {:.3g}", stacked.left, stacked.fill), shown)
            << health << " of " << most << " in " << bars;
    }
}

struct TargetsHead : Playing {};

TEST_F(TargetsHead, ShakesWhenAPlayerIsHitToo)
{
    const sandbox::Guest guest(*server,
                               {.account = "guest", .name = "远客", .job = 101, .gender = 201});
    const uint32_t id = guest.object();
    ASSERT_TRUE(until([&] { return bool(world::object(id)); }));
    DisplayMap::mTarget->setAttackTarget(world::object(id).as<Player3D>());
    ASSERT_TRUE(until([] { return bool(shown("bossheadcontroller/Plate")); }, 2));
    const Ref<Node> plate = shown("bossheadcontroller/Plate");
    const Vec3 rest = plate->localPosition();
    // A second without damage must leave the plate in place, or a movement seen below couldn't be
    // put down to the loss.
    pass(1);
    EXPECT_EQ(plate->localPosition(), rest);
    // Takes the loss straight off the record's health, then waits for the plate to leave its rest
    // position. Gives false if the time runs out first. Losses add up from call to call.
    const auto shakesAfter = [&](int64_t loss) {
        world::record(id)->mHp -= loss;
        return until([&] { return plate->localPosition() != rest; }, 1);
    };
    EXPECT_FALSE(shakesAfter(1)) << "a scratch";
    EXPECT_TRUE(shakesAfter(world::record(id)->mMaxHp / 10));
}

TEST_F(TargetsHead, NamesNoLevelOfOneWhoHasNone)
{
    const auto head = open<BossHeadControllerData>("bossheadcontroller");
    const auto boss = make<InterMsg::InterGhost>();
    boss->mType = InterMsg::InterGhost::GHOST_TYPE_MONSTER;
    boss->mMonsterTypeID = 2002;
    // The first entry spells out std::pair and so fixes the element type; the braces after it are
    // converted to that type.
    for (const auto& [level, text] : {std::pair(0, ""), {12, "12级"}}) {
        boss->mLevel = level;
        head->InitData(boss);
        EXPECT_EQ(head->m_bossLevelLab->text(), text);
    }
}

TEST_F(TargetsHead, IsNeverThatOfSomebodyElse)
{
    const sandbox::Guest guest(*server,
                               {.account = "guest", .name = "远客", .job = 101, .gender = 201});
    const uint32_t id = guest.object();
    ASSERT_TRUE(until([&] { return bool(world::object(id)); }));
    // Half a second lets the head appear or vanish before the look, so the helper serves for both
    // answers.
    const auto aimAt = [](const Ref<DisplayPixesObject>& target) {
        DisplayMap::mTarget->setAttackTarget(target);
        pass(0.5);
        return bool(shown("bossheadcontroller/Plate"));
    };
    EXPECT_TRUE(aimAt(world::object(id)));

    Ref<DisplayPixesObject> villager;
    for (const Ref<DisplayPixesObject>& object : DisplayMap::mLayerMid->mObjs)
        if (object->mObjectType == InterMsg::InterGhost::GHOST_TYPE_NPC)
            villager = object;
    ASSERT_TRUE(villager);
    EXPECT_FALSE(aimAt(villager));
    // Folding the icons away shows the portrait of the hero's target, but a villager has none.
    MsgDispatch::SendMsg("LeftTopController_BossHeadActive", {}, true);
    EXPECT_FALSE(shown("bossheadcontroller/Plate"));

    // The guest's head has to be back on screen first, so that the next check sees a visible plate
    // go away.
    EXPECT_TRUE(aimAt(world::object(id)));
    world::map()->mIsShowPlayerHead = false;
    EXPECT_FALSE(aimAt(world::object(id))) << "nor does the last one's stay";
}

struct BossNotice : Playing {
    // Row ids 11 to 13 differ from monster ids 9001 to 9003, so the tests can tell which of the
    // two was used. The tables are emptied first, which leaves one boss of each kind to be found.
    BossNotice()
    {
        silenceServer();
        DisplayMap::mServerId = "1";  // the hero's own server, not one that several share
        empty(JsonDB::WorldBossDBDict, JsonDB::SecretBossDBDict, JsonDB::MountBossDBDict);
        row(JsonDB::mapinfoDBDict, "lair")._need_level = 60;
        WorldBossDB& world = row(JsonDB::WorldBossDBDict, 11);
        world._boss_id = 9001;
        world._mapid = "lair";
        world._pos = "village_31_31";
        SecretBossDB& secret = row(JsonDB::SecretBossDBDict, 12);
        secret._id = 12;
        secret._bossname = 9002;
        secret._low_vip_level = secret._vip_level = "0;0";
        MountBossDB& mount = row(JsonDB::MountBossDBDict, 13);
        mount._id = 13;
        mount._boss_id = 9003;
    }
    // Kind 1 stands for world bosses, 3 for secret and 4 for mount bosses. The twenty frames let
    // the notice open before a test taps it.
    void tell(int32_t kind, int32_t monster)
    {
        const auto notice = make<BossAttention::Msg_S_C_Boss_Refresh_Notice>();
        notice->nType = kind;
        notice->nBossID = monster;
        replyToWindow(2020, 3, notice);
        frames(20);
    }
};

TEST_F(BossNotice, LeadsToTheBossWhomItNames)
{
    tell(3, 9002);
    tap("bossattertionnoticetip/前往");
    EXPECT_EQ(
        sent<SecretBoss::Msg_C2S_SecretBoss_Notify_EnterScene>("SecretBoss", 101)->nSecretBossID,
        12);
    // The notice named monster 9002, but what is remembered for the flight is its table row, 12.
    EXPECT_EQ(Global::mGameMsgReceive->flyBossId, 12);
    pass(11);
    EXPECT_FALSE(shown("bossattertionnoticetip/前往"));

    tell(3, 9002);
    tell(4, 9003);  // the second notice takes the place of the first
    tap("bossattertionnoticetip/前往");
    EXPECT_EQ(sent<MountBoss::Msg_C2S_MountBoss_Notify_EnterScene>("MountBoss", 101)->nMountBossID,
              13);
    // Reading requests takes them away, so the one from the first notice is gone by now and a new
    // one would show here.
    EXPECT_TRUE(requests("SecretBoss", 101).empty());
    EXPECT_EQ(Global::mGameMsgReceive->flyBossId, 13);
}

TEST_F(BossNotice, SendsNobodyWhereHeCantGo)
{
    tip("W_B_P_D_11597", "from {0}");
    // One level short of the 60 that the lair asks for.
    hero().mLevel = 59;
    tell(1, 9001);
    tap("bossattertionnoticetip/前往");
    EXPECT_TRUE(shown("from 60级"));
    EXPECT_EQ(BossAttertionNoticeTipData::Instance->chosen, 0);
    hero().mLevel = 60;
    tell(1, 9001);
    tap("bossattertionnoticetip/前往");
    EXPECT_EQ(BossAttertionNoticeTipData::Instance->chosen, 9001);
    tell(6, 4444);  // neither this kind nor this boss is known
    EXPECT_EQ(BossAttertionNoticeTipData::Instance->chosen, 0);
    tap("bossattertionnoticetip/前往");
}

TEST_F(BossNotice, LeavesNothingBehindOnItsOwnMapNorForTheNextHero)
{
    const int32_t& chosen = BossAttertionNoticeTipData::Instance->chosen;
    hero().mLevel = 60;
    // The lair comes last, so that 9001 is still remembered when the reset has to clear it.
    for (const auto& [map, remembered] : {std::pair("village", 0), {"lair", 9001}}) {
        row(JsonDB::WorldBossDBDict, 11)._mapid = map;
        tell(1, 9001);
        tap("bossattertionnoticetip/前往");
        EXPECT_EQ(chosen, remembered) << map;
    }
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    EXPECT_EQ(chosen, 0);
}

}
