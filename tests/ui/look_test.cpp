/*
 * Checks how things look and where they stand: chosen tabs, a finished piece, backdrops, notices,
 * long texts and a centred dialog. The tests set up widgets or load real layouts, apply the helper
 * and then compare positions, sizes and sprite names with the room that there is. Where a helper
 * changes something that must come back, the test also goes the way back and compares it with the
 * state before.
 */
#include "engine/assets/resource.h"
#include "tests/kit/screen.h"
#include "ui/kit/backdrop.h"
#include "ui/kit/finished.h"
#include "ui/kit/tabs.h"
#include "ui/panels/bq_anchor.h"
#include "ui/tips/notice_places.h"

namespace {

struct Look : Screen {};

TEST_F(Look, TheChosenTabIsGoldAndItsWordsCanBeRead)
{
    const List<Ref<Sprite>> tabs{add<Sprite>(), add<Sprite>()};
    for (const char* kind : {"side_tab", "top_tab"}) {
        for (const Ref<Sprite>& tab : tabs) {
            tab->setSpriteName(kind);
            // The same two sprites serve both kinds, so a label is added only in the first round.
            if (!tab->node()->below<Label>())
                addNode(tab->node())->add<Label>();
        }
        // The second tab is chosen first, so that its name must lose "_chosen" again when the
        // first one follows.
        markTabs(tabs, 1);
        markTabs(tabs, 0);
        EXPECT_EQ(tabs[0]->spriteName(), Text(kind) + "_chosen");
        EXPECT_EQ(tabs[1]->spriteName(), kind);
        EXPECT_EQ(tabs[0]->node()->below<Label>()->ground(), Ground::Paper);
        EXPECT_EQ(tabs[1]->node()->below<Label>()->ground() == Ground::Dark,
                  kind == Text("top_tab"));
    }
}

TEST_F(Look, WhatIsFinishedStandsAloneUntilAnotherIsChosen)
{
    const Ref<Node> piece = addNode(panel), arrow = addNode(panel);
    piece->setLocalPosition({-170, 40});
    const auto finished = add<Finished>();
    finished->piece = piece;
    finished->way = {arrow};
    // Showing it twice must not take the centred place for the original one; otherwise the piece
    // could not return to -170 below.
    for (int i = 0; i < 2; ++i) {
        showFinished(finished->node(), true);
        EXPECT_TRUE(finished->node()->active() && !arrow->active());
        EXPECT_EQ(piece->localPosition(), (Vec3{0, 40}));
    }
    showFinished(finished->node(), false);
    EXPECT_TRUE(!finished->node()->active() && arrow->active());
    EXPECT_EQ(piece->localPosition(), (Vec3{-170, 40}));
}

TEST_F(Look, ABackdropFillsAnyPlaceWithoutBeingStretched)
{
    const Ref<Texture> hills = builtin<Texture>("Stages/dusk");
    for (const auto& [width, height] : {std::pair(900, 240), {340, 510}}) {
        const auto picture = add<TextureWidget>();
        picture->setMainTexture(hills);
        picture->setSize(width, height);
        picture->node()->add<Backdrop>();
        const Rect shown = picture->uv();
        // One side of the texture is used in full and the other is cut. A square picture in 900 by
        // 240 would show its whole width and 240 / 900 = 0.27 of its height.
        EXPECT_EQ(std::max(shown.width, shown.height), 1);
        // Compares the proportions of the shown part with those of the place, multiplied crosswise
        // to do without a division.
        EXPECT_NEAR(shown.width * float(hills->width()) * float(height),
                    shown.height * float(hills->height()) * float(width), 1);
        EXPECT_EQ(shown.y, 0) << "the ground is in sight";
        EXPECT_NEAR(shown.x + shown.width / 2, 0.5, 0.001);
    }
}

TEST_F(Look, NoticesKeepOffWindows)
{
    const float overTheWorld = noticePlaces::notice().y;
    // Positions are centres, so half a height is added or taken off to compare edges: the lower
    // edge of one notice must not go below the upper edge of the other.
    EXPECT_GE(noticePlaces::power().y - 22, noticePlaces::news().y + 20);
    constexpr float smallButtons = 187;
    EXPECT_GE(noticePlaces::gain(0).to.y - 15, -360 + smallButtons);
    EXPECT_GE(noticePlaces::gain(1).to.y, noticePlaces::gain(0).to.y + 30);
    // The caption lies at -59 and reaches from -77 to -41: the third gain must end below it and
    // the notice must begin above it.
    constexpr float autoCombat = -360 + 301;  // the caption of automatic combat, 36 units high
    EXPECT_GE(autoCombat - 18, noticePlaces::gain(2).to.y + 15);
    EXPECT_GE(overTheWorld - 18, autoCombat + 18);
    UIManager::Open("plainpanel");
    frames(1);
    EXPECT_LT(noticePlaces::notice().y, -320);
    EXPECT_GT(overTheWorld, -320);
    EXPECT_GT(noticePlaces::power().x, 100);
    EXPECT_GT(noticePlaces::news().y, 310);
    EXPECT_LT(noticePlaces::news().x + 354, noticePlaces::power().x - 220) << "they are as wide";
    // The set keeps different x values only, so six gains at once must share three columns.
    std::set<float> columns;
    for (int32_t gain = 0; gain < 6; ++gain)
        columns.insert(noticePlaces::gain(gain).to.x);
    EXPECT_EQ(columns.size(), 3);
    UIManager::Close("plainpanel");
    EXPECT_EQ(noticePlaces::notice().y, overTheWorld);
}

TEST_F(Look, WhatTablesTellStaysInItsPlaceAndCanBeRead)
{
    const struct {
        const char *layout, *label;
        int length;  // in characters
        Vec2 place;
    } texts[] = {{"storynarrationpanel", "labelTalkContent", 60, {1000, 64}},
                 {"friendpanel", "alert_lbl", 60, {610, 60}},
                 {"storylinedebrisrow", "desp_lbl", 16, {196, 56}},
                 {"spiritequipleftitem", "lockCondition_lbl", 15, {130, 40}},
                 {"treasurehuntrecorditem", "desc_lbl", 26, {260, 42}},
                 {"notenoughtips", "tips_lbl", 24, {344, 60}}};
    for (const auto& [layout, name, length, place] : texts) {
        SCOPED_TRACE(layout);
        const auto label = copyOf(layout)->findBelow(name)->component<Label>();
        Text words;
        for (int i = 0; i < length; ++i)
            words += "字";
        // Narrows the label to its place but keeps a width that is smaller already, so the text
        // must break its lines within both.
        label->setWidth(std::min(label->width(), int(place.x)));
        label->setText(words);
        EXPECT_LE(label->printedSize().x, place.x);
        EXPECT_LE(label->printedSize().y, place.y);
        // A text could also fit by being printed tiny, hence the least width for a character.
        EXPECT_GE(label->charBoxes()[0].box.width, 15);
    }
}

TEST_F(Look, ADialogOfAPageStandsInTheMiddleOfTheScreen)
{
    const Ref<Node> page = addNode(panel);
    page->setLocalPosition({77, -23});
    const Ref<Node> dialog = addNode(page);
    // The dialog gets its component while it is inactive, so it takes its place when it is shown.
    // The result is the page's offset with its sign turned, which puts it at the panel's origin.
    dialog->setActive(false);
    dialog->add<ScreenMiddle>();
    dialog->setActive(true);
    EXPECT_EQ(dialog->localPosition(), (Vec3{-77, 23}));
}

}
