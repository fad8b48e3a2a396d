#include "core/event_bus.h"
#include "core/event_ids.h"
#include "engine/label.h"
#include "engine/panel.h"
#include "engine/resource.h"
#include "tests/ui/screen.h"
#include "ui/frames/pub_bg.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/framework/bq_anchor.h"

using testing::ElementsAre;

namespace {

class Frames : public Screen {
protected:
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
    const auto param = make<PubBgBlueprintParam>("商城", panel, [&] { ++closed; });
    show(param);
    param->Width = 820;
    param->Height = 615;
    param->isBgShieldClosed = true;
    show(param);
    EXPECT_EQ(panel->childCount(), 1);
    EXPECT_EQ(frame->titleTrans->localPosition(), Vec3(0, 243));
    EXPECT_EQ(frame->closeTrans->localPosition(), Vec3(378, 261));

    tap(frame->closeSpr->node());
    EXPECT_EQ(closed, 1);
    frame->closeSpr->events().click(nullptr);
    frame->bgShieldSpr->events().click(nullptr);
    EXPECT_EQ(closed, 3);
    param->isBgShieldClosed = false;
    show(param);
    EXPECT_FALSE(frame->bgShieldSpr->events().click);
}

// The first view of a kind keeps its logic when others come.
TEST_F(Frames, EachViewHasItsOwnLogic)
{
    const Ref<Node> blueprint = builtin<Node>("pubbg");
    List<Ref<PubBGData>> views;
    for (int i = 0; i < 3; ++i)
        views.add(instantiate(blueprint, panel)->component<PubBGData>());
    const auto param = make<PubBGParam>();
    param->Parent = panel;
    for (const Ref<PubBGData>& view : views) {
        param->Width += 100;
        view->Init(param);
    }
    EXPECT_THAT((std::array{views[0]->BG->width(), views[1]->BG->width(), views[2]->BG->width()}),
                ElementsAre(600, 700, 800));
    destroyNow(views[0]->node());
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
    EXPECT_EQ(anchor->node()->localPosition(), Vec3(-110, 355));
    anchor->SetSide(BQAnchor::Side::BottomLeft);
    EXPECT_EQ(anchor->node()->localPosition(), Vec3(-750, -365));
}

}
