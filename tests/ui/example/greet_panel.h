#pragma once

#include "core/custom_behavior.h"
#include "core/model_manager.h"
#include "engine/widgets/label.h"

namespace LogicLibrary {

// Greets the world, and counts the lines that the server has passed on.
class GreetLogic : public ModelBase {
public:
    void Init() override;
    void Greet();
    void OnPassedOn();

    int32_t lines = 0;
};

}

class GreetPanelData : public CustomBehavior {
public:
    void onCreate() override;
    void Greet_Click();
    void ShowCount();

    Ref<Label> count_lbl;
};
