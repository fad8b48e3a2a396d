/*
 * Declares the receiving side for a set of server messages: a model whose methods take decoded
 * records and return nothing. The record types are only declared here, which is enough for a
 * parameter that names them through Ref, so including this header does not pull in the protocol's
 * definitions. A source file that looks inside a record must include its definition.
 */
#pragma once

#include "core/model_manager.h"

namespace InterMsg {
struct InterCharacter;
}
namespace Misc {
// Namespace and spelling must agree exactly with the definition, odd spellings included; a name
// that differs would silently declare another, incomplete type.
struct Msg_S_C_PlayerMaxLevel;
struct Msg_S_C_Recharge_Callback_Param;
struct Msg_S_C_Send_Cur_Time;
struct Msg_S_C_Send_Finish_Story_ID;
struct Msg_S_C_ServerStartDay;
struct S_C_OneTimesDirectRecharge;
struct S_C_OnlineRedPackageIcon;
struct msg_s_c_gm_info_ntfy;
struct s_c_IsPopPanel;
struct s_c_directLevelup_cd;
struct s_c_flyUpRoad_cd;
}
namespace OnLineSendRechargeCard {
struct S_C_SendRewardIcon;
}
namespace PrivilegeCard {
struct PrivilegeCardNode;
struct S_C_PrivilegeCardData;
struct S_C_UpdateData;
}
namespace RechargePanelNamespace {
struct S_C_RechargeSuccess;
}
namespace ServerInfoProto {
struct SC_FortressPrestigeChage;
struct SC_GuardLevelChange;
struct SC_GuardLevelUpInfo;
struct SC_OfficerWnd;
struct ServerInfos;
}
namespace funcsystem {
struct s_c_soul_discount;
}

// Hears the replies that belong to no feature: the server's clock and limits, privilege cards and
// count-downs, and what the server wants the player to see.
class CommonReplies : public ModelBase {
public:
    void SetServerTime(const Ref<Misc::Msg_S_C_Send_Cur_Time>& time);
    void SetServerDay(const Ref<Misc::Msg_S_C_ServerStartDay>& day);
    void SetMaxLevel(const Ref<Misc::Msg_S_C_PlayerMaxLevel>& level);

    void KeepPrivilegeCards(const Ref<PrivilegeCard::S_C_PrivilegeCardData>& cards);
    void KeepPrivilegeCard(const Ref<PrivilegeCard::S_C_UpdateData>& card);
    void KeepFinishedStories(const Ref<Misc::Msg_S_C_Send_Finish_Story_ID>& stories);
    void KeepSoulDiscount(const Ref<funcsystem::s_c_soul_discount>& discount);
    // The optional may hold no record, so it has to be checked before it is read. The same goes
    // for KeepFlyUpCountDown and ShowRedPackage.
    void KeepLevelUpCountDown(const std::optional<Ref<Misc::s_c_directLevelup_cd>>& countDown);
    void KeepFlyUpCountDown(const std::optional<Ref<Misc::s_c_flyUpRoad_cd>>& countDown);

    void TellRecharge(const Ref<RechargePanelNamespace::S_C_RechargeSuccess>& recharge);
    void TellRechargeParam(const Ref<Misc::Msg_S_C_Recharge_Callback_Param>& param);
    // There is no record to read: the arrival itself is the news.
    void TellKillRecord();
    // A Stream gives no field names or types, so whoever reads it must know their order.
    // TellExpiredPet is alike.
    void TellStoryProgress(const Ref<Stream>& progress);
    void TellExpiredPet(const Ref<Stream>& pet);

    // News of the realm of servers, for scripts. Its pages hear the replies themselves.
    void TellServers(const Ref<ServerInfoProto::ServerInfos>& servers);
    // Takes SC_GuardLevelUpInfo, while TellGuardLevel takes SC_GuardLevelChange; the parameter
    // type, not the method's name, tells the two messages apart.
    void TellFortress(const Ref<ServerInfoProto::SC_GuardLevelUpInfo>& guard);
    void TellOfficers(const Ref<ServerInfoProto::SC_OfficerWnd>& officers);
    void TellGuardLevel(const Ref<ServerInfoProto::SC_GuardLevelChange>& guard);
    void TellFortressPrestige(const Ref<ServerInfoProto::SC_FortressPrestigeChage>& fortress);

    void WelcomeNewPlayer();
    void ShowNeedHelp();
    void ShowRedPackage(const std::optional<Ref<Misc::S_C_OnlineRedPackageIcon>>& icon);
    void ShowRechargeCard(const Ref<OnLineSendRechargeCard::S_C_SendRewardIcon>& icon);
    void OfferRecharge(const Ref<Misc::S_C_OneTimesDirectRecharge>& recharges);
    void OpenServicePanel(const Ref<Misc::msg_s_c_gm_info_ntfy>& info);
    void OpenWelfarePanel(const Ref<Misc::s_c_IsPopPanel>& isWanted);
};
