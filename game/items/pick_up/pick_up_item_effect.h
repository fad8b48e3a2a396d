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

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void Recycle();

    Ref<DisplayPixesObject> player;
    bool autoFly = false;
};
