#pragma once

#include "engine/render/mesh.h"
#include "engine/render/pixels.h"

#include <unordered_map>

namespace engine {

// The graphics card's copies of pictures and meshes: made at the first use, gone with the original.
class GlStore {
public:
    // The far kinds also use smaller copies of the picture.
    enum class Sampling { Flat, Repeated, FarClamped, FarRepeated };

    struct Buffers {
        uint32_t array = 0, vertices = 0, indices = 0;
        int influences = 0;  // the most joints that move one vertex
    };

    GlStore();
    GlStore(const GlStore&) = delete;
    ~GlStore();

    void bind(const std::shared_ptr<const Pixels>& picture, Sampling sampling, int unit = 0);
    const Buffers& bind(const std::shared_ptr<const Geometry>& geometry);
    void bindPassing(const Geometry& geometry);  // for a shape that is drawn only once

    // Small pictures share one sheet, so that widgets can be drawn together.
    static bool suitsSheet(const Pixels& picture);
    // Returns the picture's place on the sheet, or none if the sheet is full.
    std::optional<Rect> placeOnSheet(const std::shared_ptr<const Pixels>& picture);
    // Returns false for a while after the sheet was cleared, because it may be too small for all
    // that is in sight.
    bool mayClearSheet() const;
    void clearSheet();
    void bindSheet();

    void dropUnused();
    int textureCount() const { return int(pictures_.size()); }
    int bufferCount() const { return int(meshes_.size()); }

private:
    struct Picture {
        std::weak_ptr<const Pixels> original;
        uint32_t texture = 0, version = 0;
        bool hasSmaller = false;
    };
    struct Shape {
        std::weak_ptr<const Geometry> original;
        Buffers buffers;
    };
    struct OnSheet {
        std::weak_ptr<const Pixels> original;
        int x = 0, y = 0;
        uint32_t version = 0;
    };
    struct Shelf {
        int y, height, filled;
    };

    bool findRoom(int width, int height, OnSheet& place);

    std::unordered_map<const Pixels*, Picture> pictures_;
    std::unordered_map<const Geometry*, Shape> meshes_;
    std::unordered_map<const Pixels*, OnSheet> onSheet_;
    std::vector<Shelf> shelves_;
    std::array<uint32_t, 4> samplers_{};
    uint32_t sheet_ = 0;
    int sheetAge_ = 0;  // in frames
    Buffers passing_;
};

}
