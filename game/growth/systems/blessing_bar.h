#pragma once

#include "ui/kit/effect_slot.h"

namespace engine {
class Label;
class Sprite;
}

// The stars of a grade, and the bar that fills towards the next star.
class BlessingBar : public Component {
public:
    void showPoints(int32_t points, int32_t needed);
    // Both functions set how full the bar is, from 0 to 1. jumpTo does it at once, while BarAnim
    // lets the bar run. After a won star (levelup) it runs to its end first and fills anew.
    void jumpTo(float percent);
    void BarAnim(float percent, bool levelup);
    // Shows as many stars as the grade has. They must stand in a Grid.
    void layOutStars(int32_t count);
    // Lights the first stars up to "level". The star number "won" flashes, or none for 0.
    void SetStar(int32_t level, int32_t won);
    // Shows a red point on the star that an item can win, counted from 0; -1 shows none. Returns
    // false if the layout has red points but the grade has no such star.
    bool markNextStar(int32_t star);
    // Shows the mark 暴击 if "crit" times the usual points were won, from 2 on.
    void PlayCritEffect(int32_t crit);

    Ref<Node> mBar;  // the filled part; its scale in x is how full the bar is
    Ref<Node> BarEffect;
    Ref<Label> mPoint;
    List<Ref<Sprite>> mStars;
    List<Ref<Node>> starRedPoints;
    Ref<Node> CritObj;  // the mark 暴击; none on pages without critical points
    float fillSeconds = 0.4f;
    float deltaAnimDuration = 0.7f, deltaPosY = 60;  // time and height of the rise of CritObj

    static float shareOf(int32_t points, int32_t needed);

protected:
    void onCreate() override;
    void onDisable() override;

private:
    void setWidth(float share);
    Routine run(float percent, bool levelup);

    int32_t starsOfGrade = 0;
    float targetScale = 0;  // how full the bar is, or will be when its run ends
    Vec3 critStart;
    RoutineSlot running{this}, critEnd{this};
    EffectSlot starUp{this};
};
