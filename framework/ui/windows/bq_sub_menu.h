#pragma once

#include "engine/base/math.h"
#include "ui/windows/menu.h"

class BqWindow;

// The sub-tabs of a window's tab, as a line of buttons above its content.
class BqSubMenu : public Component {
public:
    void Show(const List<Text>& names, const Text& hightlight, BQWindowType type);
    // Does the same, with the buttons closer together.
    void LittleWindowShow(const List<Text>& names, const Text& hightlight);
    void SetCurMenu(const Text& menu, const Text& menuUid);  // the tab that the sub-tabs belong to
    void SubBtnClick(const Ref<Node>& btn);
    void Close();

    Ref<Node> GetBtnTransform(const Text& name) const;
    void ChangeLoc(Vec3 loc);

    Ref<Node> holder;  // holds the buttons
    Ref<Node> buttonBlueprint;
    Ref<BqWindow> bqFullShiled;

    List<Text> subNames;
    List<Ref<Node>> subBtns;
    int32_t curNameIndex = 0;
    Text curRootMenu, curRootMenuUid;

private:
    struct Line {
        Vec2 first;
        float step = 0;
        int buttonWidth = 0;
    };

    void fill(const List<Text>& names, const Text& selected, Line line);
    void addButton(const Text& name, bool selected, Line line);
};
