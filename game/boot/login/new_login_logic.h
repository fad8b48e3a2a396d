#pragma once

#include "boot/login/new_login_data.h"

struct ServerItem;

namespace LogicLibrary {

// Keeps the chosen server, and starts the login when all is ready for it.
class NewLoginLogic : public ViewLogic<NewLoginData> {
public:
    NewLoginLogic();

    void Start();
    void SetLogo();
    void LoadDone(const Value& texture);
    void SetOther();
    void LoadBtnEffect();

    // The server.
    void TryGetServerInfo();
    void Change_Server();
    void processServerchange(const Ref<ServerItem>& entry);
    void SetState(const Ref<Sprite>& sprite, int32_t flag);
    void MsgRefreshState();

    // The start.
    bool CheckNeedAutoEnterGame();
    Routine DelayEnterGame();
    void Enter_Game();
    bool CheckHasAgreementReaded();
    bool CheckNeedUpdateApkOrRes();
    void LoginVerifyCompleted(bool issucceed);
    Routine OriginEnterGame();
    void DISCONNECTPanel();

    // The small buttons.
    void ChangeAccount();
    void Help();

    // demo_login.cpp.
    void IPInput();
    bool IsCorrectIP(const Text& text);
    void ServerInput();

    Ref<ServerItem> mServerData;
    bool isMarlSDK = false;      // that platform has chosen already: he enters without a tap
    bool isCrossServer = false;  // the server is reached by its cross address

private:
    void bind() override;
    void CheckIfMarlSDK();
    void OnDestroy();
    void showDemoInputs();
    void publishServer();
    void showPanel();
    void offerVerification();
    bool takeLoginName();
    void setStarting(bool starting);
};

}
