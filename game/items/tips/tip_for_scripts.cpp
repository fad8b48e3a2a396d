/*
 * Calculations and effects for item tips: the power a star piece would add, the letter for a
 * score, and the loading and tinting of effects. For the power, GetStarEquipPower collects the
 * added attributes, which come from pairs of equal columns of the two pieces, then weighs each by
 * a configured ratio and sums them. Attributes are identified by their translated names along this
 * path, so both ends have to take them from the same tips.
 */
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/json.h"
#include "core/text/parse.h"
#include "engine/render/particles.h"
#include "engine/render/renderer.h"
#include "items/tips/mat_item_tip_logic.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_effect_manager.h"

#include <cmath>

// A missing child gives null instead of a failure, so the caller can test all parts together.
template<class Part>
static Ref<Part> partAt(const Ref<Node>& effect, std::string_view path)
{
    const Ref<Node> node = effect->find(path);
    return node ? node->component<Part>() : nullptr;
}

namespace LogicLibrary {

// Returns the power that a star piece would add to a worn one. Its attributes tell how many
// thousandths it adds to each attribute of the worn piece.
int32_t MatItemTipLogic::GetStarEquipPower(const Def& value, const Def& wearedItemDef)
{
    float power = 0;
    for (const ValueMap& attribute : GetStarEquipAttrValue(value, wearedItemDef).values())
        power += GetPowerByAttr(attribute.at("name").to<Text>(), attribute.at("value").to<float>());
    // Each summand was already rounded down by GetPowerByAttr. The float sum is exact up to
    // 16777216; beyond that, single points can be lost.
    return int32_t(power);
}

Map<int32_t, ValueMap> MatItemTipLogic::GetStarEquipAttrValue(const Def& value,
                                                              const Def& wearedItemDef)
{
    Map<int32_t, ValueMap> attributes;
    // Reads the same column from both pieces, which must not be null. Attributes that one of them
    // lacks are left out, and the size as key keeps the numbering from 0 without gaps.
    const auto add = [&](const char* key, auto column) {
        if (const ValueMap attribute =
                GetEquipValue(Global::GetTip(key), *value->DB.*column, *wearedItemDef->DB.*column))
            attributes.set(attributes.size(), attribute);
    };
    add("I_R_life", &itemdefDB::_vitality);
    add("I_R_attack", &itemdefDB::_power);
    add("I_R_defense", &itemdefDB::_defence);
    add("P_S_10340", &itemdefDB::_accuracy);
    add("I_R_dodge", &itemdefDB::_dodge);
    add("I_R_crit", &itemdefDB::_crit);
    add("M_I_T_L_10854", &itemdefDB::_anti_crit);
    add("M_I_T_L_10855", &itemdefDB::_crit_dmg);
    add("A_P_11", &itemdefDB::_dmg_add);
    add("A_P_12", &itemdefDB::_dmg_reduce);
    add("M_I_T_L_10856", &itemdefDB::_defence_break);
    add("M_I_T_L_10852", &itemdefDB::_sacred);
    add("M_I_T_L_10853", &itemdefDB::_anti_sacred);
    return attributes;
}

ValueMap MatItemTipLogic::GetEquipValue(const Text& name, int64_t starvalue, int64_t equipvalue)
{
    if (starvalue < 1 || equipvalue < 1)
        return nullptr;
    // A star value of 50 on an attribute of 1230 adds 61.5, rounded down to 61. A small product
    // can give an entry with the value 0.
    return {{"name", name}, {"value", std::floor(float(starvalue) * 0.001f * float(equipvalue))}};
}

float MatItemTipLogic::GetPowerByAttr(const Text& name, float value)
{
    // The order is part of the data: the position plus one is the formula's number in the
    // configuration. "I_R_attack" is 1 and "A_P_11" is 10, so a key put in between would shift all
    // that follow. A name not found here uses formula 0.
    constexpr std::array keys{"I_R_attack",    "I_R_life", "I_R_defense",   "I_R_hit",
                              "I_R_dodge",     "I_R_crit", "I_R_toughness", "M_I_T_L_10848",
                              "M_I_T_L_10849", "A_P_11",   "A_P_12",        "M_I_T_L_10852",
                              "M_I_T_L_10853"};
    const auto named =
        std::ranges::find_if(keys, [&](const char* key) { return Global::GetTip(key) == name; });
    const Text formula = std::to_string(named == keys.end() ? 0 : named - keys.begin() + 1);
    return std::floor(
        StringExpand::BQToFloat(BQJsonUtil::GetJsonString("combat_formula", formula, "ratio")) *
        value);
}

Text MatItemTipLogic::ScoreToLevel(int32_t score)
{
    constexpr std::pair<int32_t, const char*> letters[] = {
        {1800, "C"}, {2200, "B"}, {2600, "A"}, {3000, "S"}, {3400, "SS"}};
    // The bounds are exclusive and must ascend: 1799 is a "C", 1800 a "B", and 3400 already an
    // "SSS".
    for (const auto& [end, letter] : letters)
        if (score < end)
            return letter;
    return "SSS";
}

// The effect's node is delivered through loadDone, not as a result.
void MatItemTipLogic::LoadEffect(const Text& effectName, const Ref<Node>& parent,
                                 const Ref<Sprite>& centre, const Callback<Ref<Node>>& loadDone)
{
    const auto request = make<UIEffectParam>();
    request->effectName = effectName;
    request->parentTf = parent;
    request->uiCenterSprite = centre;
    request->loadDoneAction = loadDone;
    UIEffectManager::Instance().LoadUIEffect(request);
}

// Tints the effect for quality 4 or 5 and hides it for others. Both use the same two colours with
// the roles swapped: 4 has a gold core with scarlet sparks, 5 the reverse.
void MatItemTipLogic::ChangeQuaEffectColor(const Ref<Node>& effect, int32_t quality)
{
    if (!effect)
        return;
    const std::array outer{partAt<ParticleSystem>(effect, "Go_Particle_1"),
                           partAt<ParticleSystem>(effect, "Go_Particle_2")};
    const std::array inner{partAt<ParticleSystem>(effect, "Go_Particle_1/Go_Particle_1_child"),
                           partAt<ParticleSystem>(effect, "Go_Particle_2/Go_Particle_2_child")};
    const auto mesh = partAt<Renderer>(effect, "Go_3");
    const bool isWhole = outer[0] && outer[1] && inner[0] && inner[1] && mesh;
    effect->setActive(isWhole && (quality == 4 || quality == 5));
    // Also protects the lines below from null, since an effect with a missing part was just
    // switched off.
    if (!effect->active())
        return;
    const Color gold = BQUtil::BuildColor(244, 196, 72, 255);
    const Color scarlet = BQUtil::BuildColor(255, 66, 66, 255);
    const auto [core, sparks] = quality == 4 ? std::pair(gold, scarlet) : std::pair(scarlet, gold);
    outer[0]->startColor = outer[1]->startColor = sparks;
    inner[0]->startColor = inner[1]->startColor = core;
    mesh->material()->setColor("_Color", core);
}

void MatItemTipLogic::ClickRefineBtn(const Ref<Node>&)
{
    LoggerHelper::Warning("--------------->需要重新写");
}

void MatItemTipLogic::SetDragonGodTip() {}

}
