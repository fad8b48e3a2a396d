#pragma once

#include "engine/names.h"

namespace engine {
class Renderer;
}

class ParticleEffectControl;

// A weapon or an effect with pieces that follow the hands and the centre of a body.
class Player3DHandPointBase : public Component {
public:
    void SetHand(const Ref<Node>& left, const Ref<Node>& right, const Ref<Node>& centre = {});
    void ResetHand();  // takes the pieces back
    void DestroyWeapons();

    void ToShow();
    void ToHide();
    void SetShow(bool allowed);
    void OnSettingEffectActive(bool shown);
    void InitSetIsMain(bool main);
    void SetMainShader(bool main);

    Ref<Node> _LHand, _RHand, _CenterPoint;  // any may be missing
    Ref<ParticleEffectControl> _EffctControl;
    List<Ref<Renderer>> renders;
    bool isOpenShow = true;
    bool isMain = true;

protected:
    void onCreate() override;
};
