/*
 * Lists ways to become stronger and opens the one the player picks. A row sends its id as an
 * event, and the list, which listens for it, hides itself and acts. The list also hides after
 * m_autoHideTime seconds.
 */
#include "settings/become_strong/become_strong_data.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "items/item_util.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "ui/kit/show_rows.h"

void BecomeStrongData::onCreate()
{
    listen("BecomeStrongLogic_ClickItem", &BecomeStrongData::OnClickItem);
    CloseSelf();
}

void BecomeStrongData::InitData(const Map<int32_t, Text>& entries)
{
    const List<int32_t> functions = entries.keys();
    functions.remove(guide);
    // The rows get their texts from a copy of the entries held by the callback.
    showRows(m_itemGrid, m_becomeStrongItem, functions,
             [entries](BecomeStrongItem& row, int32_t id) { row.SetName(id, entries.at(id)); });
    // The tick means "hide the button", so it is the reverse of m_ifShow.
    m_gou->setEnabled(!m_ifShow);
    autoHide.after(m_autoHideTime, {this, &BecomeStrongData::CloseSelf});
}

void BecomeStrongData::OnClickItem(int32_t id)
{
    CloseSelf();
    // This entry opens no panel but uses one strengthItem from the bag; without one there, the
    // click only closes the list.
    if (id != useItem)
        SystemOpenUtil::OpenPanel(id);
    else if (const Ref<InterMsg::InterItem> item = ItemUtil::GetItemInBag(strengthItem))
        Global::mInterClient->BagUseItem(item->mPosition, strengthItem, 1, 0, 0);
}

void BecomeStrongData::ClickGouXuan()
{
    m_ifShow = !m_ifShow;
    m_gou->setEnabled(!m_ifShow);
    MsgDispatch::SendMsg(LocalMsgType::SET_BECOME_STRONG_BUTTON_ACTIVE, m_ifShow);
}

void BecomeStrongData::CloseSelf()
{
    node()->setActive(false);
}

void BecomeStrongItem::SetName(int32_t uid, const Text& btnName)
{
    m_uid = uid;
    m_btnNameLab->setText(btnName);
}

void BecomeStrongItem::OnClick()
{
    MsgDispatch::SendMsg("BecomeStrongLogic_ClickItem", m_uid);
}
