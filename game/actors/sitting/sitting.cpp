/*
 * Lets the hero meditate and shows his gains. A click goes through SittingData to SittingLogic,
 * which sends the request, and answers come back as events that onCreate subscribes to.
 * DisplayMap::mIsSitting holds the state that both the button and the server's messages change,
 * while Instance leads the static methods to the box, if there is one. Asking to sit sets the
 * state at once, but the box opens only when a message with gains arrives.
 */
#include "actors/sitting/sitting.h"

#include "actors/events/event_fields.h"
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "messages/OnLineMeditation.h"
#include "protocol/inter_protocol.h"
#include "tables/plugin_posDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

namespace LogicLibrary {

void SittingLogic::GoSitting()
{
    // The hero leaves his mount before the request. While the mount is still running in or away,
    // this call does nothing.
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->DownMount3D(false);
    Global::SendLuaMsg(protoFileName, 100);
}

void SittingLogic::CanelSitting()
{
    Global::SendLuaMsg(protoFileName, 200);
}

bool SittingLogic::CheckMapCanSitting()
{
    return JsonDB::plugin_posDBDict.has(world::mapId());
}

void SittingLogic::StartSitting()
{
    GoSitting();
}

void SittingLogic::UpdateSittingMsg(const Ref<OnLineMeditation::S_C_ResMeditationExpInfo>& gains)
{
    MsgDispatch::SendMsg(SittingData_UpdateSittingMsg, gains);
}

}

using LogicLibrary::SittingLogic;

void SittingData::onCreate()
{
    using Server = InterMsg::InterProtocol;
    Instance = this;
    listen(SittingLogic::SittingData_UpdateSittingMsg, &SittingData::UpdateSittingMsg);
    listen(Server::S_C_OnLineMeditationStatusChange, &SittingData::ChangeSittingState);
    // Each of these events ends the sitting on this side only, without a request to the server.
    for (const EventId end :
         {EventId(LocalMsgType::BACKLOGIN), EventId(LocalMsgType::BACKSELECTCHAR),
          EventId(Server::cResConnetSta), EventId(Server::cNotifySessionClosed)})
        listen(end, &SittingData::DisConnect);
    listen("ChangeSittingMsgPos", &SittingData::ChangeSittingMsgPos);
}

void SittingData::DisConnect()
{
    HideSitting();
}

void SittingData::onDestroy()
{
    // A newer box may have registered already, and must not be unhooked by the old one.
    if (Instance == this)
        Instance = {};
}

void SittingData::GoSitting(bool needAlert)
{
    const auto logic = ModelManager::Get<SittingLogic>();
    if (logic->CheckMapCanSitting()) {
        logic->GoSitting();
        // Set without waiting for the server. From here on CheckCanMount also refuses the hero a
        // mount.
        DisplayMap::mIsSitting = true;
    } else if (needAlert)
        Global::Alert("ALERT_MAP_CANNOT_SITTING", true);
}

void SittingData::CanelSitting()
{
    const auto logic = ModelManager::Get<SittingLogic>();
    if (logic->CheckMapCanSitting())
        logic->CanelSitting();
    // Done on every map, so the state is cleared even where no request is sent.
    HideSitting();
}

void SittingData::SittingClick()
{
    DisplayMap::mIsSitting ? CanelSitting() : GoSitting(true);
}

void SittingData::HideSitting()
{
    DisplayMap::mIsSitting = false;
    if (Instance)
        Instance->showBox(false);
}

void SittingData::showBox(bool isShown)
{
    sittingMsg_go->setActive(isShown);
    effectQuan_spr->setActive(isShown);
}

// Shows what the hero gains while he meditates. What a message leaves out stays as it was.
void SittingData::UpdateSittingMsg(const Ref<OnLineMeditation::S_C_ResMeditationExpInfo>& gains)
{
    showBox(true);
    sittingExp_lbl->setText(StringHelper::GetExpShortNum(gains->nAllExp));
    if (gains->nBaseExpSpecified())
        sittingRate_lbl->setText(StringHelper::GetShortNum(gains->nBaseExp) + "/" +
                                 Global::GetTip("N_B_L_10941"));
    if (gains->nVipScaleSpecified())
        sittingVipAdd_lbl->setText(fmt::format("+{}%", gains->nVipScale));
    if (gains->nMedicineScaleSpecified())
        sittingMedicineAdd_lbl->setText(fmt::format("+{}%", gains->nMedicineScale));
}

void SittingData::ChangeSittingState(const ValueMap& change)
{
    const EventFields event(change);
    const Ref<Player3D> player = event.model("nPlayerObjId");
    // The event can concern other figures, and only the hero's own status counts here.
    if (!player || !player->mIsMain || !change.has("nStatus"))
        return;
    if (event.number("nStatus") < 1)
        HideSitting();
    else
        DisplayMap::mIsSitting = true;
}

// Puts the box above the small icons, however many lines they fill.
void SittingData::ChangeSittingMsgPos(int32_t icons)
{
    constexpr float right = 131, above = 36;
    const Ref<MainPanelIconNotify> bar = Global::uiMsgReceive->mainPanelIconNotify;
    if (!bar)
        return;
    const Ref<Grid> grid = bar->otherGrid;
    // Rounds up: 7 icons at 3 a line give (7 + 2) / 3 = 3 rows, 6 give 2, and none give 0. A
    // perLine of 0 or less counts as one row.
    const int32_t rows = grid->perLine > 0 ? (icons + grid->perLine - 1) / grid->perLine : 1;
    // The bar may hang under another parent, so its position is converted to the space in which
    // the box is placed.
    const Vec3 corner = sittingMsg_go->parent()->toLocal(grid->node()->position());
    sittingMsg_go->setLocalPosition(
        {corner.x + right, corner.y + grid->cellHeight * float(rows) + above});
}
