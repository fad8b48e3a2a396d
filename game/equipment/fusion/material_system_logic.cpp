/*
 * Works out which fusions and upgrades the player's items allow, and passes requests and results
 * between the pages and the server. Init sorts the fusion table once, while the other checks look
 * at the items held at the time of the call. The type of a formula tells its kind: those below
 * firstEquipType are indexed by material, those from there up to petEquipType use the hero's
 * equipment, and petEquipType itself is for pets. CheckJewelryRp and CheckGuardRp leave their
 * findings in maps, which are only as fresh as the last call.
 */
#include "equipment/fusion/material_system_logic.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "equipment/common/forge_page.h"
#include "items/cells/item_face.h"
#include "messages/EquipFusion.h"
#include "messages/Fusionsystem.h"
#include "messages/Misc.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/FusionSystemDB.h"
#include "tables/GuardEqpUpGradeDB.h"
#include "tables/itemdefDB.h"
#include "tables/ornament_fusionDB.h"

using InterMsg::InterItemDef;

namespace LogicLibrary {

// Adds an empty entry if the key has none, so callers can fill the result directly. This also lets
// calls be nested for a map of maps.
template<class Held>
static Held& entryOf(const Map<int32_t, Held>& map, int32_t key)
{
    if (!map.has(key))
        map.set(key, Held());
    return map[key];
}

// Null means either an unknown type or another grade, so callers need only one test.
static Ref<itemdefDB> rowIfOfGrade(int32_t typeId, int32_t phase, int32_t quality)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(typeId);
    return row && row->_phase == phase && row->_quality == quality ? row : nullptr;
}

void MaterialSystemLogic::Init()
{
    // The lists below are only added to, so a second run would enter the same formulas twice.
    if (!materialTypeId_NeedNum.empty() || !mergeType_Condition.empty())
        return;
    for (const auto& [id, formula, _] : JsonDB::FusionSystemDBDict) {
        if (formula->_type < firstEquipType) {
            // A formula is filed under each of its materials, with its whole list of needs. One
            // that takes A and B is therefore found from either, and can be checked in full from
            // there.
            for (const DBVector2& material : formula->_consume) {
                entryOf(materialTypeId_NeedNum, material._key).add(formula->_consume);
                entryOf(entryOf(mergeType_materialTypeIDNum, formula->_type), material._key)
                    .add(formula->_consume);
            }
        } else if (formula->_type < petEquipType) {
            const auto& grade = formula->_condition;
            // Phase 8, quality 5 and star 1 give 851. Quality and star must be below 10 for
            // different grades to have different codes.
            const int32_t code = int32_t(grade.x) * 100 + int32_t(grade.y) * 10 + int32_t(grade.z);
            if (const auto& codes = entryOf(mergeType_Condition, formula->_type);
                !codes.contains(code))
                codes.add(code);
        }
    }
}

bool MaterialSystemLogic::IsEquipType(int32_t type)
{
    return type >= firstEquipType && type <= petEquipType;
}

// An empty list counts as held. Callers for which no needs means no step must test for that first,
// as CheckBagNum does.
bool MaterialSystemLogic::holdsAll(const Materials& materials)
{
    return std::ranges::all_of(materials.view(), [](DBVector2 need) {
        return InterItemDef::GetItemNumInBag(need._key) >= need._value;
    });
}

// Starts from the items in the bag, so only formulas with at least one material present are
// tested. The map must be keyed by material, as Init builds it.
bool MaterialSystemLogic::canMergeAny(const Map<int32_t, List<Materials>>& byMaterial)
{
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic)
        if (const List<Materials>* formulas = byMaterial.find(item->mTypeID))
            if (!InterItemDef::IsEquip(item->mTypeID) &&
                std::ranges::any_of(formulas->view(), holdsAll))
                return true;
    return false;
}

// Returns whether a fusion may use up the piece: only if the player has spent nothing on it.
bool MaterialSystemLogic::MaterialSystemLogic_IsCanSelect(const Item& item)
{
    return !item || (InterItemDef::IsNormalEquip(item->mTypeID) && item->mUpgradeCount <= 0 &&
                     item->mSpiritLevel <= 0 && !forgePage::hasPrayed(*item));
}

List<MaterialSystemLogic::Item>
MaterialSystemLogic::GetEquipBagItemList(int32_t phase, int32_t quality, int32_t star,
                                         bool jobLimit, const List<int32_t>& chosen)
{
    const int32_t job = Global::mInterClient->mMainCharacter->mJob;
    const List<Item> found;
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic) {
        // Phase and quality belong to the item's type and come from its table row, while the star
        // is kept on the piece itself.
        const Ref<itemdefDB> row = rowIfOfGrade(item->mTypeID, phase, quality);
        if (row && item->mExcellentStar == star && MaterialSystemLogic_IsCanSelect(item) &&
            !chosen.contains(position) &&
            (!jobLimit || row->_need_job == 0 || row->_need_job == job))
            found.add(item);
    }
    return found;
}

int32_t MaterialSystemLogic::CheckBagItemNum(int32_t phase, int32_t quality, int32_t star,
                                             bool jobLimit, const List<int32_t>& chosen)
{
    return GetEquipBagItemList(phase, quality, star, jobLimit, chosen).size();
}

List<MaterialSystemLogic::Item>
MaterialSystemLogic::GetPetEquipBagItemList(int32_t phase, int32_t quality,
                                            const List<int32_t>& chosen)
{
    const List<Item> found;
    // Pets' pieces lie in a list of their own. Star and job play no part here, but a piece that
    // has been upgraded or locked is left out.
    for (const auto& [position, item, _] : Global::mInterClient->PetItemDic)
        if (item->mPetUpgradeCount <= 0 && !item->mPetLockFlag && !chosen.contains(position) &&
            rowIfOfGrade(item->mTypeID, phase, quality))
            found.add(item);
    return found;
}

// Sorts bound items to the front. With a bound left and an unbound right item the result is 0 - 1
// = -1, so left comes first; if both are alike it is 0.
int32_t MaterialSystemLogic::SortedBagFunc(const Item& left, const Item& right)
{
    return InterItemDef::CheckItemFlag(right->mItemFlags, InterItemDef::Bind) -
           InterItemDef::CheckItemFlag(left->mItemFlags, InterItemDef::Bind);
}

// Returns whether the bag holds enough for a formula. The materials take some of the places, and
// pieces must fill the others.
bool MaterialSystemLogic::canFuse(const FusionSystemDB& formula, bool isForPets)
{
    constexpr int32_t heroPlaces = 5, petPlaces = 3;
    if (!holdsAll(formula._consume))
        return false;
    const auto phase = int32_t(formula._condition.x), quality = int32_t(formula._condition.y);
    // Nothing is passed as chosen, so pieces that already lie on a bench are counted too.
    const int32_t pieces = isForPets
                               ? GetPetEquipBagItemList(phase, quality, {}).size()
                               : CheckBagItemNum(phase, quality, int32_t(formula._condition.z),
                                                 formula._jobLimit == 1, {});
    // Each material takes one place, whatever its amount. A hero formula with one material thus
    // needs four pieces, as 4 + 1 reaches 5, and a pet formula with one needs two.
    return pieces + formula._consume.size() >= (isForPets ? petPlaces : heroPlaces);
}

bool MaterialSystemLogic::canFuseHeroEquip()
{
    for (const auto& [id, formula, _] : JsonDB::FusionSystemDBDict)
        if (formula->_type >= firstEquipType && formula->_type < petEquipType &&
            canFuse(*formula, false))
            return true;
    return false;
}

bool MaterialSystemLogic::havePetsEquipment()
{
    constexpr int32_t function = 1089;
    return SystemOpenUtil::CheckSystemOpen(function) && isFunctionOpen(function);
}

bool MaterialSystemLogic::canFusePetEquip()
{
    for (const auto& [id, formula, _] : JsonDB::FusionSystemDBDict)
        if (formula->_type == petEquipType && havePetsEquipment() && canFuse(*formula, true))
            return true;
    return false;
}

// Type ids from 200000 to 209999 are kind 1, and any other id is kind 2, even if it isn't
// jewellery.
int32_t MaterialSystemLogic::GetJewelryType(int32_t typeId)
{
    return typeId >= 200000 && typeId <= 209999 ? 1 : 2;
}

int32_t MaterialSystemLogic::GetKey(int32_t typeId, int32_t kind)
{
    return TableKeys::ornamentFusion(typeId, kind);
}

// A next id of 0 means that there is no further step. The level isn't checked here, so a caller
// must compare it with _need_level, as CheckJewelryRp does.
bool MaterialSystemLogic::CheckBagNum(const Ref<ornament_fusionDB>& step)
{
    return step && step->_next_equip_id != 0 && !step->_need_item.empty() &&
           holdsAll(step->_need_item);
}

bool MaterialSystemLogic::CheckBagNum(const Ref<GuardEqpUpGradeDB>& step)
{
    if (!step || step->_getEqpId == 0 || step->_consume.empty())
        return false;
    const Ref<itemdefDB> next = JsonDB::itemdefDBDict.get(step->_getEqpId);
    // Unlike the check for jewellery, this one includes the level, taken from the piece that the
    // step makes. If that piece has no table row, the materials alone decide.
    return (!next || next->_need_level <= Global::mInterClient->mMainCharacter->mLevel) &&
           holdsAll(step->_consume);
}

void MaterialSystemLogic::CheckJewelryRp()
{
    const int32_t level = Global::mInterClient->mMainCharacter->mLevel;
    // noteStep only turns these flags on, so they must be cleared first, or a step that is no
    // longer possible would keep its mark.
    for (const int32_t kind : {1, 2})
        jewelrySystemRpDic.set(kind, false);
    for (const int32_t position : EquipPos) {
        const Item worn = itemFace::heldAt(position);
        if (!worn)
            continue;
        // The entry is keyed by type, so two worn pieces of one type share it. Both give the same
        // list, as jewelsLike goes by the type alone.
        bagEquip.set(worn->mTypeID, jewelsLike(worn));
        for (const int32_t kind : {1, 2}) {
            const auto step = JsonDB::ornament_fusionDBDict.get(GetKey(worn->mTypeID, kind));
            noteStep(worn->mTypeID, kind, CheckBagNum(step) && level >= step->_need_level);
        }
    }
}

// Guards have a single kind of step, noted as kind 1 in the same maps that CheckJewelryRp fills.
void MaterialSystemLogic::CheckGuardRp()
{
    jewelrySystemRpDic.set(1, false);
    for (const int32_t position : GuardEquipPos)
        if (const Item worn = itemFace::heldAt(position))
            noteStep(worn->mTypeID, 1,
                     CheckBagNum(JsonDB::GuardEqpUpGradeDBDict.get(worn->mTypeID)));
}

void MaterialSystemLogic::Send_JewelryFusion(int32_t position, int32_t kind)
{
    const auto request = make<EquipFusion::C_S_ReqOrnamentFusion>();
    request->nPos = position;
    request->nType = kind;
    Global::SendLuaMsg("EquipFusion", 200, request);
}

void MaterialSystemLogic::Send_GuardEquip(int32_t position)
{
    const auto request = make<Misc::C_S_GuardEquipUpGrade>();
    request->nPos = position;
    Global::SendLuaMsg("misc", 120, request);
}

void MaterialSystemLogic::OnMaterialResult(const Ref<Fusionsystem::Fusionsystem>& result)
{
    MsgDispatch::SendMsg(MEDICAL_RESULT, result);
}

// FusionBenchData listens for this message, so the answer reaches an open bench without a direct
// call.
void MaterialSystemLogic::OnEquipResult(const Ref<EquipFusion::S_C_EquipFusionResult>& result)
{
    MsgDispatch::SendMsg(EQUIP_RESULT, result);
}

void MaterialSystemLogic::Result_JewelryFusion(
    const Ref<EquipFusion::S_C_ReqOrnamentFusion>& result)
{
    MsgDispatch::SendMsg(JERELRY_RESULT, result);
}

// Collects the jewels in the bag that share the kind, phase and quality of the worn one. If the
// worn one has no table row, nothing matches.
List<MaterialSystemLogic::Item> MaterialSystemLogic::jewelsLike(const Item& worn)
{
    const List<Item> likes;
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(worn->mTypeID);
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic)
        if (row && InterItemDef::IsJewelryEquip(item->mTypeID) &&
            GetJewelryType(item->mTypeID) == GetJewelryType(worn->mTypeID) &&
            rowIfOfGrade(item->mTypeID, row->_phase, row->_quality))
            likes.add(item);
    return likes;
}

// Stores the answer for this type, and raises the flag for the whole kind if the step is possible.
// A false never lowers that flag, since another worn piece may have raised it.
void MaterialSystemLogic::noteStep(int32_t typeId, int32_t kind, bool isPossible)
{
    entryOf(jewelryRpDic, typeId).set(kind, isPossible);
    if (isPossible)
        jewelrySystemRpDic.set(kind, true);
}

}
