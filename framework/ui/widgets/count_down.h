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

// Shows the count-down. There is only one at a time.
class CountDownManager : public Object {
public:
    static CountDownManager& Instance();

    // If a count-down is running, the new one replaces it, and the old callback is dropped.
    void PlayCountDownAni(const Callback<Value>& finishCallback, float delayTime);
    void CloseCountDownAni();  // ends the count-down now, and runs its callback

private:
    Ref<Node> CountDownAni;
};
