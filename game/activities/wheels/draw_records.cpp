/*
 * Turns draw records into lines of winner, prize and count.
 */
#include "activities/wheels/draw_records.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/players_words.h"
#include "engine/widgets/label.h"
#include "messages/GameActivity.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"

static Text prizeName(int32_t typeId)
{
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(typeId);
    // The quality gives the colour code in front, and "[-]" ends it after the name. An item that
    // is not in the table gets a general text.
    return item ? ColorFormatHelper::GetHexColorByQuality(item->_quality) + "【" + item->_name +
                      "】[-]"
                : Global::GetTip("X_Y_Z_P_L_11140");
}

void showDrawRecords(const AnyNode& grid, const Ref<Node>& line,
                     const List<Ref<GameActivity::RecordInfo>>& records, const char* words)
{
    showRows<Label>(
        grid, line, records, [words](Label& label, const Ref<GameActivity::RecordInfo>& record) {
            // A player chose this name, so it goes through asPlainWords before it joins a label
            // that reads colour codes.
            label.setText(Global::GetTip(words, asPlainWords(record->strName),
                                         prizeName(record->nReward), int32_t(record->nCount)));
        });
}
