#pragma once

#include "core/custom_behavior.h"
#include "core/global.h"
#include "ui/panels/ui_manager.h"

#include <gmock/gmock.h>

// The interface as the scene has it, with a player's finger.
class Screen : public testing::Test {
protected:
    Screen();
    ~Screen() override;

    static void tap(const Ref<Node>& widget);  // in its middle, whatever lies there
    static void pass(double seconds);
    static Text read(const Ref<Node>& button);  // its caption, without markup
    static int depthOf(const Ref<Node>& panel);

    Ref<Node> root;
};

// Writes down what it was opened with.
class PlainPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;

    Value openedWith;
    Ref<Label> text_lbl;
};
