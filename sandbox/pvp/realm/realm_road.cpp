/*
 * Plays scripted journeys around the realm: over to the shared server and home again, through the
 * fortress and the offices, to the king, and abroad with a second player. The steps run strictly
 * in order, and most taps need the window that an earlier step has opened. Several journeys note
 * what the player owns before they act and later compare it with what he has, so those notes must
 * be taken after all gifts and before the first purchase.
 */
#include "sandbox/pvp/realm/realm_road.h"

#include "core/global.h"
#include "protocol/records/character.h"
#include "protocol/records/ghost.h"
#include "protocol/records/item_def.h"
#include "protocol/records/map.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "world/map/current_map.h"

using namespace sandbox;

static constexpr int32_t stone = 1170;

Routine RealmRoad::openRealm()
{
    co_await tap("日常");
    // The counter must still stand at zero, so this works only before the day's first visit.
    // RealmServer::onEnter notes the visit under the same number, 142.
    co_await see("142/label_Num_lbl", "0/1");
    co_await tap("142/goIn_btn");
    co_await see("interservicepanel/云海仙域");
}

Routine CrossServerRoad::travel()
{
    co_await enterWithEmptyBag();
    give(stone, 7);
    part<GuildServer>().found(player().role->id, "归云阁");
    // Taken after the gift of stones and before the journey. This is the state that must come
    // home, apart from the purchase.
    std::map<int32_t, int64_t> owned = everything();
    co_await openRealm();
    co_await tap("interservicepanel/昆仑仙域");
    // RealmServer::tellServers lets this realm open fifty minutes after the server's start, so the
    // notice can be expected only on a younger server.
    co_await see("该仙域尚未开启，请耐心等待");
    co_await picture("realm");
    co_await tap("interservicepanel/前往仙域");
    co_await expectPlace("kfrw");
    co_await picture("over-there");

    co_await tap("商城");
    co_await tap("mallpanel/强化石");
    co_await tap("BuyButton");
    // Seven stones were given at home. The eighth shows both that the bag came along and that the
    // purchase over there succeeded.
    co_await expect("a stone from there",
                    [] { return InterMsg::InterItemDef::GetItemNumInBag(stone) == 8; });
    co_await tap("closeBtnSprite");
    co_await tap("返回本服");
    co_await expectPlace("village");
    // The expected state is corrected by hand for the purchase, one stone more and five diamonds
    // less. Anything else that was lost or doubled on the way makes the comparison fail.
    owned[stone] += 1;
    owned[ItemType::diamonds] -= 5;
    const std::function<bool()> hasAll = [&] { return everything() == owned; };
    co_await expect("all that he owned, and what he bought", hasAll);
    const std::function<bool()> isMember = [] { return world::self()->mGuildName == "归云阁"; };
    co_await expect("his guild", isMember);
    co_await picture("home");
}

// Puts money and items into one map by their type, so that one comparison covers both. The maps
// must have the same keys: a kind of money that is recorded as zero differs from one that is not
// recorded.
std::map<int32_t, int64_t> CrossServerRoad::everything() const
{
    const Belongings& belongings = player().role->state<Belongings>();
    std::map<int32_t, int64_t> counts(belongings.money.begin(), belongings.money.end());
    // Adds up the stacks, since one type may lie in several places of the bag.
    for (const auto& [position, item] : belongings.items)
        counts[item->typeId] += item->baseData->zipNum;
    return counts;
}

Routine CrossServerRoad::expectPlace(Text map)
{
    // There may be no map while the client changes from one to the other, so that is tested before
    // its id is asked for.
    const std::function<bool()> isThere = [&map] { return world::map() && world::mapId() == map; };
    co_await expect("the map " + map, isThere);
    co_await see("Label_MapName");
    co_await realSeconds(2);
}

Routine RealmOfficesRoad::travel()
{
    co_await enterAsVeteran();
    co_await openRealm();
    co_await tap("interservicepanel/仙域要塞");
    co_await see("interserverfortpanel/激活");
    co_await picture("fortress");
    co_await tap("interserverfortpanel/激活");
    co_await see("1级  镇山");
    // RealmServer::makeVeteran gives 1000 prestige, so the first level has cost 200.
    co_await see("interserverfortpanel/mShengWang_lbl", "800");
    co_await tap("interserverfortpanel/升级");
    co_await see("2级  镇山");
    co_await tap("interserverfortpanel/升级");
    // The second level was still affordable, but the rest doesn't pay for a third. A change of the
    // prices or of the veteran's prestige would move this refusal to another step.
    co_await see("声望不足");
    co_await tap("interserverfortpanel/属性");
    co_await picture("guard");

    co_await tap("bqmenu/官职");
    co_await see("interserviceofficialpanel/骠骑将军");
    co_await picture("officials");
    co_await tap("interserviceofficialpanel/官职奖励");
    co_await see("titleaward/镇国大将军");
    co_await picture("rewards");
}

Routine KingWorshipRoad::travel()
{
    co_await enterAsVeteran();
    // Noted before the first worship, as both later checks count from here.
    const int64_t silver = held(ItemType::gold), diamonds = held(ItemType::diamonds);
    co_await tap("日常");
    co_await see("140/label_Num_lbl", "0/1");
    co_await tap("140/goIn_btn");
    co_await see("kingworship/look_btn");
    co_await picture("king");
    co_await tap("kingworship/免费膜拜");
    co_await expectHeld(ItemType::gold, silver + 5000);
    co_await tap("kingworship/免费膜拜");
    // The free worship is used up after one time, but the one for diamonds below must still work.
    co_await see("今日膜拜次数已用完");
    co_await realSeconds(2);
    co_await tap("kingworship/诚心膜拜 20钻石");
    co_await expectHeld(ItemType::diamonds, diamonds - 20);
    co_await tap("kingworship/修改");
    co_await see("只有王者本人才能修改宣言");
    co_await picture("worshipped");
}

Routine MeetAbroadRoad::lead()
{
    co_await visitTogether(LoginServer::companionName);
}

Routine MeetAbroadRoad::accompany()
{
    co_await visitTogether(LoginServer::veteranName);
}

// Both players take the same steps and differ only in the name they look for. Each needs the other
// to be online and on his way.
Routine MeetAbroadRoad::visitTogether(Text other)
{
    co_await tap("日常");
    co_await see("142/label_Num_lbl", "0/1");
    co_await tap("142/goIn_btn");
    co_await see("interservicepanel/云海仙域");
    co_await tap("interservicepanel/前往仙域");
    const std::function<bool()> isSeen = [&other] {
        if (!world::map() || world::mapId() != "kfrw")
            return false;
        // Other players on the map are found by name, because the script doesn't know their ids.
        for (const auto& [id, player, _] : world::map()->mGhosts)
            if (player->mName == other)
                return true;
        return false;
    };
    co_await expect(other + " in the realm", isSeen, 60);
    // Neither may go home before both have come this far: whoever left early would be gone from
    // the map while the other is still looking for him.
    co_await meet();
    co_await picture("together");
    co_await tap("返回本服");
    const std::function<bool()> isHome = [] { return world::map() && world::mapId() == "village"; };
    co_await expect("the village", isHome);
    co_await meet();
}
