/*
 * Plays a player's way through five kinds of dungeons by tapping the client's own widgets, waiting
 * until an expected text shows, and taking pictures on the way. Each journey enters as the
 * veteran, opens a kind through openKind, fights, and returns through comeBack before it looks at
 * the page again. The figures awaited follow from the servers' state, such as the climbs that
 * FloorServer::makeVeteran sets, so a change there makes these roads wait for the wrong texts.
 */
#include "sandbox/dungeons/floor_roads.h"

#include "sandbox/actors/character_server.h"
#include "sandbox/dungeons/dream_server.h"
#include "sandbox/dungeons/floor_server.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/tour/finger.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

namespace sandbox {

static bool isOnMap(std::string_view map)
{
    return world::mapId() == map;
}

// The name is taken by value because the coroutine is suspended before it uses it; a reference
// could outlive the caller's text.
Routine FloorRoad::openKind(Text name)
{
    co_await tap("副本");
    co_await tap("selfexperiencepanel/" + name);
}

// Leaves the result, goes home, and unfolds the icons, which the fight has folded away.
Routine FloorRoad::comeBack()
{
    co_await tap("leaveButton_btn");
    co_await goHome();
    // openKind begins at the 副本 icon, so the icons have to be out again before another kind can be
    // opened.
    co_await tap("Fold");
    co_await seconds(1);
}

Routine DungeonExperienceRoad::travel()
{
    co_await enterAsVeteran();
    co_await openKind("秘境历练");
    co_await see("highestSectionLabel", "23");
    co_await seconds(1);
    co_await picture("page");
    co_await tap("jingyanpanel/排行");
    co_await see("rankBg/石中玉");
    co_await picture("ranking");
    co_await tap("jingyanpanel/排行");
    co_await tap("第20层");
    co_await see("boxTitle_lbl", "20层");
    co_await picture("box");
    co_await tap("receive_btn");
    co_await see("yilingqu_go");
    co_await tap("RewaerdPanel/close_btn");
    co_await climb();
    co_await sweep();
}

// The two floors are 3 and 4: the run begins at 第3层, fight() brings it to 第5层, and there
// TrialServer ends it with a loss. Floor 5 stays uncleared, which is why sweep() expects 5-23 and
// has to run after climb().
Routine DungeonExperienceRoad::climb()
{
    co_await tap("challenge_btn");
    co_await see("直接挑战");
    co_await picture("sweep-first");
    co_await tap("直接挑战");
    co_await expect("the dream", [] { return isOnMap("jytz"); });
    co_await see("第3层");
    co_await fight();
    co_await picture("dream");
    co_await see("第5层");
    part<TrialServer>().lose(player());
    co_await see("titleWord_lbl", "挑战结束");
    co_await picture("settlement");
    co_await comeBack();
}

Routine DungeonExperienceRoad::sweep()
{
    // Level 30 lies below the 40 that the hint names, so the first tap is turned down. The
    // veteran's level has to be back before the second tap.
    part<CharacterServer>().setLevel(player(), 30);
    co_await openKind("秘境历练");
    co_await see("sweepLayer_lbl", "5-23");
    co_await tap("sweep_btn");
    co_await see("40级或成为黄金VIP激活");
    savePicture("too-low");
    part<CharacterServer>().setLevel(player(), CharacterServer::veteranLevel);
    co_await seconds(3);
    co_await tap("sweep_btn");
    co_await see("sweepMax_lbl", "23");
    co_await picture("sweep");
    co_await tap("sweepFree_btn");
    // The label read 5-23 before; it is empty once those floors are swept, which shows that the
    // sweep has gone through.
    co_await expect("no floor to sweep", [] { return Finger::read("sweepLayer_lbl").empty(); });
    co_await seconds(1);  // until the tab's red point is gone
    co_await picture("swept");
}

Routine DungeonAdvanceRoad::travel()
{
    co_await enterAsVeteran();
    co_await openKind("材料副本");
    co_await see("mMianFei_Time", "免费2次");
    co_await seconds(1);
    co_await picture("page");
    co_await drag("布阵台", {0, 200});
    co_await tap("玄铁矿");
    co_await tap("TiaoZhan_Button");
    co_await see("等级不足，无法挑战");
    savePicture("too-low");
    co_await tap("御兽林");
    co_await tap("TiaoZhan_Button");
    co_await expect("the wood", [] { return isOnMap("materials"); });
    co_await fight();
    co_await see("fubenwin(Clone)/buttonGrid_grid");
    co_await picture("won");
    co_await comeBack();
    co_await openKind("材料副本");
    co_await tap("御兽林");
    // MaterialsServer sends this label when no free entry is left and one more can be bought, so
    // the fight above has used up the free entries to 御兽林. Without a VIP level, the player is then
    // told to become a VIP.
    co_await see("mChongZhiButton_Label", "再次挑战");
    co_await picture("for-sale");
    co_await tap("ChongZhi_Panel");
    co_await see("成为白银VIP后每日可以多挑战一次，是否前往查看？");
    co_await picture("for-vips");
}

Routine DungeonTrialRoad::travel()
{
    co_await enterAsVeteran();
    co_await openKind("仙门试炼");
    co_await see("award_lbl", "5层");
    co_await seconds(1);
    co_await picture("page");
    // The veteran has cleared 4 floors, so 5 is due. Floor 6 offers no challenge yet, and the road
    // has to select 5 again before it can fight.
    co_await tap("trialfloor(Clone)/6层");
    co_await seeGone("challengeBtn_btn");
    co_await tap("trialfloor(Clone)/5层");
    co_await tap("challengeBtn_btn");
    co_await fight();
    co_await see("fubenwin(Clone)/buttonGrid_grid");
    co_await picture("won");
    co_await tap("challengeNextButton_btn");
    co_await see("仙门试炼第6层");
    co_await fight();
    co_await see("fubenwin(Clone)/buttonGrid_grid");
    co_await comeBack();
    co_await openKind("仙门试炼");
    co_await see("award_lbl", "7层");
    co_await picture("two-floors-up");
}

Routine DungeonPalaceRoad::travel()
{
    co_await enterAsVeteran();
    co_await openKind("镇魔殿");
    // The veteran's highest floor is 4, today and ever, so the page opens on a cleared floor.
    // Floor 5 lies above both, hence its 首通奖励.
    co_await see("floorValue_lbl", "第4层");
    co_await seconds(1);
    co_await picture("cleared");
    co_await tap("palacepanel/right_btn");
    co_await see("awardTitle_lbl", "首通奖励");
    co_await seconds(1);
    co_await picture("next");
    co_await tap("challenge_btn");
    co_await expect("the palace", [] { return isOnMap("floors"); });
    co_await fight();
    co_await see("fubenwin(Clone)/buttonGrid_grid");
    co_await comeBack();
    co_await openKind("镇魔殿");
    co_await see("todayScoreValue_lbl", "5层");
}

Routine DungeonTowerRoad::travel()
{
    co_await enterAsVeteran();
    co_await openKind("通天塔");
    // The veteran has cleared 1 floor of the tower today and 8 ever, which leaves 2 to 8 to sweep.
    co_await see("sweepLayer_lbl", "2-8");
    co_await seconds(1);
    co_await picture("page");
    co_await tap("sweep_btn");
    co_await picture("sweep");
    co_await tap("sweepBuyFirst_btn");
    // Seven floors at 10 diamonds each make 70.
    co_await see("是否花费70钻石进行1.5倍扫荡？");
    co_await picture("price");
    co_await tap("确定");
    co_await see("sweepName_lbl", "已扫荡");
    co_await see("awardTitle_lbl", "9层");
    co_await picture("swept");
    co_await tap("sweep_btn");
    // Today's floor has caught up with 8, so a second sweep finds nothing, while the challenge
    // goes on at 9.
    co_await see("没有可以扫荡的层数");
    savePicture("nothing-left");
    co_await tap("challenge_btn");
    co_await expect("the tower", [] { return isOnMap("floors"); });
    co_await fight();
    co_await see("fubenwin(Clone)/buttonGrid_grid");
    co_await comeBack();
    co_await openKind("通天塔");
    co_await see("awardTitle_lbl", "10层");
    co_await picture("a-floor-up");
}

}
