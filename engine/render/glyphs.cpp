#include "engine/render/glyphs.h"

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

#include <SDL_ttf.h>

#include <cmath>

namespace engine {

static constexpr int pageSize = 512;
static constexpr int largestSize = 400;
// How far below the line's top the baseline lies, as a part of the line's height. The font's own
// ascent would place Chinese text too low in the line.
static constexpr double baseline = 0.86;

Glyphs::~Glyphs() = default;

Glyphs::Sized& Glyphs::sized(int size)
{
    size = std::clamp(size, 1, largestSize);
    if (const auto known = sizes_.find(size); known != sizes_.end())
        return known->second;
    static const bool started = TTF_Init() == 0;
    if (file_.empty() && !damaged_)
        file_ = readFile(path_).value_or(Bytes());
    SDL_RWops* const stream = SDL_RWFromConstMem(file_.data(), int(file_.size()));
    TTF_Font* const font = started && stream ? TTF_OpenFontRW(stream, true, size) : nullptr;
    if (font)
        TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    else if (!damaged_) {
        damaged_ = true;
        Log::error(path_ + ": can't read the font: " + TTF_GetError());
    }
    return sizes_
        .emplace(size, Sized{{font, TTF_CloseFont}, int(std::lround(size * baseline)), {}, {}})
        .first->second;
}

int Glyphs::advance(char32_t character, int size)
{
    Sized& font = sized(size);
    const auto [known, isNew] = font.advances.try_emplace(character, size / 2);
    if (isNew && font.font)
        TTF_GlyphMetrics32(font.font.get(), character, nullptr, nullptr, nullptr, nullptr,
                           &known->second);
    return known->second;
}

// Text that grows leaves a picture of each character in each size behind, so the few that are still
// shown are spread over ever more pages. Therefore all pages are given up once in a while, and what
// is still shown is drawn anew.
void Glyphs::forgetUnseen()
{
    constexpr int mostPages = 4;
    // Seconds until the pages may be given up again, even if the text in sight needs more of them.
    constexpr double pause = 5;
    if (pages_ <= mostPages || Clock::frameStartTime() < begun_ + pause)
        return;
    for (auto& [size, font] : sizes_)
        font.glyphs.clear();
    page_ = nullptr;
    pages_ = 0;
}

const Glyph& Glyphs::glyph(char32_t character, int size)
{
    forgetUnseen();
    Sized& font = sized(size);
    const auto [known, isNew] = font.glyphs.try_emplace(character);
    if (isNew && font.font)
        known->second = drawGlyph(font, character);
    return known->second;
}

Glyph Glyphs::drawGlyph(Sized& sized, char32_t character)
{
    TTF_Font* font = sized.font.get();
    int left = 0, right = 0, bottom = 0, top = 0;
    if (TTF_GlyphMetrics32(font, character, &left, &right, &bottom, &top, nullptr) != 0 ||
        right <= left || top <= bottom)
        return {};
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> drawn(
        TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!drawn)
        return {};

    // The surface is as high as the whole line. Only the character's own box is kept.
    const int fromX = std::max(left, 0);
    const int fromY = std::max(TTF_FontAscent(font) - top, 0);
    Glyph glyph =
        place(std::min(right - left, drawn->w - fromX), std::min(top - bottom, drawn->h - fromY));
    glyph.left = left;
    glyph.top = sized.ascent - top;
    for (int y = 0; y < glyph.height; ++y) {
        const auto* from = reinterpret_cast<const uint32_t*>(static_cast<uint8_t*>(drawn->pixels) +
                                                             (fromY + y) * drawn->pitch);
        std::copy_n(from + fromX, glyph.width, page_->row(glyph.y + y) + glyph.x);
    }
    ++page_->version;
    return glyph;
}

// Finds room for a character's picture. The pictures stand on a page in rows, a pixel apart, so
// that none shows the edge of its neighbour.
Glyph Glyphs::place(int width, int height)
{
    if (x_ + width + 1 > pageSize) {
        x_ = 0;
        y_ += rowHeight_ + 1;
        rowHeight_ = 0;
    }
    if (!page_ || y_ + height + 1 > pageSize) {
        page_ = std::make_shared<Pixels>(pageSize, pageSize);
        std::ranges::fill(page_->colors(), 0x00FFFFFF);
        x_ = y_ = rowHeight_ = 0;
        if (pages_++ == 0)
            begun_ = Clock::frameStartTime();
    }
    const Glyph glyph{page_, x_, y_, width, height};
    x_ += width + 1;
    rowHeight_ = std::max(rowHeight_, height);
    return glyph;
}

}
