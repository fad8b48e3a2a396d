#pragma once

#include "engine/names.h"

class ControllerShowUIFun;
class GamePanelController;

// The root of the main screen: it builds each part from its template, under an edge of the screen.
class MainPanel : public Component {
public:
    static Ref<MainPanel> _instance();  // a bare one while there is no main screen
    static bool hasPcLayout();

    static Ref<MainPanel> instance;

    Ref<Node> topLeftPanel, topPanel, topRightPanel;
    Ref<Node> leftPanel, centerPanel, rightPanel;
    Ref<Node> bottomLeftPanel, bottomPanel, bottomRightPanel;
    Ref<GamePanelController> gamePanelController;
    Ref<ControllerShowUIFun> controllerShowUIFun;
    Ref<Node> pcTypeUI;

    // A part without a template is left out.
    Ref<Node> leftTopControllerBlueprint, activityTipBlueprint, miniTeamTipBlueprint;
    Ref<Node> miniTaskBlueprint, npcTalkBlueprint;
    Ref<Node> topAnchorBlueprint, littleMapBlueprint, joystickOffsetBlueprint;
    Ref<Node> onlineRewardBlueprint;
    Ref<Node> plantLoadingBlueprint, expControllerBlueprint, autoActTipBlueprint;
    Ref<Node> littleChatBlueprint, littleChatPCBlueprint;
    Ref<Node> dressEquipTipBlueprint, spiritPetTipBlueprint, bossNoticeBlueprint;
    Ref<Node> expPanelBlueprint, fpsBlueprint;
    Ref<Node> downControllerBlueprint, downControllerPCBlueprint;
    Ref<Node> arenaFightBlueprint;
    Ref<Node> buffWordsBlueprint, continuousKillBlueprint, counterAttackBlueprint;
    Ref<Node> godBodyEffectTipsBlueprint;  // the combat pad makes it

protected:
    void onCreate() override;

private:
    // The places in the first two show groups. The second group has only those before the joystick.
    enum class Slot {
        LittleMap,
        TopLeft,
        Buttons,
        Chat,
        BecomeStrong,
        ActivityTip,
        TeamTip,
        Joystick,
        BottomRight,
        OnlineReward,
    };

    void buildTopLeft();
    void buildTopBar();
    void buildLittleMap();
    void buildJoystick();
    void buildBottomStrips();
    void buildLittleChat();
    void buildBottomRightTips();
    void buildButtons();
    void buildNpcTalk();
    void buildFightNews();
    void putInGroups(Slot slot, const Ref<Node>& part);
};
