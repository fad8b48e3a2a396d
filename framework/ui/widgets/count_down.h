#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// Counts the last seconds before a boss comes, in the middle of the screen.
class CountDownData : public Component {
public:
    void PlayAni(const Callback<Value>& finishCallback, float delayTime);
    void Close();

private:
    Callback<Value> mfinishCallback;
};

// Keeps the one count-down.
class CountDownManager : public Object {
public:
    static CountDownManager& Instance();

    // In the place of one that is running, whose callback is dropped.
    void PlayCountDownAni(const Callback<Value>& finishCallback, float delayTime);
    void CloseCountDownAni();  // now, with its callback

private:
    Ref<Node> CountDownAni;
};
