/*
 * Splits text that holds marks in square brackets into characters, each with the colour, underline
 * and link that hold at its place. Marks switch the reader's state and leave no character behind,
 * and each character takes a copy of that state. Label::strip runs the same reading and keeps only
 * the characters, so both agree on what counts as a mark.
 */
#include "engine/base/utf8.h"
#include "engine/render/text_layout.h"

namespace engine {

namespace {

class Reader {
public:
    MarkedText read(std::string_view text)
    {
        for (size_t at = 0; at < text.size();) {
            const size_t end = text[at] == '[' ? text.find(']', at) : text.npos;
            // Brackets that hold no known mark print as they stand, and reading goes on one
            // character later. So "[[u]" prints one bracket and then starts an underline.
            if (end != text.npos && isMark(text.substr(at + 1, end - at - 1))) {
                at = end + 1;
                continue;
            }
            const int start = int(at);
            const char32_t code = nextCharacter(text, at);
            result_.chars.push_back({code, start, 0, 0, 0,
                                     colors_.empty() ? std::nullopt : std::optional(colors_.back()),
                                     underlined_, link_});
        }
        return std::move(result_);
    }

private:
    // Returns whether this is a mark, and applies it. [c] asks the label not to tint coloured text.
    // Labels never do that here, so it changes nothing.
    bool isMark(std::string_view mark)
    {
        if (const std::optional<Color> color = Color::read(mark))
            colors_.push_back(*color);
        else if (mark == "-") {
            // A closing mark too many does nothing; popping an empty vector would be undefined.
            if (!colors_.empty())
                colors_.pop_back();
        } else if (mark == "u" || mark == "/u")
            underlined_ = mark == "u";
        else if (mark == "c" || mark == "/c")
            return true;
        else if (mark == "/url")
            link_ = -1;
        else if (mark.starts_with("url=")) {
            link_ = int(result_.links.size());
            result_.links.emplace_back(mark.substr(4));
        } else
            return false;
        return true;
    }

    MarkedText result_;
    std::vector<Color> colors_;
    bool underlined_ = false;
    int link_ = -1;
};

}

MarkedText readMarkup(const Text& text)
{
    return Reader().read(text);
}

Text Label::strip(const Text& text)
{
    Text plain;
    for (const PrintedChar& character : readMarkup(text).chars)
        appendCharacter(plain, character.code);
    return plain;
}

}
