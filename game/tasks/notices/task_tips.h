#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"

// The floating notice of Global::Alert, which disappears by itself.
class TaskTips : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the text
    void AddTaskTips(const Text& msg);
    static Text TipStringHander(Text desp);  // turns simple HTML into the game's markup
    void CloseTaskTipStart();

    Ref<Label> TaskLabel;
    Ref<Sprite> mBgSpr;
    Ref<Panel> mUIPanel;

protected:
    void onFrame() override;

private:
    void findPlace();

    float time = 0;  // seconds since the notice has faded in
};
