#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

class SkillEffect3D;
struct UseSkillParam;

// Hands out the effects of skills, and keeps those that have played for the next cast.
class SkillEffect3DLoader : public Component {
public:
    static Ref<SkillEffect3DLoader> Instance();
    static int32_t GetSkillEffectId(int32_t skillID, int32_t job, int32_t gender);

    // The callback gets the node of a ready effect, and the request.
    void GetSkill(int32_t skillID, const Callback<Value, Value>& callBack,
                  const Ref<UseSkillParam>& usp = {}, bool DontDestroy = false);
    // Loads any effect by its name. The callback gets the template and must copy it.
    void LoadEffect(const Text& url, const Callback<Value, Value>& callBack,
                    const Value& param = {}, bool DontDestroy = false);
    void RecycleSkill(const Ref<SkillEffect3D>& effect);

private:
    static Ref<SkillEffect3DLoader> _instance;
    Map<int32_t, List<Ref<SkillEffect3D>>> skillEffectCache;
};
