#pragma once

#include "core/model_manager.h"

namespace Wing {
struct S_C_OpenPanel;
}

// Asks for what the wing's cultivation does, and tells on the one answer that it has for all.
class WinPanelLogic : public ModelBase {
public:
    static constexpr const char* systemName = "wing";
    static constexpr const char* WinPanel_BackInfo = "WinPanel_BackInfo";  // with the answer
    enum Request { OpenPanel = 100, ClickButton = 101, ClickHide = 102 };
    enum ClickType { None, Cultivate, BreakThrough };

    // `ClickButton` takes a click type and whether missing material is bought, `ClickHide` whether
    // the wing is hidden. What is no number sends nothing.
    void SendMsg(int32_t msgId, const Value& param1 = {}, const Value& param2 = {});
    void UpdateWinPanelInfo(const Ref<Wing::S_C_OpenPanel>& info);
    float GetWingAddValue() const;  // the share by which all attributes of the wing are higher

    int32_t curClickType = None;  // while its answer is awaited

private:
    float wingAddValue = 0;
};
