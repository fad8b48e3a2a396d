#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "growth/god_souls/god_soul.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
class Tween;
}
struct ButtonParam;

// A cell where a soul lies: on the ground, in the bag, in the depot, or worn. The page says what a
// tap and a drop do.
class SoulCell : public BQBaseData {
public:
    using Soul = godSouls::Soul;

    void show(const Soul& place);         // none for an empty cell
    void mark(bool isMarked);             // with a red point
    void light(bool isLit);               // while a soul is dragged that can be worn here
    float flyTo(const Ref<Node>& place);  // empties the cell, and returns the seconds that it takes
    void openTip(const Text& buttonKey, const Callback<>& deed, const Soul& beside = nullptr);
    bool isBelow(Vec3 worldPoint) const;
    const Soul& soul() const { return soul_; }

    void ClickIcon();
    void OnPress(const Ref<Node>& touched = {}, bool isDown = true);
    void DragStart();
    void DragEnd();

    Ref<Sprite> mBg, mQuaEffect;
    Ref<TextureWidget> mIcon;
    Ref<Label> mNameLab, mLevelLab, mLockTips;
    Ref<Node> mLock, mRedPoint, mTipsEffect;

    // Each callback gets the cell. If there is none for a double tap, a tap counts at once.
    Callback<Ref<SoulCell>> tapped, doubleTapped, held;
    Callback<Ref<SoulCell>, Vec3> dropped;
    Callback<Ref<SoulCell>, bool> lifted;  // true when a drag begins, false when it ends

protected:
    void onCreate() override;
    void onFrame() override;
    void onDisable() override;
    void onFocus(bool hasFocus) override;

private:
    void putBack();
    Routine waitForSecondTap();
    Routine holdOn();

    Soul soul_;
    Text emptyGround_;  // the sprite of an empty cell
    bool isDragged_ = false, wasHeld_ = false;
    Ref<engine::Tween> flight_;
    RoutineSlot secondTap_{this}, hold_{this};
};
