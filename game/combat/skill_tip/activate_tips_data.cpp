/*
 * Shows the tip for a newly active skill and takes it away again after a few seconds. The view
 * only forwards its life cycle as messages: creation pairs it with a logic object, and Init, start
 * and destruction then reach BQUIInit, place and end. The logic fills the view's widgets, runs the
 * timed exit and closes the panel by name.
 */
#include "combat/skill_tip/activate_tips_data.h"

#include "combat/skills/skill_util.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "protocol/records/character.h"
#include "protocol/records/skill.h"
#include "tables/skilldefDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using LogicLibrary::ActivateTipsLogic;

void ActivateTipsData::onCreate()
{
    pairWith("ActivateTipsLogic", "activateTips_Awake");
}

void ActivateTipsData::Init(const Value& param)
{
    MsgDispatch::SendMsg("activateTips_BQUIInit", ValueMap{{"this", Ref(this)}, {"param", param}},
                         true);
}

void ActivateTipsData::onStart()
{
    tellLogic("activateTips_Start");
}

void ActivateTipsData::onDestroy()
{
    tellLogic("activateTips_OnDestroy");
}

ActivateTipsLogic::ActivateTipsLogic() : ViewLogic("activateTips_Awake") {}

void ActivateTipsLogic::bind()
{
    listenToView("activateTips_BQUIInit", &ActivateTipsLogic::BQUIInit);
    listenToView("activateTips_Start", &ActivateTipsLogic::place);
    listenToView("activateTips_OnDestroy", &ActivateTipsLogic::end);
}

void ActivateTipsLogic::BQUIInit(const ValueMap& call)
{
    GetSkillActive(call.at("param").to<int32_t>());
}

void ActivateTipsLogic::GetSkillActive(int32_t skill)
{
    using Skill = InterMsg::InterSkill;
    // Without an own character there is neither a learnt level nor a skill record to look up, so
    // the tip closes at once.
    if (!world::self())
        return CloseActivate();
    // Started before the lookups, so that the tip also leaves when no row or record is found.
    leaving.start(StartAnim());
    // Level -1 asks for the row at the level the hero has learnt.
    if (const Ref<skilldefDB> row = SkillUtil::GetDefByIDAndLevel(skill, -1)) {
        Data->NameLabel->setText(row->_t_name);
        Data->SkillTex->setSpriteName(row->_t_icon);
    }
    mInterSkill = world::self()->mSkills.get(skill);
    if (!mInterSkill)
        return;
    mSkilltype = skill;
    if (skill == Skill::SKILL_TYPE_HuoQiuShu || skill == Skill::SKILL_TYPE_LeiDianShu ||
        skill == Skill::SKILL_TYPE_LingHunHuoFu)
        DisplayMap::mOneSkill = skill;  // the hero uses it at the next chance
}

void ActivateTipsLogic::CloseActivate()
{
    UIManager::Close("activatetipspanel");
}

void ActivateTipsLogic::place()
{
    // Places the tip relative to the anchor and keeps its depth. With the anchor at (640, 360) it
    // lands at (375, 90).
    const Vec3 corner = Global::mRTAnchor->node()->localPosition();
    Data->node()->setLocalPosition(
        {corner.x - 265, 450 - corner.y, Data->node()->localPosition().z});
}

Routine ActivateTipsLogic::StartAnim()
{
    constexpr float stay = 2.5f, shrink = 0.4f;
    co_await seconds(stay);
    const Ref<Node> tip = Data->node();
    // Both tweens run side by side for 0.4 seconds, so the panel closes about 2.9 seconds after
    // the start. Only the scale tween closes it; a second handler on the move would close it
    // twice.
    tweenScaleTo = Tweens::scale(tip, {0.001f, 0.001f, 1}, shrink)->ease(Ease::Linear);
    tweenScaleTo->onComplete({this, &ActivateTipsLogic::CloseActivate});
    tweenMoveTo = Tweens::moveLocal(tip, tip->localPosition() + Vec3{200, -40, 0}, shrink)
                      ->ease(Ease::Linear);
}

void ActivateTipsLogic::ClearTweens()
{
    // Each member is emptied before its tween is killed, so a repeated call finds nothing left to
    // do.
    for (Ref<Tween>* tween : {&tweenScaleTo, &tweenMoveTo})
        if (const Ref<Tween> running = std::exchange(*tween, nullptr))
            running->kill();
}

void ActivateTipsLogic::end()
{
    // The routine stops first, as it could otherwise create new tweens after the old ones were
    // killed.
    leaving.stop();
    ClearTweens();
    unlistenAll();
}
