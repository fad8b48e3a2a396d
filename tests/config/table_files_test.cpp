/*
 * Checks how table files are packed and read back: which column types they can hold, how rows and
 * folders are put together, and what is reported for mistakes. Each test writes YAML text into a
 * temporary folder and either compares the typed rows of the resulting asset or catches the Fault
 * from packing. JsonDB takes no part, so these tests leave no shared tables behind.
 */
#include "tables/DBReward.h"
#include "tables/common_front_award_showDB.h"
#include "tables/jumpmapDB.h"
#include "tables/mondefDB.h"
#include "tables/npcdefDB.h"
#include "tests/config/table_assets.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Takes the row out of a list that should hold exactly one. The size check doesn't stop the test,
// so the list must not be empty when the first pair is read.
template<class Row>
Ref<Row> onlyRow(const PairList<int32_t>& pairs)
{
    EXPECT_EQ(pairs.size(), 1);
    return pairs[0].Value.as<Row>();
}

}

TEST(TableFiles, HoldEveryKindOfColumn)
{
    const TableFiles files;
    // Lists are matched to fields by position: the 9 is the second value of the award record and
    // arrives as _max_level, and the inner lists become its vectors.
    files.write("common_front_award_showDB", "3: {_award: [[1, 9, [[4001, 5, 1], [4002, 1, 0]]]]}");
    files.write("npcdefDB", "3: {_t_dialogModel: [0, 1.5, -2], _t_name: 村长, _t_zoom: -5}");
    files.write("mondefDB",
                "3: {_exp: 9000000000, _t_headtext: [a, b], _select_effect_zoom: [1, 2]}");
    const auto asset = files.read();

    const auto reward =
        onlyRow<common_front_award_showDB>(asset->common_front_award_showDBPairList);
    EXPECT_EQ(reward->_award[0]->_max_level, 9);
    EXPECT_THAT(reward->_award[0]->_value.view(),
                ElementsAre(DBVector3{4001, 5, 1}, DBVector3{4002, 1, 0}));
    const auto npc = onlyRow<npcdefDB>(asset->npcdefDBPairList);
    EXPECT_EQ(npc->_t_dialogModel, (FloatVector3{0, 1.5, -2}));
    EXPECT_EQ(npc->_t_name, "村长");
    EXPECT_EQ(npc->_t_zoom, -5);
    const auto monster = onlyRow<mondefDB>(asset->mondefDBPairList);
    // Nine thousand million doesn't fit into 32 bits, so this column has to stay 64 bits wide on
    // the whole way.
    EXPECT_EQ(monster->_exp, 9'000'000'000);
    EXPECT_THAT(monster->_t_headtext.view(), ElementsAre("a", "b"));
    EXPECT_EQ(monster->_select_effect_zoom, (DBVector2{1, 2}));
}

TEST(TableFiles, KeepLeadingZerosDecimalAndEmptyRecordsInTheirPlace)
{
    const TableFiles files;
    // Numbers with leading zeros are decimal: 010 is 10, not the octal 8, and 0830 is 830. The
    // empty record {} becomes a zero vector and keeps its place, so [1, 2] stays second.
    files.write("jumpmapDB", "010: {_jumpAniID: [0830, 011], _jumpplot: [{}, [1, 2]]}");
    const auto pairs = files.read()->jumpmapDBPairList;
    EXPECT_EQ(pairs[0].Key, 10);
    EXPECT_THAT(onlyRow<jumpmapDB>(pairs)->_jumpAniID.view(), ElementsAre(830, 11));
    EXPECT_THAT(onlyRow<jumpmapDB>(pairs)->_jumpplot.view(),
                ElementsAre(DBVector2{}, DBVector2{1, 2}));
}

// The files of a folder are joined into the table that the folder is named after. A key may occur
// once in the whole folder, and the message names both the place of the second one and the file
// that has the first.
TEST(TableFiles, OfAFolderMakeOneTable)
{
    const TableFiles files;
    files.write("words_configDB/bag", "full: 背包已满");
    files.write("words_configDB/guild", "join: 加入");
    EXPECT_EQ(files.read()->words_configDBPairList.size(), 2);

    files.write("words_configDB/team", "join: 入队");
    EXPECT_THAT([&] { files.packed(); }, testing::ThrowsMessage<Fault>(testing::EndsWith(
                                             "team.yaml:1:1: join is in guild.yaml already")));
}

TEST(TableFiles, SayWhereTheyAreWrong)
{
    const struct {
        Text table, rows, error;
    } cases[] = {
        {"itemdefDB", "1: {_name: x}\n2: {_name: x, _price: 3}",
         ":2:15: itemdefDB has no column _price"},
        {"itemdefDB", "1:\n  _quality: high", ":2:13: this is no whole number that fits"},
        {"itemdefDB", "1: {_quality: 3000000000}", ":1:15: this is no whole number that fits"},
        {"itemdefDB", "1: {_quality: 3, _quality: 4}", ":1:18: _quality is there already"},
        {"itemdefDB", "1: {_name: [x]}", ":1:12: this is no text"},
        {"itemdefDB", "1: {}\n1: {}", ":2:1: 1 is there already"},
        {"itemdefDB", "1: {}\n01: {}", ":2:1: 01 is in itemdefDB.yaml already"},
        {"mapinfoDB", "town: {_littlemap_scale: nan}", ":1:26: this is no number"},
        {"itemdefDB", "one: {}", ":1:1: this is no whole number that fits"},
        {"itemdefDB", "1: sword", ":1:4: itemdefDB lists its columns by name"},
        {"itemdefDB", "- 1", ":1:1: a table lists its rows by their keys"},
        {"mondefDB", "1: {_select_effect_zoom: [1]}", ":1:26: DBVector2 has 2 values"},
        {"mondefDB", "1: {_t_headtext: x}", ":1:18: _t_headtext is a list"},
        {"swordsDB", "1: {}", ": there is no table swordsDB"},
        {"grids/taskLoop", "1: x", ":1:4: a row lists its columns by name"},
    };
    for (const auto& [table, rows, error] : cases) {
        // A new folder for each case, or the mistakes of earlier cases would be reported again.
        const TableFiles files;
        files.write(table, rows);
        try {
            files.packed();
            // Reached when packing accepts the wrong file; without it such a case would pass
            // unnoticed.
            ADD_FAILURE() << rows;
        } catch (const Fault& problem) {
            EXPECT_EQ(problem.what(), files.folder.path + "/" + table + ".yaml" + error);
        }
    }
    // Here the braces are not closed, so the text isn't valid YAML. Only the kind of the exception
    // is checked, not its wording.
    const TableFiles files;
    files.write("itemdefDB", "1: {_name: x\n2: {}");
    EXPECT_THROW(files.packed(), Fault);
}
