#pragma once

#include "engine/names.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"

class JsonFields;

// The widgets of a window that the server lays out. Each reads its own entry of the layout.
using DialogEventHandler = Callback<Text>;  // receives the link of a tapped widget

class DialogLabel : public Component {
public:
    void init(const JsonFields& entry, const DialogEventHandler& window, bool scrolls);
    void onClick();

    Text event_link;

private:
    DialogEventHandler handler;
};

class NewDialogButton : public Component {
public:
    void init(const JsonFields& entry, const DialogEventHandler& window);
    void receiveEvent(const Text& link);
    void OnClick();

    Ref<Sprite> mBg, mTextImg;
    Ref<Label> mlabel;
    Text event_link;

private:
    void PlayFlyEffect(const Text& link);

    DialogEventHandler handler;
};

// A check box. It decides what the button does that the layout marks with "isChange".
class DialogCheckBox : public Component {
public:
    void init(const JsonFields& entry, const Ref<NewDialogButton>& changeButton);
    void OnClick();

    Ref<Sprite> CheckBox;
    Ref<Label> caption_lbl;
    Text event_link;

private:
    void GetBtton(const Ref<NewDialogButton>& changeButton);

    Ref<NewDialogButton> Button;
};

class DialogSpite : public Component {
public:
    void init(const JsonFields& entry, const DialogEventHandler& window);
    void onClick();

    Text event_link;

private:
    DialogEventHandler handler;
};

// The picture of an item. A spinner turns in its place until it is loaded.
class DialogTexture : public Component {
public:
    void init(int32_t itemType, int32_t depth);

    Ref<TextureWidget> mTexture;
    Ref<Node> LoadingTexture;

private:
    void doAutoRotation();
};
