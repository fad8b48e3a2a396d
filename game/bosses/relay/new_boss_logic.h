#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace BossAttention {
struct BossAttentionState;
struct Msg_S_C_Boss_Attention_Action_Res;
struct Msg_S_C_Boss_Attention_State_Res;
struct Msg_S_C_Boss_Refresh_Notice;
}
namespace Bosswindow {
struct Bosswindow;
struct Msg_S2C_WorldBoss_PanelListInfo;
struct S_C_Private_Boss_List;
struct S_C_VipBoss_List;
}
namespace MountBoss {
struct Msg_S2C_MountBoss_LeadPanleInfo;
struct Msg_S2C_MountBoss_Notify_MountBossInfo;
struct Msg_S2C_MountBoss_SingleLeadPanleInfo;
}
namespace PowerBoss {
struct Msg_S2C_PowerBoss_LeadPanleInfo;
struct Msg_S2C_PowerBoss_Notify_PowerBossInfo;
struct Msg_S2C_PowerBoss_SingleLeadPanleInfo;
}
namespace SecretBoss {
struct Msg_S2C_SecretBoss_LeadPanleInfo;
struct Msg_S2C_SecretBoss_Notify_SecretBossInfo;
struct Msg_S2C_SecretBoss_SingleLeadPanleInfo;
}
namespace ServerInfoProto {
struct SC_BossStateWindow;
struct SC_LeftBossWindow;
struct SC_ServerInfos;
}
namespace SupremeBoss {
struct s_c_supremeBoss_bossInfo;
struct s_c_supremeBoss_leadPanleInfo;
struct s_c_supremeBoss_singleLeadPanleInfo;
}
namespace WorldBoss {
struct Msg_S2C_WorldBoss_LeadPanleInfo;
struct Msg_S2C_WorldBoss_Notify_WorldBossInfo;
struct Msg_S2C_WorldBoss_SingleLeadPanleInfo;
}

namespace LogicLibrary {

// Turns every reply about bosses into an event with its message, for the pages, the lists beside
// the map and the notices, and sends the requests that several of them share. It keeps no bosses.
class NewBossLogic : public ModelBase {
public:
    void Init() override;

    // The kinds of bosses, as the requests to follow a boss number them.
    static constexpr int32_t TYPE_WorldBoss = 1, TYPE_CrossServerBoss = 2, TYPE_SecretBoss = 3;
    static constexpr int32_t TYPE_MountBoss = 4, TYPE_PowerBoss = 5, TYPE_SupremeBoss = 6;

    // Items that take the player's fatigue away.
    static constexpr int32_t BOSS_CHALLGE_ITEMID = 1014, MOUNTBOSS_CHALLGE_ITEMID = 1016;

    // clang-format off
    // Events with all bosses of a kind, for its page.
    static constexpr const char* World_Boss_Data = "NewBossLogic_World_Boss_Data";
    static constexpr const char* Secret_Boss_Data = "Secret_Boss_Data";
    static constexpr const char* Power_Boss_Data = "NewBossLogic_Power_Boss_Data";
    static constexpr const char* Mount_Boss_Data = "NewBossLogic_Mount_Boss_Data";
    static constexpr const char* Supreme_Boss_Data = "Supreme_Boss_Data";
    static constexpr const char* VIP_Boss_Data = "NewBossLogic_VIP_Boss_Data";
    static constexpr const char* Personal_Boss_Data = "NewBossLogic_Personal_Boss_Data";
    static constexpr const char* Material_Boss_Data = "NewBossLogic_Material_Boss_Data";
    static constexpr const char* CrossServer_List_Data = "NewBossLogic_CrossServer_List_Data";
    static constexpr const char* CrossServer_Boss_Data = "NewBossLogic_CrossServer_Boss_Data";
    static constexpr const char* World_Boss_Fatigue_Msg = "NewBossLogic_World_Boss_Fatigue_Msg";
    // Events with the bosses of the hero's map, all or one, for the list beside the map.
    static constexpr const char* World_Boss_LeftPanel_Data = "NewBossLogic_World_Boss_LeftPanel_Data";
    static constexpr const char* World_Boss_LeftPanel_SingleBoss_Data = "NewBossLogic_World_Boss_LeftPanel_SingleBoss_Data";
    static constexpr const char* SecretBoss_LeftPanel_Data = "NewBossLogic_SecretBoss_LeftPanel_Data";
    static constexpr const char* SecretBoss_LeftPanel_SingleBoss_Data = "SecretBoss_LeftPanel_SingleBoss_Data";
    static constexpr const char* Power_Boss_LeftPanel_Data = "NewBossLogic_Power_Boss_LeftPanel_Data";
    static constexpr const char* Power_Boss_LeftPanel_SingleBoss_Data = "NewBossLogic_Power_Boss_LeftPanel_SingleBoss_Data";
    static constexpr const char* Mount_Boss_LeftPanel_Data = "NewBossLogic_Mount_Boss_LeftPanel_Data";
    static constexpr const char* Mount_Boss_LeftPanel_SingleBoss_Data = "NewBossLogic_Mount_Boss_LeftPanel_SingleBoss_Data";
    static constexpr const char* SupremeBoss_LeftPanel_Data = "NewBossLogic_SupremeBoss_LeftPanel_Data";
    static constexpr const char* SupremeBoss_LeftPanel_SingleBoss_Data = "SupremeBoss_LeftPanel_SingleBoss_Data";
    static constexpr const char* CrossServer_Task_Boss_Data = "NewBossLogic_CrossServer_Task_Boss_Data";
    // Events about the bosses whom the player follows, and about the return of one of them.
    static constexpr const char* Boss_Attention_State_Res = "NewBossLogic_Boss_Attention_State_Res";
    static constexpr const char* Boss_Attention_Action_Res = "NewBossLogic_Boss_Attention_Action_Res";
    static constexpr const char* Boss_Refresh_Notice = "NewBossLogic_Boss_Refresh_Notice";
    // clang-format on

    // Requests. The first three lead the hero to a map, where the list beside it leads him on to
    // `bossId`.
    void Send_SecretBoss_Notify_EnterScene(int32_t bossid);
    void Send_SurpremeBoss_Notify_EnterScene(int32_t bossid);
    void Send_MountBoss_Notify_EnterScene(int32_t bossid);
    void Send_Msg_C_S_Boss_Attention_State_Req(int32_t type);
    enum Attention : int32_t { Follow = 1, Unfollow };
    void Send_Msg_C_S_Boss_Attention_Action_Req(int32_t type, int32_t bossId, int32_t operate);

    // Tells a player who begins to follow a boss how long before the boss's return he will hear of
    // it.
    void ShowAttentionSuccessTip(const Ref<BossAttention::BossAttentionState>& msg);

    // Names; a script may know more kinds and pages.
    Text GetBossHeadIconSpriteName(int32_t id, int32_t type) const;
    Text GetBossTypeName(int32_t type) const;
    Text GetPageName(int32_t key) const;  // by the page's function

    // Replies.
    void UpdateWorldBossData(const Ref<WorldBoss::Msg_S2C_WorldBoss_Notify_WorldBossInfo>& all);
    void UpadteWorldBossLeftPanelData(const Ref<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo>& here);
    void UpdateWorldBossLeftPanelSingleBossData(
        const Ref<WorldBoss::Msg_S2C_WorldBoss_SingleLeadPanleInfo>& one);
    void UpdateWorldBossFatigueMsg(const Ref<Bosswindow::Msg_S2C_WorldBoss_PanelListInfo>& fatigue);
    void UpdateSecretBossData(const Ref<SecretBoss::Msg_S2C_SecretBoss_Notify_SecretBossInfo>& all);
    void
    UpdateSecretBossLeftPanelData(const Ref<SecretBoss::Msg_S2C_SecretBoss_LeadPanleInfo>& here);
    void UpdateSecretBossLeftPanelSingleBossData(
        const Ref<SecretBoss::Msg_S2C_SecretBoss_SingleLeadPanleInfo>& one);
    void UpdatePowerBossData(const Ref<PowerBoss::Msg_S2C_PowerBoss_Notify_PowerBossInfo>& all);
    void UpadtePowerBossLeftPanelData(const Ref<PowerBoss::Msg_S2C_PowerBoss_LeadPanleInfo>& here);
    void UpdatePowerBossLeftPanelSingleBossData(
        const Ref<PowerBoss::Msg_S2C_PowerBoss_SingleLeadPanleInfo>& one);
    void UpdateMountBossData(const Ref<MountBoss::Msg_S2C_MountBoss_Notify_MountBossInfo>& all);
    void UpdateMountBossLeftPanelData(const Ref<MountBoss::Msg_S2C_MountBoss_LeadPanleInfo>& here);
    void UpdateMountBossLeftPanelSingleBossData(
        const Ref<MountBoss::Msg_S2C_MountBoss_SingleLeadPanleInfo>& one);
    void UpdateSupremeBossData(const Ref<SupremeBoss::s_c_supremeBoss_bossInfo>& all);
    void
    UpdateSupremeBossLeftPanelData(const Ref<SupremeBoss::s_c_supremeBoss_leadPanleInfo>& here);
    void UpdateSupremeBossLeftPanelSingleBossData(
        const Ref<SupremeBoss::s_c_supremeBoss_singleLeadPanleInfo>& one);
    void UpdateVIPBossData(const Ref<Bosswindow::S_C_VipBoss_List>& all);
    void UpdatePersonalBossData(const Ref<Bosswindow::S_C_Private_Boss_List>& all);
    void UpdateMaterialBossData(const Ref<Bosswindow::Bosswindow>& all);
    void UpdateCrossServerListData(const Ref<ServerInfoProto::SC_ServerInfos>& servers);
    void UpdateCrossServerBossData(const Ref<ServerInfoProto::SC_BossStateWindow>& all);
    void UpdateTaskCrossServerBossData(const Ref<ServerInfoProto::SC_LeftBossWindow>& here);
    void
    UpdateBossAttentionStateRes(const Ref<BossAttention::Msg_S_C_Boss_Attention_State_Res>& all);
    void
    UpdateBossAttentionActionRes(const Ref<BossAttention::Msg_S_C_Boss_Attention_Action_Res>& one);
    void UpdateBossRefreshNotice(const Ref<BossAttention::Msg_S_C_Boss_Refresh_Notice>& one);

    int32_t bossId = 0;  // the row of the boss whom the player has chosen last
    // False once the player has ticked "not again", until the game ends.
    bool isPopAttentionSuccessTip = true;

private:
    bool leadToChosenBoss();
    void noteArrival();
    Text LuaGetBossTypeName(int32_t type) const;
    Text LuaGetPageName(int32_t key) const;

    DeedSlot entering;  // answered by the arrival on a new map
};

}
