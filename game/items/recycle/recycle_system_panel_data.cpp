/*
 * Runs the tabbed window of recycling. A tap, the opening parameter or the target button ends in
 * OnClickTabBtn, which stores the tab in msg, moves the last page away and calls showTab. That
 * brings in the tab's page and asks the server for its data, or loads the page if it is still
 * missing; adopt then keeps the loaded page and calls showTab again. Answers come back through
 * CommonLuaMsg and go to the pages that exist.
 */
#include "items/recycle/recycle_system_panel_data.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "items/recycle/item_recycle_panel_data.h"
#include "items/recycle/recycle_main_panel_data.h"
#include "items/recycle/recycle_rank_panel_data.h"
#include "items/recycle/recycling.h"
#include "messages/itemRecycle.h"
#include "net/inter_client.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

static void putOutOfSight(const Ref<Node>& page)
{
    // There is no page to move until bringIn has run for the first time.
    if (page)
        TransformUtil::SetXY(page, 2000, 2000);
}

void RecycleSystemPanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &RecycleSystemPanelData::CommonLuaMsg);
    listen(LocalMsgType::FRESH_RED_POINT, &RecycleSystemPanelData::OnRedPointFresh);
    // The node's name is handed on as the tab, so it must be one of the words that OnClickTabBtn
    // and showTab compare with.
    for (const Ref<Sprite>& tab : bg_lists)
        tab->events().click = {Ref(this),
                               [this](const Ref<Node>& tapped) { OnClickTabBtn(tapped->name()); }};
    // The event only tells of later changes, so the first state is read here.
    OnRedPointFresh();
}

void RecycleSystemPanelData::Init(const Value& param)
{
    LoggerHelper::Debug("回收界面==param-->" + (param.is<Text>() ? param.exact<Text>() : "为空"));
    startRoutine(DelayShowUI(param));
}

// Opens the tab in the next frame. By then the window has its place in the stack, and its pages
// come above it.
Routine RecycleSystemPanelData::DelayShowUI(Value param)
{
    co_await nextFrame();
    OnClickTabBtn(param);
}

void RecycleSystemPanelData::OnClickTabBtn(const Value& param)
{
    const Text tab = param.is<Text>() && param != Value("") ? param.exact<Text>() : "Main";
    // A second tap on the shown tab moves nothing and sends no request.
    if (tab == msg)
        return;
    // Returns before msg changes, so the page behind the targets stays marked and in place.
    if (tab == "Target")
        return recycling::openTargets();
    msg = tab;
    LoggerHelper::Debug("回收界面==msg-->" + msg);
    // Must come before showTab, whose bringIn overwrites lastOpenPanel.
    putOutOfSight(lastOpenPanel);
    markTab();
    showTab();
}

void RecycleSystemPanelData::markTab()
{
    for (int32_t i = 0; i < bg_lists.size(); ++i) {
        const Ref<Node> tab = bg_lists[i]->node();
        const bool isChosen = tab->name() == msg;
        ::markTab(bg_lists[i], isChosen);
        // The index sets the height: the third tab, at index 2, stands at -176. The chosen tab
        // differs from the others by 6 in x.
        TransformUtil::SetXY(tab, isChosen ? -1 : -7, -88 * float(i));
    }
}

// Shows the page of the tab. The server is asked only when the page is there to hear the answer.
void RecycleSystemPanelData::showTab()
{
    if (msg == "Main") {
        if (!mainData)
            return loadPage("recyclemainpanel", 0);
        bringIn(mainData->node());
        SendMsg(100);
    } else if (msg == "Equip" || msg == "Prop") {
        // Equip and Prop share one page. The request is made first because its nType is also the
        // parameter with which a missing page is loaded.
        const auto request = make<itemRecycle::C_S_RecyclePanel>();
        request->nType =
            msg == "Equip" ? ItemRecyclePanelData::equipment : ItemRecyclePanelData::others;
        if (!itemRecycleData)
            return loadPage("itemrecyclepanel", request->nType);
        bringIn(itemRecycleData->node());
        itemRecycleData->Init(request->nType);
        Global::SendLuaMsg(recycling::serverSystem, 101, request);
    } else if (msg == "Rank") {
        if (!rankData)
            return loadPage("recyclerankpanel", {});
        bringIn(rankData->node());
        requestEachDay(rankData,
                       [] { Global::mInterClient->GetChartInfo(recycling::rankingType, 0); });
    }
}

void RecycleSystemPanelData::loadPage(const Text& name, const Value& param)
{
    UIManager::Open(name, param, 0, paneParentl_tf, {this, &RecycleSystemPanelData::adopt});
}

// The player may have gone on to another tab while the page was loading.
void RecycleSystemPanelData::adopt(const Ref<Node>& page)
{
    putOutOfSight(page);
    // The component tells which page has arrived. Whatever is neither of the first two is taken
    // for the ranking, so a further kind of page needs its own branch before the last one.
    if (const auto home = page->component<RecycleMainPanelData>())
        mainData = home;
    else if (const auto items = page->component<ItemRecyclePanelData>())
        itemRecycleData = items;
    else
        rankData = page->component<RecycleRankPanelData>();
    showTab();
}

void RecycleSystemPanelData::bringIn(const Ref<Node>& page)
{
    TransformUtil::SetXY(page, 0, 0);
    lastOpenPanel = page;
}

void RecycleSystemPanelData::SendMsg(int32_t id)
{
    Global::SendLuaMsg(recycling::serverSystem, id);
}

void RecycleSystemPanelData::CommonLuaMsg(const WindowReply& reply)
{
    using namespace itemRecycle;
    using recycling::window;
    // Requests and answers are numbered apart: 101 is sent to ask for the recycling terms, but 101
    // received is an update of the records.
    if (mainData) {
        if (const auto home = reply.as<S_C_HomePageData>(window, 1))
            mainData->SetInfo(home);
        if (const auto log = reply.as<S_C_NotifyRecordUpdate>(window, 101))
            mainData->CreatLog(log->recordList);
    }
    if (itemRecycleData) {
        if (const auto terms = reply.as<S_C_RecyclePanel>(window, 2))
            itemRecycleData->SetInfo(terms);
        if (const auto success = reply.as<S_C_RecycleSucc>(window, 5))
            itemRecycleData->CallBackSucc(success);
        if (const auto period = reply.as<S_C_NotifyMultRecycle>(window, 100))
            itemRecycleData->SetCountDown(period);
    }
}

void RecycleSystemPanelData::OnRedPointFresh()
{
    targetRP_go->setActive(recycling::hasTargetToClaim());
}

void RecycleSystemPanelData::TargetClick()
{
    OnClickTabBtn("Target");
}

void RecycleSystemPanelData::CloseClick()
{
    // The pages were opened as panels with names of their own, so each is closed by name, and the
    // window after them.
    for (const char* panel :
         {"recyclemainpanel", "itemrecyclepanel", "recyclerankpanel", "recyclesystempanel"})
        UIManager::Close(panel);
}
