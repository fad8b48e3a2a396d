/*
 * Turns the source entries of an item into rows and acts on a tap. showItemSources splits the
 * entries, isSourceShown drops those that the hero can't use yet, and SetData stores the parsed
 * parts of the others in the row. OnBgClick works later from these stored parts alone, without the
 * table row.
 */
#include "items/tips/mat_tip_goto_item_data.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "items/item_source.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/itemdefDB.h"
#include "tables/system_openDB.h"
#include "tasks/storyline/storyline_manager.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

void MatTipGotoItemData::SetData(const Ref<system_openDB>& db, const Text& entry)
{
    // Without a table row the fields and the caption keep their earlier values.
    if (!db)
        return LoggerHelper::Debug("MatTipGotoItemData.SetData，db为空");
    const ItemSource source = ItemSource::parse(entry);
    btName = entry;
    itemID = db->_t_type;
    uid = source.function;
    // An empty text stands for a missing part, and OnBgClick tests for it.
    buydate = source.buyData.value_or("");
    param = source.param.value_or("");
    name_lbl->setText(source.caption(db->_t_system_name));
    SetIconInfo(db, entry);
}

void MatTipGotoItemData::SetIconInfo(const Ref<system_openDB>&, const Text&) {}

void MatTipGotoItemData::OnBgClick()
{
    // This has to come first, or it would close the panel that is opened next.
    if (closesAll)
        UIManager::CloseAll();
    // The parameter is handed over only if the entry has a '#', so the panel can tell a missing
    // parameter from an empty one.
    if (uid > 0)
        SystemOpenUtil::OpenPanel(uid, btName.find('#') == Text::npos ? Value() : Value(param));
    if (!buydate.empty() && isFunctionOpen(uid)) {
        // With itemID 501, buydate "3" and a limit of 20, the message is "501_3_20". A buydate of
        // "77_3" names its own type and gives "77_3_20".
        const Text offer =
            buydate.find('_') == Text::npos ? fmt::format("{}_{}", itemID, buydate) : buydate;
        MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM,
                             fmt::format("{}_{}", offer, GetBuyLimit(offer)), true);
    }
    MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
}

int32_t MatTipGotoItemData::GetBuyLimit(const Text& buyData)
{
    return ItemSource::buyLimit(buyData);
}

// Returns whether the hero has come to the section's chapter. Before that it is no source for him.
static bool isChapterReached(int32_t itemType, const Text& sectionText)
{
    if (!isFunctionOpen(FunctionId::storyline))
        return false;
    const Ref<checkpoints_copyDB> current = StorylineManager::sectionAhead();
    if (!current)
        return false;
    const Text item = "物品表id：" + std::to_string(itemType);
    // -1 marks a bad format, for an empty text as well as for a literal -1. Other numbers below 1
    // name no section and count as reached.
    const int32_t id = sectionText.empty() ? -1 : StringExpand::BQToInt(sectionText);
    if (id == -1) {
        LoggerHelper::Error(item + "物品来源字段格式错误！");
        return false;
    }
    if (id < 1)
        return true;
    const Ref<checkpoints_copyDB> section = JsonDB::Get_checkpoints_copyDB(id);
    if (!section)
        LoggerHelper::Error(item + "物品来源，关卡副本不存在章节：" + std::to_string(id));
    else if (section->_chapter > current->_chapter)
        LoggerHelper::Debug(item + "物品来源章节超出当前挑战章节！");
    // Chapters are compared, not sections. If the section ahead is in chapter 4, each section of
    // chapter 4 is shown, even a later one, and those of chapter 5 are not.
    return section && section->_chapter <= current->_chapter;
}

bool isSourceShown(int32_t itemType, const Text& entry)
{
    const ItemSource source = ItemSource::parse(entry);
    // showItemSources looks up the same function again for SetData, so this test also keeps a null
    // row away from there.
    if (source.function < 1 || !JsonDB::Get_system_openDB(source.function))
        return false;
    return source.function != FunctionId::storyline ||
           isChapterReached(itemType, source.param.value_or(""));
}

List<Ref<MatTipGotoItemData>> showItemSources(const AnyNode& grid,
                                              const Ref<MatTipGotoItemData>& blueprint,
                                              const itemdefDB& item)
{
    const List<Text> entries = StringHelper::SplitString(item._button_name, '|');
    // Filtering comes before showRows, so that no row is made for a source that stays hidden.
    entries.removeIf([&](const Text& entry) { return !isSourceShown(item._item_id, entry); });
    showRows(grid, blueprint, entries, [](MatTipGotoItemData& row, const Text& entry) {
        row.SetData(JsonDB::Get_system_openDB(ItemSource::parse(entry).function), entry);
    });
    return shownRows<MatTipGotoItemData>(grid);
}
