/*
 * Checks the path of table data from the designers' text files, through a packed ClientConfigDB
 * asset, into the static dictionaries of JsonDB. Most tests write small files, read them back as
 * an asset, hand it to JsonDB::Init and then look at the dictionaries or the log. Because
 * dictionaries and log are shared by the whole process, the fixture clears the ones it relies on
 * and takes its log callback away again. The last tests damage packed bytes to see that reading
 * fails in an orderly way.
 */
#include "config/json_db.h"

#include "core/diagnostics/log.h"
#include "core/game_config.h"
#include "engine/assets/bundle.h"
#include "engine/base/log.h"
#include "engine/reflection/registry.h"
#include "tables/DBReward.h"
#include "tables/common_front_award_showDB.h"
#include "tables/itemdefDB.h"
#include "tables/mapinfoDB.h"
#include "tables/words_configDB.h"
#include "tests/config/table_assets.h"

#include <gmock/gmock.h>

#include <random>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Every test begins with empty tables and an empty log.
struct Tables : testing::Test {
    TableFiles files;
    std::vector<Text> log;
    // Kept as a member because the destructor must remove the same callback that the constructor
    // added. It writes to this fixture's log, so it must not stay registered after the fixture is
    // gone.
    Callback<Text, Text, LogType> collect = [this](const Text& text, const Text&, LogType) {
        log.push_back(text);
    };

    Tables()
    {
        JsonDB::itemdefDBDict.clear();
        JsonDB::words_configDBDict.clear();
        JsonDB::newJsonKeys.clear();
        LoggerHelper::IsMainThread();  // makes this thread the main one
        GameConfigManager::SET_BQ_DEMO(true);
        // Delivers lines that still wait from earlier tests before collect is added, or they would
        // show up in this test's log.
        Log::deliver();
        Log::received().add(collect);
    }
    ~Tables() override
    {
        Log::received().remove(collect);
        GameConfigManager::SET_BQ_DEMO(false);
    }
    // Log lines wait until they are delivered, so reading the vector directly could miss the
    // latest ones.
    const std::vector<Text>& logged()
    {
        Log::deliver();
        return log;
    }
};

// Joins each key with its row's name in the order of the dictionary, so that one comparison checks
// keys, rows and order: key -7 with name b gives "-7b".
std::vector<Text> namesOfItems()
{
    std::vector<Text> names;
    for (const auto& [key, row, removed] : JsonDB::itemdefDBDict)
        names.push_back(std::to_string(key) + row->_name);
    return names;
}

}

TEST_F(Tables, KeepTheOrderOfTheAssetAndTheLastRowOfAKey)
{
    files.write("itemdefDB", "9: {_name: a}\n-7: {_name: b}\n8: {_name: c}");
    const auto asset = files.read();
    const auto later = make<itemdefDB>();
    later->_name = "d";
    // Key 9 comes a second time. The later row replaces the first but keeps its place at the
    // front.
    asset->AddToList("itemdefDBPair", TablePair<int32_t>{9, later});
    asset->AddToList("itemdefDBPair", ValueMap{{"Key", 10}, {"Value", later}});  // as scripts do
    JsonDB::Init(asset);
    EXPECT_THAT(namesOfItems(), ElementsAre("9d", "-7b", "8c", "10d"));
    EXPECT_EQ(JsonDB::Get_itemdefDB(9), later);

    // A second Init merges into the table: -7 gets its new row in its old place, 5 goes to the
    // end, and 9, 8 and 10 stay though this asset lacks them.
    files.write("itemdefDB", "5: {_name: e}\n-7: {_name: f}");
    JsonDB::Init(files.read());
    EXPECT_THAT(namesOfItems(), ElementsAre("9d", "-7f", "8c", "10d", "5e"));

    // A null asset is refused before the table is touched, so the five rows are still there.
    EXPECT_THROW(JsonDB::Init(nullptr), NoneFault);
    EXPECT_EQ(JsonDB::itemdefDBDict.size(), 5);
}

TEST_F(Tables, HaveARowForEachKeyOfARange)
{
    // In a range, a+b gives a to the first row and adds b for each further row: "10+5" is 10, 15
    // and 20 for keys 7, 8 and 9. A number after the range is the step of the keys, so
    // 100..250+100 makes 100 and 200, as 300 is past the end. Key 6 is no range, and its "1+1"
    // stays as text.
    files.write("itemdefDB",
                "7..9: {_item_id: 7+1, _quality: 3, _name: 1;10+5|2+1;7}\n6: {_name: 1+1}\n"
                "100..250+100: {_name: a1+1}");
    JsonDB::Init(files.read());
    EXPECT_THAT(namesOfItems(),
                ElementsAre("71;10|2;7", "81;15|3;7", "91;20|4;7", "61+1", "100a1", "200a2"));
    EXPECT_EQ(JsonDB::Get_itemdefDB(9)->_item_id, 9);
    EXPECT_EQ(JsonDB::Get_itemdefDB(9)->_quality, 3);
}

TEST_F(Tables, SayWhichKeyIsMissing)
{
    // The empty text is a valid key with a row of its own. Keys are compared with regard to case,
    // so "ok" isn't found.
    files.write("words_configDB", "Ok: 好\n'': nothing");
    JsonDB::Init(files.read());
    EXPECT_EQ(JsonDB::Get_words_configDB("Ok")->_content, "好");
    EXPECT_EQ(JsonDB::Get_words_configDB("")->_content, "nothing");
    EXPECT_FALSE(JsonDB::Get_words_configDB("ok"));
    EXPECT_FALSE(JsonDB::Get_itemdefDB(-1234));
    EXPECT_THAT(logged(), ElementsAre(HasSubstr("words_configDB表没有key: ok"),
                                      HasSubstr("itemdefDB表没有key: -1234")));
}

TEST_F(Tables, HoldTextGridsByColumnNumber)
{
    // A grid has no row type: its cells are texts, found by the number of their column. The
    // numbers are shared by all grids, so the one of "name" works for both tables, and a cell that
    // the file leaves out is absent, not empty.
    files.write("grids/PrivilegeCard", "1: {name: 月卡, diamond: 300}\n2: {diamond: 980}");
    files.write("grids/RechargeNewPrice", "1: {rechargePrice: 6, name: x}");
    JsonDB::Init(files.read());
    const auto& cards = JsonDB::newJson.at("PrivilegeCardDB");
    const int32_t name = JsonDB::newJsonKeys.at("name"),
                  diamond = JsonDB::newJsonKeys.at("diamond");
    EXPECT_EQ(cards.at("1").at(name), "月卡");
    EXPECT_EQ(cards.at("2").at(diamond), "980");
    EXPECT_FALSE(cards.at("2").has(name));
    EXPECT_EQ(JsonDB::newJson.at("RechargeNewPriceDB").at("1").at(name), "x");

    // If a column is named twice, its later place counts.
    const auto asset = make<ClientConfigDB>();
    asset->newJsonKeysList = {"name", "x", "name"};
    JsonDB::Init(asset);
    EXPECT_EQ(JsonDB::newJsonKeys.at("name"), 2);
    // Unlike the typed tables, which merge, the grids are replaced by each Init, here by none.
    EXPECT_TRUE(JsonDB::newJson.empty());
}

TEST_F(Tables, AreAllReachedByTheNameOfTheirRows)
{
    std::vector<std::pair<Text, Value>> tables;
// Collects a name and a key for each table in ALL_TABLES. The key must have the table's own type,
// as it is passed to the getter as a Value; in the files "7" serves for both types.
#define TABLE(Key, Row)                                                                            \
    tables.emplace_back(#Row, std::is_same_v<Key, Text> ? Value("7") : Value(7));
    ALL_TABLES(TABLE)
#undef TABLE
    for (const auto& [name, key] : tables)
        files.write(name, "7: {}");
    JsonDB::Init(files.read());
    for (const auto& [name, key] : tables) {
        const auto row = Registry::callStatic("JsonDB", "Get_" + name, std::array{key});
        // Has to stop the test on failure, since the next line uses the row.
        ASSERT_TRUE(row) << name;
        EXPECT_EQ(Registry::classOf(*row.to<Ref<Object>>()).name, name);
        EXPECT_TRUE(Registry::getStatic("JsonDB", name + "Dict")) << name;
    }
}

TEST_F(Tables, TakeOnlyPairsOfTheirOwn)
{
    const auto asset = make<ClientConfigDB>();
    const TablePair<int32_t> item{1, make<itemdefDB>()};
    // The first table has the right key type but another row type, the second also has text keys,
    // and the third call passes no pair at all. An unknown list name, here with a capital I, is
    // just logged and doesn't throw.
    EXPECT_THROW(asset->AddToList("mondefDBPair", item), KindFault);
    EXPECT_THROW(asset->AddToList("words_configDBPair", item), KindFault);
    EXPECT_THROW(asset->AddToList("itemdefDBPair", "item"), KindFault);
    asset->AddToList("ItemdefDBPair", item);
    EXPECT_TRUE(asset->itemdefDBPairList.empty());
    EXPECT_THAT(logged(), ElementsAre(HasSubstr("找不到对应的类: ItemdefDBPair")));
}

TEST(PackedTables, OpenAsTheProgramOpensThem)
{
    const Text path = Device::packagePath() + "/and/json/jsondb.assetbundle";
    const auto bundle = Bundle::read(readFile(path).value(), path);
    JsonDB::Init(bundle->get("jsondb").as<ClientConfigDB>());
    // Unloads the bundle before the rows are looked up, so this also shows that the tables don't
    // depend on it.
    bundle->unload(false);
    EXPECT_EQ(JsonDB::Get_itemdefDB(4001)->_name, "初级经验丹");
    EXPECT_FALSE(JsonDB::words_configDBDict.empty());
}

TEST_F(Tables, OfADamagedAssetGiveOneErrorLine)
{
    files.write("itemdefDB", "1: {_name: 木剑}");
    Bytes asset = files.packed();
    // Cuts four bytes off the end of the packed asset, so its last data can't be read in full. The
    // bundle around it is written afterwards and is whole, which puts the failure into the reading
    // of the asset.
    asset.resize(asset.size() - 4);
    const auto bundle =
        Bundle::read(Bundle::write(std::vector<ResourceFile>{{"jsondb.ClientConfigDB", asset}}),
                     "json/jsondb.assetbundle");
    EXPECT_FALSE(bundle->get("jsondb"));
    EXPECT_THAT(logged(), ElementsAre(HasSubstr("itemdefDB is damaged")));
}

// With --gtest_shuffle --gtest_repeat=1000, each round does other damage.
TEST_F(Tables, SurviveAnyDamage)
{
    const Bytes sound = packTables("sandbox/tables");
    // The damage follows from the seed of the test run, so a failing run can be repeated with the
    // same seed.
    std::minstd_rand random(uint32_t(testing::UnitTest::GetInstance()->random_seed()));
    int refused = 0;
    Bytes damaged;  // keeps its memory from round to round
    for (int i = 0; i < 5000; ++i) {
        damaged = sound;
        // A quarter of the rounds shorten the data, always by at least one byte, since the
        // remainder is below the size. The others overwrite one to three bytes, so round 7 changes
        // up to three.
        if (i % 4 == 0)
            damaged.resize(random() % damaged.size());
        else
            for (int changes = i % 4; changes > 0; --changes)
                damaged[random() % damaged.size()] = uint8_t(random());
        try {
            // Reading may succeed, as a changed byte can still be a valid value. If it fails it
            // must throw a Fault; another exception would leave the loop and fail the test.
            make<ClientConfigDB>()->read(damaged);
        } catch (const Fault&) {
            ++refused;
        }
    }
    // Makes sure that the damage really reaches the checks: without refusals the loop would prove
    // little.
    EXPECT_GT(refused, 500);
}
