#include "actors/overlay/player3d_text_manager.h"

#include "actors/actor/player3d.h"

void Player3DTextManager::Init(const Ref<Player3D>& owner)
{
    player = owner;
}
