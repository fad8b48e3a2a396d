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
    // long as its network client; what comes for one that has ended is dropped.
    void connectServer();
    void Process_CONNECT(int32_t reason);
    void Connect();
    void LoginVerifyCompleted(bool issucceed, const Ref<LoginUser>& loginUser);
    bool CheckNeedUpdateApkOrRes();
    void checkLogin(int32_t result);
    void ShowLoginFailTips(int32_t nType, int32_t nParam, const Text& strContent);
    void connectTimeout();
    void hangUp();       // the server has ended the session: nothing more is sent or waited for
    void probeServer();  // a socket alone, to learn whether the server is back
    static bool isHandOverPending();  // another server is to take the player over
    // Whether the hero who leaves the map comes back: after a lost line, or on another server.
    static bool doesHeroGoOn();

    // login_entry.cpp: from the list of characters into the game. An entry is a map of
    // "enterCharName", "enterCharUid" and, where the character may live elsewhere, "serverID".
    void ListCharacter();
    void Process_LIST_CHARACTER();
    Routine DelayAutoEnterGame(ValueMap entry);
    void userEntergame(const ValueMap& entry);
    void processEnterOK();
    void Process_ENTER_GAME(int32_t result);
    Routine InvokeEnter();
    void CheckOffLine();
    void ShowEnterGameFailTips(int32_t state, const Text& strText);
    void Back2Login();

    // login_new_player.cpp: an account without a character, and servers that take no new ones.
    bool CheckCanCreateCharacter();
    void PlayMovie();
    void PLAY_GAME_MOVIE(const Value& movie);
    void PLAY_MOVIE_OVER(const Text& name);
    Routine PlayProgress(int32_t type);
    void LimitCreateCharacter();
    void LimitedCreateCharacterBack();
    void ShowCreateCharacterLimitedTips();
    void EnterRecommondServer();
    // While a character is being made. A silent server leads back to the login panel, as ever.
    static void awaitCreation();
    static bool takeCreation();  // false for the answer to an attempt that has ended

    // login_controller.cpp: the progress bar.
    void UpdateProgress(int32_t value);
    void UpdateProgressText(const Value& text);
    void ShowProgressUI();
    void HideProgressUI();
    void HIDE_PROGRESS();
    void ResetStartCollider();

    // login_backdrop.cpp. True shows the login's picture and effect, false only ends the effect;
    // 0 shows the picture of the update, 1 one of bgNames.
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
    Ref<Node> mBg;  // comes to the front with the progress bar
    Ref<TextureWidget> StaticBG;
    Ref<Sprite> loginEffect_go;
    Ref<ProgressUIPanel> progressUIPanel;

    Text mCharacterName;  // who enters; kept for reconnects
    int64_t mCharacterUid = 0;

    // Of the characters in the connection's mCharList, in the same order.
    static inline List<int64_t> ullRoleIDList;
    // As whom and where the player goes on when another server takes him over.
    static inline Text crossPlayName;
    static inline int32_t crossPlayiMasterCrossServerID = 0;
    // What is being entered: -1 nothing, 0 an ordinary server, 1 a cross server, 2 the own one
    // again.
    static inline int32_t serverType = -1;
    static inline bool limitCreateCharAutoEnter = false;  // the recommended server was accepted
    static inline Ref<Node> mRecieve;                     // carries socket and network client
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

    // Each attempt puts this event into the bus's queue. What comes before it is an earlier one's.
    static constexpr char attemptBegins[] = "LoginController_AttemptBegins";
    int32_t attemptsQueued = 0;
    bool awaitsVerdict = false;  // of the web verification

    Text wantedPicture;
    bool isCheckUpdate = false;  // the resources are up to date
    bool isPlayLoginEffect = false;
    Ref<Node> loginEffect;
    List<Ref<Node>> animalList;
    List<RoutineHandle> taskletList;

    RoutineHandle bullentinCor;
    List<Ref<BullentinData>> m_BullentinDatas;
};
