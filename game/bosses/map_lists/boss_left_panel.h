#pragma once

#include "bosses/map_lists/boss_left_row.h"
#include "core/events/event_handler.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

namespace Bosswindow {
struct Msg_S2C_WorldBoss_PanelListInfo;
}
namespace PowerBoss {
struct Msg_S2C_PowerBoss_LeadPanleInfo;
struct Msg_S2C_PowerBoss_SingleLeadPanleInfo;
}
namespace SecretBoss {
struct Msg_S2C_SecretBoss_LeadPanleInfo;
struct Msg_S2C_SecretBoss_SingleLeadPanleInfo;
}
namespace ServerInfoProto {
struct SC_LeftBossWindow;
}
namespace SupremeBoss {
struct s_c_supremeBoss_leadPanleInfo;
struct s_c_supremeBoss_singleLeadPanleInfo;
}
namespace WorldBoss {
struct Msg_S2C_WorldBoss_LeadPanleInfo;
struct Msg_S2C_WorldBoss_SingleLeadPanleInfo;
}

// The list in the side panel: the bosses of the map where the hero is, and below them its ordinary
// monsters. A tap leads him to them. If he came for a certain boss, he is led there without a tap.
class BossLeftPanelData : public Component, public Listener {
public:
    void FreshCrossServerBossPanel(const Ref<ServerInfoProto::SC_LeftBossWindow>& news,
                                   const Map<Text, int64_t>& returnTimes);  // unix seconds, by name
    void LuaCall();  // lists what stands below the bosses; scripts may add to it
    void ShowNormalMonster(int32_t startIndex);  // startIndex: how many rows stand above

    Ref<ScrollView> scrollView_sv;
    Ref<ScrollBar> scrollBar_sbar;
    Ref<Grid> itemsParent_grid;
    Ref<BossLeftPanelItemData> item_pref;
    Ref<Sprite> selectEffect_spr;

protected:
    void onCreate() override;

    enum Monsters { Without, WithMonsters };
    void showBosses(const List<Ref<FieldBoss>>& news, Monsters below = WithMonsters);
    void showBoss(const List<Ref<FieldBoss>>& news);  // news: a boss whose state has changed

    // Shows the tip of an item that gives strength back. If the player has one, he can use it
    // there.
    static void offerItem(int32_t type);

    bool isInBossScene = false;  // false on a map that several servers share

private:
    void FlyPath(int32_t boss);
    void AutoClickItem();
    void OnClickLabel(const Ref<BossLeftPanelItemData>& row);
    List<Ref<BossLeftPanelItemData>> showLines(int32_t count);

    RoutineSlot waitClickItem{this};
};

// The list for all kinds of bosses but those of the mirages (幻境).
class SecretBossLeftPanelData : public BossLeftPanelData {
public:
    void FreshPanel(const Ref<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo>& news);
    void FreshPanel(const Ref<SecretBoss::Msg_S2C_SecretBoss_LeadPanleInfo>& news);
    void FreshPanel(const Ref<PowerBoss::Msg_S2C_PowerBoss_LeadPanleInfo>& news);
    void FreshPanel(const Ref<SupremeBoss::s_c_supremeBoss_leadPanleInfo>& news);
    void FreshSingleBossInfo(const Ref<WorldBoss::Msg_S2C_WorldBoss_SingleLeadPanleInfo>& news);
    void FreshSingleBossInfo(const Ref<SecretBoss::Msg_S2C_SecretBoss_SingleLeadPanleInfo>& news);
    void FreshSingleBossInfo(const Ref<PowerBoss::Msg_S2C_PowerBoss_SingleLeadPanleInfo>& news);
    void FreshSingleBossInfo(const Ref<SupremeBoss::s_c_supremeBoss_singleLeadPanleInfo>& news);

    void ClickFatigue();

    Ref<Label> fatigue_lbl;

protected:
    void onCreate() override;
    void onEnable() override;

private:
    void UpdateWorldFatigueData(const Ref<Bosswindow::Msg_S2C_WorldBoss_PanelListInfo>& news);
    void showFatigue(const Text& wearyValue);

    bool isMaxFatigue = false;
};
