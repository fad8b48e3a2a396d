#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

// A page that introduces the bosses of the mirages, in the window for what several servers play
// together.
class FairylandBossPanelData : public CustomBehavior {
public:
    void EnterClick();

    Ref<ScrollView> desp_sv;
    Ref<Label> desp_lbl;
    Ref<Grid> award_grid;

protected:
    void onStart() override;
};
