#pragma once

#include "boot/login/new_login_data.h"

struct ServerItem;

namespace LogicLibrary {

// The logic of the login panel. It keeps the chosen server and starts the login.
class NewLoginLogic : public ViewLogic<NewLoginData> {
public:
    NewLoginLogic();

    void Start();
    void SetLogo();
    void LoadDone(const Value& texture);
    void SetOther();
    void LoadBtnEffect();

    // The choice of the server.
    void TryGetServerInfo();
    void Change_Server();
    void processServerchange(const Ref<ServerItem>& entry);
    void SetState(const Ref<Sprite>& sprite, int32_t flag);
    void MsgRefreshState();

    // The start, by a tap on the button or by itself.
    bool CheckNeedAutoEnterGame();
    Routine DelayEnterGame();
    void Enter_Game();
    bool CheckHasAgreementReaded();
    bool CheckNeedUpdateApkOrRes();
    void LoginVerifyCompleted(bool issucceed);
    Routine OriginEnterGame();
    void DISCONNECTPanel();

    // The small buttons at the edge.
    void ChangeAccount();
    void Help();

    // demo_login.cpp: the fields of a demo build.
    void IPInput();
    bool IsCorrectIP(const Text& text);
    void ServerInput();

    Ref<ServerItem> mServerData;
    bool isMarlSDK = false;      // the platform has chosen the server; no tap is needed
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
