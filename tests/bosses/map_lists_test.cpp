/*
 * Checks the list of bosses and monsters beside the map: its order, its countdowns and where a tap
 * leads. The fixture writes small tables of its own, opens the list and hands it news by calling
 * its methods. A full message replaces the boss rows, while news of a single boss changes only a
 * row that is there. Links are recorded instead of followed, so a tap is judged by the link it
 * makes.
 */
#include "bosses/map_lists/boss_left_panel.h"
#include "bosses/map_lists/mount_boss_left_panel.h"
#include "engine/widgets/label.h"
#include "messages/MountBoss.h"
#include "messages/PowerBoss.h"
#include "messages/SecretBoss.h"
#include "messages/ServerInfoProto.h"
#include "messages/SupremeBoss.h"
#include "messages/WorldBoss.h"
#include "tables/MountBossDB.h"
#include "tables/SecretBossDB.h"
#include "tables/WorldBossDB.h"
#include "tables/handbook_seedeDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

namespace {

using testing::ElementsAre;

// The list beside the village, where two kinds of ordinary monsters live.
struct BossMapLists : Playing {
    BossMapLists()
    {
        silenceServer();
        tip("N_N_D_11581", "there");
        tip("TIP_SECRETBOSSLEFTPANEL_NORAMALMONSTER", "monster");
        tip("G_10437", "");
        empty(JsonDB::handbook_seedeDBDict, JsonDB::WorldBossDBDict);
        // Of these three only the boar belongs in the list: the elite is of type 1, and the wolf
        // lives on another map. The boar has two places, and a tap may lead to either.
        addMonsters(1, "boar", 0, world::mapId() + "_3_4;" + world::mapId() + "_5_6");
        addMonsters(2, "elite", 1, world::mapId() + "_3_4");
        addMonsters(3, "wolf", 0, "cave_3_4");
        for (const int32_t id : {3, 5, 7}) {
            WorldBossDB& boss = row(JsonDB::WorldBossDBDict, id);
            boss._id = id;
            boss._name = fmt::format("boss{}", id);
            // Boss 3 is monster 2503, 5 is 2500 and 7 is 2502, so a link that took the row's
            // number for the monster's would be noticed.
            boss._boss_id = 2500 + id % 5;
            boss._pos = "village_30_3" + std::to_string(id);
        }
        links = replace("XmlDataParse", "ParseLinkText");
        list = open<SecretBossLeftPanelData>("secretbossleftpanel");
    }

    static void addMonsters(int32_t id, const Text& name, int32_t type, const Text& places)
    {
        // The variable hides the helper of the same name, which is why that one is called with its
        // full name.
        handbook_seedeDB& row = KitTest::row(JsonDB::handbook_seedeDBDict, id);
        row._name = name;
        row._type = type;
        row._pos = places;
        row._monid = std::to_string(100 + id);
        row._lv = id;
    }
    // Without seconds the boss is there; with them he has fallen and returns after that time.
    static Ref<WorldBoss::sWorldBossInfo> boss(int32_t id, int32_t seconds = 0)
    {
        const auto boss = make<WorldBoss::sWorldBossInfo>();
        boss->nWorldBossID = id;
        boss->nReliveTime = seconds;
        boss->nIsRefresh = seconds > 0;
        return boss;
    }
    void tell(const List<Ref<WorldBoss::sWorldBossInfo>>& bosses) const
    {
        const auto news = make<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo>();
        news->leadPanleInfo = bosses;
        list->FreshPanel(news);
    }
    Lines lines() const
    {
        Lines lines;
        for (const auto& row : shownRows<BossLeftPanelItemData>(list->itemsParent_grid))
            lines.push_back(read(row->name_lbl->node()) + " " + read(row->fresh_lbl->node()));
        return lines;
    }

    Ref<Calls> links;
    Ref<SecretBossLeftPanelData> list;
};

TEST_F(BossMapLists, ShowTheBossesAndBelowThemTheMonsters)
{
    // The bosses are told out of order, and 99 isn't in the table. 7265 seconds are 2 hours, 1
    // minute and 5 seconds; 6 seconds later 7259 are left.
    tell({boss(7), boss(3, 7265), boss(5), boss(99)});
    EXPECT_THAT(lines(),
                ElementsAre("boss3 02:01:05", "boss5 there", "boss7 there", "boar monster"));
    pass(6);
    EXPECT_EQ(lines()[0], "boss3 02:00:59");

    // Only the row of boss 5 changes. Its countdown ends by itself after 3 seconds, without
    // further news. Boss 42 has no row, and none may be added for him.
    const auto change = make<WorldBoss::Msg_S2C_WorldBoss_SingleLeadPanleInfo>();
    change->singleleadPanleInfo = boss(5, 3);
    list->FreshSingleBossInfo(change);
    EXPECT_EQ(lines()[1], "boss5 00:00:03");
    pass(3);
    EXPECT_EQ(lines()[1], "boss5 there");
    change->singleleadPanleInfo = boss(42, 60);
    list->FreshSingleBossInfo(change);
    EXPECT_EQ(lines().size(), 4);

    // A full message drops the bosses it doesn't name but keeps the monsters below.
    tell({boss(5)});
    EXPECT_THAT(lines(), ElementsAre("boss5 there", "boar monster"));
    list->ShowNormalMonster(0);
    EXPECT_THAT(lines(), ElementsAre("boar monster"));
}

TEST_F(BossMapLists, HaveWordsOfTheirOwnForTheBossesOfAMirage)
{
    tip("M_B_L_P_I_D_11593", "awake");
    row(JsonDB::MountBossDBDict, 13)._id = 13;
    const auto news = make<MountBoss::Msg_S2C_MountBoss_LeadPanleInfo>();
    news->leadPanleInfo.add(make<MountBoss::sMountBossInfo>());
    news->leadPanleInfo[0]->nMountBossID = 13;
    const auto mirage = open<MountBossLeftPanelData>("mountbossleftpanel");
    // One boss is there from the start and one returns after 2 seconds. Both have to end with the
    // mirage's own word, so a countdown that runs out mustn't leave the word of the other lists.
    for (const auto& [seconds, isFallen] : {std::pair(0, 0), {2, 1}}) {
        news->leadPanleInfo[0]->nReliveTime = seconds;
        news->leadPanleInfo[0]->nIsRefresh = isFallen;
        mirage->FreshPanel(news);
        pass(2.1);
        EXPECT_EQ(read("mountbossleftpanel/fresh_lbl"), "awake") << isFallen;
    }
}

TEST_F(BossMapLists, LeadTheHeroToWhomeverHeTaps)
{
    tell({boss(3), boss(5)});
    tap("boss5");
    EXPECT_THAT(links->made,
                ElementsAre(testing::StartsWith("event:local_goto_village_30_35_2500")));
    links->made.clear();
    tap("boar");
    EXPECT_THAT(links->made[0], testing::AnyOf(testing::StartsWith("event:local_gotopos_3_4_101"),
                                               testing::StartsWith("event:local_gotopos_5_6_101")));
    links->made.clear();
    // The message carries the number of the boss's row: 42 is unknown and leads nowhere, and 3
    // leads to monster 2503.
    MsgDispatch::SendMsg("SecretBossLeftPanelItemData_Fly", 42, true);
    EXPECT_TRUE(links->made.empty());
    MsgDispatch::SendMsg("SecretBossLeftPanelItemData_Fly", 3, true);
    EXPECT_THAT(links->made,
                ElementsAre(testing::StartsWith("event:local_goto_village_30_33_2503")));
}

TEST_F(BossMapLists, KnowTheBossesOfSeveralServersByTheirNames)
{
    const auto news = make<ServerInfoProto::SC_LeftBossWindow>();
    for (const char* name : {"east", "west"}) {
        news->LeftBossInfoList.add(make<ServerInfoProto::LeftBossInfo>());
        news->LeftBossInfoList.back()->sBossName = name;
    }
    const Map<Text, int64_t> returns{{"west", Clock::unixSeconds() + 65}};
    // State 1 means that the boss is there. West lacks it, so his time of return counts, and 65
    // seconds read as 00:01:05. These rows also take the place of boss3 and the boar.
    news->LeftBossInfoList[0]->iState = 1;
    tell({boss(3)});
    list->FreshCrossServerBossPanel(news, returns);
    EXPECT_THAT(lines(), ElementsAre("east there", "west 00:01:05"));

    // This news names only west, so east has to keep his row. West's time of return still lies
    // ahead, but state 1 goes before it.
    const auto change = make<ServerInfoProto::SC_LeftBossWindow>();
    change->LeftBossInfoList.add(news->LeftBossInfoList[1]);
    change->LeftBossInfoList[0]->iState = 1;
    list->FreshCrossServerBossPanel(change, returns);
    EXPECT_THAT(lines(), ElementsAre("east there", "west there"));
}

TEST_F(BossMapLists, AskForTheBossesAgainWhenTheyAreShownAgain)
{
    // Opening the list doesn't ask for the bosses, but showing it again does, and just once.
    EXPECT_TRUE(requests("SecretBoss", 200).empty());
    tell({boss(3)});
    list->node()->setActive(false);
    list->node()->setActive(true);
    frames();
    EXPECT_EQ(requests("SecretBoss", 200).size(), 1);
}

}
