/*
 * Checks the frames and backgrounds that windows are drawn on: how large they become, where their
 * pieces and buttons stand, and how they follow a new request. It also covers screen anchors, the
 * explanation box and pictures that move under a window's background. The fixture owns a bare
 * panel as the parent for frames. Most expected places are worked out from the sizes given in the
 * test, so a change of layout shows up as a shifted number.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/assets/resource.h"
#include "engine/base/clock.h"
#include "engine/scene/camera.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "tests/kit/screen.h"
#include "ui/frames/pieced_frames.h"
#include "ui/frames/pub_bg.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/panels/bq_anchor.h"
#include "ui/panels/full_shield_textures.h"

using testing::ElementsAre;

namespace {

class Frames : public Screen {
protected:
    // Asks for a frame by message, as game code does, and then looks it up in the panel. The
    // lookup comes right after, so the message has to be handled before SendMsg returns.
    void show(const Ref<PubBgBlueprintParam>& param)
    {
        MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT, param, true);
        frame = panel->below<PubBgBlueprintData>();
    }

    Ref<Node> panel = Node::create("panel", root);
    Ref<PubBgBlueprintData> frame;
};

TEST_F(Frames, PanelHasOneThatFitsTheLastRequest)
{
    panel->setLayer(root->layer());
    panel->add<Panel>();
    int closed = 0;
    // The same object serves all three requests. Its fields are changed in between, and the frame
    // has to take them up again.
    const auto param = make<PubBgBlueprintParam>("商城", panel, [&] { ++closed; });
    show(param);
    param->Width = 820;
    param->Height = 615;
    param->isBgShieldClosed = true;
    show(param);
    // The second request fits the existing frame instead of adding another one.
    EXPECT_EQ(panel->childCount(), 1);
    EXPECT_EQ(frame->titleTrans->localPosition(), Vec3(0, 250));
    // The button stands 32 units inside the right edge: 820 / 2 - 32 = 378.
    EXPECT_EQ(frame->closeTrans->localPosition(), Vec3(378, 261));

    tap(frame->closeSpr->node());
    // Two requests have come by now, but a tap closes once; a handler added by each request would
    // have made this 2.
    EXPECT_EQ(closed, 1);
    frame->closeSpr->events().click(nullptr);
    frame->bgShieldSpr->events().click(nullptr);
    EXPECT_EQ(closed, 3);
    param->isBgShieldClosed = false;
    show(param);
    // Without isBgShieldClosed the handler of the earlier request must go, or a click beside the
    // window would still close it.
    EXPECT_FALSE(frame->bgShieldSpr->events().click);
}

// A view keeps its logic when more views of the same kind come.
TEST_F(Frames, EachViewHasItsOwnLogic)
{
    const Ref<Node> blueprint = builtin<Node>("pubbg");
    List<Ref<PubBGData>> views;
    for (int i = 0; i < 3; ++i)
        views.add(instantiate(blueprint, panel)->component<PubBGData>());
    const auto param = make<PubBGParam>();
    param->Parent = panel;
    for (const Ref<PubBGData>& view : views) {
        // The views share one parameter object that starts at a width of 500, so Init has to copy
        // what it needs before the next round changes it.
        param->Width += 100;
        view->Init(param);
    }
    EXPECT_THAT((std::array{views[0]->BG->width(), views[1]->BG->width(), views[2]->BG->width()}),
                ElementsAre(600, 700, 800));
    destroyNow(views[0]->node());
    // The parameter still says 800 from the last round. The second view has to take that width,
    // though the first one is gone.
    views[1]->Init(param);
    EXPECT_EQ(views[1]->BG->width(), 800);
}

TEST_F(Frames, AnchorsStandAtTheScreensEdges)
{
    const Ref<Node> outer = Node::create("outer", root), inner = Node::create("inner", outer);
    outer->setLocalPosition({100, 0});
    inner->setLocalPosition({10, 5});
    const auto anchor = Node::create("anchor", inner)->add<BQAnchor>();
    anchor->SetSide(BQAnchor::Side::Top);
    // The parents add up to (110, 5), so the anchor lies at (0, 360) seen from the root, the
    // middle of the top edge. In the same way (-750, -365) becomes (-640, -360), the lower left
    // corner.
    EXPECT_EQ(anchor->node()->localPosition(), Vec3(-110, 355));
    anchor->SetSide(BQAnchor::Side::BottomLeft);
    EXPECT_EQ(anchor->node()->localPosition(), Vec3(-750, -365));

    Global::SetUICameraSize(1.25f);
    // The anchor moves on this message, not on the change of the size alone.
    MsgDispatch::SendMsg(LocalMsgType::CHANGE_UI_SIZE, {}, true);
    const Vec3 pixel = Camera::forLayer(root->layer())->worldToScreen(anchor->node()->position());
    EXPECT_NEAR(pixel.x, 0, 0.1) << "it stays in its corner at another zoom";
    EXPECT_NEAR(pixel.y, 0, 0.1);
}

TEST_F(Frames, OlderOnesArePutTogetherFromPieces)
{
    const Ref<Node> blueprint = Node::createTemplate("pieces");
    const auto plan = blueprint->add<PieceBG>();
    for (Ref<Sprite>* piece :
         {&plan->BgSprite, &plan->LSprite, &plan->LDSprite, &plan->LTSprite, &plan->RSprite,
          &plan->RDSprite, &plan->RTSprite, &plan->TSprite, &plan->DSprite})
        *piece = Node::create("piece", blueprint)->add<Sprite>();
    // Place and size are set in the template, because the copy lays out its pieces without a
    // further call.
    plan->BgSprite->node()->setLocalPosition({10, 20});
    plan->width = 300;
    plan->height = 201;
    const auto made = instantiate(blueprint, panel)->component<PieceBG>();
    // From the background's (10, 20): the right edge is at 10 + 300 and 20 - 201 / 2, with the
    // half rounded down to 100. The bottom edge is at 10 + 150 and 20 - 201.
    EXPECT_EQ(made->RSprite->node()->localPosition(), Vec3(310, -80, 1));
    EXPECT_EQ(made->DSprite->node()->localPosition(), Vec3(160, -181));
    // Edges leave 50 units for the corners: 201 - 50 along the height and 300 - 50 along the
    // width.
    EXPECT_EQ(made->LSprite->width(), 151);
    EXPECT_EQ(made->TSprite->width(), 250);
}

TEST_F(Frames, ScaledEdgesReachBelowTheirCorners)
{
    const auto made = instantiate(builtin<Node>("bg"), root)->component<bg>();  // 560 by 380 units
    // These pieces get their size from the scale of their nodes, so place and scale together tell
    // what they cover.
    const auto covers = [](const Ref<Sprite>& piece) {
        return std::pair(piece->node()->localPosition(), piece->node()->localScale());
    };
    EXPECT_EQ(covers(made->bgSprite), std::pair(Vec3(0, -10), Vec3(560, 370, 1)));
    EXPECT_EQ(covers(made->RSprite), std::pair(Vec3(560, -370), Vec3(8, 360, 0)));
    EXPECT_EQ(covers(made->TSprite), std::pair(Vec3(555, 0), Vec3(550, 20, 1)));
    // Init lays the pieces out in another way: the background takes the full height of 380 from
    // the origin, and the right edge has its length of 360 in x instead of y.
    made->Init();
    EXPECT_EQ(covers(made->bgSprite), std::pair(Vec3(), Vec3(560, 380, 1)));
    EXPECT_EQ(covers(made->RSprite), std::pair(Vec3(560, -370), Vec3(360, 5, 1)));
}

TEST_F(Frames, ExplanationWaitsForItsPictureAlsoWhileTheGameIsPaused)
{
    const auto box = instantiate(builtin<Node>("explanationbg"), root)->component<ExplanationBG>();
    // With game time stopped, the loading sign can turn only if it goes by real time.
    Clock::setTimeScale(0);
    pass(0.15);
    Clock::setTimeScale(1);
    EXPECT_TRUE(box->ItemLoading->active());
    EXPECT_GT(distance(box->ItemLoading->localEuler(), Vec3()), 1);
    // The arrival of the texture ends the waiting, and the sign is hidden soon after.
    box->ScaleHander(make<Texture>());
    pass(0.1);
    EXPECT_FALSE(box->ItemLoading->active());
}

TEST_F(Frames, ExplanationComesBackIntoTheScreen)
{
    const auto box = instantiate(builtin<Node>("explanationbg"), root)->component<ExplanationBG>();
    // The first place is within the limits and stays. The others are pulled back in the one
    // coordinate that is too far out: x from 400 to -3, y from -300 to -136.
    for (const auto& [wanted, got] : {std::pair(Vec3(-230, 130), Vec3(-230, 130)),
                                      {Vec3(400, 130), Vec3(-3, 130)},
                                      {Vec3(-230, -300), Vec3(-230, -136)}}) {
        box->DatePanel->setLocalPosition(wanted);
        box->posHander();
        EXPECT_LT(distance(box->DatePanel->localPosition(), got), 0.01f);
    }
}

TEST_F(Frames, PicturesOfATabGoUnderItsWindowsBackground)
{
    const Ref<Node> window = instantiate(builtin<Node>("bqmenu"), root);
    const Ref<Node> tab = Node::create("tab", window->findBelow("BqMenuContent"));
    const auto picture = Node::create("picture", tab)->add<Sprite>();
    // The world position is noted first, because the picture gets a new parent and mustn't move on
    // the screen.
    const Vec3 place = picture->node()->position();
    const auto masks = make<FuBenSetTexturesUnderFullShield>(
        List<DepthWidgetPairs>{{.sprDepth = -885, .sprite = picture}}, tab);
    masks->HandleNeedMaskList(FuBenSetTexturesUnderFullShield::HandleMaskListEnum::SetDepth);
    EXPECT_EQ(picture->node()->parent(), window->findBelow("BG"));
    EXPECT_EQ(picture->depth(), -885);
    EXPECT_LT(distance(picture->node()->position(), place), 0.01f);

    // The picture hangs below the window's background by now, so it doesn't go with its tab and
    // has to be destroyed through the list.
    destroyNow(tab);
    masks->HandleNeedMaskList(FuBenSetTexturesUnderFullShield::HandleMaskListEnum::SetDestroy);
    EXPECT_TRUE(picture->node()->dying()) << "also when the tab has gone before";
}

}
