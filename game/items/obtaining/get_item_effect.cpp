/*
 * Keeps a queue of shows and plays them one at a time. Messages add awards and draws at the back,
 * and a show that is alone in the queue starts at once. Its routine fills the grid, while a
 * countdown runs beside it. A click, the countdown or leaving the map leads to end, which clears
 * the panel, drops the finished shows and starts the next one.
 */
#include "items/obtaining/get_item_effect.h"

#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/pub_item_init_data.h"
#include "items/obtaining/get_item.h"
#include "messages/DisItem.h"
#include "net/client_state.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

void GetItemEffect::onCreate()
{
    using InterMsg::InterProtocol;
    listen(InterProtocol::cResCommonLuaMsg, &GetItemEffect::CommonLuaMsg);
    listen("GetItemEffect_ShowAward", &GetItemEffect::ShowAward);
    listen(InterProtocol::cNotifyMapLeave, &GetItemEffect::Close);
    listen(LocalMsgType::ResetGameData, &GetItemEffect::Close);
}

void GetItemEffect::onStart()
{
    startRoutine(goToForeground());
}

Routine GetItemEffect::goToForeground()
{
    co_await realSeconds(0.05);
    UIManager::ChangeSpecificLayer(node(), UILayerType::Foreground);
}

void GetItemEffect::CommonLuaMsg(const WindowReply& reply)
{
    constexpr int32_t window = 84;
    if (reply.windowid != window)
        return;
    LoggerHelper::Debug(fmt::format("{}talk{}", reply.windowid, reply.talkid));
    if (const auto award = reply.as<DisItem::DisplayPanel>(window, 1))
        ShowAward(award);
    else if (const auto draw = reply.as<DisItem::DisplayPanel>(window, 2))
        ShowDraw(draw, 1.2);  // the panel on which the player has drawn plays its own effect first
}

void GetItemEffect::ShowAward(const Ref<DisItem::DisplayPanel>& award)
{
    // Only the last show can be joined, which keeps the order of arrival. After an award and a
    // draw, a new award makes a third show; one more award joins that third one.
    if (shows.empty() || shows.back().draw)
        shows.push_back({});
    shows.back().award.addAll(award->listRealGet);
    // If this award is already open, it is started again for the new items. One that waits behind
    // another show is only filled up.
    if (shows.size() == 1)
        next();
}

void GetItemEffect::ShowDraw(const Ref<DisItem::DisplayPanel>& draw, double afterSeconds)
{
    // The icons are requested now, so they can load while the show waits for its turn.
    shows.push_back({{}, draw, Clock::realTime() + afterSeconds, fetchIcons(draw)});
    if (shows.size() == 1)
        next();
}

// The floating notices tell of the same items, so they wait until the show has ended.
void GetItemEffect::next()
{
    if (shows.empty())
        return;
    MsgDispatch::SendMsg("ChatMessage_ChangeTreeDoAnim", true, true);
    showing.start(shows.front().draw ? showDraw() : showAward());
}

// Shows the items of an award one after another. If more items join an open award, the old ones are
// shown again with them.
Routine GetItemEffect::showAward()
{
    open();
    allowClosing(false);
    co_await seconds(0.3);
    const List<Ref<Node>> added;
    // The items are taken out of the show as their icons are made. If the routine is started
    // again, only the newcomers are made, and the older icons are still in the grid.
    for (const Ref<DisItem::ItemInfo>& item : std::exchange(shows.front().award, {}))
        added.add(PubItemInitData::createFor(
                      ItemParam::BuildItemParam(mGrid->node(), item->nItemId, item->nCount))
                      ->node());
    arrange();
    for (const Ref<Node>& icon : added)
        icon->setActive(false);

    // This goes through the whole grid, so icons from before a restart shake again too.
    for (const Ref<Node>& icon : mGrid->node()->children()) {
        icon->setActive(true);
        Global::DoShake(icon);
        co_await seconds(0.1);
    }
    // While the items appeared, the list was shorter, and a touch may have moved it.
    ItemSv->confine(false);
    co_await seconds(0.3);
    allowClosing(true);
}

Routine GetItemEffect::showDraw()
{
    // The reference holds while more shows are queued, as push_back on a deque leaves its elements
    // in place. Before the front is erased, end stops this routine.
    const Show& show = shows.front();
    // Both must be met: the time has come and no icon is awaited. The cells look up their icons
    // when they are drawn and don't wait for them.
    while (Clock::realTime() < show.earliest || !show.awaitedIcons.empty())
        co_await nextFrame();
    open();
    for (const Ref<DisItem::ItemInfo>& won : show.draw->listRealGet)
        Global::AddWidget<GetItem>(mGrid->node(), cellBlueprint->node())
            ->Init(won, show.draw, this);
    arrange();
    allowClosing(true);
}

// Loads the icons of all items of the draw. Returns the types whose icons are still awaited; this
// list empties as they come. An icon that can't be loaded is taken off it too.
List<int32_t> GetItemEffect::fetchIcons(const Ref<DisItem::DisplayPanel>& draw)
{
    // The copy keeps the prizes out of the draw's own list, from which the cells pick what
    // flickers by.
    const List<Ref<DisItem::ItemInfo>> items = draw->listAllItem.clone();
    items.addAll(draw->listRealGet);
    const List<int32_t> awaited;
    for (const Ref<DisItem::ItemInfo>& item : items) {
        const int32_t type = item->nItemId;
        const auto definition = ClientState::TryGetItemDesp(type);
        // Each type is requested once per draw: for types 5, 7 and 5, only 5 and 7 are awaited.
        // Unknown types and icons from former draws need no request.
        if (!definition || allicons.has(type) || awaited.contains(type))
            continue;
        // The type is listed before the request goes out, so an answer that came at once would
        // still find it to remove.
        awaited.add(type);
        const auto request = make<UITextureParam>(node());
        request->texturePath = fmt::format("data/i/{}", definition->DB->_icon_id);
        request->loadFailedAction = [awaited, type] { awaited.remove(type); };
        request->loadDoneAction = {
            Ref(this), [=, this, path = request->texturePath](const Ref<Texture>& icon) {
                keepIcon(type, path, icon);
                awaited.remove(type);
            }};
        UITextureManager::Instance().LoadTexture(request);
    }
    return awaited;
}

void GetItemEffect::keepIcon(int32_t typeId, const Text& path, const Ref<Texture>& icon)
{
    // Two queued draws may both have asked for this type, as neither list knows of the other. The
    // first icon is kept and the second is given back at once.
    if (allicons.has(typeId))
        return UITextureManager::Instance().ClearTexture(path);
    allicons.set(typeId, icon);
    allIconsStr.add(path);
}

void GetItemEffect::open()
{
    mObj->setActive(true);
    // Every opening starts the count anew, so an award that is joined gets its full time again.
    mCountTimeCor.start(countDown());
    UIManager::AddOtherPanelLayer(node(), false, 1000);
    glitter.show("tongyong_effect", effectSpr);
}

void GetItemEffect::arrange()
{
    mGrid->reposition();
    ItemSv->resetPosition();
}

Routine GetItemEffect::countDown()
{
    // The texts run from 15 to 0 with a second after each, so the show ends after about 16
    // seconds.
    for (int32_t left = 15; left >= 0; --left) {
        mBtnTimeLab->setText(Global::GetTip("G_I_E_11315", left));
        co_await realSeconds(1);
    }
    // Nothing may follow this, since end stops the countdown itself. It does not ask canClose.
    end(1);
}

void GetItemEffect::allowClosing(bool isAllowed)
{
    canClose = isAllowed;
    btnGo->setActive(isAllowed);
}

void GetItemEffect::Close_Click()
{
    if (!canClose)
        return;
    Global::OpenCloseSound();
    end(1);
}

void GetItemEffect::Close()
{
    // Waiting shows are dropped along with the open one. With an empty queue, this only tidies the
    // panel.
    end(shows.size());
}

// `count` must not exceed the number of shows. The calls with 1 keep to this, as the countdown and
// canClose are active only while a show is open.
void GetItemEffect::end(size_t count)
{
    showing.stop();
    mCountTimeCor.stop();
    UIManager::RemoveOtherPanelLayer(node());
    MsgDispatch::SendMsg("ChatMessage_ChangeTreeDoAnim", false, true);
    mObj->setActive(false);
    allowClosing(false);
    for (const Ref<Node>& cell : mGrid->node()->children())
        destroy(cell);

    const auto last = shows.begin() + ptrdiff_t(count);
    // This has to be asked before the shows are erased. Several draws that end together send one
    // message.
    const bool endsDraw =
        std::any_of(shows.begin(), last, [](const Show& show) { return bool(show.draw); });
    shows.erase(shows.begin(), last);
    if (endsDraw)
        MsgDispatch::SendMsg("TreasureEffect_StartOver");
    next();
}

void GetItemEffect::onDisable()
{
    UIManager::RemoveOtherPanelLayer(node());
}

void GetItemEffect::onDestroy()
{
    // Icons stay loaded from one draw to the next and are given back only here, once for each path
    // that was kept.
    for (const Text& path : allIconsStr)
        UITextureManager::Instance().ClearTexture(path);
}
