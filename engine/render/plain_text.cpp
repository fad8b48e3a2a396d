/*
 * Measures and paints one line of text in the standard font, adding up the same advances in both,
 * so that the measured width matches what is painted.
 */
#include "engine/render/plain_text.h"

#include "engine/base/utf8.h"
#include "engine/render/glyphs.h"

namespace engine {

int plainTextWidth(const Text& text, int size)
{
    int width = 0;
    // nextCharacter moves `at` past the character it returns, so the loop needs no step.
    for (size_t at = 0; at < text.size();)
        width += Font::standard()->glyphs().advance(nextCharacter(text, at), size);
    return width;
}

void paintPlainText(Painter& painter, const Text& text, Vec2 place, int size, Color color)
{
    Glyphs& glyphs = Font::standard()->glyphs();
    painter.place({place});
    float x = 0;
    for (size_t at = 0; at < text.size();) {
        const char32_t character = nextCharacter(text, at);
        painter.character(glyphs.glyph(character, size), {x, 0}, color, color);
        x += float(glyphs.advance(character, size));
    }
}

}
