/*
 * Declares the tip's view, which holds the widgets, and its logic, which listens to the view's
 * messages and owns the timing.
 */
#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Sprite;
class Tween;
}
namespace InterMsg {
struct InterSkill;
}

// Announces a skill that has become active, and then shrinks away.
class ActivateTipsData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the skill's id

    Ref<Label> NameLabel;
    Ref<Sprite> SkillTex;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class ActivateTipsLogic : public ViewLogic<ActivateTipsData> {
public:
    ActivateTipsLogic();

    void BQUIInit(const ValueMap& call);
    void GetSkillActive(int32_t skill);
    void CloseActivate();

    // The hero's own record of the announced skill, or null if he has none.
    Ref<InterMsg::InterSkill> mInterSkill;
    // Stays 0 unless that record was found.
    int32_t mSkilltype = 0;

private:
    void bind() override;
    void place();
    Routine StartAnim();
    void ClearTweens();
    void end();

    RoutineSlot leaving{this};
    // Kept so that end() can kill them if the view goes before they finish.
    Ref<Tween> tweenScaleTo, tweenMoveTo;
};

}
