#pragma once

#include "engine/assets/resource.h"
#include "engine/scene/node.h"

// A template is the tree of nodes of a panel, a row or a thing in the world. It comes from two
// places. The class of a view says which widgets there are: `Ref<Label> name_lbl` is the child
// "name_lbl" with that widget. A layout, the file <template>.yaml beside the view, says what a
// class can't:
//
//   shoppanel:
//     view: ShopPanelData
//     size: [900, 560]
//     buy_btn: {at: [0, -220], text: 购买, click: Buy_Click}
//     stars: {count: 5}                    # a field List<Ref<Sprite>>
//     row: {template: shoprow}             # a row's template, no child
//     Level/level_lbl: {type: Label}       # found by name, no field
//     list_sv: {size: [400, 300], grid: {cellHeight: 80}}
//     chosen: none                         # set while the panel runs
//     tabs: [Left/buy, Right/sell]         # fields for nodes of other names: a path, or several
//
// These keys are for the node itself: at, rotation (degrees), scale, size, layer, tag, hidden,
// count, type, and components with their values, such as {Typewriter: {charsPerSecond: 30}}. The
// keys click, press, drag, dragStart, dragEnd, doubleClick, change and submit name a method of the
// view, or a list of them. Any other key is a child if it has keys of its own. If it has a value,
// it is a field or property of the node's widget, such as text, sprite, color, pivot, depth or
// fontSize. A path as value refers to a node of the template. docs/pictures.md has the keys for
// things in the world: model, shape, shadow, look, particles and trail.
//
// `caption` has the keys of a button's text. styles.h explains `style`, `edge` and `inset`.
//
// Widgets without a place are stacked in the order of their declaration, so that a panel can be
// read and clicked without a layout. `background: none` leaves out the panel's frame.
namespace engine {

// Builds the nodes of a template. Mistakes are reported in the log with their file and line, and
// left out. Returns none if there is neither a layout nor a view of that name.
Ref<Node> buildTemplate(const Text& name, std::span<const ResourceFile> layouts);

// Builds the nodes with which a scene begins, one for each file <node>.template.
List<Ref<Node>> buildScene(std::span<const ResourceFile> layouts);
List<Ref<Node>> readScene();  // builds the scene of the package

}
