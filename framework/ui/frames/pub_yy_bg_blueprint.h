#pragma once

#include "engine/base/callback.h"
#include "engine/base/math.h"
#include "engine/names.h"

namespace engine {
class Sprite;
}

// Asks for the frame whose title is a picture, with the event SHOW_PUBYYBGBLUEPRINT.
struct PubYYbgParam : Object {
    explicit PubYYbgParam(const Text& title = {}) : TitleName(title) {}

    Vec3 LocalPostion, LocalRotation, LocalScale{1, 1, 1};
    Text TitleName;  // the name of the title's sprite
    Ref<Node> Parent;
    Callback<> CloseFunction;
};

class PubYYbgBlueprintData : public Component {
public:
    void Init(const Ref<PubYYbgParam>& param);
    void OnClose();

    Ref<Sprite> img_Title_spr, close_btn_btn;

private:
    Callback<> closeFunc;
};
