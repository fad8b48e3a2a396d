#include "growth/gods/god_body_effect_tips_view.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "engine/animation/tween.h"
#include "engine/widgets/panel.h"
#include "tables/GodsSystemDB.h"

// Shows the banner of this god. It slides in from the left, stays for two seconds, and fades.
void GodBodyEffectTipsView::InitBodyId(int32_t bodyId)
{
    constexpr float slideTime = 0.25F, stayTime = 2, fadeTime = 0.3F, distance = 360;
    const Ref<GodsSystemDB> god = JsonDB::Get_GodsSystemDB(bodyId);
    const List<Text> parts = TableText::entries(god ? god->_scene_showData : "");
    if (parts.size() < 3)
        return;
    title_lbl->setText(parts[0]);
    headIcon_spr->setSpriteName(parts[1]);
    godName_spr->setSpriteName(parts[2]);
    godName_spr->fitToPixels();

    const auto panel = node()->component<Panel>();
    Tweens::kill(node());
    panel->setAlpha(1);
    node()->setLocalPosition({-distance, 0, 0});
    node()->setActive(true);
    Tweens::moveLocalX(node(), 0, slideTime)->ease(Ease::Linear);
    Tweens::number([=] { return panel->alpha(); }, [=](float alpha) { panel->setAlpha(alpha); }, 0,
                   fadeTime, panel)
        ->ease(Ease::Linear)
        ->delay(stayTime)
        ->onComplete({Ref(this), [this] { node()->setActive(false); }});
}

// Ends the banner when the screen that it lies on is hidden, so that it doesn't come back with that
// screen.
void GodBodyEffectTipsView::onDisable()
{
    Tweens::kill(node());
    node()->setActive(false);
}
