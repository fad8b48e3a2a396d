/*
 * Reads a folder of SVG drawings and YAML alias files into one map from sprite names to drawings,
 * and turns a drawing into pixels when a density is first asked for. The SVG files are entered
 * before any alias, since aliases refer to them and give way to them. A plain alias shares its
 * original's drawing and so its pixels, while a recoloured one gets a copy that remembers the
 * drawing without the new colours. A null entry is a name that is known to have no picture, unlike
 * a name that is not in the map.
 */
#include "engine/render/sprite_book.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/outline.h"
#include "engine/platform/device.h"

#include <cstdlib>
#include <list>

namespace engine {

namespace {

// Returns the numbers that an attribute of the outermost element lists.
std::vector<float> svgNumbers(const Text& svg, const Text& attribute)
{
    // The space before the name keeps "width" from being found within "stroke-width".
    const Text start = " " + attribute + "=\"";
    const size_t at = svg.find(start);
    // An attribute found after the end of the outermost tag belongs to an inner element and does
    // not count.
    if (at > svg.find('>', svg.find("<svg")) || at == Text::npos)
        return {};
    std::vector<float> numbers;
    const char* rest = svg.c_str() + at + start.size();
    for (char* end = nullptr;; rest = end) {
        const float number = std::strtof(rest, &end);
        // No progress means that no number follows, as at the closing quote. So "12 8" gives two
        // numbers and "64px" gives 64, and a comma would end the list.
        if (end == rest)
            return numbers;
        numbers.push_back(number);
    }
}

Borders svgBorders(const Text& svg)
{
    const std::vector<float> given = svgNumbers(svg, "data-border");
    // The numbers are repeated around the four sides: "12" gives 12 for each, "12 8" gives 12, 8,
    // 12, 8.
    const auto side = [&](size_t index) { return given.empty() ? 0 : given[index % given.size()]; };
    return {side(0), side(1), side(2), side(3)};
}

// Replaces all colours in one pass, so that a new colour may be the old one of another pair.
Text recolored(const Text& svg, const Outline& colors)
{
    Text result = svg;
    for (const auto& [old, changed] : colors.entries()) {
        const Text from = "#" + old.as<Text>(), to = "#" + changed.as<Text>();
        // Places are searched in the old text and replaced in the new one, so both must keep the
        // same length or the later places would be off.
        if (from.size() != to.size())
            throw Fault(to + " can't stand for " + from);
        for (size_t at = svg.find(from); at != Text::npos; at = svg.find(from, at + 1))
            result.replace(at, from.size(), to);
    }
    return result;
}

}

// The lines of all alias files, which may refer to one another.
struct SpriteBook::Aliases {
    struct Line {
        Text path;
        Outline value;
    };
    // A list does not move its files when more are added, and they live as long as the lines taken
    // from them.
    std::list<OutlineFile> files;
    std::map<Text, Line> waiting;
    std::map<Text, Outline> palettes;

    void read(const Text& path, const Bytes& content)
    try {
        for (const auto& [key, value] : files.emplace_back(content).top().entries()) {
            const Text name = key.as<Text>();
            // A leading dot marks a palette. Of two lines with the same name the first stays, and
            // files come in the order of their paths.
            if (name.starts_with('.'))
                palettes.emplace(name.substr(1), value);
            else
                waiting.emplace(name, Line{path, value});
        }
    } catch (const std::exception& problem) {
        Log::error("sprites/" + path + ": " + problem.what());
    }

    Outline palette(const Outline& given) const
    {
        if (given.isKeys())
            return given;
        const auto named = palettes.find(given.as<Text>());
        if (named == palettes.end())
            throw Fault("there is no palette " + given.as<Text>());
        return named->second;
    }
};

SpriteBook::SpriteBook(const std::filesystem::path& folder)
{
    // Each frame looks up every sprite that it shows, so the search has to be quick.
    entries_.max_load_factor(0.25f);
    std::map<Text, Bytes> aliasFiles;
    // With the error code a missing folder gives an empty walk instead of an exception.
    std::error_code noFolder;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder, noFolder)) {
        std::optional<Bytes> content =
            file.is_regular_file() ? readFile(file.path()) : std::nullopt;
        const Text path = file.path().lexically_relative(folder);
        if (content && path.ends_with(".svg"))
            addFile(file.path().stem(), path, Text(asText(*content)));
        else if (content && path.ends_with(".yaml"))
            aliasFiles[path] = std::move(*content);
    }
    Aliases aliases;
    for (const auto& [path, content] : aliasFiles)
        aliases.read(path, content);
    // Each call takes its line out of the map, so the loop ends. The name is copied because its
    // key leaves the map with the line.
    while (!aliases.waiting.empty())
        addAlias(Text(aliases.waiting.begin()->first), aliases);
}

SpriteBook& SpriteBook::standard()
{
    static SpriteBook book(Device::packagePath() + "/sprites");
    if (book.entries_.empty())  // the book was first asked for while another package was in use
        book = SpriteBook(Device::packagePath() + "/sprites");
    return book;
}

bool SpriteBook::has(std::string_view atlas, std::string_view sprite) const
{
    const Entry* entry = find(atlas, sprite);
    return entry && *entry;
}

Vec2 SpriteBook::size(std::string_view atlas, std::string_view sprite) const
{
    return has(atlas, sprite) ? (*find(atlas, sprite))->size : Vec2();
}

SpritePicture SpriteBook::picture(std::string_view atlas, std::string_view sprite,
                                  float pixelsPerUnit, bool isForGrey)
{
    if (!has(atlas, sprite))
        return {};
    const Entry& entry = *find(atlas, sprite);
    // For grey the drawing from before the recolouring is used, if there is one.
    Drawing& drawing = isForGrey && entry->uncolored ? *entry->uncolored : *entry;
    int density = 1;
    // Takes the smallest whole density that is enough, so 2.5 becomes 3, with an allowance that
    // keeps 2.005 at 2.
    while (density < highestDensity && float(density) < pixelsPerUnit - 0.01f)
        ++density;
    auto& pixels = drawing.pixels[size_t(density - 1)];
    if (!pixels)
        pixels = drawSvg(drawing.svg, int(drawing.size.x) * density, int(drawing.size.y) * density);
    return {pixels, drawing.borders, float(density)};
}

bool SpriteBook::demand(std::string_view atlas, std::string_view sprite)
{
    const Entry* entry = find(atlas, sprite);
    // A name with a null entry is not noted as missing, since it is meant to have no picture.
    if (!entry && !sprite.empty() && !missing_.contains(sprite))
        missing_.emplace(sprite);
    return entry && *entry;
}

std::map<Text, Text> SpriteBook::drawingsIn(const Text& subFolder) const
{
    std::map<Text, Text> drawings;
    for (const auto& [name, drawing] : entries_)
        if (drawing && drawing->path.starts_with(subFolder + "/"))
            drawings[name] = drawing->svg;
    return drawings;
}

void SpriteBook::addFile(const Text& name, const Text& path, Text svg)
{
    constexpr float largest = 2048;
    const auto isSide = [](const std::vector<float>& numbers) {
        return numbers.size() == 1 && numbers[0] >= 1 && numbers[0] <= largest;
    };
    const std::vector<float> width = svgNumbers(svg, "width"), height = svgNumbers(svg, "height");
    if (!isSide(width) || !isSide(height))
        return Log::error("sprites/" + path + ": its width or height is missing or out of range");
    // Has to be read before the text is moved into the drawing.
    const Borders borders = svgBorders(svg);
    Drawing drawing{std::move(svg), path, {width[0], height[0]}, borders, {}, {}};
    // Names leave out the folder, so equal file names in two folders clash, and the one met first
    // stays.
    if (!entries_.emplace(name, std::make_shared<Drawing>(std::move(drawing))).second)
        Log::error("sprites/" + path + ": there is another sprite of this name");
}

// A file goes before an alias of the same name. So a better picture replaces an alias as soon as it
// is drawn.
void SpriteBook::addAlias(const Text& name, Aliases& aliases)
{
    // The line is removed first, so that aliases that refer to one another in a circle come to an
    // end.
    const auto line = aliases.waiting.extract(name);
    if (!line || entries_.contains(name))
        return;
    const auto& [path, value] = line.mapped();
    try {
        if (value.isEmpty()) {
            entries_[name] = nullptr;
            return;
        }
        const Text original = (value.isList() ? value[0] : value).as<Text>();
        // The original may be an alias that still waits, so it is settled first. If a names b and
        // b names a, the inner call for a finds no line and returns; b is then reported as having
        // no original, and a after it.
        addAlias(original, aliases);
        if (!has({}, original))
            throw Fault("there is no sprite " + original);
        Entry drawing = entries_.at(original);
        if (value.isList()) {
            const Entry before = drawing;
            // The copy also takes the pixels, which are still empty, because nothing is drawn
            // before the book is complete.
            drawing = std::make_shared<Drawing>(*before);
            drawing->svg = recolored(before->svg, aliases.palette(value[1]));
            // An alias of a recoloured alias keeps the first drawing, from before any change of
            // colours.
            if (!drawing->uncolored)
                drawing->uncolored = before;
        }
        entries_[name] = drawing;
    } catch (const std::exception& problem) {
        Log::error("sprites/" + path + ": " + name + ": " + problem.what());
    }
}

const SpriteBook::Entry* SpriteBook::find(std::string_view atlas, std::string_view sprite) const
{
    // An entry "atlas/sprite" goes before the bare name. Only an alias can have such a key, as a
    // file's name holds no slash.
    auto found = atlas.empty() ? entries_.end() : entries_.find(Text(atlas) + "/" + Text(sprite));
    if (found == entries_.end())
        found = entries_.find(sprite);
    return found == entries_.end() ? nullptr : &found->second;
}

}
