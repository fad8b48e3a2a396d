/*
 * Sets the stage for tests of actors: waits for the hero, adds figures that no server knows, and
 * reads what a figure shows and where it stands.
 */
#include "tests/actors/actor_stage.h"

#include "assets/net_load_data.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"

ActorStage::ActorStage()
{
    // The hero counts as ready when his weapon and wings exist and the map has loaded. What he
    // requested meanwhile is dropped.
    EXPECT_TRUE(until([&] {
        me = DisplayMap::mTarget;
        return me && me->playerWeapon && me->objWing && !DisplayMap::ChangeMapLoading;
    }));
    requests();
}

Ref<Player3D> ActorStage::figure(int32_t type, int32_t cloth, int32_t x, int32_t y)
{
    Ref<Player3D> actor;
    Global::netload->LoadGameAsset("player3d", [&](const Value& blueprint) {
        actor = instantiate(blueprint.to<Ref<Node>>(), me->node()->parent())->component<Player3D>();
    });
    // The asset may arrive in a later frame, so the actor is used after this wait.
    until([&] { return bool(actor); });

    const auto record = make<InterMsg::InterGhost>();
    // Record and actor share one new number, starting at 900001, so that either can be found from
    // the other.
    record->mID = actor->mID = actor->mParam = ++lastId;
    record->mType = actor->mObjectType = type;
    if (type == InterMsg::InterGhost::GHOST_TYPE_PLAYER) {
        actor->mGhostJob = 101;
        actor->mGender = 201;
    }
    client->mMap->mGhosts.set(record->mID, record);
    DisplayMap::mLayerMid->add_object(actor);
    actor->SetPositionLogic(x, y, true);
    actor->SetMoveSpeed(200);
    actor->Dress(Player3D::PLAYER_TYPE_CLOTH, cloth);
    EXPECT_TRUE(until([&] { return bool(actor->playerAnimator); }));
    return actor;
}

void ActorStage::putHeroAt(int32_t x, int32_t y) const
{
    session().role->x = x;
    session().role->y = y;
    me->SetPositionLogic(x, y, true);
}

Text ActorStage::modelOf(const Ref<Node>& part)
{
    // Cuts the name at the first bracket: 37043(x) gives 37043.
    return part && part->activeInTree() ? part->name().substr(0, part->name().find('(')) : "";
}

std::pair<int32_t, int32_t> ActorStage::cellOf(const Ref<Player3D>& actor)
{
    return {actor->mLogicPositionX, actor->mLogicPositionY};
}
