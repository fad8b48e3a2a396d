/*
 * Handles replies whose messages arrive as finished records. The methods either keep a record or
 * value where other code looks for it, pass it on as an event, or open a panel or dialog. Features
 * are mostly reached by name through callFeature and featureInstance, so those names are plain
 * text that must match the feature. Where a method both keeps a record and tells someone, it keeps
 * it first, so that the one told can already read it.
 */
#include "net/replies/common_replies.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/timers.h"
#include "messages/Misc.h"
#include "messages/OnLineSendRechargeCard.h"
#include "messages/PrivilegeCard.h"
#include "messages/RechargePanelNamespace.h"
#include "messages/ServerInfoProto.h"
#include "messages/funcsystem.h"
#include "net/features.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "ui/panels/ui_manager.h"

void CommonReplies::SetServerTime(const Ref<Misc::Msg_S_C_Send_Cur_Time>& time)
{
    // Keeps the difference and not the time itself: a server time of 1000 against a local 940
    // gives 60, to be added to the local time later.
    TimerManager::mServerTimeDiff = time->nCurTime - TimerManager::GetCurrentTime();
}

void CommonReplies::SetServerDay(const Ref<Misc::Msg_S_C_ServerStartDay>& day)
{
    TimerManager::serverOpenDates = day->nDay;
}

void CommonReplies::SetMaxLevel(const Ref<Misc::Msg_S_C_PlayerMaxLevel>& level)
{
    Global::maxLevel = level->nMaxLevel;
}

static Map<int32_t, Ref<PrivilegeCard::PrivilegeCardNode>> heldCards()
{
    return Global::mInterClient->mMainCharacter->privilegeCardDic;
}

// A card with nActTime 0 is not active, so its entry is removed; otherwise the card replaces the
// one held under the same nId. Both the full list and single updates go through here.
static void keepWhileActive(const Ref<PrivilegeCard::PrivilegeCardNode>& card)
{
    if (card->nActTime != 0)
        heldCards().set(card->nId, card);
    else
        heldCards().remove(card->nId);
}

// Cards that the list does not mention stay as they are. Only one that is listed with nActTime 0
// is removed.
void CommonReplies::KeepPrivilegeCards(const Ref<PrivilegeCard::S_C_PrivilegeCardData>& cards)
{
    for (const Ref<PrivilegeCard::PrivilegeCardNode>& card : cards->list)
        keepWhileActive(card);
}

void CommonReplies::KeepPrivilegeCard(const Ref<PrivilegeCard::S_C_UpdateData>& card)
{
    keepWhileActive(card->data);
}

void CommonReplies::KeepFinishedStories(const Ref<Misc::Msg_S_C_Send_Finish_Story_ID>& stories)
{
    callFeature(featureInstance("StoryManager", "_instance"), "GetStoryRecord", stories->idList);
}

// The discount may be null. It is then stored and sent as null, and the log line leaves out the
// class name.
void CommonReplies::KeepSoulDiscount(const Ref<funcsystem::s_c_soul_discount>& discount)
{
    Global::mInterClient->soulDiscountInfo = discount;
    LoggerHelper::Warning(Text("服务端主动推送主界面器魂折扣倒计时:") +
                          (discount ? Registry::classOf(*discount).name : ""));
    MsgDispatch::SendMsg(LocalMsgType::SOUL_DISCOUNT, discount);
}

// Puts the record into a field of the main screen's controller, then raises an event without a
// value. Listeners have to read the field, so it must be set first.
static void keepInController(std::string_view field, const Value& record, EventId event)
{
    Registry::set(*Ref<Object>(Global::uiMsgReceive), field, record);
    MsgDispatch::SendMsg(event, {}, true);
}

// If the message has no record, null is stored, which clears an earlier countdown. The event is
// raised in both cases.
void CommonReplies::KeepLevelUpCountDown(
    const std::optional<Ref<Misc::s_c_directLevelup_cd>>& countDown)
{
    keepInController("zsbjData", countDown.value_or(nullptr), "LeftTopControllerLogic_LevelUpCD");
}

void CommonReplies::KeepFlyUpCountDown(const std::optional<Ref<Misc::s_c_flyUpRoad_cd>>& countDown)
{
    keepInController("flyUpRodeData", countDown.value_or(nullptr),
                     "LeftTopControllerLogic_FlyUpRodeCD");
}

// The amount is passed on as text, not as a number.
void CommonReplies::TellRecharge(const Ref<RechargePanelNamespace::S_C_RechargeSuccess>& recharge)
{
    callFeature(featureInstance("GameSdkManager", "_instance"), "CommonUToS", "",
                std::to_string(recharge->money));
}

void CommonReplies::TellRechargeParam(const Ref<Misc::Msg_S_C_Recharge_Callback_Param>& param)
{
    callFeature(featureInstance("GameSdkManager", "_instance"), "ExtrasCallback", param->param);
}

void CommonReplies::TellKillRecord()
{
    MsgDispatch::SendMsg("Msg_S_C_Notify_Kill_Record", "", true);
}

// Passes the stream on unread, so the listener has to know the layout of the message.
void CommonReplies::TellStoryProgress(const Ref<Stream>& progress)
{
    MsgDispatch::SendMsg("STORYLINE_DEBRES_PROGRESS", progress);
}

void CommonReplies::TellExpiredPet(const Ref<Stream>& pet)
{
    MsgDispatch::SendMsg("S_C_ExpireWindow", pet);
}

// The servers are not kept here. A listener that needs them later must hold on to the record
// itself.
void CommonReplies::TellServers(const Ref<ServerInfoProto::ServerInfos>& servers)
{
    MsgDispatch::SendMsg("InterServicePanelLogic_UpdateServerInfos", servers);
}

void CommonReplies::TellFortress(const Ref<ServerInfoProto::SC_GuardLevelUpInfo>& guard)
{
    MsgDispatch::SendMsg("InterServicePanelLogic_UpdateGuardLevelUpInfo", guard);
}

void CommonReplies::TellOfficers(const Ref<ServerInfoProto::SC_OfficerWnd>& officers)
{
    MsgDispatch::SendMsg("InterServicePanelLogic_UpdateOfficerWnd", officers);
}

void CommonReplies::TellGuardLevel(const Ref<ServerInfoProto::SC_GuardLevelChange>& guard)
{
    MsgDispatch::SendMsg("InterServicePanelLogic_UpdateGuardLevelChange", guard);
}

void CommonReplies::TellFortressPrestige(
    const Ref<ServerInfoProto::SC_FortressPrestigeChage>& fortress)
{
    MsgDispatch::SendMsg("InterServicePanelLogic_FortressPrestigeChagne", fortress);
}

// Hides the main screen, then opens the new player's panel unless it is already displayed, so a
// repeated message does not open it twice. At the end, DisplayMap's mark for the first time in the
// game is cleared.
void CommonReplies::WelcomeNewPlayer()
{
    callFeature(Ref<Object>(Global::uiMsgReceive), "showMainScreen", false);
    if (!UIManager::IsPanelDisplay("btnewplayerpanel"))
        UIManager::Open("btnewplayerpanel");
    Registry::setStatic("DisplayMap", "mIsFirstInGame", false);
}

void CommonReplies::ShowNeedHelp()
{
    const Value map = Registry::get(*Ref<Object>(Global::uiMsgReceive), "littleMap");
    callFeature(map.to<Ref<Object>>(), "ShowNeedHelpIcon", true);
}

// The icon is kept even if the chat panel's data does not exist yet, so it can still be read from
// the client later. A message without a record stores null and passes that on.
void CommonReplies::ShowRedPackage(const std::optional<Ref<Misc::S_C_OnlineRedPackageIcon>>& icon)
{
    Global::mInterClient->onlineRedPackageData = icon.value_or(nullptr);
    if (const auto chat = featureInstance("LittleChatPanelData", "Instance"))
        callFeature(chat, "ShowOnlineRedPackage", Global::mInterClient->onlineRedPackageData);
}

void CommonReplies::ShowRechargeCard(const Ref<OnLineSendRechargeCard::S_C_SendRewardIcon>& icon)
{
    Global::mInterClient->rechargeCardMsg = icon;
    // Only this call depends on the feature being there; the message has been kept either way.
    if (const auto corner = featureInstance("LeftTopControllerData", "Instance"))
        callFeature(corner, "ShowRechargeCard", icon->nHide, icon->sDesc, icon->nCountDown);
}

// Offers a recharge while the player has made fewer than the configured number. If rechargeNum is
// 3, a count of 2 brings up the dialog and a count of 3 does not.
void CommonReplies::OfferRecharge(const Ref<Misc::S_C_OneTimesDirectRecharge>& recharges)
{
    static constexpr int32_t rechargeFunction = 1108;
    const auto wanted =
        Global::Get_newJsondb_value_byConfigName("OneTimesDirectRecharge", "1", "rechargeNum");
    if (StringExpand::BQToInt(wanted.value_or(""), 0) <= recharges->nRchgCnt)
        return;
    // Runs when the dialog calls it, after this method has returned. It captures nothing, and
    // rechargeFunction is static, so it does not depend on the message or on locals.
    const Callback<> openRecharge = [] {
        callFeature("SystemOpenUtil", "OpenPanel", rechargeFunction);
    };
    const ValueMap dialog = {{"showBuyDiamondUI", true},
                             {"buyDiamondTimes", recharges->nRchgCnt},
                             {"Text", Global::GetTip("TIP_EQUIPPARYPANEL_RECARGETIPS")},
                             {"RCallBack", openRecharge}};
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, dialog, true);
}

void CommonReplies::OpenServicePanel(const Ref<Misc::msg_s_c_gm_info_ntfy>& info)
{
    UIManager::Open("properservicepanel", info);
}

// Makes no decision here: nPop goes on as it came, whatever its value, and ShowZhuanshufuliPanel
// has to deal with it.
void CommonReplies::OpenWelfarePanel(const Ref<Misc::s_c_IsPopPanel>& isWanted)
{
    Global::mInterClient->ShowZhuanshufuliPanel(isWanted->nPop);
}
