#pragma once

#include "engine/widget.h"

namespace engine {

class Label;

// A line that the player writes. Without a value it shows the default text.
class TextInput : public Widget {
public:
    const Text& value() const { return value_; }
    void setValue(const Text& value);
    const Text& text() const { return value_; }
    void setText(const Text& text) { setValue(text); }
    Text defaultText;
    int characterLimit = 0;  // 0: none
    bool selectAllOnFocus = true;
    Ref<Label> label;  // shows the text

    bool selected() const;  // has the keyboard
    void setSelected(bool selected);

    Event<> changed, submitted;

private:
    Text value_;
};

class Toggle : public Component {
public:
    bool value() const { return value_; }
    void setValue(bool value);
    int group = 0;     // only one of a group is on; 0: none
    Ref<Widget> mark;  // shown while on

    Event<> changed;

private:
    bool value_ = false;
};

class Slider : public Component {
public:
    float value() const { return value_; }  // 0 to 1
    void setValue(float value);
    int steps = 0;  // 0: any value
    Ref<Widget> foreground, thumb;

    Event<> changed;

private:
    float value_ = 0;
};

class ScrollBar : public Slider {
public:
    float barSize() const { return barSize_; }  // the part of the content that is seen
    void setBarSize(float size);
    bool Bram_IsChange = false;  // keeps its size, and tells of changes all the same

    Event<> dragFinished;

private:
    float barSize_ = 1;
};

// Sends a click on its node to another one.
class ButtonMessage : public Component {
public:
    Ref<Node> target;
    Text method;

    void onClick();
};

// Lets the text of its label appear character by character.
class Typewriter : public Component {
public:
    int charsPerSecond = 20;
    Event<> finished;

    void toBeginning();
    void finish();

protected:
    void onFrame() override;

private:
    Text whole_;
    float shown_ = 0;
};

}
