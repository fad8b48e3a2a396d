#pragma once

#include "engine/names.h"

// Each of these shows something only a while after its own node was shown.

class Delay : public Component {
public:
    float delayTime = 1;

protected:
    void onEnable() override;
    void onDisable() override;

private:
    void DelayFunc();

    bool hasPlayed = false;
};

// Delays an effect below its node.
class DelayPlayEffect : public Component {
public:
    Ref<Node> obj;
    float delayTime = 1;

protected:
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;

private:
    void DelayFunc();

    bool hasPlayed = false;
};

// Delays its node only the first time.
class DelaySelf : public Component {
public:
    float delayTime = 1;

protected:
    void onStart() override;

private:
    void DelayFunc();
};
