#pragma once

#include "core/events/event_bus.h"
#include "engine/names.h"

namespace engine {
class Label;
class Panel;
class Sprite;
class Table;
}
namespace Misc {
struct S_C_OnlineRedPackageIcon;
}
namespace NpcContentSpace {
struct S_C_ScoreBar;
}
struct ChatItemParam;

// The chat box of the main screen, and the small buttons around it.
class LittleChatPanelData : public Component, public Listener {
public:
    static void setShown(bool shown);  // the box makes way for the chat panel

    void ShowChatPanel(const Text& way);  // "WorldChat", or the tab that was shown last
    void Box_Click();
    void World_Click();
    void ShowUnionChatPanel();
    void Talk2NPC_Click();
    void ShowOnlineRedPackage(const Ref<Misc::S_C_OnlineRedPackageIcon>& notice);
    void OnlineRedPackageClick();
    void OnClickTokenFuLiBtn();
    void PojieClick();
    void SetCameraMode();

    static inline Ref<LittleChatPanelData> Instance;

    Ref<Node> ChatButton;  // the box itself
    Ref<Panel> messPanel;
    Ref<Table> messTable;
    Ref<Node> chatTextBlueprint, chatRedPoint;
    Ref<Node> NPCTalkButton;  // shown while an NPC stands near
    Ref<Node> onlineRedPackage_btn;
    Ref<Label> onlineRPDesp_lbl;
    Ref<Node> tokenFuLi_btn, TokenRedpoint_spr;  // of the token welfare
    Ref<Node> pojie_btn, pojieRP_go;  // the function icons take this button into their last group
    Ref<Node> scorePanel;
    Ref<Label> scoreProLbl;
    Ref<Sprite> scoreProSpr, cameraMode_spr;
    Ref<Node> autoUseBaseTrans, autoUseTargetTrans;

    bool IsListenerTalk = true, is2DCameraMode = false;

protected:
    void onCreate() override;

private:
    void NewChatTexts();
    void AddMsg(const Ref<ChatItemParam>& line);
    void OnNotifyNearbyNpcStatus(uint32_t npc);
    void HideTalkBtn(int32_t mayShow);
    void showScore(const Ref<NpcContentSpace::S_C_ScoreBar>& bar);
    void OnUpdateRedPointTip();
    void LevelUpChangeBtnShow();
    void OnNtyMapEnter();
    void BackLogin();
    void freeCamera();
    void useCameraMode(bool isFlat);
};
