/*
 * Plays through the mount's window and through rides that two players share. The single roads open
 * a page and then alternate gifts with taps, so that a refusal for missing goods is seen before
 * the success. In the shared roads, lead and accompany are kept in step by meet(): the two scripts
 * of a road call it equally often, four times here, and a new call on one side needs its partner
 * on the other. Grades, looks and prices expected here come from MountServer and its tables.
 */
#include "sandbox/growth/mounts/mount_roads.h"

#include "actors/hero/player3d_main.h"
#include "protocol/records/ghost.h"
#include "protocol/records/mount.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/figure.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/map_server.h"
#include "world/map/display_map.h"

using namespace sandbox;

namespace mountGoods {
// Herbs pay for grades, grass and grain are food, and the pill is an elixir.
constexpr int32_t herb = 8201, grass = 8211, grain = 8212, lifePill = 8261;
}

// The window opens with the page 培养, so that one needs no tap on the menu. Its level label is
// awaited in any case, because the menu can't be tapped before the window is there.
Routine MountWindowRoad::openPage(Text tab)
{
    co_await seconds(4);
    co_await openFunction("骑乘");
    co_await see("mountbasepanel/lv_lbl");
    if (tab != "培养")
        co_await tap("bqmenu/" + tab);
}

// Starts with an empty bag, on which the refusals in feed and advance rest. The grade comes last,
// since advance leaves the window and opens it again on another page.
Routine MountGrowthRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await openPage("培养");
    co_await picture("mount");
    co_await tap("skill_tf/item_tf");
    co_await see("skilltips/skillName_lbl", "猛冲");
    co_await picture("its-skill");
    co_await tap("skilltips/maskClose_btn");
    co_await tap("stage/right_btn");
    co_await picture("next-look");
    co_await feed();
    co_await rename();
    co_await takeElixirs();
    co_await advance();
}

Routine MountGrowthRoad::feed()
{
    co_await tap("mountbasepanel/喂养");
    co_await tap("全部喂养");
    // With nothing in the bag, MountServer::eat gathers no experience and refuses.
    co_await see("没有可以喂养的食物");
    savePicture("nothing-to-eat");
    give(mountGoods::grass, 12);
    give(mountGoods::grain, 2);
    co_await seconds(3);
    // Read before the first bite, so the comparison at the end covers both feedings.
    const int64_t power = fightPower();
    co_await tap("mountusetip/mountfood");
    // The shortcut feeds a single kind: all 12 grass are gone and the 2 grain must still be there.
    // Only the next tap, which feeds everything, uses them up.
    co_await expectHeld(mountGoods::grass, 0);
    co_await expectHeld(mountGoods::grain, 2);
    co_await see("sheet/lv_lbl", "9");
    co_await picture("fed");
    co_await tap("全部喂养");
    co_await expectHeld(mountGoods::grain, 0);
    co_await seeMorePower(power);
    co_await tap("mountusetip/close_btn");
}

Routine MountGrowthRoad::rename()
{
    co_await tap("mountbasepanel/改名");
    co_await tap("changeName_go/确定");
    // MountServer::rename drops an empty name without a reply, so this message has to come from
    // the client.
    co_await see("请输入新的名字");
    co_await type("inputName_btn", "追云");
    co_await picture("a-name");
    co_await tap("changeName_go/确定");
    co_await tap("commtip/确定");
    co_await see("stage/name_lbl", "追云");
}

Routine MountGrowthRoad::takeElixirs()
{
    co_await tap("stage/属性丹");
    co_await see("mountelixirs/还没有服用过属性丹");
    co_await picture("no-elixirs");
    // Given only after the empty list has been seen.
    give(mountGoods::lifePill, 6);
    co_await tap("mountelixirs/去使用");
    co_await tapCell(mountGoods::lifePill);
    co_await tap("matitemtip/使用");
    co_await picture("use");
}

Routine MountGrowthRoad::advance()
{
    // Closes up to two windows that may still lie over the world, and skips the tap when there is
    // nothing to close.
    for (int window = 0; window < 2; ++window)
        if (Finger::reachable("closeBtnSprite"))
            co_await tap("closeBtnSprite");
    // Players see the higher grade of two, so that of the growth system must be low.
    player().role->state<Growth>().reach(GrowthServer::mount, 1);
    co_await openPage("进阶");
    co_await see("barNum_lbl", "0/60");
    co_await picture("before");
    // An attempt costs 2 herbs and adds 10. Nine herbs pay for 4 attempts, one by hand and three
    // automatic, which reach 40 and leave 1 herb. The 4 given later make 5, enough for the 2
    // attempts up to 60, where the grade rises and the bar starts again at 0/120.
    give(mountGoods::herb, 9);
    co_await tap("mountadvancepanel/进阶");
    co_await see("barNum_lbl", "10/60");
    co_await tap("mountadvancepanel/自动进阶");
    co_await see("进阶材料不足");
    co_await see("auto_lbl", "自动进阶");
    co_await see("barNum_lbl", "40/60");
    co_await picture("lacking");
    give(mountGoods::herb, 4);
    co_await tap("mountadvancepanel/自动进阶");
    co_await see("stage/lv_lbl", "2");
    co_await see("barNum_lbl", "0/120");
    co_await picture("next-grade");
    co_await tap("closeBtnSprite");
    co_await tap("joystickoffset/Joystick");
    // The look must have changed in the world too, not just in the window: 36002 belongs to grade
    // 2.
    co_await expect("his new mount", [] {
        return DisplayMap::mTarget->IsOnMount() && DisplayMap::mTarget->curMountId == 36002;
    });
    co_await picture("in-the-world");
}

Routine MountOverviewRoad::travel()
{
    co_await enterAsVeteran();
    co_await openPage("总览");
    co_await see("金角灵鹿");
    co_await picture("all-grades");
    co_await tap("金角灵鹿");
    co_await picture("a-later-one");
    // Looking at a later grade doesn't change his own, so the page for advancing shows the
    // progress of his present grade.
    co_await tap("mountandwingpanel/LevelUpButton");
    co_await see("mountadvancepanel/barNum_lbl", "0/60");
}

// Taps the companion's figure. Her portrait at the top then opens her card, which has the
// invitation.
Routine SharedRideRoad::invite()
{
    MapServer& maps = part<MapServer>();
    for (Session* const rider : maps.playersOn(maps.landOf(player())))
        rider->role->state<Kennel>().out = 0;  // A pet could stand before her and take the tap.
    co_await seconds(0.5);
    // Both the figure and its animator must be there before the tap.
    co_await expect("her figure",
                    [this] { return otherFigure() && otherFigure()->playerAnimator; });
    co_await tapFigure(otherPlayer()->mID);
    co_await tap("bossheadcontroller/Plate");
    co_await see("friendattributepanel/mName", LoginServer::companionName);
    co_await picture("her-card");
    co_await tap("friendattributepanel/mDoubleMount_Button");
}

// He starts at grade 3, whose look is 36003, and advances to grade 4 with the look 36401. These
// are the two numbers that accompany waits for.
Routine TwoMountsRoad::lead()
{
    constexpr int32_t enoughForAGrade = 120;
    part<MountServer>().reach(player(), 3);
    part<BelongingsServer>().add(player(), mountGoods::herb, enoughForAGrade);
    co_await tap("joystickoffset/Joystick");
    co_await expect("his mount", [] { return DisplayMap::mTarget->IsOnMount(); });
    co_await press(Key::A, 0.4);  // so that the other player sees the mount from the side
    // The first meeting tells her that he is mounted. The second holds him back until she has her
    // picture of the old mount; without it he could advance before she has seen the deer.
    co_await meet();
    co_await meet();

    co_await openFunction("骑乘");
    co_await tap("bqmenu/进阶");
    co_await tap("mountadvancepanel/自动进阶");
    co_await see("stage/lv_lbl", "4");
    co_await picture("advanced");
    // She comes here once she has seen the new look, even though his window is still open. The
    // last meeting keeps both in the game until their pictures are taken.
    co_await meet();
    co_await tap("closeBtnSprite");
    co_await picture("on-it");
    co_await meet();
}

Routine TwoMountsRoad::accompany()
{
    // Asks for the figure anew at each check, and a missing figure counts as not riding.
    const auto rides = [this](int32_t look) {
        return otherFigure() && otherFigure()->IsOnMount() && otherFigure()->curMountId == look;
    };
    co_await meet();
    co_await expect("his deer", [&] { return rides(36003); });
    co_await picture("before");
    co_await meet();
    co_await expect("his winged horse", [&] { return rides(36401); });
    co_await meet();
    co_await picture("after");
    co_await meet();
}

Routine SharedRideRoad::lead()
{
    const auto drives = [] { return DisplayMap::mTarget->IsDoubleMountMode(); };
    // Grade 4 brings the winged horse with the look 36401, which is awaited below before the
    // invitation.
    part<MountServer>().reach(player(), 4);
    co_await tap("joystickoffset/Joystick");
    co_await expect("his winged horse", [] { return DisplayMap::mTarget->curMountId == 36401; });
    co_await meet();
    co_await invite();
    co_await see(LoginServer::companionName +
                 Text("谢绝了你的邀请"));  // after ten seconds without an answer
    // Reached only after the refusal is on his screen. It frees her to look for the second
    // invitation, which has the same text as the first.
    co_await meet();

    co_await invite();
    co_await expect("company", drives);
    co_await picture("together");
    // Remembered before the key is pressed: a changed y shows that he really moves with her behind
    // him.
    const int32_t y = player().role->y;
    co_await press(Key::S, 0.8);
    co_await expect("a ride", [&] { return player().role->y != y; });
    co_await picture("away");
    // Until this meeting she stays seated, so the ride and its picture can't be cut short. Then he
    // waits for her to get off.
    co_await meet();
    co_await expect("the end of the ride", [&] { return !drives(); });
    co_await picture("alone-again");
    co_await meet();
}

Routine SharedRideRoad::accompany()
{
    const auto follows = [] { return DisplayMap::mTarget->IsDoubleMountFollow(); };
    co_await meet();
    co_await see(LoginServer::veteranName + Text("邀请你同乘坐骑，是否同意？"));
    co_await picture("invitation");
    // She leaves the first invitation unanswered and waits here until he has seen it refused.
    co_await meet();

    co_await see(LoginServer::veteranName + Text("邀请你同乘坐骑，是否同意？"));
    co_await tap("commtip/同意");
    co_await expect("a seat behind him", follows);
    // Holds her in the seat until he has ridden away and taken his picture.
    co_await meet();
    co_await picture("with-him");
    co_await tap("mCancelDoubleMountBtn");
    co_await tap("commtip/确定");
    // Getting off takes a second confirmation, so the end is read from her figure's state and not
    // from the tap.
    co_await expect("her own feet", [&] { return !follows(); });
    co_await meet();
}
