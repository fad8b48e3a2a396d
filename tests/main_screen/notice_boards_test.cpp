/*
 * Checks two boards that show announcements. The first takes either a list of notices, shown as
 * rows with a content pane, or plain text, which is cut into pages. The second offers a reward to
 * be claimed and switches to another view for bulletins it does not present. Both are opened as
 * real panels, and since their parts come in over several frames, each check first lets time pass.
 */
#include "core/events/event_bus.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/notice_board/bulletin_panel_data.h"
#include "main_screen/notice_board/notice_board_logic.h"
#include "messages/Bulletin.h"
#include "protocol/records/item_def.h"
#include "tests/kit/screen.h"
#include "ui/panels/ui_manager.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::StartsWith;

struct NoticeBoard : Screen {
    static Ref<BullentinData> notice(const Text& title, const Text& kind, const Text& content)
    {
        const auto data = make<BullentinData>();
        data->Title = title;
        data->Tpye = kind;
        data->Content = content;
        return data;
    }
    // The kind of value decides the layout: a list gives one row per notice, a text gives pages.
    static Ref<BullentinControllerData> openWith(const Value& content)
    {
        return open<BullentinControllerData>("bullentinpanel", ValueMap{{"content", content}});
    }
};

TEST_F(NoticeBoard, ShowsTheFirstNoticeAndThenTheChosenOne)
{
    // The first notice is chosen without a tap. Its own white is turned into the board's colour,
    // which also stands in front of the whole text, so the code appears twice. Kind 1 has a state
    // label, kind 5 an empty one.
    const auto board = openWith(List<Ref<BullentinData>>{notice("开服", "1", "[FFFFFF]白字"),
                                                         notice("停机", "5", "两小时")});
    const auto rows = board->GetLogic<LogicLibrary::BullentinControllerLogic>()->mBlueprints;
    frames();
    EXPECT_EQ(board->mContent->text(), "[8C7053FF][8C7053FF]白字");
    EXPECT_EQ(rows[0]->mStateLab->text(), Global::GetTip("S_O_U_11182"));
    EXPECT_EQ(rows[1]->mStateLab->text(), "");

    tap(rows[1]->node());
    frames();
    EXPECT_EQ(board->title->text(), "停机");
    EXPECT_FALSE(rows[0]->mSelect->active());
    EXPECT_TRUE(rows[1]->mSelect->active());
    tap("ok_btn");
    EXPECT_FALSE(UIManager::IsPanelDisplay("bullentinpanel"));
}

TEST_F(NoticeBoard, CutsALongTextIntoPagesBetweenCharactersAndLeavesNoListenerBehind)
{
    // Taken before the board opens, as the mark to which the count must return after it has
    // closed.
    const int listeners = MsgDispatch::instance()->listenerCount();
    {
        const auto board = openWith("no list");
        const auto logic = board->GetLogic<LogicLibrary::BullentinControllerLogic>();
        // The old labels have to go first, or they would be collected with the new ones. The pages
        // are built over time, so they are read a second later.
        const auto pagesOf = [&](const Text& text) {
            logic->DestroyLabels();
            logic->SetOtherContent(text);
            pass(1);
            Lines pages;
            for (const Ref<Label>& page : board->mContentTable->node()->allBelow<Label>())
                pages.push_back(page->text());
            return pages;
        };
        EXPECT_THAT(pagesOf("a[br]b"), ElementsAre("a\nb"));
        // The length counts characters, not bytes: three Chinese characters take nine bytes in
        // UTF-8 and still fill a single page. The next text has seven characters and gives pages
        // of three, three and one.
        logic->PageLength = 3;
        EXPECT_THAT(pagesOf("一二三"), ElementsAre("一二三"));
        EXPECT_THAT(pagesOf("一二3四五六七"), ElementsAre("一二3", "四五六", "七"));
        // An empty text is replaced by a standard tip, so there is a page even then.
        EXPECT_THAT(pagesOf(""), ElementsAre(Global::GetTip("B_C_L_10964")));
        // Closes the board while pages are still due. The second that passes after the block gives
        // late work the chance to run, and no listener may be left by it.
        logic->SetOtherContent("closed before its pages have come");
        board->Close();
    }
    pass(1);
    EXPECT_EQ(MsgDispatch::instance()->listenerCount(), listeners);
}

TEST_F(NoticeBoard, TheWelfareBulletinIsClaimedOnceAndAnUnknownOneIsNone)
{
    enterGame();
    const auto page = open<BulletinPanelData>("bulletinpanel");
    frames(10);
    EXPECT_THAT(read("content_lbl"), StartsWith("亲爱的侠士"));
    EXPECT_EQ(page->reward_grid->cells().size(), 3);

    // The claim shows in three places: the item is in the bag, the mark for claimed appears and
    // the button goes.
    tap("lqbtn_spr");
    frames(10);
    EXPECT_EQ(InterMsg::InterItemDef::GetItemNumInBag(4001), 5);
    EXPECT_TRUE(shown("ylq_spr"));
    EXPECT_FALSE(shown("lqbtn_spr"));

    allowError("bulletin");
    for (const int32_t id : {1, 77}) {
        // Switched on again in each round, so that its disappearance is the work of this reply and
        // not of the one before.
        page->obj_go->setActive(true);
        const auto bulletin = make<Bulletin::Msg_S2C_Bulletin_SendBulletinInfo>();
        bulletin->nBulletinid = id;
        replyToWindow(2011, 1, bulletin);
        EXPECT_TRUE(shown("wuGongGao_go"));
        EXPECT_FALSE(shown("obj_go"));
    }
}

}
