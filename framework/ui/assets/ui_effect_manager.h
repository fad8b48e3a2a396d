#pragma once

#include "ui/panels/ui_effect_param.h"

class RenderQueueBySprite;

// Stands on each copy of an effect: keeps it in the order of its panel, and tells of its end.
class UIEffectController : public Component {
public:
    void Init(const Text& name, bool needDelay);
    void DelayRefresh();

    Text effectName;

protected:
    void onEnable() override;
    void onDestroy() override;

private:
    Ref<RenderQueueBySprite> renderQ;
};

// Puts effects on panels. Each is loaded once, and kept until the player enters a map while no
// copy of it is shown. A copy has the name of its effect, and ends when its node is destroyed.
class UIEffectManager : public Object {
public:
    static UIEffectManager& Instance();

    void LoadUIEffect(const Ref<UIEffectParam>& effectParam);
    void LoadCompleted(const Value& retVal, const Value& param);
    void ClearUIEffect(const Text& name);  // one copy less
    void UnloadEff();                      // forgets those without a copy

    // True when the sprite is on no panel yet, so that the order must be set again later.
    bool SetUICenterSprite(const Ref<Node>& copy, const Ref<Sprite>& centre, bool shared);

    Map<Text, Ref<Object>> effDic;                    // those with copies
    Map<Text, int32_t> effCount;                      // their copies
    Map<Text, List<Ref<UIEffectParam>>> effParamDic;  // who waits for a load
    Map<Text, Ref<Object>> unUseEffDic;

private:
    void await(const Ref<UIEffectParam>& effectParam);
    void DoComplete(const Ref<UIEffectParam>& effectParam);
    void SetController(const Ref<Node>& copy, const Text& name, bool needDelay);
};
