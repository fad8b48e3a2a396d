#pragma once

#include "engine/widgets/widget.h"

namespace engine {

class Label;

// A line that the player writes. Without a value it shows the default text.
class TextInput : public Widget {
public:
    const Text& value() const { return value_; }
    void setValue(const Text& value);
    const Text& text() const { return value_; }
    void setText(const Text& text) { setValue(text); }
    const Text& defaultText() const { return defaultText_; }
    void setDefaultText(const Text& text);
    int characterLimit = 0;  // in 16-bit units; 0: none
    bool selectAllOnFocus = true;
    Ref<Label> label;  // shows the text; if none is given, the first label below does

    bool selected() const;  // whether it has the keyboard
    void setSelected(bool selected);
    // Gives the keyboard to this input, or to none.
    static void select(const Ref<TextInput>& input);

    Event<> changed, submitted;

protected:
    void onStart() override;
    void onFrame() override;
    void onDisable() override { setSelected(false); }

private:
    void write(char32_t character);
    void replace(size_t from, size_t to, const Text& text);
    void moveCaret();
    size_t before(size_t at) const;
    size_t behind(size_t at) const;
    void show();
    Text visiblePart() const;

    Text value_, defaultText_;
    size_t caret_ = 0;
    bool allMarked_ = false;  // the next character replaces everything
    bool caretShown_ = false;
};

// A switch that the player turns with a click.
class Toggle : public Component {
public:
    bool value() const { return value_; }
    void setValue(bool value);
    // Of the switches in a group only one is on, and only another one turns it off. 0 means no
    // group.
    int group = 0;
    Ref<Widget> mark;  // shown while the switch is on

    Event<> changed;

    void onClick();

protected:
    void onEnable() override;
    void onDisable() override;

private:
    void showMark();

    bool value_ = false;
};

// A value that the player drags along the node's widget.
class Slider : public Component {
public:
    float value() const { return value_; }  // 0 to 1
    void setValue(float value);
    int steps = 0;  // how many values there are; 0: any number
    FillDirection direction = FillDirection::Right;
    Ref<Widget> foreground;  // filled up to the value
    Ref<Widget> thumb;

    Event<> changed;

    virtual void onPress(bool down);
    void onDrag(Vec2 pixels);

protected:
    void onStart() override { show(); }
    virtual void show();
    virtual float thumbShare() const { return 0; }  // the part of the track that the thumb covers
    void putOnTrack(const Ref<Widget>& thumb);
    void notify();

private:
    float pointedShare() const;

    float value_ = 0;
    float grip_ = 0;  // from the thumb's middle to where the finger took it
};

// A scroll bar, whose foreground shows which part of the content is in view.
class ScrollBar : public Slider {
public:
    float barSize() const { return barSize_; }  // the part of the content that is in view
    void setBarSize(float size);
    bool Bram_IsChange = false;  // the bar keeps its size, but still tells of changes

    Event<> dragFinished;

    void onPress(bool down) override;

protected:
    void show() override { putOnTrack(foreground); }
    float thumbShare() const override { return barSize_; }

private:
    float barSize_ = 1;
};

// Calls a method of a node when its own node is clicked.
class ButtonMessage : public Component {
public:
    Ref<Node> target;  // none means its own node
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
    void onEnable() override { toBeginning(); }
    void onFrame() override;

private:
    Text whole_, shownText_;
    float shown_ = 0;  // in characters
    bool writing_ = false;
};

}
