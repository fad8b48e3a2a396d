#pragma once

#include "core/events/event_handler.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/windows/menu.h"

class BqWindow;

// The frame of a tabbed window: its title, the player's money, the close button, the list of tabs.
class BqMenuController : public Component, public Listener {
public:
    static inline Ref<BqMenuController> Instance;  // the frame that started last

    // bq_menu_controller.cpp: the frame.
    void SetTitle(const Ref<BqMenuItem>& item);
    void SetTitle(const Text& title);
    void SetTitleSp(const Text& title);
    static void InstanceSetTitle(const Text& title);
    static bool CheckTitle(const Text& title);  // whether the title has a Latin letter or a digit
    void ShowBaiDiBG(bool show);
    void Reshape();
    void Close();  // closes the window as the player's tap does
    static void DestroyPanel(const Ref<Node>& panel);

    // coin_bar.cpp: silver, ingots and diamonds, each with a button that leads to more.
    void ShowHuoBi(const Ref<BqMenuItem>& bqMenuItem);
    void GameMoneyChange(const Value& param = {});
    void AddYinliang();
    void AddYuanbao();
    void AddXianyu();

    // tab_list.cpp: a row for each tab whose function is open.
    static constexpr const char* functionsChanged = "BqMenuController_functionsChanged";
    void Show(const Ref<Menu>& menus, const Ref<BqMenuItem>& menuSelected, BQWindowType type);
    void ShowBg(const Text& title);  // shows the frame without a list of tabs
    void initMenu(const Ref<Menu>& menu, BQWindowType type);
    void SetMenuType(int32_t panelType);
    void DestoryLeftButtons();
    void ClickHandler(const Ref<BqMenuItem>& item, const Ref<Node>& go);
    void ChangeButtonSelect(const Ref<Node>& go);
    void CloseAllPanel(const Ref<BqMenuItem>& item, const Text& panelName);
    Ref<Node> GetBtnTransform(const Text& name) const;
    void UpdateActivityMenuCount();

    Ref<BqWindow> bqFullShield;
    Ref<Sprite> titleSprite;
    Ref<Label> titleLabel;  // spells a title that the atlas has no picture of
    Ref<TextureWidget> bgTex;
    Ref<Node> baiDiBG;  // plain paper behind the content
    Ref<Node> closeBtn, closeBtnSprite;

    Ref<Node> coinBarObj;
    Ref<Label> YinliangLab, YuanbaoLab, XianyuLab;
    Ref<Label> Yuanbao4Lab, Xianyu4Lab;  // the same amounts beside the list of look 4
    Ref<Node> thirtPartyCoinGo;          // a currency that some operators have
    Ref<TextureWidget> tpcIconTex;
    Ref<Label> tpcIconNumLlb;
    bool isOpenThirtPartyCoin = false;

    // The list of tabs has five looks. Each has a node that is shown, a grid for its rows, and a
    // template of a row.
    Ref<Node> type0Obj, type1Obj, type2Obj, type3Obj, type4Obj;
    Ref<Grid> type0ItemGrid, itmes1Grid, itmes2Grid, itmes3Grid, itmes4Grid;
    Ref<Node> type0Row, type1Row, type2Row, type3Row, type4Row;
    Ref<Node> items;  // around the grid of look 0; scrolls when the list is long
    Ref<Sprite> menuBarLine, type1Line;
    List<Ref<Node>> type2Lines;

    List<Ref<Node>> leftButtonList;
    BQWindowType type = BQWindowType::None;

protected:
    void onCreate() override;
    void onStart() override;
    void onEnable() override;

private:
    struct Look {
        Ref<Node> list;
        Ref<Grid> grid;
        Ref<Node> row;
    };

    void initOtherCoin();
    void showSources(int32_t itemId);

    Look lookOf(int32_t panelType) const;
    void leaveRoomForList(float width);
    void placeRows(int32_t panelType, BQWindowType type);
    void decorateList(const Menu& menu);
    void refreshTabs();  // runs on `functionsChanged`; the player stays where he is
    void addRow(const Ref<BqMenuItem>& tab, int32_t panelType, BQWindowType type);
    void fitRows(BQWindowType type);
    void makeScrollable();
    void scrollTo(const Ref<Node>& row);
    void fitMenuBarLine();
    void clearRows();
};
