#pragma once

#include "engine/widgets/quick_taps.h"

namespace engine {

// Remembers what a finger has tapped last, because quick taps often mean a single one. A button
// that stays in its place and has sent a request hears the next tap only after a moment. What has
// come up in its place, even with the same button, hears one only after a pause without taps.
class TapMemory {
public:
    static constexpr float slip = 30;  // units by which a quick finger may miss its place

    void passFrame();
    bool isOver() const;      // the next tap would count as a first one
    bool isRepeated() const;  // the present tap was meant for what lay there before

    void press(Vec2 place, const Ref<Node>& target);  // `target` is none if nothing lies there
    void lift(Vec2 place);  // the press was a tap, whether it clicked or not

    bool allowsClick(const Ref<Node>& node) const;
    bool beginClick(const Ref<Node>& node);  // returns whether it is the second of a double click
    void endClick(bool takesQuickTaps);      // called when the click's handlers have run

private:
    bool staysWhereTapped() const;
    bool staysClicked() const;

    TapPause sinceTap_;  // since the last tap, whether it clicked or not
    Vec2 place_;
    bool isQuick_ = false;     // the present tap came quickly after another one
    bool isRepeated_ = false;  // and was meant for what lay there then
    bool hasMissed_ = false;   // the last tap that wasn't repeated hit nothing

    TapPause sinceClick_;
    Ref<Node> clicked_;
    bool isSecond_ = false;  // the last click was the second of a double click
    bool hasSent_ = false;   // the last click has sent a request
    int questionsThen_ = 0;  // how many questions had come up by the last click
};

}
