#pragma once

#include "engine/base/clock.h"
#include "engine/names.h"
#include "engine/widgets/label.h"

namespace engine {
class Tween;
}

// A short notice of a gain. It rises for a second, and can then be read for a while.
class TipsLabel : public Component {
public:
    // A notice rises by itself when it starts, but that is one frame after it was made.
    void rise();
    // Makes room for another notice in its place: it vanishes as soon as it has risen.
    void makeRoom();
    Routine Signout();  // fades the notice out

    // These do nothing. They are there for scripts to replace.
    void WaitTime();
    void WhenStopMove();
    void CreateGodHoodEffect(int32_t typeId);

    Ref<engine::Label> Label;
    Ref<Sprite> LabelBg;
    Ref<TextureWidget> DropIcon;
    float FadeInSp = 0.01f;
    int32_t number = 0;  // its place among the notices that stand side by side

protected:
    void onStart() override;
    void onFrame() override;

private:
    void Vanish();

    bool isOverWorld_ = false;
    double begun_ = Clock::gameTime();
    Ref<Tween> rising_;
};

// Plays the pictures "<mHead>0" to "<mHead><mCount>" on its sprites, in real time.
class TipsEffectUV : public Component {
public:
    // A FlatSprite shows nothing, and only counts the frames.
    enum class SpriteType { UIsprite, FlatSprite };

    SpriteType mSpriteType = SpriteType::UIsprite;
    List<Ref<Sprite>> mEffectSprites;
    Text mHead;
    int32_t mCount = 0;
    float mSpeed = 0;                // seconds for each picture
    float mEffectPlayTimeCount = 0;  // seconds that it plays; 0: without an end
    bool mDelay = false;             // plays again after a pause; false: stays on the last picture
    float mDelayTime = 0;
    bool mIsMakePixelPerfect = false;

protected:
    void onFrame() override;

private:
    void play();
    void pause();
    List<Ref<Sprite>> drawnSprites() const;

    int32_t frame = 0;
    float mEffectTime = 0;  // seconds since the picture, or the pause, began
    float mEffectPlayTime = 0;
};
