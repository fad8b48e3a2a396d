#pragma once

#include "core/events/event_bus.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "growth/souls/soul_system.h"
#include "ui/kit/effect_slot.h"

namespace funcsystem {
struct SoulData;
struct SoulDiscountNode;
}
struct WindowReply;

// A button that opens the panel of a growth system's soul. It stands on the system's page, and on
// the main screen while the soul is offered at a discount.
class SoulItemData : public Component, public Listener {
public:
    // The tab is the id of the system's function.
    void SetData(const Ref<funcsystem::SoulData>& soul, const Text& tab);
    void SetDiscountData(const Ref<funcsystem::SoulDiscountNode>& node);
    void GoClick();
    void SetIconEff();  // for scripts: plays the soul's effect on the button

    Ref<Sprite> icon_spr;
    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, lv_lbl, discount_lbl, time_lbl;
    Ref<Node> add_go, discount_spr, redPoint_go;

protected:
    void onCreate() override;

private:
    void show(const SoulSystem& system);
    void SetDiscount(int32_t seconds, int32_t discount);
    void SetPoint();
    void CommonLuaMsg(const WindowReply& reply);

    EffectSlot iconEffect{this};
    int32_t system = 0;
    Ref<funcsystem::SoulData> soul;  // none on the main screen
    CountdownSlot timeLeft{this};
};
