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
// to him. Each kind of boss has a derived page, which says whom it admits and how the player gets
// to the boss.
class BossPanelData : public CustomBehavior {
public:
    struct Kind {
        const char* system;  // the server's name for this kind
        int32_t followType;  // a TYPE_ of NewBossLogic; 0: none of them can be followed
        GuideIdentify guide{}, enterStep{};
        GuideIdentify guidePanel = guide;   // the function that a guide has opened just before
        bool beginsWithTheHighest = false;  // if all layers are open
        bool isOneList = false;             // its bosses have no layers
        const char* list = "";              // which of the system's lists is asked for
        bool dropsTellPhases = false;       // whether god grains among the drops show their phase
        bool hasPrivilege = true;           // whether a button leads to the boss privileges
    };
    virtual const Kind& kind() const = 0;

    // Sets the layer to show with the next list, from 0 on. With -1 the page chooses.
    void SetLayer(int32_t layer);
    virtual void SendPanelMsg();  // asks for the bosses

    virtual void ClickOperateBtn();  // leads the hero to the chosen boss
    void AttentionBgClick();         // begins or ends to follow the chosen boss
    void ClickHelp();
    void PrivilegeClick();
    void TargetClick();
    void LuaCall();  // for scripts; called once the first list is shown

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
    void showOpenLayers();  // lists the bosses again, as more layers may be open to the player
    const Ref<FieldBoss>& chosen() const { return curBoss; }  // none before the first list
    const List<Ref<FieldBoss>>& allBosses() const { return bosses; }

    // Most kinds ask for the level that the boss's map needs. The others override these two.
    virtual bool admits(const FieldBoss& boss) const;
    virtual Text requirement(const FieldBoss& boss) const;
    virtual void FreshPanel();  // shows all about the chosen boss
    virtual void enter(const FieldBoss& boss) = 0;
    virtual Ref<FieldBoss> usualBoss(const List<Ref<FieldBoss>>& ofLayer) const;

    // Lets the server lead the hero to the boss's map. The list beside that map then leads him on
    // to the boss.
    void leaveFor(const FieldBoss& boss, const Ref<Object>& request);
    void closeWindow();

    Ref<LogicLibrary::NewBossLogic> mLogic;

private:
    // boss_panel.cpp: the lists of layers and of bosses.
    List<int32_t> layersInSight() const;
    int32_t usualLayer(const List<int32_t>& layers) const;
    void showFunctions();
    void showNobody();
    void OnClickLayerItem(int32_t layer);
    void OnClickItem(const Ref<FieldBoss>& boss);
    void bringIntoSight(const FieldBoss& boss);
    void RefreshRedPoint();
    void InitGuide();

    // chosen_boss.cpp: the drops and the figure of the chosen boss.
    void CreateDropItems();
    void ShowModel();

    // followed_bosses.cpp: whom the player follows.
    void UpdateAttentionStateRes(const Ref<BossAttention::Msg_S_C_Boss_Attention_State_Res>& all);
    void UpdateAttentionActionRes(const Ref<BossAttention::Msg_S_C_Boss_Attention_Action_Res>& one);
    void ChangeItemsAttentionState();

    List<Ref<FieldBoss>> bosses;  // of all layers
    List<int32_t> followed;       // the monsters of the followed bosses
    Ref<FieldBoss> curBoss;
    int32_t curLayer = 0;     // the layer whose bosses are shown; 0: none
    int32_t wantedLayer = 0;  // the layer to show next; 0: the page chooses
    int32_t described = 0;    // the boss whose model and drops are shown; 0: none
    bool firstOpen = true;
    DeedSlot following;
    Ref<UI3DModel> ui3DModel;
};
