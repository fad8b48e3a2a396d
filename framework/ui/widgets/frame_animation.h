#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// Shows numbered sprites one after the other, the same on all its widgets. The glow of good items
// and of buttons is made this way. Colour 7 has no pictures of its own, and shows those of colour
// 6.
class BQFrameAnimation : public Component {
public:
    List<Ref<Sprite>> spriteList;
    Text prefix;  // the part of the sprites' names before the number
    int32_t suffixBegin = 0, suffixEnd = 0;
    float updateTime = 0.1f;  // seconds for each picture
    float delayTime = 0;      // seconds of pause after each round
    // Each such animation begins with another picture, so that many of them don't glow in step.
    bool isRandom = false;
    bool playOnceOnEnable = false;

    // Changes the pictures, but goes on with the same number.
    void ChangeAnimation(const Text& prefix, int32_t suffixBegin, int32_t suffixEnd,
                         float updateTime);
    void PlayOnce();  // from the first picture on; hides the node at the end

protected:
    void onStart() override;
    void onFrame() override;

private:
    void SetupCacheFrameStrings();
    void limitFrames();
    int32_t GetBegin();
    void UpdateFrame();
    void SetAllSprite();
    Text GetNowSpriteName();

    float time = 0;
    float doDelayTime = 0;  // seconds that are left of the pause
    int32_t suffixNow = 0;
    List<Text> cacheFrameStrings;
    static inline int32_t randomSeed = -1;  // the picture with which the last random one began
};
