/*
 * Hands a painter's batches to SDL and keeps a texture for each picture in use, with a second one
 * if it is also drawn grey. Textures are made when a batch first needs them, filled again when the
 * picture's version changes, and destroyed once the picture is gone.
 */
#include "engine/render/canvas.h"

#include "engine/base/log.h"

namespace engine {

Canvas::Canvas(SDL_Renderer* renderer) : renderer_(renderer) {}

Canvas::~Canvas()
{
    // Textures go first, because destroying the renderer frees those that are left.
    for (auto& [key, uploaded] : textures_)
        SDL_DestroyTexture(uploaded.texture);
    SDL_DestroyRenderer(renderer_);
}

void Canvas::draw(const Painter& painter)
{
    // This has to come before any lookup: the textures are found by address, and a new picture may
    // lie where a dead one was.
    dropUnused();
    SDL_SetRenderDrawBlendMode(renderer_, SDL_BLENDMODE_BLEND);
    for (const Painter::Batch& batch : painter.batches()) {
        if (batch.count == 0)
            continue;
        SDL_RenderSetClipRect(renderer_, &batch.clip);
        SDL_RenderGeometry(renderer_, batch.picture ? textureOf(batch) : nullptr,
                           painter.vertices().data(), int(painter.vertices().size()),
                           &painter.indices()[size_t(batch.first)], batch.count);
    }
    SDL_RenderSetClipRect(renderer_, nullptr);
}

static std::vector<uint32_t> greyed(const Pixels& picture)
{
    std::vector<uint32_t> colors = picture.colors;
    for (uint32_t& color : colors) {
        const uint32_t red = color >> 16 & 0xFF, green = color >> 8 & 0xFF, blue = color & 0xFF;
        // The weights add up to 256, so white stays 255; the factor repeats the grey in all three
        // colour bytes.
        color = (color & 0xFF000000) | (red * 77 + green * 150 + blue * 29) / 256 * 0x010101;
    }
    return colors;
}

SDL_Texture* Canvas::textureOf(const Painter::Batch& batch)
{
    const Pixels& picture = *batch.picture;
    Uploaded& uploaded = textures_[{&picture, batch.grey}];
    if (!uploaded.texture) {
        uploaded.picture = batch.picture;
        // Any version but the current one will do, so that the new texture is filled below.
        uploaded.version = picture.version - 1;
        uploaded.texture =
            SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                              picture.width, picture.height);
        // The entry stays without a texture, so the next draw tries again.
        if (!uploaded.texture)
            return nullptr;  // larger than the card allows: a plain shape shows where it is
        SDL_SetTextureBlendMode(uploaded.texture, SDL_BLENDMODE_BLEND);
        SDL_SetTextureScaleMode(uploaded.texture, SDL_ScaleModeLinear);
    }
    if (uploaded.version != picture.version) {
        uploaded.version = picture.version;
        const std::vector<uint32_t> grey = batch.grey ? greyed(picture) : std::vector<uint32_t>();
        // A row's length is given in bytes, four for each pixel.
        SDL_UpdateTexture(uploaded.texture, nullptr,
                          batch.grey ? grey.data() : picture.colors.data(), picture.width * 4);
    }
    return uploaded.texture;
}

void Canvas::dropUnused()
{
    std::erase_if(textures_, [](const auto& entry) {
        if (!entry.second.picture.expired())
            return false;
        SDL_DestroyTexture(entry.second.texture);
        return true;
    });
}

}
