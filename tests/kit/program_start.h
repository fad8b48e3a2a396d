#pragma once

#include "sandbox/server/web_service.h"
#include "tests/kit/kit_test.h"
#include "tests/kit/temporary_folder.h"

class CommTipData;

// The whole program on a device of its own, with the operator's web service on the same machine.
class ProgramStart : public KitTest {
protected:
    ProgramStart();
    ~ProgramStart() override;

    void launch();  // first kills a program that runs, of which only the files stay
    // Runs until the login opens or a dialog waits. Returns "login", or the dialog's text.
    static Text run();
    static void pressButton();  // taps the middle button of the dialog
    static Ref<CommTipData> dialog();

    void publish(const Text& path, const Text& content, bool isNeededAtStart = true);
    // Returns the paths that the resource servers were asked for since the last call.
    std::vector<Text> downloads();

    const Text package = Device::packagePath();
    TemporaryFolder device;
    sandbox::Accounts accounts;
    sandbox::WebService web;

private:
    sandbox::Accounts& useRealPackage();
    void kill();

    size_t requestsSeen_ = 0;
};
