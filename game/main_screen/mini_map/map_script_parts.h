#pragma once

#include "engine/names.h"
#include "engine/scene/node.h"

namespace engine {
class Shader;
class Texture;
}

// Lets scripts put a map's picture on the renderer of its node.
class MmsMap : public Component {
public:
    void SetTexture(const Ref<Texture>& texture, int32_t order, const Ref<Shader>& shader);
    void ClearTexture(const Text& textureName);  // and gives it back to UITextureManager
};

// Runs a method of another node's components when its own node is pressed or released.
class LittleMapSendMsg : public Component {
public:
    enum class Trigger { OnPressUp, OnPressDown };

    void onPress(bool down);

    Ref<Node> target;
    Text functionName;
    Trigger trigger = Trigger::OnPressUp;
};
