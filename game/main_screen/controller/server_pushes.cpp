/*
 * Turns a tip notice from the server into a confirm dialog, and holds back the opening of a panel
 * until loading is over. HandleTipsPanelInfo joins the notice's text with the table row of its id
 * and sends the result as a local message. OpenLastPanel keeps its waiting routine in
 * openpanelcor, and that routine polls isLoading before it opens the panel.
 */
#include "boot/loading/loading_panel_data.h"
#include "boot/loading/map_loading.h"
#include "boot/loading/progress_ui_panel.h"
#include "boot/login/login_controller.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/PushPanelNamespace.h"
#include "messages/TipsPanelSpace.h"
#include "settings/functions/system_open_util.h"
#include "tasks/xml_data_parse.h"
#include "ui/dialog/tip_param.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/tips_panel_def.h"
#include "world/scene/display_ground.h"

void UIMsgReceive::HandleTipsPanelInfo(const Ref<TipsPanelSpace::TipsPanelInfo>& info)
{
    const Text id = std::to_string(info->nPanelID);
    const Ref<TipsPanelDef> row = DisplayGround::tipsPanelDefDic.get(info->nPanelID);
    // Without a row there are no button captions or links, so the notice ends with a debug line.
    if (!row)
        return LoggerHelper::Debug("tipsPanelDefDic:不包含Key " + id);
    if (!row->hasBothButtons())
        LoggerHelper::Error("row " + id + " of Tips_PanelDB has no right button");

    const auto tip = make<TipParam>();
    tip->Title = Global::GetTip("A_U_G_P_L_10119");
    tip->Text = info->strContent;
    tip->Width = 500;
    tip->Height = 340;
    tip->LButtonFont = row->GetLeftButton();
    tip->RButtonFont = row->GetRightButton();
    // The callbacks capture the row by value, which keeps it alive if the dialog runs them after
    // this method has returned.
    tip->LCallBack = [row] { XmlDataParse::mInstance->ParseLinkText(row->GetLeftEvent()); };
    tip->RCallBack = [row] { XmlDataParse::mInstance->ParseLinkText(row->GetRightEvent()); };
    // The first entry alone decides: id 1 puts the countdown on the left button, another id on the
    // right.
    if (!info->buttonList.empty()) {
        tip->nCountDown = info->buttonList[0]->nTime;
        tip->countDownButton = info->buttonList[0]->nButtonID == 1 ? "Left" : "Right";
    }
    constexpr std::string_view toServer = "event:lua_";
    // A right link "event:lua_open" with luadata 5 gives "open_5", and without luadata "open".
    // Links with another prefix leave mCallBackData unset.
    if (const Text link = row->GetRightEvent(); link.starts_with(toServer))
        tip->mCallBackData = link.substr(toServer.size()) +
                             (info->luadataSpecified() ? "_" + Text(info->luadata) : "");
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, tip);
}

void UIMsgReceive::OpenLastPanel(int32_t uid, const Value& param)
{
    // The old wait must end first, or both routines would open their panels once loading is over.
    stopRoutine(openpanelcor);
    openpanelcor = startRoutine(DelayToOpenLastPanel(uid, param));
}

// The value is taken by copy, because the routine outlives the call that passed it.
Routine UIMsgReceive::DelayToOpenLastPanel(int32_t uid, Value param)
{
    while (isLoading())
        co_await realSeconds(0.1);
    SystemOpenUtil::OpenPanel(uid, param, true);
}

bool UIMsgReceive::isLoading() const
{
    const Ref<ProgressUIPanel> progress =
        loginController ? loginController->progressUIPanel : nullptr;
    return LoadingPanelData::Instance || (progress && progress->ActiveSelf()) ||
           MapLoading::IsActiveLoading;
}
