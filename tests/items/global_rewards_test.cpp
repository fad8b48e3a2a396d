/*
 * Covers the Global helpers that read reward lists from texts, tables and messages, and those that
 * show tips and prices. The two overloads of listed flatten a list into one string, so that order,
 * counts and binding are compared at once. Malformed or unknown input is expected to give fewer
 * entries or an empty result, not a failure.
 */
#include "core/events/event_ids.h"
#include "engine/widgets/label.h"
#include "items/client_get_item_data.h"
#include "messages/CommonSpace.h"
#include "tables/common_front_award_showDB.h"
#include "tables/itemdefDB.h"
#include "tables/jinjie_fb_configDB.h"
#include "tests/kit/client_test.h"
#include "tests/kit/screen.h"
#include "ui/rows/common_award_info.h"

#include <fmt/format.h>

namespace {

struct RewardLists : ClientTest {};

Text listed(const List<Vec2>& items)
{
    Text text;
    for (const Vec2 item : items)
        text += fmt::format("({} {})", item.x, item.y);
    return text;
}

// A set flag adds a word after the count, so (4002 1 bound) differs from (4002 1).
Text listed(const List<Ref<CommonAwardInfo>>& awards)
{
    Text text;
    for (const Ref<CommonAwardInfo>& award : awards)
        text += fmt::format("({} {}{})", award->typeId, award->num, award->bind ? " bound" : "");
    return text;
}

TEST_F(RewardLists, AreReadFromTexts)
{
    // Empty parts between bars are skipped. The strict reader drops a part with three fields,
    // 1001;5;1, and the lenient one reads its first two, while 7;;2 counts as two fields for both.
    // A field that is no number becomes 0, and a part with a single field is dropped.
    struct {
        const char *text, *strictly, *leniently;
    } const cases[] = {
        {"1001;5||1002;3|", "(1001 5)(1002 3)", "(1001 5)(1002 3)"},
        {"1001;5;1|7;;2", "(7 2)", "(1001 5)(7 2)"},
        {"x;5|1001;|0", "(0 5)", "(0 5)"},
    };
    for (const auto& [text, strictly, leniently] : cases) {
        EXPECT_EQ(listed(Global::SplitItemConfig(text)), strictly);
        EXPECT_EQ(listed(Global::SplitItemConfig2(text)), leniently);
    }
}

TEST_F(RewardLists, OfTablesAreThoseOfThePlayersLevel)
{
    const auto addGroup = [&](int32_t from, int32_t to, const List<DBVector3>& items) {
        const auto group = make<DBReward>();
        group->_min_level = from;
        group->_max_level = to;
        group->_value = items;
        row(JsonDB::common_front_award_showDBDict, 1)._award.add(group);
    };
    // Both ends of a level range count, so level 20 gets the awards of both groups. The third
    // number is the binding: 2 binds, 0 and -1 do not.
    addGroup(10, 20, {{4001, 3, 0}, {4002, 1, 2}});
    addGroup(20, 30, {{4003, 5, -1}});
    const std::pair<int32_t, const char*> cases[] = {{9, ""},
                                                     {10, "(4001 3)(4002 1 bound)"},
                                                     {20, "(4001 3)(4002 1 bound)(4003 5)"},
                                                     {21, "(4003 5)"}};
    for (const auto& [level, awards] : cases) {
        self->mLevel = level;
        EXPECT_EQ(listed(Global::ParseAwardMsg(1)), awards);
    }
    EXPECT_TRUE(Global::ParseAwardMsg(2).empty());
}

TEST_F(RewardLists, OfMessagesMayLackTheirCount)
{
    const auto bare = make<CommonSpace::AwardItemNode>(), full = make<CommonSpace::AwardItemNode>();
    bare->nItemID = full->nItemID = 4001;
    full->nItemMinNum = 2;
    full->nItemMaxNum = 9;
    full->nBind = 1;
    // The count is the minimum, 2, and not the maximum, 9. Without a count the award stays in the
    // list with 0.
    EXPECT_EQ(listed(Global::ParseAwardMsg(List{bare, full})), "(4001 0)(4001 2 bound)");
}

TEST_F(RewardLists, AreFoundByTableRowAndColumn)
{
    jinjie_fb_configDB& dungeon = row(JsonDB::jinjie_fb_configDBDict, 3);
    // Both columns are filled, yet the lookup finds just the first by name; the second gives an
    // empty text, as a bad id or an unknown table does.
    dungeon._pass_awards5 = "5;5";
    dungeon._pass_awards6 = "6;6";
    struct {
        const char *table, *id, *key, *reward;
    } const cases[] = {
        {"jinjie_fb_config", "3", "pass_awards5", "5;5"},
        {"jinjie_fb_config", "3", "pass_awards6", ""},
        {"jinjie_fb_config", "x", "pass_awards5", ""},
        {"unknown", "3", "pass_awards5", ""},
    };
    for (const auto& [table, id, key, reward] : cases)
        EXPECT_EQ(Global::GetDBRewardStr(table, id, key), reward) << table << id << key;
}

TEST_F(RewardLists, OnlyAClickedItemsTipComesAtOnce)
{
    const ValueList tips = hear("MatItemTip_Show_Tip"),
                    chat = hear(LocalMsgType::CLIENT_GET_ITEM_CHATMESSAGE);
    row(JsonDB::itemdefDBDict, 4002);
    const auto gained = make<ClientGetItemData>();
    gained->num = 3;
    // 4002 is asked for before 4001 but its tip arrives after it: the tip about a lack is put off,
    // while that of a clicked item goes out at once.
    Global::ShowItemInsufficientTips(4002, true);
    Global::ShowItemInsufficientTips(4003, true);  // there is no such item
    Global::ShowItemTips(4001);
    Global::ShowGetItemTips({gained});

    frames(1);
    const auto shown = taken<ValueMap>(tips);
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(shown[0].at("typeid"), Value(4001));
    EXPECT_EQ(shown[1].at("typeid"), Value(4002));
    EXPECT_EQ(taken<ValueMap>(chat).at(0).at("num"), Value(3));
}

struct Prices : Screen {};

TEST_F(Prices, ShowThePictureOfACurrencyThatTheAtlasLacks)
{
    const auto sprite = add<Sprite>();
    const auto picture = add<TextureWidget>();
    const auto label = add<Label>();
    // The same widgets are filled four times, so a change between atlas and picture must also
    // switch the other one off. The repeated false covers a fill where nothing has changed.
    for (const bool isInAtlas : {false, false, true, false}) {
        sprite->setAtlas(isInAtlas ? Atlas::standard() : nullptr);
        Global::SetPrice("19008", "30", sprite, picture, label);
        load();
        EXPECT_EQ(sprite->node()->active(), isInAtlas);
        EXPECT_EQ(picture->node()->active(), !isInAtlas);
        EXPECT_TRUE(picture->mainTexture());
    }
    EXPECT_EQ(label->text(), "30");
}

}
