#pragma once

#include "engine/names.h"

class Player3DAnimator;

// Puts parts on a body, in the world and in panels, and shows them. Without a body that has an
// animator, a part is hidden instead.
class Player3DModelUtil {
public:
    static void SetWeapon(const Ref<Node>& part, const Ref<Node>& body, int32_t job);
    static void SetWing(const Ref<Node>& part, const Ref<Node>& body, int32_t job);
    static void SetWing(const Ref<Node>& part, const Ref<Player3DAnimator>& body, int32_t job);
    static void SetHunHuan(const Ref<Node>& part, const Ref<Node>& body, int32_t job);
    static void SetHunHuan(const Ref<Node>& part, const Ref<Player3DAnimator>& body, int32_t job);
    static void SetLongShen(const Ref<Node>& part, const Ref<Node>& body, int32_t job);
    static void SetLongShenPoint(const Ref<Node>& part, const Ref<Player3DAnimator>& body,
                                 int32_t job);
    static void SetLingHuan(const Ref<Node>& part, const Ref<Node>& body, int32_t job);
    static void SetExpGuardEquip(const Ref<Node>& part, const Ref<Node>& body, int32_t job);
    static void SetReduceGuardEquip(const Ref<Node>& part, const Ref<Node>& body, int32_t job);
    static void SetMagicCircle(const Ref<Node>& part, const Ref<Node>& body, int32_t job);
    static void SetFootprint(const Ref<Node>& part, const Ref<Node>& body, int32_t job);
    static void SetMount(const Ref<Node>& mount, const Ref<Node>& body, int32_t job, int32_t gender,
                         int32_t mountId);

    // These only put the effect's pieces into the hands.
    static void SetLeapTrailEffect(const Ref<Node>& effect, const Ref<Player3DAnimator>& body);
    static void SetSwimRunEffect(const Ref<Node>& effect, const Ref<Player3DAnimator>& body);

    static int32_t GetBaseWeaponID(int32_t job);
    static int32_t GetBaseWeaponHand(int32_t job);

    // Puts a part below `parent`, at its origin, unturned and with a scale of 1.
    static Ref<Node> hang(const Ref<Node>& part, const Ref<Node>& parent);

    // For scripts, after a part was placed.
    static void SetHunHuanPos(const Ref<Node>& part, int32_t job);
    static void SetLongShenPos(const Ref<Node>& part, int32_t job);
    static void SetLingHuanPos(const Ref<Node>& part, int32_t job);
};
