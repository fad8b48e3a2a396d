/*
 * Checks the texts that the client builds for item tips, from whole sets of sections down to
 * single lines. A test makes an item and its type with piece, sets the fields that matter, calls a
 * builder directly and compares the markup, with or without colour codes. The hero, the worn items
 * and the client's tables are shared state that the builders read, so changes made early in a test
 * also act on its later texts.
 */
#include "engine/widgets/label.h"
#include "items/tip_texts/prompt_string.h"
#include "protocol/records/item.h"
#include "protocol/records/social.h"
#include "tests/kit/screen.h"

namespace {

using InterMsg::EquipTipMaker;
using InterMsg::InterItem;
using InterMsg::InterItemDef;
using InterMsg::InterItemPlusDef;
using testing::ElementsAre;

struct TipTexts : Screen {
    struct Piece {
        Ref<InterItem> item;
        Ref<InterItemDef> def;
    };

    TipTexts()
    {
        // Level 49 lies just below the 50 that some tests demand, so that need comes out unmet.
        Global::JsonSetGlobalText();
        hero().mJob = 100;
        hero().mLevel = 49;
    }

    static Piece piece(int32_t type)
    {
        // The type has to be defined first, because TryGetItemDesp looks it up afterwards.
        defineItem(type)._name = "名";
        const auto item = make<InterItem>();
        item->mTypeID = type;
        return {item, ClientState::TryGetItemDesp(type)};
    }
    static Lines namesOf(const Map<Text, Text>& sections)
    {
        const List<Text> names = sections.keys();
        return {names.view().begin(), names.view().end()};
    }
    static Text plain(const Text& text) { return Label::strip(text); }
    // The texts of a list are all built before the first comparison, so a test that changes the
    // item between two texts needs a new list. The row is the distance from the first pair, which
    // works because the loop takes the pairs by reference.
    static void expectAll(std::initializer_list<std::pair<Text, Text>> cases)
    {
        for (const auto& one : cases)
            EXPECT_EQ(one.first, one.second) << "row " << &one - cases.begin();
    }
};

TEST_F(TipTexts, HaveTheSectionsOfTheirKind)
{
    const auto sections = [&](const Piece& one, bool compares, bool hasPrice) {
        return client->ItemTip(one.item, one.def, nullptr, nullptr, compares, hasPrice, true, -1);
    };
    const Piece potion = piece(2100), sword = piece(20900);
    EXPECT_THAT(namesOf(sections(potion, false, false)),
                ElementsAre("Name", "Need", "Dissipative", "Desp"));
    EXPECT_EQ(plain(sections(potion, false, true).at("SellPrice")), "<br><br>售价：1银两");
    EXPECT_FALSE(sections(piece(19500), false, false));
    EXPECT_THAT(
        namesOf(sections(sword, false, false)),
        ElementsAre("Name", "Need", "Power", "Attribute", "ShenQi", "Suit", "Wash", "Desp"));

    // A negative position means worn. That and the upgrades add UpgradeCount, Strengthen and
    // Stone; when comparing, Stone is left out and Power is a single line.
    sword.item->mPosition = -4;
    sword.item->mUpgradeCount = 3;
    EXPECT_THAT(namesOf(sections(sword, false, true)),
                ElementsAre("Name", "Need", "Power", "UpgradeCount", "Attribute", "ShenQi", "Suit",
                            "Strengthen", "Wash", "Stone", "SellPrice", "Desp"));
    EXPECT_FALSE(sections(sword, true, true).has("Stone"));
    EXPECT_EQ(sections(sword, true, true).at("Power"), "战力: 0");

    sword.def->DB->_desp = "说";
    sword.def->mDCMax = 5;
    // Without an item there is only the type to describe, so no price appears although it is asked
    // for.
    const auto ofType = sections({nullptr, sword.def}, false, true);
    EXPECT_EQ(plain(ofType.at("Desp")), "【说明】<br>说  <br>");
    EXPECT_EQ(plain(ofType.at("Attribute")), "【属性】<br>物攻: 0-5");
    EXPECT_FALSE(ofType.has("SellPrice"));
}

TEST_F(TipTexts, TellNameNeedsAndPrice)
{
    const auto [item, def] = piece(20900);
    itemdefDB& type = *def->DB;
    // Of this name only 剑 and the 7 reach the text.
    type._name = "剑/3/g7", type._quality = 3, type._need_param = 50, type._need_job = 101;
    item->mItemFlags = InterItemDef::Bind | InterItemDef::Use_Bind;
    item->mLevel = 2;
    def->mPrice = 300;
    expectAll({
        {client->tip_make_name(item, def), "[F100FF]剑7(已绑定)[ffffff] +2[-][-]"},
        {client->tip_make_need(item, def, true),
         "_品质：紫色_等级：[ff0000]50[-]_[ff0000]已损坏[-]_职业：[00ffff]神女[-]"},
        {plain(client->tip_make_flag(20900, 3)), "已绑定 装备后绑定"},
        {client->tip_make_flag(2100, 2), ""},
        // The sword has no durability.
        {plain(client->tip_make_sell_price(item, def)), "售价：1银两"},
        {client->GetRemainTime(3605), "剩余：1小时05秒"},
        {client->GetRemainTime(-1), ""},
    });

    // With half its durability, 500 of 1000, the sword brings 50 instead of 1. The hero's
    // mRebornLevel 3 exceeds the 2 demanded, so level 50 counts as met although he is at 49.
    item->mDuration = 500, item->mDuraMax = 1000;
    def->mNeedParam2 = 2;
    hero().mRebornLevel = 3;
    type._quality = 7, type._need_job = 0;
    EXPECT_EQ(plain(client->tip_make_sell_price(item, def)), "售价：50银两");
    EXPECT_EQ(client->tip_make_need(item, def, false), "_等级：[00ff00][2转]50[-]");

    hero().mDiamond = 9;
    // The builder also reports through this map: 9 diamonds do not cover a price of 10, so it
    // enters DDcanbuy as false.
    const ValueMap answer;
    EXPECT_EQ(client->tip_make_sell_price1(item, def, {{"price_type", 1}, {"price", 10}}, answer),
              "<br><span class='limitfail'>价格:10钻石</span>");
    EXPECT_EQ(answer.at("DDcanbuy"), Value(false));
}

TEST_F(TipTexts, CountTheUsesOfAConsumable)
{
    const auto [item, def] = piece(2100);
    def->HPChange = 70, def->mDurationMax = 8, def->ZipType = 7001;
    item->mDuraMax = 10, item->mZipNum = 4;
    // Sub type 1 counts the whole stack: 4 pieces, one with 3 uses left and three with the full
    // 10, give 33. At mDuration 1 that line is left out. Sub type 4 takes its 8 from the type's
    // mDurationMax, and 30 counts only the item's own 3.
    const struct {
        int32_t subType, uses;
        const char* text;
    } cases[] = {
        {1, 3, "恢复生命：70<br>剩余使用：33次"},
        {1, 1, "恢复生命：70"},
        {4, 0, "持续恢复生命：70可以使用：8次"},
        {30, 3, "剩余使用：3次"},
        {9, 3, "内含：赤炎晶<br>数量：0"},
        {20, 3, "储量：3"},
        {6, 3, ""},
    };
    for (const auto& [subType, uses, text] : cases) {
        def->DB->_sub_type = subType;
        item->mDuration = uses;
        EXPECT_EQ(plain(client->tip_make_dissipative(item, def)), text) << subType;
    }
}

TEST_F(TipTexts, ColourAValueAgainstTheWornOne)
{
    // The cut of 16 removes the label in front. It fits a label of one character, as both helpers
    // use, and would be wrong for a longer one.
    const auto range = [&](int32_t most, float worn) {
        return client->tip_make_equip_contrastColor("攻", 1, 0, most, 2, 0, worn, "abcdef")
            .substr(16);
    };
    const auto single = [&](int32_t added, float worn) {
        return client
            ->tip_make_equip_base_adv_contrastColor("abcdef", "血", 100, added, worn, "%", 3, 1)
            .substr(16);
    };
    // A value below the worn one is red and a higher one green. For single values the added part
    // counts: 100 + 20 is less than 130 but equals 120. A worn value of 0 gives no comparison, so
    // the colour passed in is used. The bracket +4% is the sum of 3 and 1.
    expectAll({
        {range(8, 10), "[ff0000]1-8(+2)[-]"},
        {range(8, 8), "[abcdef]1[-][abcdef]-8[-][d80bd6](+2)[-]"},
        {range(12, 8), "[00ff00]1[-][00ff00]-12[-][d80bd6](+2)[-]"},
        {single(20, 130), "[ff0000]+120%(+4%)[-]"},
        {single(20, 120), "[d80bd6]+120%[-][d80bd6](+4%)[-]"},
        {single(0, 99), "[00ff00]+100%[-][d80bd6](+4%)[-]"},
        {single(0, 0), "[abcdef]+100%[-][d80bd6](+4%)[-]"},
        {EquipTipMaker::tip_make_equip_base_adv_for_crit("", "暴", 1.5f, 5, "%", 0, 0),
         "暴: [d80bd6]+6.50%[-]"},
        {client->tip_make_equipment_base_base("攻", 1, 0, 8, 2, ""), "攻: 1-8[f29e0e](0-2)[-]"},
    });
    // A replaced span yields one star, so three stars show that the whole line is made of three
    // spans with nothing between them.
    replace("InterClient", "makespan", "*");  // scripts replace this method too
    EXPECT_EQ(client->tip_make_equip_base_adv("", "血", 100, 20, "%", 3, 1), "***");
}

TEST_F(TipTexts, ListAttributesWithWhatIsOpen)
{
    const auto [item, def] = piece(30900);
    def->mDC = 1, def->mDCMax = 2, def->mMaxHp = 3, def->mACMax = 4, def->mAntiMagic = 25;
    def->mCurse = 3, def->mAntiPoison = 6, def->DB->_dodge = 7;
    item->mLuck = 1, item->mUpdDC = 8, item->mCritRate = 250, item->mPDodge = 2, item->mLevel = 7;
    const auto addPlus = [&](int32_t kind, int32_t needed, int32_t health) {
        const auto plus = make<InterItemPlusDef>();
        plus->mNeedType = kind, plus->mNeedParam1 = needed, plus->MaxHP = health;
        def->mPlusA.add(plus);
    };
    // Kind 200 asks for the level of the piece and 203 for that of the hero. At level 7 the rows
    // for 6 and 7 are open, and 10 + 20 gives the +30 in the text below. Those for 8 and for hero
    // level 50 stay closed.
    addPlus(200, 6, 10);
    addPlus(200, 7, 20);  // counts, but has no line of its own
    addPlus(200, 8, 40);
    addPlus(203, 50, 80);
    // Luck 1 lessens the curse of 3 to +2, and the dodge of +9 is 7 from the type and 2 from the
    // item.
    EXPECT_EQ(plain(client->tip_make_equip_base(item, def, nullptr, nullptr, true, -1)),
              "物攻: 1-2(+8)<br>诅咒: +2<br>生命上限: +3(+30)<br>物防: 0-4<br>闪避: +9<br>"
              "暴击: +2.50%<br>法术闪避: +200%<br>毒物闪避: +60%");
    EXPECT_EQ(plain(client->tip_make_equip_plus_all(item, def)),
              "<br>强化+6激活 生命上限:10 暴击+0<br>强化+8激活 生命上限:40 暴击+0"
              "<br>50级 生命上限:80");
    EXPECT_EQ(client->tip_make_equip_plus_one(item, def, def->mPlusA[3]),
              "<br>[aaaaaa]50级 [-][aaaaaa]生命上限:[-][aaaaaa]80[-]");

    // The first piece has no luck, but the one it is compared with has, so the line appears all
    // the same, as a red +0.
    const Piece sword = piece(20900), lucky = piece(20901);
    lucky.item->mLuck = 1;
    client->mMaxMagicAnti = 0;
    EXPECT_EQ(client->tip_make_equip_base(sword.item, sword.def, lucky.item, lucky.def, true, -1),
              "[d80bd6]幸运: [-][ff0000]+0[-]");

    // Position -16 goes with window 107. At 7 the tier of 5 is passed, so the text names the next
    // one, 10 with its 60, in grey.
    item->mPosition = -16;
    client->mEquipWindow.set(107, make<InterMsg::InterEquipWindow>());
    client->mEquipWindow.at(107)->mAddDCMax = 9;
    client->SoldiersStrengthen.set(107, {{5, 30}, {10, 60}});
    EXPECT_EQ(client->tip_make_equip_plus_all_BQ(item, def, 7, 0),
              "[aaaaaa]强化10级 物攻上限：0+60[-]");
}

TEST_F(TipTexts, ListWhatWasAddedToAPiece)
{
    const auto [item, def] = piece(20900);
    EXPECT_EQ(client->tip_make_equip_jiping(item, def) + client->tip_make_equip_upgrade(item, def) +
                  client->tip_make_upgrade_star(item),
              "");
    tips({"P_S_10346", "P_S_10348", "P_S_10350", "I_C_10253", "P_S_10351", "P_S_10352"});
    tip("I_C_10268", "({0} left)");
    // The values differ from each other, so a builder that read the wrong field would show it.
    std::tie(item->mAddDC, item->mAddAC, item->mAddMp) = std::tuple(4, 5, 6);
    std::tie(item->mUpdSC, item->mUpdAC, item->mUpgradeCount) = std::tuple(8, 9, 3);
    item->mLevel = 2;
    expectAll({{plain(client->tip_make_equip_jiping(item, def)),
                "<P_S_10351><br>+5 <P_S_10346><br>+4 <P_S_10348><br>+6 <I_C_10253>"},
               {plain(client->tip_make_equip_upgrade(item, def)),
                "<P_S_10352>(7 left)<br>+9 <P_S_10346><br>+8 <P_S_10350>"}});
    EXPECT_THAT(client->tip_make_upgrade_star(item), testing::HasSubstr("Res/data/u/diamond2.png"));
}

TEST_F(TipTexts, LookAtWhatElseIsWorn)
{
    const auto [item, def] = piece(32000);
    def->DB->_sub_type = 100005;
    item->mPosition = -6;
    // One item stands in three places, of which two count for the suit. The tier of 2 pieces is
    // therefore green and that of 3 grey.
    for (const int32_t position : {-4, -6, -16})  // the last position holds no part of a suit
        hero().mItems.set(position, item);
    const auto tier = [](int32_t pieces, const char* codes, const List<int64_t>& values) {
        return ValueMap{{"suitNum", pieces},
                        {"size", values.size()},
                        {"strAttribs", codes},
                        {"iValue", values}};
    };
    // Codes are split at the colon, and each takes the value at its own index. 1500 reads 15%
    // under the code with _pres, 200 stays a plain number, and 1234 loses its fraction and reads
    // 12.00%.
    client->mSuitSetDesp.set(
        5, ValueMap{{"name", "套"},
                    {"iSize", 2},
                    {"paramlist",
                     ValueList{tier(2, "MDC_pres:hp", {1500, 200}), tier(3, "cr", {1234})}}});
    expectAll({
        {client->tip_make_equip_suit(def, -1),
         "套<br>[00ff00](2件) 物攻加成 +15%[-]<br>[00ff00](2件) 生命上限 +200[-]<br>"
         "[666666](3件) 暴击 +12.00%[-]"},
        {client->tip_make_equip_suit(def, 4711), ""},
        {client->build_suit_equip_item(-1, 32000, 200), "[ff0000]名[-]<br>"},
        {client->build_suit_equip_item(-1, 32000, 201), ""},
        {client->tip_make_wash_attribute_impl(250, 60012), "12级 暴击　　　　　+2.50% "},
        {client->make_equipment_tips(item, def, -1), "全身强化到+6时，属性提升0%"},
    });
    // These places hold the same item, so a single mUpgradeCount of 9 raises them all at once.
    for (const int32_t position : {-4, -6, -8, -10, -11})
        hero().mItems.set(position, item);
    item->mUpgradeCount = 9;
    EXPECT_EQ(client->make_equipment_tips(item, def, -1), "全身强化到+9时，属性提升0%");

    const auto gems = make<InterMsg::EquipGemInfo>();
    // A hole with -1 gets no line; 未镶嵌 belongs to a hole that was not set here. 7109 counts as
    // invalid until IsGemStone is replaced below.
    gems->mHoldItemId1 = 7109, gems->mHoldItemId2 = -1, gems->mHoldItemId3 = 7001;
    hero().mEquipGemInfoDic.set(10006, gems);
    const Piece gem = piece(7109);
    gem.def->DB->_sub_type = 101, gem.def->mDurationMax = 51;
    def->mAC = 10, def->mACMax = 20;
    const Text indent(11, ' ');
    EXPECT_EQ(plain(client->tip_make_gem_star(item, def, -1)),
              "无效的宝石<br>无效的宝石<br>" + indent + "未镶嵌<br>");
    // Now 7109 is accepted, and its mDurationMax of 51 works as thousandths: of 10 and 20 that is
    // 0.51 and 1.02, cut to 0-1.
    replace("InterMsg.InterItemDef", "IsGemStone", true);
    gems->mHoldItemId3 = gems->mHoldItemId4 = -1;
    EXPECT_EQ(plain(client->tip_make_gem_star(item, def, -1)),
              indent + "10级 物理防御: 0-1<br><br>");
}

}
