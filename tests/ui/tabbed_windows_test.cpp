/*
 * Drives the tabbed windows from their menu files to the taps of a player. Helpers write a menu as
 * JSON, register its tabs, open it through the panel manager, and find the window's frame, page
 * and rows again through the window manager. The tests then follow the stack of windows,
 * selection, scrolling, red points, money, help and the rules by which functions open. Menus are
 * cached by name and the tables are static, so the fixture empties them and file() drops the
 * cached menu before it reads a new one. Looking at errors() or sent() also empties them.
 */
#include "core/time/new_day.h"
#include "engine/assets/loaded.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/templates/template.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "social/mail/email_controller_data.h"
#include "tables/HelpDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/screen.h"
#include "tests/ui/window_parts.h"
#include "ui/help/pub_help.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/windows/bq_menu_content.h"
#include "ui/windows/bq_menu_controller.h"
#include "ui/windows/bq_scroll_view.h"
#include "ui/windows/bq_sub_menu.h"
#include "ui/windows/bq_window_mgr.h"
#include "ui/windows/menu_info.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct TabbedWindows : Screen {
    // The manager is part of the interface, which the base class has added by the time this member
    // is initialized.
    const Ref<BqWindowMgr> windows = BqWindowMgr::Instance;

    TabbedWindows()
    {
        Loaded::add(0, "tabpage", buildTemplate("tabpage", {}));
        silenceServer();
        hero().mLevel = 50;
        // These are static and would otherwise carry rows, menus and opened functions from one
        // test into the next.
        empty(ClientState::mItemDesp2, JsonDB::client_redPoint_configDBDict,
              JsonDB::system_openDBDict, DisplayGround::bqwindowPanelJsonDic,
              BqWindow::cacheMenuDic, SystemOpenUtil::bqWindowPanelNameDic);
    }

    // Returns a tab for a menu file, and opens the tab's function.
    Text tab(int32_t uid, const Text& more = {})
    {
        client->serverSystemOpenDic.set(uid, 1);
        // The extra keys come last, so a "Path" or "Name" among them repeats a key already
        // written, and the reader takes the later one. Tests use this to give a tab a lost bundle
        // or another name.
        return fmt::format(R"({{"UID": {0}, "Name": "tab {0}", "Path": "tabpage.assetbundle"{1}}})",
                           uid, more.empty() ? "" : ", " + more);
    }
    Lines tabs(int32_t first, int count)
    {
        Lines all;
        for (int i = 0; i < count; ++i)
            all.push_back(tab(first + i));
        return all;
    }
    static Ref<Menu> file(const Text& name, const Text& json)
    {
        DisplayGround::bqwindowPanelJsonDic.set(name, json);
        // ReadJson reads a name once and then returns the cached menu, so new text under an old
        // name would go unseen. The functions are registered after that, which lets SystemOpenUtil
        // find the file for a tab's id.
        BqWindow::cacheMenuDic.remove(name);
        SystemOpenUtil::SetBqWindowPanelNameDic(name, BqWindow::ReadJson(name));
        return BqWindow::ReadJson(name);
    }
    static Ref<Menu> menu(const Text& name, const Lines& tabs, int look = 0)
    {
        // The look ends up as panelType, and the title is the file name, by which the stack tells
        // windows apart.
        return file(
            name,
            fmt::format(
                R"({{"title": "{}", "titleDisplayName": "Window {}", "nolist": false, "panelType": {}, "menus": [{}]}})",
                name, name, look, fmt::join(tabs, ",")));
    }

    static void open(const Text& file, const Text& uid = {}, const Value& param = {})
    {
        // Without an id, the window opens at the first tab whose function is open. The step
        // afterwards lets the window settle before a test looks at it.
        UIManager::Open("bqmenu", make<FullShieldWindowMsg>(file, "", uid, param));
        App::step(0.02);
    }
    Ref<BqMenuController> frame() const { return windows->curWindow->bqMenuBg; }
    // Empty if the content is another panel or has not come; the window itself must be open, since
    // curWindow is not checked.
    Ref<TabPageData> page() const { return windows->curWindow->node()->below<TabPageData>(); }
    Ref<MenuInfo> row(int32_t uid) const
    {
        // Finds the row by the words "tab 11" and the like. Tabs that were given another name have
        // to be taken from leftButtonList instead.
        return windows->GetBtnTranform(fmt::format("tab {}", uid))->component<MenuInfo>();
    }
    void choose(int32_t uid) const { tap(row(uid)->nameLabel->node()); }
    Lines stack() const
    {
        // Lists the windows from the lowest to the topmost by the id of their chosen tab, for
        // example "12 hidden" and then "21".
        Lines shown;
        for (const Ref<Node>& window : windows->node()->children())
            shown.push_back(window->component<BqWindow>()->curMainMenuUid +
                            (window->active() ? "" : " hidden"));
        return shown;
    }
    static void drag(const Ref<Node>& from, Vec2 way)
    {
        // The finger starts where the node's own camera shows it, and the way is in screen units:
        // {0, 300} moves to 150, then to 300, and is let go there. Each phase gets a frame of its
        // own, so that none is lost.
        const Vec3 start = Camera::forLayer(from->layer())->worldToScreen(from->position());
        const std::pair<Phase, float> moves[] = {
            {Phase::Began, 0}, {Phase::Moved, 0.5f}, {Phase::Moved, 1}, {Phase::Ended, 1}};
        for (const auto& [phase, share] : moves) {
            Input::feed(Touch{0, phase, Vec2{start.x, start.y} + way * share});
            App::step(0.02);
        }
    }
};

TEST_F(TabbedWindows, MenuFilesGiveTabsWithTheTitlesOfTheirFile)
{
    // Numbers and texts may stand for each other: title 7 reads as "7" and TipCount "3" as 3,
    // while "x" counts as 0. With two tabs of the same id, Get finds the first. A tab takes the
    // titles of the file unless it has its own, and a sub-tab gets none.
    const Ref<Menu> read =
        file("bag", R"({"title": 7, "titleDisplayName": "Bag", "nolist": true, "menus": [
        {"UID": 1051, "Name": "first", "TipCount": "3", "SubMenus": [{"Name": "a", "Path": "a.assetbundle"}]},
        {"UID": "1051", "Name": "second", "TipCount": "x", "title": "own", "ShowBG": null},
        {"Name": "without an id", "unknown": []}]})");
    const Ref<BqMenuItem> first = read->Get("1051"), second = read->menus[1];
    EXPECT_EQ(first->Name, "first");
    EXPECT_EQ(first->TipCount, 3);
    EXPECT_EQ(second->TipCount, 0);
    EXPECT_THAT(
        (Lines{first->title, second->title, second->titleDisplayName, first->SubMenus[0]->title}),
        ElementsAre("7", "own", "Bag", ""));
    EXPECT_EQ(first->GetSubPath("a"), "a.assetbundle");
    EXPECT_FALSE(second->HasSub());
    EXPECT_FALSE(read->Contain(""));

    DisplayGround::bqwindowPanelJsonDic.set("bag", "{}");
    EXPECT_EQ(BqWindow::ReadJson("bag"), read) << "it is read once";
}

TEST_F(TabbedWindows, ADamagedMenuFileIsOneErrorAndLeavesTheOpenWindowAlone)
{
    menu("good", {tab(11)});
    open("good");
    // Among the cases are text that is no JSON, a wrong type at some depth, no nolist, and no
    // tabs. Whichever it is, there is one error, and the window with tab 11 stays as it was.
    for (const char* json : {
             "",
             "[1]",
             R"({"nolist": false, "menus": [{"UID": 11})",
             R"({"menus": [{"UID": 11}]})",
             R"({"nolist": "false", "menus": [{"UID": 11}]})",
             R"({"nolist": false, "panelType": 1.5, "menus": [{"UID": 11}]})",
             R"({"nolist": false, "menus": [{"UID": 11, "SubMenus": [{"ShowBG": 1}]}]})",
             R"({"nolist": false, "menus": {"UID": 11}})",
             R"({"nolist": false, "menus": []})",
         }) {
        SCOPED_TRACE(json);
        file("bad", json);
        open("bad");
        EXPECT_THAT(errors(), ElementsAre(HasSubstr("找不到界面数据--->bad")));
        EXPECT_THAT(stack(), ElementsAre("11"));
    }
    open("../unknown");
    EXPECT_EQ(errors().size(), 1u);
}

TEST_F(TabbedWindows, ADamagedTabIsOneErrorAndTheWindowOpensAllTheSame)
{
    KitTest::row(JsonDB::system_openDBDict, 13)._effect_t_uiid = "glow|2";
    // Three kinds of damage: a number where a tab should be, a bundle that does not exist, and,
    // from the row above, an effect that can't be read. The number is reported when the window
    // opens, the other two once their tab is chosen.
    menu("bag", {"5", tab(11), tab(12, R"("Path": "lost.assetbundle")"), tab(13)});
    open("bag");
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("5 in the place of a tab")));
    EXPECT_THAT(stack(), ElementsAre("11"));

    choose(13);
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("function 13")));
    EXPECT_TRUE(page());

    UIManager::Open("plainpanel");
    open("bag", "12");
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("lost.assetbundle")));
    // The window has to rise over a panel that was opened in between, even though its content
    // could not be loaded.
    EXPECT_GT(depthOf(windows->curWindow->node()), depthOf(Global::uiMsgReceive->Windows));
    tap(windows->GetCloseTransform());
    EXPECT_THAT(stack(), IsEmpty());
}

TEST_F(TabbedWindows, PlayerGoesThroughTabsAndSubTabsAndClosesTheWindow)
{
    const Text subs = R"("SubMenus": [{"Name": "a", "Path": "tabpage.assetbundle"},
                                      {"Name": "b", "Path": "plainpanel.assetbundle"}])";
    menu("bag", {tab(10), tab(11), tab(12, subs), tab(1008699), tab(1008700), tab(1089)});
    // Must come after menu(), because tab() has just opened function 10.
    client->serverSystemOpenDic.set(10, 0);
    open("bag", "11", 42);
    EXPECT_EQ(page()->openedWith, Value(42));
    EXPECT_EQ(page()->request->menuUid, "11");
    EXPECT_EQ(page()->PanelInstanceId, windows->curWindow->node()->instanceId());
    EXPECT_EQ(frame()->leftButtonList[0]->name(), "11") << "a closed function has no row";

    // Listening starts after the window has opened, so a tap on the chosen tab gives the click
    // alone and no sound of opening.
    const ValueList sounds = hear(LocalMsgType::PLAY_SOUND);
    choose(11);
    EXPECT_THAT(texts(sounds), testing::ElementsAre("clickbutton")) << "it is shown already";
    choose(12);
    EXPECT_TRUE(windows->isOpen("12", "a"));
    EXPECT_TRUE(row(12)->selectBg->active());
    EXPECT_FALSE(row(11)->selectBg->active());
    EXPECT_THAT(texts(sounds), testing::IsSupersetOf({"clickbutton", "openui", "closeui"}));

    // Tapping the sub-tab that is already shown must keep the window; the reference would turn
    // false if it had been rebuilt.
    const Ref<BqWindow> before = windows->curWindow;
    tap(windows->GetSubBtnTransform("a")->find("back"));
    EXPECT_TRUE(before);
    tap(windows->GetSubBtnTransform("b")->find("back"));
    EXPECT_TRUE(windows->isOpen("12", "b"));
    EXPECT_EQ(windows->curWindow->bqContent->curContent->name(), "plainpanel(Clone)");
    EXPECT_EQ(windows->GetSubBtnTransform("b")->localPosition().x, 62);

    // Tab 1008699 opens its page with its own id as text, and 1008700 with nothing. The 42
    // belonged to the first opening and does not come back.
    choose(1008699);
    EXPECT_EQ(page()->openedWith, Value("1008699"));
    EXPECT_FALSE(windows->GetSubBtnTransform("a"));
    choose(1008700);
    EXPECT_FALSE(page()->openedWith);
    EXPECT_EQ(frame()->titleLabel->text(), "Window bag");
    EXPECT_THAT(sent(), IsEmpty());
    choose(1089);
    EXPECT_THAT(sent(), ElementsAre("slave 115 "));
    EXPECT_THAT(stack(), ElementsAre("1089"));

    const ValueList closings = hear(LocalMsgType::BQMENU_CLOSE);
    // Values in this cache last as long as the window does, so closing it must leave no "stones"
    // behind.
    BqWindowCacheMgr::GetInstance().SetCache("stones", 1);
    tap(windows->GetCloseTransform());
    App::step(0.02);
    EXPECT_THAT(stack(), IsEmpty());
    EXPECT_EQ(closings.size(), 1);
    EXPECT_FALSE(BqWindowCacheMgr::GetInstance().GetCache("stones"));
}

TEST_F(TabbedWindows, StackHasOneWindowOfEachTitleAndShowsTheLast)
{
    menu("everyday", {tab(11), tab(12)});
    menu("shop", {tab(21)});
    BqWindowCacheMgr& cache = BqWindowCacheMgr::GetInstance();
    open("everyday");
    const int firstDepth = depthOf(windows->curWindow->node());
    cache.SetCache("stones", 1);
    open("everyday", "12");
    // No tab has the id 99. The window stays at 12, and since the title is the same, the stack
    // does not grow and the cache is kept.
    open("everyday", "99");
    EXPECT_THAT(stack(), ElementsAre("12"));
    EXPECT_TRUE(cache.GetCache("stones"));

    const Ref<TabPageData> below = page();
    int questions = 0;
    // The count stands at 2 once the window above has closed: coming back into view makes the page
    // ask again.
    requestEachDay(below, [&] { ++questions; });
    open("shop");
    EXPECT_THAT(stack(), ElementsAre("12 hidden", "21"));
    EXPECT_FALSE(cache.GetCache("stones"));
    UIManager::Close("bqmenu");
    EXPECT_THAT(stack(), ElementsAre("12"));
    EXPECT_EQ(below->returns, 1);
    EXPECT_EQ(questions, 2) << "what it shows may be old";
    EXPECT_THAT(sent(), ElementsAre("activitywindow 100 200", "activitywindow 100 300"));

    open("shop");
    // The window of this title lay hidden below. It is not doubled but comes to the top, at its
    // first tab instead of 12.
    open("everyday");
    EXPECT_THAT(stack(), ElementsAre("21 hidden", "11"));
    UIManager::CloseAll();
    open("shop");
    EXPECT_EQ(depthOf(windows->curWindow->node()), firstDepth) << "no layer stays taken";

    // The shop is open at this point. With opening switched off, asking for it again leaves no
    // window at all.
    windows->SetOpenAbility(false);
    open("shop");
    EXPECT_THAT(stack(), IsEmpty());
}

TEST_F(TabbedWindows, ATabWithoutAWindowOfItsOwnTakesOverTheCurrentOne)
{
    menu("bag", {tab(11)});
    // A tab of this style has no window of its own. Opened alone it shows nothing; over an open
    // window it replaces the content, so one child is left and closing ends both.
    menu("inset", {tab(21, R"("Style": "plain")")});
    open("inset");
    EXPECT_THAT(stack(), IsEmpty());
    open("bag");
    open("inset");
    EXPECT_THAT(stack(), ElementsAre("21"));
    EXPECT_EQ(windows->curWindow->bqContent->node()->childCount(), 1);
    UIManager::Close("bqmenu");
    EXPECT_FALSE(windows->curWindow);
    EXPECT_TRUE(windows->BqWindowLists.empty());
}

TEST_F(TabbedWindows, WithoutAListOnlyTheContentShowsAndHiddenSettingsStayOut)
{
    // The empty file name in the next call leads to this menu. Its tabs are not registered as
    // functions, so looking up the panel for 12 gives an empty name.
    file("menu_nolist", R"({"nolist": true, "menus": [)" + tab(11) + "," + tab(12) + "]}");
    open("", "12");
    EXPECT_TRUE(page());
    EXPECT_TRUE(frame()->leftButtonList.empty());
    EXPECT_EQ(SystemOpenUtil::GetBqWindowPanelName(12), "");

    // A tab whose DisplayName is this text gets no row in the settings menu, so two of the three
    // tabs are left.
    const Text hidden = fmt::format(R"("DisplayName": "{}")", Global::GetTip("A_W_M_11255"));
    menu("menu_3dmmo_setting", {tab(21), tab(22, hidden), tab(23)});
    open("menu_3dmmo_setting");
    EXPECT_EQ(frame()->leftButtonList.size(), 2);
    EXPECT_FALSE(windows->GetBtnTranform("tab 22"));
}

TEST_F(TabbedWindows, AContentThatComesLateStandsBeforeItsFrameUnlessThePlayerHasGoneOn)
{
    menu("bag", {tab(11)});
    // With the loader replaced, no content arrives by itself, and the test can hand it over
    // through LoadDone at a time of its choosing.
    replace("UIManager", "loadTemplate");
    open("bag");
    const Ref<BqMenuContent> area = windows->curWindow->bqContent;
    const int depth = depthOf(windows->curWindow->node());
    // This panel is not the one that the chosen tab waits for, as if the player had moved on
    // meanwhile, so it is dropped.
    area->LoadDone(builtin<Node>("plainpanel"), {});
    EXPECT_FALSE(area->curContent);
    area->LoadDone(builtin<Node>("tabpage"), {});
    EXPECT_EQ(depthOf(windows->curWindow->node()), depth);
    EXPECT_GT(depthOf(area->curContent), depth);
}

TEST_F(TabbedWindows, EachLookOfTheListCanBeClickedAndShowsWhatIsSelected)
{
    // Joins the sprite names of a row into one text, so that two states can be compared without
    // knowing the pictures of a look.
    const auto looksOf = [](const Ref<MenuInfo>& row) {
        Text sprites;
        for (const Ref<Sprite>& sprite : row->node()->allBelow<Sprite>())
            sprites += sprite->spriteName() + " ";
        return sprites;
    };
    for (int look = 0; look <= 4; ++look) {
        SCOPED_TRACE(look);
        menu("bag", tabs(11, 3), look);
        open("bag");
        const Text selected = looksOf(row(11)), plain = looksOf(row(13));
        EXPECT_NE(selected, plain);
        choose(13);
        EXPECT_TRUE(windows->isOpen("13"));
        EXPECT_EQ(looksOf(row(13)), selected);
        // Moves only the mark to another row; row 13 must then look as it did before it was
        // chosen.
        frame()->ChangeButtonSelect(row(11)->node());
        EXPECT_EQ(looksOf(row(13)), plain);
    }
}

TEST_F(TabbedWindows, ALongListScrollsAndKeepsTheChosenTabInView)
{
    // Nine tabs fit without a scroll view, and the last one can still be tapped. Thirty tabs need
    // one.
    menu("bag", tabs(11, 9));
    open("bag");
    EXPECT_FALSE(frame()->items->component<ScrollView>());
    choose(19);
    EXPECT_TRUE(windows->isOpen("19"));

    menu("bag", tabs(11, 30));
    open("bag");
    const float before = row(20)->node()->position().y;
    drag(row(16)->nameLabel->node(), {0, 300});
    EXPECT_GT(row(20)->node()->position().y, before);
    EXPECT_TRUE(windows->isOpen("11")) << "a drag is no click";

    // Opening at a tab far down must scroll the list to it, or the tap on its neighbour 34 would
    // land outside the view.
    open("bag", "35");
    choose(34);
    EXPECT_TRUE(windows->isOpen("34"));
}

TEST_F(TabbedWindows, ALongListEndsWithItsLastTab)
{
    const auto placeOf = [this](int32_t uid) { return row(uid)->node()->position().y; };
    menu("bag", tabs(11, 30));
    open("bag");
    // At the top of the list, row 18 is the lowest in view. Scrolled to the end, tab 40, the last
    // of the thirty, must stand in the same place, give or take half a row.
    const float lowestInView = placeOf(18), rowHeight = placeOf(17) - lowestInView;
    frame()->items->component<ScrollView>()->setOffset({0, 1});
    EXPECT_NEAR(placeOf(40), lowestInView, rowHeight / 2);
}

TEST_F(TabbedWindows, ActivitiesHavePicturesForTabsAndScrollSooner)
{
    // Records the requests for pictures without loading them. Six tabs make five requests and one
    // error, for the tab that has no picture.
    const Ref<Calls> pictures = replace("UITextureManager", "LoadTexture");
    Lines named;
    for (const char* key :
         {"A_W_M_11234", "p_10154", "p_10155", "S_O_U_11179", "p_10158", "S_O_U_11162"})
        named.push_back(
            tab(11 + int(named.size()), fmt::format(R"("Name": "{}")", Global::GetTip(key))));
    menu("menu_activity", named);
    open("menu_activity");
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("邮件 按钮没图")));
    EXPECT_EQ(pictures->made.size(), 5u);
    EXPECT_TRUE(frame()->items->component<ScrollView>());

    empty(EmailControllerData::mEmail);
    // Two mails give the count "2" on the last row. The rows are taken by index here, since their
    // names come from the texts.
    EmailControllerData::mEmail = {{1, 1}, {2, 1}};
    windows->UpdateActivitCount();
    const auto mail = frame()->leftButtonList[5]->component<MenuInfo>();
    EXPECT_EQ(mail->tipCount->text(), "2");
    EXPECT_TRUE(mail->tipCount->node()->activeInTree());
    EXPECT_FALSE(frame()->leftButtonList[0]->component<MenuInfo>()->pullDown->active());
}

TEST_F(TabbedWindows, PicturesOfActivitiesLoadAndCanBeClickedToTheirEdgeInEachLook)
{
    Lines named;
    for (const char* key : {"A_W_M_11234", "p_10154", "p_10155", "S_O_U_11179", "p_10158"})
        named.push_back(tab(11 + int(named.size()),
                            fmt::format(R"("Name": "{}", "ShowBG": true)", Global::GetTip(key))));
    for (const int look : {0, 0, 1, 2, 3, 4}) {  // after the first round, the pictures come at once
        SCOPED_TRACE(look);
        menu("menu_activity", named, look);
        open("menu_activity");
        ASSERT_EQ(frame()->leftButtonList.size(), 5);
        const float paper = frame()->baiDiBG->component<Widget>()->worldCorners()[0].x;
        // Starts at the largest float so that the first picture passes. After that, the top edge
        // of a picture must lie below the bottom edge of the one before it.
        float above = std::numeric_limits<float>::max();
        for (const Ref<Node>& row : frame()->leftButtonList) {
            const auto picture = row->below<TextureWidget>();
            // Pictures load over several frames; the limit turns one that never comes into a
            // failed test instead of an endless loop.
            for (int frame = 0; frame < 5000 && !picture->mainTexture(); ++frame)
                App::step(0.02);
            ASSERT_TRUE(picture->mainTexture());
            const auto corners = picture->worldCorners();
            EXPECT_LT(corners[2].x, paper);
            EXPECT_LT(corners[2].y, std::exchange(above, corners[0].y));
        }
        const Ref<Node> picture = frame()->leftButtonList[3]->below<TextureWidget>()->node();
        // A tap goes to the middle of a node, so a small widget near the picture's corner is
        // needed to tap its edge. Index 3 is tab 14.
        const Ref<Node> corner = Node::create("corner", picture);
        corner->setLayer(picture->layer());
        corner->add<Widget>();
        corner->setLocalPosition({-110, -48});
        tap(corner);
        EXPECT_TRUE(windows->isOpen("14"));
    }
}

TEST_F(TabbedWindows, AShortIdIsNoEmoticonInTheTitle)
{
    menu("events", {tab(997)});
    open("events");
    EXPECT_EQ(frame()->titleLabel->text(), "Window events");
}

TEST_F(TabbedWindows, APanelHearsTheClicksOnRowsOfItsOwn)
{
    UIManager::Open("bqmenurow5");
    const auto own = root->below<MenuInfo>();
    const auto item = make<BqMenuItem>();
    item->Name = "wings";
    item->UID = "1109";
    // The row has the id 1109 but lights up for red point 1011, so the two numbers need not be the
    // same.
    client->mRedPointDic.set(1011, 1);
    own->setItem(item);
    EXPECT_TRUE(own->singleRedPoint->active());

    Lines chosen;
    // With this handler set, the click goes to the panel that owns the row, and the handler itself
    // has to mark the row as selected.
    own->OtherClickHandler = [&](const Ref<BqMenuItem>& tab, const Ref<Node>& row) {
        chosen.push_back(tab->Name);
        row->component<MenuInfo>()->ButtonSelect();
    };
    App::step(0.02);
    tap(own->nameLabel->node());
    EXPECT_THAT(chosen, ElementsAre("wings"));
    EXPECT_TRUE(own->selectBg->active());
}

TEST_F(TabbedWindows, RowsAskForTheirRedPointsWhicheverChanges)
{
    // Red point 1048 depends on 500, which depends on 501. Row 1075 must light up from 501 through
    // both steps.
    RedPointTipsData::mainDic.set(1048, {500});
    RedPointTipsData::subDic.set(500, {501});
    menu("forge", {tab(11), tab(1075), tab(12)});
    open("forge");
    client->mRedPointDic = {{501, 1}, {12, 1}};
    // The message names only 501, yet row 12 has to look up its own state as well.
    MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, 501, true);
    EXPECT_TRUE(row(1075)->singleRedPoint->active()) << "it has the red point 1048";
    EXPECT_TRUE(row(12)->singleRedPoint->active()) << "a script may let it depend on 501";
    EXPECT_FALSE(row(11)->singleRedPoint->active());
}

TEST_F(TabbedWindows, FunctionsOpenAtTheirTabOrTellWhyNot)
{
    menu("bag",
         {tab(11), tab(1071), tab(13, R"("OpenOther": 21)"), tab(14, R"("OpenOther": 2217)")});
    menu("shop", {tab(21)});
    SystemOpenUtil::SetSpecialBqWindowPanelNameDic("bag", {10, 1042});
    // Replaces the entries that tab() has made. Function 11 is left out, so its row in the table
    // decides: it needs level 51, and the hero has 50.
    client->serverSystemOpenDic = {{10, 1},   {13, 1},   {14, 1},  {21, 1},
                                   {1042, 1}, {1071, 1}, {2217, 1}};
    system_openDB& byLevel = KitTest::row(JsonDB::system_openDBDict, 11);
    byLevel._t_type = byLevel._t_active_way = 1;
    byLevel._t_level_active = 51;

    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    SystemOpenUtil::OpenPanel(11);
    App::step(0.02);
    EXPECT_THAT(texts(notices), ElementsAre(HasSubstr("51")));
    EXPECT_THAT(stack(), IsEmpty());
    SystemOpenUtil::OpenPanel(10);
    EXPECT_THAT(stack(), ElementsAre("1071")) << "the first tab that is open";
    hero().mLevel = 51;
    SystemOpenUtil::OpenPanel(10);
    EXPECT_THAT(stack(), ElementsAre("11"));
    // The 7 given here does not reach the page, which gets the value from the row of the tab.
    SystemOpenUtil::OpenPanel(1042, 7);
    EXPECT_THAT(stack(), ElementsAre("1071")) << "the tab that it shares";
    EXPECT_EQ(page()->openedWith, Value("2")) << "what its row says";

    App::step(0.02);
    // Tab 13 leads to 21 in the other menu, so the shop opens above. Tab 14 leads to 2217, which
    // is in neither menu, and the window closes.
    choose(13);
    EXPECT_THAT(stack(), ElementsAre("1071 hidden", "21"));
    windows->Close();
    choose(14);
    EXPECT_THAT(stack(), IsEmpty());
}

TEST_F(TabbedWindows, TheServerAndThePlayersStateDecideBeforeTheLevel)
{
    for (const int32_t uid : {11, 12, 13, 14, 1182, 1183, 1210}) {
        system_openDB& function = KitTest::row(JsonDB::system_openDBDict, uid);
        function._t_type = 1;
        function._t_active_way = uid == 12 ? 2 : 1;
        function._version = uid == 13 ? 5 : 0;
    }
    // The server's word comes first: 15 has no row and is open, while 14 would pass by its row but
    // is closed by the value 2. For 1126 a 1 is not enough.
    client->serverSystemOpenDic = {{14, 2}, {15, 1}, {1126, 1}};
    const auto open = [] {
        Text ids;
        for (const char* uid :
             {"0", "x", "11", "12", "13", "14", "15", "993", "995", "1126", "1182", "1183", "1210"})
            if (SystemOpenUtil::CheckUIDOpen(uid))
                ids += Text(uid) + " ";
        return ids;
    };
    EXPECT_EQ(open(), "0 11 15 993 1182 ");
    // The version now matches the 5 in the row of 13, which opens it. The group and the marriage
    // state do not only open functions: 1182 closes.
    client->nVersion = 5;
    client->BigNewStateDic.set(995, true);
    hero().mGroupID = 8;
    hero().mMarryState = 3;
    EXPECT_EQ(open(), "0 11 13 15 993 995 1183 1210 ");
}

TEST_F(TabbedWindows, TheCoinBarFollowsTheMoneyAndLeadsToMore)
{
    menu("bag", {tab(11, R"("ShowCoinBar": true)"), tab(1071)});
    hero().mGold = 120;
    open("bag", "1071");
    EXPECT_FALSE(frame()->coinBarObj->active());
    choose(11);
    EXPECT_EQ(frame()->YinliangLab->text(), "120");
    hero().mDiamondBind = 35;
    // The bar reads the money again when this message comes; changing the hero's value alone does
    // not redraw it.
    MsgDispatch::SendMsg(InterMsg::InterProtocol::cNotifyGameMoneyChange, {}, true);
    EXPECT_EQ(frame()->YuanbaoLab->text(), "35");

    const Ref<Node> moreSilver = frame()->coinBarObj->find("silver/more_btn");
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS), tips = hear("MatItemTip_Show_Tip");
    tap(moreSilver);
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("不存在物品id：19011")));
    itemdefDB& silver = defineItem(19011);
    silver._name = "银两";
    silver._button_name = "77|shop";
    tap(moreSilver);
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("19011物品来源格式错误")));
    // Sources are separated by "|", and each starts with a function id before "#". Function 1042
    // belongs to the open window, so the player is told to look there; with 77 and 78 alone, the
    // item tip opens instead.
    silver._button_name = "77#x|1042#y";
    KitTest::row(JsonDB::system_openDBDict, 1042)._t_system_name = "回收";
    tap(moreSilver);
    App::step(0.02);
    EXPECT_THAT(texts(notices), ElementsAre("可在本界面的回收中获得银两"));
    EXPECT_TRUE(tips.empty());
    silver._button_name = "77#x|78";
    tap(moreSilver);
    ASSERT_EQ(tips.size(), 1);
    EXPECT_EQ(tips[0].to<ValueMap>().at("typeid"), Value(19011));
}

TEST_F(TabbedWindows, HelpStandsBeforeTheWindowAndGoesWithIt)
{
    const Ref<Node> old = instantiate(builtin<Node>("pubhelp"), root);
    const auto help = instantiate(builtin<Node>("pubhelp"), root)->component<PubHelpData>();
    destroyNow(old);  // the end of one help window leaves the other one as it is
    empty(JsonDB::HelpDBDict);
    // In a text from the table, "#" becomes a line break and the grey colour becomes white. A text
    // that is passed directly, as "a#b" below, keeps its "#".
    KitTest::row(JsonDB::HelpDBDict, 99)._content = "a#[dddddd]b[-]";
    menu("bag", {tab(11)});
    open("bag");
    EXPECT_FALSE(help->mObj->active());

    Global::ShowHelp(99);
    Global::SetHelpTitle("T");
    App::step(0.02);
    EXPECT_EQ(help->mTitle->text(), "T");
    EXPECT_EQ(help->mContent->text(), "[FFFFFF]a\n[FFFFFF]b[-]");
    tap(help->mObj->find("close_btn"));
    EXPECT_FALSE(help->mObj->active());
    EXPECT_THAT(stack(), ElementsAre("11"));

    Global::ShowHelp(98);
    App::step(0.02);
    EXPECT_EQ(help->mContent->text(), "") << "there is no such row";
    Global::ShowHelp("a#b");
    App::step(0.02);
    EXPECT_EQ(help->mContent->text(), "[FFFFFF]a#b");
    windows->Close();
    EXPECT_FALSE(help->mObj->active());
}

TEST_F(TabbedWindows, ADragAreaFollowsTheFingerSidewaysBehindItsClip)
{
    UIManager::Open("plainpanel");
    const Ref<Node> area = root->below<PlainPanelData>()->node(), handle = area->find("background");
    // The handle needs a collider to be found by the finger.
    handle->add<BoxCollider>()->size = {100, 100, 1};
    handle->add<BqDragScrollView>()->scrollView = area->add<BqScrollView>();
    drag(handle, {80, 60});
    EXPECT_NEAR(area->localPosition().x, 80, 0.1);
    EXPECT_NEAR(area->localPosition().y, 0, 0.1);
    // The clip moves by the opposite amount, so the visible window stays in place while the
    // content slides behind it.
    EXPECT_NEAR(area->component<Panel>()->clipOffset().x, -80, 0.1);
}

TEST_F(TabbedWindows, ThousandOpeningsLeaveNoMoreThanOne)
{
    menu("bag",
         {tab(11), tab(12, R"("SubMenus": [{"Name": "a", "Path": "tabpage.assetbundle"}])")});
    const auto openAndClose = [&] {
        open("bag", "12");
        const int depth = depthOf(windows->curWindow->node());
        frame()->Close();
        App::step(0.02);
        return depth;
    };
    open("bag");
    // Effects load over several frames. They must be there before the objects are counted, or
    // their late arrival would look like a leak.
    for (int frame = 0; frame < 5000 && !row(11)->effect_go; ++frame)
        App::step(0.02);
    ASSERT_TRUE(row(11)->effect_go) << "the openings have their effects";
    // One round goes before the count, so that objects made once and then kept are part of the
    // measure. With the 999 rounds of the loop and the one after it, 1001 are made.
    const int firstDepth = openAndClose();
    const LiveObjects once = countLiveObjects();
    for (int i = 1; i < 1000; ++i)
        openAndClose();
    EXPECT_EQ(openAndClose(), firstDepth);
    const LiveObjects now = countLiveObjects();
    EXPECT_LE(now.nodes, once.nodes);
    EXPECT_LE(now.components, once.components);
    EXPECT_LE(now.routines, once.routines);
}

}
