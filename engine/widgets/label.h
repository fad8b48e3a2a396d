#pragma once

#include "engine/widgets/ink.h"
#include "engine/widgets/widget.h"

namespace engine {

// What happens to a text that doesn't fit its label.
enum class Overflow {
    Shrink,      // the text becomes smaller
    Clamp,       // the lines below the label's edge are left out
    Free,        // the label takes the text's size
    GrowHeight,  // the label keeps its width and takes the text's height
};
enum class Effect { None, Shadow, Outline, Outline8 };
enum class Alignment { Automatic, Left, Centre, Right };  // automatic: as the pivot says

// A printed character: where it starts in the text, in bytes, and its box in the space of the node.
struct CharBox {
    int index;
    Rect box;
};

struct TextLayout;

// Text on a panel. "[rrggbb]" and "[rrggbbaa]" colour what follows up to "[-]"; "[u]...[/u]"
// underlines it, "[url=x]...[/url]" makes it a link.
class Label : public Widget {
public:
    const Text& text() const { return text_; }
    void setText(Text text);
    Text mAwakeTextKey;  // key of the text with which the label begins
    Ref<Object> extra;   // for the client's own fields

    const Ref<Font>& font() const { return font_; }
    void setFont(const Ref<Font>& font);
    int fontSize() const { return fontSize_; }
    void setFontSize(int size);
    int spacingX() const { return spacingX_; }
    void setSpacingX(int spacing);
    int spacingY() const { return spacingY_; }
    void setSpacingY(int spacing);
    int maxLines() const { return maxLines_; }  // 0: any number
    void setMaxLines(int lines);
    Overflow overflow() const { return overflow_; }
    void setOverflow(Overflow overflow);
    Alignment alignment() const { return alignment_; }
    void setAlignment(Alignment alignment) { alignment_ = alignment; }

    // The label's own colour and those of its markup are changed so that they can be read on this
    // ground. A template finds the ground by the colour that it gives the label.
    Ground ground() const { return ground_; }
    void setGround(Ground ground) { ground_ = ground; }
    Effect effectStyle() const { return effectStyle_; }
    void setEffectStyle(Effect style) { effectStyle_ = style; }
    Color effectColor() const { return effectColor_; }
    void setEffectColor(Color color) { effectColor_ = color; }
    void setEffectDistance(Vec2 distance) { effectDistance_ = distance; }
    bool gradient() const { return gradient_; }
    void setGradient(bool gradient) { gradient_ = gradient; }
    Color gradientTop() const { return gradientTop_; }
    void setGradientTop(Color color) { gradientTop_ = color; }
    Color gradientBottom() const { return gradientBottom_; }
    void setGradientBottom(Color color) { gradientBottom_ = color; }

    // All sizes fit the present text as soon as it is set.
    int width() const override;
    int height() const override;
    void setSize(int width, int height) override;
    Vec2 printedSize() const;
    // The size of another text in this label's style and width.
    Vec2 measure(const Text& text) const;
    List<CharBox> charBoxes() const;
    Text urlAt(Vec2 local) const;  // the address of the link at a point in the node's space, or ""
    static Text strip(const Text& text);  // returns the text without its markup

    void fitToPixels() override;

private:
    std::shared_ptr<const TextLayout> layOut(const Text& text) const;
    const TextLayout& layout() const;
    Vec2 lineStart(int line) const;
    void changed() { *layout_ = nullptr; }
    Ref<Asset> drawnFrom() const override { return text_.empty() ? nullptr : font_; }
    void draw(Painter& painter) const override;

    Text text_;
    Ref<Font> font_ = Font::standard();
    int fontSize_ = 20, spacingX_ = 0, spacingY_ = 0, maxLines_ = 0;
    Overflow overflow_ = Overflow::Free;
    Alignment alignment_ = Alignment::Automatic;
    Ground ground_ = Ground::Any;
    Effect effectStyle_ = Effect::None;
    Color effectColor_{0, 0, 0, 1};
    Vec2 effectDistance_{1, 1};
    bool gradient_ = false;
    Color gradientTop_, gradientBottom_{0.7f, 0.7f, 0.7f, 1};
    mutable Fresh<std::shared_ptr<const TextLayout>> layout_;
};

}
