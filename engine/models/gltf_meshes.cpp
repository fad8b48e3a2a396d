/*
 * Turns the parsed glTF file into engine meshes, materials and textures on request, and caches
 * what it makes so that a repeated request gets the same object. For a mesh, mesh() starts an
 * empty Geometry, addJoints() fills in the skin, and addPrimitive() then appends one part for each
 * primitive. material() picks a shader with shaderOf() and asks texture() for its picture. The
 * caches are written last, so input that throws a Fault leaves no half-built object in them.
 */
#include "engine/models/gltf_file.h"
#include "engine/render/mesh.h"
#include "engine/render/pixels.h"
#include "engine/render/shading.h"

#include <tiny_gltf.h>

#include <algorithm>
#include <numeric>

namespace engine {

namespace {

// Gives a vertex the joints that move it, the heaviest first. Their weights add up to 255.
void bindVertex(Vertex& vertex, Vec4 joints, Vec4 weights, size_t jointCount)
{
    std::pair<float, float> pulls[] = {
        {weights.x, joints.x}, {weights.y, joints.y}, {weights.z, joints.z}, {weights.w, joints.w}};
    // Pairs compare by weight first, so this puts the heaviest pull at the front and the lightest
    // at the back. One look at the last is then enough to find a negative weight.
    std::ranges::sort(pulls, std::greater());
    if (pulls[3].first < 0)
        throw Fault("a vertex has a weight below 0");
    const float sum = weights.x + weights.y + weights.z + weights.w;
    // The loop ends at the first weight of 0. Joint numbers without weight are therefore not
    // checked, and a vertex whose weights are all 0 doesn't reach the division by `sum`.
    for (size_t i = 0; i < std::size(pulls) && pulls[i].first > 0; ++i) {
        const auto [weight, joint] = pulls[i];
        if (joint < 0 || joint >= float(jointCount))
            throw Fault("a vertex names a joint that its skin lacks");
        // The number fits into a byte as long as a skin has at most 256 joints.
        // Geometry::mostJoints sets that limit in addJoints().
        vertex.joints[i] = uint8_t(joint);
        // The lighter weights are rounded down and taken off the heaviest, so the total stays as
        // it was and the rounding loss goes where it shows least. Weights 0.5, 0.25 and 0.25 give
        // the lighter two int(63.75) = 63 each, and the heaviest loses 126, which leaves it 129 of
        // 255.
        if (i > 0) {
            vertex.weights[i] = uint8_t(weight / sum * 255);
            vertex.weights[0] -= vertex.weights[i];
        }
    }
}

// Gives each vertex the average direction of the triangles that share it. It needs the indices as
// trianglesOf() returns them: in range, in threes, and already swapped, because the order of the
// corners decides to which side a normal points.
void computeNormals(std::span<Vertex> vertices, std::span<const uint32_t> indices)
{
    std::vector<Vec3> sums(vertices.size());
    for (size_t i = 0; i < indices.size(); i += 3) {
        const auto corner = [&](size_t n) { return vertices[indices[i + n]].position; };
        // The cross product is left at its full length, twice the triangle's area, so that large
        // triangles count for more in the sum than slivers.
        const Vec3 face = cross(corner(1) - corner(0), corner(2) - corner(0));
        for (const uint32_t index : indices.subspan(i, 3))
            sums[index] += face;
    }
    // A vertex without triangles, or with only degenerate ones, has a sum of length 0. isnormal()
    // rejects that as well as infinity and NaN, and the vertex keeps the normal it had.
    for (size_t i = 0; i < vertices.size(); ++i)
        if (const float size = length(sums[i]); std::isnormal(size))
            vertices[i].normal = sums[i] / size;
}

// Returns the corners of all triangles. The file lists them counter-clockwise, as seen from the
// front, but the engine needs them clockwise, so two corners of each are swapped.
std::vector<uint32_t> trianglesOf(const std::vector<Vec4>& listed, size_t vertexCount)
{
    // Without listed indices the vertices are taken in their order, three to a triangle. Otherwise
    // the loop below overwrites the numbers that iota() writes.
    std::vector<uint32_t> indices(listed.empty() ? vertexCount : listed.size());
    std::iota(indices.begin(), indices.end(), 0);
    for (size_t i = 0; i < listed.size(); ++i) {
        if (listed[i].x < 0 || listed[i].x >= float(vertexCount))
            throw Fault("an index names a vertex that isn't there");
        indices[i] = uint32_t(listed[i].x);
    }
    // This must come before the swap, which reaches two places beyond `i`. After it, a triangle 0,
    // 1, 2 becomes 0, 2, 1.
    if (indices.size() % 3 != 0)
        throw Fault("a triangle lacks a corner");
    for (size_t i = 0; i < indices.size(); i += 3)
        std::swap(indices[i + 1], indices[i + 2]);
    return indices;
}

// Picks the shader by falling priority: a name in the material's extras, then the alpha mode, then
// unlit or lit. Whether the mesh is skinned matters only for an opaque, lit material; a skinned
// one with BLEND still gets "Glass".
Text shaderOf(const tinygltf::Material& material, bool skinned)
{
    if (material.extras.IsObject() && material.extras.Get("shader").IsString())
        return material.extras.Get("shader").Get<Text>();
    const bool unlit = material.extensions.contains("KHR_materials_unlit");
    if (material.alphaMode == "BLEND")
        return unlit ? "Blend" : "Glass";
    if (material.alphaMode == "MASK")
        return "Cutout";
    return unlit ? "Unlit" : skinned ? "Figure" : "Lit";
}

}

Ref<Mesh> GltfFile::mesh(int index, int skin)
{
    const size_t primitives = itemAt(file_->meshes, index, "mesh").primitives.size();
    // The skin fills the upper half of the key and the mesh the lower, because one mesh with two
    // skins needs two geometries. Mesh 5 with skin 2 has the key 2 * 2^32 + 5; skin -1, for no
    // skin, gives a negative key that meets no other.
    const int64_t key = int64_t(skin) << 32 | index;
    if (const Ref<Mesh> made = meshes_.get(key))
        return made;
    Geometry geometry;
    // The joints must be there before the primitives, because addPrimitive() binds vertices only
    // when the geometry has joints.
    if (skin >= 0)
        addJoints(geometry, skin);
    for (size_t i = 0; i < primitives; ++i)
        addPrimitive(geometry, index, i);
    const auto mesh = make<Mesh>(std::move(geometry));
    mesh->setName(file_->meshes[size_t(index)].name);
    return meshes_[key] = mesh;
}

void GltfFile::addJoints(Geometry& geometry, int index)
{
    const tinygltf::Skin& skin = itemAt(file_->skins, index, "skin");
    if (skin.joints.empty() || skin.joints.size() > Geometry::mostJoints)
        throw Fault("a skin has " + std::to_string(skin.joints.size()) + " joints");
    geometry.joints.resize(skin.joints.size());
    if (skin.inverseBindMatrices < 0)
        return;
    const std::vector<Vec4> columns = read(skin.inverseBindMatrices, 16, 16);
    // A matrix takes four entries of `columns`, so joint 2 owns the entries 8 to 11. Surplus
    // matrices are accepted and ignored.
    if (columns.size() < skin.joints.size() * 4)
        throw Fault("a skin has fewer matrices than joints");
    for (size_t i = 0; i < skin.joints.size(); ++i) {
        const Vec4* own = &columns[i * 4];
        geometry.joints[i].fromMesh = mirroredTransform(own[0], own[1], own[2], own[3]);
    }
}

void GltfFile::addPrimitive(Geometry& geometry, int mesh, size_t number)
{
    const tinygltf::Primitive& primitive = file_->meshes[size_t(mesh)].primitives[number];
    if (primitive.mode != TINYGLTF_MODE_TRIANGLES)
        throw Fault("a mesh is not made of separate triangles, which is all that we draw");
    std::vector<Vertex> vertices;
    // Reads an attribute by name, or returns an empty list when the primitive lacks it. Once the
    // positions have filled `vertices`, a list of another length throws, so the loop below can
    // index all of them with one `i`. Positions must therefore be read first.
    const auto attribute = [&](const char* name, int leastWidth, int mostWidth) {
        const auto found = primitive.attributes.find(name);
        if (found == primitive.attributes.end())
            return std::vector<Vec4>();
        std::vector<Vec4> values = read(found->second, leastWidth, mostWidth);
        if (!vertices.empty() && values.size() != vertices.size())
            throw Fault(Text(name) + " has not one value for each vertex");
        return values;
    };
    for (const Vec4 position : attribute("POSITION", 3, 3))
        vertices.push_back({mirroredPoint(position)});
    if (vertices.empty())
        throw Fault("a mesh has no positions");

    const auto normals = attribute("NORMAL", 3, 3), colors = attribute("COLOR_0", 3, 4);
    const auto uv = attribute("TEXCOORD_0", 2, 2), lightUv = attribute("TEXCOORD_1", 2, 2);
    const auto joints = attribute("JOINTS_0", 4, 4), weights = attribute("WEIGHTS_0", 4, 4);
    for (size_t i = 0; i < vertices.size(); ++i) {
        Vertex& vertex = vertices[i];
        if (!normals.empty())
            vertex.normal = mirroredPoint(normals[i]);
        if (!colors.empty())
            vertex.color = toBytes({colors[i].x, colors[i].y, colors[i].z, colors[i].w});
        // glTF counts v from the top of the picture and the engine from the bottom, so 0.25
        // becomes 0.75. Without a second set, the light map shares the first.
        if (!uv.empty())
            vertex.uv = {uv[i].x, 1 - uv[i].y};
        vertex.lightUv = lightUv.empty() ? vertex.uv : Vec2{lightUv[i].x, 1 - lightUv[i].y};
        if (!geometry.joints.empty() && !joints.empty() && !weights.empty())
            bindVertex(vertex, joints[i], weights[i], geometry.joints.size());
    }
    const std::vector<uint32_t> indices =
        trianglesOf(primitive.indices < 0 ? std::vector<Vec4>() : read(primitive.indices, 1, 1),
                    vertices.size());
    if (normals.empty())
        computeNormals(vertices, indices);

    // The order of these steps matters. The part notes where its indices begin before they are
    // added, and the indices are shifted by the vertices of earlier primitives before the new ones
    // go in. After a first primitive with 100 vertices, index 7 of the second becomes 107.
    geometry.parts.push_back({uint32_t(geometry.indices.size()), uint32_t(indices.size())});
    for (const uint32_t index : indices)
        geometry.indices.push_back(uint32_t(geometry.vertices.size()) + index);
    geometry.vertices.insert(geometry.vertices.end(), vertices.begin(), vertices.end());
}

Ref<Material> GltfFile::material(int index, bool skinned)
{
    const tinygltf::Material plain;
    const tinygltf::Material& said =
        index < 0 ? plain : itemAt(file_->materials, index, "material");
    // The same material needs two versions, as shaderOf() may choose differently for a skinned
    // mesh. Index 3 gives the keys 6 and 7, and a negative index, which means the default
    // material, gives -2 and -1.
    const int key = std::max(index, -1) * 2 + skinned;
    if (const Ref<Material> made = materials_.get(key))
        return made;

    const Ref<Material> material = makeMaterial(shaderOf(said, skinned));
    if (!said.name.empty())
        material->setName(said.name);
    material->setKeyword(MaterialKey::twoSided, said.doubleSided);
    const tinygltf::PbrMetallicRoughness& surface = said.pbrMetallicRoughness;
    if (const auto base = checkedNumbers(surface.baseColorFactor, 4); !base.empty())
        material->setColor(MaterialKey::baseColor, {base[0], base[1], base[2], base[3]});
    // With an emissive texture the factor merely scales that texture, which isn't loaded here.
    // Used alone it would make the whole surface glow.
    if (const auto glow = checkedNumbers(said.emissiveFactor, 3);
        !glow.empty() && said.emissiveTexture.index < 0)
        material->setColor(MaterialKey::emission, {glow[0], glow[1], glow[2], 1});
    if (surface.baseColorTexture.index >= 0)
        material->setMainTexture(texture(surface.baseColorTexture.index));
    return materials_[key] = material;
}

Ref<Texture> GltfFile::texture(int index)
{
    const tinygltf::Texture& said = itemAt(file_->textures, index, "texture");
    const tinygltf::Image& image = itemAt(file_->images, said.source, "image");
    const bool clamp =
        said.sampler >= 0 && itemAt(file_->samplers, said.sampler, "sampler").wrapS ==
                                 TINYGLTF_TEXTURE_WRAP_CLAMP_TO_EDGE;
    // The key is made of the image and the clamping, not of the texture's index, so textures that
    // agree in both share one object. Image 4 has the key 8 when it repeats and 9 when clamped.
    const int key = said.source * 2 + clamp;
    if (const Ref<Texture> made = textures_.get(key))
        return made;

    const std::span bytes = image.bufferView >= 0 ? view(image.bufferView) : std::span(image.image);
    Text problem = "it is no PNG or JPEG file beside the model";
    const std::string_view start(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    // The first bytes decide, not a name or a declared type: these are the signatures of PNG and
    // JPEG. Other data never reaches the decoder, and `problem` keeps the text set above.
    const bool isAllowed = start.starts_with("\x89PNG") || start.starts_with("\xFF\xD8");
    const std::shared_ptr<const Pixels> pixels =
        isAllowed ? decodePicture(bytes, problem) : nullptr;
    if (!pixels)
        throw Fault("can't read image " + std::to_string(said.source) + ": " + problem);
    // The sides are widened before they are multiplied, so the product isn't computed in int. 2048
    // by 2048 pixels spend 1048576. A cached texture returns earlier and spends nothing again.
    spend(size_t(pixels->width) * size_t(pixels->height) / 4);
    const Ref<Texture> texture = Texture::fromPixels(pixels);
    texture->setName(image.name);
    texture->setClamp(clamp);
    return textures_[key] = texture;
}

}
