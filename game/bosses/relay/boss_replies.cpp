/*
 * Passes each reply about bosses on as an event. Every method sends the message it gets,
 * unchanged, under one event name of NewBossLogic, and keeps no copy for a later listener. Pages
 * such as WorldBossPanelData listen by that name and read the message themselves. The name and the
 * message type therefore belong together: whoever changes the type sent under an event must change
 * its listeners too.
 */
#include "bosses/relay/new_boss_logic.h"

#include "messages/BossAttention.h"
#include "messages/Bosswindow.h"
#include "messages/MountBoss.h"
#include "messages/PowerBoss.h"
#include "messages/SecretBoss.h"
#include "messages/ServerInfoProto.h"
#include "messages/SupremeBoss.h"
#include "messages/WorldBoss.h"

namespace LogicLibrary {

// clang-format off
void NewBossLogic::UpdateWorldBossData(const Ref<WorldBoss::Msg_S2C_WorldBoss_Notify_WorldBossInfo>& news) { MsgDispatch::SendMsg(World_Boss_Data, news); }
// All bosses of a map and a single boss go out under two events with two message types, so a list
// that wants both needs a handler for each.
void NewBossLogic::UpadteWorldBossLeftPanelData(const Ref<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo>& news) { MsgDispatch::SendMsg(World_Boss_LeftPanel_Data, news); }
void NewBossLogic::UpdateWorldBossLeftPanelSingleBossData(const Ref<WorldBoss::Msg_S2C_WorldBoss_SingleLeadPanleInfo>& news) { MsgDispatch::SendMsg(World_Boss_LeftPanel_SingleBoss_Data, news); }
// This message type comes from Bosswindow, not from WorldBoss like the three above. The world boss
// page reads just nWearyValue from it.
void NewBossLogic::UpdateWorldBossFatigueMsg(const Ref<Bosswindow::Msg_S2C_WorldBoss_PanelListInfo>& news) { MsgDispatch::SendMsg(World_Boss_Fatigue_Msg, news); }
// The text of this event lacks the prefix "NewBossLogic_" that most of the others have, so
// listeners must use the constant and not build the text from its name.
void NewBossLogic::UpdateSecretBossData(const Ref<SecretBoss::Msg_S2C_SecretBoss_Notify_SecretBossInfo>& news) { MsgDispatch::SendMsg(Secret_Boss_Data, news); }
void NewBossLogic::UpdateSecretBossLeftPanelData(const Ref<SecretBoss::Msg_S2C_SecretBoss_LeadPanleInfo>& news) { MsgDispatch::SendMsg(SecretBoss_LeftPanel_Data, news); }
void NewBossLogic::UpdateSecretBossLeftPanelSingleBossData(const Ref<SecretBoss::Msg_S2C_SecretBoss_SingleLeadPanleInfo>& news) { MsgDispatch::SendMsg(SecretBoss_LeftPanel_SingleBoss_Data, news); }
// NewBossLogic relays the replies for power bosses but has no request to enter to them, unlike
// those for secret, mount and supreme bosses.
void NewBossLogic::UpdatePowerBossData(const Ref<PowerBoss::Msg_S2C_PowerBoss_Notify_PowerBossInfo>& news) { MsgDispatch::SendMsg(Power_Boss_Data, news); }
void NewBossLogic::UpadtePowerBossLeftPanelData(const Ref<PowerBoss::Msg_S2C_PowerBoss_LeadPanleInfo>& news) { MsgDispatch::SendMsg(Power_Boss_LeftPanel_Data, news); }
void NewBossLogic::UpdatePowerBossLeftPanelSingleBossData(const Ref<PowerBoss::Msg_S2C_PowerBoss_SingleLeadPanleInfo>& news) { MsgDispatch::SendMsg(Power_Boss_LeftPanel_SingleBoss_Data, news); }
void NewBossLogic::UpdateMountBossData(const Ref<MountBoss::Msg_S2C_MountBoss_Notify_MountBossInfo>& news) { MsgDispatch::SendMsg(Mount_Boss_Data, news); }
void NewBossLogic::UpdateMountBossLeftPanelData(const Ref<MountBoss::Msg_S2C_MountBoss_LeadPanleInfo>& news) { MsgDispatch::SendMsg(Mount_Boss_LeftPanel_Data, news); }
void NewBossLogic::UpdateMountBossLeftPanelSingleBossData(const Ref<MountBoss::Msg_S2C_MountBoss_SingleLeadPanleInfo>& news) { MsgDispatch::SendMsg(Mount_Boss_LeftPanel_SingleBoss_Data, news); }
void NewBossLogic::UpdateSupremeBossData(const Ref<SupremeBoss::s_c_supremeBoss_bossInfo>& news) { MsgDispatch::SendMsg(Supreme_Boss_Data, news); }
void NewBossLogic::UpdateSupremeBossLeftPanelData(const Ref<SupremeBoss::s_c_supremeBoss_leadPanleInfo>& news) { MsgDispatch::SendMsg(SupremeBoss_LeftPanel_Data, news); }
void NewBossLogic::UpdateSupremeBossLeftPanelSingleBossData(const Ref<SupremeBoss::s_c_supremeBoss_singleLeadPanleInfo>& news) { MsgDispatch::SendMsg(SupremeBoss_LeftPanel_SingleBoss_Data, news); }
// VIPBossPanelData has a handler with the same name and message type. This one only relays; the
// page's own does the work on the data.
void NewBossLogic::UpdateVIPBossData(const Ref<Bosswindow::S_C_VipBoss_List>& news) { MsgDispatch::SendMsg(VIP_Boss_Data, news); }
void NewBossLogic::UpdatePersonalBossData(const Ref<Bosswindow::S_C_Private_Boss_List>& news) { MsgDispatch::SendMsg(Personal_Boss_Data, news); }
// The type has the same name as its namespace, so both parts must be written: Bosswindow alone
// would mean the namespace here.
void NewBossLogic::UpdateMaterialBossData(const Ref<Bosswindow::Bosswindow>& news) { MsgDispatch::SendMsg(Material_Boss_Data, news); }
// Cross-server news comes in three messages, each with an event of its own: the servers, the
// bosses for the page, and the bosses for the list beside the map.
void NewBossLogic::UpdateCrossServerListData(const Ref<ServerInfoProto::SC_ServerInfos>& news) { MsgDispatch::SendMsg(CrossServer_List_Data, news); }
void NewBossLogic::UpdateCrossServerBossData(const Ref<ServerInfoProto::SC_BossStateWindow>& news) { MsgDispatch::SendMsg(CrossServer_Boss_Data, news); }
void NewBossLogic::UpdateTaskCrossServerBossData(const Ref<ServerInfoProto::SC_LeftBossWindow>& news) { MsgDispatch::SendMsg(CrossServer_Task_Boss_Data, news); }
void NewBossLogic::UpdateBossAttentionStateRes(const Ref<BossAttention::Msg_S_C_Boss_Attention_State_Res>& news) { MsgDispatch::SendMsg(Boss_Attention_State_Res, news); }
// No tip is shown from here. ShowAttentionSuccessTip is a separate call, and it takes a single
// BossAttentionState, not this reply.
void NewBossLogic::UpdateBossAttentionActionRes(const Ref<BossAttention::Msg_S_C_Boss_Attention_Action_Res>& news) { MsgDispatch::SendMsg(Boss_Attention_Action_Res, news); }
// The notice is sent on without any condition, so it is for the listener to decide whether to show
// it.
void NewBossLogic::UpdateBossRefreshNotice(const Ref<BossAttention::Msg_S_C_Boss_Refresh_Notice>& news) { MsgDispatch::SendMsg(Boss_Refresh_Notice, news); }
// clang-format on

}
