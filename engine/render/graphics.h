#pragma once

#include "engine/assets/asset.h"
#include "engine/base/math.h"

#include <memory>

namespace engine {

struct Pixels;
class Glyphs;

// A picture. Each call that loads one makes a new texture, also from the same file.
class Texture : public Asset {
public:
    Texture();
    ~Texture() override;

    // Returns none, and writes to the log, if the bytes are no picture. The format is only stored,
    // for format().
    static Ref<Texture> fromImage(const Bytes& bytes, int format = 0, const Text& name = {});
    static Ref<Texture> fromFile(const Text& path);
    static Ref<Texture> fromPixels(std::shared_ptr<const Pixels> pixels);

    int width() const;
    int height() const;
    int format() const { return format_; }
    bool clamp() const { return clamp_; }
    void setClamp(bool clamp) { clamp_ = clamp; }

    const std::shared_ptr<const Pixels>& pixels() const { return pixels_; }

private:
    std::shared_ptr<const Pixels> pixels_;
    int format_ = 0;
    bool clamp_ = false;
};

// A picture that a camera draws into.
class RenderTexture : public Texture {
public:
    int pixelWidth = 0, pixelHeight = 0, depthBits = 0;
};

// Named pictures for sprites. Every atlas takes them from the one SpriteBook.
class Atlas : public Asset {
public:
    static Ref<Atlas> standard();

    bool has(std::string_view sprite) const;
    Vec2 size(std::string_view sprite) const;  // in interface units; zero for an unknown sprite
};

// Every font name of the game leads to the one font file with Latin and Chinese.
class Font : public Asset {
public:
    explicit Font(const Text& path = {});
    ~Font() override;
    static Ref<Font> standard();

    Glyphs& glyphs() const { return *glyphs_; }

private:
    std::shared_ptr<Glyphs> glyphs_;
};

class Shader : public Asset {
public:
    explicit Shader(Text name = {}) { setName(std::move(name)); }
    static Ref<Shader> named(const Text& name);  // the same object for the same name

    int renderQueue() const { return renderQueue_; }
    void setRenderQueue(int queue) { renderQueue_ = queue; }

private:
    int renderQueue_ = 2000;
};

// How a surface looks (docs/pictures.md). On a widget only the material's name counts: if it or the
// shader's name contains "Grey", the widget is drawn without colour.
class Material : public Asset {
public:
    Material() = default;
    explicit Material(const Ref<Shader>& shader) : shader_(shader) {}
    Ref<Material> copy() const;

    const Ref<Shader>& shader() const { return shader_; }
    void setShader(const Ref<Shader>& shader) { shader_ = shader; }

    int renderQueue() const;                                  // that of the shader until one is set
    void setRenderQueue(int queue) { renderQueue_ = queue; }  // -1 for that of the shader

    // The names are those that shaders use ("_MainTex", "_Color"). What was never set reads as
    // none, 0 or white.
    bool has(const Text& name) const;
    Ref<Texture> texture(const Text& name) const { return textures_.get(name); }
    void setTexture(const Text& name, const Ref<Texture>& texture) { textures_.set(name, texture); }
    Ref<Texture> mainTexture() const { return texture("_MainTex"); }
    void setMainTexture(const Ref<Texture>& texture) { setTexture("_MainTex", texture); }
    float number(const Text& name) const { return numbers_.get(name); }
    void setNumber(const Text& name, float number) { numbers_.set(name, number); }
    Color color(const Text& name = "_Color") const { return colors_.get(name); }
    void setColor(const Text& name, Color color) { colors_.set(name, color); }
    Vec4 vector(const Text& name) const { return vectors_.get(name); }
    void setVector(const Text& name, Vec4 vector) { vectors_.set(name, vector); }

    Vec2 textureOffset(const Text& name) const { return offsets_.get(name); }
    void setTextureOffset(const Text& name, Vec2 offset) { offsets_.set(name, offset); }
    Vec2 textureScale(const Text& name) const { return scales_.get(name, {1, 1}); }
    void setTextureScale(const Text& name, Vec2 scale) { scales_.set(name, scale); }

    bool keyword(const Text& name) const { return keywords_.get(name); }
    void setKeyword(const Text& name, bool on) { keywords_.set(name, on); }
    bool pass(const Text& name) const { return passes_.get(name, true); }
    void setPass(const Text& name, bool on) { passes_.set(name, on); }

private:
    Ref<Shader> shader_;
    int renderQueue_ = -1;
    Map<Text, Ref<Texture>> textures_;
    Map<Text, float> numbers_;
    Map<Text, Color> colors_;
    Map<Text, Vec4> vectors_;
    Map<Text, Vec2> offsets_, scales_;
    Map<Text, bool> keywords_, passes_;
};
bool isGreying(const Ref<Material>& material);
Color greyed(Color color);

}
