#pragma once

#include "engine/widgets/label.h"

namespace engine {

struct PrintedChar {
    char32_t code;
    int index;  // where it begins in the text, in bytes
    int line;
    int x, advance;
    std::optional<Color> color;  // set by markup; the label's own otherwise
    bool underlined;
    int link;  // index of the link's address, -1 outside links
};

// A text broken into lines, in interface units from the upper left corner.
struct TextLayout {
    int fontSize = 0;    // smaller than the label's where the text had to shrink
    int lineHeight = 0;  // with the spacing
    std::vector<PrintedChar> chars;
    std::vector<int> lineWidths;
    std::vector<Text> links;
    int width = 0, height = 0;
    bool cutsWord = false;  // a line ends within a word
};

struct TextStyle {
    Glyphs& glyphs;
    int fontSize, spacingX, spacingY;
    int maxLines;  // 0: any number
    Overflow overflow;
    int width, height;
};

TextLayout layOut(const Text& text, const TextStyle& style);

// The characters of a text, with what its markup says about them.
struct MarkedText {
    std::vector<PrintedChar> chars;
    std::vector<Text> links;
};
MarkedText readMarkup(const Text& text);

}
