#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

namespace engine {
class Sprite;
class TextureWidget;
}

class ProgressUIPanel;
struct BullentinData;
struct LoginUser;

// Leads from the start button to the game: it connects, has the account verified, authenticates,
// finds the character and enters with it. It lives as long as the client, and carries the picture
// behind all screens of the login and their progress bar.
class LoginController : public Component, public Listener {
public:
    // login_connection.cpp: from CONNECTSERVER to an authenticated connection. An attempt lasts as
    // long as its network client; replies to an attempt that has ended are dropped.
    void connectServer();
    void Process_CONNECT(int32_t reason);
    void Connect();
    void LoginVerifyCompleted(bool issucceed, const Ref<LoginUser>& loginUser);
    bool CheckNeedUpdateApkOrRes();
    void checkLogin(int32_t result);
    void ShowLoginFailTips(int32_t nType, int32_t nParam, const Text& strContent);
    void connectTimeout();
    void hangUp();  // called when the server has ended the session; nothing more is sent or awaited
    void probeServer();               // opens only a socket, to learn whether the server is back
    static bool isHandOverPending();  // whether another server will take the player over
    // Whether the hero who leaves the map will come back, after a lost connection or on another
    // server.
    static bool doesHeroGoOn();

    // login_entry.cpp: from the list of characters into the game. An entry is a map of
    // "enterCharName", "enterCharUid" and, if the character may live on another server, "serverID".
    void ListCharacter();
    void Process_LIST_CHARACTER(int32_t count);
    Routine DelayAutoEnterGame(ValueMap entry);
    void userEntergame(const ValueMap& entry);
    void processEnterOK();
    void Process_ENTER_GAME(int32_t result);
    Routine InvokeEnter();
    void CheckOffLine();
    void ShowEnterGameFailTips(int32_t state, const Text& strText);
    void Back2Login();

    // login_new_player.cpp: accounts without a character, and servers that take no new ones.
    bool CheckCanCreateCharacter();
    void PlayMovie();
    void PLAY_GAME_MOVIE(const Value& movie);
    void PLAY_MOVIE_OVER(const Text& name);
    Routine PlayProgress(int32_t type);
    void LimitCreateCharacter();
    void LimitedCreateCharacterBack();
    void ShowCreateCharacterLimitedTips();
    void EnterRecommondServer();
    // awaitCreation begins to wait for the server's answer when a character is made. If none comes,
    // the player returns to the login panel.
    static void awaitCreation();
    static bool takeCreation();  // ends the wait; false if the attempt has ended before

    // login_controller.cpp: the progress bar.
    void UpdateProgress(int32_t value);
    void UpdateProgressText(const Value& text);
    void ShowProgressUI();
    void HideProgressUI();
    void HIDE_PROGRESS();
    void ResetStartCollider();

    // login_backdrop.cpp: the picture behind the login. For ShowStaticBG, true means the login's
    // picture with its effect, 0 the picture of the update, and 1 a random one of bgNames. false
    // keeps the picture and ends the effect.
    void ShowStaticBG(const Value& param);
    void LoadDone(const Value& texture, const Value& name);
    void HideStaticBG();
    void OnUpdateCheckComplete();
    void PlayLoginEffect(bool isPlay);
    void OnLoadAnimalModelDone(const Value& model);
    Routine WaitForPlayAnim(Ref<Node> obj, bool isFirst);

    // login_bulletin.cpp: the operator's announcements.
    void Open_BullentinPanel();
    Routine PostBullentin();
    void InitBullentin(const Text& text);

    Ref<Node> LoginButtonA, LoginButtonB;
    Ref<Node> mBg;  // comes to the front while the progress bar is shown
    Ref<TextureWidget> StaticBG;
    Ref<Sprite> loginEffect_go;
    Ref<ProgressUIPanel> progressUIPanel;

    Text mCharacterName;  // the character that enters the game; kept for reconnects
    int64_t mCharacterUid = 0;

    // The role ids of the characters in InterClient::mCharList, in the same order.
    static inline List<int64_t> ullRoleIDList;
    // If another server is to take the player over, his character's name and that server's id.
    static inline Text crossPlayName;
    static inline int32_t crossPlayiMasterCrossServerID = 0;
    // The kind of server that the player enters: -1 for none, 0 for an ordinary one, 1 for a cross
    // server, 2 for his own server after a cross server.
    static inline int32_t serverType = -1;
    static inline bool limitCreateCharAutoEnter = false;  // the recommended server was accepted
    static inline Ref<Node> mRecieve;  // the node with the socket and the network client
    static inline List<Text> bgNames{"bg_01", "bg_02", "bg_03", "bg_04"};

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onDisable() override;

private:
    void openConnection();
    void onAttemptBegins();
    void takeHandOver();
    void authenticate(const Text& sign, const Text& uid, int32_t time);
    void awaitReply();
    bool takeReply();
    void endConnection();
    void failWith(int32_t noNetworkTipsType);
    void backToLoginPanel();
    void stopWaiting();

    void enterAs(const ValueMap& entry);
    void enterFirstCharacter();
    void onEntered(int32_t result);
    void onMapEnter();

    void loadPicture(const Text& name);
    void fitPicture();
    void onEffectLoaded(const Text& name, const Ref<Node>& effect);
    void endEffect();

    // Each attempt puts this event into the bus's queue. Replies that come before the event belong
    // to an earlier attempt.
    static constexpr char attemptBegins[] = "LoginController_AttemptBegins";
    int32_t attemptsQueued = 0;
    bool awaitsVerdict = false;  // the web verification hasn't answered yet

    Text wantedPicture;
    bool isCheckUpdate = false;  // the resources are up to date
    bool isPlayLoginEffect = false;
    Ref<Node> loginEffect;
    List<Ref<Node>> animalList;
    List<RoutineHandle> taskletList;

    RoutineHandle bullentinCor;
    List<Ref<BullentinData>> m_BullentinDatas;
};
