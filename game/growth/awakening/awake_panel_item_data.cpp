/*
 * Fills one cell with a title's picture or with an item, whichever the arguments call for.
 */
#include "growth/awakening/awake_panel_item_data.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "items/cells/item_cells.h"
#include "tables/titleDB.h"
#include "ui/assets/ui_texture_manager.h"

void AwakePanelItemData::SetInfo(int32_t configId, const Text& titleStr, bool isTitle)
{
    const int32_t title = isTitle && configId == ofTitle ? BQUtil::ParseInt(titleStr) : 0;
    const Ref<titleDB> row = JsonDB::titleDBDict.get(title);
    // With ofTitle, configId is -999, so a title of 0 fails both tests and the whole cell is
    // hidden.
    node()->setActive(title > 0 || configId > 0);
    title_tex->node()->setActive(title > 0);
    name_lbl->setText(row && row->_showNameIs == 1 ? row->_t_title : "");
    // Clears the item of an earlier call, which could otherwise stay beside a title.
    hideItem(node());
    if (title > 0)
        UITextureManager::Instance().show(title_tex, "data/TitleTexture/" + std::to_string(title));
    else if (configId > 0)
        showItem(node(), configId);
}
