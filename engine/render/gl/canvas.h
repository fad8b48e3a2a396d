#pragma once

#include "engine/platform/window.h"
#include "engine/render/gl/programs.h"
#include "engine/render/gl/store.h"
#include "engine/render/painter.h"
#include "engine/render/shading.h"

namespace engine {

// Draws a frame with OpenGL ES 3: the flat shapes that its painter has collected, and meshes, in
// the order of the calls. It needs the GlContext in which it was made, and must end before it.
class Canvas {
public:
    enum class Target { Window, Memory, SmoothPicture };

    // A camera with its light and its air, laid out as the shaders read them.
    struct View {
        std::array<Vec4, 3> toEye;
        Vec4 lens;
        Vec3 eye;
        float cone = 0;
        Vec3 toSun;
        float time = 0;
        Color sunColor, skyLight, sideLight, groundLight, fogColor;
        float fogStart = 0, fogSlope = 0, fogDensity = 0, fogPower = 1;
        // Turns a place in the world into one in the picture of the shadows, with its nearness to
        // the light.
        std::array<Vec4, 3> toShadows{};
        Color shadowColor;
        // `unused` fills up the last four numbers, because the shaders read them in fours.
        float followed = 0, unused[3]{};
    };
    // What the shaders read of a material, also in their layout.
    struct Surface {
        Color color, emission{0, 0, 0, 0};
        Vec4 uvPlace{1, 1, 0, 0}, lightUvPlace{1, 1, 0, 0};
        float rim = 0, lift = 0, grey = 0, fogShows = 1;
    };
    struct Style {
        Surface surface;
        const Shading* shading = nullptr;
        Blending blending = Blending::Solid;
        bool twoSided = false, onlyHidden = false, clamp = false, shadowed = false;
        bool thinned = false;  // opens where it hides the figure that the camera follows
        std::shared_ptr<const Pixels> picture, lightmap;
        SDL_Rect clip{};
    };

    Canvas();
    Canvas(const Canvas&) = delete;
    ~Canvas();

    void begin(int width, int height, Target target, Color background);
    // Returns false if a software driver has to keep up with the frames.
    bool isFine() const { return isSmooth_; }
    Painter& painter() { return painter_; }
    void clear(Color color);
    void clearDepth();
    void setView(const View& view);
    // What is drawn between these two calls goes into the square picture that shadowed surfaces
    // read. Where shapes overlap, each part of the colour keeps its highest value.
    void beginShadows(int size);
    void endShadows();
    // `places` holds a place for each joint, or a single one for the whole mesh.
    void draw(const std::shared_ptr<const Geometry>& geometry, size_t part,
              std::span<const Transform> places, const Style& style);
    void drawOnce(const Geometry& inWorld, const Style& style);
    void end();

    void wait();  // until the graphics card has drawn everything
    std::shared_ptr<Pixels> read();
    DrawCounts counts() const;

private:
    // A picture on the graphics card, with its depths.
    struct Frame {
        uint32_t buffer = 0, colors = 0, depths = 0;
        int width = 0, height = 0;
    };
    // Batches of the painter that are drawn in one call.
    struct Run {
        std::shared_ptr<const Pixels> picture;  // none if it lies on the sheet of small pictures
        bool repeats;
        SDL_Rect clip;
        int first, count;
    };

    void bindTarget();
    void bindFrame(Frame& frame, int samples);
    void copyFrame(const Frame& from, uint32_t to);
    void setClip(SDL_Rect clip);
    void setBlending(Blending blending);
    void drawPart(Geometry::Part part, int influences, std::span<const Transform> places,
                  const Style& style);
    void drawTriangles(size_t first, size_t count);

    void flushPainter();
    bool addToRuns(const Painter::Batch& batch, std::span<Painter::Point> points);
    void drawRuns();

    GlStore store_;
    GlPrograms programs_;
    Painter painter_;
    std::vector<Painter::Point> points_;
    std::vector<Run> runs_;
    std::shared_ptr<const Pixels> white_;

    int width_ = 0, height_ = 0;
    int clipHeight_ = 0;  // height of the picture that is being drawn into
    Target target_ = Target::Window;
    bool isSoftware_ = false, isSmooth_ = false, hasDepths_ = false;
    Frame plain_, smooth_, shadows_;
    uint32_t viewBuffer_ = 0;
    GlStore::Buffers flat_;
    DrawCounts counts_;
};

std::array<Vec4, 3> rowsOf(const Transform& place);

}
