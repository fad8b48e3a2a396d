#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}
namespace InterMsg {
struct EquipGemInfo;
struct InterItem;
struct InterItemDef;
}

// What panels ask about equipment: where it lies, who may wear it, how its quality is drawn.
class EquipUtil {
public:
    using InterItem = InterMsg::InterItem;
    using InterItemDef = InterMsg::InterItemDef;
    using GetDespCallBack = Callback<Ref<InterItemDef>, Value>;

    // equip_util.cpp: what an item is. GetDesp calls back at once with the item's definition, or
    // never if there is none.
    static void GetDesp(int32_t typeID, const GetDespCallBack& callback, const Value& param = {});
    static void GetDesp(const Text& name, const GetDespCallBack& callback, const Value& param = {});
    static void HelpGetDesp(int32_t typeID, const GetDespCallBack& callback, const Value& param);
    static void HelpGetDesp(const Text& name, const GetDespCallBack& callback, const Value& param);
    static Ref<InterItemDef> TryGetItemDef(const Text& name);
    static void SafeCallBack(const GetDespCallBack& callback, const Ref<InterItemDef>& itemDef,
                             const Value& param);
    static bool ShouldCallbackBeCalled(const GetDespCallBack& callback);
    static bool ShouldParamNotBeDestroyed(const Value& param);

    static bool IsHeroEquip(int32_t typeID);
    static bool IsCanGemEquip(int32_t typeID);
    static bool IsEnoughLevelToEquip(const Ref<InterItemDef>& itemDef);
    // Returns the caption in the corner of the item's icon.
    static Text GetEquipType(const Ref<InterItemDef>& def);

    // Returns the gems in a worn piece, or an empty record. `targetID` is the id of another player,
    // -1 for the hero, or -2 for nobody. `pos` is the key of the record, job * 100 - position.
    static Ref<InterMsg::EquipGemInfo> GetEquipGemInfo(int32_t position);
    static Ref<InterMsg::EquipGemInfo> GetEquipGemInfo(int32_t position, int32_t targetID);
    static Ref<InterMsg::EquipGemInfo> GetEquipGemInfo(int32_t pos, int32_t targetID,
                                                       bool isPrivate);

    // Scripts can replace these. Until then they return false and {0, 0}.
    static bool CheckHasStone(const Ref<InterItem>& item);
    static List<int32_t> GetEquipHardenLvAndProgress(int32_t pos);
    static List<int32_t> GetOtherPlayerEquipHardenLvAndProgress(int32_t pos);

    // equip_positions.cpp: where an item lies.
    static bool IsItemInBag(int32_t pos);
    static bool IsItemInBag(const Ref<InterItem>& item);
    static bool IsItemEquiping(int32_t pos);
    static bool IsItemEquiping(const Ref<InterItem>& item);
    static bool IsItemInPet(int32_t pos);
    static bool IsItemInPetEquip(int32_t pos);
    static bool IsItemInSpiritEquip(int32_t pos);
    static bool IsSQSJPos(int32_t pos);
    static bool IsJewelryPos(int32_t pos);
    static bool IsGuardEquipPos(int32_t pos);
    static bool IsTalisman(int32_t pos);
    static bool IsShirt(int32_t pos);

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

    // The six slots in which each growth system wears its equipment. Soul rings share the slots of
    // mounts, and shields those of wings.
    static List<int32_t> horseEquipPos, wingEquipPos, fazhenEquipPos, traceEquipPos, jadeEquipPos,
        cloakEquipPos, trumpEquipPos, hunHuanEquipPos, huDunEquipPos;
    static bool IsDressInFourSystemEquipPos(int32_t pos);
    static bool IsDressedInHorse(int32_t pos);
    static bool IsDressedInWing(int32_t pos);
    static bool IsDressedInFazhen(int32_t pos);
    static bool IsDressedInTrace(int32_t pos);
    static bool IsDressedInJade(int32_t pos);
    static bool IsDressedInCloak(int32_t pos);
    static bool IsDressedInTrump(int32_t pos);
    static bool IsDressedInHunHuan(int32_t pos);
    static bool IsDressedInHuDun(int32_t pos);

    // quality_frames.cpp: the frames, glows and colours that show an item's quality. A `code` is
    // the digit in the name of the frame's sprite.
    static Text GetEffectColor(int32_t quality);
    static int32_t GetItemQualite(const Text& code);
    static void SetItemQua(const Ref<Sprite>& sprite, int32_t quality, int32_t size);
    // Turns the sprite into the glow.
    static void SetItemEffect(const Ref<Sprite>& sprite, int32_t quality);
    // Shows the frame on the sprite, and the glow on a child of it.
    static void AddItemEffect(const Ref<Sprite>& sprite, const Text& code, int32_t wid);
    static void AddItemEffect(const Ref<Sprite>& sprite, int32_t quality);
    static void AddQuaEffect(const Ref<Sprite>& parent, const Text& code);
    static Text GetQualityBgSprName(int32_t quality);
    static Text GetQualityBg(int32_t quality);  // the background of a card
    static int32_t type2qua(int32_t type);
    static Color GetLabelColor(int32_t quality, bool light);
    static Text GetEffectLabelColor(int32_t quality);  // the colour tag in front of a name
    static int32_t GetEffectLabelColorInt(int32_t quality);

    // equip_marks.cpp: the small marks on an icon.
    static void SetEquipTag(const Ref<Sprite>& sprite, const Ref<InterItem>& item);
    static void SetEquipTag(const Ref<Sprite>& sprite, const Ref<InterItemDef>& itemDef);
    static void AuToSetSpriteTag(const Ref<InterItemDef>& itemDef, const Value& param);
    // Shows the mark of a broken piece.
    static void SetSpriteXActive(const Ref<Node>& go, const Ref<InterItem>& item);
    static void SetEquipType(const Ref<Node>& obj, const Ref<Label>& label, int32_t typeid_);
    static void AddGradeStar(const Ref<Label>& label, int32_t upgrade);
    static Text GetStarLabelColor(int32_t upgrade);
    static Color LevelLabelColor(int32_t level);
};
