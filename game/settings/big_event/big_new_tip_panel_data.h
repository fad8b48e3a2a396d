#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

struct bigdealDB;

// Invites the player to a big event, and closes after a quarter of a minute.
class BigNewTipPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the event's id as a text
    void QuDingClick();
    void Close();

    Ref<TextureWidget> activeBg_tex;
    Ref<Label> name_lbl, about_lbl, timeDownLabel;
    Ref<Grid> itemParentGrid;

protected:
    void onStart() override;

private:
    Routine countDown();

    Ref<bigdealDB> event;
};
