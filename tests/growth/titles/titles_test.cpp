/*
 * Plays a player at the title panel and at the dialog that names a title, with the test speaking
 * for the server. Messages go to window 22: number 0 tells all states, 1 a single one, 2 the marks
 * on tabs and 3 the answer for the dialog. Taps come back as requests under "title", and reading
 * those also takes them away. Rows are read through the panel pointer, so openPanelOfTitles has to
 * run before listed.
 */
#include "engine/widgets/label.h"
#include "growth/titles/title_naming.h"
#include "growth/titles/title_panel.h"
#include "growth/titles/title_tab.h"
#include "messages/TitleSystem.h"
#include "protocol/records/item.h"
#include "sandbox/items/belongings_server.h"
#include "tables/titleDB.h"
#include "tests/kit/moved_lists.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int32_t token = 1291, otherToken = 4002, bagPlace = 12;

// The veteran's panel of titles, before a server that says only what the test says.
struct TitlesPanel : Playing {
    TitlesPanel()
    {
        silenceServer();
        // Starts without the token, since the custom title behaves differently once it is in the
        // bag. The bag can still be changed after the server is silenced, which lay depends on as
        // well.
        take(token);
    }
    void openPanelOfTitles()
    {
        panel = open<TitleData>("titlepanel");
        frames();
        // Throws away what opening the panel has sent, so that a later check sees only the
        // requests of its own taps.
        requests();
    }
    void take(int32_t item) const
    {
        // Walks over a clone because emptying a place changes the bag that is being searched.
        for (const auto& [position, held, _] : client->BagItemDic.clone())
            if (held->mTypeID == item)
                part<sandbox::BelongingsServer>().put(session(), position, nullptr);
        frames();
    }
    void lay(int32_t position, int32_t item) const
    {
        part<sandbox::BelongingsServer>().put(session(), position,
                                              sandbox::Belongings::makeItem(item));
        frames();
    }
    // Opens the dialog of a token in the bag, which renames a title that the player already has.
    void useToken() const
    {
        // Must come before the dialog opens, as the dialog is handed the item that the client
        // finds at this place.
        lay(bagPlace, token);
        open<TitleTipPanelData>(
            "titletippanel",
            ValueMap{{"clickType", 0}, {"interitem", client->BagItemDic.at(bagPlace)}});
        const auto answer = make<TitleSystem::S_C_TitleIsAct>();
        answer->nTitleId = 1009;
        answer->nState = 2;
        answer->customName = "旧名";
        replyToWindow(22, 3, answer);
    }
    // State 1 can be activated, 2 is owned and can be worn, 3 is worn already;
    // ATitleIsActivatedAndThenWorn walks through them in that order.
    static Ref<TitleSystem::titleInfo> info(int32_t title, int32_t state, const Text& name = "")
    {
        const auto told = make<TitleSystem::titleInfo>();
        told->id = title;
        told->state = state;
        if (!name.empty())
            told->customName = name;
        return told;
    }
    void tell(std::initializer_list<Ref<TitleSystem::titleInfo>> infos) const
    {
        const auto states = make<TitleSystem::titlestate>();
        for (const auto& told : infos)
            states->statelist.add(told);
        replyToWindow(22, 0, states);
    }
    // Takes pairs of a tab's number and its count; a count of 0 puts the tab's red point out.
    void mark(std::initializer_list<std::pair<int32_t, int32_t>> tabs) const
    {
        const auto marks = make<TitleSystem::labelRedPoint>();
        for (const auto& [tab, count] : tabs) {
            marks->labelRedPointList.add(make<TitleSystem::labelRedPointInfo>());
            marks->labelRedPointList.back()->id = tab;
            marks->labelRedPointList.back()->num = count;
        }
        replyToWindow(22, 2, marks);
    }
    // Gives the names in the order of the rows. A tab that isn't open has no rows, so its list is
    // empty.
    Lines listed(int32_t tab) const
    {
        Lines names;
        for (const auto& row : shownRows<TitleObjData>(panel->tabs[tab]->titles_grid))
            names.push_back(row->label_Font->text());
        return names;
    }

    Ref<TitleData> panel;
};

}

TEST_F(TitlesPanel, ListsTheOwnOnesAndThoseOfAKindTheReadyFirst)
{
    // With this job the title drops out of the growth tab, which leaves three rows where other
    // tests find four.
    row(JsonDB::titleDBDict, 1004)._job = 77;
    openPanelOfTitles();
    // 1003 is only ready, so it is missing among the player's own titles but leads the growth tab.
    // 1005 is owned but of another kind, so it appears in the own tab alone.
    tell({info(1001, 2), info(1002, 3), info(1003, 1), info(1005, 2)});
    tap("我的称号");
    EXPECT_THAT(listed(0), ElementsAre("小有所成", "初出茅庐", "身手不凡"));
    tap("成长称号");
    EXPECT_THAT(listed(1), ElementsAre("名动一方", "初出茅庐", "小有所成"));
    EXPECT_THAT(listed(0), IsEmpty()) << "one tab is open at a time";
    EXPECT_EQ(read("titleName_lbl"), "名动一方");
}

TEST_F(TitlesPanel, BeginsWithTheWornOneThoughItIsntListed)
{
    row(JsonDB::titleDBDict, 1005)._t_display = 0;
    // Set before the panel opens, because the panel picks its first title then. The row above
    // keeps that title out of the lists, so the name can't come from a listed row.
    hero().mUsedTitles[0] = 1005;
    openPanelOfTitles();
    EXPECT_EQ(read("titleName_lbl"), "身手不凡");
}

TEST_F(TitlesPanel, OnlyAnotherOnesAttributesBeginAtTheirStart)
{
    openPanelOfTitles();
    tap("成长称号");
    tap("titlerow/初出茅庐");
    moveLists({panel->single_grid});
    // Remembers where the attributes were moved to. Tapping the same title again must keep that
    // place, while another title puts the list back to zero.
    const auto way = waysOf({panel->single_grid});
    tap("titlerow/初出茅庐");
    EXPECT_EQ(waysOf({panel->single_grid}), way);
    tap("titlerow/小有所成");
    EXPECT_EQ(waysOf({panel->single_grid}), std::vector{Vec2()});
}

TEST_F(TitlesPanel, ATitleIsActivatedAndThenWorn)
{
    openPanelOfTitles();
    tell({info(1003, 1)});
    tap("成长称号");
    tap("sprite_UseButton");
    // The second tap comes before any answer and must not send a second request.
    tap("sprite_UseButton");
    EXPECT_THAT(sent(), ElementsAre("title 101 1003"));
    replyToWindow(22, 1, info(1003, 2));
    tap("sprite_UseButton");
    EXPECT_THAT(sent(), ElementsAre("title 102 1003"));
    replyToWindow(22, 1, info(1003, 3));
    EXPECT_EQ(read("label_btnLbael"), "已佩戴");
    tap("sprite_UseButton");
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(TitlesPanel, TheFirstMarksOpenTheirTabAndLaterOnesLeaveThePlayerAlone)
{
    openPanelOfTitles();
    // Tab 1 has nothing to mark and number 9 is passed over despite its count of 4, so tab 2
    // opens.
    mark({{1, 0}, {9, 4}, {2, 1}});
    EXPECT_THAT(listed(2), testing::SizeIs(3));
    EXPECT_TRUE(panel->tabs[2]->redPoint_go->active());
    tap("成长称号");
    // Tab 3 is marked now, but the player has chosen a tab himself and stays there; only the red
    // points change.
    mark({{2, 0}, {3, 1}});
    EXPECT_FALSE(panel->tabs[2]->redPoint_go->active());
    EXPECT_THAT(listed(1), testing::SizeIs(4));
}

TEST_F(TitlesPanel, WithoutAnyMarkTheFirstTabOpens)
{
    openPanelOfTitles();
    mark({{1, 0}, {2, 0}});
    // The tab that opens here is number 1, the growth titles, and not number 0 with the player's
    // own.
    EXPECT_THAT(listed(1), testing::SizeIs(4));
}

TEST_F(TitlesPanel, ALentTitleShowsTheTimeThatIsLeft)
{
    openPanelOfTitles();
    const auto lent = info(1008, 2);
    // Only the largest unit is shown: 90061 seconds are a day, an hour, a minute and a second, and
    // read as one day. Minutes have two digits and don't fall below one, so 2 seconds still read
    // as 01. The spare second keeps the words steady while frames pass.
    for (const auto& [seconds, words] :
         {std::pair(90061, "1天"), {7201, "2小时"}, {541, "09分钟"}, {2, "01分钟"}}) {
        lent->ostime = seconds;
        replyToWindow(22, 1, lent);
        if (!shown("titlerow"))
            tap("限时称号");
        EXPECT_EQ(read("label_time"), words);
    }
    pass(2);
    EXPECT_EQ(read("label_time"), "已过期");
}

TEST_F(TitlesPanel, ACustomTitleIsReadyWithItsItemAndGetsAName)
{
    openPanelOfTitles();
    tap("定制称号");
    tap("sprite_UseButton");
    EXPECT_FALSE(shown("titletippanel"));
    give(token, 1);
    tap("sprite_UseButton");
    frames();
    // The dialog asks about the title as it opens. No answer is given here, and the name can be
    // sent all the same.
    EXPECT_EQ(sent<TitleSystem::C_S_CheckTitleIsAct>("title", 104)->nTitleId, 1009);
    type("inputFiled", "云游");
    tap("titletippanel/确定");
    const auto wish = sent<TitleSystem::C_S_ActCustomTitle>("title", 103);
    EXPECT_EQ(wish->nTitleId, 1009);
    EXPECT_EQ(wish->sCustomName, "云游");
    EXPECT_FALSE(shown("titletippanel"));
}

TEST_F(TitlesPanel, RenamingAnOwnTitleAsksFirst)
{
    useToken();
    EXPECT_EQ(read("titletippanel/titleName_lbl"), "旧名");
    tap("titletippanel/确定");
    frames();
    EXPECT_THAT(requests("title", 103), IsEmpty());
    tap("commtip/确定");
    frames();
    const auto wish = sent<TitleSystem::C_S_ActCustomTitle>("title", 103);
    // A renaming names the place of the token and leaves the title at 0. The name is empty because
    // nothing was typed.
    EXPECT_EQ(wish->nItemPosition, bagPlace);
    EXPECT_EQ(wish->nTitleId, 0);
    EXPECT_EQ(wish->sCustomName, "");
}

TEST_F(TitlesPanel, ANameThatWasClearedAgainStaysAsItWas)
{
    useToken();
    type("inputFiled", "云游");
    type("inputFiled", "");
    tap("titletippanel/确定");
    frames();
    tap("commtip/确定");
    // A field that was typed in and emptied sends the old name, unlike an untouched one, which
    // sends an empty name.
    EXPECT_EQ(sent<TitleSystem::C_S_ActCustomTitle>("title", 103)->sCustomName, "旧名");
}

TEST_F(TitlesPanel, NoOtherItemIsUsedUpForATitle)
{
    useToken();
    tap("titletippanel/确定");
    frames();
    // Swaps the item while the question is still open. The request would carry only the place, so
    // confirming it now has to close the dialog without sending anything.
    lay(bagPlace, otherToken);
    tap("commtip/确定");
    EXPECT_FALSE(shown("titletippanel"));
    EXPECT_THAT(requests("title", 103), IsEmpty());
}
