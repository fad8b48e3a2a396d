#pragma once

#include "core/custom_behavior.h"
#include "tests/kit/online.h"
#include "ui/panels/ui_manager.h"

// An empty interface with the common dialog, and a client that is connected but hasn't entered the
// game. This is for tests of a single widget or panel, which need no main screen and no map. The
// test itself fills `hero()`.
class Screen : public Online {
protected:
    Screen();
    ~Screen() override;

    void enterGame();  // with a new character

    // Returns the view of a new copy of a template. The panel manager doesn't know of it.
    template<class View>
    Ref<View> show(const Text& name) const
    {
        return copyOf(name)->below<View>(true);
    }
    Ref<Node> copyOf(const Text& name) const;
    // Returns a new widget on a node of its own.
    template<class T>
    Ref<T> add()
    {
        return addNode(panel)->add<T>();
    }
    static Ref<Node> addNode(const Ref<Node>& parent);

    static void load();  // loads all that was asked for, in hardly any time
    static int depthOf(const Ref<Node>& panel);
    void hold(int32_t position, int32_t type, int32_t count) const;  // the server isn't told
    void openPlainly(int32_t function);  // the function is open, and its panel is "plainpanel"

    Ref<Node> panel;  // an empty panel for the test's widgets
};

// The view of "plainpanel", which writes down what it was opened with.
class PlainPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;

    Value openedWith;
    Ref<Label> text_lbl;
};
