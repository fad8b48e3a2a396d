#pragma once

#include "core/events/event_bus.h"
#include "engine/names.h"

namespace engine {
class Sprite;
class TextureWidget;
}
namespace InterMsg {
struct InterItemDef;
}

// The first four gems of a worn position, in a row beside the piece.
class EquipGemBar : public Component, public Listener {
public:
    struct GetDespParam : Object {
        GetDespParam() = default;
        GetDespParam(const Ref<TextureWidget>& texture, const Ref<Sprite>& spriteEffect);

        Ref<TextureWidget> texture;
        Ref<Sprite> spriteEffect;  // the frame in the colour of the gem's quality
    };

    void SetTargetID(int32_t id);  // the id of a player on the map
    void Init(int32_t pos);
    void ClearData();
    void OnGetDesp(const Ref<InterMsg::InterItemDef>& itemDef, const Value& param);
    Text GetEffect(int32_t quality);
    void SetItemEffect(const Ref<Sprite>& sprite, int32_t quality);

    int32_t position = 0;
    // If this is true, the bar stays empty until SetTargetID says whose gems to show.
    bool isOtherPlayer = false;
    Ref<TextureWidget> texture1, texture2, texture3, texture4;
    Ref<Sprite> spriteEffect1, spriteEffect2, spriteEffect3, spriteEffect4;

protected:
    void onCreate() override;
    void onStart() override;

private:
    static constexpr int32_t theHero = -10;

    void redraw();
    std::array<Ref<GetDespParam>, 4> slots() const;

    int32_t targetID = theHero;
};
