#pragma once

#include "core/custom_behavior.h"
#include "tests/kit/online.h"
#include "ui/panels/ui_manager.h"

// An empty interface with the common dialog, and a client that is connected but has not entered:
// for a widget or a panel by itself, without main screen and map. The test fills `hero()`.
class Screen : public Online {
protected:
    Screen();
    ~Screen() override;

    void enterGame();  // with a new character

    // A copy of a template, which no panel manager knows of.
    template<class View>
    Ref<View> show(const Text& name) const
    {
        return copyOf(name)->below<View>(true);
    }
    Ref<Node> copyOf(const Text& name) const;
    // A bare node with a widget.
    template<class T>
    Ref<T> add()
    {
        return addNode(panel)->add<T>();
    }
    static Ref<Node> addNode(const Ref<Node>& parent);

    static void load();  // all that was asked for, in hardly any time
    static int depthOf(const Ref<Node>& panel);
    void hold(int32_t position, int32_t type, int32_t count) const;  // unknown to the server
    void openPlainly(int32_t function);  // it is open, and its panel is "plainpanel"

    Ref<Node> panel;  // a bare one
};

// The view of "plainpanel", which writes down what it was opened with.
class PlainPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;

    Value openedWith;
    Ref<Label> text_lbl;
};
