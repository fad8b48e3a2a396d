#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

// A tab with a row of buttons above its pages. A setting lists the buttons, as in
// "1075_强化#1289_附灵". The layout has the style pagedWindow, and names the pages and the function
// of each.
class PagedWindow : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the function to show
    void OnClickMenuBtn(const Ref<Sprite>& button, const Ref<Label>& label);
    void FreshRedPoint();

    List<int32_t> pageIds;
    List<Ref<Node>> pageBlueprints;
    int32_t defaultUID = 0;
    Ref<Node> prefTrans, menuBtn;
    Ref<ScrollView> menuBar;
    Ref<Grid> menuBarGrid;

    Map<int32_t, Text> gemSystem_Uid_Name_Pairs;  // the captions by function
    Map<int32_t, Ref<Node>> uid_menuBtnObj_Pairs;
    int32_t openPanelUID = 0;

protected:
    void readMenu(const Text& settingKey);  // to be called in onCreate
    void onStart() override;

private:
    void listButtons();
    void addButton(int32_t function, const Text& caption);
    void select(int32_t function);
    bool showPage(int32_t function);

    int32_t selectedUID = 0;
};
