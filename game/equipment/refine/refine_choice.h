#pragma once

#include "ui/panels/view_logic.h"

namespace engine {
class Label;
}

// A dialog that shows an old attribute beside a new one. Scripts write both, and act on the
// player's choice.
class LianHuaPanelData : public BQBaseData {
public:
    void Replace_Click();
    void Return_Click();

    Ref<Node> mObj;
    Ref<Label> oldPro, newPro;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class LianHuaResultLogic : public ViewLogic<LianHuaPanelData> {
public:
    LianHuaResultLogic();

    void ShowTip();
    void InitFault();

    void Replace_Click();
    void Return_Click();
    void ReceiveOldData(const Value& oldKey);
    void ReceiveNewData(const Value& NewKey);
    int32_t mOldPro = 0, mNewPro = 0;
    Map<int32_t, Text> AllRepalce;

private:
    void bind() override;
};

}
