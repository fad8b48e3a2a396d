/*
 * Breaks a marked text into lines and gives each character its place. layOut() reads the markup
 * once and hands the characters to a new Breaker for each font size that it tries. A Breaker
 * serves for a single run(): it measures character after character, has endLine() place those of a
 * finished line, and in finish() drops the lines that have no room.
 */
#include "engine/render/text_layout.h"

#include "engine/render/glyphs.h"

namespace engine {

namespace {

constexpr int smallestSize = 8;

// A line may break before and after any Chinese character, but only between words of other writing.
bool breaksAround(char32_t code)
{
    return code >= 0x2E80;
}

// No line begins with a mark that closes a sentence or a bracket.
bool keepsToPrevious(char32_t code)
{
    return std::u32string_view(U"，。！？；：、）》〉」』】〕”’…—·,.!?;:)]}%").find(code) !=
           std::u32string_view::npos;
}

class Breaker {
public:
    Breaker(const MarkedText& text, const TextStyle& style, int fontSize)
        : text_(text), style_(style)
    {
        result_.fontSize = fontSize;
        result_.lineHeight = fontSize + style.spacingY;
    }

    TextLayout run()
    {
        const bool wraps = style_.overflow != Overflow::Free;
        size_t lineStart = 0, breakAt = 0;  // where a line that grows too long is cut
        for (size_t i = 0; i < text_.chars.size(); ++i) {
            PrintedChar character = text_.chars[i];
            if (character.code == '\n') {
                endLine(result_.chars.size());
                lineStart = breakAt = result_.chars.size();
                continue;
            }
            character.advance =
                style_.glyphs.advance(character.code, result_.fontSize) + style_.spacingX;
            const size_t at = result_.chars.size();
            // A closing mark leaves breakAt alone, so it takes the character before it along. With
            // a width of 40, advances of 20 and no spacing, the mark in 好吗？ reaches 60 while
            // breakAt is still 1, which gives the lines 好 and 吗？.
            if (at > lineStart && !keepsToPrevious(character.code) &&
                (breaksAround(character.code) || breaksAround(result_.chars.back().code) ||
                 result_.chars.back().code == ' '))
                breakAt = at;
            result_.chars.push_back(character);
            x_ += character.advance;
            // The spacing after the last character doesn't count, and a space may stick out. A
            // line keeps at least one character, however narrow the width is.
            if (wraps && x_ - style_.spacingX > style_.width && character.code != ' ' &&
                at > lineStart) {
                // Without a place to break since lineStart, the cut falls before the present
                // character, within a word.
                const size_t cut = breakAt > lineStart ? breakAt : at;
                result_.cutsWord |= cut != breakAt;
                endLine(cut);
                lineStart = breakAt = cut;
            }
        }
        endLine(result_.chars.size());
        return finish();
    }

private:
    // Places the characters up to `end` on the current line. The rest begins the next line.
    void endLine(size_t end)
    {
        int x = 0, width = 0;
        for (; placed_ < end; ++placed_) {
            PrintedChar& character = result_.chars[placed_];
            character.x = x;
            character.line = int(result_.lineWidths.size());
            x += character.advance;
            if (character.code != ' ' || style_.overflow == Overflow::Free)
                width = x - style_.spacingX;
        }
        result_.lineWidths.push_back(std::max(width, 0));
        x_ = 0;
        // The characters behind the cut are measured already, so the next line starts with their
        // advances.
        for (size_t i = end; i < result_.chars.size(); ++i)
            x_ += result_.chars[i].advance;
    }

    TextLayout finish()
    {
        size_t lines = result_.lineWidths.size();
        if (style_.maxLines > 0)
            lines = std::min(lines, size_t(style_.maxLines));
        // One line stays even if the height is too small for it. A height of 50 with lines of 20
        // leaves 2.
        if (style_.overflow == Overflow::Clamp)
            lines = std::clamp<size_t>(size_t(style_.height / std::max(result_.lineHeight, 1)), 1,
                                       lines);
        result_.lineWidths.resize(lines);
        std::erase_if(result_.chars,
                      [&](const PrintedChar& character) { return character.line >= int(lines); });
        if (!result_.chars.empty()) {
            result_.width = std::ranges::max(result_.lineWidths);
            result_.height = int(lines) * result_.lineHeight;
        }
        return std::move(result_);
    }

    const MarkedText& text_;
    const TextStyle& style_;
    TextLayout result_;
    size_t placed_ = 0;
    int x_ = 0;
};

}

TextLayout layOut(const Text& text, const TextStyle& style)
{
    MarkedText marked = readMarkup(text);
    TextLayout layout = Breaker(marked, style, style.fontSize).run();
    // Stops at the first size that cuts no word and fits the height. If none does, the last size
    // tried stands.
    if (style.overflow == Overflow::Shrink)
        for (int size = style.fontSize - 1;
             size >= smallestSize && (layout.cutsWord || layout.height > style.height); --size)
            layout = Breaker(marked, style, size).run();
    layout.links = std::move(marked.links);
    return layout;
}

}
