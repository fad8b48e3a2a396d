/*
 * Leads a player through the windows of pets, each road being a coroutine that taps widgets by
 * their text or path, waits for the expected outcome and takes pictures on the way. Roads prepare
 * their state on the server, with give or by writing the Kennel directly, and then act through the
 * client, so both ends are exercised together. After a direct change of the Kennel,
 * PetServer::onEnter has to tell the client. Waiting for a widget or an amount between taps
 * matters, since a tap alone doesn't tell when its answer has arrived.
 */
#include "sandbox/growth/pets/pet_roads.h"

#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "growth/pets/equipment/pet_equip_item_data.h"
#include "growth/pets/mines/slave_mine_player_data.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/growth/pets/slave_mine_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/map_server.h"
#include "tables/guide_configDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using namespace sandbox;

namespace petGoods {
constexpr int32_t turtleEgg = 11201, snowFoxEgg = 11203, meal = 11211, breakPill = 11212,
                  fruit = 11213, starStone = 11214, knot = 11215, soul = 11216;
constexpr int32_t claws = 150001, goldClaws = 150003, collar = 151001;
}

// Returns whether the player's pet stands near him on his screen. With a name, it must be this pet.
static bool isBesideHim(const Text& name = {})
{
    constexpr int32_t nearCells = 4;
    const Player3D& hero = *DisplayMap::mTarget;
    // The first pet that fits decides, and a pet whose model isn't there yet is passed over.
    // Callers therefore wait for this through expect rather than ask once.
    for (const auto& [id, record, _] : world::map()->mGhosts)
        if (const Ref<Player3D> pet = world::model(id);
            pet && pet->mIsMainSlave && (name.empty() || record->mName == name))
            return cellsBetween(pet->mLogicPositionX, pet->mLogicPositionY, hero.mLogicPositionX,
                                hero.mLogicPositionY) <= nearCells;
    return false;
}

Routine PetRoad::openPets(Text tab)
{
    co_await openFunction("灵宠");
    co_await see("bqmenu");
    if (!tab.empty())
        co_await tap("bqmenu/" + tab);
}

Routine PetRoad::openPet(Text name)
{
    co_await tap("petsystempanel/" + name);
    // The title is compared with the name, so that a panel still showing another pet doesn't pass.
    co_await see("petequippanel/titleName_lbl", name);
}

void PetRoad::emptyPetBag()
{
    // Pieces from earlier would spoil the amounts that expectHeld checks, and could stand before
    // the new ones in the panel. Only taken slots are cleared, each through put with no item.
    for (int32_t position = Belongings::petBag; position < Belongings::petBag + 30; ++position)
        if (player().role->state<Belongings>().at(position))
            part<BelongingsServer>().put(player(), position, nullptr);
}

Routine PetRoad::touch(Ref<Node> node)
{
    // The frame between the two phases lets the client handle the beginning of the touch before
    // its end, as with a real finger.
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        Finger::touch(node, phase);
        co_await nextFrame();
    }
}

Routine FirstPetRoad::travel()
{
    constexpr int32_t petGuide = 50000;
    co_await enterAsBeginner();
    // Otherwise the player would go on with his task, away from his pet.
    JsonDB::Get_guide_configDB(petGuide)->_auto_do_task = 0;
    // PetServer gives the first pet only from this level on, together with ten meals, which the
    // guide needs for the feeding.
    part<CharacterServer>().setLevel(player(), PetServer::firstPetLevel);
    co_await expect("his first pet", [] { return isBesideHim(); });
    co_await followGuide();
    co_await walkTogether();
    co_await fightTogether();
}

Routine FirstPetRoad::followGuide()
{
    co_await tap("立即体验");
    co_await seeGone("unlockpanel");
    co_await seconds(2);
    co_await tap("clickNext_btn");
    co_await see("petsystempanel/赤焰灵狐");
    co_await seconds(1);
    co_await picture("guided");
    co_await tap("races/birds");
    co_await seeGone("tipContent_tf");
    co_await tap("races/all");
    co_await tap("clickNext_btn");
    co_await see("petequippanel/titleName_lbl", "赤焰灵狐");
    co_await seconds(1);
    co_await picture("its-panel");
    co_await tap("clickNext_btn");
    co_await see("petequippanel/points_lbl", "10/30");
    co_await picture("fed");
    co_await tap("clickNext_btn");
    co_await seeGone("petequippanel");
    co_await seconds(1);
    co_await tap("clickNext_btn");
    co_await seeGone("bqmenu");
}

Routine FirstPetRoad::walkTogether()
{
    co_await expect("it beside him", [] { return isBesideHim(); });
    co_await picture("follows");
    co_await press(Key::D, 0.8);
    co_await expect("it beside him again", [] { return isBesideHim(); });
    part<MapServer>().travel(player(), "field", 30, 30);
    // The server has moved the player, but the client follows later, so the map's name is awaited
    // before anything else on the new map.
    co_await expect("the next map", [] { return world::mapId() == "field"; });
    co_await arrive();
    co_await expect("it on the next map", [] { return isBesideHim(); });
    co_await picture("next-map");
}

// The player only takes small steps, and leaves the fight to his pet.
Routine FirstPetRoad::fightTogether()
{
    part<CharacterServer>().setLevel(player(), 40);
    // Read after the level has been set, so that only a gain in the field counts as a kill.
    const int64_t before = player().role->state<Character>().experience;
    part<MapServer>().travel(player(), "field", 66, 43);
    co_await seconds(6);
    savePicture("fights");
    const auto hasKilled = [before, this] {
        return player().role->state<Character>().experience > before;
    };
    // Thirty rounds of about two seconds give the pet roughly a minute. The loop ends early after
    // a kill, and the expect below then passes at once.
    for (int32_t steps = 0; steps < 30 && !hasKilled(); ++steps) {
        co_await press(Key::D, 0.1);  // Without a step, the client would lead him on to his task.
        co_await seconds(2);
    }
    co_await expect("a bandit that his pet has killed", hasKilled);
}

Routine PetHatchingRoad::travel()
{
    constexpr int32_t snowFox = 3;
    co_await enterWithEmptyBag();
    // One egg is missing: with four, the tap only brings up a tip, and the fifth one given below
    // makes the same tap hatch the pet.
    give(petGoods::snowFoxEgg, 4);
    co_await openPets();
    co_await see("petsystempanel/赤焰灵狐");
    co_await picture("own");
    co_await tap("全部灵宠");
    co_await see("petsystempanel/雪灵狐");
    co_await tap("灵狐");
    co_await tap("全部灵宠");
    co_await picture("foxes");
    co_await tap("petsystempanel/孵化");
    co_await see("matitemtip");
    co_await picture("an-egg-short");
    co_await closeTip();
    give(petGoods::snowFoxEgg, 1);
    co_await tap("petsystempanel/孵化");
    co_await see("modelName_lbl", "雪灵狐");
    co_await seconds(1);
    co_await picture("hatched");
    co_await tap("点击空白处继续");
    co_await seeGone("unlockpanel");

    co_await openPet("雪灵狐");
    co_await tap("petequippanel/出战");
    // The label names what a tap would do next, so "rest" means that the pet is out.
    co_await see("petequippanel/fightStatus_lbl", "休息");
    co_await picture("sent-out");
    co_await tap("petequippanel/close_btn");
    co_await tap("启用战斗技能");
    co_await see("停用战斗技能");
    co_await tap("closeBtnSprite");
    co_await expect("the snow fox beside him", [] { return isBesideHim("雪灵狐"); });
    co_await tap("downcontroller/Switch");
    co_await tap("soulSkillBtn");
    co_await expect("its skill on the pad", [] {
        // The button of the snow fox's skill is looked up as 943, which is 940 plus 3. A position
        // of 0 or more means that the pad has it.
        return RotaryContrillers::_instance->GetTargetButtonPos(940 + snowFox) >= 0;
    });
    co_await seconds(1);
    co_await picture("skill");
}

Routine PetGrowthRoad::travel()
{
    co_await enterWithEmptyBag();
    // Level 9 with 100 points, and one star with 80 points of training, so that little food is
    // enough to reach the next step of each.
    player().role->state<Kennel>().pets[PetServer::firstPet] = {9, 100, 1, 80};
    // The Kennel was changed without the client's knowledge, and onEnter sends it anew. As the
    // first pet is already there, giveFirst leaves these values alone.
    part<PetServer>().onEnter(player());
    co_await openPets();
    co_await openPet("赤焰灵狐");
    co_await level();
    co_await train();
}

Routine PetGrowthRoad::level()
{
    co_await tap("petequippanel/grow_btn");
    co_await see("matitemtip");
    co_await picture("nothing-to-eat");
    co_await closeTip();
    give(petGoods::meal, 20);
    co_await tap("petequippanel/grow_btn");
    // The 100 points and the meal's 10 make up the 110 of level 9, so level 10 starts at 0 and the
    // loop below counts from there.
    co_await see("levelHead/level_lbl", "10");
    co_await picture("level-10");
    // Thirteen meals fill the 130 points of level 10. This level doesn't end by feeding alone: the
    // button turns to breaking through, which costs pills instead of meals.
    for (int32_t meal = 1; meal <= 13; ++meal) {
        co_await tap("petequippanel/grow_btn");
        co_await see("petequippanel/points_lbl", std::to_string(meal * 10) + "/130");
    }
    co_await see("petequippanel/grow_lbl", "突破");
    give(petGoods::breakPill, 2);
    co_await tap("petequippanel/grow_btn");
    co_await see("levelHead/level_lbl", "11");
    co_await picture("broken-through");
}

Routine PetGrowthRoad::train()
{
    co_await tap("tabs/培养");
    give(petGoods::fruit, 2);
    co_await tap("petequippanel/grow_btn");
    co_await see("petequippanel/points_lbl", "90/100");
    give(petGoods::fruit, 30);
    // At 90 of 100, one more training fills the star. PetServer::train takes no further price
    // after that, however many times are chosen in the panel.
    co_await tap("petequippanel/grow_btn");
    co_await see("batchuseitempanel");
    co_await picture("how-often");
    co_await tap("batchuseitempanel/使用");
    co_await see("petequippanel/grow_lbl", "升星");
    give(petGoods::starStone, 5);
    co_await tap("petequippanel/grow_btn");
    co_await see("petequippanel/points_lbl", "0/150");
    co_await picture("next-star");
}

Routine PetEquipmentRoad::travel()
{
    co_await enterWithEmptyBag();
    // At level 3 a pet has 1 + 3 / 2 = 2 open holes, just enough for the claws and the collar.
    player().role->state<Kennel>().pets[PetServer::firstPet] = {3, 0, 1, 0};
    part<PetServer>().onEnter(player());
    emptyPetBag();
    give(petGoods::claws, 1);
    give(petGoods::collar, 1);
    co_await openPets("装备");
    co_await see("petequippanel/穿戴");
    co_await picture("bag");
    co_await tap("petequippanel/lock_btn");
    co_await see("petequippanel/解锁");
    co_await tap("petequippanel/lock_btn");
    co_await see("petequippanel/锁定");
    // The same button wears the collar first and then the claws, so the order of the two checks
    // follows the order in which the panel offers the pieces.
    co_await tap("petequippanel/wear_btn");
    co_await expectHeld(petGoods::collar, 0);
    co_await seconds(0.2);  // until the client has heard of the change
    co_await tap("petequippanel/wear_btn");
    co_await expectHeld(petGoods::claws, 0);
    co_await picture("worn");
    // Holes count from 0 here, so this is the fifth. It opens at level 8, as 1 + 8 / 2 = 5.
    co_await tapHole(4);
    co_await see("灵宠达到8级时开启");
    co_await picture("closed");
    co_await tapHole(0);
    co_await tap("matitemtip/脱下");
    co_await expectHeld(petGoods::claws, 1);
    co_await picture("taken-off");
}

Routine PetEquipmentRoad::tapHole(int32_t hole)
{
    co_await touch(findNode("UI")->allBelow<PetEquipItemData>()[hole]->iconBG_btn);
    co_await seconds(0.5);  // until a second tap isn't expected any more
}

Routine PetTrainingRoad::travel()
{
    co_await enterWithEmptyBag();
    emptyPetBag();
    give(petGoods::claws, 1);
    co_await openPets("装备");
    co_await tap("tabs/吞噬");
    // Swallowing needs a worn piece, so the tab has nothing to offer until the claws are on the
    // pet.
    co_await see("swallow/none_go");
    co_await picture("nothing-worn");
    co_await tap("tabs/装备");
    co_await tap("petequippanel/wear_btn");
    co_await expectHeld(petGoods::claws, 0);
    co_await tap("tabs/吞噬");
    co_await see("swallow/grade_lbl", "强化等级 0");
    // The collars differ from the worn claws, so their amount of 0 at the end shows clearly that
    // they were swallowed.
    give(petGoods::claws, 6);
    give(petGoods::collar, 4);
    co_await tap("swallow/low_btn");
    co_await seconds(0.3);
    co_await picture("marked");
    co_await tap("swallow/train_btn");
    co_await see("swallow/grade_lbl", "强化等级 2");
    co_await seconds(1);
    co_await picture("trained");
    co_await expectHeld(petGoods::collar, 0);
}

Routine PetFusionRoad::travel()
{
    co_await enterWithEmptyBag();
    emptyPetBag();
    give(petGoods::claws, 2);
    co_await openPets("装备");
    co_await see("petequippanel/穿戴");
    co_await tap("petbagitem/iconBG_btn");
    co_await tap("matitemtip/升星");
    // Two of the three equal pieces are there, so the first merge is refused. It must leave both
    // in the bag, or the third one given below couldn't complete the set.
    co_await see("petequipupphasepanel/ownerMatNum_lbl", "2");
    co_await tap("petequipupphasepanel/oneKeyAdd_btn");
    co_await tap("petequipupphasepanel/equipMerge_btn");
    co_await see("装备或材料不足，无法合成");
    co_await picture("a-piece-short");
    co_await tap("petequipupphasepanel/third/bg_btn");
    co_await picture("where-to-get-them");
    co_await tap("petequipupphasepanel/bagSelector_go/close_btn");
    give(petGoods::claws, 1);
    co_await seconds(1);
    co_await tap("petequipupphasepanel/oneKeyAdd_btn");
    co_await picture("filled");
    co_await tap("petequipupphasepanel/equipMerge_btn");
    co_await expectHeld(petGoods::goldClaws, 1);
    co_await expectHeld(petGoods::claws, 0);
    savePicture("fused");
}

Routine PetMinesRoad::travel()
{
    co_await enterWithEmptyBag();
    // The last pet is given only a level, and otherwise has the values with which a pet starts.
    player().role->state<Kennel>().pets = {{1, {12, 40, 2, 30}}, {2, {4, 10, 1, 0}}, {3, {20}}};
    part<PetServer>().onEnter(player());
    co_await openPets();
    co_await tap("petsystempanel/灵矿");
    co_await open();
    co_await work();
    co_await visitStrangers();
}

Routine PetMinesRoad::open()
{
    co_await see("slavemineopenpanel/赤铜矿");
    co_await picture("kinds");
    co_await tap("slavemineopenpanel/开启");
    co_await see("redpacketctrl/take_btn");
    co_await picture("what-it-gives");
    co_await tap("redpacketctrl/take_btn");
    co_await see("slaveminepanel/owner_lbl", "自己");
    co_await picture("opened");
}

Routine PetMinesRoad::work()
{
    // Time is moved on by 20 here and by another 60 later. After the first part the mine is still
    // at work, and after all 80 it can be emptied; MinePlunderRoad passes the 80 in one go.
    part<SlaveMineServer>().passTime(20);
    co_await see("slaveminepanel/time_lbl", "剩余");
    co_await seconds(6);
    co_await picture("digging");
    co_await tap("slaveminepanel/model_spr");
    co_await see("slaveChange/挖矿中");
    co_await picture("his-pets");
    co_await tap("slaveChange/slavemineslaveitem/ground");
    co_await seconds(1);
    co_await tap("slaveChange/close_btn");
    part<SlaveMineServer>().passTime(60);
    co_await see("slaveminepanel/收取");
    co_await picture("finished");
    co_await tap("slaveminepanel/收取");
    co_await see("slaveminepanel/noneTips_lbl");
}

Routine PetMinesRoad::visitStrangers()
{
    co_await tap("bqmenu/掠夺");
    co_await see("slaveminepanel/plunder_btn");
    co_await picture("to-plunder");
    co_await tap("slaveminepanel/plunder_btn");
    co_await tap("bqmenu/加入");
    co_await see("slaveminepanel/join_btn");
    co_await picture("to-join");
    co_await tap("slaveminepanel/join_btn");
    co_await see("slaveminepanel/owner_lbl", "他人");
    co_await picture("joined");
    co_await touch(findNode("UI")->allBelow<SlaveMinePlayerData>()[1]->model_spr->node());
    co_await tap("slaveChange/获取灵宠");
    co_await see("petsystempanel/赤焰灵狐");
}

Routine MinePlunderRoad::lead()
{
    co_await openFunction("灵宠");
    co_await tap("petsystempanel/灵矿");
    co_await tap("slavemineopenpanel/开启");
    co_await tap("redpacketctrl/take_btn");
    co_await see("slaveminepanel/owner_lbl", "自己");
    part<SlaveMineServer>().passTime(80);
    co_await see("slaveminepanel/收取");
    // The two meetings match those in accompany. By the first, the mine has to be full and not
    // collected; by the second, the other player has plundered it, so the record is there to look
    // at.
    co_await meet();
    co_await meet();
    co_await tap("slaveminepanel/掠夺记录");
    co_await see("record_go/desp_lbl", LoginServer::companionName);
    co_await picture("his-loss");
}

Routine MinePlunderRoad::accompany()
{
    co_await meet();
    co_await openFunction("灵宠");
    co_await tap("petsystempanel/灵矿");
    co_await tap("bqmenu/掠夺");
    co_await see("slaveminepanel/" + Text(LoginServer::veteranName));
    co_await picture("a-rich-mine");
    co_await tap("slaveminepanel/plunder_btn");
    // The plundered mine leaves the list, and only then does the second meeting let the first
    // player go on to his records.
    co_await seeGone("slaveminepanel/" + Text(LoginServer::veteranName));
    co_await meet();
}

Routine PetBondsRoad::travel()
{
    co_await enterWithEmptyBag();
    give(petGoods::knot, 5);
    co_await openPets("羁绊");
    co_await see("petfetterpanel/双狐同心");
    co_await picture("a-pet-short");
    co_await tap("petfetterpanel/激活");
    co_await see("灵宠或材料不足");
    // The missing pet is put straight into the Kennel, and onEnter makes it known to the client.
    // Then the same button that was refused before activates the fetter.
    player().role->state<Kennel>().pets[3] = {1, 0, 1, 0};
    part<PetServer>().onEnter(player());
    co_await tap("petfetterpanel/玄甲");
    co_await see("petfetterpanel/玄甲双璧");
    co_await tap("petfetterpanel/灵狐");
    co_await see("petfetterpanel/双狐同心");
    co_await tap("petfetterpanel/激活");
    co_await see("petfetterpanel/1级");
    co_await picture("activated");

    co_await tap("bqmenu/技能");
    co_await see("soulskillpanel/skillName_lbl", "万兽奔腾");
    co_await picture("skills");
    give(petGoods::soul, 10);
    co_await tap("soulskillpanel/upLevel_btn");
    // Raising the skill costs 2 of the 10.
    co_await expectHeld(petGoods::soul, 8);
    co_await picture("raised");
    co_await tap("soulskillpanel/百鸟朝凤");
    co_await picture("not-learnt");
}
