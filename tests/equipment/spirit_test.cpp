/*
 * Covers spirit equipment: the arrows and red points that offer a better piece, places that open,
 * the power and skills that worn pieces give, purifying by hand or automatically, and decomposing
 * what is of no use. Bag, worn pieces and places are changed from the server's side, and the
 * client's marks and pages have to follow. Small readers in the fixture turn requests into short
 * lines, so a check compares the whole sequence sent since the last reading. Where the server is
 * silenced, the test decides when and how an attempt is answered.
 */
#include "core/global.h"
#include "equipment/spirit/spirit_equip_item_data.h"
#include "equipment/spirit/spirit_equip_panel_data.h"
#include "equipment/spirit/spirit_equip_refine_panel_data.h"
#include "equipment/spirit/spirit_equip_skill.h"
#include "messages/SpiritEquip.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/spirit/spirit_server.h"
#include "sandbox/growth/dragon_gods/dragon_god_server.h"
#include "tables/buffdef_descDB.h"
#include "tables/bufftriggerDB.h"
#include "tables/spirit_equip_purify_consumeDB.h"
#include "tables/spirit_equip_skillDB.h"
#include "tests/equipment/at_the_smith.h"
#include "ui/kit/show_rows.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/scene/display_ground.h"

using namespace SpiritEquip;
using sandbox::SpiritServer;

namespace {

struct Spirits : AtTheSmith {
    static constexpr int32_t forgeIcon = 1400, page = 1180, purifying = 1181;
    static constexpr int32_t canWear = 11801, canDecompose = 11802;
    // These are places, and here they hide the fixture's sword, which elsewhere is an item. Places
    // go up in steps of two.
    static constexpr int32_t sword = 6004, armour = 6006;
    static constexpr int32_t blueSword = 130000, purpleSword = 130001, orangeSword = 130002,
                             blueArmour = 131000, dust = 7801, lesserSword = 20304;

    static bool isRed(int32_t id) { return RedPointTipsData::HasRedPoint(id); }
    // Needs the page to be open. The cells lie in the order of the places, so 6004 gives index 0
    // and 6006 gives index 1.
    static Ref<SpiritEquipItemData> cellOf(int32_t place)
    {
        const auto cells =
            shownRows<SpiritEquipItemData>(shown<SpiritEquipPanelData>()->equipGrid_grid);
        return cells[(place - sword) / 2];
    }
    Lines worn()
    {
        Lines lines;
        for (const sandbox::Request& request : requests(Id::cReqBagUseItem)) {
            const auto [position, type] = request.as<int32_t, int32_t>();
            lines.push_back(std::to_string(position) + " " + std::to_string(type));
        }
        return lines;
    }
    Lines attempts()
    {
        Lines places;
        for (const sandbox::Request& request : requests("SpiritEquip", 200))
            places.push_back(std::to_string(request.message<C_S_ReqPurify>()->position));
        return places;
    }
    void answer(bool isSuccess = true)
    {
        const auto result = make<S_C_PurifySuccessInfo>();
        // The field holds a result code despite its name: 0 means success.
        result->isSuccess = isSuccess ? 0 : 7;
        replyToWindow(2001, 2, result);
    }
    // State 1 opens a place and 0 closes it.
    void tellPlace(int32_t place, int32_t state)
    {
        const auto places = make<S_C_SpiritEquipHoleInfo>();
        places->holeList = {make<singleHoleInfo>()};
        places->holeList[0]->position = place;
        places->holeList[0]->state = state;
        replyToWindow(2001, 3, places);
    }
    // Returns the positions that were sent to be decomposed, in one line for each request.
    Lines decomposed()
    {
        frames();
        Lines lines;
        for (const sandbox::Request& request : requests(Id::cReqOneKeyDecomposeEquip)) {
            // The text has one character for each bag position, with '1' for a marked one: "0110"
            // becomes "1 2 ". The space after the last number stays, so expected lines end in one.
            const Text marks = std::get<1>(request.as<int32_t, Text>());
            Text line;
            for (size_t position = 0; position < marks.size(); ++position)
                if (marks[position] == '1')
                    line += std::to_string(position) + " ";
            lines.push_back(line);
        }
        return lines;
    }
};

TEST_F(Spirits, TheArrowWearsTheBestPieceAndFollowsTheBag)
{
    put(armour, blueArmour);
    put(2, blueSword);
    put(5, purpleSword);
    EXPECT_TRUE(isRed(canWear) && isRed(page) && isRed(forgeIcon)) << "before any page was opened";
    visit(page);
    // The worn blue armour has no rival in the bag, so its cell shows no arrow.
    EXPECT_FALSE(cellOf(armour)->upIcon_btn->active());

    // Without an answer the purple sword stays in the bag, and the next step can replace it there.
    silenceServer();
    cellOf(sword)->UpIconClick();
    EXPECT_THAT(worn(), testing::ElementsAre("5 130001"));

    // Sorting the bag does the same: the item's record stays, but becomes another piece.
    put(5, blueArmour);
    cellOf(sword)->ShowTipClick();
    EXPECT_THAT(worn(), testing::ElementsAre("2 130000")) << "a tap beside the arrow, too";
    // The worn orange sword beats the blue one left in the bag, so both hints go out. Taking it
    // off brings the red point back.
    put(sword, orangeSword);
    EXPECT_FALSE(isRed(canWear));
    EXPECT_FALSE(cellOf(sword)->upIcon_btn->active());
    put(sword, nullptr);
    EXPECT_TRUE(isRed(canWear));
}

TEST_F(Spirits, APlaceMustBeOpenAndThePieceFitTheHero)
{
    // The first case passes with an open place, no rebirth needed and level 300. Each of the
    // others changes just one of these and must fail.
    const struct {
        int32_t state, rebirths, level;
        bool isOffered;
    } cases[] = {{1, 0, 300, true}, {0, 0, 300, false}, {1, 1, 300, false}, {1, 0, 301, false}};
    hero().mRebornLevel = 0;
    for (const auto& [state, rebirths, level, isOffered] : cases) {
        row(JsonDB::itemdefDBDict, blueSword)._need_param = rebirths;
        row(JsonDB::itemdefDBDict, blueSword)._need_level = level;
        tellPlace(sword, state);
        // The position is emptied first so that the sword arrives anew and is judged by the values
        // just set.
        put(0, nullptr);
        put(0, blueSword);
        EXPECT_EQ(isRed(canWear), isOffered) << &isOffered - &cases[0].isOffered;
    }
}

// The server tells of its places after the gained level, maybe some frames later.
TEST_F(Spirits, APlaceThatOpensLateShowsOnOpenPages)
{
    put(0, blueSword);
    tellPlace(sword, 0);
    visit(page);
    // active_go covers a place while it is closed, so it has to vanish when the place opens.
    ASSERT_TRUE(cellOf(sword)->active_go->active());
    tellPlace(sword, 1);
    EXPECT_FALSE(cellOf(sword)->active_go->active());
    EXPECT_TRUE(cellOf(sword)->upIcon_btn->active());

    tellPlace(sword, 0);
    visit(purifying);
    // Only a change of the text is checked, not its wording.
    const Text closed = read("Pos6004/lockCondition_lbl");
    tellPlace(sword, 1);
    EXPECT_NE(read("Pos6004/lockCondition_lbl"), closed);
    EXPECT_TRUE(shown("bagItemTrans_tf/upIcon_btn"));
}

TEST_F(Spirits, APieceForALaterRebirthHidesNoneThatHeCanWear)
{
    hero().mRebornLevel = 0;
    // The purple sword is the better one but needs a rebirth, and the blue one lacks a single
    // level. After the level is gained the purple one is still out of reach, and it must not hide
    // the blue one.
    row(JsonDB::itemdefDBDict, purpleSword)._need_param = 1;
    row(JsonDB::itemdefDBDict, blueSword)._need_level = hero().mLevel + 1;
    put(0, purpleSword);
    put(1, blueSword);
    EXPECT_FALSE(isRed(canWear));
    ++hero().mLevel;
    // Raising the number alone tells nobody. This message makes the client judge the bag again.
    MsgDispatch::SendMsg(Id::cNotifyLevelChange);
    frames();
    EXPECT_TRUE(isRed(canWear));
}

TEST_F(Spirits, TheSummaryLeavesOutWhatIsNothing)
{
    visit(page);
    const auto summary = make<S_C_SpiritEquipAllAttr>();
    // Code 3 is worth 0 and is left out. Code 2 comes before 7 although it arrived later, and the
    // 250 of code 7 reads as 2.50%.
    for (const auto& [code, value] : {std::pair(3, 0), {7, 250}, {2, 12}}) {
        summary->SpiritEquipAttr.add(make<singleAttribe>());
        summary->SpiritEquipAttr.back()->attribeCode = code;
        summary->SpiritEquipAttr.back()->attribeValue = value;
    }
    replyToWindow(2001, 1, summary);
    const auto panel = shown<SpiritEquipPanelData>();
    Lines values;
    for (const auto& line : shownRows<SpiriteEquipAttrItemData>(panel->attrGrid_grid))
        values.push_back(read(line->value_lbl->node()));
    EXPECT_THAT(values, testing::ElementsAre("12", "2.50%"));
    EXPECT_FALSE(panel->noAttrTips_go->active());

    // A message without a body has to clear the lines that the first one filled.
    replyToWindow(2001, 1);
    EXPECT_TRUE(shownRows(panel->attrGrid_grid).empty());
    EXPECT_TRUE(panel->noAttrTips_go->active());
}

TEST_F(Spirits, APieceMakesHimAsStrongAsItsTipSays)
{
    // Asks the client for the worth of the worn piece at the moment of the call, so the result can
    // differ once the weapon changes.
    const auto promised = [&] {
        return spiritEquipment()->GetSpiritEquipPower(hero().mItems.get(sword), false);
    };
    // Goes through the server's swap, and what was worn before ends up at bag position 1.
    const auto wear = [&](const sandbox::Belongings::Item& piece, int32_t place) {
        put(1, piece);
        part<sandbox::BelongingsServer>().swap(session(), 1, place);
        frames();
    };
    // What the dragon gods give is removed and the attributes are told again, so that the power
    // noted below is a plain starting point.
    session().role->state<sandbox::DragonGods>().byGod.clear();
    part<sandbox::CharacterServer>().tellAttributes(session());
    frames();
    const int64_t before = hero().mAllce;
    wear(SpiritServer::purified(purpleSword, 2), sword);
    const int64_t beside = promised();
    EXPECT_EQ(hero().mAllce, before + beside);

    wear(sandbox::Belongings::makeItem(lesserSword), weapon);
    // The same spirit sword is worth less beside a weaker weapon. The new total therefore takes
    // off the old weapon, now at bag position 1, adds the new one and asks for the promise again.
    EXPECT_LT(promised(), beside);
    EXPECT_EQ(hero().mAllce, before - belongings().at(1)->baseData->ce +
                                 belongings().at(weapon)->baseData->ce + promised());
}

TEST_F(Spirits, ThreeBluePiecesGiveTheirSkillBesideTheirOwnWorth)
{
    constexpr int32_t helmet = 6008, blueHelmet = 132000, worthOfTheSkill = 400;
    int64_t apart = 0, together = 0;
    // The first round wears each piece alone and takes it off with a second swap, so the gains are
    // summed without the skill. The second round keeps them on, so the third piece also brings the
    // skill, and the sums differ by 400.
    for (const bool areKept : {false, true})
        for (const auto& [place, type] :
             {std::pair(sword, blueSword), {armour, blueArmour}, {helmet, blueHelmet}}) {
            const int64_t before = hero().mAllce;
            put(1, type);
            part<sandbox::BelongingsServer>().swap(session(), 1, place);
            frames();
            (areKept ? together : apart) += hero().mAllce - before;
            if (!areKept)
                part<sandbox::BelongingsServer>().swap(session(), 1, place);
            frames();
        }
    EXPECT_EQ(together, apart + worthOfTheSkill);
}

TEST_F(Spirits, ASkillNeedsEnoughPiecesOfItsQuality)
{
    const auto skill = open<SpiritEquipSkillItemData>("spiritequipskillitem");
    // The rule is a copy, so the new number and quality leave the skill table as it was.
    const auto rule = make<spirit_equip_skillDB>(*JsonDB::Get_spirit_equip_skillDB(1));
    rule->_num = 3;
    rule->_quality = 4;
    // The @1 in the description is filled from the trigger's text: with "7" it reads 伤害提高7%.
    row(JsonDB::buffdef_descDBDict, rule->_buff_type_id)._desc = "伤害提高@1%";
    DisplayGround::GetBufftriggerDB(rule->_buff_type_id, rule->_buff_level)->_desc = "7";
    skill->InitItem(rule);
    // The rule wants three pieces of quality 4 or better. Of 4, 5 and 3 only two count, so a
    // fourth piece of 4 activates the skill and an empty place does not.
    for (const auto& [fourth, state] : {std::pair(4, "已激活"), {0, "未激活"}}) {
        skill->SetState({4, 5, 3, fourth, 0, 0, 0, 0});
        skill->ItemClick();
        pass(0.3);
        EXPECT_EQ(read("state_lbl"), state);
        EXPECT_THAT(read("tip_lbl"), testing::HasSubstr("伤害提高7%"));
        shown<SpiritEquipSkillTipPanelData>()->BgClick();
        pass(0.3);
    }
}

TEST_F(Spirits, PurifyingAutomaticallyGoesOnEachSecondUntilItIsSwitchedOff)
{
    put(sword, SpiritServer::purified(blueSword, 1));
    give(dust, 5);
    visit(purifying);
    silenceServer();
    press("refineAuto_btn");
    EXPECT_THAT(attempts(), testing::ElementsAre("6004"));
    press("refineOnce_btn");
    pass(10);
    EXPECT_TRUE(attempts().empty()) << "an answer is awaited";
    // After ten seconds the first attempt counts as lost, so these two presses get exactly one new
    // attempt through.
    press("refineAuto_btn");
    press("refineOnce_btn");
    EXPECT_EQ(attempts().size(), 1) << "a lost answer blocks nothing";

    press("refineAuto_btn");
    answer(false);
    // Switching off and on again must not leave an old timer beside the new one, or two attempts
    // would follow the next answer.
    press("refineAuto_btn");
    press("refineAuto_btn");
    answer();
    EXPECT_EQ(attempts().size(), 1);
    pass(1.1);
    EXPECT_EQ(attempts().size(), 1) << "two switches, but one chain";

    answer();
    press("Pos6006/bg_spr");
    pass(1.1);
    EXPECT_TRUE(attempts().empty()) << "nothing is worn there";
    EXPECT_EQ(read("autoLabel_lbl"), "自动精炼");
}

TEST_F(Spirits, PurifyingAutomaticallyEndsWhenHeLooksAtAnotherPiece)
{
    put(sword, blueSword);
    put(armour, blueArmour);
    give(dust, 9);
    visit(purifying);
    press("refineAuto_btn");
    // The armour is worn too and dust is left, so only the look at another piece can have ended
    // the run.
    press("Pos6006/bg_spr");
    pass(3);
    EXPECT_THAT(attempts(), testing::ElementsAre("6004"));
    EXPECT_EQ(read("autoLabel_lbl"), "自动精炼");
}

TEST_F(Spirits, ThePieceToWearIsTheBestBesideTheWeaponThatIsWornNow)
{
    const auto best = [] { return spiritEquipment()->bagBestDic.get(sword)->mPosition; };
    put(2, blueSword);
    put(3, purpleSword);
    ASSERT_EQ(best(), 3);
    // best() reads a stored choice, which putting on a weapon must renew. With a power of 900000
    // the blue sword at 2 then beats the purple one at 3.
    row(JsonDB::itemdefDBDict, blueSword)._power = 900000;
    put(weapon, 20304);
    EXPECT_EQ(best(), 2);
}

TEST_F(Spirits, PurifyingAutomaticallyEndsAtTheHighestLevel)
{
    row(JsonDB::spirit_equip_purify_consumeDBDict, 2002)._upgrade_rate = 10000;
    put(sword, SpiritServer::purified(blueSword, 2));
    give(dust, 9);
    visit(purifying);
    press("refineAuto_btn");
    // Five seconds leave time for more than two attempts. The run stops at +3, where the full mark
    // takes the button's place.
    pass(5);
    EXPECT_THAT(attempts(), testing::ElementsAre("6004", "6004"));
    EXPECT_EQ(read("selectItemTrans_tf/spiritEquipLvl_lbl"), "+3");
    EXPECT_TRUE(shown("fullLv_go") && !shown("refineAuto_btn"));
}

TEST_F(Spirits, PurifyingStopsWithAReasonWhereItCantGoOn)
{
    put(sword, blueSword);
    visit(purifying);
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    auto& cost = row(JsonDB::spirit_equip_purify_consumeDBDict, 2000);
    press("refineAuto_btn");
    give(dust, 1);
    // The level in this row works as a ceiling: 0 refuses with a notice that names it, while 300
    // lets the attempt through. Before that, the first press failed for lack of dust.
    cost._need_level = 0;
    press("refineAuto_btn");
    EXPECT_TRUE(attempts().empty());
    EXPECT_THAT(texts(alerts), testing::ElementsAre("精炼材料不足", testing::HasSubstr("0级")));
    EXPECT_EQ(read("autoLabel_lbl"), "自动精炼");
    cost._need_level = 300;
    press("refineOnce_btn");
    EXPECT_EQ(attempts().size(), 1);
    EXPECT_EQ(read("selectItemTrans_tf/spiritEquipLvl_lbl"), "+1");
    EXPECT_EQ(read("rate_lbl"), "80%");
}

TEST_F(Spirits, ThePageFollowsWhatIsPutOnAndTakenOff)
{
    give(dust, 9);
    visit(purifying);
    silenceServer();
    press("refineOnce_btn");
    EXPECT_TRUE(attempts().empty());
    // With nothing worn there, the page shows the way to the bosses. It has to drop it once a
    // sword is put on.
    EXPECT_TRUE(shown("goBoss_btn"));
    put(sword, orangeSword);
    pass(0.3);
    EXPECT_FALSE(shown("goBoss_btn"));
    press("refineOnce_btn");
    EXPECT_EQ(attempts().size(), 1);
    put(sword, nullptr);
    pass(0.3);
    press("refineOnce_btn");
    EXPECT_TRUE(attempts().empty());
}

TEST_F(Spirits, OnlyWhatThePlayerSawMarkedIsDecomposed)
{
    put(sword, purpleSword);
    put(1, blueSword);
    put(2, SpiritServer::purified(blueSword, 2));
    put(3, orangeSword);  // better than the worn sword
    put(4, 131001);
    put(5, blueSword);
    put(7, 5001);
    visit(purifying);
    silenceServer();
    // This marks 1, 2 and 5. The sword at 3 is an improvement, the armour at 4 would fill an empty
    // place, and 5001 at 7 stays out as well.
    press("全部");
    press("一键分解");
    put(1, blueArmour);  // another piece comes there while the dialog asks
    press("确定");
    EXPECT_THAT(decomposed(), testing::ElementsAre("2 5 "));
    press("一键分解");
    EXPECT_TRUE(decomposed().empty()) << "the marks are gone";

    press("蓝色");
    // The new sword has the same type and position but is another piece, so the mark at 5 is lost
    // and only 2 goes.
    put(5, nullptr);
    put(5, blueSword);
    press("一键分解");
    // Declining keeps the marks: the next press asks again without a new choice of colour.
    press("取消");
    EXPECT_TRUE(decomposed().empty());
    press("一键分解");
    press("确定");
    EXPECT_THAT(decomposed(), testing::ElementsAre("2 "));
}

TEST_F(Spirits, WhatHeCantWearYetIsSpared)
{
    // The blue armour cannot be worn while its place is closed, but nothing is worn there, so it
    // is kept. The blue sword is worse than the worn purple one and goes.
    tellPlace(armour, 0);
    put(sword, purpleSword);
    put(1, blueSword);
    put(2, blueArmour);
    visit(purifying);
    press("一键分解");
    EXPECT_THAT(decomposed(), testing::ElementsAre("1 "));
}

TEST_F(Spirits, ATipOfAPieceInTheBagTellsNoSources)
{
    row(JsonDB::itemdefDBDict, blueSword)._decompose = "-1";
    put(1, blueSword);
    visit(purifying);
    press("bagItemTrans_tf/spiritEquipBg_spr");
    EXPECT_TRUE(shown("mainEquipName"));
    EXPECT_FALSE(shown("mainTipObj"));
}

TEST_F(Spirits, AButtonLeadsToTheBosses)
{
    visit(purifying);
    // Replaced before the press, so that the call is recorded and can be counted.
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    press("前往首领");
    EXPECT_EQ(opened->made.size(), 1);
}

TEST_F(Spirits, FiveUselessPiecesAreWorthATap)
{
    // The orange sword is out of reach but better than the worn one, so it does not count as
    // useless. Four blue swords are too few, 5001 adds nothing, and the fifth blue sword lights
    // the point.
    row(JsonDB::itemdefDBDict, orangeSword)._need_level = 999;
    put(sword, purpleSword);
    for (const int32_t position : {0, 1, 2, 3})
        put(position, blueSword);
    put(4, orangeSword);
    EXPECT_FALSE(isRed(canDecompose));
    put(5, 5001);
    EXPECT_FALSE(isRed(canDecompose));
    put(5, blueSword);
    EXPECT_TRUE(isRed(canDecompose));
}

}
