#pragma once

#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}

// The icon of a reward, with its count and the frame of its quality. A click shows the item's tip.
class RewardItem : public Component {
public:
    Ref<TextureWidget> Img;
    Ref<Label> NumLab;
    Ref<Sprite> mEffectSP;  // the frame of the item's quality
    Ref<Node> mLoading;     // seen until the picture has come
    List<Ref<Sprite>> mItemSprite;

    Text mName;
    int32_t mTypeID = 0;
    Text mUrl;         // the path of the picture
    Text EffectColor;  // the code of the frame
    bool isEmpty = false;

    // These show an item. For an item that the client doesn't know, nothing changes.
    void AutoSetData(int32_t typeID, const Text& count);
    void AutoSetData(const Text& url, const Text& name, const Text& count);
    void setEmpty();
    void ClearData();  // gives the picture back
    void onClick();

protected:
    void onStart() override;

private:
    void setIcon(const Text& url, Text name, const Text& count, int32_t typeID);
    void showPicture(const Text& url);
    void showFrame();
};
