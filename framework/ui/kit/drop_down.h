#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}

// One value of a DropDown's list.
class DropDownRow : public Component {
public:
    void Click();

    Ref<Label> name_lbl;
    Callback<> chosen;
};

// Shows a choice, and drops down a list of others. In a view it is a field `Ref<DropDown> level`,
// and in its layout `level: {style: dropDown, at: [0, 40]}`.
class DropDown : public Component {
public:
    using Words = std::function<Text(int32_t value)>;

    // Sets the values of the list from the top down. `words` gives the text of a value, and
    // `chosen` hears the value that the player chooses.
    void offer(const List<int32_t>& values, const Words& words, const Callback<int32_t>& chosen);
    void show(const Text& choice);

    void OpenClick();
    void CloseClick();

    Ref<Label> value_lbl;
    Ref<Sprite> arrow_spr;
    Ref<Node> list_go;
    Ref<ScrollView> list_sv;
    Ref<Grid> list_grid;
    Ref<DropDownRow> row_pref;

private:
    void choose(int32_t value);

    List<int32_t> values_;
    Words words_;
    Callback<int32_t> chosen_;
};
