#pragma once

#include "engine/names.h"

// Turns its node all the time.
class SelfRotate : public Component {
public:
    float x = 0, y = 0, z = 0;  // degrees a second of game time

protected:
    void onFrame() override;
};

// An arrow that swings to and fro, with a tip box that pops up at a click.
class TweenArrow : public Component {
public:
    int32_t x = 0;  // the local place where it turns back
    Ref<Node> TipsKuang;

    void BG_Click();

protected:
    void onCreate() override;

private:
    void ScaleOver();
};

// Plays the animation of its node a moment after it is made.
class ResultAnimation : public Component {
protected:
    void onCreate() override;

private:
    Routine play();
};
