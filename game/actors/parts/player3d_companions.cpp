/*
 * Loads, swaps and places the parts that go with a player's figure, from halo and totem to guards
 * and ghost. A Dress method stores the wanted id and then asks loadPart for the model. When that
 * arrives, the matching OnLoad method hands it to replace, which compares its id with the stored
 * one, so the id must be stored before the load starts. An accepted part is hung on a node of the
 * figure or gets a follower component. Depending on the slot, an id of 0 destroys the part, hides
 * it or leaves it alone.
 */
#include "actors/actor/player3d.h"
#include "actors/animation/player3d_animator.h"
#include "actors/events/game_msg_receive.h"
#include "actors/models/model3d_loader.h"
#include "actors/models/player3d_model_util.h"
#include "actors/models/renderer_settings.h"
#include "actors/parts/player_totem.h"
#include "assets/net_load_data.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/animation/animator.h"

namespace {

// Puts a copy of the model in the place of a part, unless another one is wanted by now.
bool replace(const Player3D& owner, Ref<Node>& part, const Ref<Node>& model, const Value& id,
             int32_t wanted, ModelLayer layer = ModelLayer::Game)
{
    // Loads can finish late or out of order. If 5 and then 7 were asked for, the model of 5
    // arrives with `wanted` at 7 and is dropped, and the old part stays until 7 is there. A null
    // model leaves the old part too.
    if (!model || id != Value(wanted))
        return false;
    destroy(part);
    part = TransformExpand::BQReset(Model3DLoader::Clone(model, layer));
    // A hidden figure's new part must start undrawn, since setModelShown reaches just the parts
    // that exist when it runs.
    draw(part, !owner.isHide);
    return true;
}

void showTotemEffects(const Ref<Node>& totem)
{
    constexpr const char* name = "show_effect";
    for (const Ref<ClipPlayer>& player : totem->allBelow<ClipPlayer>())
        player->play("show");
    // The walk ends at the first child with that name. With children A, show_effect and B, the
    // effect inside A is shown, then show_effect itself, and B is not visited.
    for (const Ref<Node>& child : totem->children()) {
        if (child->name() == name)
            return child->setActive(true);
        SceneNodeExpand::BQShow(child->find(name));
    }
}

// Makes a guard hover at a shoulder. The two guards are on opposite sides: `side` is 1 or -1.
void hoverAtShoulder(const Ref<Node>& guard, const Ref<Player3D>& owner, int32_t id, float side)
{
    const auto follower = guard->add<PlayerTuTeng>();
    follower->SetPlayer(owner, id);
    follower->offsetHeight = 180;
    // Side 1 gives the offsets 100 and -100, side -1 gives -100 and 100.
    follower->offsetWidth = 100 * side;
    follower->offsetWidthy = -100 * side;
    follower->isFollowPlayerTurn = true;
    follower->stopDis = 3;
    follower->AutoFly();
}

}

void Player3D::DressHalo(int32_t id)
{
    // Storing 0 as well makes replace refuse a halo that is still loading, so it can't come back
    // after it was taken off.
    dressingHaloId = id;
    if (id == 0)
        destroy(std::exchange(objHalo, nullptr));
    else
        loadPart(id, {this, &Player3D::OnLoadHaloDone});
}

void Player3D::OnLoadHaloDone(const Ref<Node>& model, const Value& id)
{
    if (replace(*this, objHalo, model, id, dressingHaloId))
        Player3DModelUtil::hang(objHalo, playerMountTf);
}

void Player3D::DressFaZhen(int32_t id)
{
    if (id == 0)
        return;
    dressingFaZhenId = id;
    loadPart(id, {this, &Player3D::OnLoadFaZhenDone});
}

void Player3D::OnLoadFaZhenDone(const Ref<Node>& model, const Value& id)
{
    if (!replace(*this, objFaZhen, model, id, dressingFaZhenId))
        return;
    Player3DModelUtil::hang(objFaZhen, playerModelTransform);
    // The effect control must be fetched again for a new node, as the old one belonged to the
    // destroyed part.
    OnSettingFazhen();
}

void Player3D::DressTuTeng(int32_t id)
{
    LoggerHelper::Debug("游戏穿戴-->法阵");
    dressingTuTengId = id;
    // Zero hides the totem but keeps its node. The stored 0 also stops OnSettingLingchong from
    // showing it again when a setting changes.
    if (id == 0)
        SetLingChong(false);
    else
        loadPart(id, {this, &Player3D::OnLoadTuTengDone});
}

void Player3D::OnLoadTuTengDone(const Ref<Node>& model, const Value& id)
{
    if (!replace(*this, objTuTeng, model, id, dressingTuTengId))
        return;
    // The totem lies on the ground, also below a rider.
    showTotemEffects(Player3DModelUtil::hang(objTuTeng, playerModelTransform));
    if (const auto animator = objTuTeng->component<Player3DAnimator>())
        animator->SetBodyShadow(true);
    OnSettingLingchong();
}

void Player3D::DressYinJi(int32_t id)
{
    dressingYinJiId = id;
    if (id == 0)
        destroy(std::exchange(objYinJi, nullptr));
    else
        loadPart(id, {this, &Player3D::OnLoadYinJiDone});
}

void Player3D::OnLoadYinJiDone(const Ref<Node>& model, const Value& id)
{
    if (!replace(*this, objYinJi, model, id, dressingYinJiId))
        return;
    TransformUtil::SetScale(objYinJi, 0.5f);
    const auto follower = objYinJi->add<PlayerFabao>();
    follower->SetPlayer(this, dressingYinJiId);
    follower->AutoFly();
    OnSettingYinji();
    // SetYinJiEffect skips a missing part, so a call made before the model came did nothing and is
    // made up for here.
    if (isSwim)
        SetYinJiEffect(false);
}

void Player3D::DressHunHuan(int32_t id)
{
    // The id alone isn't enough for this test: after a failed load there may be no node, and the
    // same id can be asked for again. With the node of 5 present and 7 loading, another call for 7
    // does return here.
    if (objHuHuan && id == dressingHunHuanId)
        return;
    dressingHunHuanId = id;
    if (id == 0)
        destroy(std::exchange(objHuHuan, nullptr));
    else
        loadPart(id, {this, &Player3D::OnLoadHunHuanDone});
}

void Player3D::OnLoadHunHuanDone(const Ref<Node>& model, const Value& id)
{
    if (!replace(*this, objHuHuan, model, id, dressingHunHuanId))
        return;
    SetHunHuanTransform(objHuHuan, playerAnimator);
    DressLongShenTest();
}

void Player3D::SetHunHuanTransform(const Ref<Node>& model, const Ref<Player3DAnimator>& body)
{
    if (!model)
        return;
    // The model may arrive while the figure is being removed, and is then destroyed instead of
    // attached. Without a body it waits, inactive, under the figure's own node.
    if (node()->dying())
        destroy(model);
    else if (body)
        Player3DModelUtil::SetHunHuan(model, body, mGhostJob);
    else
        keepAside(model);
}

void Player3D::DressLongShen(int32_t id)
{
    if (objLongShen && id == dressingLongShenId)
        return;
    dressingLongShenId = id;
    if (id == 0)
        destroy(std::exchange(objLongShen, nullptr));
    else
        loadPart(id, {this, &Player3D::OnLoadLongShenDone});
}

void Player3D::OnLoadLongShenDone(const Ref<Node>& model, const Value& id)
{
    if (replace(*this, objLongShen, model, id, dressingLongShenId))
        SetLongShenTransform(objLongShen, playerAnimator);
}

// Places the dragon god. He takes his size and direction from the body, but doesn't turn with it.
void Player3D::SetLongShenTransform(const Ref<Node>& model, const Ref<Player3DAnimator>& body)
{
    if (!model)
        return;
    if (node()->dying())
        return destroy(model);
    if (!body)
        return keepAside(model);
    // The order matters: he is placed by the body and scaled first, then moved to playerRoot, and
    // gets his height last. Moved first, he would have no size and direction from the body to
    // keep.
    Player3DModelUtil::SetLongShenPoint(model, body, mGhostJob);
    TransformUtil::SetScale(model, 130);
    model->setParent(playerRoot, true);
    TransformUtil::SetY(model, 100);
}

void Player3D::DressGuardExp(int32_t id)
{
    dressingExpGuardEquipId = id;
    // Negative ids mean no guard as well, so -1 hides it just like 0. The node is kept.
    if (id < 1)
        ShowGuardExp(false);
    else
        loadPart(id, {this, &Player3D::OnLoadExpGuardEqupDone});
}

void Player3D::OnLoadExpGuardEqupDone(const Ref<Node>& model, const Value& id)
{
    if (replace(*this, objExpGuard, model, id, dressingExpGuardEquipId, ModelLayer::NoShadow))
        hoverAtShoulder(objExpGuard, this, dressingExpGuardEquipId, 1);
}

void Player3D::DressGuardReduce(int32_t id)
{
    dressingReduceGuardEquipId = id;
    if (id < 1)
        ShowGuardReduce(false);
    else
        loadPart(id, {this, &Player3D::OnLoadReduceGuardEqupDone});
}

void Player3D::OnLoadReduceGuardEqupDone(const Ref<Node>& model, const Value& id)
{
    if (!replace(*this, objReduceGuard, model, id, dressingReduceGuardEquipId,
                 ModelLayer::NoShadow))
        return;
    hoverAtShoulder(objReduceGuard, this, dressingReduceGuardEquipId, -1);
    // Of the two guards, just this one supplies guardEquipEffctControl, so the control is renewed
    // here and not for the other.
    OnSettingGuardEquip();
}

void Player3D::ShowGuardExp(bool isShow)
{
    showUnlessCovered(objExpGuard, isShow);
}

void Player3D::ShowGuardReduce(bool isShow)
{
    showUnlessCovered(objReduceGuard, isShow);
}

void Player3D::SetGuardEquipTransform(const Ref<Node>& model, const Ref<Player3DAnimator>& body)
{
    if (!model)
        return;
    if (node()->dying())
        destroy(model);
    else if (body)
        Player3DModelUtil::SetReduceGuardEquip(model, saveClothMode, mGhostJob);
    else
        keepAside(model);
}

// Gives the pet its spirit ring. A pet that is out of sight takes the ring's id from its owner when
// it comes.
void Player3D::CheckPetLingHuan(int32_t id)
{
    // The id is kept twice. The owner's copy is what Dress compares with, and the pet's copy, set
    // by DressLingHuan, is what the pet's own load is checked against.
    dressingLingHuanId = id;
    if (const Ref<Player3D> companion = pet())
        companion->DressLingHuan(id);
}

void Player3D::DressLingHuan(int32_t id)
{
    if (objLingHuan && id == dressingLingHuanId)
        return;
    dressingLingHuanId = id;
    if (id == 0)
        destroy(std::exchange(objLingHuan, nullptr));
    else
        loadPart(id, {this, &Player3D::OnLoadLingHuanDone});
}

void Player3D::OnLoadLingHuanDone(const Ref<Node>& model, const Value& id)
{
    if (!replace(*this, objLingHuan, model, id, dressingLingHuanId))
        return;
    const bool hasSocket = playerAnimator && playerAnimator->petPolt1;
    // SetLinghuanActive may have run before the ring existed, so the new node takes the remembered
    // flag. Without a socket on the body the ring hangs on the model's transform.
    Player3DModelUtil::hang(objLingHuan,
                            hasSocket ? playerAnimator->petPolt1 : playerModelTransform)
        ->setActive(isShowLinghuan);
}

void Player3D::DressGameClothGhost(int32_t id)
{
    dressingGhostId = id;
    // Zero just cancels a pending load. A ghost that is already there is removed by
    // DeleteGameClothGhost, which also needs the place for the revive effect.
    if (id != 0)
        loadPart(id, {this, &Player3D::OnLoadGameClothGhostDone});
}

void Player3D::OnLoadGameClothGhostDone(const Ref<Node>& model, const Value& id)
{
    if (!replace(*this, objPhantomGhost, model, id, dressingGhostId))
        return;
    const auto follower = objPhantomGhost->add<PlayerTuTeng>();
    follower->SetPlayer(this, dressingGhostId);
    follower->offsetHeight = follower->resetHeightValue = 0;
    follower->offsetWidth = follower->offsetWidthy = 100;
    follower->AutoFly();
    if (const auto animator = objPhantomGhost->component<Player3DAnimator>())
        animator->SetMainGhostShader(mIsMain);
}

void Player3D::DeleteGameClothGhost(Vec3 position)
{
    GameMsgReceive::mGhostIsDie = false;
    // The position is stored because the effect may have to be loaded first and is placed after
    // this call has ended.
    mPhantomGhostVector3 = position;
    dressingGhostId = 0;
    if (!objPhantomGhost)
        return;
    destroy(std::exchange(objPhantomGhost, nullptr));
    GameClothGhostReviveEffect();
}

void Player3D::GameClothGhostReviveEffect()
{
    // The effect's node is kept after its first use, so later revivals just move it and start it
    // again.
    if (objPhantomGhostReviveEffect) {
        objPhantomGhostReviveEffect->setPosition(mPhantomGhostVector3);
        SceneNodeExpand::BQHideShow(objPhantomGhostReviveEffect);
    } else
        Global::netload->LoadGameAsset("meiyingfuhuo_effect",
                                       {this, &Player3D::OnLoadGameClothGhostReviveEffectDone}, {},
                                       "model3dpre");
}

void Player3D::OnLoadGameClothGhostReviveEffectDone(const Value& asset)
{
    if (!asset)
        return;
    // Two revivals before the first load ends ask for the asset twice. The later result replaces
    // the earlier node, so one effect remains, at the latest position.
    destroy(objPhantomGhostReviveEffect);
    objPhantomGhostReviveEffect = Model3DLoader::Clone(asset.to<Ref<Node>>(), ModelLayer::Game);
    Player3DModelUtil::hang(objPhantomGhostReviveEffect, playerRoot)
        ->setPosition(mPhantomGhostVector3);
}
