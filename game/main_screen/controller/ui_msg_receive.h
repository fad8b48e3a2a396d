#pragma once

#include "core/events/event_handler.h"
#include "net/kept_session.h"
#include "ui/panels/interface_root.h"

namespace engine {
class Label;
class Panel;
class ScreenAnchor;
class Sprite;
class Widget;
}

namespace CommonSpace {
struct PlayerFacadeInfo;
}
namespace InterMsg {
struct InterSlaveSkill;
struct InterTask;
}
namespace Misc {
struct s_c_directLevelup_cd;
struct s_c_flyUpRoad_cd;
}
namespace TipsPanelSpace {
struct TipsPanelInfo;
}

class AutoActTip;
class BaseManager;
class BaseProxy;
class CameraEffect;
class ChatHornItemData;
class ChatMessage;
class DisplayGround;
class FriendAttributePanelData;
class GamePanelController;
class LessLifeWarn;
class LittleMapData;
class LoadingPanelData;
class LoginController;
class LuaBehaviour;
class MainPanelIconNotify;
class MiniTaskControllerData;
class PubItemInitData;
class PubMountShowData;
class PubPlayerShowData;
class PubViweingMountShowData;
class RotaryContrillers;
class ToolsPlantLoader;
class UIEffectNode;
enum class NewChatType;
struct ConfirmWindowParam;
struct ItemParam;
struct PubBgBlueprintParam;
struct PubMountShowParam;
struct PubPlayerShowParam;
struct PubYYbgParam;
struct TipParam;
struct UnusualTipParam;
struct copy_common_configDB;

// The in-game controller. It lives as long as the client, with or without a connection, and hears
// what belongs to no single panel.
class UIMsgReceive : public InterfaceRoot, public Listener, public KeptSession {
public:
    struct BgState {
        static constexpr int32_t STATE_LOGIN = 1, STATE_SELECTCHAR = 2, STATE_NONETWORKTIPS = 3,
                                 STATE_CHECK_UPDATE = 4;
    };
    struct BackStateFromGame {
        static constexpr int32_t BACK_STATE_NONE = 0, BACK_STATE_LOGIN = 1,
                                 BACK_STATE_SELECTCHAR = 2, BACK_STATE_CONNECTAGAIN = 3;
    };

    static Ref<UIMsgReceive> instance;  // the same as Global::uiMsgReceive

    // ui_msg_receive.cpp
    void SoundInit();
    // With `type` 1 the panel's draw calls are numbered from its depth.
    void SetDepth(const Ref<Node>& panel, int32_t depth, int32_t type, bool isAwake);

    // session/feature_managers.cpp: makes all managers and proxies that the table of modules lists,
    // and starts those of one phase: 1 at the login, 0 when the character has loaded.
    void InitManagersProxy(int32_t initType);
    void InitManager(int32_t initType);
    void InitProxy(int32_t initType);
    void DisposeAllProxy();
    void DisposeAllManagerListeners();

    // session/login_screens.cpp: the screens from the update check into the game.
    void OpenCheckUpdateUI();
    void loadBgPanel();  // the screen that mBgState names
    void loadCheckUpdatePanel();
    void ObbCheckFinishCallback(const Value& param);
    void GameHttpManagerInitCallback();
    void loadCheckUpdatePanelDown();
    void OpenLoginPanel();  // called when the update has ended
    Routine DelayOpenLoginPanel();
    void OpenLoginPanel(const Value& param);  // opens it at once
    void OpenBGPANEL(const Value& param);
    void loadLogin(const Value& param);
    void loadChar();
    void PlayDengLuSound();
    void LoginMusicSlowDown();
    void showLoadingIcon(bool shown);
    void processUIentergame(int32_t result);
    void cNotifyCharacterLoad();
    void InGame();
    void ShowNetStateTip();

    // session/session_close.cpp: a lost connection. The server describes the end by a text, or by
    // "code#text", which a dialog shows. With the code 2 it would take the player back.
    void Process_SESSION_CLOSED(std::optional<Text> description);
    void HideProgress();
    Routine SessionClosed(Text description);
    void processUnusualtip(const Ref<UnusualTipParam>& param);
    void DisconnectNet(int32_t reason);
    void loadNoNetworkTips(int32_t reason);  // a NoNetworkTipsType
    void ShowFailTips(const Text& text);
    void ConnectGameAgain();
    void OnConnectAgainTips();
    void ConnectAgainByMsg();
    void ConnectAgain();
    void ShowConnectAgainTips(bool fromConnect2);
    void GoConnectAgain(bool fromConnect2);  // true connects at once, false leads to the login
    void CleanConnectAgainData(bool fromConnect2);
    void loadConnectAgainTips(const Ref<Node>& panel);
    void ShowLoadingBar(int32_t type, int32_t depth);

    // session/data_reset.cpp: every way out of the game.
    void BackLogin(std::optional<bool> shouldCallLogin);
    void BackToLogin(bool shouldCallLogin);  // if true, the channel asks for the account again
    void BackSelectChar();
    void BackToSelectChar(bool shouldCallLogin);
    void CleanLoginData();
    void CleanSelectCharData();
    void ResetGameData();

    // shared_widgets.cpp: widgets that panels ask for. A parent has one frame or box of each kind.
    void ShowPubBgBlueprint(const Ref<PubBgBlueprintParam>& param);
    void ShowPubYYBgBlueprint(const Ref<PubYYbgParam>& param);
    Ref<PubPlayerShowData> ShowPubPlayerShowBlueprint(const Ref<PubPlayerShowParam>& param);
    Ref<PubMountShowData> ShowPubMountShowBlueprint(const Ref<PubMountShowParam>& param);
    Ref<PubViweingMountShowData> ShowViewPubMountShowBlueprint(const Ref<PubMountShowParam>& param);
    Ref<PubItemInitData> CreatPubItem(const Ref<ItemParam>& param);  // none without a parent
    void processCreatItem(const Ref<ItemParam>& param);
    Ref<Node> AddNotEnoughTips(const Text& text, const Ref<Node>& parent) override;
    Ref<PubPowerData> AddPubPower(const Ref<Node>& parent, int64_t power) override;
    void MakeUiSize(const Ref<Widget>& widget);
    void FullShiledOpenImpl(const Value& msg);
    void FullShiledCloseImpl(bool all);
    void SetSelfFullShieldButtonPos(const Ref<Node>& item, int32_t index, const Ref<Sprite>& sprite,
                                    const Ref<Label>& label, const Ref<Node>& redPoint);
    void SetSelfFullShieldButtonMsg(const Ref<Sprite>& sprite, const Ref<Label>& label,
                                    bool isSelect, bool isOpenOther);
    void LoadChatHornItemData();
    Ref<ChatHornItemData> GetChatHornItemData();
    void FuBenMessage();  // makes the scripts' data and the friendly tips, unless they are there
    void LoadAssetBundle(const Text& name);
    void loadCompleted(const Value& loaded, const Value& name);
    void pubConfirm(const Ref<ConfirmWindowParam>& param);

    // panel_requests.cpp: panels and tips that are opened by an event.
    // For AddActivityTips, "msg" is the text, and "flag" is 1 if it comes from a player.
    void AddActivityTips(const ValueMap& tip);
    void OperateActivityTipsPanel(Ref<Node>& activityTipsPanel, const Text& msg);
    void AddActivateTips(const Value& param);
    void AddEquipTips(const Value& param);
    void AddTaskTips(const Value& notice);
    void AddChangeItemTips(const Value& param);
    void ChangeMap();
    void BuySellItem(const Value& param);
    void NumKeyBoard(const Value& options);
    void CHANGE_NAME(const Value& param);
    void OpenFULI(int32_t page);
    void OpenFailedUI();
    void processFlyShoeButton(int32_t state);
    void processBuyVIPPanel(int32_t state);
    void ShowPlayerAttribute(const Value& player);
    void OpenRevivalPanel();
    void CloseRevivalPanel();
    // Opens a function once nothing is loading. Another one that still waits is dropped.
    void OpenLastPanel(int32_t uid, const Value& param);
    Routine DelayToOpenLastPanel(int32_t uid, Value param);
    Routine WaitOpenPanel(int32_t WindownId);
    bool isLoading() const;

    // screen_state.cpp: which parts of the screen are visible.
    void showMainScreen(bool shown);  // hidden during the welcome of a new character
    void CloseNewPlayerTip();
    void CloseWelcomeSound();
    void HideShowUI();
    void OnGameCameraShow(bool shown);
    void S_C_Monster_Dead_Effect_Ntfy(const ValueMap& notice);
    void OnLoadMonsterDeadEffectDone(const Value& effect, const Value& model);
    void ClearMonsterDeadEffect();

    // idle_checks.cpp: what happens while the player does nothing, and the time of VIP.
    void UpdateCheckComplete();
    void ResetFriendlyTipsCountTime();
    void CheckIfShowDaysPanel();
    void CheckAutoSitting();
    void DoAutoSitting();
    void UpdateVIPTime();

    // replies/: the server's replies that no feature owns, found by their window and talk.
    void CommonLuaMsg(const ValueMap& reply);
    void AddServerOpenEffectDic(int32_t iconid);
    void DelayInvokeFreshSubIcon();
    void CallInvokeFreshSubIcon();
    bool CheckCopyWinIsUnlock(int32_t typeId, int32_t configId, float countTime);
    int32_t GetCopyWinUnLockID(const Ref<copy_common_configDB>& db);
    Routine StartBossTime(int32_t milliseconds);
    void HandleTipsPanelInfo(const Ref<TipsPanelSpace::TipsPanelInfo>& info);

    // notices/hero_notices.cpp
    void Process_MAP_LEAVE();
    void OnAttributeChange(const Value& change);
    void Process_GameMoneyChange(const ValueMap& change);
    void InJinKu();
    void Process_ITEM_CHANGE(const Map<Text, int32_t>& change);
    void Process_FB_COUNT_DOWN(const ValueMap& countDown);
    void OnAddRotary(const Value& param);
    void AddRotary(const Value& param);
    void OnTabTarget(int32_t type);
    int32_t SortSkill(const Ref<InterMsg::InterSlaveSkill>& left,
                      const Ref<InterMsg::InterSlaveSkill>& right);

    // notices/social_notices.cpp
    void Process_INTER_NOTIFY_MAIL(const List<ValueMap>& mails);
    void cResMailTitle(const ValueMap& mail);
    void Process_INTER_NOTIFY_NEW_EMAIL(const ValueMap& mail);
    void OnEmailChangePack(const Value& states);
    void LocalEmailInit();
    int32_t LocalEmailCount();
    static Text localEmailPath(const Text& characterName);
    void AddFriend(int64_t roleid);
    void SetOtherPlayerTradeInviteButton();
    void SendChatMsg(NewChatType mNowType, const Text& msg, int32_t pos);

    // notices/shop_notices.cpp
    void Process_NPCShop(const Value& shop);
    void Process_NOTIFY_GUILD_SHOP(const Value& shop);
    void Process_REFRESH_GUILD_SHOP();
    void OpenNpcShop(const Value& param, const Text& name, bool open);
    bool isSell(const ValueMap& ShopDic);
    bool isPortable(const ValueMap& shopDic);
    Text ChangeByStateAndNpcID(const Text& name, const ValueMap& shopDic);
    void OnVcoinShopList();

    // notices/talk_notices.cpp
    void NpcTalkWindow(const ValueMap& window);
    void Process_ALERT_NOTIFY(const ValueMap& alert);
    Routine WaitSendHDTS(Text text);
    void CheckPLAYERTalk(const ValueMap& talk);
    void OnPKConfirmResult();
    void processSevenDayWindown(int32_t windowId);
    Text GetTodayString();

    // notices/task_notices.cpp
    void InsertTask(const Ref<InterMsg::InterTask>& task);
    Text GetCrossServerTaskName(int32_t serverID);
    void SetTaskEffectClip();
    Routine DelaySetTaskEffectClip();

    // script_hooks.cpp: they do nothing until a script fills them.
    void PlayWelcomeSound();
    void InviteTeam(const Value& param);
    void OpenCZJL(const Value& param);
    void OpenCHAOZHIPanel(const Value& param);
    void OnOpenOtherPlayerPanel(const Value& param);
    void openOtherPlayerPanel(const Value& param);
    void OnShowNewFunctionSpecial(const Value& param);
    void OtherPlayerTradeInvite();
    void OtherPlayerTradeInfo(const Value& param);
    void PLAY_ZHIYIN_SOUND(const Value& param);
    void ChangeInfo(const Value& param);
    void OnNotifyHighFocus(const Value& param);
    void ProcessChinaLimit(const Value& param);

    // The nodes that hold the parts of the interface, the lowest first.
    Ref<Node> sceneUIPanel;         // names over heads
    Ref<Node> sceneTalkUIPanel;     // speech bubbles
    Ref<Node> mTargetPrefPanel;     // marks of a task's target
    Ref<Node> combatSkillTipPanel;  // damage and the names of skills
    Ref<Node> outputPanel;          // the main screen
    Ref<Node> Login;                // the login's panels
    Ref<Node> longstandingWindow;   // the parts that last, such as the common dialog
    Ref<Node> barragePanel;

    // Other nodes and templates that the scene names.
    Ref<ScreenAnchor> righttopAnchor;
    Ref<Node> hideUIBtn;  // slides the main screen out and in
    Ref<ChatMessage> _ChatMessage;
    Ref<Component> _GameCameraEffect;  // greys the world while the hero is dead
    Ref<Node> PubBgBlueprint, PubYYBgBlueprint, PubItemBlueprint;
    Ref<Node> PubPlayerShowBlueprint, PubMountShowBlueprint, PubViewMountShowBlueprint;
    Ref<Node> notEnoughTipsBlueprint, pubPowerBlueprint, activityTipBlueprint, labaChat_pref;

    // The start-up root sets these.
    Ref<Node> mNetLoadingIcon;
    Ref<LoginController> loginController;
    Ref<FriendAttributePanelData> _PlayerAttributePanel;  // the card of another player
    Ref<LessLifeWarn> _LessLifeWarn;
    Ref<GamePanelController> _GamePanelController;  // the main screen
    Ref<Panel> mMainPanel;

    // Parts of the main screen and of the world; none until they are built.
    Ref<LittleMapData> littleMap;
    Ref<Node> littleChatPanel;
    Ref<MainPanelIconNotify> mainPanelIconNotify;
    Ref<MiniTaskControllerData> _MiniTaskController;
    Ref<ToolsPlantLoader> mPlantLoad;
    Ref<AutoActTip> _AutoActTip;
    Ref<RotaryContrillers> Rotary;  // the combat pad
    Ref<DisplayGround> _DisplayGround;
    Ref<CameraEffect> GameCameraEffect;    // the picture between two maps
    Ref<LoadingPanelData> loadController;  // while the game connects again
    Ref<ChatHornItemData> mChatHornItemData;
    Ref<LuaBehaviour> luaglobaldataBehaviour;
    // These banners exist only while they have lines.
    Ref<Node> activityTipsPanelForSystem, activityTipsPanelForPlayer;
    Map<Text, Ref<UIEffectNode>> mMonsterDeadEffectDic;

    // The session.
    bool isInGame = false;  // from the character's load to the data reset
    int32_t mBgState = 0;   // the screen to be opened next; -1 once it is
    int32_t mBackState = BackStateFromGame::BACK_STATE_NONE;
    bool mFromConnect2 = false;  // whether the awaited reconnect goes straight back into the game
    bool mIsGameBack = false;    // while the login's data is cleaned
    bool needPushBullentinPanel = true;       // true until the login panel has first opened
    Map<Text, Ref<BaseManager>> allManagers;  // by class name
    Map<Text, Ref<BaseProxy>> allProxys;

    // The hero and the main screen.
    bool IsDie = false;  // the revival panel is open
    Text WhoKillMe;
    bool AddMainPanelAlpha = false;       // the main screen is fading in
    bool mIsShowSliderUI = true;          // the main screen is slid in
    bool isClickHandleCtrlMount = false;  // the player himself has asked to mount or dismount
    float mCountStandTime = 0, mCountAutoSittingTime = 0;  // seconds without a move
    int32_t friendlyTipPnaelWaittingTime = INT32_MAX, mAutoSittingTime = 0;
    int32_t worldLevel = 0;
    int32_t worldLevelExpAddPec = 0;  // in percent
    int32_t CoinNum = 0;              // gathered in the gold vault
    Text PkLeftEvent;  // the link that runs when the player confirms a question, with its seed
    int32_t PKSeed = 0;
    bool hasSendTaskEffectClip = false, CallFreshSubIconIng = false;
    RoutineHandle openpanelcor;

    // What features keep here between two openings of their panels.
    static List<Text> mLocalEmail;  // war mail: "0#text" while unread
    List<ValueMap> emailDic;
    Map<Text, Ref<CommonSpace::PlayerFacadeInfo>> mAllReqFriendInfoDic;  // by role id
    Map<int32_t, Text> ZhuanPanDic;  // pictures of the wheels' icons
    // Whether the wheels ask before they take their price.
    bool mIfShowZhuanPanTips = true, mIfShowBigZhuanPanTips = true;
    bool mIsShoeLuckTenGou = false;
    int32_t fourSysEquipSelectQuality = 3;
    Ref<Misc::s_c_directLevelup_cd> zsbjData;  // count-downs of offers
    Ref<Misc::s_c_flyUpRoad_cd> flyUpRodeData;
    int32_t mServerCrossRequestEventID = 0;
    // The activity for which the player looks for a team.
    int32_t mAutoGroupTypeID = 0, mAutoGroupChangeType = 0;
    Text mNpcMapFlyName;  // the map that the player has asked to fly to
    // The text in the chat's input, and the item or the pet that it names.
    Text mChatInputContent, mSelectItemName, mSelectSlaveName;
    int32_t mSelectItemId = 0, mSelectItemQuality = 0, mSelectItemPos = 0;
    int32_t mSelectSlaveId = 0, mSelectSlaveQuality = 0, mSelectSlaveIndex = 0;

protected:
    void onCreate() override;
    void onStart() override;
    void onFixedFrame() override;
    void onFrame() override;
    void onDestroy() override;

private:
    void listenToServer();
    void listenToInterface();
    void askToResume(const Ref<TipParam>& question);
    void resumeSession();
    void leaveFor(int32_t backState, int32_t screen, bool shouldCallLogin);
    void forgetWelcome();
    void fadeMainScreenIn();
    void countStandTime();

    // The managers and proxies that were started, by phase. They are kept here, because each phase
    // fills `allManagers` and `allProxys` with new ones.
    Map<int32_t, List<Ref<BaseManager>>> startedManagers;
    Map<int32_t, List<Ref<BaseProxy>>> startedProxys;
};
