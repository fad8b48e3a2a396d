/*
 * Requests the bundle when the component starts, and places a copy of it once the load calls back.
 */
#include "world/scene/held_bundle.h"

#include "assets/net_load_data.h"
#include "core/global.h"

void HeldBundle::onStart()
{
    Global::netload->LoadGameAsset(bundle, {this, &HeldBundle::show}, {}, "effect", true);
}

void HeldBundle::show(const Value& asset)
{
    instantiate(asset.to<Ref<Node>>(), node())->setLayerBelow(node()->layer());
}
