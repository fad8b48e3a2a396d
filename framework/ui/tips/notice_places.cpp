#include "ui/tips/notice_places.h"

#include "core/global.h"
#include "engine/widgets/panel.h"
#include "ui/panels/ui_manager.h"

static constexpr float windowFoot = -343;

static float screenFoot()
{
    return Global::mRTAnchor ? -Global::mRTAnchor->node()->localPosition().y : -360;
}

Vec2 noticePlaces::notice()
{
    return {0, UIManager::HasWindow() ? windowFoot : screenFoot() + 308};
}

Vec2 noticePlaces::power()
{
    return UIManager::HasWindow() ? Vec2{340, 333} : Vec2{0, 80};
}

Vec2 noticePlaces::news()
{
    return UIManager::HasWindow() ? Vec2{-280, 333} : Vec2{0, 150};
}

noticePlaces::Path noticePlaces::gain(int32_t number)
{
    constexpr float columns[gainsAbreast] = {-352, 352, 0};
    if (!UIManager::HasWindow())
        return {{0, screenFoot() + 112}, {0, screenFoot() + 224}};
    const float x = columns[number % gainsAbreast];
    return {{x, windowFoot - 40}, {x, windowFoot}};
}
