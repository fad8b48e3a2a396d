#pragma once

#include "ui/panels/ui_effect_param.h"

class RenderQueueBySprite;

// Belongs to each copy of an effect. It keeps the copy in the drawing order of its panel, and tells
// the manager when the copy is destroyed.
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

// Puts effects on panels. Each is loaded once, and dropped if no copy of it is left when the player
// enters a map. A copy has the name of its effect; to remove it, destroy its node.
class UIEffectManager : public Object {
public:
    static UIEffectManager& Instance();

    void LoadUIEffect(const Ref<UIEffectParam>& effectParam);
    void LoadCompleted(const Value& retVal, const Value& param);
    void ClearUIEffect(const Text& name);  // one copy of the effect less
    void UnloadEff();                      // drops the effects that have no copy

    // Draws the copy right above the sprite. Returns true if the sprite is on no panel yet, so that
    // the order must be set again later.
    bool SetUICenterSprite(const Ref<Node>& copy, const Ref<Sprite>& centre, bool shared);

    Map<Text, Ref<Object>> effDic;                    // the effects that have copies
    Map<Text, int32_t> effCount;                      // how many copies each effect has
    Map<Text, List<Ref<UIEffectParam>>> effParamDic;  // the requests for effects that are loading
    Map<Text, Ref<Object>> unUseEffDic;

private:
    void await(const Ref<UIEffectParam>& effectParam);
    void DoComplete(const Ref<UIEffectParam>& effectParam);
    void SetController(const Ref<Node>& copy, const Text& name, bool needDelay);
};
