#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// What panels ask about equipment and its positions.
class EquipUtil {
public:
    static Text GetEffectLabelColor(int32_t quality);  // the tag in front of a name

    static bool IsItemEquiping(int32_t pos);
    static bool IsItemInSpiritEquip(int32_t pos);

    // The bags of the growth systems.
    static bool IsInFourSysEquipBag(int32_t pos);
    static bool IsInHorseEquipBag(int32_t pos);
    static bool IsInWingEquipBag(int32_t pos);
    static bool IsInFazhenEquipBag(int32_t pos);
    static bool IsInTraceEquipBag(int32_t pos);
    static bool IsInJadeEquipBag(int32_t pos);
    static bool IsInCloakEquipBag(int32_t pos);
    static bool IsInTrumpEquipBag(int32_t pos);
    static bool IsHunHuanEquipBag(int32_t pos);
    static bool IsHuDunEquipBag(int32_t pos);

    // quality_frames.cpp: the frame of an item's quality goes by a code of one digit.
    static Text GetEffectColor(int32_t quality);
    static void AddItemEffect(const Ref<Sprite>& sprite, const Text& effectColor, int32_t size);

    // Where they wear their six pieces. Soul rings share the slots of mounts, shields those of
    // wings.
    static List<int32_t> horseEquipPos, wingEquipPos, fazhenEquipPos, traceEquipPos, jadeEquipPos,
        cloakEquipPos, trumpEquipPos, hunHuanEquipPos, huDunEquipPos;
};
