#pragma once

#include "core/events/event_handler.h"
#include "engine/widgets/label.h"
#include "ui/windows/menu.h"

class BqMenuController;

// A row in a list of tabs: a name, a red point, a count. A panel may also have such rows of its
// own. It fills them with tabs that it makes itself, and hears of clicks through OtherClickHandler.
class MenuInfo : public Component, public Listener {
public:
    using ClickHandler = Callback<Ref<BqMenuItem>, Ref<Node>>;  // the tab, its row

    Ref<BqMenuItem> Item() const;
    void setItem(const Ref<BqMenuItem>& tab);  // fills the row
    Ref<BqMenuController> Controller() const;
    void setController(const Ref<BqMenuController>& owner);

    virtual void ButtonSelect();
    virtual void ButtonUnselect();
    void ShowSub();  // to be called when the row was clicked

    void OnUpdateRedPointTip(const Value& param = {});
    void RefreshCount();
    void ShowPullDown();
    void HidePullDown();

    // Turns the row into a picture in activity windows.
    void SetHDButton(const Ref<BqMenuItem>& menu);
    void LoadDone(const Ref<Texture>& tex, const Value& texParam);
    void IsShowEffect();
    void CreatEffect(const Ref<Sprite>& sprite, const Text& effectname);

    Ref<Label> nameLabel;
    Ref<Node> selectBg;
    Ref<Node> singleRedPoint;
    Ref<Node> pullDown;  // the ground behind the count
    Ref<Label> tipCount;
    Ref<Node> effect_go;

    BQWindowType type = BQWindowType::None;
    int32_t panelType = 0;
    ClickHandler OtherClickHandler;

protected:
    void onCreate() override;

private:
    void SetQuality();
    void followEvent(EventId id, bool follow);
    void showCount(int32_t count);
    void showPicture(const Text& name);

    Ref<BqMenuItem> item;
    int32_t redPointId = 0;
    Ref<BqMenuController> controller;
};

// The other styles of rows differ in how they show the selection.
class MenuItemOne : public MenuInfo {
public:
    void ButtonSelect() override;
    void ButtonUnselect() override;

    Ref<Sprite> rowSprite;
};

class MenuItemTwo : public MenuInfo {
public:
    void ButtonSelect() override;
    void ButtonUnselect() override;

    Ref<Sprite> pointSprite;
};

class MenuItemThree : public MenuInfo {
public:
    void ButtonSelect() override;
    void ButtonUnselect() override;

    Ref<Sprite> rowSprite;
};

class MenuItemFour : public MenuInfo {
public:
    void ButtonSelect() override;
    void ButtonUnselect() override;
};

class MenuItemFive : public MenuInfo {
public:
    void ButtonSelect() override;
    void ButtonUnselect() override;

    Ref<Sprite> rowSprite;
    Text SelectBgStr = "side_tab_chosen", UnSelectBgStr = "00";
    Color nameLabelColor_1, nameLabelColor_2;  // of a selected row, and of any other
};
