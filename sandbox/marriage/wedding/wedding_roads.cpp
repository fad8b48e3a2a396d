/*
 * Plays a wedding from two sides: lead() marries the player to his companion, books a party and
 * celebrates it, while accompany() visits the veteran's party as a guest. The steps run in order,
 * each awaited before the next. In celebrate() the tour calls goOn() to cut stages short, whereas
 * accompany() lets the party run by its own clock. Both end when the player is no longer on the
 * wedding map.
 */
#include "sandbox/marriage/wedding/wedding_roads.h"

#include "engine/widgets/widget.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tour/finger.h"
#include "world/map/current_map.h"

using namespace sandbox;

static bool isAtTheParty()
{
    return world::mapId() == "wedding";
}

Routine WeddingRoad::lead()
{
    constexpr int32_t ring = 2081;
    const std::vector<const Role*> people = part<PeopleServer>().online();
    // The search gives a place in a list of pointers, hence the two stars. The companion must be
    // online, as the result isn't checked.
    const Role& she = **std::ranges::find(people, LoginServer::companionName, &Role::name);
    // Marries them directly on the server, so the tour can begin with the booking.
    part<MarriageServer>().marry(*player().role, she, ring);
    co_await book();

    // The booked time is tomorrow's, so the tour hurries the wedding instead of waiting for it.
    part<WeddingServer>().hurry();
    co_await meet();
    co_await tap("mMarryWeddingNotify");
    co_await see("marryweddingnotifypanel/锦绣之礼");
    co_await tap("前往祝福");
    co_await celebrate();
}

Routine WeddingRoad::book()
{
    co_await openFunction("仙缘");
    co_await tap("bqmenu/婚礼");
    co_await see("锦绣之礼/book_btn");
    co_await picture("kinds");
    co_await tap("锦绣之礼/book_btn");
    // The first attempt is made without a time on purpose, to see the prompt that asks for one.
    co_await see("可以预约");
    co_await tap("确定预约");
    co_await see("请先选择婚礼的时间");
    co_await tap("后一天");
    co_await see("10:00");
    co_await tap("前一天");
    // The button for the day before disappears once the first day is shown again.
    co_await seeGone("marryweddingbookpanel/前一天");
    co_await tap("后一天");  // Tomorrow's times can't run out while the player chooses one.
    co_await tap("10:00/check_btn");
    co_await picture("times");
    co_await tap("确定预约");
    co_await see("marryweddingbookpanel/" + Text(LoginServer::companionName));
    co_await picture("booked");
    co_await tap("marryweddingbookpanel/close_btn");
    co_await tap("closeBtnSprite");
}

Routine WeddingRoad::celebrate()
{
    co_await expect("the party", isAtTheParty);
    co_await see("weddingtoppanel/迎宾");
    co_await tap("weddingtoppanel/stage1");
    co_await see("descContent_lbl", "宾客陆续到来");
    co_await picture("reception");
    co_await tap("descMask_btn");
    co_await meet();

    auto& party = part<WeddingPartyServer>();
    // Ends the reception early and starts the ceremony. The ceremony then runs out by itself,
    // which is why the banquet is awaited below without another goOn().
    party.goOn();
    co_await seconds(4);
    co_await picture("procession");
    co_await seconds(6);
    co_await picture("bows");
    co_await see("notice_go/喜宴");
    co_await picture("banquet");
    co_await meet();

    co_await meet();
    co_await see("weddingleftpanel/" + Text(LoginServer::companionName));
    co_await picture("her-flower");
    // Cuts the banquet short; the parade begins at once with its full length.
    party.goOn();
    co_await meet();
    co_await tap("weddingtoppanel/花车");
    co_await see("couple_lbl", LoginServer::companionName);
    co_await picture("parade");
    co_await tap("跟随花车");
    // Gives the player time to walk beside the carriage, which the server counts about once a
    // second.
    co_await seconds(12);
    co_await picture("following");
    co_await meet();
    // From the parade this leads to Over, where the server clears the party and sends everyone on
    // the map home.
    party.goOn();
    co_await expect("the way home", [] { return !isAtTheParty(); });
}

Routine WeddingRoad::accompany()
{
    co_await meet();
    co_await tap("mMarryWeddingNotify");
    co_await see("marryweddingnotifypanel/" + Text(LoginServer::veteranName));
    co_await picture("invitation");
    co_await tap("前往祝福");
    co_await expect("the party", isAtTheParty);
    co_await see("weddingtoppanel/迎宾");
    co_await meet();

    // No goOn() here: the reception and the ceremony have to pass by themselves before the banquet
    // is announced.
    co_await seconds(9);
    co_await picture("bows");
    co_await see("notice_go/喜宴");
    co_await meet();

    co_await tap("weddingtoppanel/撒花");
    co_await picture("flowers");
    co_await tap("weddingflower/itemClick_btn");
    co_await see("content_lbl", "点气氛");
    co_await picture("question");
    co_await tap("确定");
    co_await see("weddingleftpanel/" + Text(LoginServer::companionName));
    co_await tap("closeFlower_btn");
    co_await tap("weddingtoppanel/chest1/box_btn");
    co_await see("rewardTitle_lbl", "的喜礼");
    co_await picture("chest");
    co_await tap("rewardMask_btn");
    co_await tap("weddingleftpanel/奖励");
    co_await see("rankawardpanel");
    co_await tap("rankawardpanel/close_btn");
    co_await tap("weddingleftpanel/喝喜酒");
    // The drink is proved by the wait that follows it. The sprite may not be shown yet, so it is
    // tested before its fill is read.
    co_await expect("a drink", [] {
        const Ref<Node> wait = Finger::shown("weddingleftpanel/cdTime_spr");
        return wait && wait->component<Sprite>()->fillAmount() > 0;
    });
    co_await tap("离开");
    co_await tap("确定");
    co_await expect("the way home", [] { return !isAtTheParty(); });
    co_await meet();

    co_await meet();
    // The server shows the parade's icon to all players online, so the guest who has left can open
    // it from home.
    co_await tap("BigNewGrid/花车巡游");
    co_await see("couple_lbl", LoginServer::veteranName);
    co_await picture("from-home");
    co_await tap("跟随花车");
    co_await expect("the parade", isAtTheParty);
    co_await meet();
    // Nobody is asked to leave this time: the party runs out, and its end brings the player home.
    co_await expect("the way home", [] { return !isAtTheParty(); });
}
