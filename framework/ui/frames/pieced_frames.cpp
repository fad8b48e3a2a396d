/*
 * Fits frames that are pieced together from sprites to a width and a height. bg stretches its
 * pieces by their scale, while PieceBG and ExplanationBG set sprite sizes; y falls from the top
 * down. ExplanationBG also takes the picture of an item, shifts its panels at two anchors and
 * turns a loading picture until the icon has a texture. Width and height must be set before a
 * layout runs, since nothing here watches them for changes.
 */
#include "ui/frames/pieced_frames.h"

#include "core/scene/transform_helpers.h"
#include "engine/widgets/panel.h"
#include "ui/widgets/step_timer.h"

void bg::onCreate()
{
    if (!isLarge)
        return;
    layOut(false);
    const Vec3 body = bgSprite->node()->localScale();
    if (Close)
        Close->node()->setLocalPosition({body.x - 4, -6});
    if (title)
        title->node()->setLocalPosition({body.x * 0.5f, -10});
    // The body starts 10 lower and is 10 shorter, so its lower edge stays at -height.
    bgSprite->node()->setLocalScale({body.x, body.y - 10, 1});
    bgSprite->node()->setLocalPosition({0, -10});
}

void bg::Init()
{
    // The pivot is the point of a piece that layOut puts in place: the right corners hang by their
    // right side at x = width.
    const std::pair<Ref<Sprite>, Pivot> pivots[] = {
        {bgSprite, Pivot::TopLeft},    {LTSprite, Pivot::TopLeft},   {BSprite, Pivot::BottomLeft},
        {LBSprite, Pivot::BottomLeft}, {RSprite, Pivot::BottomLeft}, {LSprite, Pivot::TopRight},
        {RTSprite, Pivot::TopRight},   {TSprite, Pivot::TopRight},   {RBSprite, Pivot::BottomRight},
    };
    for (const auto& [piece, pivot] : pivots)
        piece->setPivot(pivot);
    layOut(true);
}

// Puts the pieces in their places. The edges reach a little under the corners.
void bg::layOut(bool thinEdges)
{
    constexpr float thin = 5;
    const auto scale = [](const Ref<Sprite>& piece) { return piece->node()->localScale(); };
    const auto put = [](const Ref<Sprite>& piece, Vec3 place) {
        piece->node()->setLocalPosition(place);
    };

    put(bgSprite, {});
    bgSprite->node()->setLocalScale({width, height, 1});
    // With a height of 300 and corners 40 high, the sides are 240 long: the left one runs from -30
    // to -270, 10 under each corner. The head gets 30 instead of 20 and reaches 15 under each.
    const float sides = height - scale(LTSprite).y - scale(LBSprite).y + 20;
    const float foot = width - scale(LBSprite).x - scale(RBSprite).x + 20;
    const float head = width - scale(RTSprite).x - scale(LTSprite).x + 30;

    put(LTSprite, {});
    put(LSprite, {0, 10 - scale(LTSprite).y});
    LSprite->node()->setLocalScale(thinEdges ? Vec3{sides, thin, 1}
                                             : Vec3{scale(LSprite).x, sides, 0});
    put(LBSprite, {0, -height, 1});
    put(BSprite, {scale(LBSprite).x - 10, -height});
    BSprite->node()->setLocalScale({foot, thinEdges ? thin : scale(BSprite).y, 1});
    put(RBSprite, {width, -height});
    put(RSprite, {width, scale(RBSprite).y - height - 10});
    // Takes the length from the left side, which must therefore be scaled first.
    RSprite->node()->setLocalScale(
        thinEdges ? scale(LSprite) : Vec3{scale(RSprite).x, scale(LSprite).y, scale(LSprite).z});
    put(RTSprite, {width, 0});
    put(TSprite, {width - scale(RTSprite).x + 15, 0});
    TSprite->node()->setLocalScale({head, thinEdges ? thin : scale(TSprite).y, 1});
}

void PieceBG::onCreate()
{
    constexpr int32_t corner = 50;
    const Vec3 start = BgSprite->node()->localPosition();
    const auto right = float(width), bottom = float(-height);
    const auto middle = float(width / 2), half = float(-(height / 2));
    const struct {
        Ref<Sprite> piece;
        Vec3 place;
    } pieces[] = {
        {LTSprite, {0, 0}},          {TSprite, {middle, 0}},      {RTSprite, {right, 0}},
        {LSprite, {0, half}},        {RSprite, {right, half, 1}}, {LDSprite, {0, bottom}},
        {DSprite, {middle, bottom}}, {RDSprite, {right, bottom}},
    };
    // The sizes below are the full ones, so a scale left on a piece would stretch it again.
    BgSprite->node()->setLocalScale({1, 1, 1});
    for (const auto& [piece, place] : pieces) {
        piece->node()->setLocalScale({1, 1, 1});
        piece->node()->setLocalPosition({start.x + place.x, start.y + place.y, place.z});
    }
    BgSprite->setSize(width, height);
    // The length of a side goes into its width too: a height of 300 gives 250 by 50.
    for (const Ref<Sprite>& side : {LSprite, RSprite})
        side->setSize(height - corner, corner);
    for (const Ref<Sprite>& edge : {TSprite, DSprite})
        edge->setSize(width - corner, corner);
    for (const Ref<Sprite>& piece : {LTSprite, RTSprite, LDSprite, RDSprite})
        piece->fitToPixels();
}

void ExplanationBG::Init()
{
    // Every place counts from the body, which isn't moved here, so Init can run again after a
    // change of size.
    const Vec3 start = BgSprite->node()->localPosition();
    BgSprite->setSize(width, height);
    mBG->setSize(width, int32_t(float(height) * 0.9f));
    LTSprite->node()->setLocalPosition(start);
    RTSprite->node()->setLocalPosition({start.x + float(width), start.y});
    TSprite->node()->setLocalPosition({start.x + float(width / 2), start.y});
    if (OutButton)
        OutButton->setLocalPosition({start.x + float(width) - 38, start.y - 38, -4});
    if (ItemIcon) {
        ItemIcon->node()->setLocalPosition({start.x + 76, start.y - 131, -5});
        ItemIcon->setSize(90, 90);
    }
    if (MaskPanel) {
        Vec4 clip = MaskPanel->baseClipRegion();
        // A height of 400 gives 340 - 45 = 295. The other values of the region stay.
        clip.w = float(height) * 0.85f - 45;
        MaskPanel->setBaseClipRegion(clip);
    }
}

void ExplanationBG::ScaleHander(const Ref<Texture>& texture)
{
    if (ItemIcon && texture) {
        const auto material = make<Material>(Shader_ItemIcon);
        material->setMainTexture(texture);
        ItemIcon->setMaterial(material);
        ItemIcon->setMainTexture(texture);
        ItemIcon->node()->setActive(true);
        ItemIcon->setSize(90, 90);
    }
    // The layout runs even if there was no texture to show.
    Init();
}

void ExplanationBG::posHander()
{
    constexpr float margin = 183;
    // A node that isn't set counts as zero, so it adds nothing to the sums.
    const auto place = [](const Ref<Node>& node) { return node ? node->localPosition() : Vec3(); };
    const Vec3 around = place(BgSprite->node()) + place(Panel) + place(mPanelObj);

    // With DatePanel at x 300, a width of 400 and the rest at zero, this is 883. An anchor at 640
    // then moves the panel 243 to the left, to 57.
    const float right = around.x + place(DatePanel).x + float(width) + margin;
    if (right > place(RightAnchor).x)
        TransformExpand::BQSetX(DatePanel, place(DatePanel).x - (right - place(RightAnchor).x));

    const float bottom = around.y + place(DatePanel).y + place(littlePanel).y - float(height);
    // DatePanel moves up or down only where there is no littlePanel.
    const Ref<Node> moved = littlePanel ? littlePanel : DatePanel;
    if (bottom < place(DownAnchor).y)
        TransformExpand::BQSetY(moved, place(moved).y - (bottom - 1.1f * place(DownAnchor).y));
}

void ExplanationBG::onFrame()
{
    if (!ItemIcon || !ItemLoading)
        return;
    if (ItemIcon->material() && ItemIcon->material()->mainTexture())
        return SceneNodeExpand::BQHide(ItemLoading);
    if (!stepIsOver(LoadingTime, Clock::unscaledFrameTime(), 0.01f))
        return;
    // The place is set anew at each step, so the loading picture follows the icon when Init moves
    // it.
    SceneNodeExpand::BQShow(ItemLoading);
    ItemLoading->rotate({0, 0, -8});
    ItemLoading->setLocalPosition(ItemIcon->node()->localPosition());
}
