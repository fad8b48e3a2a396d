#include "world/camera/camera_shake.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "tables/camera_shake_eff_configDB.h"

void CameraShakeEffect::onCreate()
{
    cameraBasePos = node()->localPosition();
}

void CameraShakeEffect::Play(const Ref<camera_shake_eff_configDB>& row)
{
    constexpr int32_t vertical = 2, horizontal = 4;
    if (row->_shake_type & vertical) {
        EndVerticalShake();
        verticalCor = startRoutine(
            swing(&Vec3::y, {row->_vertical_delay, float(row->_vertical_speed),
                             row->_vertical_count, row->_vertical_strength, row->_vertical_decay}));
    }
    if (row->_shake_type & horizontal) {
        EndHorizontalShake();
        horizontalCor = startRoutine(swing(
            &Vec3::x, {row->_horizontal_delay, float(row->_horizontal_speed),
                       row->_horizontal_count, row->_horizontal_strength, row->_horizontal_decay}));
    }
}

void CameraShakeEffect::EndHorizontalShake()
{
    stopRoutine(horizontalCor);
    displace(&Vec3::x, 0);
}

void CameraShakeEffect::EndVerticalShake()
{
    stopRoutine(verticalCor);
    displace(&Vec3::y, 0);
}

Routine CameraShakeEffect::swing(float Vec3::* axis, Swings swings)
{
    constexpr float turn = 360 * degrees;
    co_await seconds(swings.delay);
    for (float phase = 0; phase < turn * float(swings.count);
         phase += swings.speed * Clock::frameTime()) {
        const float strength = swings.strength * std::pow(swings.decay, std::floor(phase / turn));
        displace(axis, strength * std::sin(phase));
        co_await nextFrame();
    }
    displace(axis, 0);
}

void CameraShakeEffect::displace(float Vec3::* axis, float by)
{
    Vec3 place = node()->localPosition();
    place.*axis = cameraBasePos.*axis + by;
    node()->setLocalPosition(place);
}

CameraShakeEffectManager& CameraShakeEffectManager::Instance()
{
    static const auto manager = make<CameraShakeEffectManager>();
    return *manager;
}

void CameraShakeEffectManager::DoShake(int32_t id, const Text& camera)
{
    Ref<CameraShakeEffect>& shake = shakeCameraDic[camera];
    if (const Ref<Node> node = shake ? nullptr : findNode(camera))
        shake = node->component<CameraShakeEffect>();
    if (const auto row = JsonDB::Get_camera_shake_eff_configDB(id); row && shake)
        shake->Play(row);
}

void CameraShakeEffectManager::EndHorizontalShake(const Text& camera)
{
    if (const auto shake = shakeCameraDic.get(camera))
        shake->EndHorizontalShake();
}

void CameraShakeEffectManager::EndVerticalShake(const Text& camera)
{
    if (const auto shake = shakeCameraDic.get(camera))
        shake->EndVerticalShake();
}
