#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
struct TitleDate;

// A title in the list.
class TitleObjData : public Component {
public:
    void show(const Ref<TitleDate>& title, bool isChosen);
    void Click_Title();
    void SetFontLua();  // for scripts: puts a red point on an own title that can get another name

    Ref<Label> label_Font;
    Ref<Sprite> sprite_bg;
    Ref<Node> sprite_RedPoint, dress_go, chosen_go;
    Callback<Ref<TitleDate>> choose;

private:
    Ref<TitleDate> title_;
};

// A heading in the list. The titles of its kind unfold below it.
class TitleTab : public Component {
public:
    void Click_TitelBtn();

    Ref<Sprite> heading_spr;
    Ref<Node> arrow_go, redPoint_go;
    Ref<Grid> titles_grid;
    Callback<> chosen;
};
