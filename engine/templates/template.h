#pragma once

#include "engine/assets/resource.h"
#include "engine/scene/node.h"

// Templates come from two places. The class of a view says which widgets there are: `Ref<Label>
// name_lbl` is the child "name_lbl" with that widget. A layout, the file <template>.yaml beside the
// view, says what a class can't:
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
// Keys of a node: at, rotation (degrees), scale, size, layer, tag, hidden, count, type, and
// components with their values, such as {Typewriter: {charsPerSecond: 30}}; click, press, drag,
// dragStart, dragEnd, doubleClick, change and submit name methods of the view, one or a list. Other
// keys with a list of keys of their own are children, and those with a value are fields and
// properties of the node's widget: text, sprite, color, pivot, depth, fontSize. A path as value
// refers to a node of the template. docs/pictures.md has the keys for what stands in the world:
// model, shape, shadow, look, particles and trail.
//
// `caption` has the keys of a button's text. `style`, `edge` and `inset` are told in styles.h.
//
// Widgets without a place are stacked as declared, so that a panel can be read and clicked without
// a layout. `background: none` leaves out the panel's frame.
namespace engine {

// Mistakes are told in the log, each with its file and line, and left out. None when neither a
// layout nor a class of that name is there.
Ref<Node> buildTemplate(const Text& name, std::span<const ResourceFile> layouts);

// A node for each file <node>.template, as a scene begins with them.
List<Ref<Node>> buildScene(std::span<const ResourceFile> layouts);
List<Ref<Node>> readScene();  // the one of the package

}
