#pragma once

#include "engine/render/painter.h"

#include <map>

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// Draws a frame's triangles, on the graphics card or in memory: the pictures are the same.
class Canvas {
public:
    explicit Canvas(SDL_Renderer* renderer);
    ~Canvas();
    Canvas(const Canvas&) = delete;

    void draw(const Painter& painter);
    SDL_Renderer* renderer() const { return renderer_; }

private:
    struct Uploaded {
        std::weak_ptr<const Pixels> picture;
        SDL_Texture* texture;
        uint32_t version;
    };
    SDL_Texture* textureOf(const Painter::Batch& batch);
    void dropUnused();

    SDL_Renderer* renderer_;
    std::map<std::pair<const Pixels*, bool>, Uploaded> textures_;  // by picture and greyness
};

}
