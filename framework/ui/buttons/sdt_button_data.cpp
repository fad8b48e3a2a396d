/*
 * Pairs with its logic when created, and then turns clicks, sounds and its own end into messages
 * to it.
 */
#include "ui/buttons/sdt_button_data.h"

void SDTButtonData::onCreate()
{
    pairWith("SDTButtonLogic", "SDTButtonData_Init");
}

void SDTButtonData::onDestroy()
{
    tellLogic("SDTButtonData_OnDestroy");
}

void SDTButtonData::Button_Click()
{
    tellLogic("SDTButtonData_Button_Click");
}

void SDTButtonData::ButtonSound()
{
    tellLogic("SDTButtonData_ButtonSound");
}
