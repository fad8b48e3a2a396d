#pragma once

#include "ui/panels/view_logic.h"

// What holds the combat pad: it turns into its mirror image when the joystick changes sides.
class OperationPanelData : public BQBaseData {
public:
    void Reversal(bool isToNormal);

    static Ref<OperationPanelData> Instance;

    List<Ref<Node>> needToReversal;  // turned once more, so that they read as before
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
