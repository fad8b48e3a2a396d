#pragma once

#include "engine/names.h"

struct camera_shake_eff_configDB;

// Swings its node around the place where it stood, less with every swing.
class CameraShakeEffect : public Component {
public:
    void Play(const Ref<camera_shake_eff_configDB>& row);
    void EndHorizontalShake();
    void EndVerticalShake();

protected:
    void onCreate() override;

private:
    struct Swings {
        float delay, speed;  // seconds; radians a second
        int32_t count;
        float strength, decay;
    };
    Routine swing(float Vec3::* axis, Swings swings);
    void displace(float Vec3::* axis, float by);

    Vec3 cameraBasePos;
    RoutineHandle horizontalCor, verticalCor;
};

// Shakes cameras, which it knows by the names of their nodes.
class CameraShakeEffectManager : public Object {
public:
    static constexpr char createCharacterCamera[] = "CreateCharacter";

    static CameraShakeEffectManager& Instance();

    void DoShake(int32_t id, const Text& camera);  // a row of camera_shake_eff_configDB
    void EndHorizontalShake(const Text& camera);
    void EndVerticalShake(const Text& camera);

    Map<Text, Ref<CameraShakeEffect>> shakeCameraDic;
};
