#pragma once

#include "engine/base/math.h"
#include "engine/render/pixels.h"

#include <filesystem>
#include <map>
#include <set>
#include <unordered_map>

namespace engine {

// The edges of a sprite that keep their size while its middle stretches.
struct Borders {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const Borders&) const = default;
};

struct SpritePicture {
    std::shared_ptr<const Pixels> pixels;
    Borders borders;    // in interface units
    float density = 1;  // pixels for an interface unit
};

// All sprites: each is the file <name>.svg somewhere below one folder, or a line of an
// "aliases.yaml" there (docs/art.md). A name "<atlas>/<name>" is known in that atlas alone.
class SpriteBook {
public:
    // Faulty files and aliases are left out, and the log names them.
    explicit SpriteBook(const std::filesystem::path& folder);
    static SpriteBook& standard();  // the folder "sprites" of the package

    bool has(std::string_view atlas, std::string_view sprite) const;
    // Returns the size in interface units, or zero for an unknown sprite.
    Vec2 size(std::string_view atlas, std::string_view sprite) const;
    // Returns a picture that is sharp on a screen with that many pixels for an interface unit, or
    // none for an unknown sprite. A picture that is to be shown grey comes in the colours that it
    // had before its alias changed them, so that a button of any colour turns into the same grey.
    SpritePicture picture(std::string_view atlas, std::string_view sprite, float pixelsPerUnit,
                          bool isForGrey = false);

    // Does the same as has(), for a sprite that is to be shown: an unknown name joins missing().
    bool demand(std::string_view atlas, std::string_view sprite);
    const std::set<Text, std::less<>>& missing() const { return missing_; }

    // Returns the SVG text of each sprite whose file lies in that sub-folder, by the sprite's name.
    std::map<Text, Text> drawingsIn(const Text& subFolder) const;

private:
    static constexpr int highestDensity = 4;

    struct Drawing {
        Text svg, path;  // the path below the book's folder
        Vec2 size;
        Borders borders;
        // The drawing before an alias changed its colours; none if no alias did.
        std::shared_ptr<Drawing> uncolored;
        std::array<std::shared_ptr<const Pixels>, highestDensity> pixels;
    };
    struct Aliases;
    // None stands for a name that is meant to show nothing.
    using Entry = std::shared_ptr<Drawing>;

    void addFile(const Text& name, const Text& path, Text svg);
    void addAlias(const Text& name, Aliases& aliases);
    const Entry* find(std::string_view atlas, std::string_view sprite) const;

    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<Text, Entry, Hash, std::equal_to<>> entries_;
    std::set<Text, std::less<>> missing_;
};

}
