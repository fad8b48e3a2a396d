#pragma once

#include "engine/names.h"

// The lower right corner of the main screen: the function buttons, in turn with the combat pad.
class DownControllerData : public Component {
public:
    void ShowButtons(bool isShow);
    void SwitchButtons();
    void OnPet();
    void OnDuanZao();  // the forge
    void OnFriend();

    static inline Ref<DownControllerData> Instance;

    Ref<Node> buttons;
    List<Ref<Node>> buttonList;

protected:
    void onCreate() override;
};
