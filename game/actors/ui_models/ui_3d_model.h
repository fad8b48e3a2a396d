#pragma once

#include "assets/loader/source_loder_type.h"
#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Sprite;
class TextureWidget;
}

// What to show of a character on a panel.
struct PlayerSculptParam : Object {
    static constexpr int32_t none = -2;  // as the id of a part

    int32_t systemUId = 0;  // the function whose panel it is
    int32_t job = 0, gender = 0;
    int32_t clothID = none, lWeaponID = none, wingID = none, hunHuanId = none, longShenId = none;
    bool longShenModelIsSet = false;
    float longShenModelScale = 1;
    Vec3 modelRotate, boxColliderPos;
    int32_t defaultAni = 0, createAniPre = 0, objlayer = 0;
    Ref<Sprite> centerSprite;  // it is drawn right above this
    InterSource::StaticData::SourceLoderType sourceLoderType{};
    Callback<int32_t> modelLoadAction;  // gets the body's id when that is shown
};

// A place for a character on a panel. It shows the picture in the bundle of the body.
class UI3DModel : public Component {
public:
    void LoadClothModel(const Ref<PlayerSculptParam>& param);

private:
    void showBody(const Value& body, const Value& param);

    Ref<PlayerSculptParam> wanted;
    Ref<TextureWidget> figure;
};

class UI3DModelMgr {
public:
    static Ref<UI3DModel> Pool(const Ref<Node>& holder);  // the one of that node
};
