#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// Frames that are put together from pieces when they are created.

// A frame whose pieces get their size by the scale of their nodes.
class bg : public Component {
public:
    void Init();  // lays the frame out again, with thin edges

    float width = 0, height = 0;
    Ref<Sprite> bgSprite, BSprite, LBSprite, LSprite, LTSprite, RBSprite, RSprite, RTSprite,
        TSprite;
    Ref<Sprite> title, Close;  // may be missing
    bool isLarge = true;

protected:
    void onCreate() override;

private:
    void layOut(bool thinEdges);
};

class PieceBG : public Component {
public:
    int32_t width = 0, height = 0;
    Ref<Sprite> BgSprite, LSprite, LDSprite, LTSprite, RSprite, RDSprite, RTSprite, TSprite,
        DSprite;

protected:
    void onCreate() override;
};

// A box that explains a thing, with its picture.
class ExplanationBG : public Component {
public:
    void Init();
    void ScaleHander(const Ref<Texture>& texture);  // shows the picture
    void posHander();                               // moves what leaves the screen back into it

    Ref<engine::Label> Label;
    int32_t width = 0, height = 0;
    Ref<Sprite> BgSprite, LTSprite, RTSprite, TSprite, mBG;
    // These nodes stand at the lower and the right edge, which the box may not cross.
    Ref<Node> DownAnchor, RightAnchor;
    Ref<Node> DatePanel, Panel, mPanelObj;
    bool isPosHander = true;
    Ref<engine::Panel> MaskPanel;
    Ref<Node> littlePanel, OutButton;
    Ref<TextureWidget> ItemIcon;
    Ref<Node> ItemLoading;  // turns until the picture has come
    Ref<Shader> Shader_ItemIcon;
    float LoadingTime = 0;
    int32_t mTypeID = 0;
    Text IconUrl;
    Vec3 v3;

protected:
    void onFrame() override;
};
