#pragma once

#include "engine/names.h"
#include "engine/widgets/widget.h"

// A skill's button on the combat pad.
class RotaryButton : public Component {
public:
    void UnlockButton();

    Ref<Sprite> Bg;
    Ref<Node> lock_go;
};

// The combat pad.
class RotaryContrillers : public Component {
public:
    List<Ref<RotaryButton>> ButtonTrans;
};
