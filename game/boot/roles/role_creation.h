#pragma once

#include "engine/names.h"

namespace engine {
class AlphaTween;
class Grid;
class Panel;
class Sprite;
class TextInput;
}

class EffectArrayControl;

// An effect over the whole screen; its times are seconds.
struct CreatRoleEffectSerializable {
    Text effectName;
    int32_t duration = 0, interalTime = 0, beginDelayTime = 0;
};

// The panel "characterpanel", on which a new player makes his character. It tells its logic what
// happens by events that begin with "mCharacter_".
class mCharacterData : public Component {
public:
    void CreatJob(const Ref<Node>& button);  // the button's parent has the job's id as its name
    void Man_Click();
    void Woman_Click();
    void Name_Input();
    void RandomName_Click();
    void CreatRole_Click();
    void Back_Click();
    void OnBgDragStart();  // these two are for scripts
    void OnBgDragEnd();
    bool isPairedWith(const Object* logic) const { return typeObj == logic; }

    // The cover with its progress bar. It is shown until the scene has loaded.
    Ref<Node> mask_go, progress_tf, proEffect_tf;
    Ref<Sprite> fg_spr;

    // The scene.
    Ref<Node> camera_go, effectSkillParent;
    Vec3 camPos;                     // where the camera comes to rest
    List<Ref<Node>> RoleModeChange;  // the first node shows the character
    Ref<EffectArrayControl> effectArrayControl;

    // The choice of job and sex. Lists have an item for each job.
    Ref<Panel> ui_panel;
    List<Ref<Sprite>> _jobSprite;
    List<Ref<Node>> jobLeftObjs, jobDespObjs;  // places of SelectPre, and the jobs' descriptions
    List<CreatRoleEffectSerializable> creatRoleEffectSerializables;
    Ref<Node> SelectPre;  // marks the chosen job
    Text effectName;      // the effect of SelectPre
    Ref<Sprite> typeArttIcon;
    Ref<Sprite> _manJob, _womanJob, _manJobLable, _womanLable;
    Ref<TextInput> NameInput;

    // Only scripts fill these.
    Ref<Grid> ItemGrid_grid;
    Ref<Node> m3DMapParent, mapEffectParent;
    Ref<AlphaTween> tweenAlpha;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onDestroy() override;

private:
    Ref<Object> typeObj;
};
