/*
 * Passes the clicks and frames of the corner panel on to LittleMapLogic and switches the buttons
 * that lead out. The click methods that send a message use names that LittleMapLogic::bind listens
 * for, so both sides must change together. The three ways out share setLeaveButton, which keeps
 * them from being shown side by side.
 */
#include "main_screen/mini_map/little_map_data.h"

#include "core/global.h"
#include "engine/widgets/list.h"
#include "main_screen/icons/icons_manager_data.h"
#include "protocol/records/social.h"
#include "tables/mapinfoDB.h"
#include "world/map/current_map.h"

void LittleMapData::onCreate()
{
    // The icons are set up before the pairing, so iconsManagerData is already there for the logic.
    addIcons();
    pairWith("LittleMapLogic", "littleMap_Awake");
}

// The icons of big events get another parent, as they may stay when the other icons go.
void LittleMapData::addIcons()
{
    iconsManagerData =
        Global::AddWidget<IconsManagerData>(bigEvents_tf->parent(), iconsManagerBlueprint);
    iconsManagerData->pickUp_go = pickUp_go;
    iconsManagerData->pickUpRedPoint = pickUpRedPoint;
    iconsManagerData->BigNewGrid->node()->setParent(bigEvents_tf, true);
}

void LittleMapData::onFrame()
{
    // The method is given as a string, so a renaming of LittleMapLogic::Update has to be repeated
    // here.
    CallMethodNoParam("Update");
}

void LittleMapData::onDestroy()
{
    MsgDispatch::SendMsg("littleMap_OnDestroy", {}, true);
}

void LittleMapData::Init()
{
    MsgDispatch::SendMsg("littleMap_Init", {}, true);
}

void LittleMapData::OnClickOpenMap()
{
    MsgDispatch::SendMsg("littleMap_OnClickOpenMap", {}, true);
}

void LittleMapData::ShowLines()
{
    MsgDispatch::SendMsg("littleMap_ShowLines");
}

void LittleMapData::ClickMapTeamBtn()
{
    // A map without a row in the table counts like one marked cannotgroup: the click does nothing.
    if (const Ref<mapinfoDB> map = world::mapRow();
        map && map->_special.find("cannotgroup") == Text::npos)
        InterMsg::InterGroupMember::OpenTeam();
}

void LittleMapData::PickUpMapPanel()
{
    MsgDispatch::SendMsg("littleMap_PickUpMapPanel", {}, true);
}

void LittleMapData::ClickLeaveButton()
{
    MsgDispatch::SendMsg("littleMap_ClickLeaveButton", {}, true);
}

void LittleMapData::ClickLeaveGoToMainCityBtn()
{
    MsgDispatch::SendMsg("littleMap_ClickLeaveGoToMainCityBtn", {}, true);
}

void LittleMapData::ZhuFuButton()
{
    MsgDispatch::SendMsg("littleMap_ZhuFuButton", {}, true);
}

void LittleMapData::SetLeaveBtnState(bool state)
{
    setLeaveButton(mLeaveButton, state);
}

void LittleMapData::SetLeaveServerBtnState(bool state)
{
    setLeaveButton(InServer, state);
}

void LittleMapData::SetLeaveGotoMainCityBtnState(bool state)
{
    setLeaveButton(mLeaveGoMainCityBtn, state);
}

void LittleMapData::setLeaveButton(const Ref<Node>& button, bool state)
{
    // Hiding touches just the given button, so switching off InServer leaves a visible
    // mLeaveButton alone.
    if (!state)
        return button->setActive(false);
    for (const Ref<Node>& one : {mLeaveButton, InServer, mLeaveGoMainCityBtn})
        one->setActive(one == button);
}
