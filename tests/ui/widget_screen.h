#pragma once

#include "tests/ui/screen.h"

// The interface with a player who is in the game, and an ear on the bus.
class WidgetScreen : public Screen {
protected:
    WidgetScreen();
    ~WidgetScreen() override;

    template<class T>
    Ref<T> show(const Text& name)
    {
        return copyOf(name)->below<T>(true);
    }
    Ref<Node> copyOf(const Text& name) const;
    // A node with a widget, on a panel.
    template<class T>
    Ref<T> add()
    {
        return addNode(panel)->add<T>();
    }
    static Ref<Node> addNode(const Ref<Node>& parent);

    static void frames(int count);  // of 0.02 s
    static void load();             // all that was asked for, in hardly any time
    static void hold(int32_t position, int32_t type, int32_t count);
    ValueList hear(EventId event);  // fills with its parameters

    Ref<Node> panel;

private:
    std::vector<std::pair<EventId, EventHandler>> ears_;
};

// Writes down what widgets tell its node.
class Hearer : public Component {
public:
    void Select();
    void UnSelect();
    void Say(const Text& words);
    void itemgold_click(const Text& price);
    void Item_Click(const Ref<Component>& entry);
    void FreshSlider(const Ref<Component>& entry);

    List<Text> heard;
};
