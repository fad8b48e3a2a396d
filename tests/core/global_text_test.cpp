/*
 * Checks how Global looks texts up, fills in their arguments and keeps some of them in static
 * members. A tip or setting is written first and then read through the method under test. Some
 * results live longer than a test, such as the grid tables and the knock-back level, so those
 * tests reset them by hand. Alerts take a longer way: they wait for the next frame and then arrive
 * as an event.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/scene/scene.h"
#include "tables/client_configDB.h"
#include "tests/kit/client_test.h"

using testing::ElementsAre;

namespace {

struct Texts : ClientTest {};

TEST_F(Texts, TextsTakeTheirArgumentsAndUnknownKeysAreEmpty)
{
    // Double braces stand for single ones and take no argument, so {{1}} becomes {1}.
    tip("greeting", "{0}, {1}! {{1}}");
    // Carriage returns in a key are dropped before the lookup, so this finds greeting.
    EXPECT_EQ(Global::GetTip("greet\r\ring\r", "Hello", 7), "Hello, 7! {1}");
    EXPECT_EQ(Global::GetTip("unknown"), "");

    setting("price", "{0} gold");
    EXPECT_EQ(Global::GetGlobalConfig("price", 5), "5 gold");
    EXPECT_EQ(Global::GetGlobalConfig("unknown"), "");
}

TEST_F(Texts, AlertsFloatUnlessTheyHoldTheUnwantedText)
{
    // Handlers receive a Value, so each text is copied out in the order of its arrival.
    std::vector<Text> shown;
    const EventHandler show =
        Callback<Value>([&](const Value& text) { shown.push_back(text.to<Text>()); });
    MsgDispatch::AddListener(LocalMsgType::ADDTASKTIPS, show);

    // This alert comes while p_10209 has no text yet, and must still be shown. Once the tip says
    // secret, any alert that contains the word is held back. The flag true means that the text is
    // a key, to be filled with the arguments after it.
    Global::Alert("before the tables", false);
    tip("p_10209", "secret");
    tip("full", "{0} is full");
    Global::Alert("a secret thing", false);
    Global::Alert("full", true, "The bag");
    Global::FindRoadTip("");
    EXPECT_TRUE(shown.empty());  // alerts wait for the next frame
    App::step(0.02);
    EXPECT_THAT(shown, ElementsAre("before the tables", "The bag is full"));
    MsgDispatch::RemoveListener(LocalMsgType::ADDTASKTIPS, show);
}

TEST_F(Texts, GridCellsAreFoundByTableRowAndColumn)
{
    // Column names lead to numbers, and the rows hold their cells under these numbers. The table
    // is stored as CardDB but asked for as Card. Row 2 has no cell 1, which is how a known column
    // can still be empty.
    JsonDB::newJsonKeys = {{"id", 0}, {"price", 1}};
    JsonDB::newJson = {{"CardDB", {{"1", {{0, "1"}, {1, "30"}}}, {"2", {{0, "2"}}}}}};
    // An absent cell is an empty optional and not an empty text, whether the table, the row, the
    // column or just the cell is missing.
    struct {
        const char *table, *row, *column;
        std::optional<Text> cell;
    } const cases[] = {
        {"Card", "1", "price", "30"}, {"Card", "2", "price", {}}, {"Card", "1", "weight", {}},
        {"Card", "3", "id", {}},      {"Cart", "1", "id", {}},    {"", "1", "id", {}},
    };
    for (const auto& [table, row, column, cell] : cases)
        EXPECT_EQ(Global::Get_newJsondb_value_byConfigName(table, row, column), cell)
            << table << " " << row << " " << column;

    // The cells of all rows have the same key, so only the last one is kept.
    const auto values = Global::Get_newJsondb_GetAllValueTb_byConfigName("Card", "id");
    EXPECT_EQ(values.size(), 1);
    EXPECT_EQ(values.get("id"), "2");
    JsonDB::newJsonKeys.clear();
    JsonDB::newJson.clear();
}

TEST_F(Texts, ABranchIsAWholePartOfTheSetting)
{
    // A branch must equal one part between the semicolons, so Viet doesn't match Vietnam.
    // IsVietnam asks for more: the setting has to be that one name, and Korea;Vietnam isn't
    // enough.
    struct {
        const char *setting, *branch;
        bool isOn, isVietnam;
    } const cases[] = {
        {"", "", false, false},
        {"Vietnam", "Vietnam", true, true},
        {"Korea;Vietnam", "Vietnam", true, false},
        {"Korea;Vietnam", "Viet", false, false},
    };
    for (const auto& [value, branch, isOn, isVietnam] : cases) {
        setting("CURRENT_BRANCH_ENVIRONMENT", value);
        EXPECT_EQ(Global::GetBranchiEnvironment(branch), isOn) << value;
        EXPECT_EQ(Global::IsVietnam(), isVietnam) << value;
    }
}

TEST_F(Texts, SharedTextsAreFilledAgainWithNewOnes)
{
    // The tips must be there before JsonSetGlobalText, which copies them into the static members.
    tips({"G_10389", "G_10395", "G_10396", "G_10416", "NumToChar_30", "P_S_10297", "G_10427"});
    // An entry that no new text replaces shows whether the dictionary is emptied first: if 99
    // stayed, there would be 16 entries.
    Global::dic_DropTips.set(99, "old");
    Global::JsonSetGlobalText();
    EXPECT_EQ(Global::qdcode2, "<G_10389>");
    EXPECT_EQ(Global::FindRoadTips6, "<G_10395>");
    // Words exist from 0 to 30, and numbers on either side are written in digits.
    EXPECT_EQ(Global::NumberToCharacter(0), "<G_10396>");
    EXPECT_EQ(Global::NumberToCharacter(20), "<G_10416>");
    EXPECT_EQ(Global::NumberToCharacter(30), "<NumToChar_30>");
    EXPECT_EQ(Global::NumberToCharacter(31), "31");
    EXPECT_EQ(Global::NumberToCharacter(-1), "-1");
    EXPECT_EQ(Global::dic_DropTips.size(), 15);
    EXPECT_EQ(Global::dic_DropTips.get(3), "<P_S_10297>");
    EXPECT_EQ(Global::dic_DropTips.get(15), "<G_10427>");
}

TEST_F(Texts, TheKnockBackLevelIsReadOnce)
{
    // -1 means that the level hasn't been read yet. It is set before the test, in case the level
    // was read earlier, and again afterwards so that 60 doesn't stay for others. In between, the
    // change to 70 must go unnoticed.
    Global::hitOutLevel = -1;
    client_configDB& config = row(JsonDB::client_configDBDict, 1);
    config._hit_out_lv = 60;
    EXPECT_EQ(Global::GetHitOutLevel(), 60);
    config._hit_out_lv = 70;
    EXPECT_EQ(Global::GetHitOutLevel(), 60);
    Global::hitOutLevel = -1;
}

}
