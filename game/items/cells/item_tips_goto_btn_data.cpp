/*
 * Turns one source string of an item into a button with a picture and a caption, and leads to that
 * source on a tap. InitData has to run first, because BgClick picks its way from the panelUid,
 * buyDate and param that it stores.
 */
#include "items/cells/item_tips_goto_btn_data.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "items/item_source.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "ui/panels/ui_manager.h"

void ItemTipsGotoBtnData::InitData(const Text& btn_name, int32_t target_id)
{
    btnName = btn_name;
    // Cleared before the early return, so a refilled button can't keep an earlier purchase.
    buyDate.clear();
    if (btnName.empty())
        return;
    const ItemSource source = ItemSource::parse(btnName);
    panelUid = source.function;
    buyDate = source.buyData.value_or("");
    param = source.param.value_or("");

    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(panelUid);
    if (!function)
        return LoggerHelper::Debug("功能开启表没有id为：" + std::to_string(panelUid));
    icon_spr->setSpriteName("goto_" + std::to_string(panelUid));
    itemID = function->_t_type;
    // Fusion needs the item itself, so its id replaces the parameter of the source; BgClick turns
    // it back into a number.
    if (panelUid == FunctionId::fusion)
        param = std::to_string(target_id);
    name_lbl->setText(source.caption(function->_t_system_name));
}

void ItemTipsGotoBtnData::BgClick()
{
    // A purchase goes first, but only while its function is open. Otherwise the tap goes on to the
    // panel branches below.
    if (!buyDate.empty() && isFunctionOpen(panelUid))
        return MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM, buyDate, true);
    if (panelUid < 1)
        return UIManager::CloseAll();
    if (panelUid == FunctionId::fusion)
        return SystemOpenUtil::OpenPanel(panelUid, StringExpand::BQToInt(param));
    const ItemSource source = ItemSource::parse(btnName);
    SystemOpenUtil::OpenPanel(panelUid, source.param ? source.param : source.buyData);
}

int32_t ItemTipsGotoBtnData::GetBuyLimit(const Text& buyData)
{
    return ItemSource::buyLimit(buyData);
}
