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
    // Faulty files and aliases are told in the log and left out.
    explicit SpriteBook(const std::filesystem::path& folder);
    static SpriteBook& standard();  // the folder "sprites" of the package

    bool has(std::string_view atlas, std::string_view sprite) const;
    Vec2 size(std::string_view atlas, std::string_view sprite) const;  // zero for an unknown one
    // Sharp on a screen with that many pixels for an interface unit; none for an unknown one. What
    // is to be shown grey comes as it was before its alias coloured it, so that all colours turn
    // into the same grey.
    SpritePicture picture(std::string_view atlas, std::string_view sprite, float pixelsPerUnit,
                          bool isForGrey = false);

    // Like has(), for one that is to be shown: a name that the book doesn't know joins missing().
    bool demand(std::string_view atlas, std::string_view sprite);
    const std::set<Text, std::less<>>& missing() const { return missing_; }

    // The SVG text of each sprite whose file lies in that sub-folder.
    std::map<Text, Text> drawingsIn(const Text& subFolder) const;

private:
    static constexpr int highestDensity = 4;

    struct Drawing {
        Text svg, path;  // the path below the book's folder
        Vec2 size;
        Borders borders;
        std::shared_ptr<Drawing> uncolored;  // none if it never was another colour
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
    std::unordered_map<Text, Entry, Hash, std::equal_to<>> entries_;  // asked in each frame
    std::set<Text, std::less<>> missing_;
};

}
