#pragma once

#include "growth/mounts/overview/mount_and_wing_data.h"
#include "ui/panels/view_logic.h"

class UI3DModel;

namespace LogicLibrary {

// Lists all grades of the mount with what each gives, tells what the wing takes next, and leads to
// the pages where both advance.
class MountAndWingLogic : public ViewLogic<MountAndWingData> {
public:
    MountAndWingLogic() : ViewLogic("mountAndWing_Awake") {}

private:
    void bind() override;
    void show();
    void CreatMount();
    void showWing();
    void MountItem_Click(const ValueMap& tap);
    void choose(int32_t grade);
    void advanceMount();
    void feedMount();
    void advanceWing();
    void help();

    static Ref<MountData> mountOf(int32_t grade);  // none if there is no such grade

    Ref<UI3DModel> stand;
};

}
