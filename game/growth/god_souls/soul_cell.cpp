/*
 * Draws one place for a soul and turns touches on it into the callbacks for a tap, a double tap, a
 * hold and a drop. A press starts the hold timer, which a release, a click or a drag stops; once
 * it has run out, wasHeld_ keeps the same press from also counting as a tap or a drag. Drags and
 * flights both raise the icon's depth: putBack() undoes this for a drag, show() for a flight.
 */
#include "growth/god_souls/soul_cell.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "guides/guide_manager_logic.h"
#include "items/equip_util.h"
#include "items/item_name.h"
#include "items/tips/item_tip.h"
#include "messages/godhoodsystem.h"
#include "tables/itemdefDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"

// Added to an icon's depth while it moves above the others.
static constexpr int32_t liftedBy = 100;

static Text lockWords(const godSouls::Soul& place)
{
    constexpr int32_t vipConditions = 3;
    if (place->locklevel > 0)
        return Global::GetTip("TIP_SHEHUNPANEL_LEVELUNLOCK", int32_t(place->locklevel));
    // The level is tested first, then this. A value of 4 or more gives no words even if an
    // achievement is set as well, and show() then hides the lock.
    if (place->lockvip > vipConditions)
        return "";
    if (place->lockvip > 0)
        return Global::GetTip("TIP_SHEHUNPANEL_VIPUPLOCKTIP" + std::to_string(place->lockvip));
    return place->lockachievement > 0
               ? Global::GetTip("TIP_SHEHUNPANEL_TARGETUNLOCKTIP", int32_t(place->lockachievement))
               : "";
}

// When a question comes up, a dragged soul goes back to its cell.
void SoulCell::onCreate()
{
    listen(LocalMsgType::PUBCONFIRMWINDOWS, &SoulCell::putBack);
    // Read before show() puts a quality background in its place, so that an emptied cell can get
    // its own sprite back.
    emptyGround_ = mBg->spriteName();
}

// Without a `place` the cell takes no touches, so that a swipe reaches the page behind it.
void SoulCell::show(const Soul& place)
{
    // Must come before soul_ changes, so that the page hears of the end of the drag while the cell
    // still holds the dragged soul.
    putBack();
    // A first tap still waiting here would otherwise be reported for the new soul.
    secondTap_.stop();
    // flight_ stays set after the icon has arrived, so the depth is taken back here exactly once,
    // whether the flight is over or still under way.
    if (flight_) {
        std::exchange(flight_, nullptr)->kill();
        mIcon->setDepth(mIcon->depth() - liftedBy);
        mIcon->node()->setLocalPosition({});
    }
    mBg->node()->component<BoxCollider>()->setEnabled(bool(place));
    soul_ = place;
    const bool isFilled = godSouls::isFilled(place);
    const Text lock = place && !isFilled ? lockWords(place) : "";
    mLock->setActive(!lock.empty());
    mLockTips->setText(lock);
    mNameLab->setText(isFilled ? itemName(place->itemid) : "");
    mLevelLab->setText(isFilled && godSouls::sortOf(place) != godSouls::Remains
                           ? "Lv." + std::to_string(place->level)
                           : "");
    mIcon->node()->setActive(isFilled);
    // Each show() clears the red point, so mark() has to be called after it.
    mRedPoint->setActive(false);
    const auto row = isFilled ? JsonDB::itemdefDBDict.get(place->itemid) : nullptr;
    mBg->setSpriteName(row ? EquipUtil::GetQualityBgSprName(row->_quality) : emptyGround_);
    EquipUtil::SetItemEffect(mQuaEffect, row ? row->_quality : 0);
    if (row)
        showItemPicture(mIcon, *row);
}

void SoulCell::mark(bool isMarked)
{
    mRedPoint->setActive(isMarked);
}

void SoulCell::light(bool isLit)
{
    mTipsEffect->setActive(isLit);
}

// The time follows from the distance: 700 units take half a second. Call show() before the cell is
// used again, since that brings the icon home and lowers its depth.
float SoulCell::flyTo(const Ref<Node>& place)
{
    constexpr float unitsPerSecond = 1400;
    const Ref<Node> icon = mIcon->node();
    // The target is converted into the space of the icon's parent, because the tween sets local
    // positions.
    const Vec3 from = icon->localPosition(), to = icon->parent()->toLocal(place->position());
    const float seconds = length(to - from) / unitsPerSecond;
    // From here on the cell counts as empty, so the soul cannot be dragged, held or double tapped
    // while its icon is flying.
    soul_ = nullptr;
    mIcon->setDepth(mIcon->depth() + liftedBy);
    mNameLab->setText("");
    mLevelLab->setText("");
    mBg->setSpriteName(emptyGround_);
    EquipUtil::SetItemEffect(mQuaEffect, 0);
    flight_ = make<Tween>(icon, seconds,
                          [=](float share) { icon->setLocalPosition(from + (to - from) * share); });
    flight_->onComplete([icon] { icon->setActive(false); });
    return seconds;
}

void SoulCell::openTip(const Text& buttonKey, const Callback<>& deed, const Soul& beside)
{
    if (!godSouls::isFilled(soul_))
        return;
    const auto stateOf = [](const auto& soul) {
        return ItemTip::GodHood{soul.itemid, soul.level, soul.curexp, soul.maxexp};
    };
    ItemTip tip{.type = soul_->itemid, .godHood = stateOf(*soul_)};
    // With an empty key the tip has no button, and `deed` is not used.
    if (!buttonKey.empty())
        tip.buttons = List{tipButton(buttonKey, deed)};
    if (beside) {
        tip.compares = true;
        tip.godHoodBeside = stateOf(*beside);
    }
    tip.show();
}

bool SoulCell::isBelow(Vec3 worldPoint) const
{
    const auto corners = mBg->worldCorners();
    // Two opposite corners are enough for the rectangle, and minmax puts them in order whichever
    // is the lower. Depth is ignored, and a point exactly on the edge is outside.
    const auto [left, right] = std::minmax(corners[0].x, corners[2].x);
    const auto [bottom, top] = std::minmax(corners[0].y, corners[2].y);
    return worldPoint.x > left && worldPoint.x < right && worldPoint.y > bottom &&
           worldPoint.y < top;
}

void SoulCell::ClickIcon()
{
    hold_.stop();
    if (std::exchange(wasHeld_, false))  // the player has held the soul to read its tip
        return;
    Global::OpenCloseSound();
    const bool isGuided = ModelManager::Get<LogicLibrary::GuideManagerLogic>()->isGuiding;
    // In these cases no second tap is worth waiting for, so the tap is reported without delay.
    if (!doubleTapped || isGuided || !godSouls::isFilled(soul_))
        return tapped(Ref<SoulCell>(this));
    // The first tap only starts the timer. Taps at 0 and 0.2 seconds make one double tap; with
    // taps at 0 and 0.5, the first is reported at 0.35 and the second starts a wait of its own.
    if (!secondTap_.running())
        return secondTap_.start(waitForSecondTap());
    secondTap_.stop();
    doubleTapped(Ref<SoulCell>(this));
}

Routine SoulCell::waitForSecondTap()
{
    co_await realSeconds(0.35);
    tapped(Ref<SoulCell>(this));
}

void SoulCell::OnPress(const Ref<Node>&, bool isDown)
{
    hold_.stop();
    // Only a new press clears the flag. A release leaves it set, so that a click coming after it
    // is still swallowed.
    if (isDown)
        wasHeld_ = false;
    if (isDown && held && godSouls::isFilled(soul_))
        hold_.start(holdOn());
}

Routine SoulCell::holdOn()
{
    co_await realSeconds(0.5);
    // Set before the callback runs, so that the rest of this press is already ignored whatever the
    // page does in held().
    wasHeld_ = true;
    held(Ref<SoulCell>(this));
}

void SoulCell::DragStart()
{
    hold_.stop();
    // Remains cannot be dragged, nor can any soul on a page that gave no `dropped`. Testing
    // isDragged_ keeps the depth from being raised twice.
    if (!godSouls::isFilled(soul_) || godSouls::sortOf(soul_) == godSouls::Remains || wasHeld_ ||
        !dropped || isDragged_)
        return;
    isDragged_ = true;
    mIcon->setDepth(mIcon->depth() + liftedBy);
    lifted(Ref<SoulCell>(this), true);
}

void SoulCell::onFrame()
{
    if (isDragged_)
        mIcon->node()->setPosition(Ui::currentCamera()->screenToWorld(Vec3(Input::pointer())));
}

void SoulCell::DragEnd()
{
    if (!isDragged_)
        return;
    // Read before putBack(), which moves the icon back to its cell. The page therefore hears
    // `lifted` with false first and `dropped` after it.
    const Vec3 place = mIcon->node()->position();
    putBack();
    dropped(Ref<SoulCell>(this), place);
}

// Puts a dragged soul back into its cell. This also ends a drag that is broken off, which then has
// no effect.
void SoulCell::putBack()
{
    // Clearing the flag first makes further calls do nothing, and a DragEnd() after a broken-off
    // drag finds no drag and reports no drop.
    if (!std::exchange(isDragged_, false))
        return;
    mIcon->setDepth(mIcon->depth() - liftedBy);
    mIcon->node()->setLocalPosition({});
    lifted(Ref<SoulCell>(this), false);
}

void SoulCell::onDisable()
{
    putBack();
}

void SoulCell::onFocus(bool hasFocus)
{
    // The release may go unnoticed while the game is in the background, so the drag ends here
    // without a drop.
    if (!hasFocus)
        putBack();
}
