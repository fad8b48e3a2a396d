#include "growth/awakening/awake_panel_item_data.h"

#include "config/json_db.h"
#include "tables/titleDB.h"
#include "ui/assets/ui_texture_manager.h"

void AwakePanelItemData::SetInfo(int32_t title)
{
    node()->setActive(title > 0);
    if (title <= 0)
        return;
    UITextureManager::Instance().show(title_tex, "data/TitleTexture/" + std::to_string(title));
    const Ref<titleDB> row = JsonDB::titleDBDict.get(title);
    name_lbl->setText(row && row->_showNameIs == 1 ? row->_t_title : "");
}
