#pragma once

#include "combat/damage_text/fight_label_manager.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
class Tween;
}

// A floating text of a fight. It plays the motion of its kind, and then goes back to the pool.
class RisingText : public Component {
public:
    enum class LabelType { AddHp, CutHp, AddExp, FlyQuillSkillPicture, FlyCombatSkillPicture };
    enum class LabelDir { Left, Right, Top, Down };
    enum class CutType {
        Empty,
        Rebound,
        Crit,
        ShenSheng,
        PoJia,
        Miss,
        Slave,
        soulQieGeDmg,
        soulDuanHunDmg,
        soulLongYin,
    };

    void setText(const Text& text);  // a sign at the start of the text is replaced by its word
    void SetPlayerHeadPos(Vec3 position);
    void Play(bool isMainPlayer);  // isMainPlayer: whether the hero was hit
    void EndStage();
    void SetTextMeshAlpha(const Ref<Label>& label, float alpha);

    FightLabelManager::LabelType labelType = {};  // the pool that the text belongs to
    LabelType RisingTextType = LabelType::AddExp;
    LabelDir RisingTextDir = LabelDir::Left;
    CutType RisingCutType = CutType::Empty;

    // These are set by the template.
    Ref<Label> labelQuill;
    Ref<TextureWidget> _icon;
    Ref<Sprite> bgSpr;
    Text signs;
    List<Text> words;  // one for each sign
    int32_t ScaleX = 1;

protected:
    void onFrame() override;
    void onDisable() override;

private:
    Ref<Tween> heal();
    Ref<Tween> sinkFromHero();
    Ref<Tween> leapFromVictim();
    Ref<Tween> gainExperience();
    Ref<Tween> announceSkill();
    Ref<Tween> popUp();
    Vec3 scaled(float factor) const;

    Vec3 Posv3, HeadPosv3;  // where the text began, and where the victim's head is
    Ref<Tween> animSequence;
    bool isPlaying = false, risesOverWorld = false;
};
