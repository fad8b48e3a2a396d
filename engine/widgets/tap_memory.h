#pragma once

#include "engine/widgets/quick_taps.h"

namespace engine {

// What a finger has tapped last. A double tap is one tap, and so are five: a button that stays
// hears the next one after a while; what has come up in its place, be it with the same button, only
// after a pause.
class TapMemory {
public:
    static constexpr float slip = 30;  // units by which a quick finger misses its place

    void passFrame();
    bool isOver() const;      // the next tap would be a first one
    bool isRepeated() const;  // the present tap was meant for what lay there before

    void press(Vec2 place, const Ref<Node>& target);  // none where nothing is
    void lift(Vec2 place);                            // it was a tap, clicked or not

    bool allowsClick(const Ref<Node>& node) const;
    bool beginClick(const Ref<Node>& node);  // gives whether it is the second of a double click
    void endClick(bool takesQuickTaps);      // its work is done

private:
    bool staysWhereTapped() const;
    bool staysClicked() const;

    TapPause sinceTap_;  // clicked or not
    Vec2 place_;
    bool isQuick_ = false;     // the present tap, after another one
    bool isRepeated_ = false;  // and meant for what was there then
    bool hasMissed_ = false;   // the last one that wasn't: nothing was there

    TapPause sinceClick_;
    Ref<Node> clicked_;
    bool isSecond_ = false;  // that click, of two quick ones
    bool hasSent_ = false;   // a request, by that click
    int questionsThen_ = 0;  // asked by then
};

}
