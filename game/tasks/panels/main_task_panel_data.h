#pragma once

#include "core/model_manager.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

struct TaskData;

namespace LogicLibrary {

class MainTaskPanelLogic : public ModelBase {
public:
    bool mainTaskPanelShowEffect = false;  // a chapter has begun since the panel was last open
};

}

// The page with the present step of the main task, its rewards, and the button that leads to its
// place.
class MainTaskPanelData : public Component {
public:
    void ClickGoTo();

    Ref<Label> label_taskName_lbl, label_taskContent_lbl, label_levelTip_lbl;
    Ref<Label> label_UpSectionSchedule_lbl, label_schedule_lbl;
    Ref<Sprite> sprite_schedule_spr;
    Ref<Sprite> modelParent_tf;
    Ref<Grid> grid_ItemGrid_grid;
    bool isLevelEnough = false;
    float mainTaskEffectTime = 0;

protected:
    void onStart() override;

private:
    void InitDefault();
    void Show(const TaskData& task);
    void showProgress(const Text& chapter);
    void ShowReward(const Text& rewardItem, const Text& dynamicReward);
    void ShowModel(int32_t modelID);
};
