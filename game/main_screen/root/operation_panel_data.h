#pragma once

#include "ui/panels/view_logic.h"

// Holds the combat pad, and mirrors it when the joystick changes sides.
class OperationPanelData : public BQBaseData {
public:
    void Reversal(bool isToNormal);

    static Ref<OperationPanelData> Instance;

    List<Ref<Node>> needToReversal;  // mirrored a second time, so that they look as before
    Ref<Node> switchPlayer, switchMonster;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class OperationPanelLogic : public ViewLogic<OperationPanelData> {
public:
    OperationPanelLogic();
    void Reversal(const ValueMap& request);

protected:
    void bind() override;
};

}
