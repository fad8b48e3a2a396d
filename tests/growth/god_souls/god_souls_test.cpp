/*
 * Plays the windows in which souls are hunted, worn, stored and bought, mostly against a silent
 * server, and compares the requests they send. The answers are built by hand and given to the open
 * window, so a test decides when a wait ends and what has changed by then. Requests pile up until
 * they are read, and reading takes them away; that is why tests call requests() just before the
 * deed they judge, to drop what opening a window has sent. In the request texts a soul is named by
 * the numbers of its position and its area, where 1 is the ground and 2 the bag.
 */
#include "engine/widgets/label.h"
#include "growth/god_souls/soul_exchange.h"
#include "growth/god_souls/soul_house.h"
#include "growth/god_souls/soul_hunt.h"
#include "messages/godhoodsystem.h"
#include "messages/shopsystem.h"
#include "sandbox/growth/god_souls/god_soul_server.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/shop_itemDB.h"
#include "tests/kit/guides.h"
#include "tests/kit/playing.h"
#include "ui/dialog/tip_param.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Two souls, a box with treasure, food for souls, and remains of souls, which buy others.
constexpr int32_t lesser = 8851, finer = 8852, treasure = 8871, food = 8872, remains = 1457;

struct GodSouls : Playing {
    // Without answers from the server, a request stays open until a test replies to it. Tests that
    // need the server's own rules set server->isSilent to false again.
    GodSouls() { silenceServer(); }

    // Item 0 makes an empty place, so this describes souls as well as places that have just lost
    // theirs. The level is 1 even then; a lock has to be set on the result.
    static godSouls::Soul at(int32_t area, int32_t position, int32_t item)
    {
        const auto soul = make<godhoodsystem::posInfo>();
        soul->type = area;
        soul->pos = position;
        soul->itemid = item;
        soul->level = 1;
        return soul;
    }
    // In these tests talk 2 brings a whole list and talk 3 brings changes, which leave the places
    // they don't name as they were. An empty list is still an answer: it changes no soul but ends
    // the wait for a request.
    void tell(int32_t talk, std::initializer_list<godSouls::Soul> souls) const
    {
        const auto told = make<godhoodsystem::panelInfo_shehun>();
        for (const godSouls::Soul& soul : souls)
            told->info.add(soul);
        replyToWindow(godSouls::window, talk, told);
    }
    // The page gets its frames before the list arrives, so that its cells exist by then. Requests
    // sent while opening are not dropped here; a caller that compares requests has to do so first.
    Ref<LieHunData> openWithThreeOnTheGround() const
    {
        const auto hunt = open<LieHunData>("soulhuntpanel");
        frames();
        const auto ground = make<godhoodsystem::panelInfo_liehun>();
        for (const int32_t position : {1, 2, 3})
            ground->info.add(at(godSouls::Ground, position, lesser));
        replyToWindow(godSouls::window, 1, ground);
        return hunt;
    }
    // Acts as if the player let the soul of the first cell go over the second.
    static void dropOn(const Ref<SoulCell>& dragged, const Ref<SoulCell>& below)
    {
        // The cell below isn't handed over, just the point where the finger let go, so the page
        // itself has to find what lies there.
        dragged->dropped(dragged, below->mBg->node()->position());
    }
};

}

TEST_F(GodSouls, TheLesserIsEatenAndFoodAlways)
{
    using namespace godSouls;
    const Refusals refusals{"TIP_SHEHUNPANEL_CANNOTBESWALLOWED", "TIP_SHEHUNPANEL_CANNOTUPLEVEL",
                            "TIP_SHEHUNPANEL_CANNOTUPLEVEL2"};
    const auto let = [&](const Soul& dragged, const Soul& below) {
        // A new slot for each deed, so that nothing the last one left in it bears on the next.
        DeedSlot deed;
        meet(deed, dragged, below, refusals);
    };
    requests();
    // The soul that is eaten comes first in the request, whichever of them was dragged. Lesser
    // over finer and finer over lesser both give 1_2_2_2: position 1 of the bag goes into position
    // 2. Between equals the dragged one is eaten, hence 3_2_1_2, and food is eaten in both
    // directions, hence 4_2_1_2 twice.
    let(at(Bag, 1, lesser), at(Bag, 2, finer));
    let(at(Bag, 2, finer), at(Bag, 1, lesser));
    let(at(Bag, 3, lesser), at(Bag, 1, lesser));
    let(at(Bag, 4, food), at(Bag, 1, lesser));
    let(at(Bag, 1, lesser), at(Bag, 4, food));
    EXPECT_THAT(sent(), ElementsAre("godhoodsystem 203 1_2_2_2", "godhoodsystem 203 1_2_2_2",
                                    "godhoodsystem 203 3_2_1_2", "godhoodsystem 203 4_2_1_2",
                                    "godhoodsystem 203 4_2_1_2"));
    // Food has no soul to go into here, and a treasure box neither eats nor is eaten, so these
    // three end without a request.
    let(at(Bag, 4, food), at(Bag, 5, food));
    let(at(Bag, 6, treasure), at(Bag, 1, lesser));
    let(at(Bag, 1, lesser), at(Bag, 6, treasure));
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(GodSouls, TheFinestDevoursNoneOfItsKindNorWhatCanStillBeWorn)
{
    using namespace godSouls;
    // What gets devoured is decided by the server, so it has to answer here.
    server->isSilent = false;
    auto& all = session().role->state<sandbox::GodSouls>().all;
    for (const int32_t area : {godSouls::Ground, godSouls::Bag})
        for (const bool wearsLesser : {false, true}) {
            // The whole state is replaced in each round, since the round before has devoured part
            // of it. Positions 2 and 5 hold the same soul and differ by level alone, which shows
            // which of the two is spared.
            all = {{{area, 1}, {finer}},
                   {{area, 2}, {lesser}},
                   {{area, 3}, {finer}},
                   {{area, 4}, {food}},
                   {{area, 5}, {.item = lesser, .level = 2}}};
            if (wearsLesser)
                all[{Worn, 1}].item = lesser;
            // The second request finds what the first has left and must devour nothing more,
            // neither the second of the finest nor the soul that is kept for wearing.
            for (int time = 0; time < 2; ++time) {
                send(205, {area});
                frames();
                const auto lies = [&](int32_t position) { return all.contains({area, position}); };
                EXPECT_TRUE(lies(1) && lies(3));
                EXPECT_FALSE(lies(2) || lies(4));
                // While no lesser soul is worn, the one of level 2 stays, as it could still be put
                // on. Once one is worn, that reason is gone and it is devoured like the one at
                // position 2.
                EXPECT_EQ(lies(5), !wearsLesser) << "the better of the two";
            }
        }
}

TEST_F(GodSouls, ADropDoesWhatItsPlaceSays)
{
    const auto house = open<SheHunData>("soulhousepanel");
    frames();
    // An empty place with a lock level: it has room for a soul, so the lock is the one thing that
    // can refuse the drop.
    const auto locked = at(godSouls::Worn, 2, 0);
    locked->locklevel = 500;
    tell(2, {at(godSouls::Bag, 7, lesser), at(godSouls::Bag, 8, food), at(godSouls::Worn, 1, 0),
             locked});
    requests();
    const auto cells = shownRows<SoulCell>(house->bag_grid);
    // The list of worn places counts from 0 and the positions from 1, so [1] is the locked place
    // 2. The other drop brings food to the open place 1, and food can't be worn.
    dropOn(cells[0], house->mWearGodHoodList[1]);
    dropOn(cells[1], house->mWearGodHoodList[0]);
    EXPECT_THAT(sent(), IsEmpty());
    dropOn(cells[0], house->mWearGodHoodList[0]);
    // The first drop is still unanswered, so the second one sends nothing.
    dropOn(cells[0], house->mWearGodHoodList[0]);
    EXPECT_THAT(sent(), ElementsAre("godhoodsystem 301 2_7_1_2501")) << "once for each answer";
    // Ends the wait for the wearing; otherwise the drop on the depot would be held back as well.
    tell(3, {});
    house->OpenDepotPanel();
    frames();
    dropOn(cells[0], shownRows<SoulCell>(house->depot_grid)[3]);
    EXPECT_THAT(sent(), ElementsAre("godhoodsystem 500 7_2_1"));
}

TEST_F(GodSouls, AreOfferedOnlyForPlacesThatHisLevelOpens)
{
    constexpr int32_t house = 1139, opensFourth = 70;
    server->isSilent = false;
    // The three worn souls all differ from the one in the bag, so its kind is no obstacle and the
    // outcome depends on whether a fourth place is open. At level 69 there is none and neither the
    // cell nor the page has a red point; at 70 both have one.
    session().role->state<sandbox::GodSouls>().all = {{{godSouls::Worn, 1}, {8852}},
                                                      {{godSouls::Worn, 2}, {8853}},
                                                      {{godSouls::Worn, 3}, {8854}},
                                                      {{godSouls::Bag, 1}, {lesser}}};
    for (const int32_t level : {opensFourth - 1, opensFourth}) {
        session().role->level = level;
        const auto page = open<SheHunData>("soulhousepanel");
        pass(1.5);
        EXPECT_EQ(shownRows<SoulCell>(page->bag_grid)[0]->mRedPoint->active(),
                  level == opensFourth);
        EXPECT_EQ(RedPointTipsData::HasRedPoint(house), level == opensFourth);
        // The next round has to open the page anew, with the other level already set.
        UIManager::Close("soulhousepanel");
    }
}

TEST_F(GodSouls, ATipThatWasReadByHoldingPicksNothingUp)
{
    const auto hunt = open<LieHunData>("soulhuntpanel");
    frames();
    const auto ground = make<godhoodsystem::panelInfo_liehun>();
    // The soul lies at position 4 but shows in the first cell, so the request below proves that
    // the position is sent and not the number of the cell.
    ground->info.add(at(godSouls::Ground, 4, lesser));
    replyToWindow(godSouls::window, 1, ground);
    replyToWindow(godSouls::window, 1, ground);  // the same list again adds no second soul
    const auto cells = shownRows<SoulCell>(hunt->mItemGrid);
    EXPECT_FALSE(godSouls::isFilled(cells[1]->soul()));
    requests();
    cells[0]->OnPress(nullptr, true);
    pass(0.6);
    cells[0]->OnPress(nullptr, false);
    // Letting go after a hold also counts as a click. It belongs to the tip that was being read
    // and must not pick up the soul.
    cells[0]->ClickIcon();
    EXPECT_THAT(sent(), IsEmpty());
    cells[0]->ClickIcon();
    // The soul has been asked for already, so this click adds no second request.
    cells[0]->ClickIcon();
    EXPECT_THAT(sent(), ElementsAre("godhoodsystem 201 4"));
}

TEST_F(GodSouls, WhatRemainsOfThemIsOnlyPickedUp)
{
    const auto hunt = open<LieHunData>("soulhuntpanel");
    frames();
    const auto ground = make<godhoodsystem::panelInfo_liehun>();
    ground->info.add(at(godSouls::Ground, 1, remains));
    ground->info.add(at(godSouls::Ground, 2, lesser));
    replyToWindow(godSouls::window, 1, ground);
    const auto cells = shownRows<SoulCell>(hunt->mItemGrid);
    // Both were made with level 1, so the blank label comes from the kind of item and not from a
    // missing level.
    EXPECT_EQ(cells[0]->mLevelLab->text(), "");
    EXPECT_EQ(cells[1]->mLevelLab->text(), "Lv.1");
    requests();
    // Remains can't be dragged over anything, so a drag from start to end sends nothing, while a
    // plain click still picks them up.
    cells[0]->DragStart();
    cells[0]->DragEnd();
    EXPECT_THAT(sent(), IsEmpty());
    cells[0]->ClickIcon();
    EXPECT_THAT(sent(), ElementsAre("godhoodsystem 201 1"));
}

TEST_F(GodSouls, TheFirstTapOpensTheTipWhileAGuideLeads)
{
    const auto house = open<SheHunData>("soulhousepanel");
    frames();
    tell(2, {at(godSouls::Bag, 1, lesser)});
    const ValueList tips = hear("MatItemTip_Show_Tip");
    const auto cell = shownRows<SoulCell>(house->bag_grid)[0];
    cell->ClickIcon();
    EXPECT_EQ(tips.size(), 0);  // the tip waits, as a second tap would wear the soul
    pass(1);
    EXPECT_EQ(tips.size(), 1);
    // During a guide the tip no longer waits for a possible second tap: the count rises right
    // after the click, with no time passed.
    ModelManager::Get<LogicLibrary::GuideManagerLogic>()->isGuiding = true;
    cell->ClickIcon();
    EXPECT_EQ(tips.size(), 2);
}

TEST_F(GodSouls, TheGuideLeadsOutOnceTheSoulIsWorn)
{
    SystemOpenUtil::OpenPanel(1139);
    frames(10);
    // Empties the place before filling it, so that a soul really arrives there each time. The
    // second run would otherwise report a soul that the first had already put on.
    const auto wear = [this] {
        tell(3, {at(godSouls::Worn, 1, 0)});
        tell(3, {at(godSouls::Worn, 1, lesser)});
        pass(1.5);
    };
    const auto other = beginGuide("113901|113903");
    frames();
    wear();
    // Wearing a soul moves on just the guide that is at the step for it. This one is at 113901 and
    // stays there, though 113903 comes next in its list too.
    EXPECT_EQ(other->guideStep, 113901);
    // The first guide has to end before another begins, or the second part would not show which of
    // them moved.
    other->EndGuide(LogicLibrary::GuideManagerLogic::BrokenOff);
    frames();

    const auto guide = beginGuide("113902|113903");
    frames();
    wear();
    ASSERT_EQ(guide->guideStep, 113903);
    tap(shown("closeBtnSprite"));
    frames();
    EXPECT_FALSE(guide->isGuiding);
    EXPECT_FALSE(shown("soulhousepanel"));
}

TEST_F(GodSouls, ATipThatOutlivesItsPageDoesNothing)
{
    const auto house = open<SheHunData>("soulhousepanel");
    frames();
    tell(2, {at(godSouls::Bag, 1, lesser)});
    const ValueList tips = hear("MatItemTip_Show_Tip");
    shownRows<SoulCell>(house->bag_grid)[0]->ClickIcon();
    pass(1);
    const auto tip = tips[0].to<ValueMap>();
    UIManager::Close("soulhousepanel");
    frames();
    // Drops what closing the page may have sent, so that just the button of the leftover tip is
    // judged.
    requests();
    tip.at("buttons").to<List<Ref<ButtonParam>>>()[0]->CallBack();
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(GodSouls, WhatIsPickedUpFliesAndThenTheOthersCloseUp)
{
    const Ref<LieHunData> hunt = openWithThreeOnTheGround();
    const auto cells = shownRows<SoulCell>(hunt->mItemGrid);
    cells[0]->ClickIcon();
    // Item 0 at position 1 says that the soul has left the ground. The cell empties at once, but
    // its icon is away from its home while it flies, and the other souls keep their cells until
    // then.
    tell(3, {at(godSouls::Ground, 1, 0)});
    EXPECT_FALSE(godSouls::isFilled(cells[0]->soul()));
    EXPECT_EQ(cells[1]->soul()->pos, 2);  // the second soul is still where the finger is
    EXPECT_NE(cells[0]->mIcon->node()->localPosition(), Vec3());
    cells[1]->ClickIcon();
    tell(3, {at(godSouls::Ground, 2, 0)});  // before the first soul has arrived in the bag
    // Both flights are over by now. The one soul left, from position 3, has moved up to the first
    // cell, whose icon is back at its home, and the second cell is empty.
    pass(1);
    EXPECT_EQ(cells[0]->soul()->pos, 3);
    EXPECT_EQ(cells[0]->mIcon->node()->localPosition(), Vec3());
    EXPECT_FALSE(godSouls::isFilled(cells[1]->soul()));
}

TEST_F(GodSouls, ArePickedUpWithoutWaitingForOneAnother)
{
    const Ref<LieHunData> hunt = openWithThreeOnTheGround();
    requests();
    const auto cells = shownRows<SoulCell>(hunt->mItemGrid);
    // Pick-ups don't wait for one another, but the doubled 1 taps a cell whose soul is already
    // asked for. Four taps therefore make three requests.
    for (const int32_t place : {0, 1, 1, 2})
        cells[place]->ClickIcon();
    hunt->OneKeyLieHun();  // has to wait, since their answers would free its button
    EXPECT_THAT(sent(),
                ElementsAre("godhoodsystem 201 1", "godhoodsystem 201 2", "godhoodsystem 201 3"));
}

// All their answers look the same, so one would end the wait for another.
TEST_F(GodSouls, ArePickedUpBesideNothingElse)
{
    const Ref<LieHunData> hunt = openWithThreeOnTheGround();
    const auto cells = shownRows<SoulCell>(hunt->mItemGrid);
    // The deeds that share the pick-up's kind of answer, each with the request it sends. One
    // without a body ends in a space after its number. The drop moves position 2 over position 3,
    // both on the ground, hence 2_1_3_1.
    const std::pair<std::function<void()>, Text> deeds[] = {
        {[&] { hunt->LieHunByGold(); }, "godhoodsystem 101 "},
        {[&] { hunt->OneKeySwallow(); }, "godhoodsystem 205 1"},
        {[&] { hunt->OneKeyGet(); }, "godhoodsystem 202 "},
        {[&] { dropOn(cells[1], cells[2]); }, "godhoodsystem 203 2_1_3_1"},
    };
    requests();
    for (const auto& [act, request] : deeds) {
        cells[0]->ClickIcon();
        act();
        EXPECT_THAT(sent(), ElementsAre("godhoodsystem 201 1")) << "before " << request;
        // Answers the pick-up but leaves the soul in its place, so the cell can be clicked again
        // below and in the next round.
        tell(3, {at(godSouls::Ground, 1, lesser)});
        // Now the other way round: the deed goes first, and the click on the soul has to wait for
        // it.
        act();
        cells[0]->ClickIcon();
        EXPECT_THAT(sent(), ElementsAre(request));
        // Closes the wait for the deed, so that the next pair starts with nothing open.
        tell(3, {});
    }
}

TEST_F(GodSouls, TheEndOfTheTenHuntsFreesTheButtons)
{
    const auto hunt = open<LieHunData>("soulhuntpanel");
    frames();
    replyToWindow(godSouls::window, 1, make<godhoodsystem::panelInfo_liehun>());
    requests();
    hunt->OneKeyLieHun();
    // Sends nothing, as the first hunt is unanswered. Talk 5 then ends that wait, and the next
    // hunt goes out as 102.
    hunt->OneKeyLieHun();
    replyToWindow(godSouls::window, 5, make<godhoodsystem::Msg_S2C_GodHoodsystem_liehunInfo>());
    hunt->LieHunByHunJing();
    EXPECT_THAT(sent(), ElementsAre("godhoodsystem 103 ", "godhoodsystem 102 "));
}

TEST_F(GodSouls, ADraggedSoulLightsTheFreePlacesOfItsKind)
{
    const auto house = open<SheHunData>("soulhousepanel");
    frames();
    const auto locked = at(godSouls::Worn, 2, 0);
    locked->locklevel = 500;
    // Four places, of which one may light up: 1 is open and free, 2 is locked, 3 is taken, and 9
    // is free but of another kind.
    tell(2, {at(godSouls::Bag, 1, lesser), at(godSouls::Worn, 1, 0), locked,
             at(godSouls::Worn, 3, finer), at(godSouls::Worn, 9, 0)});
    const auto litSlots = [&] {
        std::vector<int> lit;
        for (int32_t i = 0; i < house->mWearGodHoodList.size(); ++i)
            if (house->mWearGodHoodList[i]->mTipsEffect->active())
                lit.push_back(i + 1);
        return lit;
    };
    const auto cell = shownRows<SoulCell>(house->bag_grid)[0];
    cell->DragStart();
    EXPECT_THAT(litSlots(), ElementsAre(1));
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, make<TipParam>(), true);
    EXPECT_THAT(litSlots(), IsEmpty());
    requests();
    cell->DragEnd();  // the question has taken the soul out of the player's hand
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(GodSouls, AreOfferedWhileTheyLastAndTheBagHasRoom)
{
    struct Case {
        int32_t left, most;
        Lines offers;
    };
    open<ShenHunChangeData>("soulexchangepanel");
    frames();
    const auto bag = make<godhoodsystem::panelInfo_duihun>();
    // The bag has room for three, which caps the offer.
    bag->nBagNum = 3;
    replyToWindow(godSouls::window, 4, bag);
    const ValueList heard = hear(LocalMsgType::BUYSELLITEM);
    // The third number of an offer is the smaller of what is left and the room in the bag: 1 left
    // gives 1, 4 left gives 3. With none left of five there is no offer at all, whereas 0 of 0 is
    // unlimited and gives the full 3.
    for (const auto& [left, most, offers] :
         std::vector<Case>{{0, 5, {}},
                           {1, 5, {"8851_15_1_3"}},
                           {4, 5, {"8851_15_3_3"}},
                           {0, 0, {"8851_15_3_3"}}}) {  // a limit of 0 means that there is none
        const auto counts = make<shopsystem::shopitem>();
        counts->listInfo.add(make<shopsystem::itemInfo>());
        counts->listInfo[0]->itemkey = 1501;
        counts->listInfo[0]->countleft = left;
        counts->listInfo[0]->countright = most;
        replyToWindow(101, 0, counts);
        shown<ShenHunChangeItemData>()->ShowTips();
        EXPECT_EQ(taken<Text>(heard), offers) << left << " of " << most;
    }
}

TEST_F(GodSouls, ATipWearsOnlyTheSoulThatItShows)
{
    open<SheHunData>("soulhousepanel");
    frames();
    tell(2, {at(godSouls::Bag, 1, lesser), at(godSouls::Bag, 2, lesser)});
    const ValueList tips = hear("MatItemTip_Show_Tip");
    shown<SheHunData>()->bag_grid->node()->below<SoulCell>()->ClickIcon();
    pass(1);
    const auto wear = tips[0].to<ValueMap>().at("buttons").to<List<Ref<ButtonParam>>>()[0];
    requests();
    // The button is judged when it is pressed and not when the tip was made. With a different soul
    // at position 1 it does nothing; with the same one back, it works again.
    tell(3, {at(godSouls::Bag, 1, finer)});  // another soul lies there now
    wear->CallBack();
    EXPECT_THAT(sent(), IsEmpty());
    tell(3, {at(godSouls::Bag, 1, lesser)});
    wear->CallBack();
    // The last number is 0, where a drop names the place it fell on.
    EXPECT_THAT(sent(), ElementsAre("godhoodsystem 301 2_1_0"));
}

TEST_F(GodSouls, AreAskedForAgainAfterAnotherWindow)
{
    constexpr int32_t house = 1139, exchange = 1141, realm = 1176;
    for (const auto& [page, request] : {std::pair(house, 300), {exchange, 400}}) {
        SystemOpenUtil::OpenPanel(page);
        frames(10);
        SystemOpenUtil::OpenPanel(realm);
        frames(10);
        // Drops the requests made when the page was first opened, so the one counted below can
        // only come from its return.
        requests();
        tap("closeBtnSprite");
        frames(10);
        EXPECT_EQ(requests(godSouls::server, request).size(), 1);
    }
}

TEST_F(GodSouls, AreSoldByTheNamesOfTheShop)
{
    // The tables are changed before the page opens, as it takes the name of the goods and the icon
    // of their price from there. The price is paid in remains, hence their icon.
    row(JsonDB::shop_itemDBDict, 1501)._name = "三缕残魂";
    row(JsonDB::itemdefDBDict, remains)._icon_id = 4001;
    open<ShenHunChangeData>("soulexchangepanel");
    frames(10);
    const auto goods = shown<ShenHunChangeItemData>();
    EXPECT_EQ(read(goods->mNameLab->node()), "三缕残魂");
    EXPECT_THAT(goods->mPriceIcon->mainTexture()->name(), testing::HasSubstr("data/i/4001"));
}

TEST_F(GodSouls, EachAnswerThatBringsSoulsIsHeardOnce)
{
    open<SheHunData>("soulhousepanel");
    frames();
    const ValueList sounds = hear(LocalMsgType::PLAY_SOUND);
    tell(2, {at(godSouls::Bag, 1, lesser), at(godSouls::Bag, 2, lesser)});
    // One sound for the whole list, though it brings two souls. The emptied place that follows
    // adds none, and the soul that then fills it adds the second.
    EXPECT_THAT(texts(sounds), ElementsAre("dressequip"));
    tell(3, {at(godSouls::Bag, 1, 0)});
    EXPECT_EQ(sounds.size(), 1);
    tell(3, {at(godSouls::Bag, 1, finer)});
    EXPECT_EQ(sounds.size(), 2);
}

// Leaves the server awake, unlike the fixture above, so picking up goes through its own rules.
struct LocalSouls : Playing {};

TEST_F(LocalSouls, ABoxAmongThemBecomesACrystal)
{
    constexpr int32_t crystal = 1459;
    const sandbox::Role& role = *session().role;
    role.state<sandbox::GodSouls>().all = {{{godSouls::Ground, 1}, {.item = treasure}}};
    // The role may own crystals from the start, so the test compares with this count.
    const int64_t had = role.state<sandbox::Belongings>().count(crystal);
    Global::SendLuaMsg(godSouls::server, 201, Text("1"));
    frames();
    EXPECT_EQ(role.state<sandbox::Belongings>().count(crystal), had + 1);
    EXPECT_TRUE(role.state<sandbox::GodSouls>().all.empty());
}
