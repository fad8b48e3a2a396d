#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// Shows numbered sprites one after the other, all its widgets the same: the glow of good items and
// of buttons. Colour 7 has no pictures of its own and shows those of colour 6.
class BQFrameAnimation : public Component {
public:
    List<Ref<Sprite>> spriteList;
    Text prefix;  // of the sprites' names, before the number
    int32_t suffixBegin = 0, suffixEnd = 0;
    float updateTime = 0.1f;  // seconds for a frame
    float delayTime = 0;      // pause after each round
    bool isRandom = false;    // so that many of them don't glow in step
    bool playOnceOnEnable = false;

    // Goes on with the same frame number.
    void ChangeAnimation(const Text& prefix, int32_t suffixBegin, int32_t suffixEnd,
                         float updateTime);
    void PlayOnce();  // from the first frame; hides the node at the end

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
    float doDelayTime = 0;  // left of the pause
    int32_t suffixNow = 0;
    List<Text> cacheFrameStrings;
    static inline int32_t randomSeed = -1;  // where the last random one began
};
