#pragma once

#include "engine/names.h"

namespace engine {
class Panel;
class Sprite;
}

// The red shine at the screen's edges: for low health, and for a player's blow that a window hides.
class LessLifeWarn : public Component {
public:
    void TellGetHurt();
    void StopHurtState();
    void CloseRedShine();

    static inline bool couldShow = false;  // false until the map has loaded
    static inline int64_t lastHp = 0;

    Ref<Panel> mLessLifeWarnPanel;
    Ref<Sprite> mLessLifeWarnBgL, mLessLifeWarnBgR, mLessLifeWarnBgT, mLessLifeWarnBgB;
    float shineTimeTotal = 2;  // seconds after which a shine is judged again
    bool isGetHurt = false;

protected:
    void onFrame() override;
    void onDisable() override;

private:
    void JudgeIfCouldShine();
    void RedShine();
    void layOutEdges();

    bool shine = false;
    bool mChangeFlag = false;  // whether the shine fades out
    float mSpeed = 0;          // how much the alpha changes in a second
    float shineTime = 0;
};
