/*
 * Finds the effect for a skill, either among those that have finished playing or by loading and
 * copying its template. GetSkill stamps a new copy with the skill and a cache key, and
 * RecycleSkill later uses that key to store the effect for the next request. An idle effect
 * reaches the callback before GetSkill returns, a new one when its asset arrives.
 */
#include "actors/skill_effects/skill_effect3d_loader.h"

#include "actors/skill_effects/skill_cast.h"
#include "actors/skill_effects/skill_effect3d.h"
#include "assets/net_load_data.h"
#include "combat/skills/skill_util.h"
#include "combat/skills/use_skill_param.h"
#include "core/global.h"
#include "tables/skilldefDB.h"

namespace {

constexpr int32_t jumpSkill = 1900;
constexpr int32_t godSkill = 1904;  // it has several looks

Text effectNameOf(int32_t skillID, int32_t look)
{
    // A skill without a row or a name there falls back to its number: 1203 gives "skill3d1203".
    // For godSkill with look 2 the fallback becomes "skill3d1904_2".
    const Ref<skilldefDB> row = SkillUtil::GetDefByIDAndLevel(skillID, -1);
    const Text name = row && !row->_t_effect_name.empty() ? row->_t_effect_name
                                                          : "skill3d" + std::to_string(skillID);
    return skillID == godSkill ? name + "_" + std::to_string(look) : name;
}

}

Ref<SkillEffect3DLoader> SkillEffect3DLoader::_instance;

Ref<SkillEffect3DLoader> SkillEffect3DLoader::Instance()
{
    // A loader whose node is being destroyed is replaced, and the new one starts with an empty
    // cache.
    if (!_instance || _instance->node()->dying())
        _instance = Node::create("SkillEffect3DLoader")->add<SkillEffect3DLoader>();
    return _instance;
}

int32_t SkillEffect3DLoader::GetSkillEffectId(int32_t skillID, int32_t job, int32_t)
{
    // Job 3 gets 1900003 for the jump, so jobs can have different effects.
    return skillID == jumpSkill ? jumpSkill * 1000 + job % 1000 : skillID;
}

void SkillEffect3DLoader::GetSkill(int32_t skillID, const Callback<Value, Value>& callBack,
                                   const Ref<UseSkillParam>& usp, bool DontDestroy)
{
    const int32_t look = usp && usp->eff ? usp->eff->godSkillAppearType : 1;
    // The looks have different templates and must not share a list. Look 2 is kept under 190402.
    const int32_t key = skillID == godSkill ? godSkill * 100 + look % 100 : skillID;
    for (const auto idle = skillEffectCache.get(key); !idle.empty();) {
        const Ref<SkillEffect3D> effect = idle.back();
        idle.removeAt(idle.size() - 1);
        // Empty references are dropped until a usable effect turns up or the list runs out.
        if (effect) {
            effect->node()->setActive(true);
            return callBack(effect->node(), usp);
        }
    }
    const auto arrived = [=](const Value& asset) {
        if (!callBack)
            return;
        const Ref<Node> copy = instantiate(asset.to<Ref<Node>>());
        if (const auto effect = copy->component<SkillEffect3D>()) {
            // SkillEffect3D::Play destroys an effect whose skillID is 0 instead of recycling it,
            // so the stamp is what makes reuse possible.
            effect->skillID = skillID;
            effect->cacheKey = key;
        }
        callBack(copy, usp);
    };
    Global::netload->LoadGameAsset(effectNameOf(skillID, look), arrived, {}, "skill3d",
                                   DontDestroy);
}

// The tag "effect" keeps the template for later requests. Without a tag each request would make a
// template of its own, which stays until the next map.
void SkillEffect3DLoader::LoadEffect(const Text& url, const Callback<Value, Value>& callBack,
                                     const Value& param, bool DontDestroy)
{
    Global::netload->LoadGameAsset(url, callBack, param, "effect", DontDestroy);
}

void SkillEffect3DLoader::RecycleSkill(const Ref<SkillEffect3D>& effect)
{
    effect->node()->setParent(node());
    effect->node()->setActive(false);
    // An effect listed twice could be handed to two casts at once.
    if (const auto& idle = skillEffectCache[effect->cacheKey]; !idle.contains(effect))
        idle.add(effect);
}
