#include "items/tips/mat_tip_goto_item_data.h"

#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "items/item_source.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"

#include <fmt/format.h>

void MatTipGotoItemData::SetData(const Ref<system_openDB>& db, const Text& entry)
{
    if (!db)
        return LoggerHelper::Debug("MatTipGotoItemData.SetData，db为空");
    const ItemSource source = ItemSource::parse(entry);
    btName = entry;
    itemID = db->_t_type;
    uid = source.function;
    buydate = source.buyData.value_or("");
    param = source.param.value_or("");
    name_lbl->setText(source.caption(db->_t_system_name));
    SetIconInfo(db, entry);
}

void MatTipGotoItemData::SetIconInfo(const Ref<system_openDB>&, const Text&) {}

void MatTipGotoItemData::OnBgClick()
{
    if (uid > 0)
        SystemOpenUtil::OpenPanel(uid, btName.find('#') == Text::npos ? Value() : Value(param));
    if (!buydate.empty() && isFunctionOpen(uid)) {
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
