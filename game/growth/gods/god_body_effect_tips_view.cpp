#include "growth/gods/god_body_effect_tips_view.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "tables/GodsSystemDB.h"

void GodBodyEffectTipsView::InitBodyId(int32_t bodyId)
{
    const Ref<GodsSystemDB> god = JsonDB::Get_GodsSystemDB(bodyId);
    const List<Text> titleAndHead = TableText::entries(god ? god->_scene_showData : "");
    if (titleAndHead.size() < 2)
        return;
    title_lbl->setText(titleAndHead[0]);
    head_spr->setSpriteName(titleAndHead[1]);
    node()->setActive(true);
    autoHide.after(3, [this] { node()->setActive(false); });
}
