/*
 * Decides what a player wears and sends each id to the method that dresses its slot.
 * RefreshBodyModel reads the player's record, or the row of the god whose form he has, and calls
 * Dress slot by slot. Dress drops slots that the map hides, treats cloth, mount and
 * PLAYER_TYPE_FEIJIAN apart, and looks up the others in a table that pairs a type with its stored
 * id and its method. The helpers at the end start the loads and bring new parts into the figure's
 * present state.
 */
#include "actors/actor/player3d.h"
#include "actors/animation/player3d_animator.h"
#include "actors/effects/auto_recycle_pool.h"
#include "actors/models/model3d_loader.h"
#include "actors/models/player3d_model_util.h"
#include "assets/pools/pool_manager.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "protocol/records/ghost.h"
#include "tables/GodsSystemDB.h"
#include "tables/mapinfoDB.h"
#include "tables/sauna_miscDB.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

namespace {

// A slot that is dressed whenever its id changes.
struct Slot {
    int32_t type;
    int32_t Player3D::* wanted;
    void (Player3D::*dress)(int32_t);
};

using P = Player3D;
// clang-format off
constexpr Slot slots[] = {
    {P::PLAYER_TYPE_WEAPON,           &P::dressingWeaponId,           &P::DressWeapon},
    {P::PLAYER_TYPE_WING,             &P::dressingWingId,             &P::DressWing},
    {P::PLAYER_TYPE_FAZHEN,           &P::dressingTuTengId,           &P::DressTuTeng},
    {P::PLAYER_TYPE_YINJI,            &P::dressingYinJiId,            &P::DressYinJi},
    {P::PLAYER_TYPE_EIDOLON,          &P::dressingLingHuanId,         &P::CheckPetLingHuan},
    {P::PLAYER_TYPE_HALO,             &P::dressingHaloId,             &P::DressHalo},
    {P::PLAYER_TYPE_GHOST,            &P::dressingGhostId,            &P::DressGameClothGhost},
    {P::PLAYER_TYPE_HunHuan,          &P::dressingHunHuanId,          &P::DressHunHuan},
    {P::PLAYER_TYPE_LongShen,         &P::dressingLongShenId,         &P::DressLongShen},
    {P::PLAYER_TYPE_EXPGUARDEQUIP,    &P::dressingExpGuardEquipId,    &P::DressGuardExp},
    {P::PLAYER_TYPE_REDUCEGUARDEQUIP, &P::dressingReduceGuardEquipId, &P::DressGuardReduce},
};
// clang-format on

// Returns the word by which a map's row names a slot that it hides. An empty word in the row hides
// all slots that have no word.
const char* wordOfSlot(int32_t type)
{
    constexpr std::pair<int32_t, const char*> words[] = {
        {P::PLAYER_TYPE_EIDOLON, "1"}, {P::PLAYER_TYPE_WING, "2"}, {P::PLAYER_TYPE_FAZHEN, "3"},
        {P::PLAYER_TYPE_YINJI, "4"},   {P::PLAYER_TYPE_HALO, "5"},
    };
    for (const auto& [slot, word] : words)
        if (slot == type)
            return word;
    return "";
}

// Keys of the parts in a god's row.
constexpr int32_t godWeapon = 1, godWing = 100, godMount = 200;

int32_t partOfGod(const GodsSystemDB& god, int32_t key)
{
    // Values below 1 are skipped, and of several entries with the same key the last one wins: with
    // (1, 3) and (1, 4) the weapon is 4. The result is 0 if there is none.
    int32_t id = 0;
    for (const DBVector2& part : god._model)
        if (part._key == key && part._value >= 1)
            id = part._value;
    return id;
}

}

void Player3D::Dress(int32_t type, int32_t id)
{
    // A hidden slot is left before its id is stored, so the same id still counts as a change on a
    // map that shows the slot. Taking a part off with 0 is dropped here too.
    if (IsHideInMap(type))
        return;
    if (Global::IsDemo())
        LoggerHelper::Debug(fmt::format("玩家穿戴-->type-->{}==Id-->{}", type, id));
    if (type == PLAYER_TYPE_CLOTH)
        return dressBodySlot(id);
    if (type == PLAYER_TYPE_MOUNT)
        return dressMountSlot(id);
    // No id is passed on, so Dress with 0 calls LoadFeijian just as any other id does.
    if (type == PLAYER_TYPE_FEIJIAN)
        return LoadFeijian();
    // An id that is already stored is skipped, even while its model is still loading. Note that
    // PLAYER_TYPE_FAZHEN leads to DressTuTeng, not to DressFaZhen.
    for (const Slot& slot : slots)
        if (slot.type == type && this->*slot.wanted != id)
            (this->*slot.dress)(id);
}

bool Player3D::IsHideInMap(int32_t type) const
{
    const Ref<mapinfoDB> map = world::mapRow();
    // Both sides are framed with # so that whole words match: "2#5" becomes "#2#5#", which
    // contains "#2#", while "12" doesn't. A slot without a word looks for "##", found in "#2##5#".
    // The test for an empty field is needed because its frame alone is "##" and would hide those
    // slots.
    return map && !map->_f_nonspecil.empty() &&
           ("#" + map->_f_nonspecil + "#").find(fmt::format("#{}#", wordOfSlot(type))) !=
               Text::npos;
}

void Player3D::dressBodySlot(int32_t id)
{
    // On a sauna map -1 stands for the outfit in row 1. It is swapped in before the comparison
    // below, so a repeated -1 doesn't dress the same outfit again.
    if (id == -1 && world::mapId().find("sauna") != Text::npos)
        if (const Ref<sauna_miscDB> spring = JsonDB::Get_sauna_miscDB(1))
            id = spring->_fashion_id_df;
    if (id == dressingClothId)
        return;
    DressCloth(id);
    SetCollider(dressingClothId);
}

void Player3D::dressMountSlot(int32_t id)
{
    CheckInSwim();
    // While swimming, no mount but mShipId is accepted.
    if (id != dressingMountId && (!isSwim || id == mShipId))
        DressMount(id);
}

void Player3D::RefreshBodyModel(bool refresh)
{
    const Ref<InterMsg::InterGhost> looks = record();
    if (!looks)
        return;
    if (const Ref<GodsSystemDB> god = godRow())
        dressAsGod(*god);
    else {
        Dress(PLAYER_TYPE_CLOTH, looks->mCloth);
        Dress(PLAYER_TYPE_WING, looks->mWing != 0 ? looks->mWing : looks->GetWingModelID());
        Dress(PLAYER_TYPE_WEAPON, looks->mWeapon);
        Dress(PLAYER_TYPE_HunHuan, looks->GetHunHuanID());
        Dress(PLAYER_TYPE_LongShen, looks->GetLongShenID());
        Dress(PLAYER_TYPE_HALO, looks->GetHaloModelID());
    }
    if (refresh)
        ChangeBodyId();
}

// Dresses a player as the god whose form he has. A god without a weapon keeps the player's. The
// mount is changed only when the form begins, since the player may mount and dismount later.
void Player3D::dressAsGod(const GodsSystemDB& god)
{
    // Must be read before the cloth is dressed, which can change dressingClothId.
    const bool becomesGod = dressingClothId != god._model_id;
    Dress(PLAYER_TYPE_CLOTH, god._model_id);
    // A god without a wing gives 0, which takes the player's wing off, unlike the weapon below.
    Dress(PLAYER_TYPE_WING, partOfGod(god, godWing));
    if (const int32_t weapon = partOfGod(god, godWeapon))
        Dress(PLAYER_TYPE_WEAPON, weapon);
    const int32_t mount = partOfGod(god, godMount);
    if (becomesGod)
        mount != 0 ? Dress(PLAYER_TYPE_MOUNT, mount) : DownMount3D(true);
    for (const int32_t slot :
         {PLAYER_TYPE_HunHuan, PLAYER_TYPE_HALO, PLAYER_TYPE_LongShen, PLAYER_TYPE_FEIJIAN})
        Dress(slot, 0);
}

bool Player3D::mayWearWing(int32_t id) const
{
    const Ref<GodsSystemDB> god = godRow();
    // Outside a god's form any wing will do. In it, the id must equal the god's wing, so a god
    // without one admits just 0, and a missing row admits nothing.
    return godForm() <= 0 || (god && id == partOfGod(*god, godWing));
}

void Player3D::ChangeBodyId()
{
    const Ref<InterMsg::InterGhost> looks = record();
    if (!looks)
        return;
    ShowChangeBodyEffect(looks->mBodyId >= 1 ? 1 : 2, looks->mBodyId);
    // Sent for both directions of the change, though just the change into a form has an effect to
    // show.
    MsgDispatch::SendMsg(LocalMsgType::RES_BODY_CHANGE, looks);
}

void Player3D::ShowChangeBodyEffect(int32_t type, int32_t)
{
    constexpr const char* pool = "GodsChangeEffectPool";
    const Ref<Node> effect =
        type == 1 ? PoolManager::Instance()->Spawn(pool, Global::mGameReceive) : nullptr;
    if (!effect)
        return;
    effect->setPosition(node()->position());
    if (const auto recycler = effect->component<AutoRecyclePool>())
        recycler->SetAutoRecycle(pool, 5);
}

void Player3D::loadPart(int32_t id, const Callback<Ref<Node>, Value>& done)
{
    // The id is given twice: once to choose the model and once to come back to `done`, where
    // replace compares it with the wanted id.
    Model3DLoader::Instance()->LoadOther(id, ModelLayer::Game, done, id, mIsMain);
}

void Player3D::initPart(const Ref<Player3DAnimator>& part)
{
    part->Init(this);
    part->SetBodyShadow(true);
    part->SetMainShader(mIsMain);
    // render() changes the models just when the cover changes, so a part that arrives under a roof
    // must be made translucent here.
    if (mAlpha != 0)
        part->ToAlpha();
    if (isHide)
        part->setShown(false);
}

// Hides a part until there is a body to carry it.
void Player3D::keepAside(const Ref<Node>& part)
{
    Player3DModelUtil::hang(part, node())->setActive(false);
}
