/*
 * Draws a frame between begin() and end(). Flat shapes gather in the painter and are flushed
 * before each mesh, which keeps the order of the calls on the screen. Smooth frames go into a
 * multisampled buffer, which end() resolves into a plain one and, for a window, copies on from
 * there. The scissor rectangle also limits clearing and copying, so these steps first open it to
 * the whole picture. beginShadows() redirects the drawing, and endShadows() must follow before the
 * frame goes on.
 */
#include "engine/render/gl/canvas.h"

#include <GLES3/gl3.h>

#include <algorithm>

namespace engine {

// OpenGL ES 3 promises at least 4 samples for the formats used in bindFrame().
static constexpr int smoothSamples = 4;

Canvas::Canvas()
{
    // Stands in for the picture of batches that have none, so that they can take the same path as
    // the others.
    const auto white = std::make_shared<Pixels>(1, 1);
    white->colors() = {0xFFFFFFFF};
    white_ = white;
    // The context must be current here, or there is no name to read. Both names belong to Mesa's
    // software drivers.
    const std::string_view driver = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    isSoftware_ = driver.starts_with("llvmpipe") || driver.starts_with("softpipe");

    glGenBuffers(1, &viewBuffer_);
    glGenVertexArrays(1, &flat_.array);
    glGenBuffers(1, &flat_.vertices);
    glGenBuffers(1, &flat_.indices);
    // The vertex array records the index buffer and, at each attribute, the vertex buffer bound at
    // that moment, so all three are bound before the attributes are described.
    glBindVertexArray(flat_.array);
    glBindBuffer(GL_ARRAY_BUFFER, flat_.vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, flat_.indices);
    const auto attribute = [](GLuint location, int parts, GLenum type, size_t offset) {
        glEnableVertexAttribArray(location);
        // Whatever isn't a float is normalized, so that colour bytes from 0 to 255 reach the
        // shader as 0 to 1.
        glVertexAttribPointer(location, parts, type, type != GL_FLOAT, sizeof(Painter::Point),
                              reinterpret_cast<void*>(offset));
    };
    attribute(0, 4, GL_FLOAT, offsetof(Painter::Point, pixel));
    attribute(1, 4, GL_UNSIGNED_BYTE, offsetof(Painter::Point, color));
    attribute(2, 1, GL_FLOAT, offsetof(Painter::Point, grey));
    // Stays on for good, so that setClip() alone decides where drawing has an effect.
    glEnable(GL_SCISSOR_TEST);
    glDisable(GL_DITHER);
}

Canvas::~Canvas()
{
    // OpenGL ignores the name 0, so frames that were never used need no check. The colours of the
    // shadows are a texture, those of the other frames are renderbuffers.
    glDeleteFramebuffers(1, &shadows_.buffer);
    glDeleteTextures(1, &shadows_.colors);
    for (const Frame& frame : {plain_, smooth_}) {
        glDeleteFramebuffers(1, &frame.buffer);
        glDeleteRenderbuffers(1, &frame.colors);
        glDeleteRenderbuffers(1, &frame.depths);
    }
    for (const GLuint buffer : {viewBuffer_, flat_.vertices, flat_.indices})
        glDeleteBuffers(1, &buffer);
    glDeleteVertexArrays(1, &flat_.array);
}

// Edges are smoothed, except where a software driver would then draw fewer frames. Saved pictures
// always have smooth edges.
void Canvas::begin(int width, int height, Target target, Color background)
{
    // A window of no size still gets a picture of one pixel.
    width_ = std::max(width, 1);
    height_ = clipHeight_ = std::max(height, 1);
    target_ = target;
    isSmooth_ = target == Target::SmoothPicture || !isSoftware_;
    counts_ = {};
    painter_.clear();
    store_.dropUnused();

    // The buffer stays bound to slot 0, so setView() only has to replace its contents.
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, viewBuffer_);
    bindTarget();
    clear(background);
    hasDepths_ = true;  // the depths of the last frame are still there
}

// Also sets the viewport, because endShadows() comes here after the shadows had their own.
void Canvas::bindTarget()
{
    if (isSmooth_)
        bindFrame(smooth_, smoothSamples);
    else if (target_ == Target::Window)
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
    else
        bindFrame(plain_, 0);
    glViewport(0, 0, width_, height_);
}

// Makes the buffers at first use and their storage when the size changes. A change of `samples`
// alone isn't noticed, so each frame must keep to one number: 4 for `smooth_`, 0 for `plain_`.
void Canvas::bindFrame(Frame& frame, int samples)
{
    if (!frame.buffer) {
        glGenFramebuffers(1, &frame.buffer);
        glGenRenderbuffers(1, &frame.colors);
        glGenRenderbuffers(1, &frame.depths);
    }
    // Comes before the early return, because callers count on the frame being bound.
    glBindFramebuffer(GL_FRAMEBUFFER, frame.buffer);
    if (frame.width == width_ && frame.height == height_)
        return;
    frame.width = width_;
    frame.height = height_;
    const auto attach = [&](GLuint buffer, GLenum format, GLenum as) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width_, height_);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, as, GL_RENDERBUFFER, buffer);
    };
    attach(frame.colors, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(frame.depths, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
}

// Shapes that are collected but not yet drawn are dropped, since the new background would cover
// them. Depths stay, and clearDepth() sees to those.
void Canvas::clear(Color color)
{
    painter_.clear();
    setClip({0, 0, width_, height_});
    glClearColor(color.r, color.g, color.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

// Does nothing unless something solid was drawn since the last clearing or the frame has just
// begun. Waiting flat shapes needn't be flushed, as they are drawn without a depth test and write
// no depths.
void Canvas::clearDepth()
{
    if (!std::exchange(hasDepths_, false))
        return;
    setClip({0, 0, width_, height_});
    // Clearing obeys the depth mask, which a transparent surface may have left off.
    glDepthMask(true);
    glClear(GL_DEPTH_BUFFER_BIT);
}

void Canvas::setView(const View& view)
{
    glBindBuffer(GL_UNIFORM_BUFFER, viewBuffer_);
    glBufferData(GL_UNIFORM_BUFFER, sizeof view, &view, GL_STREAM_DRAW);
}

void Canvas::beginShadows(int size)
{
    // Waiting shapes belong to the frame and would otherwise land in the picture of the shadows.
    flushPainter();
    glActiveTexture(GL_TEXTURE2);
    if (!shadows_.buffer) {
        glGenFramebuffers(1, &shadows_.buffer);
        glGenTextures(1, &shadows_.colors);
        glBindTexture(GL_TEXTURE_2D, shadows_.colors);
        for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, axis, GL_CLAMP_TO_EDGE);
    }
    glBindTexture(GL_TEXTURE_2D, shadows_.colors);
    glBindFramebuffer(GL_FRAMEBUFFER, shadows_.buffer);
    // The old width is 0 at first, so storage is made at the first call and again only for another
    // size.
    if (std::exchange(shadows_.width, size) != size) {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RG8, size, size, 0, GL_RG, GL_UNSIGNED_BYTE, nullptr);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, shadows_.colors,
                               0);
    }
    // setClip() measures from the bottom of the current picture, so it needs this height instead
    // of the frame's.
    clipHeight_ = size;
    glViewport(0, 0, size, size);
    setClip({0, 0, size, size});
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    // GL_MAX ignores the blend factors, so it doesn't matter which ones setBlending() picks, as
    // long as blending is on. The cleared 0 is the lowest value, so any shape prevails over it.
    glBlendEquation(GL_MAX);
}

void Canvas::endShadows()
{
    // Blending, clip height and target all return to the frame's. The clip itself needn't, because
    // each draw sets its own.
    glBlendEquation(GL_FUNC_ADD);
    clipHeight_ = height_;
    bindTarget();
}

void Canvas::draw(const std::shared_ptr<const Geometry>& geometry, size_t part,
                  std::span<const Transform> places, const Style& style)
{
    flushPainter();
    const int influences = store_.bind(geometry).influences;
    // A mesh with joints that gets a single place is drawn as a rigid one.
    drawPart(geometry->parts[part], places.size() > 1 ? influences : 0, places, style);
}

// The corners are already in the world, so the place is the identity and one part spans all
// indices.
void Canvas::drawOnce(const Geometry& inWorld, const Style& style)
{
    flushPainter();
    store_.bindPassing(inWorld);
    drawPart({0, uint32_t(inWorld.indices.size())}, 0, std::array{Transform()}, style);
}

void Canvas::drawPart(Geometry::Part part, int influences, std::span<const Transform> places,
                      const Style& style)
{
    using enum GlStore::Sampling;
    const Shading& shading = *style.shading;
    // Three influences use the program for four, which saves a variant. Only rigid meshes can be
    // thinned.
    const GlPrograms::Program& program =
        programs_.useFor({influences > 2 ? 4 : influences, shading.lit, style.picture != nullptr,
                          style.lightmap != nullptr, shading.cutout, shading.water, style.shadowed,
                          style.thinned && influences == 0});
    // Has room for Geometry::mostJoints places, and more would be written past its end. Only the
    // rows that were filled are sent.
    std::array<std::array<Vec4, 3>, Geometry::mostJoints> rows;
    std::ranges::transform(places, rows.begin(), rowsOf);
    glUniform4fv(program.places, GLsizei(places.size() * 3), &rows[0][0].x);
    // Sent as an array of Vec4: four members of four floats and four single floats make 5. A new
    // member must keep the size a multiple of four floats.
    glUniform4fv(program.surface, sizeof(Surface) / sizeof(Vec4), &style.surface.color.r);
    if (style.lightmap)
        store_.bind(style.lightmap, Flat, 1);
    if (style.picture)
        store_.bind(style.picture, style.clamp ? FarClamped : FarRepeated);

    // This stays true while a solid thing fades.
    const bool isSolid = shading.blending == Blending::Solid;
    // A mirroring place, such as a scale of (-1, 1, 1), has a negative determinant and turns
    // triangles around. Without the swapped front face, culling would remove the outer sides. The
    // first joint decides for the whole mesh.
    const bool isMirrored = dot(cross(places[0].x, places[0].y), places[0].z) < 0;
    hasDepths_ |= isSolid;
    glEnable(GL_DEPTH_TEST);
    // Surfaces that aren't solid are tested against the depths but leave none, so they don't hide
    // what is drawn later.
    glDepthMask(isSolid);
    // GL_GREATER draws only where something nearer already lies. GL_LEQUAL lets the same surface
    // be drawn again over itself.
    glDepthFunc(style.onlyHidden ? GL_GREATER : GL_LEQUAL);
    (style.twoSided ? glDisable : glEnable)(GL_CULL_FACE);
    glFrontFace(isMirrored ? GL_CCW : GL_CW);
    setBlending(style.blending);
    setClip(style.clip);
    drawTriangles(part.first, part.count);
}

void Canvas::setClip(SDL_Rect clip)
{
    // Clips count from the top, OpenGL from the bottom: in a height of 600, y 10 and h 100 give
    // 490.
    glScissor(clip.x, clipHeight_ - clip.y - clip.h, clip.w, clip.h);
}

void Canvas::setBlending(Blending blending)
{
    (blending == Blending::Solid ? glDisable : glEnable)(GL_BLEND);
    // With alpha 0.5, a value of 0.8 over 0.4 gives 0.6 when mixed and 0.8 when added.
    glBlendFunc(GL_SRC_ALPHA, blending == Blending::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
}

void Canvas::drawTriangles(size_t first, size_t count)
{
    // OpenGL wants the offset in bytes, so index 6 becomes 24. The vertex array with the indices
    // must already be bound.
    glDrawElements(GL_TRIANGLES, GLsizei(count), GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(first * sizeof(uint32_t)));
    ++counts_.calls;
    counts_.triangles += int(count / 3);
}

void Canvas::end()
{
    flushPainter();
    if (!isSmooth_)
        return;
    setClip({0, 0, width_, height_});
    // Creates or resizes the plain frame before it is copied into.
    bindFrame(plain_, 0);
    copyFrame(smooth_, plain_.buffer);
    // The window may have another format, into which a smooth frame can't be copied directly.
    if (target_ == Target::Window)
        copyFrame(plain_, 0);
}

void Canvas::copyFrame(const Frame& from, uint32_t to)
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from.buffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    // Copying from a multisampled frame merges its samples, for which both rectangles must be
    // equal.
    glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
}

void Canvas::wait()
{
    glFinish();
}

// Reads the plain frame, so end() must have come first. A window's frame gets there only if it is
// smooth.
std::shared_ptr<Pixels> Canvas::read()
{
    Pixels upturned(width_, height_);
    glBindFramebuffer(GL_FRAMEBUFFER, plain_.buffer);
    glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, upturned.colors().data());
    const auto picture = std::make_shared<Pixels>(width_, height_);
    // OpenGL delivers the lowest row first, so the rows are turned over.
    for (int y = 0; y < height_; ++y)
        std::transform(upturned.row(y), upturned.row(y) + width_, picture->row(height_ - 1 - y),
                       [](uint32_t abgr) {
                           // Swaps red and blue and makes the pixel opaque: 0x80332211 becomes
                           // 0xFF112233.
                           return 0xFF000000 | (abgr & 0xFF) << 16 | (abgr & 0xFF00) |
                                  (abgr >> 16 & 0xFF);
                       });
    return picture;
}

DrawCounts Canvas::counts() const
{
    return {counts_.calls, counts_.triangles, store_.textureCount(), store_.bufferCount()};
}

// Turns the axes and the origin from columns into rows, so that each coordinate of a placed point
// is one dot product with (x, y, z, 1). The fourth row would always be 0, 0, 0, 1 and is left out.
std::array<Vec4, 3> rowsOf(const Transform& place)
{
    const auto& [x, y, z, origin] = place;
    return {{{x.x, y.x, z.x, origin.x}, {x.y, y.y, z.y, origin.y}, {x.z, y.z, z.z, origin.z}}};
}

}
