/*
 * Checks the list of attackers with its health bars, the panel of kill records and the counter of
 * a killing streak. For the list, the tests play the server by hand: a list of attackers arrives,
 * a tap sends the choice of one, and a separate answer permits or refuses the counter-attack. The
 * rows are read back from the interface in the order shown, so a test can tell whether a late
 * answer still meets the right person.
 */
#include "combat/auto_combat/hook_controller.h"
#include "combat/foes/counter_attack_panel_data.h"
#include "combat/foes/kill_records.h"
#include "core/text/time_format.h"
#include "messages/Counterattack.h"
#include "messages/Misc.h"
#include "tests/combat/fighting.h"
#include "ui/kit/show_rows.h"

namespace {

struct Foes : Fighting {
    // Sends a whole list, which takes the place of the one before. The growing count also numbers
    // the role ids, so the second object is "role2".
    void attackedBy(std::initializer_list<uint32_t> objects)
    {
        const auto all = make<Counterattack::S_C_AttackerData>();
        for (const uint32_t object : objects) {
            const auto one = make<Counterattack::AttackerDataStu>();
            one->iId = int32_t(object);
            one->sRoleId = "role" + std::to_string(++all->iNum);
            one->iJob = 101;
            one->iGender = 201;
            all->list.add(one);
        }
        replyToWindow(1005, 2, all);
    }

    // Answers the last choice: 0 refuses and 1 permits.
    void allow(int32_t answer)
    {
        const auto result = make<Counterattack::S_C_CounterattackResult>();
        result->iResult = answer;
        replyToWindow(1005, 1, result);
    }

    // Searches the interface at each call, so rows that were added or dropped meanwhile are taken
    // into account.
    static List<Ref<CounterAttackItemData>> entries()
    {
        return findNode("UI")->allBelow<CounterAttackItemData>();
    }
};

TEST_F(Foes, ATapSetsAutoCombatOnTheAttackerWhomItMeant)
{
    silenceServer();
    const auto foe = dummy(32, 30, Ghost::GHOST_TYPE_PLAYER);
    attackedBy({5, foe->mID});
    constexpr int32_t none = 0;
    constexpr int64_t left = 25, change = -75, nothing = 0;
    // The foe keeps 25 of his 100 health, hence a bar of 0.25. Nobody with the id 5 is on the map,
    // so that bar stays empty.
    reply(Id::cNotifyInjury, foe->mID, left, change, none, none, none, nothing, none, nothing,
          nothing, nothing);
    EXPECT_EQ(entries()[0]->hp_spr->fillAmount(), 0);
    EXPECT_EQ(entries()[1]->hp_spr->fillAmount(), 0.25f);

    tap(entries()[1]->node());
    frames();
    const auto choice = sent<Counterattack::C_S_ChooseAttacker>("Counterattack", 100);
    EXPECT_EQ(choice->iId, foe->mID);
    EXPECT_EQ(choice->sRoleId, "role2");
    // Listening starts before the answer, so a refusal that switched auto-combat on would be
    // noticed.
    const ValueList hooks = hear("hook");
    allow(0);
    EXPECT_TRUE(hooks.empty());

    // The list comes again in reverse order between tap and permission. The tapped row now holds
    // 5, so the foe is found only if the choice was kept by person and not by row.
    attackedBy({foe->mID, 5});
    const Ref<Calls> aims = replace("Player3DMain", "setAttackTarget");
    allow(1);
    ASSERT_FALSE(aims->arguments.empty());
    // Looks through all recorded calls, since the target may also be set to something else on the
    // way.
    EXPECT_TRUE(std::ranges::any_of(aims->arguments.view(), [&](const Value& given) {
        return given.is<Ref<Player3D>>() && given.to<Ref<Player3D>>() == foe;
    }));
    EXPECT_EQ(taken<bool>(hooks), std::vector{true});
}

TEST_F(Foes, TheirBarsFollowHealingRisingAndComingIntoSight)
{
    silenceServer();
    const auto foe = dummy(32, 30, Ghost::GHOST_TYPE_PLAYER);
    const auto bars = [] {
        return std::pair(entries()[0]->hp_spr->fillAmount(), entries()[1]->hp_spr->fillAmount());
    };
    // Marked dead before the list arrives, so his bar starts empty although his health is 100.
    foe->record()->mDead = 1;
    // The second id belongs to nobody yet. It is the one that the next dummy will get, so its bar
    // must fill from 0 to 1 when that dummy appears below.
    attackedBy({foe->mID, foe->mID + 1});
    EXPECT_EQ(bars(), std::pair(0.f, 0.f));
    reply(Id::cNotifyRelive, foe->mID, int32_t(0));
    EXPECT_EQ(bars(), std::pair(1.f, 0.f));
    // 50 of 100 gives half a bar, and the neighbour's bar must not move.
    reply(Id::cNotifyHPMPChange, foe->mID, int64_t(50), int64_t(100), int32_t(0));
    EXPECT_EQ(bars(), std::pair(0.5f, 0.f));
    dummy(33, 30, Ghost::GHOST_TYPE_PLAYER);
    EXPECT_EQ(bars(), std::pair(0.5f, 1.f));
}

TEST_F(Foes, OneWhoHasLeftIsDroppedUntilTheNextList)
{
    silenceServer();
    attackedBy({5, 6, 7});
    tap(entries()[1]->node());
    frames();
    // None of the three is on the map, so permission to strike 6 finds no one. That row goes, and
    // 7 moves up into its place.
    allow(1);
    ASSERT_EQ(entries().size(), 2);
    EXPECT_EQ(entries()[1]->mInfo->iId, 7);
    EXPECT_FALSE(HookController::instance->mIsHooking);
    // A new list starts afresh: 6 is back, which makes four rows.
    attackedBy({5, 6, 7, 8});
    EXPECT_EQ(entries().size(), 4);
    attackedBy({});
    EXPECT_TRUE(entries().empty());
    attackedBy({9});
    // Resetting the game's data must empty the list as an empty list from the server does.
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    EXPECT_TRUE(entries().empty());
}

TEST_F(Foes, EachListOfRecordsIsAskedForOnce)
{
    const auto asked = [&] { return sent<Misc::Msg_C_S_Player_Kill_Record>("misc", 100)->nType; };
    // Sends one record in a list of the given type. The player's own server is 5, so a record of
    // server 5 gets the mark in front of its name, while one of server 6 shows the name as it was
    // sent.
    const auto tell = [&](int32_t type, int32_t server, const Text& name) {
        const auto records = make<Misc::Msg_S_C_Player_Kill_Record>();
        const auto record = make<Misc::KillRecord>();
        record->nServerID = server;
        record->strName = name;
        record->strMapName = "洞窟";
        record->nTimestamp = TimeFormatHelper::ConvertDateTimeInt({2031, 3, 7, 15, 4, 9});
        records->nType = type;
        records->nLocalServerID = 5;
        records->dataList.add(record);
        replyToWindow(2009, 2, records);
    };
    silenceServer();
    // Fixes the pattern, in which the day has two digits and the month has as many as it needs: 7
    // March becomes "3月07日".
    tip("K_R_I_D_11421", "yyyy年M月dd日 HH:mm:ss");
    openPanel("killrecordpanel");
    EXPECT_EQ(asked(), 2);
    // Type 3 was not asked for and must not show up in the list of type 2.
    tell(3, 5, "neither");
    tell(2, 5, "冷月");
    EXPECT_EQ(read("label_name_lbl"), "【本服】冷月");
    EXPECT_EQ(read("label_time_lbl"), "2031年3月07日 15:04:09");
    EXPECT_EQ(read("label_point_lbl"), "洞窟");
    tell(2, 5, "冷月");  // a late answer to a window that was closed meanwhile
    tell(2, 6, "s6.独孤");
    // Three answers of type 2 came, but the repeated record counts once, so there are two rows.
    EXPECT_EQ(shownRows<KillRecordItemData>(shown<KillrecordPanelData>()->grid_grid).size(), 2);

    // Goes to and fro between the tabs. Type 2 was already asked for on opening, so a single
    // question for type 1 is all that may follow.
    for (const char* tab : {"jsbg_spr", "jsbg_spr", "crbg_spr", "jsbg_spr"})
        tap(tab);
    EXPECT_EQ(asked(), 1);
    tell(1, 6, "s6.独孤");
    EXPECT_EQ(read("label_name_lbl"), "s6.独孤");
}

TEST_F(Foes, TheRecordsOpenWithTheKillsOfWhoHasNoEnemies)
{
    // The server answers here. The hero has no enemies, so the panel moves on to his kills, and
    // the other tab still leads to the enemies.
    openPanel("killrecordpanel");
    EXPECT_EQ(read("namebanner_lbl"), Global::GetTip("K_L_10813"));
    tap("crbg_spr");
    EXPECT_EQ(read("namebanner_lbl"), Global::GetTip("K_P_3"));
}

TEST_F(Foes, AStreakLastsWhileKillsFollowWithinTwoSeconds)
{
    const auto kill = [](int32_t times) {
        while (times-- > 0)
            MsgDispatch::SendMsg(LocalMsgType::ADD_CONTINUOUS_KILL, {}, true);
    };
    kill(1);
    pass(1.9);
    kill(1);
    // Three seconds with the panel hidden would end a streak, but the count is still 2 when it is
    // shown again. The time runs on from there, and 2.1 seconds then end it.
    MsgDispatch::SendMsg(LocalMsgType::CONTINUOU_SKILL_PANEL, false, true);
    pass(3);
    MsgDispatch::SendMsg(LocalMsgType::CONTINUOU_SKILL_PANEL, true, true);
    EXPECT_EQ(read("objContent/labelCount"), "x2");
    pass(2.1);
    EXPECT_FALSE(shown("objContent/labelCount"));
    kill(1);
    EXPECT_EQ(read("objContent/labelCount"), "x1");
    // The streak stands at 1001 by now, but the label stops at 999.
    kill(1000);
    EXPECT_EQ(read("objContent/labelCount"), "x999");
}

}
