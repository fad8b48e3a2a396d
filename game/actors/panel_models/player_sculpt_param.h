#pragma once

#include "assets/loader/source_loader_type.h"
#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Sprite;
}

// What a panel wants to show of a character, or another model. UI3DModel keeps it, and writes the
// panel's settings into it.
struct PlayerSculptParam : Object {
    static constexpr int32_t none = -2;         // the id of a part that isn't shown
    static constexpr int32_t noWeapon = -1000;  // not even the plain one

    int32_t systemUId = 0;      // a UI3DModelMgr::UISystemUID
    int32_t instanceID = none;  // the model, if it is no character
    int32_t job = 0, gender = 0;
    int32_t clothID = none, lWeaponID = none, wingID = none, mountID = none;
    int32_t magicCircleID = none, footprintID = none, haloID = none;
    int32_t hunHuanId = none, longShenId = none, lingHuanId = none;
    int32_t expGuardEquipId = none, reduceGuardEquipId = none;
    bool longShenModelIsSet = false;
    float longShenModelScale = 0;

    // These values are used if ui_model_settingDB has no row for the panel.
    float scale = 1;
    Vec3 pos{0, 0, 450}, modelRotate{0, 180, 0};
    // The area where a drag turns the model.
    Vec3 boxColliderPos{0, 200, -20}, boxColliderSize{300, 400, 1};
    int32_t defaultAni = 0;

    int32_t createAniPre = 0;  // added to the key of the body's controller
    int32_t objlayer = 2;      // a ModelLayer
    Ref<Sprite> centerSprite;
    bool controlShowByRenderQ = false;
    InterSource::StaticData::SourceLoderType sourceLoderType{};
    Callback<int32_t> modelLoadAction;  // gets the id of the main model when that is shown
};
