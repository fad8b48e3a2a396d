/*
 * Fills a page with the help text whose module equals the chosen submenu, or the menu if there is
 * no submenu. Each # becomes a line break.
 */
#include "sandbox/handbook/handbook_page_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "tables/HelpDB.h"
#include "ui/panels/full_shield_window_msg.h"

void HandbookPageData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    const Text& page = menu->submenu.empty() ? menu->menu : menu->submenu;
    title_lbl->setText(page);
    // The previous text stays if no row matches.
    for (const auto& [id, row, _] : JsonDB::HelpDBDict)
        if (row->_module == page)
            text_lbl->setText(replaceAll(row->_content, "#", "\n"));
}

void HandbookPageData::Help_Click()
{
    constexpr int32_t aboutTheHandbook = 8800;
    Global::ShowHelp(aboutTheHandbook);
}
