#pragma once

#include "engine/names.h"

struct camera_shake_eff_configDB;

// Shakes a camera by a row of camera_shake_eff_config: along two axes, and toward the hero and
// back. The swings of the scene camera are only computed here, and CameraController adds them.
class CameraShakeEffect : public Component {
public:
    // The bits of a row's _shake_type, and of CheckShakingType.
    static constexpr int32_t pulseKind = 1, verticalKind = 2, horizontalKind = 4;
    static constexpr float cycle = 6.2831855f;

    // The sine shake along one axis.
    struct Swing {
        bool wanted = false;  // the swing runs, or waits for its delay
        float value = 0;
        float lastValue = 0;  // the value when the controller last asked for it
        RoutineHandle routine;

        float takeChange();
    };

    // A motion that runs isn't started again. With isGame the camera's controller adds the swing.
    void InitHorizontalShake(int32_t shakeId, bool isGame);
    void InitVerticalShake(int32_t shakeId, bool isGame);
    void InitScale(int32_t shakeId);
    void EndHorizontalShake();
    void EndVerticalShake();
    void EndScale();

    bool CheckIsShaking() const;
    bool CheckIsScaling() const;
    int32_t CheckShakingType() const;
    void ScaleCamera(bool isUp);  // one step nearer to the hero, or farther
    float GetLimitedDistanceValue(float curDistance) const;

    Ref<Node> cameraTrans;  // the camera; this component's node, unless the layout names another
    Swing horizontal, vertical;

protected:
    void onCreate() override;

private:
    struct SwingRow {
        float delay;
        int32_t speed, count;  // radians a second, cycles
        float strength, decay;
    };
    void beginSwing(Swing& swing, float Vec3::* axis, SwingRow row, bool isGame);
    Routine runSwing(Swing* swing, float Vec3::* axis, SwingRow row);
    void displace(Swing& swing, float Vec3::* axis, float by);
    void endSwing(Swing& swing);
    Routine BeginScale(Ref<camera_shake_eff_configDB> row);
    bool stepToward(float distance, bool isUp);

    Vec3 cameraBasePos;
    bool movesCamera = false;   // the swings move the camera, and no controller does
    bool isShaking = false;     // a swing runs, and its delay is over
    bool isScaling = false;     // a pulse runs, or waits for its delay
    bool playingScale = false;  // the pulse moves the camera now
    int32_t scaleSpeed = 2;     // units in each frame
    float curCameraDistance = 0;
    RoutineHandle scaleCor;
};

// Plays shakes on cameras, which it knows by name.
class CameraShakeEffectManager : public Component {
public:
    static constexpr char mainCamera[] = "MainGame";
    static constexpr char createCharacterCamera[] = "CreateCharacter";

    static CameraShakeEffectManager& Instance();

    void DoShake(int32_t shakeId, const Text& cameraName);  // nothing for an id without a row
    void InitScale(const Text& cameraName, int32_t shakeId);
    void InitVerticalShake(const Text& cameraName, int32_t shakeId);
    void InitHorizontalShake(const Text& cameraName, int32_t shakeId);
    void EndScale(const Text& cameraName);
    void EndHorizontalShake(const Text& cameraName);
    void EndVerticalShake(const Text& cameraName);

    int32_t CheckIsShaking(const Text& cameraName) const;  // the kinds of the swings that run
    bool CheckIsScaling(const Text& cameraName) const;
    Ref<CameraShakeEffect> GetCameraShakeEffect(const Text& cameraName) const;

    Map<Text, Ref<CameraShakeEffect>> shakeCameraDic;

protected:
    void onStart() override;

private:
    static inline Ref<CameraShakeEffectManager> instance;
};
