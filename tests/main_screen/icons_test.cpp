/*
 * Checks the icons around the main screen: which are there, where they lie, when they are red, how
 * they count down and what a tap on them opens. A test plays the server with list(), open() or a
 * reply of its own, or changes the client's state and announces it, lets time pass, and then reads
 * the icons' nodes. The wait matters, as most changes show only after some frames or at a later
 * tick. FunctionIcons starts with a veteran's icons, FirstIcons with a beginner's, so that more
 * can open during the test.
 */
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "main_screen/bottom/down_center_button_data.h"
#include "main_screen/bottom/down_controller_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_logic.h"
#include "main_screen/mini_map/little_map_data.h"
#include "messages/GameActivity.h"
#include "messages/Misc.h"
#include "messages/OnLineSendRechargeCard.h"
#include "messages/PushPanelNamespace.h"
#include "messages/SendVersion.h"
#include "messages/TaskInfoSpace.h"
#include "net/inter_client.h"
#include "settings/big_event/big_new_icon_logic.h"
#include "tables/activity_name_configDB.h"
#include "tables/bigdealDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/playing.h"

#include <gmock/gmock.h>

using testing::ElementsAre, testing::IsEmpty, testing::StartsWith;

namespace {

struct FunctionIcons : Playing {
    explicit FunctionIcons(Player player = Veteran) : Playing(player) { pass(1.5); }

    static Lines namesIn(const Ref<Grid>& grid)
    {
        Lines names;
        for (const Ref<Node>& icon : grid->cells())
            names.push_back(icon->name());
        return names;
    }
    // Among the icons that the arrow folds, 0 means in place and 720 means folded away.
    static float heightOf(const Ref<IconButtonData>& icon)
    {
        return icon->node()->localPosition().y;
    }
    // Opens the function and then sends an icon list with this one entry, as the server would. The
    // wait is part of the call, so a countdown has already run for 0.3 seconds when it returns.
    void list(int32_t function, int32_t seconds = 0)
    {
        const auto icons = make<GameActivity::NotifyIconPic>();
        icons->iconList.add(make<GameActivity::IconPic>());
        icons->iconList[0]->nID = function;
        icons->iconList[0]->nPic = "function_gift";
        icons->iconList[0]->nCountDown = seconds;
        reply(Id::cNotifyWindowIcon, 1, function, 1);
        replyToWindow(61, 11, icons);
        pass(0.3);
    }
    // Returns without waiting, so the caller must let time pass before looking at the icons.
    void open(int32_t function, bool isOpen)
    {
        reply(Id::cNotifyWindowIcon, 1, function, int32_t(isOpen));
    }
    void redden(int32_t function, int32_t count)
    {
        // The event carries just the function, so the count has to be in the dictionary before it
        // is sent.
        client->mRedPointDic.set(function, count);
        MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, function, true);
    }

    // These three are initialized in the order of their declaration, each from the one before, and
    // ahead of the wait in the constructor's body.
    const Ref<LittleMapData> corner = Global::uiMsgReceive->littleMap;
    const Ref<IconsManagerData> icons = corner->iconsManagerData;
    const Ref<LogicLibrary::IconsManagerLogic> logic =
        icons->GetLogic<LogicLibrary::IconsManagerLogic>();
};

struct FirstIcons : FunctionIcons {
    FirstIcons() : FunctionIcons(Beginner) { empty(JsonDB::guide_configDBDict); }
};

TEST_F(FirstIcons, ComeWithTheLevelAndCloseUpInTheTablesOrder)
{
    // The number before the underscore is a fixed place from the table. 10003 keeps 0004 while
    // 0003 is still missing, and 9999 later slips in ahead of it. The cells themselves leave no
    // gap.
    EXPECT_THAT(namesIn(icons->UpGrid), ElementsAre("0001_1227", "0002_1031", "0004_10003"));
    EXPECT_TRUE(icons->btnBoss->suo_go->activeInTree()) << "a closed boss icon shows its lock";

    reachLevel(30);
    pass(1.5);
    EXPECT_THAT(namesIn(icons->UpGrid),
                ElementsAre("0001_1227", "0002_1031", "0003_9999", "0004_10003", "0005_9998"));
    // With five icons the last one sits in the cell with index 4, hence four cell widths.
    EXPECT_EQ(icons->btnMerge1->node()->localPosition(), Vec3(4 * icons->UpGrid->cellWidth, 0));
    EXPECT_FALSE(icons->btnBoss->suo_go->active());
}

TEST_F(FirstIcons, ThatOpenWhileTheOthersAreFoldedAwayJoinThem)
{
    tap("Fold");
    pass(1);
    EXPECT_EQ(heightOf(icons->btnFuLi), 720);
    reachLevel(30);
    pass(1.5);
    // This icon opened after the folding, so it has to go to the folded height by itself instead
    // of appearing alone in the row.
    EXPECT_EQ(heightOf(icons->btnMeiri), 720);
    EXPECT_EQ(heightOf(icons->btnFuLi), 720);

    tap("Fold");
    pass(1);
    EXPECT_EQ(heightOf(icons->btnMeiri), 0);
    EXPECT_EQ(heightOf(icons->btnFuLi), 0);
}

// A window may hide the icons while the arrow folds them, as the arena's page does after a duel.
TEST_F(FirstIcons, AreWhereTheArrowSaysThoughAWindowHidesThem)
{
    const auto turn = [] { MsgDispatch::SendMsg("littleMap_PickUpMapPanel", {}, true); };
    // Turns the arrow while the icons are hidden, so the move has to be completed or made good
    // after they are shown again.
    const auto heightAfterWindow = [&](double secondsHidden) {
        icons->node()->setActive(false);
        turn();
        pass(secondsHidden);
        icons->node()->setActive(true);
        pass(1);
        return heightOf(icons->btnFuLi);
    };
    // The hidden times are meant to end early in the move, within it and after it. Each round
    // turns the arrow four times and so ends unfolded, as the next one expects: folded at 720,
    // back at 0, then a folding that is turned round after 0.1 seconds and ends at 0 too.
    for (const double hidden : {0.02, 0.3, 1.0}) {
        EXPECT_EQ(heightAfterWindow(hidden), 720);
        EXPECT_EQ(heightAfterWindow(hidden), 0);
        turn();
        pass(0.1);
        EXPECT_EQ(heightAfterWindow(hidden), 0) << "the window has come while they folded away";
    }
}

TEST_F(FirstIcons, AGroupOfOneOpensAndAnUnlistedMemberStaysAway)
{
    list(20002, 3600);
    pass(1);
    tap(icons->btnHuoDong->node());
    pass(0.5);
    const auto member = logic->SubIconObjs.at(20002)->component<IconButtonData>();
    ASSERT_TRUE(member->node()->activeInTree());
    EXPECT_EQ(icons->SubKuang[0]->width(), 122);
    // About 1.8 seconds have gone since the list came, which makes one whole second: 3600 becomes
    // 3599, or 00:59:59.
    EXPECT_EQ(member->TimeLabel->text(), "00:59:59") << "it has counted in the closed list";
    EXPECT_EQ(client->mSubIcons.at(20002)->nCountDown, 3599);

    // The icon's entry vanishes without a message that closes the function. Both the member and
    // its group, now empty, have to go.
    client->mSubIcons.clear();
    MsgDispatch::SendMsg(LocalMsgType::FRESH_SUB_ICON);
    pass(1);
    EXPECT_FALSE(member->node()->active());
    EXPECT_FALSE(icons->btnHuoDong->node()->active());
}

TEST_F(FirstIcons, ACountDownThatBeginsAnewIsNotTheOldOnes)
{
    // The waits differ by a tenth of a second, so the new countdown arrives at ten different
    // points of the running second. If the old one still wrote its value, about 3598 would stand
    // here instead of nearly 7200.
    for (int32_t phase = 0; phase < 10; ++phase) {
        list(20002, 3600);
        pass(1 + phase * 0.1);
        list(20002, 7200);
        pass(0.3);
        EXPECT_GT(client->mSubIcons.at(20002)->nCountDown, 7100) << phase;
    }
}

TEST_F(FunctionIcons, AndButtonsAppearOnceTheServerTellsTheVersionThatTheyNeed)
{
    constexpr int32_t mall = 1227, pets = 1087, petButton = 3;
    client->serverSystemOpenDic.clear();
    for (const int32_t function : {mall, pets})
        row(JsonDB::system_openDBDict, function)._version = 7;
    // Waits before it reads, because LEVELUP is sent without the flag for hearing it at once.
    const auto seen = [&] {
        pass(0.5);
        return std::pair(icons->btnShangCheng->node()->active(),
                         DownControllerData::Instance->buttonList[petButton]->node()->active());
    };
    MsgDispatch::SendMsg(LocalMsgType::LEVELUP);
    EXPECT_EQ(seen(), std::pair(false, false));
    const auto version = make<SendVersion::S2C_SendVersion>();
    version->nVersion = 7;
    replyToWindow(78, 1, version);
    EXPECT_EQ(seen(), std::pair(true, true));
}

TEST_F(FunctionIcons, OpenTheirFunctionOnceAndAreNoLongerNew)
{
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    client->serverOpenEffectDic.set(1072, 1);
    MsgDispatch::SendMsg(LocalMsgType::ICON_OPEN_EFFECT, {}, true);
    EXPECT_TRUE(icons->btnMeiri->objOpenEffect->active());

    tap(icons->btnMeiri->node());
    tap(icons->btnMeiri->node());
    pass(1);
    EXPECT_THAT(opened->made, ElementsAre(StartsWith("1072")));
    // Asks the icons to decide anew. The test has set no new entry, so the effect stays off only
    // if opening the function has ended its newness.
    MsgDispatch::SendMsg(LocalMsgType::ICON_OPEN_EFFECT, {}, true);
    EXPECT_FALSE(icons->btnMeiri->objOpenEffect->active());
}

TEST_F(FunctionIcons, OpenNothingWhenTheSessionEndsUnderTheFinger)
{
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    tap(icons->btnMeiri->node());
    // The reset comes right after the tap, before the delayed opening. Hiding the node as well
    // must not leave the picture at the scale that the tap gave it.
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    icons->node()->setActive(false);
    pass(1);
    EXPECT_THAT(opened->made, IsEmpty());
    EXPECT_EQ(icons->btnMeiri->mICON->localScale(), Vec3(1, 1, 1));
}

TEST_F(FunctionIcons, AGroupIsRedForThePagesOfItsMembers)
{
    constexpr int32_t investments = 20097;
    // Points that are already there could redden the group too and hide what this one does.
    client->mRedPointDic.clear();
    redden(investments, 0);
    frames();
    EXPECT_FALSE(icons->btnMerge1->objRedPoint->active());
    redden(investments, 1);
    frames();
    EXPECT_TRUE(icons->btnMerge1->objRedPoint->active());
}

TEST_F(FirstIcons, AGroupIsRedForAMemberThatComesAfterItsRedPoint)
{
    constexpr int32_t festival = 20001, sale = 20002;
    list(festival);
    client->mRedPointDic.clear();
    // The red point is known before its member is listed, so the group stays plain. Listing the
    // member must then be enough, without a second red point message, and closing it must clear
    // the group although the count is still 1.
    redden(sale, 1);
    pass(0.5);
    EXPECT_FALSE(icons->btnHuoDong->objRedPoint->active());
    list(sale);
    pass(0.5);
    EXPECT_TRUE(icons->btnHuoDong->objRedPoint->active());
    open(sale, false);
    pass(0.5);
    EXPECT_FALSE(icons->btnHuoDong->objRedPoint->active());
}

TEST_F(FunctionIcons, AGroupsListStaysForItsFrameAndClosesForAMember)
{
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    tap(icons->btnHuoDong->node());
    pass(0.5);
    const Ref<Sprite> frame = icons->SubKuang[0];
    EXPECT_EQ(frame->width(), 382);
    EXPECT_EQ(frame->height(), 192);

    const Ref<Node> freeCorner = Node::create("free", frame->node());
    freeCorner->setLayer(frame->node()->layer());
    // The spot is 22 short of both the width of 382 and the height of 192, so it lies on the frame
    // but on no member. It takes the frame's layer so that the tap can find it.
    freeCorner->setLocalPosition({360, -170});
    tap(freeCorner);
    frames();
    EXPECT_TRUE(icons->SubObj[0]->active());

    const Ref<Node> member = logic->SubIconObjs.at(20003);
    tap(member);
    pass(0.5);
    EXPECT_FALSE(icons->SubObj[0]->active());
    EXPECT_THAT(opened->made, ElementsAre(StartsWith("20003")));
    EXPECT_EQ(member->component<IconButtonData>()->mICON->localScale(), Vec3(1, 1, 1));
}

TEST_F(FunctionIcons, AQuickTapOnAnotherGroupLeavesOnlyItsListOpen)
{
    tap(icons->btnHuoDong->node());
    // Shorter than the half second that the other tests give a list, so the second tap falls into
    // the opening of the first. Lists 0 and 3 belong to the two tapped groups.
    pass(0.2);
    tap(icons->btnMerge3->node());
    pass(0.5);
    EXPECT_FALSE(icons->SubObj[0]->active());
    EXPECT_TRUE(icons->SubObj[3]->active());
}

TEST_F(FirstIcons, AGroupHasTheToolsAsSoonAsTheyOpen)
{
    reachLevel(60);
    pass(1.5);
    tap(icons->btnMerge3->node());
    pass(0.5);
    EXPECT_TRUE(shown("MergeGrid3/工具"));
}

TEST_F(FirstIcons, ARechargeCardShowsItsGroupAtOnce)
{
    const auto card = make<OnLineSendRechargeCard::S_C_SendRewardIcon>();
    for (const bool isHidden : {false, true}) {
        card->nHide = isHidden;
        // No time passes before the check, so the group has to follow the reply at once, in both
        // directions.
        replyToWindow(2036, 1, card);
        EXPECT_EQ(icons->btnMerge3->node()->active(), !isHidden);
    }
}

TEST_F(FunctionIcons, TheArrowIsRedForAFoldingIconAlsoAfterTheScreenWasHidden)
{
    client->mRedPointDic.clear();  // today's activities have red points of their own
    redden(1227, 1);
    // Hidden and shown again before a frame has run, so the arrow must still learn of the red
    // point afterwards. 1227 is the function of btnShangCheng.
    icons->node()->setActive(false);
    icons->node()->setActive(true);
    pass(1.1);
    EXPECT_TRUE(icons->btnShangCheng->objRedPoint->active());
    EXPECT_TRUE(corner->pickUpRedPoint->active());

    redden(1227, 0);
    pass(1.1);
    EXPECT_FALSE(corner->pickUpRedPoint->active());
}

TEST_F(FunctionIcons, AFunctionThatHasClosedReddensNoArrow)
{
    client->mRedPointDic.clear();
    redden(1227, 1);
    pass(1.1);
    ASSERT_TRUE(corner->pickUpRedPoint->active());
    // The count stays 1 throughout. The arrow must therefore look at whether the function is open,
    // and turn red again on its reopening without a new message.
    open(1227, false);
    pass(1.5);
    EXPECT_FALSE(corner->pickUpRedPoint->active());
    open(1227, true);
    pass(1.5);
    EXPECT_TRUE(corner->pickUpRedPoint->active());
}

TEST_F(FunctionIcons, ShowThePictureThatTheServerNamesForAWheel)
{
    const auto picture = [this] {
        return icons->btnZhuanPan->mICON->component<TextureWidget>()->mainTexture();
    };
    const Ref<Texture> usual = picture();
    const auto notice = make<GameActivity::NotifySingleIcon>();
    notice->Freshicon = make<GameActivity::IconPic>();
    notice->Freshicon->nID = icons->btnZhuanPan->UID;
    notice->Freshicon->nPic = "function_gift";
    replyToWindow(61, 8, notice);
    pass(0.5);
    // Compares the textures themselves, so it proves that the picture has changed but not which
    // one came.
    EXPECT_NE(picture(), usual);
}

TEST_F(FunctionIcons, OfTheSuitComesAndGoesInAClosedList)
{
    const Ref<Node> suit = icons->btnChaoJiShiZhuang->node();
    ASSERT_FALSE(suit->activeInTree());
    const auto offer = make<Misc::S_C_OnlineSuperFashionCountDown>();
    offer->nCountDown = 2;
    replyToWindow(2009, 17, offer);
    pass(1);
    // The list is closed, so the node's own flag is asked and not activeInTree(). Of the 2 seconds
    // one has passed here; after two more the icon must be gone.
    EXPECT_TRUE(suit->active());
    pass(2);
    EXPECT_FALSE(suit->active());
}

TEST_F(FirstIcons, AGroupThatWasEmptyOnceOpensWithItsMembers)
{
    list(20002);
    open(20002, false);
    pass(0.5);
    // This reply concerns another group and arrives while btnHuoDong's is empty. The member then
    // has to return by reopening alone, without being listed again.
    replyToWindow(2036, 1, make<OnLineSendRechargeCard::S_C_SendRewardIcon>());
    open(20002, true);
    pass(0.5);
    tap(icons->btnHuoDong->node());
    pass(0.5);
    EXPECT_TRUE(logic->SubIconObjs.at(20002)->activeInTree());
}

TEST_F(FunctionIcons, TheStorylineIconFollowsItsTaskAndIgnoresOthers)
{
    // Sends the progress in serialized form, heard at once, and gives back the function that the
    // icon now stands for.
    const auto report = [&](int32_t kind, int32_t percent) {
        const auto progress = make<TaskInfoSpace::msg_s_c_task_systemOpen_schedule>();
        progress->list.add(make<TaskInfoSpace::SystemOpenTask>());
        progress->list[0]->systemType = kind;
        progress->list[0]->scale = percent;
        MsgDispatch::SendMsg("STORYLINE_DEBRES_PROGRESS", Global::ProtoSerialize(progress), true);
        return icons->btnAchieveTarget->UID;
    };
    EXPECT_EQ(report(1, 40), 9527023);
    // The node keeps the name of 1300 while the icon stands for the task. Kind 2 changes nothing
    // even at 100, and kind 1 at 100 gives the icon back to 1300.
    EXPECT_THAT(namesIn(icons->FixGrid), ElementsAre("0001_1300"));
    EXPECT_EQ(report(2, 100), 9527023);
    EXPECT_EQ(report(1, 100), 1300);
}

TEST_F(FunctionIcons, ABigEventCountsDownAndEnds)
{
    bigdealDB& event = row(JsonDB::bigdealDBDict, 7);
    event._icon = "function_big_event";
    row(JsonDB::activity_name_configDBDict, 31)._id = 31;
    const auto running = ModelManager::Get<LogicLibrary::BigNewIconLogic>();
    // The same event runs twice, first with an activity that has a row and then with 0. The second
    // round would fail if the 31 of the first were left on the icon.
    for (const auto& [name, activity] : {std::pair("群仙宴", 31), {"赏灯会", 0}}) {
        event._name = name;
        event._activityID = activity;
        running->StartEvent(7, 2, 0);
        frames();
        EXPECT_EQ(read("BigNewName"), name);
        EXPECT_EQ(icons->btnBigNew->TimeLabel->text(), "00:00:02");
        EXPECT_EQ(icons->btnBigNew->activityID, activity);
        pass(2.2);
        EXPECT_EQ(running->eventID, 0);
        EXPECT_FALSE(icons->btnBigNew->node()->active());
    }
}

TEST_F(FunctionIcons, TheFirstRechargeTipUnfoldsThemAndGoesByItself)
{
    tap("Fold");
    const auto push = make<PushPanelNamespace::PushPanel>();
    // A push with another id must not bring the window, so the tip that follows is due to 10003
    // alone. It also undoes the folding: the icon's height returns to 0.
    push->nId = 10004;
    replyToWindow(67, 3, push);
    pass(1.1);
    EXPECT_FALSE(icons->firstRechargeWindow->active());

    push->nId = 10003;
    replyToWindow(67, 3, push);
    pass(1.1);
    EXPECT_TRUE(icons->firstRechargeWindow->active());
    EXPECT_EQ(heightOf(icons->btnShouChong), 0);
    pass(10);
    EXPECT_FALSE(logic->NeedShow());
}

TEST_F(FunctionIcons, OutliveRepliesThatAreEmptyOrNameTheUnknown)
{
    allowError();
    const Lines before = namesIn(icons->UpGrid);
    // These replies carry no message. Two of them, 61, 11 and 67, 3, are the ones that bring icon
    // lists and pushes in the tests above.
    for (const auto& [window, talk] :
         {std::pair{61, 11}, {67, 3}, {1002, 21}, {13, 5}, {1011, 100}, {1015, 4}})
        replyToWindow(window, talk);
    // Neither the id nor the negative countdown is a usual one. The icon is put aside under
    // unconfigure, the row keeps its names, and folding must still work afterwards.
    list(777777, -5);
    pass(1);
    EXPECT_EQ(logic->SubIconObjs.at(777777)->parent(), icons->unconfigure);
    EXPECT_EQ(namesIn(icons->UpGrid), before);
    tap("Fold");
    pass(1);
    EXPECT_EQ(heightOf(icons->btnFuLi), 720);
}

}
