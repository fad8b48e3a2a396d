/*
 * Checks the model that stands between the server's boss messages and the panels. Replies come in
 * by window and talk number and must go out as named events with the message attached, which
 * BossRelay's helpers test with one line per reply. Two further tests call the model directly: one
 * enters a supreme boss, the other shows the dialog that tells a player when he will hear of a
 * boss he follows.
 */
#include "actors/events/game_msg_receive.h"
#include "bosses/relay/new_boss_logic.h"
#include "messages/BossAttention.h"
#include "messages/Bosswindow.h"
#include "messages/MountBoss.h"
#include "messages/PowerBoss.h"
#include "messages/SecretBoss.h"
#include "messages/ServerInfoProto.h"
#include "messages/SupremeBoss.h"
#include "messages/WorldBoss.h"
#include "tables/mondefDB.h"
#include "tables/mongenDB.h"
#include "tests/kit/playing.h"
#include "ui/dialog/tip_param.h"

namespace {

using LogicLibrary::NewBossLogic;

// The server is silenced, so the replies that the tests make up are the ones heard.
struct BossRelay : Playing {
    BossRelay() { silenceServer(); }

    // Expects that the message of a reply is passed on as this event.
    template<class Message>
    void expectRelay(int32_t window, int32_t talk, const char* event, const Ref<Message>& message)
    {
        // Listening has to begin before the reply is sent, or the event would be missed. One event
        // is expected, no more, holding a reference to this very message type; a panel that
        // unpacks another type would get nothing from it.
        const ValueList heard = hear(event);
        replyToWindow(window, talk, message);
        EXPECT_TRUE(heard.size() == 1 && heard[0].is<Ref<Message>>()) << event;
    }
    template<class Message>
    void expectRelay(int32_t window, int32_t talk, const char* event)
    {
        // For replies whose content doesn't matter here: an empty message will do.
        expectRelay(window, talk, event, make<Message>());
    }
    // For news of a single boss, which is talk 3 in the windows tested with it. The record inside
    // is filled in, so the model never meets a message without its boss.
    template<class Message, class Record>
    void expectRelayOfOne(int32_t window, const char* event)
    {
        const auto message = make<Message>();
        message->singleleadPanleInfo = make<Record>();
        expectRelay(window, 3, event, message);
    }
};

TEST_F(BossRelay, TellsRepliesOnUnderTheNamesThatPanelsListenTo)
{
    // clang-format off
    expectRelay<WorldBoss::Msg_S2C_WorldBoss_Notify_WorldBossInfo>(2024, 1, "NewBossLogic_World_Boss_Data");
    // In the windows of the five boss kinds, talk 1 brings the list, 2 the lead panel and 3 a
    // single boss.
    expectRelay<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo>(2024, 2, "NewBossLogic_World_Boss_LeftPanel_Data");
    expectRelayOfOne<WorldBoss::Msg_S2C_WorldBoss_SingleLeadPanleInfo, WorldBoss::sWorldBossInfo>(2024, "NewBossLogic_World_Boss_LeftPanel_SingleBoss_Data");
    expectRelay<PowerBoss::Msg_S2C_PowerBoss_Notify_PowerBossInfo>(2023, 1, "NewBossLogic_Power_Boss_Data");
    expectRelay<PowerBoss::Msg_S2C_PowerBoss_LeadPanleInfo>(2023, 2, "NewBossLogic_Power_Boss_LeftPanel_Data");
    expectRelayOfOne<PowerBoss::Msg_S2C_PowerBoss_SingleLeadPanleInfo, PowerBoss::sPowerBossInfo>(2023, "NewBossLogic_Power_Boss_LeftPanel_SingleBoss_Data");
    // The event names follow no common pattern: this one has no NewBossLogic prefix, while the
    // next one does. Listeners go by the exact text, so tidying a name here would cut off its
    // panel.
    expectRelay<SecretBoss::Msg_S2C_SecretBoss_Notify_SecretBossInfo>(2007, 1, "Secret_Boss_Data");
    expectRelay<SecretBoss::Msg_S2C_SecretBoss_LeadPanleInfo>(2007, 2, "NewBossLogic_SecretBoss_LeftPanel_Data");
    expectRelayOfOne<SecretBoss::Msg_S2C_SecretBoss_SingleLeadPanleInfo, SecretBoss::sSecretBossInfo>(2007, "SecretBoss_LeftPanel_SingleBoss_Data");
    expectRelay<SupremeBoss::s_c_supremeBoss_bossInfo>(2030, 1, "Supreme_Boss_Data");
    expectRelay<SupremeBoss::s_c_supremeBoss_leadPanleInfo>(2030, 2, "NewBossLogic_SupremeBoss_LeftPanel_Data");
    expectRelayOfOne<SupremeBoss::s_c_supremeBoss_singleLeadPanleInfo, SupremeBoss::SupremeBossInfo>(2030, "SupremeBoss_LeftPanel_SingleBoss_Data");
    expectRelay<MountBoss::Msg_S2C_MountBoss_Notify_MountBossInfo>(2016, 1, "NewBossLogic_Mount_Boss_Data");
    expectRelay<MountBoss::Msg_S2C_MountBoss_LeadPanleInfo>(2016, 2, "NewBossLogic_Mount_Boss_LeftPanel_Data");
    expectRelayOfOne<MountBoss::Msg_S2C_MountBoss_SingleLeadPanleInfo, MountBoss::sMountBossInfo>(2016, "NewBossLogic_Mount_Boss_LeftPanel_SingleBoss_Data");
    expectRelay<Bosswindow::S_C_VipBoss_List>(14, 2, "NewBossLogic_VIP_Boss_Data");
    expectRelay<Bosswindow::S_C_Private_Boss_List>(14, 6, "NewBossLogic_Personal_Boss_Data");
    const auto fatigue = make<Bosswindow::Msg_S2C_WorldBoss_PanelListInfo>();
    fatigue->nWearyValue = "3/5";
    expectRelay(14, 7, "NewBossLogic_World_Boss_Fatigue_Msg", fatigue);
    expectRelay<ServerInfoProto::SC_ServerInfos>(41, 2, "NewBossLogic_CrossServer_List_Data");
    expectRelay<ServerInfoProto::SC_BossStateWindow>(41, 4, "NewBossLogic_CrossServer_Boss_Data");
    expectRelay<ServerInfoProto::SC_LeftBossWindow>(41, 5, "NewBossLogic_CrossServer_Task_Boss_Data");
    expectRelay<BossAttention::Msg_S_C_Boss_Attention_State_Res>(2020, 1, "NewBossLogic_Boss_Attention_State_Res");
    // Talk 3 of this window is the notice of a boss's return, not news of a single boss as in the
    // windows above.
    expectRelay<BossAttention::Msg_S_C_Boss_Refresh_Notice>(2020, 3, "NewBossLogic_Boss_Refresh_Notice");
    // clang-format on
}

TEST_F(BossRelay, LeadsToTheBossWhomThePlayerHasChosen)
{
    const auto relay = ModelManager::Get<NewBossLogic>();
    // The boss to fly to is taken from bossId, which has to be set before the call; the argument
    // is the key sent to the server. 7 and 3 differ so that a mix-up would show.
    relay->bossId = 7;
    relay->Send_SurpremeBoss_Notify_EnterScene(3);
    frames();
    EXPECT_EQ(sent<SupremeBoss::c_s_supremeBoss_enter>("SupremeBoss", 101)->key, 3);
    EXPECT_EQ(Global::mGameMsgReceive->flyBossId, 7);
}

TEST_F(BossRelay, TellsWhoFollowsABossWhenHeWillHearOfIt)
{
    constexpr int32_t monster = 2501;
    tip("TIP_BOSSATTENTIONSUCCESSS_TEXT", "{0} {1} {2}");
    tip("P_S_10285", "s");
    tip("N_B_L_10941", "min");
    row(JsonDB::mondefDBDict, monster)._name = "boar";
    row(JsonDB::mondefDBDict, monster)._lvl = 60;
    // No other spawn of this monster may be left, as its time of absence would compete with the
    // one set below.
    empty(JsonDB::mongenDBDict);
    // A reference into the table, so each round changes the absence that the model looks up.
    mongenDB& spawn = row(JsonDB::mongenDBDict, "a");
    spawn._mon_def_id = monster;

    const auto state = make<BossAttention::BossAttentionState>();
    state->nBossID = monster;
    const ValueList dialogs = hear(LocalMsgType::PUBCONFIRMWINDOWS);
    // Sets up one round, shows the tip and returns its words, or nothing if no dialog came. Taking
    // the dialogs empties the list, so a round never sees the one before.
    const auto words = [&](const Text& times, int32_t absence, int32_t follows) -> Text {
        setting("BOSS_ATTENTION_REFRESH_TIME", times);
        spawn._time = absence;
        state->nState = follows;
        ModelManager::Get<NewBossLogic>()->ShowAttentionSuccessTip(state);
        frames();
        const auto shown = taken<Ref<TipParam>>(dialogs);
        return shown.empty() ? "" : shown[0]->Text;
    };
    // The first time holds for an absence of up to 60 seconds and the second for longer ones. 59
    // is told in seconds; 60 makes one minute, and so does 119, since the rest is dropped.
    EXPECT_EQ(words("59;60", 60, 1), "60级 boar 59s");
    EXPECT_EQ(words("59;60", 61, 1), "60级 boar 1min");
    EXPECT_EQ(words("59;119", 61, 1), "60级 boar 1min");
    // An absence of 61 needs the second time, which this setting lacks, so nothing is shown.
    EXPECT_EQ(words("59", 61, 1), "");
    // State 2 means that he has stopped following, which calls for no dialog.
    EXPECT_EQ(words("59;60", 60, 2), "");
    // Switched off last, as the rounds above need the dialog; the same input gave one in the first
    // round.
    ModelManager::Get<NewBossLogic>()->isPopAttentionSuccessTip = false;
    EXPECT_EQ(words("59;60", 60, 1), "");
}

}
