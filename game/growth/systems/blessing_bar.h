#pragma once

#include "ui/kit/effect_slot.h"

namespace engine {
class Label;
class Sprite;
}

// The stars of a grade, and the bar that fills towards the next one.
class BlessingBar : public Component {
public:
    void showPoints(int32_t points, int32_t needed);
    // Jumps, or runs there; after a won star to the end first, and fills again.
    void jumpTo(float percent);
    void BarAnim(float percent, bool levelup);
    void layOutStars(int32_t count);           // that the grade has; they stand in a Grid
    void SetStar(int32_t level, int32_t won);  // so many are lit; that one flashes, or none for 0
    // Where an item would win the next star stands a red point; -1: nowhere. False for a star that
    // the grade doesn't have.
    bool markNextStar(int32_t star);
    void PlayCritEffect(int32_t crit);  // 2 or more: the points were so many times as many

    Ref<Node> mBar;  // its width is its scale
    Ref<Node> BarEffect;
    Ref<Label> mPoint;
    List<Ref<Sprite>> mStars;
    List<Ref<Node>> starRedPoints;
    Ref<Node> CritObj;  // none where points are never multiplied
    float fillSeconds = 0.4f;
    float deltaAnimDuration = 0.7f, deltaPosY = 60;  // of the critical mark's rise

    static float shareOf(int32_t points, int32_t needed);

protected:
    void onCreate() override;
    void onDisable() override;

private:
    void setWidth(float share);
    Routine run(float percent, bool levelup);

    int32_t starsOfGrade = 0;
    float targetScale = 0;  // where the bar stands or runs to
    Vec3 critStart;
    RoutineSlot running{this}, critEnd{this};
    EffectSlot starUp{this};
};
