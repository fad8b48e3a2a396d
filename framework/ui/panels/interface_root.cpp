/*
 * Finds the shared root through Global::uiMsgReceive and ends the full-screen effect that it
 * holds.
 */
#include "ui/panels/interface_root.h"

#include "core/global.h"
#include "ui/assets/ui_effect_node.h"

Ref<InterfaceRoot> InterfaceRoot::current()
{
    return Global::uiMsgReceive.as<InterfaceRoot>();
}

void InterfaceRoot::endUIEffect()
{
    // The field is emptied before DestroyNow runs, so a second call finds nothing to destroy.
    if (const auto effect = std::exchange(mUIEffectNode, nullptr))
        effect->DestroyNow();
}
