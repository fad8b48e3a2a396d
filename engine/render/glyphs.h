#pragma once

#include "engine/render/pixels.h"

#include <map>
#include <unordered_map>

struct _TTF_Font;

namespace engine {

// Where a character's picture stands on its page, and how far to the right of and below the pen it
// is drawn. The pen moves along the line's top.
struct Glyph {
    std::shared_ptr<const Pixels> page;  // none for blanks
    int x = 0, y = 0, width = 0, height = 0;
    int left = 0, top = 0;
};

// The characters of a font file, drawn once for each size and kept on pages.
class Glyphs {
public:
    explicit Glyphs(Text path) : path_(std::move(path)) {}
    ~Glyphs();

    int advance(char32_t character, int size);
    const Glyph& glyph(char32_t character, int size);

private:
    struct Sized {
        std::unique_ptr<_TTF_Font, void (*)(_TTF_Font*)> font;
        int ascent = 0;
        std::unordered_map<char32_t, int> advances;
        std::unordered_map<char32_t, Glyph> glyphs;
    };
    Sized& sized(int size);
    Glyph drawGlyph(Sized& sized, char32_t character);
    Glyph place(int width, int height);
    void forgetUnseen();

    Text path_;
    Bytes file_;  // kept in memory, because the fonts of all sizes go on reading from it
    bool damaged_ = false;
    std::map<int, Sized> sizes_;
    std::shared_ptr<Pixels> page_;
    int x_ = 0, y_ = 0, rowHeight_ = 0;
    int pages_ = 0;
    double begun_ = 0;  // when the first of these pages was begun
};

}
