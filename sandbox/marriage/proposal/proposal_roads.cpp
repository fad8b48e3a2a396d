/*
 * Plays a refused and an accepted proposal with two players, and a divorce with one. In
 * ProposalRoad both sides call meet() three times, and these calls decide whose turn it is: the
 * notice is posted before he looks for it, and she answers only after he has seen his own
 * proposal. DivorceRoad skips the proposal and marries the player on the server.
 */
#include "sandbox/marriage/proposal/proposal_roads.h"

#include "protocol/records/character.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/people_server.h"
#include "world/map/current_map.h"

using namespace sandbox;

static const Text groom = LoginServer::veteranName, bride = LoginServer::companionName;

static bool isMarried()
{
    return world::self()->GetMarriageStatus() == Marriage::Married;
}

Routine ProposalRoad::lead()
{
    co_await meet();
    co_await openFunction("仙缘");
    co_await tap(bride + "/关注");
    co_await tap(bride + "/加好友");
    co_await see(bride + "/求婚");
    // obstacle() checks friendship and intimacy before the ring. Both must be in order, or the
    // next attempt would bring another refusal than the one about the ring.
    haveGivenFlowers();
    co_await tap(bride + "/求婚");
    co_await see("marryproposepanel/name_lbl", bride);
    // No ring has been chosen yet, which is what the server is meant to refuse here.
    co_await tap("marryproposepanel/求婚");
    co_await see("TaskLabel", "求婚需要一枚戒指");
    co_await picture("no-ring");
    co_await propose("愿与你踏遍千山万水。");
    co_await tap("closeBtn");
    co_await tap("mMarryProposeNotify");
    co_await picture("own-proposal");
    // Keeps her from answering until the picture is taken, as her answer ends the proposal.
    co_await meet();

    co_await seeGone("marryproposenotifypanel");
    co_await see("TaskLabel", "婉言谢绝");
    co_await picture("refused");
    co_await openFunction("仙缘");
    co_await tap(bride + "/求婚");
    co_await propose("弱水三千，只取一瓢。");
    co_await meet();
    co_await expect("her yes", isMarried);
    co_await picture("married");
}

// Gives the two the intimacy that a proposal needs, as if he had sent flowers for years.
void ProposalRoad::haveGivenFlowers() const
{
    const Role& own = *player().role;
    for (const Role* role : part<PeopleServer>().online())
        if (role->name == bride) {
            // Set on his side only, the one that obstacle() reads.
            own.state<Flowers>().intimacy[role->id] = 520;
            part<FriendServer>().tellNews(own, *role);
        }
}

// The proposal panel must already be open. words is taken by value, so the coroutine has its own
// copy throughout the waits.
Routine ProposalRoad::propose(Text words)
{
    co_await tap("marryproposepanel/cell");
    co_await tap("marryselectringpanel/选择");
    co_await type("marryproposepanel/editorInput", words);
    co_await picture("proposal");
    co_await tap("marryproposepanel/求婚");
    co_await seeGone("marryproposepanel");
}

Routine ProposalRoad::accompany()
{
    co_await openFunction("仙缘");
    co_await tap("发布征婚");
    co_await tap("普通发布");
    co_await see("marryhallpanel/" + bride);
    co_await tap("closeBtn");
    co_await meet();

    co_await tap("FriendIcon");
    co_await tap("friendapplyitem/同意");
    co_await tap("friendapplypanel/closeSpr");
    co_await meet();

    co_await tap("mMarryProposeNotify");
    co_await see("marryproposenotifypanel/name_lbl", groom);
    co_await picture("proposal");
    co_await tap("婉言谢绝");
    co_await meet();

    co_await tap("mMarryProposeNotify");
    // The words tell the second proposal from the first, which she has just refused.
    co_await see("marryproposenotifypanel/notice_lbl", "弱水三千");
    co_await tap("我愿意");
    co_await expect("the marriage", isMarried);
    co_await picture("married");
}

Routine DivorceRoad::travel()
{
    constexpr int32_t ring = 2080;
    co_await enterAsVeteran();
    // The mate is a figure that PeopleServer knows, so no second client is needed.
    part<MarriageServer>().marry(*player().role, *part<PeopleServer>().find(PeopleServer::Mage),
                                 ring);
    co_await openFunction("仙缘");
    co_await tap("bqmenu/1207");
    co_await tap("离婚");
    // Differs from the right phrase only by the space at its end.
    co_await type("marrydivorcepanel/editorInput", "一别两宽 ");
    co_await tap("marrydivorcepanel/confirm_btn");
    co_await see("TaskLabel", "输入的文字不对");
    co_await picture("wrong-phrase");
    co_await type("marrydivorcepanel/editorInput", "一别两宽");
    co_await tap("marrydivorcepanel/confirm_btn");
    co_await expect("the end", [] { return !isMarried(); });
    co_await picture("parted");
}
