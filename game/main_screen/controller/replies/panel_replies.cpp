/*
 * Turns server replies into panels, dialogs and tips. The table in panelReplies picks the function
 * for a reply, which then works through Global::uiMsgReceive, UIManager or the item tip. Panels
 * pushed by the server go through OpenLastPanel and so wait for the loading to end. Calls for help
 * are collected in DeadHelpPanel::msgDic, and the icon on the main panel follows its contents.
 * Dialogs from the tips table are put together in HandleTipsPanelInfo, partly from the table's row
 * and partly from the message.
 */
#include "combat/revival/dead_help_panel.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/time/timers.h"
#include "guides/guide_manager_logic.h"
#include "items/tips/item_tip.h"
#include "main_screen/controller/replies/reply_rows.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/mini_map/little_map_data.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "messages/DeadHelpSysSpace.h"
#include "messages/Npc.h"
#include "messages/Plugin.h"
#include "messages/PushPanelNamespace.h"
#include "messages/TipsPanelSpace.h"
#include "messages/itemnotenough.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/DeadHelpSysDB.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/tips_panel_def.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

namespace {

constexpr int32_t succeeded = 1;

void takeOfflineGains(const Ref<Plugin::Msg_S2C_Hook_Answer_Result>& gains)
{
    constexpr int32_t offlinePanel = 1113;
    Global::uiMsgReceive->OpenLastPanel(offlinePanel, gains);
}

void pushPanel(const Ref<PushPanelNamespace::PushPanel>& push)
{
    // The other panels are closed right away, although the pushed one may open only after the
    // loading.
    UIManager::CloseAll();
    Global::uiMsgReceive->OpenLastPanel(push->nId, {});
}

void pushModel(const Ref<PushPanelNamespace::PushModel>& model)
{
    constexpr int32_t modelPanel = 993;
    UIManager::CloseAll();
    Global::uiMsgReceive->OpenLastPanel(modelPanel, model);
}

void runLink(const Ref<Npc::OpenPanel>& link)
{
    Game::runLink(link->strPanel);
}

void takeOwnCallForHelp(const Ref<DeadHelpSysSpace::DeadHelpResult>& result)
{
    LittleMapData& map = *Global::uiMsgReceive->littleMap;
    // The call counts as answered whether it succeeded or not. Only the countdown of the button
    // depends on success.
    map.callingForHelp.answered();
    if (result->nSucess == succeeded)
        map.NeedHelpButtonCountDown();
}

void takeCallForHelp(const Ref<DeadHelpSysSpace::DeadHelpData>& call)
{
    // Row 1 holds the rules for all calls. Without it there is no duration to work with, so the
    // call is dropped.
    const Ref<DeadHelpSysDB> rules = JsonDB::Get_DeadHelpSysDB(1);
    if (!call->playerInfo || !rules)
        return;
    // The end is worked out on the client's side from the time of arrival. A call taken at 1000
    // with a _counttimes of 30 ends at 1030. It is filled in before AddParam takes the call.
    call->playerInfo->nOsEndTime = Utils::GetUnixTimeStamp() + rules->_counttimes;
    DeadHelpPanel::AddParam(call);
    Global::uiMsgReceive->mainPanelIconNotify->ShowHelpOther();
}

void takeRescue(const Ref<DeadHelpSysSpace::ToHelpResult>& result)
{
    if (result->nSucess != succeeded)
        return LoggerHelper::Debug("救人失败");
    LoggerHelper::Debug("救人成功");
    DeadHelpPanel::DeleteParam(result->nIndex);
    UIManager::Close("deadhelppanel");
    // Other players may still be waiting for help, so the icon goes only with the last call.
    if (DeadHelpPanel::msgDic.empty())
        Global::uiMsgReceive->mainPanelIconNotify->CloseHelpOtherIcon();
    else
        LoggerHelper::Debug(fmt::format("剩余数量:{}", DeadHelpPanel::msgDic.size()));
}

bool isGuideRunning()
{
    return ModelManager::Get<LogicLibrary::GuideManagerLogic>()->isGuiding;
}

void offerQuickBuy(const Ref<itemnotenough::quickbuy>& offer)
{
    // While a guide runs the offer is dropped and not kept for later. The panel gets both ids in
    // one text: item 20 in shop 3 becomes "20_3".
    if (!isGuideRunning())
        MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM,
                             fmt::format("{}_{}", offer->itemid, offer->shopid), true);
}

void useLastInBag(int32_t type)
{
    // The loop doesn't stop at the first match, so the last entry of this type in the bag's order
    // wins. The item is used after the loop, which keeps the bag from being changed while it is
    // walked.
    std::optional<int32_t> last;
    for (const auto& entry : Global::mInterClient->BagItemDic)
        if (entry.value->mTypeID == type)
            last = entry.key;
    if (last)
        Global::mInterClient->BagUseItem(*last, type, 1, 0, 0);
}

void showItemSources(const Ref<itemnotenough::itemgetway>& lack)
{
    constexpr int32_t usableAtOnce = 1014;
    if (isGuideRunning())
        return;
    ItemTip tip{.type = lack->itemid};
    // The tip gets a button only for this one type, and only if the bag holds at least one of it.
    // Otherwise it opens without the extra button.
    if (lack->itemid == usableAtOnce && InterMsg::InterItemDef::GetItemNumInBag(usableAtOnce) > 0) {
        const auto use = make<ButtonParam>();
        use->ButtonFont = Global::GetTip("Use_tip");
        // The bag is searched when the button is pressed and not now. If the item has been used up
        // by then, useLastInBag finds none and does nothing.
        use->CallBack = [] { useLastInBag(usableAtOnce); };
        tip.buttons = List{use};
    }
    tip.showNext();
}

void takeTableDialog(const Ref<TipsPanelSpace::TipsPanelInfo>& info)
{
    Global::uiMsgReceive->HandleTipsPanelInfo(info);
}

}

std::span<const ReplyRow> panelReplies()
{
    // clang-format off
    static constexpr ReplyRow rows[] = {
        {57,   1, decoded<takeOfflineGains>},
        {67,   1, decoded<pushPanel>},
        {67,   2, decoded<pushModel>},
        {74,   1, decoded<runLink>},
        {81,   1, decoded<takeOwnCallForHelp>},
        {81,   2, decoded<takeCallForHelp>},
        {81,   3, decoded<takeRescue>},
        {1000, 1, decoded<offerQuickBuy>},
        {1000, 2, decoded<showItemSources>},
        {1003, 1, decoded<takeTableDialog>},
    };
    // clang-format on
    return rows;
}

void UIMsgReceive::HandleTipsPanelInfo(const Ref<TipsPanelSpace::TipsPanelInfo>& info)
{
    const Text id = std::to_string(info->nPanelID);
    const Ref<TipsPanelDef> row = DisplayGround::tipsPanelDefDic.get(info->nPanelID);
    // The buttons and their links come only from the table, so a message with an unknown ID can't
    // become a dialog.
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
    // Both callbacks hold the row itself, so its links are still there when the player presses a
    // button long after this method has returned.
    tip->LCallBack = [row] { Game::runLink(row->GetLeftEvent()); };
    tip->RCallBack = [row] { Game::runLink(row->GetRightEvent()); };
    // Only the first entry of the list counts. Its nButtonID of 1 puts the countdown on the left
    // button, and other IDs put it on the right one.
    if (!info->buttonList.empty()) {
        tip->nCountDown = info->buttonList[0]->nTime;
        tip->countDownButton = info->buttonList[0]->nButtonID == 1 ? "Left" : "Right";
    }
    constexpr std::string_view toServer = "event:lua_";
    // Only a right link that starts with the prefix sets the callback data. The prefix is cut off
    // and the message's own data is appended: "event:lua_buy" with a luadata of 7 gives "buy_7",
    // and without luadata just "buy".
    if (const Text link = row->GetRightEvent(); link.starts_with(toServer))
        tip->mCallBackData = link.substr(toServer.size()) +
                             (info->luadataSpecified() ? "_" + Text(info->luadata) : "");
    showDialog(tip);
}
