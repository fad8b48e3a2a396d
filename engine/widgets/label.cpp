/*
 * Lays out a text, keeps the result and prints it character by character. Setters that affect the
 * layout call changed(), which drops the kept layout, and the next call of layout() builds it
 * again. Sizes, character boxes, link lookup and drawing read this one layout, while lineStart()
 * turns its line numbers into positions in the node's space. Colours, effects and alignment aren't
 * part of it, so changing them needs no new layout.
 */
#include "engine/widgets/label.h"

#include "engine/render/glyphs.h"
#include "engine/render/painter.h"
#include "engine/render/text_layout.h"

namespace engine {

void Label::setText(Text text)
{
    text_ = std::move(text);
    changed();
}

void Label::setFont(const Ref<Font>& font)
{
    font_ = font;
    changed();
}

void Label::setFontSize(int size)
{
    fontSize_ = size;
    changed();
}

void Label::setSpacingX(int spacing)
{
    spacingX_ = spacing;
    changed();
}

void Label::setSpacingY(int spacing)
{
    spacingY_ = spacing;
    changed();
}

void Label::setMaxLines(int lines)
{
    maxLines_ = lines;
    changed();
}

void Label::setOverflow(Overflow overflow)
{
    overflow_ = overflow;
    changed();
}

void Label::setSize(int width, int height)
{
    Widget::setSize(width, height);
    changed();
}

int Label::width() const
{
    return overflow_ == Overflow::Free ? layout().width : Widget::width();
}

int Label::height() const
{
    return overflow_ == Overflow::Free || overflow_ == Overflow::GrowHeight ? layout().height
                                                                            : Widget::height();
}

std::shared_ptr<const TextLayout> Label::layOut(const Text& text) const
{
    Glyphs& glyphs = (font_ ? font_ : Font::standard())->glyphs();
    // The sizes must come from Widget. The label's own width() and height() ask layout() when the
    // text decides the size, and that would lead back here without end.
    return std::make_shared<TextLayout>(
        engine::layOut(text, {glyphs, fontSize_, spacingX_, spacingY_, maxLines_, overflow_,
                              Widget::width(), Widget::height()}));
}

const TextLayout& Label::layout() const
{
    // The reference returned is good until the next changed(), so don't hold it across a setter.
    if (!*layout_)
        *layout_ = layOut(text_);
    return **layout_;
}

Vec2 Label::printedSize() const
{
    return {float(layout().width), float(layout().height)};
}

Vec2 Label::measure(const Text& text) const
{
    // Laid out apart from layout_, so the label's own layout stays as it is.
    const std::shared_ptr<const TextLayout> layout = layOut(text);
    return {float(layout->width), float(layout->height)};
}

void Label::fitToPixels()
{
    const Vec2 size = printedSize();
    setSize(int(size.x), int(size.y));
}

// Returns the upper left corner of a line, in the space of the node.
Vec2 Label::lineStart(int line) const
{
    const TextLayout& text = layout();
    const Rect area = localRect();
    const int freeWidth = int(area.width) - text.lineWidths[size_t(line)];
    const int freeHeight = int(area.height) - text.height;
    const Vec2 pivot = pivotOffset(this->pivot());
    // With 80 units left over, a line starts at 0, 40 or 80 for left, centre and right. Automatic
    // takes the pivot's share. A line wider than the area has negative free width and sticks out
    // on the left unless it is left-aligned.
    const int x = alignment_ == Alignment::Left     ? 0
                  : alignment_ == Alignment::Right  ? freeWidth
                  : alignment_ == Alignment::Centre ? freeWidth / 2
                                                    : int(float(freeWidth) * pivot.x);
    const int y = int(float(freeHeight) * (1 - pivot.y)) + line * text.lineHeight;
    return {area.x + float(x), area.y + area.height - float(y)};
}

List<CharBox> Label::charBoxes() const
{
    List<CharBox> boxes;
    const TextLayout& text = layout();
    for (const PrintedChar& character : text.chars) {
        const Vec2 start = lineStart(character.line);
        // One box is added for each printed character, in the order of text.chars; urlAt() relies
        // on this to use one index for both. The box leaves out the spacing after the character.
        boxes.add({character.index,
                   {start.x + float(character.x), start.y - float(text.fontSize),
                    float(character.advance - spacingX_), float(text.fontSize)}});
    }
    return boxes;
}

Text Label::urlAt(Vec2 local) const
{
    const TextLayout& text = layout();
    const List<CharBox> boxes = charBoxes();
    for (int i = 0; i < boxes.size(); ++i)
        if (const int link = text.chars[size_t(i)].link; link >= 0 && boxes[i].box.contains(local))
            return text.links[size_t(link)];
    return {};
}

// Returns how opaque one copy of an outline's text is. The copies lie on one another, and together
// they are as transparent as the text itself.
static float alphaOfCopy(Effect style, float whole)
{
    constexpr float onEachOther = 4;
    const bool isSingle = style == Effect::Shadow || whole >= 1;
    // Four layers of opacity a cover 1 - (1 - a)^4, and this solves for a. A whole of 0.5 gives 1
    // - 0.5^0.25 = 0.16 for each copy.
    return isSingle ? whole : 1 - std::pow(1 - whole, 1 / onEachOther);
}

static void underline(Painter& painter, Vec2 pen, float width, float fontSize, Color color)
{
    // A sixteenth of the font size, but at least 1 unit: 2 for size 32, 1 for size 12.
    const float thickness = std::max(1.f, fontSize / 16);
    painter.box({pen.x, pen.y - fontSize * 0.98f - thickness, width, thickness}, color, color);
}

void Label::draw(Painter& painter) const
{
    const TextLayout& text = layout();
    Glyphs& glyphs = (font_ ? font_ : Font::standard())->glyphs();
    const float scale = painter.placement().scale();
    // Glyphs are fetched in the size they have after the painter's scaling, while pen positions
    // stay in the node's units.
    const int size = int(std::lround(float(text.fontSize) * scale));
    if (size == 0)  // the font would still print specks in this size
        return;
    const bool grey = isGreying(material());

    // Prints the whole text once, moved by `shift`. With `only` set it is a copy for the effect,
    // in that one colour and without gradient.
    const auto print = [&](Vec2 shift, const Color* only) {
        int line = -1;
        Vec2 start;
        for (const PrintedChar& character : text.chars) {
            if (character.line != line)
                start = lineStart(line = character.line);
            const Vec2 pen = start + shift + Vec2{float(character.x), 0};
            Color color = inkOn(ground_, character.color.value_or(this->color()));
            // Only a markup colour is multiplied by alpha() here; the label's own colour is used
            // as color() returns it.
            if (character.color)
                color.a *= alpha();
            // The effect's opacity is multiplied by one that follows from the character's, so the
            // effect fades along with the text.
            if (only)
                color = {only->r, only->g, only->b, only->a * alphaOfCopy(effectStyle_, color.a)};
            if (grey)
                color = greyed(color);
            const bool shaded = gradient_ && !only;
            painter.character(glyphs.glyph(character.code, size), pen,
                              shaded ? color * gradientTop_ : color,
                              shaded ? color * gradientBottom_ : color);
            if (character.underlined)
                underline(painter, pen, float(character.advance), float(text.fontSize), color);
        }
    };

    const Vec2 far = effectDistance_;
    // y grows upwards in this space, so a positive distance puts the shadow below the text.
    if (effectStyle_ == Effect::Shadow)
        print({far.x, -far.y}, &effectColor_);
    if (effectStyle_ == Effect::Outline || effectStyle_ == Effect::Outline8)
        for (const Vec2 side : {Vec2{-1, -1}, Vec2{-1, 1}, Vec2{1, -1}, Vec2{1, 1}})
            print({side.x * far.x, side.y * far.y}, &effectColor_);
    if (effectStyle_ == Effect::Outline8)
        for (const Vec2 side : {Vec2{-1, 0}, Vec2{1, 0}, Vec2{0, -1}, Vec2{0, 1}})
            print({side.x * far.x, side.y * far.y}, &effectColor_);
    // The text itself comes last, after the copies that belong behind it.
    print({}, nullptr);
}

}
