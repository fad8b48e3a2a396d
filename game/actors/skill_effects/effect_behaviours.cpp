/*
 * Moves, turns and reveals parts of an effect, with each component working on its own and sharing
 * no state with the others. The timed ones run a routine from onEnable or Play, while the rest set
 * a rotation or particle velocities anew in each frame.
 */
#include "actors/skill_effects/effect_behaviours.h"

#include "assets/pools/pool_manager.h"
#include "engine/base/clock.h"
#include "engine/render/particles.h"
#include "engine/scene/camera.h"
#include "world/camera/camera_manager.h"

void SkillAnimationPosition::onEnable()
{
    // A node can be shown again while its last move is still running, and that tween would pull it
    // away from `from`. The routines are stopped for the same reason: a pending delay would start
    // a second tween.
    if (move)
        move->kill();
    node()->setLocalPosition(from);
    stopRoutines();
    startRoutine(moveLater());
}

Routine SkillAnimationPosition::moveLater()
{
    co_await seconds(delay);
    move = Tweens::moveLocal(node(), to, duration)->ease(Ease::Linear);
}

void SkillAnimationPosition::onDestroy()
{
    if (move)
        move->complete();
}

void EffectParticleController::ShowParticleObj(bool show)
{
    if (mParticleObj)
        mParticleObj->setActive(show);
}

void EffectRotate::onFrame()
{
    node()->rotate(Vec3{SpeedX, SpeedY, SpeedZ} * Clock::unscaledFrameTime());
}

void EffectSelfRotate::onFrame()
{
    node()->rotate(rotate * (rotateSpeed * Clock::frameTime()));
}

void LockTranRotate::onFrame()
{
    node()->setEuler(rotate);
}

void LookAt::onFrame()
{
    // The camera's node is stored as the target, so it isn't looked up again while that target is
    // there.
    if (!target && CameraManager::MainCamera())
        target = CameraManager::MainCamera()->node();
    if (!target)
        return;
    Vec3 point = target->position();
    if (lockY)
        point.y = node()->position().y;
    node()->lookAt(point);
}

void Dilie::onEnable()
{
    startRoutine(crack());
}

Routine Dilie::crack()
{
    const List<Ref<Node>> dilies = node()->children();
    for (const Ref<Node>& piece : dilies)
        piece->setActive(false);
    for (int i = 0; i < dilies.size(); ++i) {
        // Three pieces appear after about 0.4, 0.45 and 0.5 seconds, and vanish at about 1.1.
        co_await seconds(i == 0 ? 0.4 : 0.05);
        dilies[i]->setActive(true);
    }
    co_await seconds(0.6);
    for (const Ref<Node>& piece : dilies)
        piece->setActive(false);
}

// Each particle keeps its speed along the axis. The rest of its speed is replaced by one that leads
// around the axis.
void Vortex::onLateFrame()
{
    const Ref<ParticleSystem> system = node()->component<ParticleSystem>();
    if (!system || !system->playing() || strength == 0)
        return;
    const Vec3 axis = normalized(direction);
    for (Particle& particle : system->particles.view()) {
        // A particle at the origin has no direction that could be normalized.
        if (particle.position == Vec3())
            continue;
        const Vec3 tangent = normalized(cross(normalized(particle.position), axis));
        const float share =
            useCurve && vortexOverLifetime ? vortexOverLifetime->at(particle.age()) : 1;
        // With axis (0, 0, 1), strength 2 and share 1, a particle at (3, 0, 0) with velocity (1,
        // 2, 5) gets (0, -6, 5).
        particle.velocity = axis * dot(axis, particle.velocity) +
                            tangent * (strength * length(particle.position) * share);
    }
}

void EffectInjure::Play()
{
    startRoutine(returnLater());
}

Routine EffectInjure::returnLater()
{
    co_await realSeconds(2);
    PoolManager::Instance()->Recycle("InjureEffectPool", node());
}
