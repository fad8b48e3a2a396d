/*
 * Walks a player through the main screen: folding the icons, moving by joystick and by key,
 * clicking, reading news, changing the attack mode and gaining experience. Steps wait with see or
 * expect until the client shows the result, so their order is the order of play. Some causes, such
 * as news and experience, are set off directly on the server's side. At the end the screen takes
 * several sizes, and both faces of the lower buttons are searched for crowding.
 */
#include "sandbox/main_screen/main_screen_road.h"

#include "actors/hero/player3d_main.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/platform/device.h"
#include "engine/scene/scene.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/main_screen/crowding.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/tour/finger.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

using namespace sandbox;

Routine MainScreenRoad::travel()
{
    co_await enterAsVeteran();
    co_await picture("entered");
    co_await useIcons();
    co_await walk();
    co_await useMouseAndKeys();
    co_await hearNews();
    co_await changeAttackMode();
    co_await grow();
    // tryScreen doesn't put the old size back, so a step added after these would run at 2436 by
    // 1125.
    co_await tryScreen(1280, 720);
    co_await tryScreen(1920, 1080);
    co_await tryScreen(1024, 768);
    co_await tryScreen(1600, 720);
    co_await tryScreen(2436, 1125);
}

Routine MainScreenRoad::useIcons()
{
    // Folded icons still exist, so their place is tested instead. With a screen 720 high, a middle
    // at 719 is in sight and one at 720 is not.
    const auto isShopInSight = [] {
        return Finger::middleOf(Finger::shown("iconsmanager/商城")).y <
               Device::setup().screenHeight;
    };
    co_await tap("iconsmanager/活动");
    co_await see("七日盛典");
    co_await picture("activities");
    co_await tap("Fold");
    co_await expect("the icons have folded away", [&] { return !isShopInSight(); });
    co_await picture("folded");
    co_await tap("Fold");
    co_await expect("the icons are back", isShopInSight);
    // The check above passes as soon as the icon's middle is in sight, which can be before the
    // icons have come to rest.
    co_await seconds(1);
}

Routine MainScreenRoad::walk()
{
    // The place is copied before the drag and captured by value, so the check compares with where
    // he stood. He must get further than one cell.
    const Vec3 start = DisplayMap::mTarget->node()->position();
    co_await drag("Joystick", {60, 0}, 1);
    co_await expect("the hero has walked", [start] {
        return distance(DisplayMap::mTarget->node()->position(), start) > DisplayMap::cellSize;
    });
}

Routine MainScreenRoad::useMouseAndKeys()
{
    // Measured anew from where the drag has left him, not from where walk began.
    const Vec3 start = DisplayMap::mTarget->node()->position();
    co_await press(Key::A, 1);
    co_await expect("the hero has walked back", [start] {
        return distance(DisplayMap::mTarget->node()->position(), start) > DisplayMap::cellSize;
    });
    co_await click("iconsmanager/福利");
    co_await see("fulipanel");
    // The panel would otherwise still cover the main screen in the steps that follow.
    UIManager::CloseAll();
}

// Does with the mouse what tap does elsewhere. The widget must be seen first, because the pointer
// is moved to its middle before the button goes down.
Routine MainScreenRoad::click(Text widget)
{
    co_await see(widget);
    Input::feed(PointerMove{Finger::middleOf(Finger::shown(widget))});
    co_await press(Key::Mouse0, 0.1);
}

// Both messages go out before the first wait, so the notice has to show while the banner is there.
// The last line waits until the banner has left the screen.
Routine MainScreenRoad::hearNews()
{
    NoticeServer::banner(player(), "狼王已在洞窟深处现身，各位侠士速往讨伐！");
    NoticeServer::notice(player(), "你已进入安全区");
    co_await see("activitytips(Clone)");
    co_await see("TaskLabel", "安全区");
    co_await seeGone("activitytips(Clone)");
}

Routine MainScreenRoad::changeAttackMode()
{
    co_await tap("spriteAttackMode");
    co_await picture("attack-modes");
    co_await tap("otherpanel/Button4");
    co_await see("labelAttackMode", "全体");
}

Routine MainScreenRoad::grow()
{
    constexpr int32_t level = CharacterServer::veteranLevel + 1;
    // Gives more than a whole level's worth: if leaving the level took 1000, he would get 1600.
    part<CharacterServer>().gainExperience(player(), Character::experienceToLeave(level) * 8 / 5);
    // Read after the experience is given, so this is the new power that both labels must reach.
    const Text power = std::to_string(CharacterServer::fightPower(*player().role));
    co_await see("poweranimation/Label1", power);
    // Called without a wait, right after the number is seen, so that the passing animation is
    // caught.
    savePicture("stronger");
    co_await see("labelPower", power);
    co_await seconds(4);
}

// The switch is tapped after each face, twice for each size, so the next size starts with the
// skills again. Pictures are named by width and face, such as 1280-skills, so two sizes of the
// same width would share names.
Routine MainScreenRoad::tryScreen(int width, int height)
{
    Device::setup().screenWidth = width;
    Device::setup().screenHeight = height;
    // One frame passes so that the screen can take on the new size before it is looked at.
    co_await nextFrame();
    for (const Text face : {"skills", "functions"}) {
        co_await picture(fmt::format("{}-{}", width, face));
        const Text crowded = findCrowding();
        // The crowding was found once above and can't change while waiting, so the check gets no
        // time. Its message names what lacks room.
        co_await expect("there is room for " + crowded, [&] { return crowded.empty(); }, 0);
        co_await tap("downcontroller/Switch");
        co_await seconds(1);
    }
}
