/*
 * Passes requests for shakes on to the component of the named camera. DoShake splits a table row's
 * type into up to three motions, and the Init methods find the component in shakeCameraDic and
 * start them there. A name that isn't in the dictionary makes a request do nothing. onStart enters
 * the main camera, so another camera has to be put in before it can shake.
 */
#include "actors/events/game_msg_receive.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/scene/camera.h"
#include "tables/camera_shake_eff_configDB.h"
#include "world/camera/camera_shake.h"

CameraShakeEffectManager& CameraShakeEffectManager::Instance()
{
    if (!instance)
        instance = Node::create("CameraShakeEffectManager")->add<CameraShakeEffectManager>();
    return *instance;
}

void CameraShakeEffectManager::onStart()
{
    if (!Global::mGameMsgReceive)
        return;
    const Ref<Node> camera = Global::mGameMsgReceive->GameCamera->node();
    // A component that the camera already has is kept, along with its settings.
    const auto shake = camera->component<CameraShakeEffect>();
    shakeCameraDic.set(mainCamera, shake ? shake : camera->add<CameraShakeEffect>());
}

void CameraShakeEffectManager::DoShake(int32_t shakeId, const Text& cameraName)
{
    const auto row = JsonDB::camera_shake_eff_configDBDict.get(shakeId);
    // The type is a sum of bits: 5 is 1 + 4, a pulse with a horizontal swing. An unknown id counts
    // as 0 and starts nothing.
    const int32_t kinds = row ? row->_shake_type : 0;
    if (kinds & CameraShakeEffect::pulseKind)
        InitScale(cameraName, shakeId);
    if (kinds & CameraShakeEffect::verticalKind)
        InitVerticalShake(cameraName, shakeId);
    if (kinds & CameraShakeEffect::horizontalKind)
        InitHorizontalShake(cameraName, shakeId);
}

void CameraShakeEffectManager::InitScale(const Text& cameraName, int32_t shakeId)
{
    // The pulse is measured from CameraController's target and distance, which belong to the main
    // camera, so other cameras don't get one.
    if (const auto shake = GetCameraShakeEffect(cameraName); shake && cameraName == mainCamera)
        shake->InitScale(shakeId);
}

void CameraShakeEffectManager::InitVerticalShake(const Text& cameraName, int32_t shakeId)
{
    // The flag is true for the main camera, whose controller adds the swing. Another camera is
    // moved by the swing itself.
    if (const auto shake = GetCameraShakeEffect(cameraName))
        shake->InitVerticalShake(shakeId, cameraName == mainCamera);
}

void CameraShakeEffectManager::InitHorizontalShake(const Text& cameraName, int32_t shakeId)
{
    if (const auto shake = GetCameraShakeEffect(cameraName))
        shake->InitHorizontalShake(shakeId, cameraName == mainCamera);
}

void CameraShakeEffectManager::EndScale(const Text& cameraName)
{
    if (const auto shake = GetCameraShakeEffect(cameraName); shake && cameraName == mainCamera)
        shake->EndScale();
}

void CameraShakeEffectManager::EndHorizontalShake(const Text& cameraName)
{
    if (const auto shake = GetCameraShakeEffect(cameraName))
        shake->EndHorizontalShake();
}

void CameraShakeEffectManager::EndVerticalShake(const Text& cameraName)
{
    if (const auto shake = GetCameraShakeEffect(cameraName))
        shake->EndVerticalShake();
}

// The pulse isn't among these kinds; CheckIsScaling tells about it.
int32_t CameraShakeEffectManager::CheckIsShaking(const Text& cameraName) const
{
    const auto shake = GetCameraShakeEffect(cameraName);
    return shake ? shake->CheckShakingType() : 0;
}

bool CameraShakeEffectManager::CheckIsScaling(const Text& cameraName) const
{
    const auto shake = GetCameraShakeEffect(cameraName);
    return shake && shake->CheckIsScaling();
}

Ref<CameraShakeEffect> CameraShakeEffectManager::GetCameraShakeEffect(const Text& cameraName) const
{
    return shakeCameraDic.get(cameraName);
}
