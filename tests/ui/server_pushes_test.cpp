/*
 * Pushes questions and panels to the client as replies to a window and checks the dialog, its
 * answers to the server and the panels that open. ask() sends the shared question, which a test
 * may change between two calls; push() asks for a panel by its function number. Both run frames
 * afterwards, so that the result can be looked at straight away.
 */
#include "boot/loading/map_loading.h"
#include "config/json_db.h"
#include "engine/assets/loaded.h"
#include "engine/templates/template.h"
#include "messages/PushPanelNamespace.h"
#include "messages/TipsPanelSpace.h"
#include "tables/Tips_PanelDB.h"
#include "tests/kit/screen.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/tips/tips_panel_def.h"
#include "ui/windows/bq_window.h"
#include "world/scene/display_ground.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class ServerPush : public Screen {
protected:
    ServerPush()
    {
        enterGame();
        silenceServer();
        sent();
        question->nPanelID = 1;
        question->strContent = "云游邀请你加入队伍";
    }
    // The flag is static, so it is reset here too, for a test that ends while the map is still
    // loading.
    ~ServerPush() override { MapLoading::IsActiveLoading = false; }

    void ask()
    {
        session().replyToWindow(1003, 1, question);
        frames();
    }
    void push(int32_t talk, int32_t function)
    {
        const auto panel = make<PushPanelNamespace::PushPanel>();
        panel->nId = function;
        session().replyToWindow(67, talk, panel);
        frames();
    }

    const Ref<TipsPanelSpace::TipsPanelInfo> question = make<TipsPanelSpace::TipsPanelInfo>();
    // Fetched once, before the constructor body enters the game; the same dialog object serves all
    // questions of a test.
    const Ref<CommTipData> dialog = shown<CommTipData>();
};

TEST_F(ServerPush, DialogAnswersWithTheLinksOfItsRow)
{
    ask();
    EXPECT_EQ(Label::strip(dialog->content_lbl->text()), question->strContent);
    EXPECT_EQ(read(dialog->LButton_btn->node()), "拒绝");
    EXPECT_EQ(read(dialog->RButton_btn->node()), "同意");
    tap(dialog->LButton_btn->node());
    ask();
    tap(dialog->RButton_btn->node());
    // Extra data of the question is put behind the answer: "team 101 " becomes "team 101 1007".
    question->luadata = "1007";
    ask();
    tap(dialog->RButton_btn->node());
    EXPECT_THAT(sent(), ElementsAre("team 102 ", "team 101 ", "team 101 1007"));
}

TEST_F(ServerPush, DialogCountsDownOnItsFirstButton)
{
    for (const int32_t id : {1, 2}) {
        const auto button = make<TipsPanelSpace::TipsPanelButton>();
        button->nButtonID = id;
        // Button 1 gets 2 seconds and button 2 gets 1. At 1.5 seconds the second one's time is
        // over and nothing is sent; at 2.5 seconds the first one has answered.
        button->nTime = 3 - id;
        question->buttonList.add(button);
    }
    ask();
    pass(1.5);
    EXPECT_THAT(sent(), IsEmpty());
    pass(1);
    EXPECT_THAT(sent(), ElementsAre("team 102 "));
}

TEST_F(ServerPush, DialogWithoutARowIsDroppedAndWithHalfARowStillOpens)
{
    allowError("of Tips_PanelDB");
    question->nPanelID = 99;
    ask();
    EXPECT_FALSE(dialog->mObj_go->active());

    // The row names one button and its event only. That costs one error, and the other button just
    // closes the dialog.
    Tips_PanelDB& row = KitTest::row(JsonDB::Tips_PanelDBDict, 99);
    row._button_name = "知道了";
    row._button_event = "event:lua_misc_7";
    DisplayGround::tipsPanelDefDic.set(99, make<TipsPanelDef>(99, Ref(&row)));
    ask();
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("row 99")));
    EXPECT_EQ(read(dialog->LButton_btn->node()), "知道了");
    tap(dialog->RButton_btn->node());
    EXPECT_FALSE(dialog->mObj_go->active());
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(ServerPush, PanelTakesThePlaceOfAllThatAreOpen)
{
    UIManager::Open("plainpanel");
    push(1, 8801);
    EXPECT_FALSE(shown<PlainPanelData>());
    EXPECT_TRUE(shown<BqWindow>());
}

TEST_F(ServerPush, OnlyTheLastPanelWaitsForTheMap)
{
    Loaded::unloadAll(0);  // unloads the real panel, if another test has opened it
    // Puts the plain panel in the place of the real one, so that openedWith shows which message
    // the panel was opened with.
    Loaded::add(0, "shizhuangvip", buildTemplate("plainpanel", {}));
    const auto trial = make<PushPanelNamespace::PushModel>();
    trial->nModelId = 77;
    MapLoading::IsActiveLoading = true;
    // Two panels are pushed while the map loads. The second takes the place of the first, which
    // does not open later either.
    push(1, 8801);
    session().replyToWindow(67, 2, trial);
    pass(1);
    EXPECT_FALSE(shown<PlainPanelData>());

    MapLoading::IsActiveLoading = false;
    pass(0.3);
    EXPECT_FALSE(shown<BqWindow>());
    const Value opened = shown<PlainPanelData>()->openedWith;
    EXPECT_EQ(opened.to<Ref<PushPanelNamespace::PushModel>>()->nModelId, 77);
}

}
