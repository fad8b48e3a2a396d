#pragma once

#include "boot/sdk/login_user.h"
#include "core/events/event_handler.h"

namespace Orvel {
struct ChannelUserInfo;
}

struct RechargeGradeDB;
struct WebPayCallInfo;
struct WebPayInfo;

// The client's side of the channel through which the player came: the login and its verification by
// the operator, payments, and reports about the player's roles.
class GameSdkManager : public Component, public Listener {
public:
    using VerifyAction = Callback<bool, Ref<LoginUser>>;  // the verdict and the account

    // game_sdk_manager.cpp: the start, and what is known of channel, device and player.
    static Ref<GameSdkManager> _instance();  // made on first use
    void SDK_Initialize();
    void SetCrashReportUserId(const Text& userId);

    Text GetChannel() const;
    Text GetUserID() const;
    Text GetUserDevID() const;  // the id in reports; in a demo build it begins with the channel
    int32_t GetUserType() const;
    Text GetVersion() const;
    float getBatteryPercent() const;  // 0 to 1
    static int32_t isChild();
    static Text GetSdkInfoByKey(const Text& key);
    static Text GetGameReportUrl();

    static bool GetIsUseObb();
    static Text GetObbDecoPath();
    static Text LoadFileForPackage(const Text& filepath);
    void ObbCheckFinish(const Text& str);  // the device calls it by name

    // These describe the chosen server and the player's character. Without one they return 0 or an
    // empty text.
    static int32_t GetPlatServerID();
    static Text GetPlatServerName();
    static int64_t GetRoleID();
    static int64_t GetRolePower();
    static int32_t GetRoleLv();
    static int32_t GetRolemDiamond();
    static int32_t GetRoleJob();
    static int32_t GetRoleGender();
    Text GetRoleNameBase64(bool urlEncode, bool base64) const;
    static Text GetRoleJobStrBase64(bool urlEncode, bool base64);
    Ref<Orvel::ChannelUserInfo> GetUserInfo(bool needRoleNameWithZoneName) const;
    void PrintLog(const Text& msgHead, const Ref<Orvel::ChannelUserInfo>& userInfo) const;

    Text StringMiniB64(const Text& data) const;  // Base64, percent-encoded
    static Text UrlEncode(const Text& str);      // encodes every byte

    // These do nothing. Scripts patch them.
    void Init();
    void Enter_Game();
    void FreshVcoin();
    void SwitchAccountAction(const Value& param);

    // login.cpp
    void SDK_Login();
    void ToWaitAndTryLogin();  // logs in as soon as the update has ended
    // Has the operator verify the login. Only the action that was given last learns the verdict.
    void LoginVerify(VerifyAction loginVerifyAction = {});
    bool CheckNeedUpdate();  // true when it has shown the dialog of an update
    void SDK_Logout();
    void SwitchAccount(bool needLogout);
    void isSessionValid();
    void BackToLogin();

    // payment.cpp. A price is a number in the tables, an amount is the money that the player pays.
    std::function<bool()> isStillOffered;  // for the next payment; none if the offer always stands
    void SDK_Pay(int32_t key, const Text& product_name = {});  // key: a grade of RechargeGradeDB
    void SDK_Pay(const Text& product_id, float amount, int32_t RechargeType,
                 const Text& product_name);
    float GetRealAmount(int32_t price) const;
    Text GetAmountShow(int32_t price) const;  // "¥6.50"

    // reports.cpp
    void ReportEnterZone(bool is_succ);
    void ReportCreateRole(const Text& charName, int64_t roleID);
    void ReportLevelUp();
    void ReportLoginRole();
    void ReportLogoutRole();
    void ReportRebateEvent(int64_t roleID);
    void CommonUToS(const Text& key, const Text& value);  // tells the channel
    void CommonSToU(const Text& key, const Text& value);  // hears the channel
    void ExtrasCallback(const Text& extras);

    // gift_code.cpp
    void GetGiftBag(const Text& giftBagKey);  // a floating notice tells the result

    static inline Ref<GameSdkManager> instance;
    static inline Text mIsChild = "100";

    bool isCallInitialize = false;
    bool isFirstLogin = true;
    bool mLoginSucceed = false;  // the player has logged in at the channel
    Text loginSucceedData;       // what the channel gave for the verification; never logged
    bool LoginVerifySucceed = false;
    bool LoginVerifyNeedUpdateApk = false;
    bool LoginVerifyNeedUpdateGameRes = false;
    bool LoginVerifying = false;
    bool SDK_Logining = false;  // a script sets it to hold further logins back
    VerifyAction LoginVerifyAction;
    Ref<LoginUser> login_user = make<LoginUser>();
    Text CrashReportAppID;  // empty while crash reports are off

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    // game_sdk_manager.cpp
    void AddSdkEvent();
    void RemoveSdkEvent();
    void InitializedCallback(bool state);
    void InitCrashReport();
    static Text withoutServerTag(const Text& name);  // "(12)Hero" is Hero of server 12

    // login.cpp
    Routine WaitAndTryLogin();
    bool isLogining() const;
    void LoginCallback(const Text& str);
    void OnLogin(const Text& data);
    void http_login_call_back(const Value& retValue, const Value& param);
    void OnVerifyLogin(const Text& url, bool is_succ, const Text& data);
    void acceptLogin(const Value& account);
    void refuseLogin(const Text& reason);
    void ParseLoginUser(const Value& json);
    void ReqRoleIds(const Value& json);
    void http_server_record_call_back(const Value& retValue);
    void SendLoginMsgToGame(bool state);
    void ShowBackLoginTip();
    void LogoutCallback();
    void OnLogout();
    void ExitCallback();
    void OnExit();

    // payment.cpp
    using IsOffered = std::function<bool()>;
    void offerOtherCurrency(int32_t key, int32_t price, const Text& name,
                            const IsOffered& isOffered);
    void offerCashPoints(const Ref<RechargeGradeDB>& grade, const Text& name,
                         const IsOffered& isOffered);
    void payGrade(const Ref<RechargeGradeDB>& grade, const Text& name);
    void askWebPay(const Ref<WebPayCallInfo>& purchase);
    Text GetProductId(float amount, const Text& product_id) const;
    double GetAmount(float amount) const;
    Text SetProductDesc(const Text& product_id, float amount, const Text& product_name) const;
    Text MakeOrderID(const Ref<Orvel::ChannelUserInfo>& user_info, float amount) const;
    Text GetPayData(float amount, const Text& order_id,
                    const Ref<Orvel::ChannelUserInfo>& user_info) const;
    Text GetPayUrl(const Text& data) const;
    void Web_Pay_Callback(const Value& retValue, const Value& param);
    Ref<WebPayInfo> ParseWebPayInfo(const Value& json) const;

    // reports.cpp
    Ref<Orvel::ChannelUserInfo> loggedUserInfo(const Text& msgHead) const;
    void CommonCallBack(const Text& key, const Text& value);
    Routine CheckUrlValid(Text url);

    // gift_code.cpp
    void GiftBagCallback(const Value& retValue);

    RoutineHandle waitAndTryLoginCor;
    Ref<WebPayCallInfo> lastWebPay;
};
