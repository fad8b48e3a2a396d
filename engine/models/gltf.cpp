/*
 * Turns a parsed glTF file into a tree of nodes with renderers and, if it has animations or skins,
 * a ClipPlayer on the root. build() creates the nodes from the scene downwards, then adds the
 * renderers, then reads the clips, because the later steps look up nodes in nodes_ by their
 * numbers in the file. An empty entry there is a node that the scene doesn't reach. Resting poses
 * and animation keys are mirrored along x by the same rules, and must stay so, or a clip would
 * move nodes away from their pose.
 */
#include "engine/models/gltf.h"

#include "engine/animation/animator.h"
#include "engine/models/gltf_file.h"
#include "engine/render/renderer.h"
#include "engine/scene/node.h"

#include <tiny_gltf.h>

#include <algorithm>

namespace engine {

namespace {

constexpr int deepestNode = 128;  // functions that walk a deeper tree could run out of stack

// Mirroring x keeps a turn about x and reverses those about y and z, hence the two signs. The
// result has length 1: 0, 0, 0, 2 becomes 0, 0, 0, 1. A length near zero gives the default Quat
// instead of a division by almost nothing.
Quat mirroredRotation(Vec4 turn)
{
    const float size =
        std::sqrt(turn.x * turn.x + turn.y * turn.y + turn.z * turn.z + turn.w * turn.w);
    return size > 1e-6f ? Quat{turn.x / size, -turn.y / size, -turn.z / size, turn.w / size}
                        : Quat();
}

void placeByMatrix(Node& node, const std::vector<float>& m)
{
    const auto column = [&](size_t i) { return Vec4{m[i * 4], m[i * 4 + 1], m[i * 4 + 2]}; };
    const Transform place = mirroredTransform(column(0), column(1), column(2), column(3));
    // A rotation can't hold a reflection, so its sign goes into the scale of x. If the axes have
    // lengths 2, 1, 1 and x is reversed, the product is -2 and the scale becomes -2, 1, 1.
    const float side = dot(cross(place.y, place.z), place.x) < 0 ? -1 : 1;
    node.setLocalPosition(place.origin);
    node.setLocalRotation(Quat::looking(normalized(place.z), normalized(place.y)));
    node.setLocalScale({length(place.x) * side, length(place.y), length(place.z)});
}

// An empty list means that the file leaves this part out, and the node keeps what it has. Parts
// given beside a matrix replace those of the matrix, as they are set later.
void placeAsSaid(Node& node, const tinygltf::Node& said)
{
    if (const auto matrix = checkedNumbers(said.matrix, 16); !matrix.empty())
        placeByMatrix(node, matrix);
    if (const auto at = checkedNumbers(said.translation, 3); !at.empty())
        node.setLocalPosition(mirroredPoint({at[0], at[1], at[2]}));
    if (const auto turn = checkedNumbers(said.rotation, 4); !turn.empty())
        node.setLocalRotation(mirroredRotation({turn[0], turn[1], turn[2], turn[3]}));
    // Factors along the axes stay the same when x is mirrored.
    if (const auto scale = checkedNumbers(said.scale, 3); !scale.empty())
        node.setLocalScale({scale[0], scale[1], scale[2]});
}

AnimationClip::Path pathNamed(const Text& name)
{
    if (name == "translation")
        return AnimationClip::Path::Position;
    if (name == "rotation")
        return AnimationClip::Path::Rotation;
    if (name == "scale")
        return AnimationClip::Path::Scale;
    throw Fault("a clip changes " + name.substr(0, 40) + ", which we don't draw");
}

Vec4 mirroredKey(AnimationClip::Path path, Vec4 value)
{
    if (path != AnimationClip::Path::Rotation)
        return {path == AnimationClip::Path::Position ? -value.x : value.x, value.y, value.z};
    const Quat turn = mirroredRotation(value);
    return {turn.x, turn.y, turn.z, turn.w};
}

}

Ref<Node> readModel(const Text& name, const Bytes& content, std::span<const ResourceFile> beside)
{
    return GltfFile(content, beside).build(name);
}

Ref<Node> GltfFile::build(const Text& name)
{
    // The parser leaves -1 if the file names no default scene; the first one is taken then.
    const tinygltf::Scene& scene = itemAt(file_->scenes, std::max(file_->defaultScene, 0), "scene");
    const Ref<Node> root = Node::createTemplate(name);
    nodes_.resize(file_->nodes.size());
    for (const int top : scene.nodes)
        addNode(top, root, 0);
    // Needs the whole tree, as the joints of a skin may be any nodes in it.
    for (size_t i = 0; i < nodes_.size(); ++i)
        if (nodes_[i] && file_->nodes[i].mesh >= 0)
            addRenderer(int(i));

    if (file_->animations.empty() && file_->skins.empty())
        return root;
    const auto player = root->add<ClipPlayer>();
    for (size_t i = 0; i < file_->animations.size(); ++i)
        player->addClip(clip(int(i)), file_->animations[i].name);
    return root;
}

// Adds a node of the file, and all nodes below it. Clips find their nodes by name, so a node whose
// name is missing or taken gets one with its number.
void GltfFile::addNode(int index, const Ref<Node>& parent, int depth)
{
    const tinygltf::Node& said = itemAt(file_->nodes, index, "node");
    // The entry is filled before the children are visited, so a cycle comes back to a filled one
    // and ends here.
    if (nodes_[size_t(index)])
        throw Fault("node " + std::to_string(index) + " is its own ancestor, or has two parents");
    if (depth > deepestNode)
        throw Fault("its nodes are nested too deeply");
    // A second "arm" with number 7 becomes "arm#7", and a nameless node "#7". The new name is
    // recorded too, so a later node that is really called "arm#7" gets a number in turn.
    const bool isUnique = !said.name.empty() && !names_.has(said.name);
    const Text name = isUnique ? said.name : said.name + "#" + std::to_string(index);
    names_.set(name, index);

    const Ref<Node> node = nodes_[size_t(index)] = Node::create(name, parent);
    placeAsSaid(*node, said);
    for (const int child : said.children)
        addNode(child, node, depth + 1);
}

void GltfFile::addRenderer(int index)
{
    const tinygltf::Node& said = file_->nodes[size_t(index)];
    const Ref<Node>& node = nodes_[size_t(index)];
    const bool skinned = said.skin >= 0;
    const Ref<Mesh> shape = mesh(said.mesh, std::max(said.skin, -1));
    // Charged for each node, so that many nodes sharing one mesh of many parts use up the limit as
    // well.
    spend(shape->geometry()->parts.size());

    const Ref<MeshRenderer> renderer =
        skinned ? Ref<MeshRenderer>(node->add<SkinnedRenderer>()) : node->add<MeshRenderer>();
    renderer->mesh = shape;
    List<Ref<Material>> materials;
    for (const tinygltf::Primitive& primitive : file_->meshes[size_t(said.mesh)].primitives)
        materials.add(material(primitive.material, skinned));
    renderer->setSharedMaterials(materials);
    if (!skinned)
        return;
    // The bones keep the order of the skin's list, because the vertices name their joints by
    // position in it.
    for (const int joint : file_->skins[size_t(said.skin)].joints) {
        if (!itemAt(nodes_, joint, "node"))
            throw Fault("a joint lies outside the scene");
        renderer.as<SkinnedRenderer>()->bones.add(nodes_[size_t(joint)]);
    }
}

// Reads a clip. Splines are replaced by straight lines through their points.
Ref<AnimationClip> GltfFile::clip(int index)
{
    const tinygltf::Animation& said = file_->animations[size_t(index)];
    const auto clip = make<AnimationClip>();
    clip->setName(said.name);
    for (const tinygltf::AnimationChannel& target : said.channels) {
        const Ref<Node>& node = itemAt(nodes_, target.target_node, "node");
        const tinygltf::AnimationSampler& keys = itemAt(said.samplers, target.sampler, "sampler");
        // Skipped before the path is looked at, so an unknown path does no harm on a node outside
        // the scene.
        if (!node)
            continue;
        AnimationClip::Channel channel{node->name(), pathNamed(target.target_path),
                                       keys.interpolation == "STEP"};
        const int width = channel.path == AnimationClip::Path::Rotation ? 4 : 3;
        // A spline stores three values per key: the tangent in, the point and the tangent out.
        // Adding perKey / 2 picks the point, so key 2 reads value 2 * 3 + 1 = 7; without splines
        // it adds 0.
        const size_t perKey = keys.interpolation == "CUBICSPLINE" ? 3 : 1;
        const std::vector<Vec4> times = read(keys.input, 1, 1);
        const std::vector<Vec4> values = read(keys.output, width, width);
        if (values.size() != times.size() * perKey || !std::ranges::is_sorted(times, {}, &Vec4::x))
            throw Fault("a clip's times are out of order, or don't match its values");
        for (size_t i = 0; i < times.size(); ++i) {
            channel.times.push_back(times[i].x);
            channel.values.push_back(mirroredKey(channel.path, values[i * perKey + perKey / 2]));
        }
        // There is at least one time, because read() refuses an empty accessor. The longest
        // channel sets the length.
        clip->length = std::max(clip->length, channel.times.back());
        clip->channels.push_back(std::move(channel));
    }
    return clip;
}

}
