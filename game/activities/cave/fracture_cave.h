#pragma once

#include "core/custom_behavior.h"
#include "core/model_manager.h"

namespace lxmk {
struct AwardPanel;
struct FloorTips;
}
namespace engine {
class Grid;
class Label;
}

namespace LogicLibrary {

// Tells a player in the cave on which floor he is, and at the end shows his result.
class FractureCaveLogic : public ModelBase {
public:
    void ShowFloorTips(const Ref<lxmk::FloorTips>& tips);
    void ShowAccount(const Ref<lxmk::AwardPanel>& result);
};

}

// The page of the cave (盘古之巅) in the window for matches across servers.
class FractureCaveData : public CustomBehavior {
public:
    void DoShowRule();
    void DoGotoMap();
    void RankAwardClick();

    Ref<Label> time_lbl;
    Ref<Grid> m_rewardParentGrid;

protected:
    void onStart() override;

private:
    int32_t m_needLevel = 0;
};
