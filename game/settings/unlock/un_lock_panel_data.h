#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

struct UnlockParam;

// Announces a function that has just opened to the player.
class UnLockPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // an UnlockParam
    void MButtonClick();

    Ref<Node> iconNode_go;
    Ref<TextureWidget> icon_tex;
    Ref<Label> iconName_lbl, countTimetip_lbl;
    Ref<Sprite> mButton_btn;

private:
    Routine StartCountdown();
    void fly();

    Ref<UnlockParam> unlockParam;
    RoutineHandle countdownTasklet;
};
