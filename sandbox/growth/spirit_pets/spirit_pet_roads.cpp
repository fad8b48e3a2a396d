/*
 * Plays two ways through the rings of light: one player's from the missing cards to the expiry,
 * and one that two players share. The first sets the ring's end by hand instead of waiting for it.
 * In the second, both sides call meet twice, and the leader and his companion must keep these
 * calls in step.
 */
#include "sandbox/growth/spirit_pets/spirit_pet_roads.h"

#include "actors/actor/player3d.h"
#include "engine/base/clock.h"
#include "protocol/records/character.h"
#include "sandbox/growth/spirit_pets/spirit_pet_server.h"
#include "world/map/current_map.h"

using namespace sandbox;

// Gives false as long as the owner, the pet's model or its ring is missing, so it can be asked
// while the models are still loading.
static bool isWornByPetOf(const Ref<InterMsg::InterGhost>& owner)
{
    const Ref<Player3D> pet = owner ? world::model(owner->mPetID) : nullptr;
    return pet && pet->objLingHuan && pet->objLingHuan->active();
}

Routine SpiritPetsRoad::travel()
{
    constexpr int32_t glowCard = 8461, glow = 1;
    co_await enterWithEmptyBag();
    co_await openFunction("灵宠");
    co_await tap("bqmenu/灵环");
    co_await see("_CurrentLcTitle", "流萤灵环");
    co_await picture("too-few-cards");
    co_await tap("_GoToGet");
    co_await see("matitemtip/流萤灵环卡");
    co_await tap("matitemtip/close_btn");
    give(glowCard, 5);
    co_await picture("enough-cards");
    const int64_t power = fightPower();
    co_await tap("_JiHuoButton");
    co_await see("unlockpanel/佩戴后所有人可见");
    co_await picture("activated");
    co_await tap("unlockpanel/bg_btn");
    co_await seeMorePower(power);
    co_await tap("佩戴");
    co_await see("_YingCangButton");
    co_await picture("worn");
    co_await tap("灵环总览");
    co_await picture("all-of-them");
    co_await tap("lingchonginformation/close_btn");
    co_await tap("closeBtnSprite");
    co_await expect("the ring around his pet", [] { return isWornByPetOf(world::self()); });
    co_await picture("in-the-world");
    // SpiritPetServer takes a ring back as soon as its end is not later than now, so its next tick
    // does so.
    player().role->state<SpiritPets>().ends[glow] = Clock::unixSeconds();
    co_await see("lcexpiretip/ButtonFont", "查看信息(9)");
    co_await picture("expired");
    co_await tap("lcexpiretip/accept");
    co_await see("_GoToGet");
    co_await picture("locked-again");
}

Routine TwoSpiritPetsRoad::lead()
{
    constexpr int32_t flame = 2;
    // An end of 0 means never. Writing it into the state gives him the ring without any cards.
    player().role->state<SpiritPets>().ends[flame] = 0;
    co_await openFunction("灵宠");
    co_await tap("bqmenu/灵环");
    co_await tap("赤焰灵环");
    co_await tap("佩戴");
    co_await see("_YingCangButton");
    co_await tap("closeBtnSprite");
    // The first meeting tells the companion that the ring is on. The second keeps the leader in
    // the world until the companion has seen it and taken his picture.
    co_await meet();
    co_await meet();
}

Routine TwoSpiritPetsRoad::accompany()
{
    co_await meet();
    co_await expect("the ring around his pet", [this] { return isWornByPetOf(otherPlayer()); });
    co_await picture("his-pet");
    co_await meet();
}
