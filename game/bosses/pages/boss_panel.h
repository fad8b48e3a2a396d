#pragma once

#include "bosses/pages/boss_rows.h"
#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "guides/guide_identify.h"

namespace BossAttention {
struct Msg_S_C_Boss_Attention_Action_Res;
struct Msg_S_C_Boss_Attention_State_Res;
}
namespace LogicLibrary {
class NewBossLogic;
}
class UI3DModel;

// A page of a boss window: the bosses of one kind by layers, what the chosen one drops, and the way
// to him. Each kind derives its own page, and says there whom it admits and how he gets in.
class BossPanelData : public CustomBehavior {
public:
    struct Kind {
        const char* system;  // of the server
        int32_t followType;  // a TYPE_ of NewBossLogic; 0: none of them can be followed
        GuideIdentify guide{}, enterStep{};
        GuideIdentify guidePanel = guide;   // the function that a guide opens before
        bool beginsWithTheHighest = false;  // of the layers that are open to the player
        bool isOneList = false;             // without layers
        const char* list = "";              // which of the system's lists is asked for
        bool dropsTellPhases = false;       // of god grains
        bool hasPrivilege = true;           // its page leads to the boss privileges
    };
    virtual const Kind& kind() const = 0;

    void SetLayer(int32_t layer);  // for the next list, from 0 on; -1 leaves it to the page
    virtual void SendPanelMsg();   // asks for the bosses

    virtual void ClickOperateBtn();  // to the chosen boss
    void AttentionBgClick();         // follow him, or no longer
    void ClickHelp();
    void PrivilegeClick();
    void TargetClick();
    void LuaCall();  // for scripts, once the first list is shown

    Ref<Grid> layerItemsParent_grid, buttonsParent_grid, itemsParent_grid;
    Ref<BossLayerItemData> layerItem_pref;
    Ref<BossPanelItemData> panelItem_pref;
    Ref<ScrollView> layer_sv, leftList_sv, dropItem_sv;
    Ref<ScrollBar> layerScrollBar_sbar;
    Ref<Sprite> modelParent_tf;
    Ref<Label> limitLv_lbl;  // what the player must have reached
    Ref<Node> privilege_btn, target_btn, targetRP_go;
    Ref<Node> attentionMsg_go, attentionState_go, btn_Operate_go;

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;

    void askForList(const std::function<void()>& request);
    void showBosses(const List<Ref<FieldBoss>>& news);
    const Ref<FieldBoss>& chosen() const { return curBoss; }  // none before the first list
    const List<Ref<FieldBoss>>& allBosses() const { return bosses; }

    // The rules of most kinds: the level that the boss's map asks for.
    virtual bool admits(const FieldBoss& boss) const;
    virtual Text requirement(const FieldBoss& boss) const;
    virtual void FreshPanel();  // all about the chosen boss
    virtual void enter(const FieldBoss& boss) = 0;
    virtual Ref<FieldBoss> usualBoss(const List<Ref<FieldBoss>>& ofLayer) const;

    // The server leads him to the map, and the list beside that to the boss.
    void leaveFor(const FieldBoss& boss, const Ref<Object>& request);
    void closeWindow();

    Ref<LogicLibrary::NewBossLogic> mLogic;

private:
    // boss_panel.cpp: the two lists.
    List<int32_t> layersInSight() const;
    int32_t usualLayer(const List<int32_t>& layers) const;
    void levelChanged();
    void showFunctions();
    void showNobody();
    void OnClickLayerItem(int32_t layer);
    void OnClickItem(const Ref<FieldBoss>& boss);
    void bringIntoSight(const FieldBoss& boss);
    void RefreshRedPoint();
    void InitGuide();

    // chosen_boss.cpp
    void CreateDropItems();
    void ShowModel();

    // followed_bosses.cpp
    void UpdateAttentionStateRes(const Ref<BossAttention::Msg_S_C_Boss_Attention_State_Res>& all);
    void UpdateAttentionActionRes(const Ref<BossAttention::Msg_S_C_Boss_Attention_Action_Res>& one);
    void ChangeItemsAttentionState();

    List<Ref<FieldBoss>> bosses;  // of all layers
    List<int32_t> followed;       // by their monsters
    Ref<FieldBoss> curBoss;
    int32_t curLayer = 0;     // whose bosses are shown; 0: none
    int32_t wantedLayer = 0;  // 0: the page chooses
    int32_t described = 0;    // the boss whose model and drops are shown; 0: none
    bool firstOpen = true;
    DeedSlot following;
    Ref<UI3DModel> ui3DModel;
};
