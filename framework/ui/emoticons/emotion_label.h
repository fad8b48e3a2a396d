#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

struct EmotionData;

// Shows emoticons in the text of a label. A code such as "#12$" becomes blanks, with the picture
// "12" of the emoticon atlas on them. A code without a picture stays as it was typed.
//
//   line_lbl->setText("你好#12$");
//   EmotionLabel::ShowEmotionLabel(line_lbl);
class EmotionLabel : public Component {
public:
    // With `right`, the pictures are placed as if the label hung to the left of its node. Each
    // picture gets `space_offeset` blanks more than it covers.
    static void ShowEmotionLabel(const Ref<Label>& label, bool right = false,
                                 int32_t space_offeset = 0, float scale = 1);

    // Return the text with blanks in the place of its codes, to measure it, and the blanks that
    // leave room for a picture of `width`.
    static Text GetTextOutEmotion(const Ref<Label>& label, const Text& text, int32_t width,
                                  float scale);
    static Text GetSpaceTextOutPic(const Ref<Label>& label, int32_t width);

    // Returns the place in the typed text, with its codes, for a place in the shown one. The text
    // input needs it for its caret.
    int32_t typedIndex(int32_t shown) const;

    List<Ref<Node>> mBiaoqingList;  // the pictures on show
    List<Ref<EmotionData>> m_spriteList;

private:
    void show(int32_t moreBlanks, float scale);
    Ref<Sprite> addPicture(const Ref<Atlas>& atlas, const Text& name, float scale);
    void placePictures(bool right);

    Ref<Label> MyLabel;
    struct Blanks {
        int32_t begin, end, code;  // code: the length of the code that the blanks replace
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

// The functions of EmotionLabel for scripts, which call them on a label.
class LabelExpand {
public:
    static void ShowEmotionLabel(const Ref<Label>& self, const Ref<Label>& label, bool right,
                                 int32_t space_offeset, float scale);
    static Text GetTextOutEmotion(const Ref<Label>& self, const Text& text, int32_t width,
                                  float scale);
    static Text GetSpaceTextOutPic(const Ref<Label>& self, int32_t width);
};
