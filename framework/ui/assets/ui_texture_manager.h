#pragma once

#include "ui/panels/ui_texture_param.h"

// Stands beside a widget that asked for a picture, and gives that back when the widget ends.
class UITextureController : public Component {
public:
    void Init(const Text& path);  // gives back the one that it held; empty for none
    Text texturePath() const;
    void SetIndex();  // what was asked for until now is no longer wanted
    int32_t GetIndex() const;

private:
    // A record, so that a copy of the widget has no part in it, and so that it ends also with a
    // widget that was never shown.
    struct Use : Object {
        ~Use() override;
        Text path;
    };

    Ref<Use> use;
    int32_t callIndex = 0;
};

// Loads the pictures of panels, one texture for each path however many widgets show it, and
// destroys it with its last user.
class UITextureManager : public Object {
public:
    static UITextureManager& Instance();

    // With isBytes the path is that of a resource, without ".bytes"; otherwise a whole address. A
    // request without a widget is a user until its maker calls ClearTexture with the path.
    void LoadTexture(const Ref<UITextureParam>& textureParam, bool isBytes = true);
    // The usual request: a resource for a widget, which keeps its size.
    void show(const Ref<TextureWidget>& widget, const Text& path);

    void ClearTexture(const Text& texturePath);            // one user less
    void ClearTexture(const Ref<TextureWidget>& texture);  // empties it, also of what is to come

    void LoadCompleted(const Value& retVal, const Value& param);

    Map<Text, Ref<Texture>> texDic;
    Map<Text, int32_t> texCount;      // users
    Map<Text, int32_t> texCallCount;  // requests that wait

private:
    void DoCompleted(const Ref<UITextureParam>& textureParam);
    bool CheckIndexVaild(const Ref<UITextureParam>& textureParam);  // its widget wants no other
    void SetCallCount(const Text& path);
    bool CheckHasCallCount(const Text& path);  // takes one away; whether others still wait
    Ref<UITextureController> SetIndexController(const Ref<Node>& node);
    Ref<UITextureController> SetController(const Ref<Node>& node, const Text& path);
};
