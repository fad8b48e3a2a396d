#include "engine/render/picture_head.h"

#include <SDL_image.h>

#include <algorithm>
#include <charconv>
#include <string_view>

namespace engine {

namespace {

using File = std::span<const uint8_t>;

// Reads a number of `size` bytes, the highest first. Bytes beyond the file's end are left out.
uint32_t numberAt(File file, size_t at, size_t size)
{
    uint32_t value = 0;
    for (size_t i = at; i < at + size && i < file.size(); ++i)
        value = value << 8 | file[i];
    return value;
}

PictureHead headOfPng(File file)
{
    constexpr uint32_t png = 0x89504E47, head = 0x49484452, end = 0x49454E44;
    if (numberAt(file, 0, 4) != png || numberAt(file, 12, 4) != head)
        return {};
    return {IMG_LoadPNG_RW, numberAt(file, 16, 4), numberAt(file, 20, 4),
            file.size() > 32 && numberAt(file, file.size() - 8, 4) == end};
}

// A JPEG file may fill the space before a mark with bytes of 0xFF. This skips them.
size_t jpegMarkFrom(File file, size_t at)
{
    while (numberAt(file, at, 2) == 0xFFFF)
        ++at;
    return at;
}

bool isJpegFrame(uint32_t mark)
{
    return mark >= 0xFFC0 && mark <= 0xFFC2;
}

// Returns whether a mark may stand before a JPEG's pixels. Each of these is followed by its length.
// A file with any other mark there is refused, because the decoder might go on reading at another
// place than this program.
bool isJpegTable(uint32_t mark)
{
    constexpr uint32_t huffman = 0xFFC4, quantization = 0xFFDB, restarts = 0xFFDD, remark = 0xFFFE;
    const bool isApplication = mark >= 0xFFE0 && mark <= 0xFFEF;
    return isJpegFrame(mark) || isApplication || mark == huffman || mark == quantization ||
           mark == restarts || mark == remark;
}

PictureHead headOfJpeg(File file)
{
    constexpr uint32_t jpeg = 0xFFD8, end = 0xFFD9;
    if (numberAt(file, 0, 2) != jpeg)
        return {};
    size_t at = jpegMarkFrom(file, 2);
    while (at < file.size() && isJpegTable(numberAt(file, at, 2))) {
        if (isJpegFrame(numberAt(file, at, 2)))
            return {IMG_LoadJPG_RW, numberAt(file, at + 7, 2), numberAt(file, at + 5, 2),
                    numberAt(file, file.size() - 2, 2) == end};
        at = jpegMarkFrom(file, at + 2 + numberAt(file, at + 2, 2));
    }
    return {};
}

// Returns the <svg> tag, from which the decoder takes a drawing's size, or nothing if the file is
// no drawing. Drawing programs put a declaration, remarks and a document type before it.
std::string_view svgTag(std::string_view text)
{
    for (size_t end = 0, start; (start = text.find('<', end)) != text.npos;) {
        end = std::min(text.find('>', start), text.size());
        const std::string_view tag = text.substr(start, end - start);
        if (tag.substr(0, tag.find_first_of(" \t\r\n")) == "<svg")
            return tag;
    }
    return {};
}

// Returns the width or height that the tag names, or 0 if it isn't a number of whole pixels.
uint32_t svgSize(std::string_view tag, std::string_view name)
{
    const size_t at = tag.find(name);
    if (at == tag.npos)
        return 0;
    uint32_t size = 0;
    const char* const tagEnd = tag.data() + tag.size();
    const auto [end, error] = std::from_chars(tag.data() + at + name.size(), tagEnd, size);
    return error == std::errc() && end != tagEnd && *end == '"' ? size : 0;
}

PictureHead headOfSvg(File file)
{
    const std::string_view text(reinterpret_cast<const char*>(file.data()), file.size());
    const std::string_view tag = svgTag(text);
    if (tag.empty())
        return {};
    const std::string_view whole = text.substr(0, text.find_last_not_of(" \n\r\t") + 1);
    // An <svg> within the drawing may name another size.
    const bool hasInner = text.rfind("<svg") > size_t(tag.data() - text.data());
    return {IMG_LoadSVG_RW, svgSize(tag, " width=\""), svgSize(tag, " height=\""),
            !hasInner && whole.ends_with("</svg>")};
}

}

PictureHead PictureHead::of(File file)
{
    for (const auto read : {headOfPng, headOfJpeg, headOfSvg})
        if (const PictureHead head = read(file); head.decoder)
            return head;
    return {};
}

bool PictureHead::isDrawing() const
{
    return decoder == IMG_LoadSVG_RW;
}

}
