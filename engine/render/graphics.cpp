/*
 * Implements the picture, atlas, font, shader and material assets that drawing code refers to.
 * Textures wrap decoded pixels and touch no graphics card. The standard atlas, the standard font
 * and the named shaders are made on first request and then shared. Materials hold settings by name
 * and fall back on their shader for the render queue.
 */
#include "engine/render/graphics.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/render/glyphs.h"
#include "engine/render/shading.h"
#include "engine/render/sprite_book.h"
#include "engine/scene/lifecycle.h"

namespace engine {

Texture::Texture()
{
    // Counted in the constructor and the destructor, so the number covers textures from every
    // source.
    ++Lifecycle::live.textures;
}

Texture::~Texture()
{
    --Lifecycle::live.textures;
}

Ref<Texture> Texture::fromImage(const Bytes& bytes, int format, const Text& name)
{
    Text problem;
    std::shared_ptr<const Pixels> pixels = decodePicture(bytes, problem);
    if (!pixels) {
        Log::error((name.empty() ? "A picture" : name) + ": can't read the picture: " + problem);
        return nullptr;
    }
    Ref<Texture> texture = fromPixels(std::move(pixels));
    texture->setName(name);
    texture->format_ = format;
    return texture;
}

Ref<Texture> Texture::fromPixels(std::shared_ptr<const Pixels> pixels)
{
    Ref<Texture> texture = make<Texture>();
    texture->pixels_ = std::move(pixels);
    return texture;
}

Ref<Texture> Texture::fromFile(const Text& path)
{
    // A file that can be read but not decoded is logged by fromImage(), which then returns none as
    // well.
    if (const std::optional<Bytes> bytes = readFile(path))
        return fromImage(*bytes, 0, path);
    Log::error(path + ": can't read the file");
    return nullptr;
}

int Texture::width() const
{
    return pixels_ ? pixels_->width : 0;
}

int Texture::height() const
{
    return pixels_ ? pixels_->height : 0;
}

Ref<Atlas> Atlas::standard()
{
    static const Ref<Atlas> atlas = make<Atlas>();
    return atlas;
}

bool Atlas::has(std::string_view sprite) const
{
    return SpriteBook::standard().has(name(), sprite);
}

Vec2 Atlas::size(std::string_view sprite) const
{
    return SpriteBook::standard().size(name(), sprite);
}

static constexpr const char* standardFont = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";

// An empty path opens the standard font, but the asset's name stays empty. The file itself is read
// only when a size is first needed.
Font::Font(const Text& path) : glyphs_(std::make_shared<Glyphs>(path.empty() ? standardFont : path))
{
    setName(path);
}
Font::~Font() = default;

Ref<Font> Font::standard()
{
    static const Ref<Font> font = make<Font>();
    return font;
}

Ref<Shader> Shader::named(const Text& name)
{
    static Map<Text, Ref<Shader>> shaders;
    // A reference to the entry, so that the assignment below stores the new shader in the map.
    Ref<Shader>& shader = shaders[name];
    if (!shader) {
        shader = make<Shader>(name);
        shader->setRenderQueue(shadingOf(name).queue);
    }
    return shader;
}

// The copy shares the shader but gets its own tables. A table added to Material has to be cloned
// here too.
Ref<Material> Material::copy() const
{
    Ref<Material> copy = make<Material>(shader_);
    copy->setName(name());
    // Takes the raw value, so a copy with -1 goes on following its shader.
    copy->renderQueue_ = renderQueue_;
    copy->textures_ = textures_.clone();
    copy->numbers_ = numbers_.clone();
    copy->colors_ = colors_.clone();
    copy->vectors_ = vectors_.clone();
    copy->offsets_ = offsets_.clone();
    copy->scales_ = scales_.clone();
    copy->keywords_ = keywords_.clone();
    copy->passes_ = passes_.clone();
    return copy;
}

int Material::renderQueue() const
{
    // Without a shader, an unset queue is returned as -1.
    return renderQueue_ < 0 && shader_ ? shader_->renderQueue() : renderQueue_;
}

bool Material::has(const Text& name) const
{
    // Offsets, scales, keywords and passes don't count.
    return textures_.has(name) || numbers_.has(name) || colors_.has(name) || vectors_.has(name);
}

bool isGreying(const Ref<Material>& material)
{
    return material &&
           (material->name().find("Grey") != Text::npos ||
            (material->shader() && material->shader()->name().find("Grey") != Text::npos));
}

// Uses the same weights as the shaders. They add up to 1, so white stays white, while pure red
// becomes 0.299 in each channel.
Color greyed(Color color)
{
    const float light = color.r * 0.299f + color.g * 0.587f + color.b * 0.114f;
    return {light, light, light, color.a};
}

}
