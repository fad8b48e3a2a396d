/*
 * Splits the attribute text of a table row at ";" into a code and a number, so that "a;3.5" gives
 * "a" and 3.5.
 */
#include "growth/runes/rune_system_attribute.h"

#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/text/parse.h"
#include "tables/talentsystemattriDB.h"

RuneSystemAttribute::RuneSystemAttribute(const Ref<talentsystemattriDB>& row) : DB(row)
{
    const List<Text> parts = TableText::entries(row->_attributecolumn, ';');
    // A malformed row still yields an object: DB is set, the code stays empty and the value 0.
    if (parts.size() < 2) {
        LoggerHelper::Error("属性格式配置错误： " + row->_attributecolumn);
        return;
    }
    attributecolumn = parts[0];
    column1 = StringExpand::BQToFloat(parts[1]);
}
