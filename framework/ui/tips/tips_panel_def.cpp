/*
 * Splits the name and event cells of a dialog's row anew whenever a caption or link is asked for.
 */
#include "ui/tips/tips_panel_def.h"

#include "config/table_text.h"
#include "tables/Tips_PanelDB.h"

namespace {

// These are indexes into the split cell, so they must keep its order.
enum { Left, Right };

// Returns one half of a cell that reads "left|right".
Text half(const Text& cell, int side)
{
    const List<Text> halves = TableText::entries(cell);
    // A cell that reads just "Yes" has a left half, and its right one is empty.
    return side < halves.size() ? halves[side] : Text();
}

}

TipsPanelDef::TipsPanelDef(int32_t key, const Ref<Tips_PanelDB>& jd) : key(key), DB(jd) {}

Text TipsPanelDef::GetLeftButton() const
{
    return half(DB->_button_name, Left);
}

Text TipsPanelDef::GetRightButton() const
{
    return half(DB->_button_name, Right);
}

Text TipsPanelDef::GetLeftEvent() const
{
    return half(DB->_button_event, Left);
}

Text TipsPanelDef::GetRightEvent() const
{
    return half(DB->_button_event, Right);
}

bool TipsPanelDef::hasBothButtons() const
{
    return DB->_button_name.find('|') != Text::npos && DB->_button_event.find('|') != Text::npos;
}
