#pragma once

#include "engine/names.h"

namespace engine {
class Texture;
class TextureWidget;
}

// Fills widgets of a template with a picture of the game's data, which is shared with all other
// widgets that show it.
class CommonTexture : public Component {
public:
    Text name;
    Text path = "CommonTex";  // the folder below "data/"
    bool MakePixelPerfect = false;
    bool NormalizeUV = true;  // the picture doesn't repeat beyond its edges
    List<Ref<TextureWidget>> textures;
    Text url;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void fill(const Ref<Texture>& picture);

    bool isServed = false;
};

// Fills widgets of a template with a picture that the program brings along. The picture is unloaded
// when its last user is destroyed.
class PersonalTexture : public Component {
public:
    Text textureName;
    Text path;
    bool isMakePixelPerfect = false;
    List<Ref<TextureWidget>> textures;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    Ref<Texture> _unloadTex;
};
