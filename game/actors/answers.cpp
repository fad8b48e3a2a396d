/*
 * Clones an effect onto the Quill layer for the interface.
 */
#include "actors/models/model3d_loader.h"
#include "core/ask_game.h"

Ref<Node> Game::copyForInterface(const Ref<Node>& effect)
{
    return Model3DLoader::Clone(effect, ModelLayer::Quill, nullptr);
}
