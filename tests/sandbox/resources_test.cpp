#include "engine/assets/resource.h"
#include "engine/platform/device.h"
#include "engine/render/sprite_book.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/touch_target.h"
#include "items/cells/item_cells.h"
#include "sandbox/tour/shot.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/kit_test.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

struct PackagedTemplate : KitTest, testing::WithParamInterface<Text> {};

// These templates are frames, whose cross does nothing until a window binds it.
constexpr std::string_view frameTemplates[] = {"bg", "piecebg", "explanationbg", "pubbgblueprint",
                                               "pubyybgblueprint"};

Lines deafCrosses()
{
    Lines deaf;
    for (const Ref<Sprite>& sprite : findNode("UI")->allBelow<Sprite>()) {
        const bool isCross =
            sprite->spriteName() == "btn_2jjmgbj1" || sprite->spriteName() == "btn_gb";
        if (isCross && !hearsClicks(sprite->node()) && !hearsClicks(sprite->node()->parent()))
            deaf.push_back(sprite->node()->parent()->name() + "/" + sprite->node()->name());
    }
    return deaf;
}

TEST_P(PackagedTemplate, ShowsWithoutAnErrorOrADeafCross)
{
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    EXPECT_TRUE(sandbox::draw(GetParam(), Device::dataPath() + "/picture.png"));
    EXPECT_THAT(texts(notices), Not(Contains(HasSubstr("级开启")))) << "it stays closed";
    if (findNode("UI") &&
        std::ranges::find(frameTemplates, GetParam()) == std::end(frameTemplates)) {
        EXPECT_THAT(deafCrosses(), testing::IsEmpty());
    }
}

INSTANTIATE_TEST_SUITE_P(Named, PackagedTemplate, testing::ValuesIn(sandbox::packagedTemplates()),
                         [](const auto& info) { return info.param; });

struct PackagedLayouts : KitTest {};

// An outline makes light words readable on scenery, but fills the letters of dark ones on paper.
TEST_F(PackagedLayouts, OutlineLightWordsOnly)
{
    std::set<Text> smeared;
    for (const Text& name : sandbox::packagedTemplates())
        for (const Ref<Label>& label : builtin<Node>(name)->allBelow<Label>(true))
            if (label->effectStyle() != engine::Effect::None &&
                engine::groundFor(label->color()) == engine::Ground::Paper)
                smeared.insert(name + "/" + label->node()->name());
    EXPECT_THAT(smeared, testing::IsEmpty());
}

// Returns whether a list grows sideways as it gets more rows, and not downwards.
bool growSideways(const ChildLayout& rows)
{
    if (const auto table = dynamic_cast<const Table*>(&rows))
        return table->columns == 0;
    const auto& grid = dynamic_cast<const Grid&>(rows);
    return (grid.arrangement == Grid::Arrangement::Horizontal) == (grid.perLine == 0);
}

TEST_F(PackagedLayouts, MoveListsTheWayTheirRowsStand)
{
    std::set<Text> stuck;
    for (const Text& name : sandbox::packagedTemplates())
        for (const Ref<ScrollView>& list : builtin<Node>(name)->allBelow<ScrollView>(true))
            for (const Ref<Node>& child : list->node()->children())
                if (const auto rows = child->component<ChildLayout>();
                    rows && !(growSideways(*rows) ? list->canMoveX() : list->canMoveY()))
                    stuck.insert(name + "/" + list->node()->name());
    EXPECT_THAT(stuck, testing::IsEmpty());
}

// An operator's tables and messages may hold more entries than the local ones. So a grid that the
// code fills must scroll, or its layout must say how many cells have room.
TEST_F(PackagedLayouts, HaveRoomForAnyNumberOfCells)
{
    const Grid standard;
    std::set<Text> cramped;
    for (const Text& name : sandbox::packagedTemplates())
        for (const Ref<Grid>& grid : builtin<Node>(name)->allBelow<Grid>(true)) {
            const bool isUsed =
                grid->cellWidth != standard.cellWidth || grid->cellHeight != standard.cellHeight;
            const auto list = grid->node()->above<ScrollView>();
            const bool scrolls =
                list && (growSideways(*grid) ? list->canMoveX() : list->canMoveY());
            const Ref<Node> parent = grid->node()->parent();
            const bool seemsToScroll = parent && parent->name().ends_with("_sv");
            if ((isUsed && grid->node()->childCount() == 0 && !scrolls && grid->room < 0) ||
                (seemsToScroll && !list))
                cramped.insert(name + "/" + grid->node()->name());
        }
    EXPECT_THAT(cramped, testing::IsEmpty());
}

// Frames and strips don't count, as they are drawn to be stretched. Nor does the sprite "icon", in
// whose place the code shows another picture.
TEST_F(PackagedLayouts, KeepTheProportionsOfPictures)
{
    constexpr float mostStretched = 1.6f;
    const auto& book = engine::SpriteBook::standard();
    std::set<Text> drawn, squeezed;
    for (const auto& folder :
         std::filesystem::directory_iterator(Device::packagePath() + "/sprites"))
        if (folder.is_directory() && folder.path().filename() != "frames")
            for (const auto& [sprite, svg] : book.drawingsIn(folder.path().filename()))
                if (svg.find("data-border") == Text::npos && sprite != "icon")
                    drawn.insert(sprite);
    ASSERT_FALSE(drawn.empty());
    for (const Text& name : sandbox::packagedTemplates())
        for (const Ref<Sprite>& sprite : builtin<Node>(name)->allBelow<Sprite>(true)) {
            if (!drawn.contains(sprite->spriteName()))
                continue;
            const Vec2 own = book.size(sprite->atlas()->name(), sprite->spriteName());
            const float stretch = sprite->width() * own.y / (sprite->height() * own.x);
            if (std::max(stretch, 1 / stretch) > mostStretched)
                squeezed.insert(name + "/" + sprite->node()->name());
        }
    EXPECT_THAT(squeezed, testing::IsEmpty());
}

// An operator may give more rewards than the local tables do. On these panels a row of rewards
// stands beside a button, which the rewards must not cover.
struct RewardPlace {
    const char *panel, *grid, *button;
};
constexpr RewardPlace rewardPlaces[] = {
    {"immortalwarpanel", "award_grid", "enter_btn"},
    {"matchaccountpanel", "award_grid", "exit_btn"},
    {"matchpanel", "own/items_grid", "GetMyRewardCollider"},
    {"viplevelpanel", "award_grid", "active_btn"},
    {"legendpanel", "award_grid", "get_btn"},
    {"vipprivilegecardpanel", "activeAward_grid", "activeGet_btn"},
    {"vipprivilegecardpanel", "dailyAward_grid", "dailyGet_btn"},
    {"bbflpanel", "ItemsGrid", "get_btn"},
    {"storylinsectiondetailpanel", "firstPassReward_grid", "challenge_btn"},
    {"fracturecave", "m_rewardParentGrid", "rankAward_btn"},
    {"deadhelppanel", "rewardItemTran", "help_btn"},
    {"activityexchange", "source_grid", "claim_spr"},
};

struct TwelveRewards : KitTest, testing::WithParamInterface<RewardPlace> {};

TEST_P(TwelveRewards, AreDraggedIntoSightBesideTheButton)
{
    const auto& [panel, grid, button] = GetParam();
    ASSERT_TRUE(sandbox::draw(panel, Device::dataPath() + "/picture.png"));
    Rewards twelve;
    twelve.entries.resize(12, {19011, 1});
    showRewards(sandbox::Finger::shown(grid), twelve);
    findNode(button)->setActive(true);  // the sample hides the button if the rewards are claimed
    frames();
    EXPECT_TRUE(sandbox::Finger::reachable(button));
    EXPECT_TRUE(dragToLast(Text(grid) + "/mQua", {-150, 0}));
    EXPECT_TRUE(sandbox::Finger::reachable(button));
}

INSTANTIATE_TEST_SUITE_P(Of, TwelveRewards, testing::ValuesIn(rewardPlaces), [](const auto& info) {
    Text name = Text(info.param.panel) + "_" + info.param.grid;
    std::ranges::replace(name, '/', '_');
    return name;
});

}
