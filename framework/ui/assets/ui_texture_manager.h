#pragma once

#include "ui/panels/ui_texture_param.h"

// Belongs to a widget that has asked for a picture, and gives it back when the widget ends.
class UITextureController : public Component {
public:
    // Keeps the picture of this path, or none for an empty path, and gives back the last one.
    void Init(const Text& path);
    Text texturePath() const;
    void SetIndex();  // makes the widget's earlier requests invalid
    int32_t GetIndex() const;

private:
    // The use of a picture is a record of its own, which a copy of the widget doesn't take over.
    struct Use : Object {
        ~Use() override;
        Text path;
    };

    Ref<Use> use;
    int32_t callIndex = 0;
};

// Loads the pictures of panels. However many widgets show the picture of a path, there is one
// texture for it, which is destroyed with its last user.
class UITextureManager : public Object {
public:
    static UITextureManager& Instance();

    // With isBytes the path is that of a resource, without ".bytes"; otherwise it is a whole
    // address. A request without a widget counts as a user until its maker calls ClearTexture with
    // the path.
    void LoadTexture(const Ref<UITextureParam>& textureParam, bool isBytes = true);
    // Shows a resource in a widget, which keeps its size. This is the usual request.
    void show(const Ref<TextureWidget>& widget, const Text& path);

    void ClearTexture(const Text& texturePath);  // the picture has one user less
    // Empties the widget, and makes its earlier requests invalid.
    void ClearTexture(const Ref<TextureWidget>& texture);

    void LoadCompleted(const Value& retVal, const Value& param);

    Map<Text, Ref<Texture>> texDic;
    Map<Text, int32_t> texCount;      // how many users each texture has
    Map<Text, int32_t> texCallCount;  // how many requests wait for each path

private:
    void DoCompleted(const Ref<UITextureParam>& textureParam);
    // Returns false if the widget has asked for another picture since, or has ended.
    bool CheckIndexVaild(const Ref<UITextureParam>& textureParam);
    void SetCallCount(const Text& path);
    // Takes one waiting request away, and returns whether others still wait.
    bool CheckHasCallCount(const Text& path);
    Ref<UITextureController> SetIndexController(const Ref<Node>& node);
    Ref<UITextureController> SetController(const Ref<Node>& node, const Text& path);
};
