#pragma once

#include "core/model_manager.h"

namespace Wing {
struct S_C_OpenPanel;
}

// Sends the requests of the wing's cultivation. The server answers all of them with the same
// message, which is passed on as an event.
class WinPanelLogic : public ModelBase {
public:
    static constexpr const char* systemName = "wing";
    // The event that brings the server's answer.
    static constexpr const char* WinPanel_BackInfo = "WinPanel_BackInfo";
    enum Request { OpenPanel = 100, ClickButton = 101, ClickHide = 102 };
    enum ClickType { None, Cultivate, BreakThrough };

    // ClickButton takes a click type, and 1 if missing material is to be bought. ClickHide takes 1
    // if the wing is to be hidden. If one of them isn't a number, nothing is sent.
    void SendMsg(int32_t msgId, const Value& param1 = {}, const Value& param2 = {});
    void UpdateWinPanelInfo(const Ref<Wing::S_C_OpenPanel>& info);
    // Returns the share that spirit refining adds to all attributes of the wing.
    float GetWingAddValue() const;

    int32_t curClickType = None;  // that of the request whose answer is awaited

private:
    float wingAddValue = 0;
};
