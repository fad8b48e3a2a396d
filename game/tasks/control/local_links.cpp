/*
 * Runs the links of the form "local_ACTION_...". runLocal leads to Link_local, which finds the
 * action in localActions and opens its function or calls its handler, and passes unknown actions
 * to LocalActionParse. The same table tells links.cpp which actions a player's line may run. Some
 * handlers only put a new link together: the one for "taskp2pos" sends a "goto" link through
 * ParseLinkText again, and the one for "openui" builds the parts that LocalActionParse expects.
 */
#include "core/ask_game.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "economy/recharge/open_recharge.h"
#include "items/tips/item_tip.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tasks/control/link.h"
#include "tasks/model/task_data.h"
#include "tasks/xml_data_parse.h"
#include "ui/dialog/confirm_window.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

// Says whose links may run an action. PlayersToo also admits those in lines that players wrote.
enum LinkAuthor { SystemOnly, PlayersToo };

// A row has either a handler or a function. "treasurefind" has neither, so it does nothing, but
// being listed keeps it from LocalActionParse.
struct LocalAction {
    std::string_view name;
    // Counts "local" and the action too: 3 leaves room for one argument. It is checked only for
    // handlers, while a row with a function opens it whatever the length of the link.
    int32_t leastParts;
    LinkAuthor author;
    void (XmlDataParse::*run)(const ParsedLink&);
    int32_t function = 0;  // if it isn't 0, the action opens this function
};

// clang-format off
constexpr LocalAction localActions[] = {
    {"close",        2, SystemOnly, &XmlDataParse::Link_local_close},
    {"concern",      3, PlayersToo, &XmlDataParse::Link_local_concern},
    {"congzi",       2, SystemOnly, &XmlDataParse::Link_local_congzi},
    {"crossworship", 2, SystemOnly, &XmlDataParse::Link_local_crossworship},
    {"depotin",      2, SystemOnly, nullptr, 1042},
    {"depotout",     2, SystemOnly, nullptr, 1042},
    {"exit",         2, SystemOnly, &XmlDataParse::Link_local_exit},
    {"flower",       4, PlayersToo, &XmlDataParse::Link_local_flower},
    {"goodsTips",    3, PlayersToo, &XmlDataParse::newShowItemTips},
    {"goto",         2, SystemOnly, &XmlDataParse::Link_local_goto},
    {"gotopos",      2, SystemOnly, &XmlDataParse::Link_local_goto},
    {"GPS",          5, PlayersToo, &XmlDataParse::Link_local_GPS},
    {"lxjy",         2, SystemOnly, nullptr, 1118},
    {"name",         3, PlayersToo, &XmlDataParse::Link_local_name},
    {"openui",       3, SystemOnly, &XmlDataParse::Link_local_openui},
    {"shop",         2, SystemOnly, &XmlDataParse::Link_local_shop},
    {"slavemine",    4, SystemOnly, &XmlDataParse::Link_local_slavemine},
    {"taskp2pos",    2, SystemOnly, &XmlDataParse::Link_local_taskp2pos},
    {"tipitm",       3, PlayersToo, &XmlDataParse::Link_local_tipitm},
    {"tips",         3, SystemOnly, &XmlDataParse::Link_local_tips},
    {"treasuredig",  2, SystemOnly, nullptr, 1032},
    {"treasurefind", 2, SystemOnly, nullptr},
    {"treasuremap",  2, SystemOnly, &XmlDataParse::Link_treasuremap},
    {"useitem",      3, SystemOnly, &XmlDataParse::Link_local_useitem},
    {"vip",          2, SystemOnly, nullptr, 1108},
    {"vshop",        2, SystemOnly, &XmlDataParse::Link_local_vshop},
    {"xz",           3, SystemOnly, &XmlDataParse::Link_local_xz},
};
// clang-format on

// A "GPS" link doesn't lead to maps whose id contains one of these texts.
constexpr std::string_view closedMaps[] = {"fb3", "bosstz", "ryzt", "tmzc", "wgfd",
                                           "gj",  "jcyx",   "sc",   "schg", "fb4",
                                           "pk1", "bsmz",   "lwc",  "zd4c", "shenmiandian"};

const LocalAction* localActionNamed(const Text& name)
{
    const auto found = std::ranges::find(localActions, name, &LocalAction::name);
    return found == std::end(localActions) ? nullptr : found;
}

}

// An action that isn't in the table isn't for players. So a player's line can't open panels
// through LocalActionParse with a link such as "local_role_panel".
bool localActionIsForPlayers(const Text& action)
{
    const LocalAction* known = localActionNamed(action);
    return known && known->author == PlayersToo;
}

// Returns the name in a link of the kind "local_name_NAME", and nothing for all others.
static Text nameIn(const ParsedLink& link)
{
    // The name is cut from the body, since it may contain "_" itself: "local_name_A_B" gives
    // "A_B", while part 2 would be just "A".
    return link[1] == "name" ? replaceAll(link.body, "local_name_", "") : "";
}

void XmlDataParse::runLocal(const ParsedLink& link)
{
    Link_local(link, link.label, link.isFromDetect, link.body, nameIn(link));
}

void XmlDataParse::Link_local(const ParsedLink& link, const Text&, bool, const Text&, const Text&)
{
    // The function is looked at before the handler, so a row that had both would only open its
    // function.
    const LocalAction* action = localActionNamed(link[1]);
    if (!action)
        LocalActionParse(link.parts, link.isFromDetect);
    else if (action->function != 0)
        SystemOpenUtil::OpenPanel(action->function);
    else if (action->run && link.size() >= action->leastParts)
        (this->*action->run)(link);
}

// Walks to the place of the link "local_taskp2pos_MAP_X_Y_TARGET". The link may also name three
// places on the map, "MAP_X_Y_X_Y_X_Y_TARGET". The task's second parameter then says which of them
// counts.
void XmlDataParse::Link_local_taskp2pos(const ParsedLink& link)
{
    const Ref<TaskData> task = mTaskMap.get(DisplayMap::mIsDoingTaskID);
    // Six parts are "local", the action, the map, one X and Y, and the target. Two more places
    // make ten. Other lengths are ignored, as is a link without a current task.
    if (!task || (link.size() != 6 && link.size() != 10))
        return;
    const int32_t choice = link.size() == 6 ? 1 : task->mParam_2;
    // Another number would make the loop below pick parts that aren't a place.
    if (!isWithin(choice, 1, 3))
        return;
    Text walk = "event:local_goto";
    // The places begin at part 3 and take two parts each. For choice 2 the loop takes parts 2, 5,
    // 6 and 9: the map, the second X and Y, and the target.
    for (const int32_t part : {2, 2 * choice + 1, 2 * choice + 2, link.size() - 1}) {
        // With an empty part the new link would lack a piece of its place or its target, so the
        // walk is given up.
        if (link[part].empty())
            return;
        walk += "_" + link[part];
    }
    ParseLinkText(walk);
}

void XmlDataParse::Link_local_close(const ParsedLink&)
{
    closeDialogue();
}

void XmlDataParse::Link_local_xz(const ParsedLink& link)
{
    DisplayMap::mShowXunzhang = isShowItem = true;
    // The link gives only the first field of this text. The others are fixed.
    ItemAttr = link[2] + ",0,0,20000,20000,1,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,-1";
}

void XmlDataParse::Link_local_tips(const ParsedLink& link)
{
    MsgDispatch::SendMsg("PubHelp_ShowHelp", link.number(2), true);
}

void XmlDataParse::Link_local_GPS(const ParsedLink& link)
{
    // A part of the id is enough, so "fb3" also closes a map called "xfb31". Here the map that the
    // link leads to counts, while the next check asks where the hero is and wants the exact id.
    if (std::ranges::any_of(closedMaps, [&](auto part) { return holds(link[2], part); }))
        return Global::FindRoadTip(Global::FindRoadTips5);
    if (world::mapId() == "pk1")
        return Global::FindRoadTip(Global::FindRoadTips6);
    // The whole body is kept here, while the server is sent only the map and the place:
    // "local_GPS_m1_10_20" becomes "m1#10#20".
    mGPSPosMsg = link.body;
    Global::SendLuaMsg("ClientOperThroughServer", 400, link[2] + "#" + link[3] + "#" + link[4]);
}

void XmlDataParse::Link_local_name(const ParsedLink& link)
{
    if (const Text name = nameIn(link); !name.empty())
        MsgDispatch::SendMsg(LocalMsgType::CHAT_SHOW_NAME, name);
}

void XmlDataParse::Link_local_shop(const ParsedLink& link)
{
    closeDialogue();
    // With a third part the link is an answer to the NPC, and no shop is asked for.
    if (link.size() >= 3)
        return Global::mInterClient->NpcTalk(mCurNpcID, link[2], 0, 0);
    // Whether the player sells is read from the link's label, not from its parts, and is stored
    // before the shop is requested.
    mIsSell = IsSell(link.label);
    Global::mInterClient->NpcShop(mCurNpcID, 0);
}

void XmlDataParse::Link_local_congzi(const ParsedLink&)
{
    openRecharge();
}

void XmlDataParse::Link_local_tipitm(const ParsedLink& link)
{
    MsgDispatch::SendMsg(LocalMsgType::CHAT_SHOW_ITEM_TIP, link[2]);
}

// Reports an item of the bag as if it had just come in, so that the player is offered to use it.
void XmlDataParse::Link_local_useitem(const ParsedLink& link)
{
    // Only the first matching item is reported, even if the bag holds several of that type. If
    // there is none, nothing happens.
    for (const auto& entry : Global::mInterClient->BagItemDic)
        if (const InterMsg::InterItem& item = *entry.value; item.mTypeID == link.number(2)) {
            const ChangedItem change{.position = item.mPosition,
                                     .typeId = item.mTypeID,
                                     .showFlags = 1,
                                     .fromServer = false};
            return MsgDispatch::SendMsg(InterMsg::InterProtocol::cNotifyItemChange, change.toMap(),
                                        true);
        }
}

// Serves both "goto" and "gotopos". During a guide the old orders are still dropped, but no new
// walk begins. DoGotoCommand receives all the parts, including "local" and the action.
void XmlDataParse::Link_local_goto(const ParsedLink& link)
{
    dropOrdersButTask();
    if (!Game::isGuiding())
        DisplayMap::DoGotoCommand(link.parts);
}

void XmlDataParse::Link_local_crossworship(const ParsedLink& link)
{
    constexpr int32_t crossServerWorship = 26;
    // Only the bare link counts. With a further part it does nothing.
    if (link.size() == 2)
        SystemOpenUtil::EnterActivity(crossServerWorship);
}

void XmlDataParse::Link_local_exit(const ParsedLink&)
{
    // Only the content is hidden. The window object stays.
    if (ConfirmWindow::Instance)
        ConfirmWindow::Instance->mContent->setActive(false);
}

void XmlDataParse::Link_local_slavemine(const ParsedLink& link)
{
    if (link[2] == "res")
        ItemTip{.type = link.number(3)}.showNext();
}

void XmlDataParse::Link_local_vshop(const ParsedLink&)
{
    Global::mInterClient->VcoinShopList(0, 0);
}

void XmlDataParse::Link_local_openui(const ParsedLink& link)
{
    // Brings the link into the order that LocalActionParse reads: "local_openui_role" becomes
    // "local", "role", "panel". An optional fourth part keeps its place behind them.
    const List<Text> parts{"local", link[2], "panel"};
    if (link.size() > 3)
        parts.add(link[3]);
    LocalActionParse(parts, link.isFromDetect);
}
