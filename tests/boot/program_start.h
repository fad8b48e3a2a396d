#pragma once

#include "engine/base/callback.h"
#include "engine/base/log.h"
#include "engine/names.h"
#include "sandbox/server/web_service.h"
#include "tests/engine/temporary_folder.h"

#include <gmock/gmock.h>

class CommTipData;

// The whole program on a device of its own, and the operator's service on loopback.
class ProgramStart : public testing::Test {
protected:
    ProgramStart();
    ~ProgramStart() override;

    void launch();  // a program that runs is killed first: only its files are left
    static bool runUntil(const std::function<bool()>& condition);  // false if it never holds
    // Runs until the login opens or a dialog waits. Gives "login", or the dialog's text.
    static Text run();
    static void pressButton();  // of the dialog, with a finger
    static Ref<CommTipData> dialog();

    void publish(const Text& path, const Text& content, bool isNeededAtStart = true);
    std::vector<Text> downloads();  // the paths asked of the resource servers since the last call
    std::vector<Text> errors();     // in the log since the last call

    const Text package = Device::packagePath();
    TemporaryFolder device;
    sandbox::Accounts accounts;
    sandbox::WebService web;

private:
    const sandbox::Accounts& useRealPackage();
    void kill();

    size_t requestsSeen_ = 0;
    std::vector<Text> errors_;
    Callback<Text, Text, LogType> collectErrors_;
};
