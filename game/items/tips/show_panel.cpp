/*
 * Lays out a 400 wide popup from its upper left corner when it starts, then on each frame puts its
 * head back where needed and steps the glow around the item's picture. The glow needs the item's
 * definition: if it isn't at hand, a routine asks the server and looks again every half second.
 * Closing and clicking set flags for the owner to read. The order in onStart matters, because
 * later pieces are placed from the positions of earlier ones.
 */
#include "items/tips/show_panel.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"
#include "items/equip_util.h"
#include "items/item_sprites.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;

static float screenTop()
{
    return Global::mRTAnchor->node()->localPosition().y;
}

void ShowPanel::Init(float) {}

void ShowPanel::onStart()
{
    isClosePanel = isClickPanel = false;
    width = 400;
    height = int32_t(std::abs(2 * screenTop()));
    placeFrame();
    Close->node()->setLocalPosition(Close->node()->localPosition() - Vec3{5, 0, 0});
    placeHead();
    // Taken after placeHead, because onFrame compares this height with the panel's current one.
    MoveVec = Close->node()->localPosition();
    texture->node()->setLocalScale({90, 90, 1});
    const Vec3 picture = texture->node()->localPosition();
    EffectSP->node()->setLocalPosition({picture.x, picture.y, -6});
}

// Places the pieces of the frame, measured from the upper left corner of the ground.
void ShowPanel::placeFrame()
{
    constexpr float edge = 50;
    const Vec3 corner = bgSprite->node()->localPosition();
    const auto w = float(width), h = float(height);
    // Takes distances to the right and downwards, so y is subtracted. With a height of 720, the
    // left side's centre lies 360 below the corner.
    const auto place = [&](const Ref<Sprite>& piece, int32_t right, int32_t down, float z) {
        piece->node()->setLocalPosition({corner.x + float(right), corner.y - float(down), z});
        return piece->node();
    };
    bgSprite->node()->setLocalScale({w, h, 1});
    cube->node()->setLocalScale({w, h, 1});
    place(LSprite, 0, height / 2, -2)->setLocalScale({edge, h - edge, 1});
    place(RSprite, width, height / 2, -1)->setLocalScale({edge, h - edge, 1});
    place(TSprite, width / 2, 0, -1)->setLocalScale({w - edge, edge, 1});
    place(DSprite, width / 2, height, -1)->setLocalScale({w - edge, edge, 1});
    place(LTSprite, 0, 0, -2);
    place(RTSprite, width, 0, -2);
    place(LDSprite, 0, height, -2);
    place(RDSprite, width, height, -2);

    const Ref<Node> mark = bdTexture->node();
    // Copies the world position first, since the two nodes needn't share a parent, and then shifts
    // the mark in its own local space.
    mark->setPosition(RDSprite->node()->position());
    mark->setLocalPosition(mark->localPosition() + Vec3{-60, 65, 0});
    panel->setBaseClipRegion({corner.x + w / 2, corner.y - h / 2, w, h - 11});
}

// Keeps the button's x and derives the rest from the ground, so repeated calls don't make the
// pieces drift.
void ShowPanel::placeHead()
{
    const Ref<Node> button = Close->node();
    const Vec3 place{button->localPosition().x, bgSprite->node()->localPosition().y - 5, -5};
    button->setLocalPosition(place);
    texture->node()->setLocalPosition(place - Vec3{button->localScale().x + 235, 0, 0});
}

void ShowPanel::onFrame()
{
    if (MoveVec.y != screenTop() - node()->localPosition().y - 10)
        placeHead();
    if (mShowEffect)
        stepEffect();
}

// Shows the next of the glow's four sprites, "<code>_0" to "<code>_3". A code without a number
// counts as the first.
void ShowPanel::stepEffect()
{
    // Unscaled time keeps the glow moving while game time is slowed or paused.
    if (mEffectTime < mEffectUpdateTime) {
        mEffectTime += Clock::unscaledFrameTime();
        return;
    }
    mEffectTime = 0;
    const Text& name = EffectSP->spriteName();
    const size_t cut = name.find('_');
    const int32_t frame = cut == Text::npos ? 0 : StringExpand::BQToInt(name.substr(cut + 1));
    // After "abc_3" comes "abc_0", and plain "abc" is followed by "abc_1". The code itself can't
    // contain an underscore, because the first one is taken as the cut.
    EffectSP->setSpriteName(fmt::format("{}_{}", name.substr(0, cut), (frame + 1) % 4));
}

void ShowPanel::SetEffect(const Text& item_name)
{
    EffectSP->node()->setActive(false);
    const Ref<InterItemDef> def = EquipUtil::TryGetItemDef(item_name);
    // The request is sent only if the definition is missing. Once the requests are used up, the
    // glow of quality 0 is shown instead.
    if (!def && askForDefinition(item_name))
        return retry.start(UpdateData(item_name));
    retry.stop();
    showEffect(def ? def->DB->_quality : 0);
    mShowEffect = true;
}

// The count isn't reset, so all items shown by one panel share the ten requests.
bool ShowPanel::askForDefinition(const Text& item_name)
{
    constexpr int32_t mostRequests = 10;
    if (mIndex >= mostRequests)
        return false;
    ++mIndex;
    Global::mInterClient->GetItemDesp(0, item_name);
    return true;
}

// Takes the name by value, because the routine outlives the call that started it.
Routine ShowPanel::UpdateData(Text item_name)
{
    do {
        co_await seconds(0.5);
        if (const Ref<InterItemDef> def = EquipUtil::TryGetItemDef(item_name))
            co_return showEffect(def->DB->_quality);
    } while (askForDefinition(item_name));
}

void ShowPanel::showEffect(int32_t quality)
{
    EffectSP->node()->setActive(true);
    itemSprites::useAtlas(EffectSP);
    EffectSP->setSpriteName(EquipUtil::GetEffectColor(quality));
}

void ShowPanel::SetBindingSprite(const Ref<InterMsg::InterItem>& item)
{
    const bool isBound = InterItemDef::CheckItemFlag(item->mItemFlags, InterItemDef::Bind) ||
                         (!InterItemDef::IsDissipative(item->mTypeID) &&
                          InterItemDef::CheckItemFlag(item->mItemFlags, InterItemDef::Use_Bind));
    bdTexture->setMainTexture(isBound ? Res_Binding : Res_UnBinding);
}

// The popup of a medal has no owner that would destroy it.
void ShowPanel::ClosePanel()
{
    // Reads and clears the flag in one step, so the next popup closes the ordinary way.
    if (std::exchange(DisplayMap::mShowXunzhang, false))
        destroy(node());
    else
        isClosePanel = true;
}

void ShowPanel::ClickPanel()
{
    isClickPanel = true;
}
