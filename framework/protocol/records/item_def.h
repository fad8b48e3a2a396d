#pragma once

#include "engine/names.h"

struct itemdefDB;

namespace InterMsg {

struct InterItem;

// A block of attributes that an item type gives under a condition.
struct InterItemPlusDef : Object {
    int32_t mItemPlusDef = 0, mItemTypeID = 0, mNeedType = 0;
    int32_t mNeedParam1 = 0, mNeedParam2 = 0, mNeedParam3 = 0, mNeedParam4 = 0, mNeedParam5 = 0;
    int32_t mAC = 0, mACMax = 0, mMAC = 0, mMACMax = 0, mDC = 0, mDCMax = 0, mMC = 0, mMCMax = 0;
    int32_t mSC = 0, mSCMax = 0, mLuck = 0, mCurse = 0, Accuracy = 0, Dodge = 0, mCriteRate = 0;
    int32_t AntiMagic = 0, AntiPosion = 0, HpRecover = 0, MpRecover = 0, PosionRecover = 0;
    int32_t XixueProb = 0, XixuePres = 0, FantanProb = 0, FantanPres = 0;
    int32_t MaxHP = 0, MaxMP = 0, MaxHPPres = 0, MaxMPPres = 0, mComatEffectiveness = 0;

    int32_t GetAttr(const Text& name);  // 0 for an unknown name
};

// What an item type is, and the rules that follow from type ids and positions.
struct InterItemDef : Object {
    enum ItemFlag { Bind = 1, Use_Bind = 2, JiPin = 4, JianDing = 8, TimeLimit = 16 };

    static constexpr int32_t ITEM_BAG_BEGIN = 0, ITEM_DEPOT_BEGIN = 1000;
    static constexpr int32_t ITEM_CONSIGN_BEGIN = 100, ITEM_CONSIGN_SIZE = 5,
                             ITEM_CONSIGN_END = 105;
    static constexpr int32_t ITEM_YUANSHEN_BEGIN = -1000, ITEM_YUANSHEN_SIZE = 20;
    static constexpr int32_t TREASURE_DEPOT_BEGIN = 2000, TREASURE_DEPOT_END = 2360;
    static constexpr int32_t TREASURE_DEPOT_SIZE = TREASURE_DEPOT_END - TREASURE_DEPOT_BEGIN;
    static constexpr int32_t ITEM_UPGRADE_STONE_BEGIN = 19016, ITEM_UPGRADE_STONE_END = 19020;
    static constexpr int32_t ITEM_RING_PALSY_FLAG = 2001, ITEM_RING_DEFEND_FLAG = 2002;
    static constexpr int32_t ITEM_RING_REVIVE_FLAG = 2003, ITEM_RING_STRIKE_BACK_FLAG = 2004;
    static constexpr int32_t ITEM_RING_INVISIBLE_FLAG = 2005, ITEM_RING_LUCK_FULL_FLAG = 2006;
    static constexpr int32_t ITEM_NECKLACE_DETECT_FLAG = 3001, ITEM_EQUIP_TRANSMIT_FLAG = 3002;
    static constexpr int32_t ITEM_ADD_FINAL_SKILL_DAMAGE_BEGIN = 5000;
    static constexpr int32_t ITEM_ADD_FINAL_SKILL_DAMAGE_END = 5999;
    static constexpr int32_t ITEM_LOWERS_DAMAGE_BEGIN = 6000, ITEM_LOWERS_DAMAGE_END = 6999;
    static constexpr int32_t ITEM_ADD_DAMAGE_BEGIN = 7000, ITEM_ADD_DAMAGE_END = 7999;
    static constexpr int32_t ITEM_GOD_EQUIP = 500000, ITEM_GOD_EQUIP_END = 599999;
    static constexpr int32_t ITEM_RING = 600000, ITEM_RING_END = 699999;

    // Money and other resources that count as items.
    static constexpr int32_t ITEM_RELIVE_COIN_ID = 1240;
    static constexpr int32_t ITEM_COURAGE_ID = 19000;
    static constexpr int32_t ITEM_EXP_ID = 19001;
    static constexpr int32_t ITEM_ADD_SLOT = 19003;
    static constexpr int32_t ITEM_HONOR_ID = 19007;
    static constexpr int32_t ITEM_DIAMOND_ID = 19008;
    static constexpr int32_t ITEM_DIAMOND_BIND_ID = 19009;
    static constexpr int32_t ITEM_SKILL_POTENTIAL = 19010;
    static constexpr int32_t ITEM_GOLD_ID = 19011;
    static constexpr int32_t ITEM_GUILD_CONTRIBUTION = 19012;
    static constexpr int32_t ITEM_GUILD_BOSS_CREDIT = 19013;
    static constexpr int32_t ITEM_GUILD_MONEY_ID = 19014;
    static constexpr int32_t ITEM_GUILD_BUILD_VALUE_ID = 19015;
    static constexpr int32_t ITEM_PRESTIGE_ID = 19016;
    static constexpr int32_t ITEM_DAY_GOALS_SCORE_ID = 19018;
    static constexpr int32_t ITEM_NEW_DIAMOND_ID = 19039;

    Ref<itemdefDB> DB;
    List<Ref<InterItemPlusDef>> mPlusA;

    // Only scripts fill these fields. Tips read them.
    Text mDesp2;
    int32_t mTeXiao = 0;  // the tag on the item's icon
    int32_t mPrice = 0, mWeight = 0, mDurationMax = 0, mNeedType = 0, mNeedParam2 = 0;
    int32_t mColor = 0, mResourceID = 0, mInnerID = 0;
    int32_t mCritDmgRate = 0, mCritRate = 0, mAntiCritRate = 0, mDmgAddRate = 0, mDmgReduceRate = 0;
    int32_t mReduceDefenceRate = 0, mSacredDmg = 0, mSacredDmgAntiRate = 0;
    int32_t mWalkSpeed = 0, mAttackSpeed = 0;
    int32_t mAC = 0, mACMax = 0, mMAC = 0, mMACMax = 0, mDC = 0, mDCMax = 0, mMC = 0, mMCMax = 0;
    int32_t mSC = 0, mSCMax = 0, mLuck = 0, mCurse = 0, mAntiMagic = 0, mAntiPoison = 0;
    int32_t mHpRecover = 0, mMpRecover = 0, mPoisonRecover = 0;
    int32_t mXixueProb = 0, mXixuePres = 0, mFantanProb = 0, mFantanPres = 0;
    int32_t mMaxHp = 0, mMaxMp = 0, mMaxHpPres = 0, mMaxMpPres = 0, HPChange = 0, MPChange = 0;
    int32_t mOverLay = 0, ZipType = 0, mComatEffectiveness = 0, mHoldType = 0, mDoAction = 0;
    int32_t mCanUpgrade = 0, mCanUpgradeQual = 0, mMaxStrengthen = 0, mMaxSubStrengthen = 0;
    int32_t mCanPray = 0, mPrayLevel = 0, mPrayCnt = 0;
    int32_t mCanFusion = 0, mDecomposeGet = 0, mDecomposeGetNum = 0;

    InterItemDef() = default;
    InterItemDef(int32_t key, Ref<itemdefDB> row);

    // framework/protocol/records/item_kinds.cpp: what a type id is, by its range.
    static bool IsMaterial(int32_t typeid_);
    static bool IsDissipative(int32_t type_id);
    static bool IsEscapeItems(int32_t type_id);
    static bool IsPetMaterial(int32_t typeid_);
    static bool IsResourcesItem(int32_t typeID);
    static bool IsPosInUpgradeStone(int32_t typeID);
    static bool IsDrug(int32_t type_id);
    static bool IsEquip(int32_t typeid_);
    static bool IsNormalEquip(int32_t typeid_);
    static bool IsWeapon(int32_t type_id);
    static bool IsCloth(int32_t type_id);
    static bool IsLoadEquipment(int32_t type_id);
    static bool IsMedalItems(int32_t type_id);
    static bool IsGodGrain(int32_t typeid_);
    static bool IsSpiritEquip(int32_t typeID);
    static bool IsStarEquip(int32_t typeID);
    static bool IsTalisman(int32_t typeID);
    static bool IsPetEquip(int32_t typeID);
    static bool IsSlaveAwakeEquip(int32_t typeid_);
    static bool IsShirt(int32_t typeID);
    static bool IsLingFuItem_id(int32_t typeid_);
    static bool IsJewelryEquip(int32_t typeid_);
    static bool IsJewelry40Equip(int32_t typeid_);
    static bool IsJewelry42Equip(int32_t typeid_);
    static bool IsGuardEquip(int32_t typeid_);
    static bool IsExpGuardEquip(int32_t typeid_);
    static bool IsReduceGuardEquip(int32_t typeid_);
    static bool Isshenqi(int32_t type_id);
    static bool IsTopEarring(int32_t type_id);
    static bool IsGodEquip(int32_t typeId);

    // Equipment of the growth systems. Soul rings share the ids of mounts, shields those of wings.
    static bool IsHorseEquip(int32_t id);
    static bool IsHunHuanEquip(int32_t id);
    static bool IsWingEquip(int32_t id);
    static bool IsHuDunEquip(int32_t id);
    static bool IsFazhenEquip(int32_t id);
    static bool IsTraceEquip(int32_t id);
    static bool IsJadeEquip(int32_t id);
    static bool IsCloakEquip(int32_t id);
    static bool IsTrumpEquip(int32_t id);
    static bool IsFourSystemEquip(int32_t typeID);

    static bool IsMountSkillBook(int32_t subType);
    static bool IsMountSkill(int32_t subType);
    static bool IsTitleActiveItem(int32_t subType);
    static bool CheckItemFlag(int32_t itemFlags, int32_t checkFlag);

    // No type belongs to these kinds, unless a script replaces the method.
    static bool IsYuanShenEquip(int32_t typeID);
    static bool isAmulet(int32_t typeId);
    static bool isWindAmulet(int32_t typeId);
    static bool isLightAmulet(int32_t typeId);
    static bool isFireAmulet(int32_t typeId);
    static bool isThunderAmulet(int32_t typeId);
    static bool IsMagicEquipment(int32_t typeID);

    // framework/net/item_rows.cpp: by the row of the type in the item table.
    static bool IsGodPowerEquip(int32_t typeid_);
    static bool IsGodHood(int32_t typeid_);
    static bool IsGodHoodMaterial(int32_t id);
    static bool IsInscriptionEquip(int32_t id);
    static bool IsDragonGodItem(int32_t typeId);
    static bool IsGemStone(int32_t type_id);
    static bool IsRefineMaterial(int32_t typeID);
    static bool IsBaoXiang(int32_t typeid_);
    static int32_t GetSysEquipPosition(int32_t typeID);  // the position where it is worn
    static int32_t GetSpiritEquipPosition(int32_t typeID);
    static int32_t GetPetEquipPosition(int32_t petID, const Ref<InterItem>& interItem);

    // framework/protocol/records/item_positions.cpp: where a position lies.
    static bool IsPosInBag(int32_t pos);
    static bool IsInBag(int32_t pos);
    static bool IsTreasureHuntWareHourse(int32_t pos);
    static bool IsDragonWareHourse(int32_t pos);
    static bool IsLingFuItem(int32_t mPosition);
    static bool IsBaGuaItem(int32_t mPosition);
    static bool GodEuqipIsInBoxHole(int32_t pos);
    static bool IsGodPowerEquipWearedPos(int32_t position);
    static bool IsDragonGodDressBagItem(int32_t pos);
    static bool IsDragonGodBagItem(int32_t pos);
    static bool IsPosOnLoad(int32_t pos);  // whether the item there is worn

    // The position where an item of this type is worn, or 0 if there is none. For a piece of a god
    // power also the number of that power.
    static int32_t GetEquipPosition(int32_t typeID);
    static int32_t GetGodPowerEquipPos(int32_t sub_type);
    static int32_t GetGodPowerEquipSystem(int32_t sub_type);
    static int32_t GetHorseEquipPosition(int32_t itemID);

    // framework/net/item_counts.cpp: the sizes of the player's bag and depot. BagSize() counts all
    // slots that can ever be opened, GetBagBasicSize() those that everybody has, GetBagSlotNum()
    // those that are open now.
    static int32_t BagSize();
    static int32_t GetBagBasicSize();
    static int32_t GetBagSlotNum();
    static int32_t GetBagRemainCount();
    static int32_t DepotSize();
    static int32_t GetDepotBasicSize();
    static int32_t GetDepotSlotNum();
    static int32_t PetBagSize();
    static int32_t UnionDepotSize();

    // How many items of a type the player has. GetItemNumInBag() counts the bag or, for a currency,
    // the money. GetItemNum() counts all places.
    static int32_t GetItemNumInBag(int32_t typeid_);
    static int32_t GetItemNumInTreasureHuntWareHourse(int32_t typeid_);
    static int32_t GetItemNumInDragonWareHourse(int32_t typeid_);
    static int32_t GetItemNum(int32_t ItemId);
    static int32_t GetPetItemNum(int32_t typeID);               // counts stacks
    static int32_t GetFourSystemEquipNumInBag(int32_t typeID);  // counts stacks
    static Map<int32_t, Ref<InterItem>> GetMountSkillBook();
};

}
