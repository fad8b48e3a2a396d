/*
 * Shows where the hero is and which lines his map has. LittleMapData drives Update and sends the
 * clicks as messages, while server and local events arrive through the listeners set in bind.
 * Process_MAP_ENTER hides the line panel and folds the list away. ShowMapLine stores new numbers
 * of people and throws the old rows away, and ShowLineList builds rows from the stored numbers
 * when it finds none.
 */
#include "main_screen/mini_map/little_map_logic.h"

#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/mini_map/line_item_data.h"
#include "messages/JingYanFuBen.h"
#include "messages/Misc.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/map.h"
#include "tables/mapinfoDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

namespace LogicLibrary {

// The list of lines slides in from beyond the screen's edge.
static constexpr float lineListOpenX = 16, lineListClosedX = 150, lineListY = -26, lineFrameY = -7;

static ValueMap lineRow(int32_t line, const List<int32_t>& people)
{
    return {{"line", line}, {"people", people[line - 1]}};
}

LittleMapLogic::LittleMapLogic() : ViewLogic("littleMap_Awake") {}

// The littleMap_ names have to match the strings that LittleMapData sends, since the compiler
// can't compare them.
void LittleMapLogic::bind()
{
    using Server = InterMsg::InterProtocol;
    using Local = LocalMsgType;
    using Self = LittleMapLogic;
    // clang-format off
    listen("littleMap_OnDestroy",                 &Self::OnDestroy);
    listen("littleMap_OnClickOpenMap",            &Self::OnClickOpenMap);
    listen("littleMap_ShowLines",                 &Self::ShowLineList);
    listen("littleMap_ClickLeaveButton",          &Self::ClickLeaveButton);
    listen("littleMap_PickUpMapPanel",            &Self::PickUpMapPanel);
    listen("littleMap_ZhuFuButton",               &Self::ZhuFuButton);
    listen("littleMap_ShowHideAllIcon",           &Self::ShowHideAllIcon);
    listen("littleMap_ClickLeaveGoToMainCityBtn", &Self::ClickLeaveGoToMainCityBtn);
    listen("leaveDianFeng",                       &Self::HideTime);
    listen("DianFengPanelData_CountDown",         &Self::SetUpDate_DFTime);
    listen("FirstChargeTimerPanel_Tips",          &Self::FirstRechargeTips);
    listen(Server::cNotifyFBCountDown,            &Self::Process_FB_COUNT_DOWN);
    listen(Server::S_C_Scene_Line_Map_Info,       &Self::ShowMapLine);
    listen(Server::cNotifyMapEnter,               &Self::Process_MAP_ENTER);
    listen(Server::cNotifyMapLeave,               &Self::endSign);
    listen(Server::cNotifyLevelChange,            &Self::ChangeLevel);
    listen(Local::VDMLOADOK,                      &Self::processVDMOK);
    listen(Local::SWITCH_RIGHT_DOWN,              &Self::SwithcRightDown);
    listen(Local::ResetGameData,                  &Self::BackLoginOrSelectCharacter);
    listen(Local::CHANGE_FUNCTION_PREVIEW_ACTIVE, &Self::OnFunctionPreviewActiveHandle);
    listen(Local::UPDATABIGNEW,                   &Self::OnBigNewChangeState);
    listen(29, 2,                                 &Self::offerBlessing);
    listen(Server::cNotifySessionClosed,          &Self::endSession);
    // clang-format on
    for (const int32_t end : {Local::BACKLOGIN, Local::BACKSELECTCHAR, Local::LOGINPANEL})
        listen(end, &Self::forgetRechargeOffer);
    NewFunctionPreview();
}

void LittleMapLogic::OnDestroy()
{
    unlistenAll();
    CorUpDate_FBTime.stop();
    bossHeadCor.stop();
}

void LittleMapLogic::Update()
{
    constexpr float refreshSeconds = 0.2f;
    timeUpdatePosition += Clock::frameTime();
    // With frames of 0.06 s the sum passes 0.2 on the fourth, at 0.24, and the excess of 0.04 is
    // dropped.
    if (timeUpdatePosition <= refreshSeconds)
        return;
    timeUpdatePosition = 0;
    if (const Ref<Player3DMain>& hero = DisplayMap::mTarget)
        return Data->Label_Coordinate->setText(
            fmt::format("{},{}", hero->mLogicPositionX, hero->mLogicPositionY));
    // Without a hero the map's name goes too; processVDMOK writes it again on VDMLOADOK.
    Data->Label_Coordinate->setText("");
    Data->Label_MapName->setText("");
}

void LittleMapLogic::Process_MAP_ENTER(const Ref<InterMsg::InterMap>&)
{
    showLinePanel(false);
    closeLineList();
    ClearZhufuEffect();
    IsJingYan();

    guard("what waited for the next map", [this] { CheckCrossDo(); });
    // The ID is cleared after CheckCrossDo, which can still read the old one.
    Global::uiMsgReceive->mServerCrossRequestEventID = 0;
    if (Global::IsInCrossServer())
        Global::SendLuaMsg("cross_play", 400);
    else
        Data->SetLeaveServerBtnState(false);

    CheckMapNeedShowLeave();
    CheckLastMapNeedOpenPanel();
    CheckIfShowTeamBtn();
}

// Puts the list at its closed place without a slide. Its rows stay until ShowMapLine destroys
// them.
void LittleMapLogic::closeLineList()
{
    isLineListOpen = false;
    Data->CloseBj->setActive(false);
    Data->mLineParent->setLocalPosition({lineListClosedX, lineListY});
    Data->mLineBg->node()->setLocalPosition({lineListClosedX - 45, lineFrameY});
}

void LittleMapLogic::processVDMOK()
{
    if (world::map())
        Data->Label_MapName->setText(world::map()->mName);
}

void LittleMapLogic::OnClickOpenMap()
{
    UIManager::Open("npcmappanel");
}

// The list is closed while the old rows still exist, because ShowLineList without rows would go on
// to build them from the old numbers. Only then are the rows destroyed, so that the next opening
// builds them from `people`.
void LittleMapLogic::ShowMapLine(const List<int32_t>& people)
{
    if (isLineListOpen)  // the list would stay open without rows
        ShowLineList();
    Data->CloseBj->setActive(false);
    for (const Ref<Node>& row : Data->mLineParent->children())
        destroy(row);
    const Ref<mapinfoDB> map = JsonDB::mapinfoDBDict.get(Global::GetMapID());
    showLinePanel(map && map->_show_line == 1);

    mLinePeopleList = people;
    // lineRow would read outside the list for a line that isn't in it, so mCurLineData then keeps
    // what it showed.
    if (world::map() && isWithin(world::map()->mLine, 1, people.size()))
        Data->mCurLineData->InitData(lineRow(world::map()->mLine, people));
}

void LittleMapLogic::showLinePanel(bool show)
{
    Data->mLinePanel->setActive(show);
    Data->Label_MapName->node()->setLocalPosition(show ? Vec3{77, 24} : Vec3{98, 25});
}

void LittleMapLogic::ShowLineList()
{
    constexpr float slideSeconds = 0.2f;
    isLineListOpen = !isLineListOpen;
    const float x = isLineListOpen ? lineListOpenX : lineListClosedX;
    PositionTween::begin(Data->mLineParent, slideSeconds, {x, lineListY});
    PositionTween::begin(Data->mLineBg->node(), slideSeconds, {x - 58, lineFrameY});
    Data->CloseBj->setActive(isLineListOpen);
    // Closing and reopening the list reuse its rows until ShowMapLine brings new numbers.
    if (Data->mLineParent->childCount() > 0)
        return;

    for (int32_t line = 1; line <= mLinePeopleList.size(); ++line) {
        const auto row =
            Global::AddWidget<LineItemData>(Data->mLineParent, Data->mLineItem->node());
        row->node()->setName(std::to_string(line));
        row->InitData(lineRow(line, mLinePeopleList));
    }
    const auto rows = Data->mLineParent->component<Grid>();
    rows->reposition();
    // The frame grows with the rows up to what the grid has room for: with 12 lines, room for 8
    // and cells 30 high it is 8 * 30 + 5 = 245.
    const int32_t inSight = std::min(mLinePeopleList.size(), rows->room);
    Data->mLineBg->setHeight(inSight * int(rows->cellHeight) + 5);
}

void LittleMapLogic::CheckIfShowTeamBtn()
{
    const Ref<mapinfoDB> map = world::mapRow();
    // _show_teamBtn decides whether the button is seen; whether a click opens the team depends on
    // _special in LittleMapData::ClickMapTeamBtn.
    Data->mMapTeamBtn->setActive(map && map->_show_teamBtn > 0);
}

// Runs on ResetGameData and only interrupts the recharge offer, whereas the three events at the
// end of bind call forgetRechargeOffer.
void LittleMapLogic::BackLoginOrSelectCharacter()
{
    closeLineList();
    endClock();
    interruptRechargeOffer();
    Data->ZuDuiYaoQing->setActive(false);
}

}
