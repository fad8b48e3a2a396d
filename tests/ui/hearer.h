#pragma once

#include "engine/names.h"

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
