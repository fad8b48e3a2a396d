#pragma once

#include "engine/base/callback.h"
#include "engine/base/math.h"
#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}

enum class PubBgBlueprintType { BgType0, BgType1, BgType2, BgType3 };

// The frame that a panel asks for with the event SHOW_PUBBGBLUEPRINT. If the panel asks again, its
// frame is laid out anew.
struct PubBgBlueprintParam : Object {
    PubBgBlueprintParam() = default;
    PubBgBlueprintParam(const Text& title, const Ref<Node>& parent, const Callback<>& close)
        : Parent(parent), TitleName(title), CloseFunction(close)
    {
    }

    PubBgBlueprintType BgType = PubBgBlueprintType::BgType0;
    int32_t Width = 992, Height = 616;
    Ref<Node> Parent;
    int32_t PanelDepth = 0;  // above 0 the frame is a widget panel of its own, at this depth
    Vec3 LocalPostion, LocalRotation, LocalScale{1, 1, 1};
    bool ShowTitleName = true;
    Text TitleName;
    bool ShowCloseBtn = true;
    Callback<> CloseFunction;
    bool ShowBgShield = true;       // darkens what lies behind
    bool isBgShieldClosed = false;  // a click on the shield closes the panel too
    Text BgShieldName = "zhezhaohei";
};

// The standard frame: a title, a button to close, and a shield in front of all that lies behind.
class PubBgBlueprintData : public Component {
public:
    static Ref<PubBgBlueprintParam>
    BuildPubBgBlueprintParam(const Text& title, const Ref<Node>& parent, const Callback<>& close,
                             PubBgBlueprintType type = PubBgBlueprintType::BgType0,
                             int32_t width = 992, int32_t height = 616);

    void Init(const Ref<PubBgBlueprintParam>& param);
    void SetTransform(const PubBgBlueprintParam& param);
    void SetSize(const PubBgBlueprintParam& param);
    void SetPanelDepth(const PubBgBlueprintParam& param);
    void SetTitle(const PubBgBlueprintParam& param);
    void SetCloseBtn(const PubBgBlueprintParam& param);
    void SetCloseBtnSize();
    void SetBgShield(const PubBgBlueprintParam& param);
    void OnClose();

    Ref<Sprite> bgShieldSpr, bgSpr;
    Ref<Node> titleTrans, bgType0Title, bgType1Title;
    Ref<Sprite> titlebg1;
    Ref<Label> titleLabel;
    Ref<Node> closeTrans;
    Ref<Sprite> closeSpr;

private:
    Callback<> closeFunc;
};
