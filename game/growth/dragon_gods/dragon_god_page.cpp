/*
 * Draws what the pages of a single dragon god have in common: name, skill, power, tip and model.
 * Each redraw runs through showGod(), which reads the selected god from the shared model and
 * finally calls showParts() for the rest, so no god is stored here. onCreate() must have run
 * before, because it creates the power display and the model holder that the drawing uses. News of
 * gods and items only requests a redraw.
 */
#include "growth/dragon_gods/dragon_god_page.h"

#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "combat/skill_tip_param.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/DragonGod.h"
#include "protocol/inter_protocol.h"
#include "tables/DragonGodGradeDB.h"
#include "tables/DragonGodOverviewDB.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

Ref<LogicLibrary::DragonGodPanelLogic> DragonGodPage::logic()
{
    return ModelManager::Get<Logic>();
}

DragonGodPage::Logic::God DragonGodPage::god()
{
    return logic()->GetBallPanelCurSelectDragonGodData;
}

void DragonGodPage::onCreate()
{
    for (const char* news : {Logic::DragonGodUpStarSucc, Logic::DragonGodDressModelSucc,
                             Logic::ActDragonGodSucc, Logic::RefreshDragonGodItemShow})
        listen(news, &DragonGodPage::redrawSoon);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &DragonGodPage::redrawSoon);
    uI3DModel = UI3DModelMgr::instance()->Pool(model_spr->node());
    uI3DModel->SetRotateStatus(true);
    PowerData = Global::AddWidget<PubPowerData>(power_tf, powerPre->node());
    PowerData->SetPower(0, false);
}

void DragonGodPage::Init(const Value&)
{
    showGod();
}

void DragonGodPage::redrawSoon()
{
    redraw.request();
}

void DragonGodPage::showGod()
{
    const Logic::God shown = god();
    // Without a selected god the page keeps what it last showed.
    if (!shown)
        return;
    const auto row = Logic::GetDragonGodOverviewDB(shown);
    // A god of grade 0 is shown as grade 1.
    phase_lbl->setText(Global::GetTip("DragonGodPanel_Tip_24", std::max(shown->nGrade, 1),
                                      row ? row->_name : Text()));
    crest_spr->setSpriteName(row ? row->_headIconName : "");
    SetSkillInfoShow(shown);
    PowerData->SetPower(shown->nTotalCE, false);
    SetActiveTip(shown);
    // Without a grade row the previous model stays.
    if (const auto grade = Logic::GetDragonGodGradeDB(shown))
        ShowModel(grade->_model);
    showParts(shown);
}

// Returns the god's skill and its level, or 0 and 0.
static DBVector2 skillOf(const DragonGodPage::Logic::God& god)
{
    const auto grade = DragonGodPage::Logic::GetDragonGodGradeDB(god);
    const List<DBVector2> skills = TableText::pairs(grade ? grade->_skill : "");
    // Only the first pair of the text is used; its key is the skill and its value the level.
    return skills.empty() ? DBVector2() : skills[0];
}

void DragonGodPage::SetSkillInfoShow(const Logic::God& shown)
{
    const auto row = Logic::GetDragonGodOverviewDB(shown);
    skill_btn->setActive(true);
    skillIcon_spr->setSpriteName(row ? row->_skillIconName : "");
    skillName_lbl->setText((row ? row->_skillName : Text()) + " " +
                           Global::GetTip("DragonGodPanel_Tip_25", int32_t(skillOf(shown)._value)));
}

void DragonGodPage::SetActiveTip(const Logic::God& shown)
{
    const auto percentOf = [](const DragonGodGradeDB& row) {
        // The scale is in hundredths of a percent and is rounded to whole percents, halves upward:
        // 1240 gives 12 and 1250 gives 13.
        return std::to_string(std::lround(row._addEqpBaseAttrScale / 100.0));
    };
    const auto grade = Logic::GetDragonGodGradeDB(shown), next = Logic::nextGradeOf(shown);
    // A god with a state below 1 gets the percentage of his grade alone, an active one also that
    // of the next grade, and one at the last grade a text without a next step. Without a grade row
    // the tip is emptied.
    Text tip;
    if (grade && shown->nDragonGodState < 1)
        tip = Global::GetTip("DragonGodPanel_Tip_37", percentOf(*grade));
    else if (grade && next)
        tip = Global::GetTip("DragonGodPanel_Tip_38", shown->nGrade, percentOf(*grade),
                             percentOf(*next));
    else if (grade)
        tip = Global::GetTip("DragonGodPanel_Tip_39", shown->nGrade, percentOf(*grade));
    activeTip_lbl->setText(tip);
}

void DragonGodPage::ShowModel(int32_t dragon)
{
    constexpr float asInTheWorld = 130;
    // The number is checked first, so an invalid one doesn't overwrite the remembered model. The
    // same dragon returns here too, which spares a reload at every redraw.
    if (dragon < 1 || std::exchange(curShowModelId, dragon) == dragon)
        return;
    const auto look = modelOn(model_spr, function());
    wearHeroClothes(*look);
    look->longShenId = dragon;
    look->longShenModelIsSet = true;
    look->longShenModelScale = asInTheWorld;
    uI3DModel->LoadClothModel(look);
}

void DragonGodPage::SkillIconBgClick()
{
    constexpr int32_t roomForModel = 3000;
    const Logic::God shown = god();
    const DBVector2 skill = shown ? skillOf(shown) : DBVector2();
    // A key of 0 means that no god is selected or that his grade has no skill, so no tip opens.
    if (skill._key == 0)
        return;
    const auto row = Logic::GetDragonGodOverviewDB(shown);
    const auto next = Logic::nextGradeOf(shown);
    const auto tip = make<SkillTipParam>();
    tip->skillType = InterMsg::InterSkill::ESkillType::Active;
    tip->qualityBgName = Text();
    tip->skillID = skill._key;
    tip->skillLevel = skill._value;
    // The condition names the next grade, so at the last grade the tip has no such line.
    if (row && next)
        tip->condition1Text = Global::GetTip("DragonGodPanel_Tip_31", row->_name, next->_grade);
    // The extra description is added only while the god's state is below 1.
    if (shown->nDragonGodState < 1)
        describeSkill(shown, *tip);
    UIManager::Open("pubskilltippanel", tip, roomForModel);
}

void DragonGodPage::HelpClick()
{
    Global::ShowHelp(help());
}
