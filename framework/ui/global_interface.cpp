/*
 * Holds helpers that panels share: grey and sweeping materials, star rows, scroll positions,
 * fitting to the screen, sounds and help. Materials are loaded once and kept in shared references,
 * and the last sound and its time are kept so that one click isn't heard twice. The scroll helpers
 * only measure and move what a grid or panel has already laid out, so the cells must be in place
 * before they are called. Sounds, help and sliding go out as messages.
 */
#include "core/custom_behavior.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/assets/resource.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "engine/scene/camera.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/tweener.h"
#include "net/features.h"
#include "ui/color_format_helper.h"

// Returns the material that all widgets share, loaded on first use, or none if it isn't wanted.
static Ref<Material> materialIf(bool isWanted, Ref<Material>& shared, const char* path)
{
    // The reference is to the shared variable itself, so the material loaded here serves later
    // calls too.
    if (isWanted && !shared)
        shared = builtin<Material>(path);
    return isWanted ? shared : nullptr;
}

// The effect is the style the label returns to when it is no longer grey. A caller that doesn't
// know that style passes false for isSetEffect, and the label's style is left alone.
void Global::SetGrey(const Ref<Sprite>& sprite, const Ref<Label>& label, bool isGrey,
                     bool isSetEffect, Effect effect)
{
    SetGrey(sprite, isGrey);
    if (!label)
        return;
    label->setMaterial(materialIf(isGrey, uiTextMat, "UIMaterial/UITextGrey"));
    if (isSetEffect)
        label->setEffectStyle(isGrey ? Effect::None : effect);
}

// A widget has one material, so grey and sweep replace each other. Taking the grey away also takes
// away a sweep that was set before it, and the other way round.
static void makeGrey(Picture& picture, bool isGrey, Ref<Material>& shared)
{
    picture.setGrey(isGrey);
    picture.setMaterial(materialIf(isGrey, shared, "UIMaterial/UIImageGrey"));
}

void Global::SetGrey(const Ref<Sprite>& sprite, bool isGrey)
{
    if (sprite)
        makeGrey(*sprite, isGrey, uiImageMat);
}

void Global::SetGrey(const Ref<TextureWidget>& texture, bool isGrey)
{
    if (texture)
        makeGrey(*texture, isGrey, uiImageMat);
}

void Global::SetGreyRecursively(const Ref<Node>& node, bool isGrey)
{
    if (!node)
        return;
    for (const Ref<Node>& child : node->children())
        SetGreyRecursively(child, isGrey);
    // A node may lack any of these components, as the overloads skip what is null. The labels keep
    // their effect style, because one style given here couldn't restore them all.
    SetGrey(node->component<Sprite>(), node->component<Label>(), isGrey, false, Effect::None);
    SetGrey(node->component<TextureWidget>(), isGrey);
}

void Global::SetUISweepLight(const Ref<Sprite>& sprite, bool sweep)
{
    if (sprite)
        sprite->setMaterial(materialIf(sweep, uiSweepMat, "UIMaterial/UIImageSweep"));
}

void Global::SetUISweepLight(const Ref<TextureWidget>& texture, bool sweep)
{
    if (texture)
        texture->setMaterial(materialIf(sweep, uiTexSweepMat, "UIMaterial/UITextureSweep"));
}

void Global::SetUISweepLight(const Ref<Sprite>& sprite, const Ref<TextureWidget>& texture,
                             bool sweep)
{
    // Here the texture gets the same material as the sprite, not the one that the overload for a
    // texture alone uses.
    SetUISweepLight(sprite, sweep);
    if (texture)
        texture->setMaterial(materialIf(sweep, uiSweepMat, "UIMaterial/UIImageSweep"));
}

// A row of n stars shows up to 4n points: each further round colours the stars anew from the left.
void Global::SetStar(int32_t value, const List<Ref<Sprite>>& star_list, bool show_grey)
{
    const int32_t count = star_list.size();
    for (int32_t i = 0; i < count; ++i) {
        const Ref<Sprite>& star = star_list[i];
        // Five stars with a value of 7 have 7, 6, 5, 4 and 3 points. The first two exceed 5 and
        // get img_lansexx. The highest round is tested first, since its points pass the lower
        // limits too.
        const int32_t points = value - i;
        star->node()->setActive(points >= 1 || show_grey);
        if (points > 3 * count)
            star->setSpriteName("img_hongsexx");
        else if (points > 2 * count)
            star->setSpriteName("img_zisexx");
        else if (points > count)
            star->setSpriteName("img_lansexx");
        else if (show_grey)
            star->setSpriteName("img_hsexx");
    }
}

Text Global::ChangeWhiteToMyColor(Text text, Text myColor)
{
    if (myColor.empty())
        myColor = ColorFormatHelper::GetDefaultColorHex();
    // Only these exact spellings are replaced, and other colours in the text stay.
    for (const char* white : {"[FFFFFF]", "[ffffff]", "[F2F2F2]"})
        text = replaceAll(std::move(text), white, myColor);
    return text;
}

// Returns the line in which a cell of a grid stands. The index counts from 0, the line from 1.
int32_t Global::GetIndexLine(int32_t index, int32_t maxPerLine)
{
    return maxPerLine >= 1 ? index / maxPerLine + 1 : index + 1;
}

// Gives the position of the scroll bar, from 0 to 1, at which the item's line is the first in
// view. Free movement has no single direction, so it gives 0 like a missing grid or view.
float Global::GetScrollBarValue(const Ref<Grid>& grid, const Ref<ScrollView>& scrollView,
                                const Ref<Node>& itemTrans)
{
    if (!grid || !scrollView || scrollView->movement == ScrollView::Movement::Free)
        return 0;
    const bool isVertical = scrollView->movement == ScrollView::Movement::Vertical;
    // In a clip region z is the width and w the height. The scroll view's node must carry the
    // panel.
    const Vec4 clip = scrollView->node()->component<Panel>()->baseClipRegion();
    const float lineSize = isVertical ? grid->cellHeight : grid->cellWidth;
    const float viewSize = isVertical ? clip.w : clip.z;

    const auto isShown = [](const Ref<Node>& child) { return child->active(); };
    const List<Ref<Node>> children = grid->node()->children();
    // Hidden cells take up no line, so they don't count towards the length of the content.
    const auto shown = int32_t(std::ranges::count_if(children.view(), isShown));
    const int32_t lines = GetIndexLine(shown - 1, grid->perLine);
    const int32_t line = GetIndexLine(grid->indexOf(itemTrans), grid->perLine);

    const float excess = lineSize * float(lines) - viewSize;
    return std::clamp(lineSize * float(line - 1) / (excess == 0 ? 0.0001f : excess), 0.f, 1.f);
}

// Moves the view so that the target comes to the middle of the clip, or as near as the ends of the
// content allow. A target must be given, as it is read without a test.
void Global::CenterOnScrollView(const Ref<ScrollView>& scrollView, const Ref<Node>& target)
{
    const Ref<Panel> panel = scrollView ? scrollView->node()->component<Panel>() : nullptr;
    if (!panel)
        return;
    if (!scrollView->hasMore({1, 1}))
        return scrollView->resetPosition();
    const Ref<Node> view = panel->node();
    const Bounds content = widgetBounds(view, view);
    if (content.empty || content.size().x == 0 || content.size().y == 0)
        return;

    const std::array<Vec3, 4> corners = panel->worldCorners();
    // Corners 0 and 2 lie opposite each other, so their mean is the centre of the clip. It is
    // turned into the view's own space to be compared with the target.
    const Vec3 middle = view->toLocal((corners[0] + corners[2]) / 2);
    const Vec3 from = view->localPosition();
    // The view moves against the offset: a target 200 below the middle moves the view up by 200.
    Vec3 to = from - (view->toLocal(target->position()) - middle);
    to.z = from.z;

    // The view moves only so far that the content still fills the clip.
    const Vec4 clip = panel->finalClipRegion();
    // A soft clip fades out at its edges. The limits are widened by that strip, so that the first
    // and the last cell can be moved out of it.
    const Vec2 soft = panel->clipping() == Clipping::Soft ? panel->clipSoftness() : Vec2{};
    const auto confined = [](float wanted, float least, float most) {
        return wanted > most && wanted > least ? most : std::max(wanted, least);
    };
    if (scrollView->movement == ScrollView::Movement::Vertical) {
        // Bottom and top are the lowest and the highest place in the content where the centre of
        // the clip may stand. Content from -500 to 500 in a clip 400 high gives -300 and 300
        // without softness.
        const float bottom = content.least.y + clip.w / 2 - soft.y;
        const float top = content.most.y - clip.w / 2 + soft.y;
        // A view that scrolls one way is set back to 0 on the other axis.
        to.x = 0;
        // Moving the view up moves the clip down over the content, so the limits change places:
        // top gives the least position and bottom the greatest. With the numbers above and the
        // clip and view at 0, a wanted 450 becomes 300.
        if (top > bottom)  // the content is higher than the clip
            to.y = confined(to.y, clip.y + from.y - top, clip.y + from.y - bottom);
    } else if (scrollView->movement == ScrollView::Movement::Horizontal) {
        const float left = content.least.x + clip.z / 2 - soft.x;
        const float right = content.most.x - clip.z / 2 + soft.x;
        to.y = 0;
        // The same rule as for the vertical case, with left and right in the place of bottom and
        // top.
        if (right > left)
            to.x = confined(to.x, clip.x + from.x - right, clip.x + from.x - left);
    }
    SpringMove::begin(view, to, 8);
}

// Panels are made for screens of 16 to 9. On others this enlarges a node that would leave a part of
// the screen empty: above and below it if isHeightPriority, or else beside it.
float Global::ComputeAndSetUIScale(const Ref<Node>& targetTrans, bool isHeightPriority,
                                   int32_t baseWidth, int32_t baseHeight)
{
    // A missing node gives 0, which no caller should use as a scale.
    if (!targetTrans)
        return 0;
    const auto width = float(Device::screenWidth()), height = float(Device::screenHeight());
    const float aspect = width / height;
    float scale = 1;
    // A screen of 1024 by 768 gives 768 / 576 = 1.33 with height priority, where 1280 by 720 is
    // fixed. The base size counts only in the other case: 2436 by 1125 with a base of 1280 by 720
    // gives 2436 / 2000 = 1.218. Otherwise the scale is 1, so a node is also set back from an
    // earlier scale.
    if (isHeightPriority && aspect < 16.f / 9)
        scale = height / (width / 1280 * 720);
    else if (!isHeightPriority && aspect > 16.f / 9)
        scale = width / (height / float(baseHeight) * float(baseWidth));
    targetTrans->setLocalScale({scale, scale, scale});
    return scale;
}

void Global::SetUICameraSize(float size)
{
    static constexpr float unitsPerSize = 150;
    if (const Ref<Camera> camera = Camera::forLayer(layerNumber("Quill"))) {
        // The scale of the camera's node is always 150, and only the orthographic size follows the
        // argument: 2 gives 300. Without a camera for the layer nothing happens.
        camera->orthographicSize = size * unitsPerSize;
        camera->node()->setLocalScale({unitsPerSize, unitsPerSize, unitsPerSize});
    }
}

bool Global::IsIPhoneX()
{
    // The test is for exactly this size in pixels, held sideways, so a lower rendering resolution
    // doesn't match.
    return Device::screenWidth() == 2436 && Device::screenHeight() == 1125;
}

bool Global::IsIpadScreen()
{
    // The casts come before the division, which would give 0 in whole numbers on a wide screen.
    // 2048 by 1536 gives 0.75 and falls into the first range, 1280 by 800 gives 0.625 and falls
    // into the second.
    const float ratio = float(Device::screenHeight()) / float(Device::screenWidth());
    return (ratio > 0.73f && ratio < 0.78f) || (ratio > 0.62f && ratio < 0.63f);
}

void Global::UISlideOut()
{
    callFeature(featureInstance("DownControllerData", "Instance"), "ShowButtons", false);
    MsgDispatch::SendMsg(LocalMsgType::NPCTALK_SLIDE_OUT, {}, true);
}

void Global::UISlideIn()
{
    MsgDispatch::SendMsg(LocalMsgType::NPCTALK_SLIDE_IN, {}, true);
}

void Global::OpenCloseSound()
{
    // The frames call this after their close callback. The sound closeui belongs to
    // CloseButtonSound.
    playOfInterface("clickbutton");
}

void Global::CloseButtonSound()
{
    playOfInterface("closeui");
}

void Global::UIOpenSound()
{
    playOfInterface("openui");
}

void Global::soundOfClick(const Ref<Node>& clicked)
{
    // A sound already started in this frame is taken as the answer to the click, so a handler that
    // chose its own sound isn't drowned by the general one. This works only if the handler has run
    // before.
    if (lastSoundTime == Clock::frameStartTime())
        return;
    // The nearest view above the clicked node decides on its sound. A click outside such a view
    // gets the general one.
    if (const auto view = clicked ? clicked->above<BQBaseData>() : nullptr)
        view->PlaySound();
    else
        OpenCloseSound();
}

// Plays a sound of the interface. Several handlers of one click may ask for the same sound, but it
// is heard only once.
void Global::playOfInterface(const char* sound)
{
    constexpr double oneClick = 0.1;
    // This time is the same throughout a frame, which is why soundOfClick can compare it for
    // equality.
    const double now = Clock::frameStartTime();
    // The same sound asked for again 0.05 seconds later is dropped, but a different one is played
    // at once. A dropped request doesn't renew the time, so steady requests are still heard about
    // every 0.1 seconds.
    if (lastSound == sound && now - lastSoundTime < oneClick)
        return;
    lastSound = sound;
    lastSoundTime = now;
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, sound, true);
}

void Global::PlayTabSound() {}

void Global::ShowHelp(int32_t id)
{
    // A number and a text go out under different event names, so a receiver knows from the event
    // which kind of value it gets.
    MsgDispatch::SendMsg("PubHelp_ShowHelp", id);
}

void Global::ShowHelp(const Text& desc)
{
    MsgDispatch::SendMsg("PubHelp_ShowHelpByString", desc);
}

void Global::SetHelpTitle(const Text& title)
{
    MsgDispatch::SendMsg("PubHelp_SetHelpTitle", title);
}
