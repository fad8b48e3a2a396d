#include "boot/login/login_controller.h"

void LoginController::onCreate()
{
    mRecieve = findNode("BQ_Recieve");
}

void LoginController::onEnable() {}

void LoginController::onStart() {}

void LoginController::onDisable()
{
    unlistenAll();
}
