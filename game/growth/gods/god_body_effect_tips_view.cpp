#include "growth/gods/god_body_effect_tips_view.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "engine/widgets/panel.h"
#include "tables/GodsSystemDB.h"

void GodBodyEffectTipsView::InitBodyId(int32_t bodyId)
{
    const Ref<GodsSystemDB> god = JsonDB::Get_GodsSystemDB(bodyId);
    const List<Text> parts = TableText::entries(god ? god->_scene_showData : "");
    if (parts.size() < 3)
        return;
    title_lbl->setText(parts[0]);
    headIcon_spr->setSpriteName(parts[1]);
    godName_spr->setSpriteName(parts[2]);
    node()->setActive(true);
    showing.start(show());
}

// Whatever hides the screen ends it, so that it doesn't come back with the screen.
void GodBodyEffectTipsView::onDisable()
{
    node()->setActive(false);
}

// Slides in from the left, stays, and fades.
Routine GodBodyEffectTipsView::show()
{
    constexpr float slideTime = 0.25F, stayTime = 2, fadeTime = 0.3F, distance = 360, step = 0.02F;
    const auto panel = node()->component<Panel>();
    panel->setAlpha(1);
    for (float passed = 0; passed < slideTime; passed += step) {
        node()->setLocalPosition({-distance * (1 - passed / slideTime), 0, 0});
        co_await seconds(step);
    }
    node()->setLocalPosition({});
    co_await seconds(stayTime);
    for (float passed = 0; passed < fadeTime; passed += step) {
        panel->setAlpha(1 - passed / fadeTime);
        co_await seconds(step);
    }
    node()->setActive(false);
}
