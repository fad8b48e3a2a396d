#include "sandbox/growth/spirit_pets/spirit_pet_roads.h"

#include "engine/base/clock.h"
#include "sandbox/growth/spirit_pets/spirit_pet_server.h"

using namespace sandbox;

Routine SpiritPetsRoad::travel()
{
    constexpr int32_t glowCard = 8461, glow = 1;
    co_await enterWithEmptyBag();
    co_await openFunction("角色");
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
    player().role->state<SpiritPets>().ends[glow] = Clock::unixSeconds();
    co_await see("lcexpiretip/ButtonFont", "查看信息(9)");
    co_await picture("expired");
    co_await tap("lcexpiretip/accept");
    co_await see("_GoToGet");
    co_await picture("locked-again");
}
