/*
 * Covers two windows beside the mount's main pages: the list of elixirs used and the soaring
 * offer. Both tests tap a button, hand the panel a server message and compare the text or the
 * requests that follow.
 */
#include "engine/widgets/label.h"
#include "growth/mounts/attribute_add_item_used_panel_data.h"
#include "growth/mounts/soaring/mount_soaring_panel_data.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"
#include "protocol/records/mount.h"
#include "tables/MountAttrElixirDB.h"
#include "tests/growth/mounts/mount_pages.h"

using testing::ElementsAre;

namespace {

struct MountExtras : MountPages {
    static constexpr int32_t lifePill = 8261;

    MountExtras() : MountPages(Beginner) {}
    static Text elixirLines() { return shown<AttributeAddItemUsedPanelData>()->desp_lbl->text(); }
};

}

TEST_F(MountExtras, ElixirsAreLimitedByTheGrade)
{
    // Leaves one elixir row, so that the text consists of a single line.
    empty(JsonDB::MountAttrElixirDBDict);
    row(JsonDB::MountAttrElixirDBDict, 1)._itemId = lifePill;
    // Fixes the patterns, so the expected lines rest on the numbers alone.
    tip("P&A_A_I_U_P&4", "{1}/{2}{3}");
    tip("P&A_A_I_U_P&6", " +{0}");
    openPage(Feeding);
    const auto panel = make<Mount::S_C_AttrElixirPanel>();
    panel->elixirData.add(make<Mount::AttrElixirUseData>());
    panel->elixirData[0]->nItemId = lifePill;
    panel->elixirData[0]->nCount = 3;
    panel->attrList = values({{1, 360}});

    // Each limit pairs a grade with a count, and the mount has grade 1. {1, 5}, {2, 8} gives 3
    // used of 5 and a gain of 8 - 5 = 3 at the next grade. A gain of zero or a missing next grade
    // prints nothing; a missing limit for the own grade counts as 0.
    const struct {
        std::vector<DBVector2> limits;
        const char* line;
    } cases[] = {
        {{{1, 5}, {2, 8}}, "3/5 +3"},
        {{{1, 5}, {2, 5}}, "3/5"},
        {{{2, 8}}, "3/0 +8"},
        {{{1, 5}}, "3/5"},
    };
    for (const auto& [limits, line] : cases) {
        row(JsonDB::MountAttrElixirDBDict, 1)._limit = List<DBVector2>(std::span(limits));
        tap("shuxingDan_btn");
        tell(25, panel);
        EXPECT_EQ(elixirLines(), line);
        EXPECT_EQ(shown("mountelixirs/none_tf"), nullptr);
        tap("mountelixirs/close_btn");
    }
    tap("shuxingDan_btn");
    // The limits of the last case still hold, hence "0/5" for an empty answer.
    tell(25, make<Mount::S_C_AttrElixirPanel>());
    EXPECT_EQ(elixirLines(), "0/5");
    EXPECT_NE(shown("mountelixirs/none_tf"), nullptr);
}

TEST_F(MountExtras, WhatWasPaidIsClaimedOnce)
{
    const auto offer = make<GameActivity2::S_C_MountSoaringPanel>();
    offer->nRechargeType = 61;
    offer->nReceiveState = 1;
    offer->awards.add(make<CommonSpace::ItemNode>());
    offer->awards[0]->nItemID = lifePill;
    requests();
    open<MountSoaringPanelData>("mountsoaringpanel");
    tap("buy_btn");  // before the offer has come
    // The 1050 is the question sent on opening; the early tap adds nothing to it.
    EXPECT_THAT(sent(), ElementsAre("GameActivity 1050 "));
    replyToWindow(61, 159, offer);
    EXPECT_EQ(read("buyBtn_lbl"), "领取");
    tap("buy_btn");
    tap("buy_btn");
    EXPECT_THAT(sent(), ElementsAre("GameActivity 1051 "));
    // The message has no body, so the panel has to ask for the offer again.
    replyToWindow(65, 4);  // tells that a payment has arrived
    EXPECT_THAT(sent(), ElementsAre("GameActivity 1050 "));
}
