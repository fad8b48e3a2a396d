#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

class DisplayPixesObject;
class Player3D;

// The spark that flies from a picked-up item to its picker.
class PickUpItemEffect : public Component, public Listener {
public:
    static constexpr char pool[] = "PickUpItemEffectPool";

    void Init(const Ref<DisplayPixesObject>& objItem, const Ref<Player3D>& picker);
    void AutoFly();
    void Recycle();

protected:
    void onCreate() override;
    void onFrame() override;

private:
    static constexpr float reach = 10;

    void AdjustPosition();
    void MoveImpl();
    Vec3 wayTo(Vec3 place) const;  // the way from the spark to a place, without height

    Ref<DisplayPixesObject> player;
    std::optional<Vec3> target;
    float moveSpeed = 0;
    bool autoFly = false;
};
