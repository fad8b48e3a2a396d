/*
 * Leads a player from the single's page of the marriage window to a finer ring. The wedding is
 * made directly on the server between two openings of the window, and the rest goes through the
 * buttons. The order matters: he needs a partner before the ring page, stones and souls before
 * they are used, and each covering panel must be closed before the next button is tapped.
 */
#include "sandbox/marriage/couple/couple_road.h"

#include "marriage/couple/marry_system_logic.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/people_server.h"

using namespace sandbox;

Routine CoupleRoad::travel()
{
    constexpr int32_t stone = 2083, attackSoul = 2084;
    constexpr auto& rings = LogicLibrary::MarrySystemLogic::ringItemIDs;
    co_await enterWithEmptyBag();
    co_await openFunction("仙缘");
    co_await tap("bqmenu/仙缘");
    co_await see("nullCouple_go");
    co_await picture("single");
    // The window is closed before the wedding and opened again after it, so that it shows the
    // couple from fresh data.
    co_await tap("bqmenu/closeBtn");

    auto& marriages = part<MarriageServer>();
    // He gets the first ring of the list, which leaves finer ones to choose at the end.
    marriages.marry(*player().role, *part<PeopleServer>().find(PeopleServer::Dancer), rings[0]);
    marriages.addLove(*player().role, 520);
    co_await openFunction("仙缘");
    co_await tap("bqmenu/仙缘");
    co_await see("marrycouplepanel/wife/name_lbl", "柳如烟");
    co_await picture("couple");

    give(stone, 4);
    give(attackSoul, 2);
    co_await tap("bqmenu/婚戒");
    co_await see("levelProgress_lbl", "0/20");
    co_await picture("ring");
    // One tap goes on using stones until the four are gone. The bar moves from 0/20 to 10/40: the
    // first 20 have been filled and a longer bar has begun.
    co_await tap("自动提升");
    co_await see("同心石不足");
    // The button shows its first words again, so the automatic raising has stopped by itself.
    co_await see("marryringpanel/自动提升");
    co_await see("levelProgress_lbl", "10/40");
    co_await picture("no-stones");

    co_await tap("marryringpanel/powerRing_btn");
    co_await tap("注入");
    // One of the two souls given has gone in.
    co_await see("consumeNum_lbl", "1");
    co_await picture("soul");
    co_await tap("marryringfosterpanel/close_btn");

    co_await tap("更换婚戒");
    co_await picture("rings");
    // Buying a ring doesn't put it on; it has to be chosen afterwards, and the name then proves
    // the change.
    co_await tap("marryselectringpanel/购买");
    co_await tap("确定");
    co_await tap("marryselectringpanel/选择");
    co_await see("ringName_lbl", "比翼双飞戒");
    co_await picture("finer-ring");
}
