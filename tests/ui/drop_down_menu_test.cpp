/*
 * Fills a drop-down menu from item ids and checks the counts in its captions, the entries below it
 * and the places of its gem levels. The fixture shows one menu beside a Hearer, whose node goes
 * into SetMenuParam so that it records which entry was clicked or refreshed. What the hero holds
 * has to be set before SetMenuParam or FreshNum, because the captions are read right after them.
 */
#include "engine/widgets/label.h"
#include "net/inter_client.h"
#include "tests/kit/screen.h"
#include "tests/ui/hearer.h"
#include "ui/widgets/drop_down_menu.h"

using testing::ElementsAre;

namespace {

class DropDown : public Screen {
protected:
    // Fifty frames pass, so that the levels have come to rest before a test reads their places.
    static void click(const Ref<DropDownMenu>& which)
    {
        tap(which->node()->find("main"));
        frames(50);
    }
    // The places are local, so the menu's own y of 300 in the gem test doesn't show in them.
    std::vector<long> levelPlaces() const
    {
        std::vector<long> places;
        for (const Ref<DropDownMenu>& level : menu->allGemMenu)
            places.push_back(std::lround(level->node()->localPosition().y));
        return places;
    }

    const Ref<Hearer> owner = add<Hearer>();
    const Ref<DropDownMenu> menu = show<DropDownMenu>("dropdownmenu");
};

TEST_F(DropDown, CountsWhatTheBagCouldMake)
{
    // A parameter that isn't a map leaves nothing to unfold, so the click has no effect.
    menu->SetMenuParam("no map", 0, owner->node(), false);
    click(menu);
    EXPECT_FALSE(menu->CurIsShow);

    hold(0, 4001, 5);
    hold(49, 4001, 4);
    hold(1000, 4001, 40);  // lies in the depot, so it doesn't count
    const ValueMap param{{"menuname", "丹药"}, {"submenus", ValueList{4002, 105001}}};
    menu->SetMenuParam(param, 0, owner->node(), false);
    // The bag holds 5 + 4 = 9 pieces of 4001, which are enough for two of 4002.
    EXPECT_EQ(menu->mMainMenuLabel->text(), "丹药 [00ff00](2)[-]");
    click(menu);
    const auto entry = menu->mSubMenuObj[0];
    EXPECT_EQ(entry->mSubMenuLabel->text(), "[F100FF]中级经验丹[-] [00ff00](2)[-]");
    EXPECT_TRUE(entry->mLittleIcon->mainTexture());

    tap(entry->node()->find("back"));
    hold(0, 4002, 1);
    hold(49, 4001, 3);
    // Three pieces are too few for one, and then the captions drop the number instead of showing a
    // zero.
    menu->FreshNum();
    frames(2);
    EXPECT_EQ(menu->mMainMenuLabel->text(), "丹药");
    EXPECT_EQ(entry->mSubMenuLabel->text(), "[F100FF]中级经验丹[-]");
    EXPECT_THAT(owner->heard.view(), ElementsAre("click 4002", "fresh 4002"));
}

TEST_F(DropDown, EntryWaitsForItsDefinition)
{
    const auto definition = ClientState::mItemDesp2.at(4002);
    ClientState::mItemDesp2.remove(4002);
    menu->SetMenuParam(ValueMap{{"submenus", ValueList{4002}}}, 0, nullptr, false);
    click(menu);
    EXPECT_EQ(menu->mSubMenuObj[0]->mSubMenuLabel->text(), "");
    ClientState::mItemDesp2.set(4002, definition);
    // No call tells the entry of the new definition; it has to find it by itself within these
    // frames.
    frames(26);
    EXPECT_EQ(menu->mSubMenuObj[0]->mSubMenuLabel->text(), "[F100FF]中级经验丹[-]");
}

TEST_F(DropDown, GemsOpenOneLevelAtATime)
{
    Global::mInterClient->mGemStoneMaxLevel = 4;
    Global::mInterClient->mGemStoneTypeMax = 2;
    Global::mInterClient->mGemStoneFusionNum = 3;
    hold(0, 130000, 7);
    hold(1, 130101, 3);
    menu->node()->setLocalPosition({0, 300});
    menu->SetMenuParam(ValueMap{{"menuname", "宝石"}}, 2, owner->node(), false);
    menu->FreshNum();
    // Three stones make one of the next level: 7 / 3 = 2 from 130000 and 3 / 3 = 1 from 130101,
    // together 3. The level below counts just its own 1.
    EXPECT_EQ(menu->mMainMenuLabel->text(), "宝石 [00ff00](3)[-]");
    EXPECT_EQ(menu->allGemMenu[1]->mMainMenuLabel->text(), "[00B1FF]3级宝石[-] [00ff00](1)[-]");

    click(menu);
    EXPECT_THAT(levelPlaces(), ElementsAre(0, -57, -114));
    click(menu->allGemMenu[0]);
    // Closed levels stand 57 apart. An open one pushes those after it down by 108 for its two
    // entries, so -57 becomes -165.
    EXPECT_THAT(levelPlaces(), ElementsAre(0, -165, -222));
    click(menu->allGemMenu[1]);
    EXPECT_THAT(levelPlaces(), ElementsAre(0, -57, -222));
    tap(menu->allGemMenu[1]->mSubMenuObj[1]->node()->find("back"));
    EXPECT_THAT(owner->heard.view(), ElementsAre("click 130102"));

    click(menu);
    click(menu);
    EXPECT_FALSE(menu->allGemMenu[1]->CurIsShow);
    EXPECT_THAT(levelPlaces(), ElementsAre(0, -57, -114));
}

}
