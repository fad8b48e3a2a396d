/*
 * Taps through the list of pets and the panel of a single pet and checks what is shown and what is
 * asked. Each test gives the player pets with keep() and items with give(), opens a page, and then
 * plays the server by telling results such as those of risen(). As the silent server takes no
 * payment, items that were spent in a test are still held afterwards. Several tests guard one
 * rule: a request goes out once until its answer comes, and an answer changes only the pet it
 * names.
 */
#include "engine/widgets/label.h"
#include "growth/pets/equipment/pet_bag_item_data.h"
#include "growth/pets/equipment/pet_equip_item_data.h"
#include "growth/pets/list/pet_info_item_data.h"
#include "growth/pets/list/pet_skill_item_data.h"
#include "growth/pets/panel/pet_equip_panel_data.h"
#include "growth/pets/panel/pet_growth_page.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_tip_panel_data.h"
#include "items/equip_util.h"
#include "protocol/records/slave.h"
#include "sandbox/items/belongings_server.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_feedDB.h"
#include "tables/pet_levelDB.h"
#include "tables/pet_raceDB.h"
#include "tests/growth/pets/pet_pages.h"
#include "tests/kit/double_tap.h"
#include "ui/dialog/tip_param.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct PetPanels : PetPages {
    static constexpr int32_t meal = 11211, fruit = 11213, snowFoxEgg = 11203;
    static constexpr int32_t claws = 150001, collar = 151001;

    PetPanels() : PetPages(Beginner) {}
    // Reads the names from the cards themselves in the order of the tree, so both the filter and
    // the order of the list can be compared.
    static Lines cards()
    {
        Lines names;
        for (const auto& card : findNode("UI")->allBelow<PetInfoItemData>())
            names.push_back(read(card->name_lbl->node()));
        return names;
    }
    static Ref<Slave::S_C_ResSlaveUpLevelResult> risen(int32_t pet, int32_t level, int32_t points)
    {
        const auto result = make<Slave::S_C_ResSlaveUpLevelResult>();
        result->nSlaveID = pet;
        result->nCurLevel = level;
        result->nCurExp = points;
        return result;
    }
};

}

TEST_F(PetPanels, TheListHasATabForEachRace)
{
    row(JsonDB::pet_raceDBDict, 1)._race_name = "狐族";
    row(JsonDB::pet_raceDBDict, 5)._race_name = "龙裔";
    // Moves the turtle to race 5, so the new tab has exactly one pet to show.
    row(JsonDB::pet_baseDBDict, Turtle)._race_type = 5;
    keep({{Fox, {9}}, {Turtle, {2}}});
    openPage(Pets);
    EXPECT_EQ(read("races/foxes/caption"), "狐族");
    EXPECT_FALSE(shown("races/race4"));
    tap("龙裔");
    EXPECT_THAT(cards(), ElementsAre("玄龟"));
}

TEST_F(PetPanels, TheListFiltersByRaceAndKeepsTheChosenOne)
{
    keep({{Fox, {9}}, {Turtle, {2}}});
    openPage(Pets);
    EXPECT_THAT(cards(), ElementsAre("玄龟", "赤焰灵狐"));
    tap("races/foxes");
    EXPECT_THAT(cards(), ElementsAre("赤焰灵狐"));
    EXPECT_EQ(read("petName_lbl"), "赤焰灵狐");
    // The player owns no pet of this race, so the filter would leave nothing.
    tap("races/birds");
    EXPECT_EQ(cards().size(), 2) << "without own ones it shows the others";
    tap("races/all");
    // The fox is the second card. If it is still chosen after a new list has come, the choice was
    // kept and did not fall back to the first.
    tap("petsystempanel/赤焰灵狐");
    tap("petequippanel/close_btn");
    keep({{Fox, {10}}, {Turtle, {2}}});
    frames();
    EXPECT_EQ(read("petName_lbl"), "赤焰灵狐");
    tap("fight_btn");
    tap("fight_btn");
    EXPECT_EQ(sent<Slave::C_S_ReqChangeBattleSkillState>("slave", 108)->nSlaveID, Fox);
}

TEST_F(PetPanels, OnlyATapOnItsButtonHatches)
{
    keep({{Fox, {}}});
    give(snowFoxEgg, 5);
    openPage(Pets);
    tap("allItemBtn_spr");
    // Five eggs are held, so hatching would be possible; still, a tap on the card itself must send
    // nothing.
    tap("petsystempanel/雪灵狐");
    EXPECT_THAT(sent(), IsEmpty());
    for (int i = 0; i < 2; ++i)
        tap("petsystempanel/孵化");
    EXPECT_EQ(sent<Slave::C_S_Slave_Active>("slave", 114)->slaveId, SnowFox);
}

TEST_F(PetPanels, OneThatIsWonElsewhereAlsoLightsUpOnceItsEggsAreThere)
{
    constexpr int32_t foxEgg = 11202;
    keep({{Turtle, {}}});
    openPage(Pets);
    tap("allItemBtn_spr");
    EXPECT_FALSE(shown("jxxz_effect"));
    // Only the bag changes and no new list of pets is told, so the card has to follow the eggs by
    // itself.
    give(foxEgg, 1);
    frames(30);
    EXPECT_TRUE(shown("jxxz_effect"));
}

TEST_F(PetPanels, TheEquipmentTabOpensTheFirstPetThere)
{
    keep({{Fox, {}}});
    openPage(Equipment);
    // Either a piece to wear or the notice of an empty bag proves that the equipment tab is open;
    // the head of the level tab must be absent.
    EXPECT_TRUE(
        until([] { return bool(shown("petequippanel/穿戴")) || bool(shown("none_go")); }, 1));
    EXPECT_EQ(shown("levelHead"), nullptr);
}

TEST_F(PetPanels, ALevelIsAskedForOnceAndShownForItsPet)
{
    // The first two values are level and points: the fox is at level 1 with 20 points of the 30 it
    // needs.
    keep({{Fox, {1, 20}}, {Turtle, {1, 10}}});
    give(meal, 30);
    openPet(Fox);
    EXPECT_EQ(read("points_lbl"), "20/30");
    EXPECT_TRUE(shown("growRed_go"));
    for (int i = 0; i < 3; ++i)
        tap("grow_btn");
    const auto request = sent<Slave::C_S_ReqSlaveUpLevel>("slave", 100);
    EXPECT_EQ(request->nSlaveID, Fox);
    EXPECT_EQ(request->nUseNum, 1);

    // The answer for the turtle must reach its data but leave the open page alone, which still
    // shows the fox at level 1.
    tell(2, risen(Turtle, 5, 0));
    EXPECT_EQ(read("levelHead/level_lbl"), "1");
    tell(2, risen(Fox, 2, 5));
    EXPECT_EQ(read("levelHead/level_lbl"), "2");
    // The need is also read anew: level 2 takes 40 points where level 1 took 30.
    EXPECT_EQ(read("points_lbl"), "5/40");
    EXPECT_EQ(pet(Turtle)->state().nLevel, 5);
}

TEST_F(PetPanels, AMealIsPaidOnceThoughThePetIsOpenedAnewBeforeTheAnswer)
{
    keep({{Fox, {1, 20}}});
    give(meal, 30);
    openPet(Fox);
    tap("grow_btn");
    EXPECT_EQ(requests("slave", 100).size(), 1);
    // The wait for an answer must outlast the panel. If it were forgotten on closing, the second
    // tap would pay for another meal.
    tap("petequippanel/close_btn");
    pass(3);
    openPet(Fox);
    tap("grow_btn");
    EXPECT_THAT(requests("slave", 100), IsEmpty());
    // The level stays 1 and only the points grow, yet this is an answer and frees the button.
    tell(2, risen(Fox, 1, 25));
    pass(0.5);
    tap("grow_btn");
    EXPECT_EQ(requests("slave", 100).size(), 1);
}

TEST_F(PetPanels, TheGuideFeedsThePetWhicheverTabIsOpen)
{
    constexpr auto picked = int32_t(GuideIdentify::GuidePetItemClick),
                   fed = int32_t(GuideIdentify::GuidePetInLevel),
                   closed = int32_t(GuideIdentify::GuidePetEquipInClose);
    keep({{Fox, {1, 20}}});
    give(meal, 30);
    const auto guides = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    // The guide is put in the middle of its steps by hand: the pet has been picked, feeding comes
    // next and closing after it.
    guides->isGuiding = true;
    guides->guideStep = picked;
    guides->guideStepQueue = {fed, closed};
    openPet(Fox);
    pass(2);
    // Leaves the open tab for another one, so the guide cannot rely on the feeding button being in
    // sight.
    tap("petequippanel/train_btn");
    tap(shown<GuideTipPanelData>()->clickNext_btn);
    frames();
    EXPECT_EQ(requests("slave", 100).size(), 1);
    EXPECT_EQ(guides->guideStep, closed);
}

TEST_F(PetPanels, ALevelWithoutARowHasNoWayAndNoRedPoint)
{
    keep({{Fox, {1}}});
    give(meal, 30);
    // Meals are held, so only the missing row can be what keeps the red point away and the tap
    // without a request.
    empty(JsonDB::pet_levelDBDict);
    openPet(Fox);
    EXPECT_EQ(shown("tabs/level_btn/red"), nullptr);
    tap("grow_btn");
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(PetPanels, ALevelThatCostsNothingIsAskedForToo)
{
    keep({{Fox, {1}}});
    // With an empty price there is neither an item to show nor a way to get one, but the level
    // must still be asked for.
    row(JsonDB::pet_levelDBDict, 1)._consume = {};
    openPet(Fox);
    EXPECT_FALSE(shown("consumeItem_tf") || shown("获取材料"));
    tap("grow_btn");
    EXPECT_EQ(requests("slave", 100).size(), 1);
}

TEST_F(PetPanels, TheTopLevelIsFull)
{
    // At the top level the 800 points have no next goal, so the label says full instead of a
    // fraction.
    keep({{Fox, {30, 800}}});
    openPet(Fox);
    EXPECT_EQ(read("points_lbl"), "已满");
    EXPECT_EQ(shown("grow_btn"), nullptr);
    EXPECT_TRUE(shown("growth/full_go"));
}

TEST_F(PetPanels, MuchFruitAsksHowOftenWithinWhatIsHeld)
{
    constexpr int32_t moltenTurtle = 4;  // this pet takes two fruits at a time
    keep({{moltenTurtle, {}}});
    // 19 fruits are enough for nine feedings of two, which is too few to ask how often, so one is
    // sent at once.
    give(fruit, 19);
    openPet(moltenTurtle);
    tap("tabs/培养");
    tap("grow_btn");
    EXPECT_EQ(sent<Slave::C_S_ReqSlaveFeed>("slave", 101)->nFeedNum, 1);
    tell(3, make<Slave::S_C_ResSlaveFeedResult>());
    // Nothing was taken for the first feeding, so 21 are held now: ten feedings with one fruit
    // left over. From ten on the window asks.
    give(fruit, 2);
    tap("grow_btn");
    EXPECT_EQ(read("batchuseitempanel/num_lbl"), "10");
    tap("batchuseitempanel/使用");
    EXPECT_EQ(sent<Slave::C_S_ReqSlaveFeed>("slave", 101)->nFeedNum, 10);
}

TEST_F(PetPanels, MealsForAStarThatIsFullMeanwhileTakeNothingDearer)
{
    constexpr int32_t starStone = 11214;
    // The fourth value is the training, which stands at 40 and reaches 50 through the answer
    // below.
    keep({{Fox, {1, 0, 0, 40}}});
    give(fruit, 30);
    give(starStone, 5);
    openPet(Fox);
    tap("tabs/培养");
    tap("grow_btn");
    EXPECT_TRUE(shown("batchuseitempanel"));
    const auto result = make<Slave::S_C_ResSlaveFeedResult>();
    result->nSlaveID = Fox;
    result->nCurFeedValue = 50;
    tell(3, result);
    EXPECT_FALSE(shown("突破消耗")) << "these are the levels' words";
    // The window was opened while fruit was the price. The star has become full since, so
    // confirming the old choice must send nothing; only a new tap on the button may ask for the
    // next step.
    tap("batchuseitempanel/使用");
    EXPECT_THAT(sent(), IsEmpty());
    tap("grow_btn");
    EXPECT_EQ(sent<Slave::C_S_ReqSlaveFeed>("slave", 101)->nFeedNum, 1);
}

TEST_F(PetPanels, TheArrowsLeadToOwnPetsOnly)
{
    keep({{Fox, {}}, {Turtle, {}}});
    openPet(Fox);
    EXPECT_EQ(shown("left_btn"), nullptr);
    tap("petequippanel/right_btn");
    EXPECT_EQ(read("titleName_lbl"), "玄龟");
    // The panel was given all pets, also those not owned, yet the arrow ends at the last one of
    // his own.
    EXPECT_EQ(shown("petequippanel/right_btn"), nullptr);
    tap("petequippanel/出战");
    EXPECT_EQ(sent<Slave::C_S_ReqSlaveFollow>("slave", 102)->nSlaveID, Turtle);
}

TEST_F(PetPanels, TheChosenPieceStaysChosenWhenOthersCome)
{
    keep({{Fox, {20}}});
    give(claws, 1);
    openPet(Fox);
    tap("tabs/装备");
    frames(30);
    // The collar arrives after the claws were chosen. Lock and wear must still mean the claws in
    // the first place of the bag.
    give(collar, 1);
    frames(30);
    tap("lock_btn");
    EXPECT_EQ(sent<Slave::C_S_ReqSlaveEquipLockOrUnlock>("slave", 107)->nPosition,
              sandbox::Belongings::petBag);
    for (int i = 0; i < 2; ++i)
        tap("petequippanel/wear_btn");
    const auto request = sent<Slave::C_S_DressSlaveEquip>("slave", 105);
    EXPECT_EQ(request->nItemID, claws);
    EXPECT_EQ(request->nSlaveID, Fox);
}

TEST_F(PetPanels, TwoTapsWearAndDescribeNothing)
{
    keep({{Fox, {20}}});
    give(claws, 1);
    openPet(Fox);
    tap("tabs/装备");
    frames(30);
    const auto cell = findNode("UI")->below<PetBagItemData>();
    doubleTap(cell->iconBG_btn);
    EXPECT_EQ(sent<Slave::C_S_DressSlaveEquip>("slave", 105)->nPosition,
              sandbox::Belongings::petBag);
    EXPECT_EQ(shown("matitemtip/close_btn"), nullptr);
    // A single tap describes the piece only after a moment, because the cell must first know that
    // no second tap follows.
    tap(cell->iconBG_btn);
    pass(0.5);
    EXPECT_TRUE(shown("matitemtip/close_btn"));
}

TEST_F(PetPanels, TheTrainingTipTrainsTenTimesOrWithAll)
{
    keep({{Fox, {}}});
    // With 25 fruits at two each, the left button trains ten times, and the right one takes 25 / 2
    // = 12 times and leaves one fruit.
    give(fruit, 25);
    const auto size = make<TipParam>();
    size->Width = 600;
    size->Height = 400;
    openPanel("pettraintippanel", ValueMap{{"petID", int32_t(Fox)},
                                           {"consumeItemID", fruit},
                                           {"consumeItemNum", 2},
                                           {"tipParam", size}});
    requests();
    for (int i = 0; i < 2; ++i)
        tap("pettraintippanel/left_btn");
    EXPECT_EQ(sent<Slave::C_S_ReqSlaveFeed>("slave", 101)->nFeedNum, 10);
    // Without this answer the right button would still be waiting for the first request.
    tell(3, make<Slave::S_C_ResSlaveFeedResult>());
    tap("pettraintippanel/right_btn");
    EXPECT_EQ(sent<Slave::C_S_ReqSlaveFeed>("slave", 101)->nFeedNum, 12);
    EXPECT_FALSE(shown("pettraintippanel"));
}

TEST_F(PetPanels, APetInTheChatIsNamedAndNotItsEgg)
{
    const auto card = make<InterMsg::InterSlave>();
    card->strName = "小火";
    card->nLevel = 9;
    card->nScore = 1234;
    // The type is that of an egg, but a card of a pet comes with it, and the card must win.
    MsgDispatch::SendMsg("MatItemTip_Show_Tip", ValueMap{{"typeid", snowFoxEgg}, {"slave", card}});
    frames(5);
    EXPECT_EQ(read("petName_lbl"), "小火");
    EXPECT_TRUE(read("petLevel_lbl").ends_with("9"));
    EXPECT_TRUE(read("petScore_lbl").ends_with("1234"));
}

TEST_F(PetPanels, TheFramesOfItsSkillsHaveTheColourOfItsStars)
{
    // The third value is the number of stars. Four of them are expected to give the frame and the
    // colour of grade 5, one above the stars.
    keep({{Fox, {1, 0, 4}}});
    openPet(Fox);
    const auto cell = shown<PetSkillItemData>();
    EXPECT_EQ(cell->quality_spr->spriteName(), "head_kuang05");
    EXPECT_EQ(cell->name_lbl->color(), EquipUtil::GetLabelColor(5, false));
}

TEST_F(PetPanels, StarsHaveTheColoursOfThePetThatIsShown)
{
    // Seven stars need a row of their own in the table of feedings.
    row(JsonDB::pet_feedDBDict, 7)._exp = 300;
    keep({{Fox, {1, 0, 7}}, {Turtle, {1, 0, 3}}});
    const auto colours = [](const List<Ref<Sprite>>& stars) {
        Lines names;
        for (const Ref<Sprite>& star : stars)
            if (star->node()->activeInTree())
                names.push_back(star->spriteName());
        return names;
    };
    // Five stars fill a row, and further ones recolour it from the front: seven give 7 - 5 = 2 in
    // the second colour and three in the first.
    const Text first = "img_hsexx", second = "img_lansexx";
    openPet(Fox);
    tap("tabs/培养");
    frames();
    const auto page = shown<PetGrowthPage>();
    EXPECT_THAT(colours(page->starList), ElementsAre(second, second, first, first, first));
    // The same widgets now show three stars. They must lose the second colour that the fox left on
    // the first two.
    tap("petequippanel/right_btn");
    EXPECT_THAT(colours(page->starList), ElementsAre(first, first, first));

    openPage(Pets);
    const auto card = shown<PetInfoItemData>();
    // One card is filled twice, as happens when a list uses its cards again.
    card->SetData(pet(Fox));
    card->SetData(pet(Turtle));
    EXPECT_THAT(colours(card->starList), ElementsAre(first, first, first));
}
