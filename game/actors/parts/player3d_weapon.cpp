#include "actors/parts/player3d_weapon.h"

#include "actors/models/model3d_loader.h"
#include "actors/models/renderer_settings.h"

// Makes a weapon from a model. A model that is no weapon becomes one without pieces, so that it can
// be carried like any other.
Ref<Player3DWeapon> Player3DWeapon::copyOf(const Ref<Node>& model)
{
    const Ref<Node> copy = Model3DLoader::Clone(model, ModelLayer::Game);
    const auto weapon = copy->component<Player3DWeapon>();
    return weapon ? weapon : copy->add<Player3DWeapon>();
}

void Player3DWeapon::SetBodyShadow(bool isUseShadow)
{
    mIsUseShadow = isUseShadow;
    castShadow(renders, isUseShadow, mCacheLayer);
}

void Player3DWeapon::setHeld(bool held)
{
    SetShow(held);
    if (held)
        ToShow();
    else
        ToHide();
}

void Player3DWeapon::discard()
{
    DestroyWeapons();
    destroy(node());
}

void Player3DWeapon::ToSolid() {}
void Player3DWeapon::ToAlpha() {}
