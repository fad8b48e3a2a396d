/*
 * Pairs the view with its logic, then passes lifecycle and first-recharge calls on to the handlers
 * that the logic sets in bind().
 */
#include "main_screen/icons/icons_manager_data.h"

void IconsManagerData::onCreate()
{
    pairWith("IconsManagerLogic", "IconsManagerData_Awake");
}

void IconsManagerData::onEnable()
{
    LogicOnEnable({});
}

void IconsManagerData::onStart()
{
    LogicStart({});
}

void IconsManagerData::onDestroy()
{
    LogicOnDestroy({});
}

void IconsManagerData::OpenShouChong()
{
    LogicOpenShouChong({});
}

void IconsManagerData::CloseShouChong()
{
    LogicCloseShouChong({});
}
