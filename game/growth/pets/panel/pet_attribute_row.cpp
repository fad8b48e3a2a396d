/*
 * Fills the row of a pet's attribute and plays a gain on it: the gain rises from its resting place
 * and is cleared when the rise ends, while an effect sweeps across.
 */
#include "growth/pets/panel/pet_attribute_row.h"

#include "core/global.h"
#include "engine/widgets/tweener.h"

void petAttriItemData::onCreate()
{
    // Read once, before a tween moves the label. Each rise starts from here, so repeated gains
    // don't creep upward.
    deltaStartLocalPos = delta_lbl->node()->localPosition();
}

void petAttriItemData::onDisable()
{
    delta_lbl->setText({});
    sweep.hide();
}

void petAttriItemData::SetInfo(const Text& name, const Text& val, const Text& equip)
{
    name_lbl->setText(name);
    val_lbl->setText(val);
    equip_lbl->setText(equip);
}

void petAttriItemData::SetDelta(int64_t gain)
{
    constexpr float sweepSeconds = 1;
    const Ref<Node> delta = delta_lbl->node();
    // The attribute picks the number format, so it must be set before a gain is shown.
    delta_lbl->setText("+" + Global::GetAttributeNum(attribute, float(gain)));
    delta->setLocalPosition(deltaStartLocalPos);
    PositionTween::begin(delta, deltaAnimDuration, deltaStartLocalPos + Vec3(0, deltaPosY, 0));
    deltaEnd.after(deltaAnimDuration, [this] { delta_lbl->setText({}); });
    sweep.play("rvmq_universalsweeping_effect", effect_spr, sweepSeconds);
}
