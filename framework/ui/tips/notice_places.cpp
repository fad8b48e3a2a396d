/*
 * Works out where notices go, anew on each call, from whether a window is open and how large the
 * screen is. The screen's edges come from an anchor node, with fixed values while there is none.
 */
#include "ui/tips/notice_places.h"

#include "core/global.h"
#include "engine/widgets/panel.h"
#include "ui/panels/ui_manager.h"

static constexpr float windowFoot = -343;

static float screenFoot()
{
    // The anchor's height above the middle is mirrored to get the foot.
    return Global::mRTAnchor ? -Global::mRTAnchor->node()->localPosition().y : -360;
}

static float screenSide()
{
    return Global::mRTAnchor ? Global::mRTAnchor->node()->localPosition().x : 640;
}

Vec2 noticePlaces::notice()
{
    return {0, UIManager::HasWindow() ? windowFoot : screenFoot() + 338};
}

// Without a window, a new power is shown below the hero's portrait, which has the power too.
Vec2 noticePlaces::power()
{
    constexpr float fromTheSide = 262, fromTheTop = 165;
    // With the fallback edges of 640 and -360 this gives x -378 and y 195.
    return UIManager::HasWindow() ? Vec2{340, 333}
                                  : Vec2{fromTheSide - screenSide(), -screenFoot() - fromTheTop};
}

Vec2 noticePlaces::news()
{
    return UIManager::HasWindow() ? Vec2{-280, 333} : Vec2{0, 150};
}

noticePlaces::Path noticePlaces::gain(int32_t number)
{
    constexpr float lineHeight = 30, aboveTheButtons = 206, rise = 10;
    number %= gainsAbreast;
    if (!UIManager::HasWindow()) {
        const float y = screenFoot() + aboveTheButtons + float(number) * lineHeight;
        return {{0, y - rise}, {0, y}};
    }
    constexpr float halfOfALine = 194, farthest = 450;
    const float aside = std::min(screenSide() - halfOfALine, farthest);
    // Number 0 goes left, 1 right and 2 to the middle. On a screen side of 640, aside is min(446,
    // 450) = 446.
    const float x = number == middleOfGains ? 0 : number == 0 ? -aside : aside;
    return {{x, windowFoot - 40}, {x, windowFoot}};
}
