/*
 * Tours the flower window twice. The first time it starts at the friend list and goes through
 * giving, the received flowers and their language. The second time it starts at the notice of a
 * gift which the road itself has made on the server, and gives a flower back.
 */
#include "sandbox/social/gifts/flower_roads.h"

#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/people_server.h"
#include "settings/setting3d_static.h"

using namespace sandbox;

Routine FlowersRoad::travel()
{
    co_await enterAsVeteran();
    const PeopleServer& people = part<PeopleServer>();
    part<FriendServer>().askFriendship(player().role->id, PeopleServer::Mage);
    co_await openFunction("好友");
    co_await tap("frienditem/mTouXiangBg");
    co_await tap("送花");
    co_await see("chosen_go/name_lbl", "苏晚晴");
    co_await picture("friend");
    co_await tap("flowerItem_grid/玫瑰/赠送");
    co_await picture("how-many");
    co_await tap("赠送10朵");
    co_await see("flowerEvent_lbl", "玫瑰x10");
    Setting3DStatic::hideFlowerEffect = false;  // Lower picture qualities hide the petals.
    co_await tap("flowerItem_grid/花海倾城/赠送");
    co_await see("flowerEvent_lbl", "花海倾城");
    co_await picture("given");
    co_await tap("收花");
    co_await picture("received");
    co_await tap("花语");
    co_await tap("item_grid/相知/使用");
    co_await see("item_grid/相知/status_spr");
    co_await picture("language");
    co_await tap("closeBtn");
    co_await tap("closeBtn");
    co_await picture("petals");

    // Calls giveFrom directly, which takes no payment. It leaves the notice that the next step
    // taps.
    part<FlowerServer>().giveFrom(*people.find(PeopleServer::Dancer), *player().role, 2, 1);
    co_await tap("mFlowerNotify");
    co_await picture("notice");
    co_await tap("回赠鲜花");
    co_await see("chosen_go/name_lbl", "柳如烟");
    co_await tap("flowerItem_grid/玫瑰/赠送");
    co_await picture("stranger");
    co_await tap("确定");
    co_await see("charm_lbl", "1");
}
