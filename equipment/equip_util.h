#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// Where equipment lies, and how its cells look.
class EquipUtil {
public:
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
};
