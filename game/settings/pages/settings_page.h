#pragma once

#include "ui/panels/view_logic.h"

// What the pages of the settings window share: a start and an end that their logic hears of, a
// reset, and the two ways out of the game.
class SettingsPageData : public CustomBehavior {
public:
    void OnReturnCharacter();
    void OnSwitchAccount();
    void OnReset();

    Callback<> LogicStart, LogicOnDestroy, LogicOnReturnCharacter, LogicOnSwitchAccount;
    Callback<bool> LogicOnReset;

protected:
    void onStart() override;
    void onDestroy() override;
};

// A page with ticks. A tick is a node that is shown while its option is chosen.
class TickPageData : public SettingsPageData {
public:
    void TickClick(const Ref<Node>& box);  // the box has the name of its option
    void OnCheck(const Text& name);

    Callback<Text> LogicOnCheck;
};

void toggleTick(const Ref<Node>& tick);
void returnToCharacters();
void switchAccount();
void forgetChats();  // clears the horn's lines and the private talks
