/*
 * Plays one whole marriage through the client's panels, with lead() for him and accompany() for
 * her. The two routines run side by side and call meet() five times each, in the same order,
 * counting those inside celebrate() and bathe(); a meet() added to one needs its partner in the
 * other. What would take long in play, such as friendship and intimacy, is set directly in the
 * server's parts.
 */
#include "sandbox/marriage/marriage_road.h"

#include "actors/hero/player3d_main.h"
#include "protocol/records/character.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/marriage/hot_spring/hot_spring_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tour/figure.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using namespace sandbox;

static const Text husband = LoginServer::veteranName, wife = LoginServer::companionName;

// Asks the client's own player and not the server's Marriage, so waiting for this also shows that
// the news has reached the client.
static bool areMarried()
{
    return world::self()->GetMarriageStatus() == Marriage::Married;
}

// The returned check keeps only the pointer, so map must outlive the wait, as a literal does.
static std::function<bool()> isOn(const char* map)
{
    return [map] { return world::mapId() == map; };
}

Routine MarriageRoad::lead()
{
    const std::vector<const Role*> people = part<PeopleServer>().online();
    // She has to be online by now, since the result of the search is dereferenced at once.
    const Role &own = *player().role, &beloved = **std::ranges::find(people, wife, &Role::name);
    part<FriendServer>().askFriendship(own.id, beloved.id);
    part<FriendServer>().askFriendship(beloved.id, own.id);
    // ProposalServer::obstacle() reads the intimacy from the suitor alone, so his side is enough.
    own.state<Flowers>().intimacy[beloved.id] = 520;

    co_await tap("mSingleBtn");
    co_await tap("singlepopuppanel/" + wife + "/求婚");
    co_await tap("marryproposepanel/cell");
    co_await tap("marryselectringpanel/选择");
    co_await tap("marryproposepanel/propose_btn");
    co_await seeGone("marryproposepanel");
    co_await tap("singlepopuppanel/close_btn");
    co_await expect("her yes", areMarried);

    co_await openFunction("仙缘");
    co_await tap("bqmenu/婚礼");
    co_await tap("良缘之礼/book_btn");
    co_await tap("后一天");
    co_await tap("item_grid/check_btn");
    co_await tap("确定预约");
    co_await see("marryweddingbookpanel/" + wife);
    co_await tap("marryweddingbookpanel/close_btn");
    co_await tap("closeBtnSprite");
    part<WeddingServer>().hurry();
    co_await meet();
    co_await celebrate();
    // Nothing in this loop waits, so it relies on goOn() bringing the wedding to its end after
    // some number of steps.
    while (part<WeddingPartyServer>().wedding())
        part<WeddingPartyServer>().goOn();
    co_await expect("the way home", isOn("village"));

    co_await bathe();
    co_await tapNpc(HotSpringServer::attendant);
    co_await tap("dialogbutton/mBg");
    co_await tap("hotspringselectplayerpanel/邀请");
    co_await expect("her company", [] { return DisplayMap::mTarget->IsDoubleMountMode(); });
    co_await press(Key::W, 1.2);
    co_await press(Key::A, 0.5);
    co_await picture("one-boat");
    co_await meet();

    // He does nothing for the divorce himself: she asks for it in accompany(), and he waits until
    // his client knows.
    co_await expect("the end", [] { return !areMarried(); });
    co_await picture("parted");
}

Routine MarriageRoad::accompany()
{
    co_await tap("mMarryProposeNotify");
    co_await tap("我愿意");
    co_await expect("the marriage", areMarried);
    co_await meet();
    co_await celebrate();
    co_await expect("the way home", isOn("village"));

    co_await bathe();
    co_await tap("commtip/RButton_btn");
    co_await expect("a place in his boat",
                    [] { return DisplayMap::mTarget->IsDoubleMountFollow(); });
    co_await meet();

    co_await tap("离开");
    co_await tap("确定");
    co_await expect("the way home", isOn("village"));
    co_await openFunction("仙缘");
    co_await tap("bqmenu/1207");
    co_await picture("couple");
    co_await tap("离婚");
    // The phrase has to match exactly; DivorceRoad shows that one more space is refused.
    co_await type("marrydivorcepanel/editorInput", "一别两宽");
    co_await tap("marrydivorcepanel/confirm_btn");
    co_await expect("the end", [] { return !areMarried(); });
}

// Both go to their own wedding and stay until the banquet begins.
Routine MarriageRoad::celebrate()
{
    co_await tap("mMarryWeddingNotify");
    co_await tap("前往祝福");
    co_await expect("the party", isOn("wedding"));
    co_await see("weddingtoppanel/迎宾");
    co_await meet();
    // Both run this routine, so only the one who holds the world moves the party on; otherwise it
    // would go two steps. The meet() before it keeps either from still looking for 迎宾 when that
    // stage ends.
    if (holdsWorld())
        part<WeddingPartyServer>().goOn();
    co_await see("notice_go/喜宴");
    co_await picture("married");
    co_await meet();
}

// Ends with meet(), so that she is in the pool before he looks for her in the attendant's list.
Routine MarriageRoad::bathe()
{
    co_await tap("iconsmanager/日常");
    co_await tap("限时活动");
    co_await tap("18/goIn_btn");
    co_await expect("the pool", isOn("sauna"));
    co_await meet();
}
