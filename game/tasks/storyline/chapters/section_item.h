#pragma once

#include "engine/widgets/label.h"
#include "tasks/storyline/storyline_info.h"
#include "ui/kit/effect_slot.h"

struct ModelQualitySpriteNamePairs {
    int32_t quality = 0;
    Text qualitySpriteName;
};

// A section on the chapter's map. It is shown as a banner or, if it is the last one, as its boss.
class SectionItem : public Component {
public:
    // A banner that is new appears after the delay.
    void SetInfo(const Ref<StorylineInfo>& info, int32_t index, bool isNew, float delay);
    void checkLevel();  // shows whether the player's level is high enough
    void hide();
    bool CanChallenge() const;  // whether the player's level is high enough
    int32_t GetSection() const;
    bool isSliding() const;

    void OnClickChallenge();
    void FinishTweenPosition();

    Color playerLevelLimit, nonPlayerLevelLimit;
    Text finalTexName, starSpriteName, starSpriteBGName, challengeEffectName = "tiaozhan";
    List<ModelQualitySpriteNamePairs> modelQuilityList;

    Ref<TextureWidget> normalSection_tex, finalSection_tex;
    Ref<Sprite> modelSprite, modelQuilitySprite;
    Ref<Sprite> effectSprite;  // marks a section that isn't passed yet
    Ref<Label> limit_label, modelName_label, sectionName_label, lvlimit_label;
    Ref<Sprite> chanllengeBtn, challengeEffectSpr;
    Ref<Node> allstars, elite_flag;
    List<Ref<Sprite>> allStarsList;

protected:
    void onCreate() override;

private:
    void appear();
    void showBanner();
    void showBoss();
    void showState();
    void placeParts(bool isReached);
    void showLevel(const Ref<Label>& label, const Text& level);

    Ref<StorylineInfo> sectionInfo;
    int32_t itemId = 0;
    bool canChallenge = false, isTheLast = false;
    EffectSlot challengeEffect{this};
};
