#pragma once

#include "sandbox/server/web_service.h"
#include "tests/kit/kit_test.h"
#include "tests/kit/temporary_folder.h"

class CommTipData;

// The whole program on a device of its own, and the operator's service on loopback.
class ProgramStart : public KitTest {
protected:
    ProgramStart();
    ~ProgramStart() override;

    void launch();  // a program that runs is killed first: only its files are left
    // Runs until the login opens or a dialog waits. Gives "login", or the dialog's text.
    static Text run();
    static void pressButton();  // of the dialog, with a finger
    static Ref<CommTipData> dialog();

    void publish(const Text& path, const Text& content, bool isNeededAtStart = true);
    std::vector<Text> downloads();  // the paths asked of the resource servers since the last call

    const Text package = Device::packagePath();
    TemporaryFolder device;
    sandbox::Accounts accounts;
    sandbox::WebService web;

private:
    sandbox::Accounts& useRealPackage();
    void kill();

    size_t requestsSeen_ = 0;
};
