/*
 * Keeps copies of pictures and meshes on the graphics card, found by the address of the original
 * and watched through a weak pointer. The bind functions upload what is new or changed and leave
 * it bound for drawing. Small pictures can instead be packed on one shared sheet, where
 * placeOnSheet() returns their texture coordinates. dropUnused() is the step for each frame: it
 * deletes copies whose originals have gone and ages the sheet. A GL context has to be current from
 * the constructor to the destructor.
 */
#include "engine/render/gl/store.h"

#include <GLES3/gl3.h>

#include <algorithm>

namespace engine {

namespace {

constexpr int sheetSize = 2048;
// Limits the area, not the shape: 640 x 160 has just as many pixels as 320 x 320 and still fits.
constexpr int mostPixelsOnSheet = 320 * 320;

GlStore::Buffers makeBuffers()
{
    GlStore::Buffers made;
    glGenVertexArrays(1, &made.array);
    glGenBuffers(1, &made.vertices);
    glGenBuffers(1, &made.indices);
    // The vertex array has to be bound first, because it records the index buffer and the
    // attributes that are set below.
    glBindVertexArray(made.array);
    glBindBuffer(GL_ARRAY_BUFFER, made.vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, made.indices);
    // The order gives the locations, which have to match those in the surface vertex shader.
    // Colours and weights are normalized from 0..255 to 0..1; joints stay whole numbers, because
    // they are indices.
    constexpr struct {
        int parts;
        GLenum type;
        bool normalized;
        size_t offset;
    } attributes[] = {
        {3, GL_FLOAT, false, offsetof(Vertex, position)},
        {3, GL_FLOAT, false, offsetof(Vertex, normal)},
        {2, GL_FLOAT, false, offsetof(Vertex, uv)},
        {2, GL_FLOAT, false, offsetof(Vertex, lightUv)},
        {4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color)},
        {4, GL_UNSIGNED_BYTE, false, offsetof(Vertex, joints)},
        {4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, weights)},
    };
    for (GLuint location = 0; const auto& [parts, type, normalized, offset] : attributes) {
        glEnableVertexAttribArray(location);
        glVertexAttribPointer(location++, parts, type, normalized, sizeof(Vertex),
                              reinterpret_cast<void*>(offset));
    }
    return made;
}

void fillBuffers(const GlStore::Buffers& buffers, const Geometry& geometry, GLenum usage)
{
    // This also brings back the array's own index buffer, which is why only the vertex buffer is
    // bound by hand.
    glBindVertexArray(buffers.array);
    glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(std::span(geometry.vertices).size_bytes()),
                 geometry.vertices.data(), usage);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(std::span(geometry.indices).size_bytes()),
                 geometry.indices.data(), usage);
}

void deleteBuffers(const GlStore::Buffers& buffers)
{
    glDeleteVertexArrays(1, &buffers.array);
    glDeleteBuffers(1, &buffers.vertices);
    glDeleteBuffers(1, &buffers.indices);
}

// Counts the weights that aren't 0 and returns the highest count: 255, 0, 0, 0 gives 1, and 128,
// 127, 0, 0 gives 2. A mesh without joints gives 0, whatever its weights are.
int influencesOf(const Geometry& geometry)
{
    int most = 0;
    if (!geometry.joints.empty())
        for (const Vertex& vertex : geometry.vertices)
            most = std::max(most, 4 - int(std::ranges::count(vertex.weights, 0)));
    return most;
}

// Returns the picture with its edge pixels repeated around it, so that its neighbour on the sheet
// doesn't show at the edge when it is stretched.
Pixels withMargin(const Pixels& picture)
{
    Pixels wider(picture.width + 2, picture.height + 2);
    for (int y = 0; y < wider.height; ++y) {
        // For a picture 3 rows high, the 5 rows are taken from 0, 0, 1, 2, 2. The picture must not
        // be empty, since the upper bound would then be -1.
        const uint32_t* from = picture.row(std::clamp(y - 1, 0, picture.height - 1));
        std::copy_n(from, picture.width, wider.row(y) + 1);
        wider.row(y)[0] = from[0];
        wider.row(y)[wider.width - 1] = from[picture.width - 1];
    }
    return wider;
}

}

GlStore::GlStore() : passing_(makeBuffers())
{
    glGenSamplers(GLsizei(samplers_.size()), samplers_.data());
    for (const Sampling sampling :
         {Sampling::Flat, Sampling::Repeated, Sampling::FarClamped, Sampling::FarRepeated}) {
        // The value of the enum is the index of the sampler, so the two have to stay in step.
        const GLuint sampler = samplers_[size_t(sampling)];
        const bool repeats = sampling == Sampling::Repeated || sampling == Sampling::FarRepeated;
        glSamplerParameteri(sampler, GL_TEXTURE_WRAP_S, repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
        glSamplerParameteri(sampler, GL_TEXTURE_WRAP_T, repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
        // Must be set for the flat kinds too: a sampler's default filter expects smaller copies,
        // without which the texture would be incomplete. The comparison relies on the far kinds
        // standing last in the enum.
        glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER,
                            sampling >= Sampling::FarClamped ? GL_LINEAR_MIPMAP_NEAREST
                                                             : GL_LINEAR);
    }
    glGenTextures(1, &sheet_);
    glBindTexture(GL_TEXTURE_2D, sheet_);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, sheetSize, sheetSize);
}

GlStore::~GlStore()
{
    for (const auto& [original, picture] : pictures_)
        glDeleteTextures(1, &picture.texture);
    for (const auto& [original, shape] : meshes_)
        deleteBuffers(shape.buffers);
    deleteBuffers(passing_);
    glDeleteTextures(1, &sheet_);
    glDeleteSamplers(GLsizei(samplers_.size()), samplers_.data());
}

// Copies are found by the address of the original. If the original has gone in this frame, a new
// one may have its address, so the copy is made anew.
void GlStore::bind(const std::shared_ptr<const Pixels>& picture, Sampling sampling, int unit)
{
    Picture& copy = pictures_[picture.get()];
    if (!copy.texture)
        glGenTextures(1, &copy.texture);
    glActiveTexture(GL_TEXTURE0 + GLenum(unit));
    glBindTexture(GL_TEXTURE_2D, copy.texture);
    glBindSampler(GLuint(unit), samplers_[size_t(sampling)]);
    // A new entry has an empty weak pointer, which counts as expired, so the first use takes this
    // path too.
    if (copy.original.expired() || copy.version != picture->version) {
        // Also resets hasSmaller, so that the smaller copies are made again from the new content.
        copy = {picture, copy.texture, picture->version};
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, picture->width, picture->height, 0, GL_RGBA,
                     GL_UNSIGNED_BYTE, picture->colors().data());
    }
    // The smaller copies are made only once a far kind asks for them, and then once for each
    // upload.
    if (sampling >= Sampling::FarClamped && !std::exchange(copy.hasSmaller, true))
        glGenerateMipmap(GL_TEXTURE_2D);
}

// Only the lifetime of the original is checked, so changes to a Geometry that is already bound
// here aren't uploaded. The returned reference holds until dropUnused() removes the entry.
const GlStore::Buffers& GlStore::bind(const std::shared_ptr<const Geometry>& geometry)
{
    Shape& copy = meshes_[geometry.get()];
    if (!copy.buffers.array)
        copy.buffers = makeBuffers();
    if (copy.original.expired()) {
        copy.original = geometry;
        copy.buffers.influences = influencesOf(*geometry);
        fillBuffers(copy.buffers, *geometry, GL_STATIC_DRAW);
    }
    glBindVertexArray(copy.buffers.array);
    return copy.buffers;
}

// Each call replaces the previous shape, so that one has to be drawn first. The influences of
// these buffers aren't counted and stay 0.
void GlStore::bindPassing(const Geometry& geometry)
{
    fillBuffers(passing_, geometry, GL_STREAM_DRAW);
}

// Only the pages of characters have a version above 0. They belong on the sheet although they are
// large.
bool GlStore::suitsSheet(const Pixels& picture)
{
    return picture.width > 0 && picture.height > 0 &&
           std::max(picture.width, picture.height) <= sheetSize / 2 &&
           (picture.version > 0 || picture.width * picture.height <= mostPixelsOnSheet);
}

std::optional<Rect> GlStore::placeOnSheet(const std::shared_ptr<const Pixels>& picture)
{
    OnSheet& place = onSheet_[picture.get()];
    const bool isNew = place.original.expired();
    // Without room the entry stays expired, so the next call searches again.
    if (isNew && !findRoom(picture->width + 2, picture->height + 2, place))
        return std::nullopt;
    // A new version is written over the old one in the same place, so the size of a picture must
    // not change with its version.
    if (isNew || place.version != picture->version) {
        place.original = picture;
        place.version = picture->version;
        const Pixels wider = withMargin(*picture);
        bindSheet();
        glTexSubImage2D(GL_TEXTURE_2D, 0, place.x, place.y, wider.width, wider.height, GL_RGBA,
                        GL_UNSIGNED_BYTE, wider.colors().data());
    }
    constexpr float pixel = 1.f / sheetSize;
    // Skips the margin: a picture 62 wide placed at x = 0 takes 64 pixels, and its coordinates run
    // from 1 / 2048 to 63 / 2048.
    return Rect{float(place.x + 1) * pixel, float(place.y + 1) * pixel,
                float(picture->width) * pixel, float(picture->height) * pixel};
}

// Fills shelves from left to right and stacks new ones downwards. Room is given back only by
// clearSheet(). The width isn't checked on a new shelf; it fits for pictures that suitsSheet()
// accepts.
bool GlStore::findRoom(int width, int height, OnSheet& place)
{
    auto shelf = std::ranges::find_if(shelves_, [&](const Shelf& one) {
        // A shelf may be at most twice as high as needed, so that low pictures don't waste high
        // shelves: height 20 takes shelves of 20 to 40.
        return one.height >= height && one.height <= height * 2 && one.filled + width <= sheetSize;
    });
    if (shelf == shelves_.end()) {
        const int top = shelves_.empty() ? 0 : shelves_.back().y + shelves_.back().height;
        if (top + height > sheetSize)
            return false;
        shelf = shelves_.insert(shelves_.end(), {top, height, 0});
    }
    place.x = std::exchange(shelf->filled, shelf->filled + width);
    place.y = shelf->y;
    return true;
}

bool GlStore::mayClearSheet() const
{
    // The age grows by one with each dropUnused(), so the 61st call after clearing allows it
    // again.
    return sheetAge_ > 60;
}

// Only forgets the places; the pixels stay until they are overwritten. Coordinates handed out
// earlier are void from here on, so what uses them has to be drawn before.
void GlStore::clearSheet()
{
    sheetAge_ = 0;
    onSheet_.clear();
    shelves_.clear();
}

void GlStore::bindSheet()
{
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, sheet_);
    // Flat suits the sheet, whose storage has a single level and so no smaller copies.
    glBindSampler(0, samplers_[size_t(Sampling::Flat)]);
}

void GlStore::dropUnused()
{
    ++sheetAge_;
    // Only the entry goes. Its room on the shelf stays taken until the sheet is cleared.
    std::erase_if(onSheet_, [](const auto& entry) { return entry.second.original.expired(); });
    std::erase_if(pictures_, [](const auto& entry) {
        if (!entry.second.original.expired())
            return false;
        // Has to happen before the entry is erased, since the texture's name is kept nowhere else.
        glDeleteTextures(1, &entry.second.texture);
        return true;
    });
    std::erase_if(meshes_, [](const auto& entry) {
        if (!entry.second.original.expired())
            return false;
        deleteBuffers(entry.second.buffers);
        return true;
    });
}

}
