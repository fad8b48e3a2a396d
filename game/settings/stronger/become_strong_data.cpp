/*
 * Fills a list with entries, reacts to a tap on one of them and closes the list after a while.
 * InitData takes over the entries, redraws the rows and starts the countdown. A tapped row sends
 * its id over the event bus to OnClickItem, which closes the list and then opens a panel or uses
 * an item. InitData clears earlier entries, so AddChangeStrongBtn has to come after it.
 */
#include "settings/stronger/become_strong_data.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "items/item_util.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "ui/kit/show_rows.h"
#include "ui/red_points/red_point_tips_data.h"

#include <algorithm>

using FunctionId::strongerGuide;

void BecomeStrongData::onCreate()
{
    listen("BecomeStrongLogic_ClickItem", &BecomeStrongData::OnClickItem);
    CloseSelf();
}

void BecomeStrongData::onDestroy()
{
    MsgDispatch::SendMsg("BecomeStrongLogic_OnDestroy", {}, true);
}

void BecomeStrongData::InitData(const Map<int32_t, Text>& entries)
{
    m_mask->setPosition({});
    shownEntries.clear();
    for (const auto& [id, name, _] : entries)
        if (CanAddItem(id))
            shownEntries.set(id, name);
    showEntries();
    m_gou->setEnabled(!m_ifShow);
    StartCountTime();
}

void BecomeStrongData::StartCountTime()
{
    autoHide.start(Close());
}

bool BecomeStrongData::CanAddItem(int32_t id) const
{
    return id != strongerGuide;
}

void BecomeStrongData::AddChangeStrongBtn()
{
    // This goes past the filter of CanAddItem. A second call replaces the entry instead of adding
    // another row.
    shownEntries.set(strongerGuide, Global::GetTip("D_C_L_10787"));
    showEntries();
}

void BecomeStrongData::OnClickItem(int32_t id)
{
    CloseSelf();
    // Every id but useItem is passed on as a function to open. If the bag has no strengthItem, the
    // tap just closes the list.
    if (id != useItem)
        SystemOpenUtil::OpenPanel(id);
    else if (const Ref<InterMsg::InterItem> item = ItemUtil::GetItemInBag(strengthItem))
        Global::mInterClient->BagUseItem(item->mPosition, strengthItem, 1, 0, 0);
}

void BecomeStrongData::OnClickStrengthen()
{
    Global::PlayTabSound();
    if (SystemOpenUtil::CheckSystemOpen(strongerGuide) && isFunctionOpen(strongerGuide))
        OnClickItem(strongerGuide);
}

void BecomeStrongData::ClickGouXuan()
{
    m_ifShow = !m_ifShow;
    // The tick shows the opposite of m_ifShow: the first click makes it false, shows the tick and
    // sends false.
    m_gou->setEnabled(!m_ifShow);
    MsgDispatch::SendMsg(LocalMsgType::SET_BECOME_STRONG_BUTTON_ACTIVE, m_ifShow);
}

void BecomeStrongData::CloseSelf()
{
    node()->setActive(false);
}

void BecomeStrongData::showEntries()
{
    showRows(m_itemGrid, m_becomeStrongItem, shownEntries.keys(),
             [this](BecomeStrongItem& row, int32_t id) { row.SetName(id, shownEntries.at(id)); });
    m_scrollView->resetPosition();
    fitGround();
}

void BecomeStrongData::fitGround()
{
    constexpr int32_t rowsInView = 3, rowHeight = 46, fullHeight = 262;
    // With one entry, two of the three rows are spare: 2 * 46 = 92, so the ground is 170 high and
    // the rows sit at -46. From three entries on nothing is spare, which gives 262 and 46.
    const int32_t spare = rowHeight * std::max(rowsInView - shownEntries.size(), 0);
    m_ground->setHeight(fullHeight - spare);
    m_rows->setLocalPosition({0, float(rowHeight - spare)});
}

Routine BecomeStrongData::Close()
{
    co_await realSeconds(m_autoHideTime);
    CloseSelf();
}

void BecomeStrongItem::onCreate()
{
    listen(LocalMsgType::FRESH_RED_POINT, &BecomeStrongItem::FreshRedPointState);
}

void BecomeStrongItem::SetName(int32_t uid, const Text& btnName)
{
    m_uid = uid;
    m_btnNameLab->setText(btnName);
    FreshRedPointState();
}

void BecomeStrongItem::OnClick()
{
    MsgDispatch::SendMsg("BecomeStrongLogic_ClickItem", m_uid);
}

void BecomeStrongItem::FreshRedPointState() {}

void BecomeStrongItem::ShowRedPointState()
{
    // The id is 0 until SetName has run.
    if (m_uid > 0)
        redPointGo->setActive(RedPointTipsData::HasRedPoint(m_uid));
}
