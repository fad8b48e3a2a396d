#pragma once

#include "engine/base/clock.h"
#include "engine/names.h"
#include "engine/widgets/label.h"

namespace engine {
class Tween;
}

// A short notice of a gain, that rises for a second and can then be read for a while.
class TipsLabel : public Component {
public:
    void rise();        // it does so by itself when it starts, a frame after it was made
    void makeRoom();    // another one rises to its place: it goes as soon as it has risen
    Routine Signout();  // fades it away

    // For scripts, which hang their own work on them.
    void WaitTime();
    void WhenStopMove();
    void CreateGodHoodEffect(int32_t typeId);

    Ref<engine::Label> Label;
    Ref<Sprite> LabelBg;
    Ref<TextureWidget> DropIcon;
    float FadeInSp = 0.01f;
    int32_t number = 0;  // its place beside the others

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
    enum class SpriteType { UIsprite, FlatSprite };  // flat ones only count the frames

    SpriteType mSpriteType = SpriteType::UIsprite;
    List<Ref<Sprite>> mEffectSprites;
    Text mHead;
    int32_t mCount = 0;
    float mSpeed = 0;                // seconds a frame
    float mEffectPlayTimeCount = 0;  // seconds a play; 0: for ever
    bool mDelay = false;             // plays again after a pause, else stays on its last frame
    float mDelayTime = 0;
    bool mIsMakePixelPerfect = false;

protected:
    void onFrame() override;

private:
    void play();
    void pause();
    List<Ref<Sprite>> drawnSprites() const;

    int32_t frame = 0;
    float mEffectTime = 0;  // of this frame, or of the pause
    float mEffectPlayTime = 0;
};
