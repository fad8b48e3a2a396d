/*
 * Lets the server report buffs and checks how they are drawn: as icons and a list in the hero's
 * bar, in the bar of a target, and as words on the screen. A buff needs its table row before the
 * report arrives, so befall() and word() write the row first and then send the status. Time then
 * passes and the tests compare the remaining seconds, the places and the texts.
 */
#include "combat/buffs/buff_manager_data.h"
#include "combat/buffs/buff_rows.h"
#include "combat/buffs/buff_word_manager_data.h"
#include "engine/widgets/list.h"
#include "protocol/records/skill.h"
#include "tables/buff_msgDB.h"
#include "tables/buff_ui_effectDB.h"
#include "tests/combat/fighting.h"
#include "ui/kit/show_rows.h"

namespace {

struct Buffs : Fighting {
    // Reports a buff with a single value, 250, which "#1%" in a description shows as "2.5%".
    // Reporting it again with 0 seconds takes the buff away.
    void befall(uint32_t object, int32_t buff, int32_t seconds, int32_t passive = 0)
    {
        constexpr int32_t none = 0, values = 1, value = 250;
        buff_msgDB& def = row(JsonDB::buff_msgDBDict, buff);
        def._name = "b" + std::to_string(buff);
        def._icon = 912001;
        reply(Id::cNotifyStatusChange, object, buff, seconds, passive, none, none, Text(), values,
              value);
    }

    static Lines listed(const BuffManagerData& bar)
    {
        Lines lines;
        for (const auto& line : shownRows<BuffItemData>(bar.itemGrid))
            lines.push_back(line->label1->text());
        return lines;
    }

    // The row in this second table is what gives a buff a word. The kind may differ from the
    // buff's id, so two buffs can compete for one word.
    void word(int32_t buff, const Text& kind, int32_t seconds)
    {
        buff_ui_effectDB& sign = row(JsonDB::buff_ui_effectDBDict, buff);
        sign._type = kind;
        sign._bg_name = sign._fg_name = "word_fury";
        befall(hero().mID, buff, seconds);
    }

    // Collects the words by kind and fails if two of the same kind are on screen.
    static std::map<Text, Ref<BuffWord>> words()
    {
        std::map<Text, Ref<BuffWord>> byKind;
        for (const auto& one : root()->allBelow<BuffWord>())
            EXPECT_TRUE(byKind.emplace(one->GetType(), one).second);
        return byKind;
    }

    static Ref<Node> root() { return findNode("UI"); }
};

TEST_F(Buffs, FourHaveIconsButAllCountDownAlsoWhileTheBarIsHidden)
{
    BuffManagerData& bar = *BuffManagerData::Instance;
    // After 10 seconds 90051 are left: 1 day, 1 hour, 0 minutes and 51 seconds. The list shows the
    // two largest units.
    befall(hero().mID, 1, 90061);
    // This one gets no line in the list, nor does buff 2 with its 0 seconds. Buff 4 is passive and
    // is listed without a time.
    befall(hero().mID, 250003, 50);
    befall(hero().mID, 2, 0);
    befall(hero().mID, 3, 3620);
    befall(hero().mID, 4, 30, 1);
    befall(hero().mID, 5, 40);
    befall(hero().mID, 6, 71);
    // The seconds must run on while the bar is inactive, so 71 become 61, or "1分1秒".
    bar.node()->setActive(false);
    pass(10);
    bar.node()->setActive(true);

    EXPECT_EQ(shownRows(bar.iconGrid).size(), 4);
    EXPECT_EQ(listed(bar),
              (Lines{"b1   1天1小时", "b3   1小时", "b4", "b5   30秒", "b6   1分1秒"}));
}

TEST_F(Buffs, TheListOpensByTheButtonAndGoesWithTheLastBuff)
{
    BuffManagerData& bar = *BuffManagerData::Instance;
    const auto place = [&] { return bar.itemPanel->localPosition(); };
    EXPECT_FALSE(shown("buffBtn"));
    row(JsonDB::buff_msgDBDict, 1)._desc = "#1%";
    row(JsonDB::buff_msgDBDict, 2)._desc = "受到的所有伤害降低，并且每一秒都恢复|1点生命";
    befall(hero().mID, 1, 20);
    befall(hero().mID, 2, 20);
    tap("buffBtn");
    EXPECT_EQ(place(), (Vec3{430, -378, 0}));

    pass(2);
    const auto lines = shownRows<BuffItemData>(bar.itemGrid);
    EXPECT_EQ(lines[0]->label2->text(), "2.5%");
    EXPECT_EQ(lines[0]->label2->node()->localPosition().x, -102);
    EXPECT_LT(lines[1]->label2->node()->localPosition().x, -110) << "a long one scrolls";

    // The first buff ends and the list stays open. Its first row is used again for b2, which has
    // 20 - 2 = 18 seconds left.
    befall(hero().mID, 1, 0);
    EXPECT_EQ(place().x, 430);
    EXPECT_EQ(lines[0]->label1->text(), "b2   18秒");
    befall(hero().mID, 2, 0);
    // With the last buff gone, the panel is moved far off the screen.
    EXPECT_EQ(place().x, -9999);
    EXPECT_FALSE(shown("buffBtn"));
}

TEST_F(Buffs, ScriptsFillTheirRowsFromTheBuffAndItsTexts)
{
    for (const char* logic : {"LogicLibrary.BuffIconLogic", "LogicLibrary.BuffItemLogic"}) {
        // Stands in for the script's function and records its arguments: the row's object, the
        // manager, the status and the table row.
        const auto filled = replace(logic, "Init");
        befall(hero().mID, 1, 20);
        ASSERT_GE(filled->arguments.size(), 4) << logic;  // the first argument is the row's object
        EXPECT_TRUE(filled->arguments[1].is<Ref<LogicLibrary::BuffManagerLogic>>());
        EXPECT_EQ(filled->arguments[2].to<Ref<InterMsg::InterStatus>>()->id, 1);
        EXPECT_EQ(filled->arguments[3].to<Ref<buff_msgDB>>()->_name, "b1");
    }
}

TEST_F(Buffs, TheTargetsBarShowsAllOfHisAndNoneOfOthers)
{
    const auto bar = open<BuffManagerData>("targetbuffmanager");
    const uint32_t target = dummy(32, 30)->mID, other = dummy(33, 30)->mID;
    bar->Init(target);
    // Five buffs give five icons here, so the limit of four in the hero's own bar doesn't apply.
    for (int32_t buff = 1; buff <= 5; ++buff)
        befall(target, buff, 20);
    befall(other, 6, 20);
    EXPECT_EQ(shownRows(bar->iconGrid).size(), 5);
    EXPECT_FALSE(shown("buffBtn"));

    tap("targetbuffmanager/spriteIcon");
    EXPECT_EQ(listed(*bar).size(), 5);
    bar->Clear();
    EXPECT_TRUE(shownRows(bar->iconGrid).empty());
    EXPECT_FALSE(bar->itemPanel->active());
}

TEST_F(Buffs, WordsTakeSixPlacesOneOfEachKind)
{
    // Seven words are asked for and six have room. The second lasts just 2 seconds, so that its
    // place becomes free.
    for (int32_t buff = 1; buff <= 7; ++buff)
        word(buff, std::to_string(buff), buff == 2 ? 2 : 100);
    EXPECT_EQ(words().size(), 6);
    EXPECT_EQ(words().at("6")->node()->localPosition(), (Vec3{210, 35, 0}));

    pass(2);
    word(8, "8", 100);
    EXPECT_EQ(words().at("8")->node()->localPosition(), (Vec3{-210, -35, 0})) << "the freed place";

    // A new buff of kind "4" takes over the place of the old word and brings its own time: after 5
    // of its 10 seconds half of the picture is filled.
    word(9, "4", 10);
    pass(5);
    EXPECT_EQ(words().at("4")->node()->localPosition(), (Vec3{0, 35, 0}));
    EXPECT_NEAR(words().at("4")->spriteFg->fillAmount(), 0.5, 0.02);

    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    frames();
    EXPECT_TRUE(words().empty()) << "the next hero hasn't these buffs";
}

}
