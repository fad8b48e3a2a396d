#pragma once

#include "core/events/event_handler.h"
#include "net/kept_session.h"

namespace BossTarget {
struct S_C_BossTargetPoint;
}
namespace engine {
class AnimationClip;
class Atlas;
class Panel;
class ScreenAnchor;
}

namespace Misc {
struct s_c_directLevelup_cd;
struct s_c_flyUpRoad_cd;
}
namespace PushPanelNamespace {
struct PushModel;
struct PushPanel;
}
namespace RedPoint {
struct RedPointInfo;
struct RedPointMsg;
}
namespace SendVersion {
struct S2C_SendVersion;
}
namespace TipsPanelSpace {
struct TipsPanelInfo;
}

class BaseManager;
class BaseProxy;
class ChatMessage;
class FriendAttributePanelData;
class GamePanelController;
class LessLifeWarn;
class LittleMapData;
class LoadingPanelData;
class LoginController;
class PubItemInitData;
class PubPowerData;
class RotaryContrillers;
class UIEffectNode;
struct ItemParam;
struct PubBgBlueprintParam;
struct PubYYbgParam;
struct TipParam;
struct UnusualTipParam;

// The in-game controller: it lives from the start to the end, whatever connection there is.
class UIMsgReceive : public Component, public Listener, public KeptSession {
public:
    void CommonLuaMsg(const ValueMap& reply);
    void takeVersion(const Ref<SendVersion::S2C_SendVersion>& version);
    void takeBossPoints(const Ref<BossTarget::S_C_BossTargetPoint>& points);

    // game/boot/update/check_update_ui.cpp: the start-up root sets the update going.
    void OpenCheckUpdateUI();
    void loadCheckUpdatePanel();
    void ObbCheckFinishCallback(const Value& param);
    void GameHttpManagerInitCallback();
    void loadCheckUpdatePanelDown();

    // game/main_screen/controller/feature_managers.cpp: makes all that the table of modules lists, and starts those of the
    // phase: 1 at the login, 0 when the character has loaded.
    void InitManagersProxy(int32_t initType);
    Map<Text, Ref<BaseManager>> allManagers;  // by class name
    Map<Text, Ref<BaseProxy>> allProxys;

    // game/main_screen/controller/server_pushes.cpp: dialogs and panels that the server opens.
    void HandleTipsPanelInfo(const Ref<TipsPanelSpace::TipsPanelInfo>& info);
    void pushPanel(const Ref<PushPanelNamespace::PushPanel>& push);
    void pushTrial(const Ref<PushPanelNamespace::PushModel>& trial);
    // Opens a function once nothing is loading, in the place of one that still waits.
    void OpenLastPanel(int32_t uid, const Value& param);
    Routine DelayToOpenLastPanel(int32_t uid, Value param);
    bool isLoading() const;
    RoutineHandle openpanelcor;

    // game/guides/welcome.cpp: the main screen makes way for the welcome of a new character.
    void showMainScreen(bool shown);
    void CloseNewPlayerTip();
    Routine fadeMainScreenIn();

    // framework/ui/windows/bq_window_mgr.cpp: the panel manager hands tabbed windows to their own.
    void FullShiledOpenImpl(const Value& msg);
    void FullShiledCloseImpl(bool all);

    // game/main_screen/red_points/server_red_points.cpp: all of them for a character that has loaded, then
    // changes.
    void askForRedPoints();
    void takeRedPoints(const Ref<RedPoint::RedPointMsg>& list);
    void takeRedPoint(const Ref<RedPoint::RedPointInfo>& point);

    // game/boot/login/login_screens.cpp: into the game, what has gone wrong, and out of it.
    void OpenLoginPanel();  // when the update has ended
    Routine DelayOpenLoginPanel();
    void loadLogin(const Value& param);
    void loadChar();
    void PlayDengLuSound();
    void showLoadingIcon(bool shown);
    void processUIentergame(int32_t result);
    void InGame();  // the character has loaded
    void AddTaskTips(const Text& notice);
    void processUnusualtip(const Ref<UnusualTipParam>& param);
    void DisconnectNet(int32_t reason);
    void loadNoNetworkTips(int32_t reason);  // a NoNetworkTipsType
    void ShowFailTips(const Text& text);
    // A text, or "code#text" for a dialog; with the code 2 the server would take the player back.
    void Process_SESSION_CLOSED(std::optional<Text> description);
    Routine SessionClosed(Text description);
    void askToResume(const Ref<TipParam>& question);
    void resumeSession();
    void offerReconnect();
    void ConnectAgain();
    void BackLogin(std::optional<bool> shouldCallLogin);
    void BackToLogin(bool shouldCallLogin);  // with it the channel asks for the account again
    void ResetGameData();
    void listenToLogin();
    bool needPushBullentinPanel = true;  // once a run
    bool isInGame = false;

    // framework/ui/frames/common_frames.cpp: the frames that panels ask for.
    void ShowPubBgBlueprint(const Ref<PubBgBlueprintParam>& param);
    void ShowPubYYBgBlueprint(const Ref<PubYYbgParam>& param);

    // framework/ui/widgets/common_widgets.cpp: the widgets that they ask for.
    void NumKeyBoard(const Value& options);  // in the place of the one that is open
    Ref<PubPowerData> AddPubPower(const Ref<Node>& parent, int64_t power);

    // game/items/cells/pub_item_init_data.cpp: none for a record without a parent.
    Ref<PubItemInitData> CreatPubItem(const Ref<ItemParam>& param);

    // Where the parts of the interface are put.
    Ref<Node> outputPanel;         // the main screen
    Ref<Node> Login;               // the login's panels
    Ref<Node> Windows;             // all other panels
    Ref<Node> longstandingWindow;  // what lives as long as the client, such as the common dialog
    Ref<Node> uiEffectPanel;       // effects above all panels
    Ref<Node> sceneEffectPanel;    // effects above the scene, below the panels

    // What the start-up root puts there.
    Ref<Node> mNetLoadingIcon;
    Ref<LoginController> loginController;
    Ref<FriendAttributePanelData> _PlayerAttributePanel;  // of another player
    Ref<LessLifeWarn> _LessLifeWarn;
    Ref<GamePanelController> _GamePanelController;  // the main screen
    Ref<Panel> mMainPanel;
    Ref<LoadingPanelData> loadController;  // while the game connects again

    // Parts of the main screen; none until it is built.
    Ref<ChatMessage> _ChatMessage;
    Ref<LittleMapData> littleMap;
    Ref<RotaryContrillers> Rotary;  // the combat pad

    // The panels that were opened since unused resources were last let go.
    Map<Text, int32_t> panelDic;
    int32_t openTimes = 0;

    Ref<ScreenAnchor> righttopAnchor;
    Ref<Node> PubBgBlueprint, PubYYBgBlueprint;
    Ref<UIEffectNode> mUIEffectNode;  // plays over the whole screen until a panel closes
    void endUIEffect();
    Ref<AnimationClip> mShakeAnimClip;
    Ref<Atlas> Res_ItemEffect, ButtonEffect, SelectedEffect;  // frames: quality, glow, selection
    Ref<Node> pubPowerBlueprint;

    int32_t worldLevel = 0;
    int32_t worldLevelExpAddPec = 0;  // in percent

    // Count-downs of offers, which the main screen shows.
    Ref<Misc::s_c_directLevelup_cd> zsbjData;
    Ref<Misc::s_c_flyUpRoad_cd> flyUpRodeData;

protected:
    void onCreate() override;
};
