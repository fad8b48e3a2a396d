/*
 * Covers two steps before a player enters the game. DerivedLookups swaps rows of the static
 * tables, has SetDBGlobalDic build its lookups again and checks which row wins and how keys are
 * formed. Entry starts the program up to the login, sets a character on a connection and runs
 * NetLoaderMaster, counting the ENTERGAME messages. Exactly one is expected for each preload that
 * is still current, even when files are damaged or absent.
 */
#include "boot/preload/net_loader_master.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/scene/scene.h"
#include "growth/god_skills/god_skill_data.h"
#include "growth/stages/player_system_def.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/bqwindow_panelDB.h"
#include "tables/bufftriggerDB.h"
#include "tables/fb_find_wayDB.h"
#include "tables/godSkill_appearanceDB.h"
#include "tables/playersystem_attri_csv_jsonDB.h"
#include "tables/playersystem_lua_jsonDB.h"
#include "tables/skilldefDB.h"
#include "tests/kit/program_start.h"
#include "world/scene/display_ground.h"

using InterSource::NetLoaderMaster;
using testing::ElementsAre;

namespace {

// Tests lookups that the client makes of its tables at its start. `fill` gives a table other rows.
class DerivedLookups : public testing::Test {
protected:
    // Rows get the keys 1, 2 and so on, in the order given. A test may fill each table only once:
    // the restores run in the order of the fills, so a second fill of a table would bring back the
    // rows of the first.
    template<class Row>
    void fill(Map<int32_t, Ref<Row>>& table, std::initializer_list<ValueMap> rows)
    {
        // The exchange empties the table and keeps its former rows in the closure in one step.
        restore_.push_back([&table, before = std::exchange(table, {})] { table = before; });
        for (const ValueMap& fields : rows)
            table.add(table.size() + 1, Value(fields).to<Ref<Row>>());
        NetLoaderMaster::SetDBGlobalDic();
    }
    ~DerivedLookups() override
    {
        for (const auto& restore : restore_)
            restore();
        // Emptied by hand, so that stages made from a test's rows do not outlive it. The lookups
        // are then built from the restored tables.
        DisplayGround::playerSystemDefDic.clear();
        NetLoaderMaster::SetDBGlobalDic();
    }

private:
    std::vector<std::function<void()>> restore_;
};

TEST_F(DerivedLookups, TheLaterSkillAndTheEarlierAppearanceWin)
{
    const auto skill = [] {
        return ValueMap{{"_skill_id", 1001}, {"_t_grade", 3}, {"_t_pro_type", 100}};
    };
    // Both rows are alike in every field, so only their place in the table tells which one the key
    // "1001_3_100" (skill, grade, pro type) leads to.
    fill(JsonDB::skilldefDBDict, {skill(), skill()});
    EXPECT_EQ(ClientState::skillDefDicString.get("1001_3_100"), JsonDB::skilldefDBDict.at(2));

    fill(JsonDB::godSkill_appearanceDBDict,
         {{{"_type", 7}, {"_name", "first"}}, {{"_type", 7}, {"_name", "second"}}});
    EXPECT_EQ(ClientState::GodSkillDataDic.at(7)->nName, "first");
}

TEST_F(DerivedLookups, InnateSkillsAreTheBuffsOfTheirModule)
{
    const auto buff = [](int type, int level, int module) {
        return ValueMap{{"_buff_type_id", type}, {"_buff_level", level}, {"_model_id", module}};
    };
    fill(JsonDB::bufftriggerDBDict,
         {buff(12, 5, 4), buff(13, 1, 1), buff(12, 6, 4), buff(2, 1, 4)});
    // The key is type * 1000 + level: type 12 at level 5 gives 12005.
    EXPECT_THAT(DisplayGround::buffsDic.keys().view(), ElementsAre(12005, 13001, 12006, 2001));
    // Only buffs of module 4 count as innate, which leaves out 13001. The list below names each
    // type once, though 12 comes at two levels.
    EXPECT_THAT(DisplayGround::InnateSkillsDic.keys().view(), ElementsAre(12005, 12006, 2001));
    EXPECT_THAT(DisplayGround::InnateSkillsTypeList.view(), ElementsAre(12, 2));
}

TEST_F(DerivedLookups, AMapHasAWayFromEachPlaceOfBirth)
{
    const auto way = [](DBVector2 born, List<DBVector2> cells) {
        return ValueMap{{"_map_id", "1001"}, {"_born_coord", born}, {"_mon_pos", cells}};
    };
    // The key of a way is x * 1000 + y of the place of birth, so (35, 7) becomes 35007. Rows with
    // the same map are gathered under one entry.
    fill(JsonDB::fb_find_wayDBDict, {way({35, 7}, {{1, 2}, {3, 4}}), way({2, 9}, {{5, 6}})});
    const auto ways = DisplayGround::mapFindMonsterDic.at("1001");
    EXPECT_THAT(ways.at(35007).view(), ElementsAre(Vec2{1, 2}, Vec2{3, 4}));
    EXPECT_THAT(ways.at(2009).view(), ElementsAre(Vec2{5, 6}));
}

TEST_F(DerivedLookups, AGrowthStageIsMadeOfTwoTables)
{
    // Lists use | between entries and ; between an item and its number, so "41;5|42;6" makes 42
    // the second item, with 6 of it. No column holds the grade; the 3 comes from the id 2000305.
    fill(JsonDB::playersystem_lua_jsonDBDict,
         {{{"_id", 2000305}, {"_danuse", "41;5|42;6"}, {"_consume", "43;2"}, {"_award", "44;1"}}});
    // The tables are joined by row key, not by _id. Key 2 exists in this table alone and still
    // makes a stage.
    fill(JsonDB::playersystem_attri_csv_jsonDBDict,
         {{{"_attributecolumn", "9;100|3;20"}}, {{"_features", 8}}});
    const PlayerSystemDef& stage = *DisplayGround::playerSystemDefDic.at(1);
    EXPECT_THAT((std::array{stage.grade, stage.item2ID, stage.item2Max, stage.consumeNum,
                            stage.gradeAwardItem1ID}),
                ElementsAre(3, 42, 6, 2, 0));
    EXPECT_THAT(stage.attributecolumn.values().view(), ElementsAre(100, 20));
    EXPECT_EQ(DisplayGround::playerSystemDefDic.at(2)->features, 8);
}

TEST_F(DerivedLookups, AFunctionBelongsToTheMenuThatHasItsTab)
{
    // The stored text writes JSON with other signs: @ for a quote, ( and ) for braces, $ and % for
    // square brackets.
    fill(JsonDB::bqwindow_panelDBDict,
         {{{"_json_key", "menu_first"},
           {"_json_value", "(@nolist@:false,@menus@:$(@UID@:@90001@)%)"}},
          {{"_json_key", "menu_second"},
           {"_json_value", "(@nolist@:false,@menus@:$%)"},
           {"_belong_id", List<int32_t>{90001, 90002}}}});
    EXPECT_EQ(DisplayGround::bqwindowPanelJsonDic.at("menu_first"),
              R"({"nolist":false,"menus":[{"UID":"90001"}]})");
    // Both menus claim 90001, one by a UID in its text and the other by _belong_id; it stays with
    // menu_first.
    EXPECT_EQ(SystemOpenUtil::bqWindowPanelNameDic.get(90001), "menu_first");
    EXPECT_EQ(SystemOpenUtil::bqWindowPanelNameDic.get(90002), "menu_second");
}

struct Entry : ProgramStart {
    static void connectAs(int32_t job)
    {
        const auto character = make<InterMsg::InterChar>();
        character->mJob = job;
        character->mGender = 201;
        Global::mInterClient = Node::create("connection")->add<InterClient>();
        Global::mInterClient->mCharList = {character};
    }
    // Loads ahead for a character of this job. Returns how often he was then let into the game.
    static int enterAs(int32_t job)
    {
        // The character must be in place before TheInit, which prepares for his job.
        connectAs(job);
        int entries = 0;
        const EventHandler count(Callback<Value>([&] { ++entries; }));
        MsgDispatch::AddListener(LocalMsgType::ENTERGAME, count);
        make<NetLoaderMaster>()->TheInit();
        until([&] { return entries > 0; });
        // Ten more frames, so that a second entry would be counted too.
        for (int frame = 0; frame < 10; ++frame)
            App::step(0.02);
        // The handler refers to a local variable and must be gone before the method returns.
        MsgDispatch::RemoveListener(LocalMsgType::ENTERGAME, count);
        return entries;
    }
};

TEST_F(Entry, ComesOnceEachTimeWhateverIsMissing)
{
    // Damages an animation file before the start, so that loading it ahead has to fail.
    publish("ab/ani100201.assetbundle", "no bundle", false);
    launch();
    ASSERT_EQ(run(), "login");
    destroyNow(findNode("logincontroller"));  // it would ask a game server, and there is none
    EXPECT_EQ(enterAs(101), 1) << "the controller is damaged";
    EXPECT_EQ(enterAs(999), 1) << "the job has no controller";
}

TEST_F(Entry, ThatHasEndedLetsNobodyInLater)
{
    launch();
    ASSERT_EQ(run(), "login");
    destroyNow(findNode("logincontroller"));
    // Stands in for the animation step, so that preloads stay unfinished until LoadAnimationDone
    // is called by hand.
    const Ref<Calls> slow = replace("InterSource.NetLoaderMaster", "LoadAnimation");
    const auto begin = [] {
        connectAs(101);
        const auto preload = make<NetLoaderMaster>();
        preload->TheInit();
        return preload;
    };
    // Starting the second preload makes the first one obsolete. When the first reports that it is
    // done, nobody may enter.
    const auto lost = begin(), next = begin();
    int entries = 0;
    const EventHandler count(Callback<Value>([&] { ++entries; }));
    MsgDispatch::AddListener(LocalMsgType::ENTERGAME, count);
    const auto entriesAfter = [&](const Ref<NetLoaderMaster>& preload) {
        // The first wait lets the other loads finish, the second gives the entry time to come.
        pass(0.5);
        engine::callByName(*preload, "LoadAnimationDone", {});
        pass(0.5);
        return entries;
    };
    EXPECT_EQ(entriesAfter(lost), 0);
    EXPECT_EQ(entriesAfter(next), 1) << "it waits for nothing that was lost";
    MsgDispatch::RemoveListener(LocalMsgType::ENTERGAME, count);
}

TEST_F(Entry, FindsAllThatItLoadsAheadInThePackage)
{
    launch();
    ASSERT_EQ(run(), "login");
    destroyNow(findNode("logincontroller"));
    for (const int job : {100, 101, 102, 103})
        EXPECT_EQ(enterAs(job), 1) << job;
    // An entry alone proves little, since it comes without a controller as well; the empty error
    // list shows that nothing was missing.
    EXPECT_THAT(errors(), testing::IsEmpty());
}

}
