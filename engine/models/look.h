#pragma once

#include "engine/assets/neighbours.h"
#include "engine/base/outline.h"

namespace engine {

class Material;
class Node;

// These carry out the keys of a layout that make a node visible in the world: model, shape, shadow
// and look (docs/pictures.md). A mistake in the layout throws a Fault.

// Copies the nodes of the model below `node`, and returns all copies, at any depth.
List<Ref<Node>> addModel(const Ref<Node>& node, const Ref<Node>& model);
void addShape(const Ref<Node>& node, const Text& shape);
void addShadow(const Ref<Node>& node, float radius);
void applyLook(const Ref<Node>& node, const Outline& look, const Neighbours& files);

void changeMaterial(Material& material, const Outline& look, const Neighbours& files);

}
