/*
 * Drives the mail panel and the customer service panel as a player would, then checks rows, texts,
 * attachment cells and outgoing requests. The mail tests put mails into the state that the sandbox
 * server keeps for the role, open the panel, and go on with taps or with server messages injected
 * through reply. The support tests point the config addresses at a local web service whose answers
 * and failures they choose. Where an answer has to travel or a panel has to rebuild, frames or
 * seconds pass before the check.
 */
#include "tests/kit/playing.h"

#include "assets/config.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_param.h"
#include "items/cells/pub_item_init_data.h"
#include "protocol/records/item.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/web_service.h"
#include "sandbox/social/chat/chat_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "social/mail/email_item_data.h"
#include "social/mail/email_panel_data.h"
#include "social/service/customer_service_panel_data.h"
#include "social/service/message_item_data.h"
#include "tests/kit/double_tap.h"
#include "tests/kit/pages.h"
#include "ui/panels/ui_manager.h"

namespace {

using sandbox::MailServer;

// Keeps the opened panel so that tests can reach its rows directly. A test that fills the mailbox
// by other means than openWith has to set panel itself before it calls cells.
struct Mailbox : Playing {
    void openWith(const std::map<int32_t, MailServer::Mail>& mails)
    {
        // The mails must be in place before the panel opens, since nothing here tells an open
        // panel about them. The key of the map is the mail's id, by which later replies name it.
        session().role->state<MailServer::Mailbox>().mails = mails;
        panel = open<EmailPanelData>("emailpanel");
        frames(15);
    }
    // A cell counts as grey when its texture has been given a material; no colour is compared.
    static bool isGrey(const PubItemInitData& cell) { return bool(cell.ItemTex->material()); }
    // Searches the node tree anew at each call, so a test that has selected another mail must call
    // it again and not keep the former list.
    List<Ref<PubItemInitData>> cells() const
    {
        return panel->mFuJianParent->node()->allBelow<PubItemInitData>();
    }

    Ref<EmailPanelData> panel;
};

// The last two values of a mail are its state and its time. State comes first in the sorting, then
// the later time: d (0, 300), b (0, 100), a (1, 500), c (2, 900), which gives "dbac" although c is
// the newest of all.
TEST_F(Mailbox, ListsTheUnreadFirstAndOfEachKindTheNewest)
{
    openWith({{1, {"a", "", {}, 1, 500}},
              {2, {"b", "", {}, 0, 100}},
              {3, {"c", "", {}, 2, 900}},
              {4, {"d", "x[br][ffffff]y[spc]z", {}, 0, 300}}});
    Text titles;
    for (const Ref<EmailItemData>& row : panel->ItemList)
        titles += row->mTitle->text();
    EXPECT_EQ(titles, "dbac");
    // The first row, d, is open. Its [br] has become a line break, [spc] a space and the white
    // [ffffff] the dark [633a14], which is also put before the whole text.
    EXPECT_EQ(panel->mContent->text(), "[633a14]x\n[633a14]y z");
    EXPECT_FALSE(shown("mRecieveBtn"));
}

TEST_F(Mailbox, WhatTheBagHasNoRoomForComesByMailAndWaitsThere)
{
    constexpr int32_t sword = 20202;
    auto& belongings = session().role->state<sandbox::Belongings>();
    belongings.items.clear();
    // Every place is taken, so neither of the two gifts below can go into the bag.
    for (int32_t place = 0; place < belongings.bagSize(); ++place)
        belongings.put(place, sandbox::Belongings::makeItem(sword));
    // Counts the swords beyond one for each place: 0 for the full bag, and negative once places
    // have been emptied.
    const auto swords = [&] { return belongings.count(sword) - belongings.bagSize(); };
    session().role->state<MailServer::Mailbox>().mails.clear();
    for (int gifts = 0; gifts < 2; ++gifts)
        part<sandbox::BelongingsServer>().add(session(), sword, 1);
    panel = open<EmailPanelData>("emailpanel");
    frames(15);
    // Both gifts wait in a single mail, yet in two cells: swords are not added up as the items in
    // the test below are.
    EXPECT_EQ(panel->ItemList.size(), 1);
    EXPECT_EQ(cells().size(), 2);

    tap("mRecieveBtn");
    pass(3);
    EXPECT_EQ(swords(), 0);
    // Two free places bring swords() to -2. That it is 0 again after the second tap shows that
    // both swords came out of the mail, which had kept them when the first tap found no room.
    for (const int32_t place : {3, 4})
        part<sandbox::BelongingsServer>().put(session(), place, nullptr);
    tap("mRecieveBtn");
    frames();
    EXPECT_EQ(swords(), 0);
}

TEST_F(Mailbox, OneAttachmentHoldsAllOfAKind)
{
    // Entries are parted by | and hold an id and a count. The two entries of 4001 add up to 3 + 2
    // = 5 in one cell, and 8001 fills the other.
    openWith({{1, {"a", "", MailServer::attachments("4001;3|8001;1|4001;2")}}});
    EXPECT_EQ(cells().size(), 2);
    EXPECT_TRUE(shown("emailpanel/5"));
}

TEST_F(Mailbox, DetailsFindTheirItemBehindOneThatIsUnknown)
{
    // Three attachments give two cells, because 987654 gets none. The details must follow the
    // sword into the first cell and not go by its place in the mail, which is the second. The 3 is
    // its upgrade count.
    openWith({{1, {"a", "", {{987654, 1}, {20202, 1, 3}, {4001, 2}}}}});
    ASSERT_EQ(cells().size(), 2);
    EXPECT_EQ(cells()[0]->itemParam->mItem->mUpgradeCount, 3);
    EXPECT_FALSE(cells()[1]->itemParam->mItem);
}

TEST_F(Mailbox, DetailsGatherInOneRecordAndStayWithTheirMail)
{
    constexpr int32_t mail = 1, position = 0, sword = 20202, excellent = 7, stars = 201;
    openWith({{mail, {"a", "", {{sword, 1}}, 0, 2}}, {2, {"b", "", {{sword, 1}}, 0, 1}}});
    // Three messages tell about the same sword, each a different part. All must end up in one
    // record, so a later one may not replace what an earlier one has filled in.
    reply(Id::S_C_EmailItem_PurifyInfo_Ntfy, mail, position, sword, 4);
    reply(Id::S_C_EmailItem_CommonInfo_Ntfy, mail, position, sword, 1, excellent, 1, stars,
          Text("3"));
    reply(Id::S_C_EmailItem_AttrInfo_Ntfy, mail, position, sword, 1, excellent, 1, 11, int64_t(12));
    const Ref<InterMsg::InterItem> item = cells()[0]->itemParam->mItem;
    ASSERT_TRUE(item);
    EXPECT_EQ(item->mPurifyLevel, 4);
    EXPECT_EQ(item->mExcellentStar, 3);
    EXPECT_THAT(item->mExcellentAttriKeyList.view(), testing::ElementsAre(11));
    EXPECT_THAT(item->mExcellentAttriValList.view(), testing::ElementsAre(12));

    // The second mail holds the same sword at the same position, so only the mail's id can show
    // that the late message isn't meant for the open cell.
    tap(panel->ItemList[1]->mBg->node());
    frames();
    reply(Id::S_C_EmailItem_PurifyInfo_Ntfy, mail, position, sword, 5);
    EXPECT_FALSE(cells()[0]->itemParam->mItem);
}

TEST_F(Mailbox, ActsOnlyOnTheMailThatIsMeant)
{
    openWith({{1, {"a", "", {{4001, 1}}, 0, 3}},
              {2, {"b", "", {{4001, 2}}, 0, 2}},
              {3, {"c", "", {{4001, 3}}, 0, 1}}});
    tap(panel->ItemList[1]->mBg->node());
    frames();
    // The second row is open. The first message is about mail 3, and the second names the open
    // mail but carries a 7 where a later test sends 0; neither may grey the attachment.
    reply(Id::cNotifyEmailChangePack, 1, 3, 2);
    reply(Id::cResMailItem, 2, 7, 0);
    EXPECT_FALSE(isGrey(*cells()[0]));

    tap("mDeleteBtn");
    pass(0.5);
    reply(Id::cNotifyEmailChangePack, 1, 1, 1);  // this news chooses the first row again
    // The question was asked about b, while the news has since selected another row. The answer
    // must delete b all the same, so the id has to be kept from the moment of the question.
    tap("确定");
    frames(10);
    EXPECT_FALSE(shown("mTtemParent/b"));
    tap("mRecieveBtn");
    frames();
    EXPECT_TRUE(isGrey(*cells()[0]));
}

TEST_F(Mailbox, ADoubleTapDeletesOneMail)
{
    openWith({{1, {"a", "", {}, 0, 2}}, {2, {"b", "", {}, 0, 1}}});
    // Once a is gone, b moves into its place and is selected; the second tap must not reach it.
    doubleTap("mDeleteBtn");
    EXPECT_TRUE(shown("mTtemParent/b"));
}

TEST_F(Mailbox, TheNextMailIsNotDeletedUnderTheTextOfTheLast)
{
    openWith({{1, {"a", "old words", {}, 0, 2}}, {2, {"b", "new words", {}, 0, 1}}});
    // The slow server leaves a gap in which the row of a is gone but the text of b hasn't come. In
    // it the title is already b's and the content must be empty, without the "old words".
    server->latency = 1;
    tap("mDeleteBtn");
    ASSERT_TRUE(until([&] { return panel->ItemList.size() == 1; }));
    EXPECT_EQ(read("emailpanel/mTitle"), "b");
    EXPECT_EQ(read("emailpanel/mContent"), "");
}

TEST_F(Mailbox, NothingToTakeMayBeAskedForAgain)
{
    openWith({{1, {"a", "", {{4001, 1}}}}});
    // Only the test answers now, so each request stays open until the replies in the loop have
    // released the button.
    silenceServer();
    for (const char* button : {"mRecieveBtn", "takeAll_btn"}) {
        for (int time = 0; time < 2; ++time) {
            tap(button);
            pass(0.5);
            reply(Id::cResMailItem, 1, 0, 0);
            reply(Id::cNotifyEmailChangePack, 0);
        }
        // Two taps with an answer after each make two requests. Reading them also takes them out,
        // so the second button is counted from zero.
        EXPECT_EQ(requests(Id::cReqMailItem).size(), 2) << button;
    }
}

TEST_F(Mailbox, WhatWasTakenStaysWhereItLay)
{
    openWith({{1, {"a", "", {{4001, 1}, {20202, 1}}}}});
    const Vec3 place = cells()[1]->node()->localPosition();
    // If both cells lay in one spot, the comparisons below would prove nothing.
    ASSERT_NE(place, cells()[0]->node()->localPosition());
    reply(Id::S_C_EmailItem_PurifyInfo_Ntfy, 1, 1, 20202, 4);
    EXPECT_EQ(cells()[1]->node()->localPosition(), place);
    tap("mRecieveBtn");
    frames();
    EXPECT_TRUE(isGrey(*cells()[1]));
    EXPECT_EQ(cells()[1]->node()->localPosition(), place);
}

struct Support : Playing {
    sandbox::WebService web{accounts};
};

TEST_F(Support, DeletesTheTicketThatWasAskedForAndOnlyIfTheServiceDid)
{
    config::gmActIssueUrl = web.url() + "/list";
    config::gmActIssueLinkUrl = web.url() + "/support/gm_link";
    config::gmActIssueDelUrl = web.url() + "/delete";
    // The delete service reports success by its "ok"; the list carries its tickets as JSON inside
    // a string. Ids and times come both as numbers and as text, and the id "2&x=y" would fall
    // apart into two parameters if it weren't escaped in the request.
    web.answer("/delete", R"({"msg": "ok"})");
    web.answer(
        "/list",
        R"({"data": "[{\"id\": 1, \"title\": \"old\", \"content\": \"c\", \"time\": 5, \"status\": 1},)"
        R"({\"id\": \"2&x=y\", \"title\": \"new\", \"content\": \"d\", \"time\": \"6\", \"status\": 2, \"reply\": \"done\"}]"})");
    const auto panel = open<CustomerServicePanelData>("customerservicepanel");
    frames();
    tap("我的问题");
    ASSERT_EQ(read("mReply"), "done");

    // The trouble covers one request: the second deletion succeeds without any reset.
    web.spoil("/delete", sandbox::WebService::Trouble::Fails);
    tap("mHuiFuPanel/remove");
    frames();
    EXPECT_EQ(errors().size(), 1);
    ASSERT_EQ(panel->ItemList.size(), 2);

    pass(0.3);
    panel->DeleteOrCuiButton();
    // Another ticket is selected while the deletion is under way. The row to remove is the one
    // that was sent, so "1" has to stay.
    panel->ItemList[1]->SeletItem();
    frames();
    EXPECT_EQ(web.requests("/delete").back().values["id"], "2&x=y");
    ASSERT_EQ(panel->ItemList.size(), 1);
    EXPECT_EQ(panel->ItemList[0]->mId, "1");

    const auto logic = panel->GetLogic<LogicLibrary::CustomerServicePanelLogic>();
    // A negative status adds no row. The second answer does, and its numeric id 9 is kept as text.
    logic->CreateItem(R"({"status": -1, "msg": "too many"})");
    logic->CreateItem(R"({"status": 0, "data": {"id": 9}})");
    ASSERT_EQ(panel->ItemList.size(), 2);
    EXPECT_EQ(panel->ItemList[1]->mId, "9");
}

TEST_F(Support, AQuestionLeavesItsFieldsButNotWhatHeHasWrittenSince)
{
    config::gmReportUrl = web.url() + "/report";
    config::gmActIssueUrl = web.url() + "/list";
    config::gmActIssueLinkUrl = web.url() + "/support/gm_link";
    web.answer("/report", "{}");
    web.answer("/list", R"({"data": "[]"})");
    const auto panel = open<CustomerServicePanelData>("customerservicepanel");
    type("BiaoTi", "stuck");
    type("NeiRong", "on the bridge");
    panel->SendEmail_Click();
    // The text grows after it was sent and before the answer has come. The answer clears the
    // title, which is unchanged, but must leave the longer text alone.
    panel->NeiRong->setValue("on the bridge, and a sword is gone");
    EXPECT_TRUE(until([&] { return panel->BiaoTi->value().empty(); }, 5));
    EXPECT_EQ(panel->NeiRong->value(), "on the bridge, and a sword is gone");
}

TEST_F(Support, ALongAnswerIsScrolledAndNotPrintedSmall)
{
    const auto panel = open<CustomerServicePanelData>("customerservicepanel");
    tap("我的问题");
    Text answer;
    for (int line = 0; line < 30; ++line)
        answer += "少侠，你的问题我们已经记录在案。\n";
    for (const char* question : {"first", "second"}) {
        panel->ShowContent(question, 1, 2, answer);
        frames();
        EXPECT_GT(panel->mReply->printedSize().y, 600);
        const Ref<ScrollView> list = panel->mReply->node()->above<ScrollView>();
        EXPECT_EQ(list->node()->localPosition().y, -118) << "it is read from its start";
        // Scrolls away from the start, so that the second round shows whether a new question
        // resets the list.
        list->setOffset({0, 1});
    }
}

TEST_F(Support, OnlyItsCrossEndsTheTalkWithTheGameMaster)
{
    const auto lines = [] { return readAll("dialogbox/mMsg_lbl"); };
    // The button is tapped after the words have arrived, since they are what brings it up.
    const auto hears = [this](const Text& words) {
        sandbox::ChatServer::speakAsGameMaster(session(), words);
        frames();
        tap("mGmBtn");
        frames();
    };
    hears("first");
    type("dialogbox/mInput", "own");
    tap("sendMsg_btn");
    frames();
    Lines talk = lines();
    ASSERT_EQ(talk.size(), 3);
    type("dialogbox/mInput", "half wri");
    // Minimising and CloseAll both hide the window but keep the talk and the unfinished input, and
    // each round adds one "more" to the expected lines.
    for (const bool isMinimised : {true, false}) {
        if (isMinimised)
            tap("dialogbox/scale_btn");
        else
            UIManager::CloseAll();
        frames();
        EXPECT_FALSE(UIManager::HasWindow()) << "it would keep him from his tasks";
        EXPECT_TRUE(shown("mGmBtn"));
        hears("more");
        talk.push_back("more");
        EXPECT_EQ(lines(), talk);
        EXPECT_EQ(read("dialogbox/mInput"), "half wri");
    }
    tap("dialogbox/close_btn");
    frames();
    EXPECT_FALSE(shown("mGmBtn"));
    // After the cross the old lines and the draft are gone, so the next words begin a talk of one
    // line.
    hears("again");
    EXPECT_EQ(lines(), Lines{"again"});
    EXPECT_NE(read("dialogbox/mInput"), "half wri");
}

}
