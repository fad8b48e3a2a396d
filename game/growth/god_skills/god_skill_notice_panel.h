#pragma once

#include "core/custom_behavior.h"

namespace GodSkill {
struct Msg_S2C_God_Notify_AdvanceNotice;
struct sGodSkillAdvanceNotice;
}
namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}
class UI3DModel;

// A step on the way to the god skill: a dungeon to clear.
class GodSkillNoticeItemData : public BQBaseData {
public:
    void SetInfo(const Ref<GodSkill::sGodSkillAdvanceNotice>& step);
    bool canEnter() const { return canEnter_; }
    void IconClick();

    Ref<TextureWidget> picture_tex;
    Ref<Label> name_lbl, state_lbl;
    Ref<Node> finger_go;

private:
    int32_t step_ = 0;
    bool canEnter_ = false;
};

// The panel 神技之路. It lists the steps, and leads into their dungeons.
class GodSkillNoticePanelData : public CustomBehavior {
public:
    void OnStart() override;
    void CloseClick();

    Ref<Grid> step_grid;
    Ref<GodSkillNoticeItemData> step_pref;
    Ref<Sprite> textEffect_spr, model_spr;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void showGodSkill();
    void showSteps(const Ref<GodSkill::Msg_S2C_God_Notify_AdvanceNotice>& steps);

    Ref<UI3DModel> figure_;
};
