#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

struct EmotionData;

// Emoticons in the text of a label. A code such as "#12$" becomes blanks, with the picture "12" of
// the emoticon atlas on them; one without a picture stays as it was typed.
//
//   line_lbl->setText("你好#12$");
//   EmotionLabel::ShowEmotionLabel(line_lbl);
class EmotionLabel : public Component {
public:
    // The pictures stand on their blanks; with `right`, as if the label hung to the left of its
    // node. Each gets `space_offeset` blanks more than it covers.
    static void ShowEmotionLabel(const Ref<Label>& label, bool right = false,
                                 int32_t space_offeset = 0, float scale = 1);

    // To measure with, and to leave room for other pictures: blanks as wide as `width`.
    static Text GetTextOutEmotion(const Ref<Label>& label, const Text& text, int32_t width,
                                  float scale);
    static Text GetSpaceTextOutPic(const Ref<Label>& label, int32_t width);

    // Where a character of the label's text stood in the typed one, with its codes. A text input
    // asks for it.
    int32_t typedIndex(int32_t shown) const;

    List<Ref<Node>> mBiaoqingList;  // the pictures on show
    List<Ref<EmotionData>> m_spriteList;

private:
    void show(int32_t moreBlanks, float scale);
    Ref<Sprite> addPicture(const Ref<Atlas>& atlas, const Text& name, float scale);
    void placePictures(bool right);

    Ref<Label> MyLabel;
    struct Blanks {
        int32_t begin, end, code;  // the length of the code that they replace
    };
    std::vector<Blanks> blanks_;
};

// Shows the emoticons of the line that is written in the text input of its node.
class InputFaces : public Component {
protected:
    void onLateFrame() override;

private:
    Text shown_;
};

// The same for scripts, which call them on the label.
class LabelExpand {
public:
    static void ShowEmotionLabel(const Ref<Label>& self, const Ref<Label>& label, bool right,
                                 int32_t space_offeset, float scale);
    static Text GetTextOutEmotion(const Ref<Label>& self, const Text& text, int32_t width,
                                  float scale);
    static Text GetSpaceTextOutPic(const Ref<Label>& self, int32_t width);
};
