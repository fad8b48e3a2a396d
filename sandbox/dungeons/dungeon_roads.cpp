/*
 * Walks through dungeons by tapping the real interface, and takes pictures on the way. DungeonRoad
 * holds the shared steps: entering a copy, starting the fight and waiting for the village. The two
 * roads string them together with checks between the taps, so that a step begins when the screen
 * is ready for it. The order matters, since each tap relies on the window that the one before has
 * opened.
 */
#include "sandbox/dungeons/dungeon_roads.h"

#include "dungeons/side_panel/side_panel.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/tour/finger.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace sandbox {

static bool isIn(std::string_view map)
{
    return world::mapId() == map;
}

static Ref<FBTipCtrlData> sidePanel()
{
    return findNode("UI")->below<FBTipCtrlData>();
}

Routine DungeonRoad::enterCopy(Text name)
{
    // The same label is checked twice. It reads 免费 before the copy is chosen, and must read 每日
    // before the button for entering is tapped.
    co_await tap("副本");
    co_await tap("剧情副本");
    co_await see("restCount_lbl", "免费");
    co_await tap(name);
    co_await see("restCount_lbl", "每日");
    co_await tap("enterButton_btn");
    co_await expect("the copy", [] { return isIn("legend"); });
}

// Begins auto-combat. On maps that hide its button, the hero begins by himself after a while.
Routine DungeonRoad::fight()
{
    const auto isFighting = [] { return DisplayMap::mAutoFightState == DisplayMap::hooking; };
    co_await seconds(4);
    // The button is left alone if combat is on already or the map hides it. The last check then
    // waits for the hero to begin by himself.
    if (!isFighting() && Finger::reachable("objHookButton"))
        co_await tap("objHookButton");
    co_await expect("the fight", isFighting);
}

Routine DungeonRoad::goHome()
{
    // This does not send the player anywhere. The caller must have tapped a button that leaves the
    // dungeon.
    co_await expect("the way back", [] { return isIn("village"); });
    co_await seconds(3);
}

Routine DungeonSidePanelRoad::travel()
{
    co_await enterAsVeteran();
    co_await enterCopy("群狼夜袭");
    co_await see("Content", "0/2");
    co_await seconds(2);
    co_await picture("siege");
    co_await tap("buttonSpr2");
    co_await see("HelpLabel", "击退它们");
    co_await picture("help");
    co_await tap("mArrow");
    // The two limits lie apart, so a panel halfway at -100 counts neither as away nor as back.
    co_await expect("the panel slid away",
                    [] { return sidePanel()->mObj->localPosition().x < -200; });
    co_await picture("away");
    co_await tap("mArrow");
    co_await expect("the panel slid back", [] { return sidePanel()->mObj->localPosition().x > 0; });
    co_await tap("buttonSpr1");
    co_await fight();
    co_await see("titleWord_lbl", "活动结束");
    co_await seconds(4);  // until the notices of his rewards are gone
    co_await picture("settlement");
    co_await tap("leaveButton_btn");
    co_await goHome();
}

Routine DungeonResultsRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("仙途");
    co_await see("chapterRewardTitle_label", "9/27");
    co_await tap("chanllengeBtn");
    co_await tap("challenge_btn");
    co_await see("storylineTips", "秒后降为2星");
    co_await seconds(2);
    co_await picture("aims");
    co_await fight();
    co_await see("fubenwin(Clone)/buttonGrid_grid");
    co_await seconds(4);
    co_await picture("won");
    co_await tap("challengeNextButton_btn");
    // The map alone is not enough here: the window of the victory must have closed too.
    co_await expect("the next section",
                    [] { return isIn("trial") && !UIManager::IsPanelDisplay("fubenwin"); });
    co_await see("storylineTips", "29秒后降为2星");

    // The loss is brought about on the server, so the road need not wait until the time is up.
    part<TrialServer>().lose(player());
    co_await see("fubenfail(Clone)/buttonGrid_grid");
    co_await picture("lost");
    co_await tap("gotoBeStrong_btn");
    co_await goHome();
    co_await see("变强");
    co_await picture("stronger");
}

}
