/*
 * Fills the server list panel and reports the player's choice. Init stores the chosen server and
 * the platforms, and Start builds the rows and the left buttons from them, so Init has to come
 * first. The left buttons switch between the recommended page and the pages of serverPageDic,
 * while showRows reuses its row widgets from one list to the next. A choice ends in closeThis,
 * which closes the panel and sends CHAGESERVER; the login logic listens for that and takes over
 * the server.
 */
#include "boot/login/select_list_panel_logic.h"

#include "assets/config.h"
#include "boot/login/server_item_data.h"
#include "boot/update/game_http_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

namespace LogicLibrary {

SelectListPanelLogic::SelectListPanelLogic() : ViewLogic("selectListPanel_Awake") {}

void SelectListPanelLogic::bind()
{
    listen("selectListPanel_Init", &SelectListPanelLogic::Init);
    listen("selectListPanel_Start", &SelectListPanelLogic::Start);
    listen("selectListPanel_OnDestroy", &SelectListPanelLogic::OnDestroy);
    listen("Change_Button", &SelectListPanelLogic::Change_Button);
}

void SelectListPanelLogic::Init(const ValueMap& opening)
{
    // The message is not addressed to one receiver, so a logic has to ignore the opening of a
    // panel that is not its own.
    if (opening.at("this") != Value(Data))
        return;
    // With a parameter of another type recData keeps its former value.
    if (const Value chosen = opening.at("param"); chosen.is<Ref<ServerItem>>())
        recData = chosen.exact<Ref<ServerItem>>();
    serverListInfo = GameHttpManager::ServerInfoList;
}

void SelectListPanelLogic::Start(const Ref<SelectListPanelData>& view)
{
    if (view != Data)
        return;
    Data->lastWhole->events().click = {this, &SelectListPanelLogic::OnLastClick};
    GenerateServers();
}

void SelectListPanelLogic::OnDestroy(const Ref<SelectListPanelData>& view)
{
    if (view == Data)
        unlistenAll();
}

void SelectListPanelLogic::GenerateServers()
{
    const List<int32_t> played = GameHttpManager::_instance()->roleServerIdList;
    const List<Ref<ServerItem>> servers = allServers();
    // allServers builds a new list on each call, so removing entries here leaves the platforms'
    // own lists whole.
    servers.removeIf([&](const Ref<ServerItem>& server) { return !played.contains(server->id); });
    showRows(lastServerItems, Data->lastServer_grid, servers);
    Data->lastServer_sv->resetPosition();
    InitRecommend();
    GenerateLeftArea();
}

void SelectListPanelLogic::InitRecommend()
{
    const List<Ref<ServerItem>> servers = allServers();
    servers.removeIf(
        [](const Ref<ServerItem>& server) { return server->flag != ServerItem::recommended; });
    showRows(recommendItems, Data->recommedGird, servers);
}

void SelectListPanelLogic::GenerateLeftArea()
{
    // The member is emptied before the buttons are destroyed, so a refill starts with a fresh list
    // and SetBtnState does not meet old buttons.
    for (const Ref<Node>& button : std::exchange(leftItems, {}))
        destroy(button);
    // Comes before curServerArea is set, since DragFinished uses that number as an index into
    // serverListInfo.
    if (serverListInfo.empty())
        return;
    curServerArea = 0;
    const Ref<Node> first = addLeftButton(Global::GetTip("S_L_P_L_10836"),
                                          {this, &SelectListPanelLogic::OnOneItemClick});
    for (const Text& page : GameHttpManager::_instance()->serverPageDic.keys())
        addLeftButton(page, {this, &SelectListPanelLogic::OnLeftItemClick});
    Data->leftGrid->reposition();
    // Calls the handler as a click would, so the panel opens on the recommended page with its
    // button marked.
    OnOneItemClick(first);
}

void SelectListPanelLogic::OnOneItemClick(const Ref<Node>& button)
{
    ShowRecommendPanel();
    SetBtnState(button);
}

void SelectListPanelLogic::OnLeftItemClick(const Ref<Node>& button)
{
    // The button's name is the key of its page, as addLeftButton has set it.
    const Ref<ServerPageData> page =
        GameHttpManager::_instance()->serverPageDic.get(button->name());
    if (!page)
        return;
    ShowAllPanel();
    SetBtnState(button);
    showRows(rightItems, Data->rightGrid, page->serverList);
    for (const Ref<ServerItem>& server : page->serverList)
        if (GameHttpManager::_instance()->CheckShowServerItem(server))
            server->showIsEffect = 1;
    ResetRightPosition();
}

void SelectListPanelLogic::Change_Button(const ValueMap& choice)
{
    // A message without "this" counts as meant for this panel, because Data is the default.
    if (choice.get("this", Data) != Value(Data))
        return;
    Global::OpenCloseSound();
    const int32_t tab = StringExpand::BQToInt(choice.at("num").to<Text>());
    // Stores the new tab and compares it with the former one. With showType 0, a "1" goes on and
    // switches the page; a second "1" finds 1 already stored and stops.
    if (std::exchange(showType, tab) == tab)
        return;
    if (tab == 1) {
        LoggerHelper::Debug("-------全部服务器");
        ShowAllPanel();
    } else if (tab == 0) {
        LoggerHelper::Debug("--------推荐服务器");
        ShowRecommendPanel();
    }
}

void SelectListPanelLogic::ShowRecommendPanel()
{
    Data->recommendPanel->setActive(true);
    Data->AllPanel->setActive(false);
    Data->mask_go->setActive(false);
}

void SelectListPanelLogic::ShowAllPanel()
{
    Data->recommendPanel->setActive(false);
    Data->AllPanel->setActive(true);
    Data->mask_go->setActive(true);
}

void SelectListPanelLogic::SetBtnState(const Ref<Node>& button)
{
    // Passing over all the buttons also takes the mark off the one chosen before.
    for (const Ref<Node>& item : leftItems)
        markTab(item->component<Sprite>(), item == button);
}

void SelectListPanelLogic::SetState(const Ref<Sprite>& sprite, int32_t flag)
{
    // The flag is the position in this table: 2 gives img_ddlhs and 5 gives img_ddlhse, while -1
    // or 6 leaves the sprite as it is. A new flag needs an entry at its own position.
    static constexpr const char* marks[] = {"img_ddllvse", "img_ddlhs",   "img_ddlhs",
                                            "img_ddlhs",   "img_ddllvse", "img_ddlhse"};
    if (flag >= 0 && flag < std::ssize(marks))
        sprite->setSpriteName(marks[flag]);
}

void SelectListPanelLogic::ChangeServer(const Ref<ServerItem>& server)
{
    Global::OpenCloseSound();
    if (!server)
        return;
    Global::server = config::serverVerify;
    Global::serverIP = server->ip;
    Global::serverPort = server->port;
    GameConfigManager::SetServerPath();
    // Only refreshes an address that is already stored. The entry itself is created by the login
    // logic in a demo, and removed there when the last server cannot be found.
    if (Settings::has("savedip"))
        Settings::set("savedip", server->ip);
    closeThis(server);
}

void SelectListPanelLogic::closeThis(const Ref<ServerItem>& server)
{
    UIManager::Close("serverlistpanel");
    MsgDispatch::SendMsg(LocalMsgType::CHAGESERVER, server);
}

void SelectListPanelLogic::AllServerInit()
{
    showRows(allItems, Data->allGrid, allServers());
}

void SelectListPanelLogic::DragFinished()
{
    constexpr int32_t pageLength = 30;
    const Ref<Node> view = Data->right->node();
    const Vec4 window = view->component<Panel>()->finalClipRegion();
    // Compares the lowest point of the content with the lower edge of the window, with one unit of
    // tolerance. For a window with y 0 and w 500 the limit is -251: content down to -250 has been
    // scrolled to its end, content down to -400 has not.
    const bool isAtEnd = widgetBounds(view, view).least.y >= window.y - window.w / 2 - 1;
    if (isAtEnd && curServerArea >= 0 &&
        serverListInfo[curServerArea]->server_list.size() >= nowPage) {
        nowPage += pageLength;
        RefreshRightArea();
    }
}

void SelectListPanelLogic::RefreshRightArea() {}

void SelectListPanelLogic::ResetLeftPosition()
{
    Data->left->resetPosition();
}

void SelectListPanelLogic::ResetRightPosition()
{
    Data->right->resetPosition();
}

void SelectListPanelLogic::OnLastClick()
{
    ChangeServer(lastData);
}

void SelectListPanelLogic::OnRecClick()
{
    // Does not set the global address as ChangeServer does; the login logic publishes the server
    // when it gets the message.
    closeThis(recData);
}

List<Ref<ServerItem>> SelectListPanelLogic::allServers() const
{
    List<Ref<ServerItem>> servers;
    for (const Ref<ServerInfo>& platform : serverListInfo)
        servers.addAll(platform->server_list);
    return servers;
}

// Shows a row for each server that this player may see. Rows that are left over stay, but hidden.
void SelectListPanelLogic::showRows(const Rows& rows, const Ref<Grid>& grid,
                                    const List<Ref<ServerItem>>& servers)
{
    // Counts the visible servers, not all those passed in. With five rows from before and three
    // visible servers, rows 0 to 2 are filled again and rows 3 and 4 hidden; seven servers would
    // add two rows, which stay in the caller's list for the next call.
    int used = 0;
    for (const Ref<ServerItem>& server : servers) {
        if (!GameHttpManager::_instance()->CheckShowServerItem(server))
            continue;
        if (used == rows.size())
            rows.add(Global::AddWidget<ServerItemData>(grid->node(),
                                                       Data->recommedItemBlueprint->node()));
        const Ref<ServerItemData> row = rows[used++];
        // A reused row still has the name and state of its former server, so both are set each
        // time.
        row->node()->setName("server_" + std::to_string(server->id));
        row->node()->setActive(true);
        row->InitData(server);
    }
    while (used < rows.size())
        rows[used++]->node()->setActive(false);
    // Laid out last, when it is settled which rows are shown.
    grid->reposition();
}

Ref<Node> SelectListPanelLogic::addLeftButton(const Text& caption, const Callback<Ref<Node>>& click)
{
    const Ref<Node> button = Global::AddWidget(Data->leftGrid->node(), Data->leftItemPref);
    // The name is more than a label: OnLeftItemClick looks up the page by it, so it must equal the
    // key in serverPageDic.
    button->setName(caption);
    button->below<Label>(true)->setText(caption);
    button->events().click = click;
    leftItems.add(button);
    return button;
}

}
