#pragma once

#include "core/custom_behavior.h"

namespace LogicLibrary {
class MountBasePanelLogic;
}
class PubMountShowData;

// A page of the mount's window, with the mount itself at its left.
class MountPage : public BQBaseData {
protected:
    void onCreate() override;
    static Ref<LogicLibrary::MountBasePanelLogic> logic();

    Ref<PubMountShowData> mountShow;
};
