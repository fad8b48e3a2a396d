/*
 * Copies one skill row from JSON into typed fields and looks up the skill's description on demand.
 * The constructor reads its keys with at(), so it expects the row to have them all, with numbers
 * and texts as it converts them.
 */
#include "combat/skills/skill_def.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "net/inter_client.h"

SkillDef::SkillDef(const ValueMap& json)
{
    const auto number = [&](const char* key) { return json.at(key).to<int32_t>(); };
    const auto text = [&](const char* key) { return json.at(key).to<Text>(); };
    id = number("id");
    skillID = number("skill_id");
    name = text("t_name");
    combotIndex = number("combot_index");
    job = number("t_pro_type");
    grade = number("t_grade");
    upgradeCost = number("t_upgrade_cost");
    upgradeLimit = number("t_upgrade_limit");
    mpCost = number("mp_cost");
    triggerType = number("t_trigger_type");
    t_pos_change = number("t_pos_change");
    cd = number("t_cd");
    desc = text("t_dec");
    icon = text("t_icon");
    t_sort = number("t_sort");
    t_trigger_tar = number("t_trigger_tar");
    t_range_limit = number("t_range_limit");
    t_auto_select_target = number("t_auto_select_target");
    t_attack_addition1 = text("t_attack_addition1");
}

// Looks the text up by skillID, not by the row's own id. A Fault on the way is logged and answered
// with a general tip text, so callers get something to show.
Text SkillDef::GetSkillDesc() const
try {
    return InterClient::skillDescDic.at(skillID);
} catch (const Fault& problem) {
    LoggerHelper::Debug(Text("技能描述生成失败 e:") + problem.what());
    return Global::GetTip("G_10444");
}
