/*
 * Runs the links of dialogues, tasks and chat lines. ParseLinkText splits a link, finds its first
 * part in linkKinds and calls that row's handler if the link has enough parts. GotoTheTarget comes
 * before it where the hero must first stop gathering and sitting, and runPlayersLink comes before
 * that to let through only what isForPlayers admits. The handlers send requests to the server,
 * open panels or store a destination in DisplayMap and in the members of XmlDataParse before the
 * hero sets out.
 */
#include "actors/hero/player3d_main.h"
#include "actors/sitting/sitting.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "economy/vip/vip_data.h"
#include "engine/platform/device.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "tasks/business/run_business_task_panel_logic.h"
#include "tasks/control/link.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/plants/tools_plant_loader.h"

namespace {

// A row of the table of links. leastParts counts the kind itself, so 2 means the kind and one
// argument. Handlers may still ask for parts beyond that number, since these read as empty or 0.
struct LinkKind {
    std::string_view name;
    int32_t leastParts;
    bool (*isForPlayers)(const Text& firstArgument);  // may a line that a player wrote run it?
    void (XmlDataParse::*run)(const ParsedLink&);
};

// clang-format off
bool never(const Text&)            { return false; }
bool always(const Text&)           { return true; }
// The argument is the part right behind the kind, so of the "join" links a player's line can run
// only "join_group".
bool onlyGroup(const Text& what)   { return what == "group"; }
bool onlyAid(const Text& what)     { return what == "taskRunBusiness"; }

// Names are compared as a whole, so the order of the rows doesn't matter. The "local" row leaves
// the question of players to localActionIsForPlayers, which decides for each action.
constexpr LinkKind linkKinds[] = {
    {"answer",     2, never,                   &XmlDataParse::Link_answer},
    {"click",      2, never,                   &XmlDataParse::Link_clienttalk},
    {"clienttalk", 2, never,                   &XmlDataParse::Link_clienttalk},
    {"fly",        4, never,                   &XmlDataParse::Link_fly},
    {"itemtalk",   2, never,                   &XmlDataParse::Link_itemtalk},
    {"join",       2, onlyGroup,               &XmlDataParse::Link_join},
    {"liveauto",   3, never,                   &XmlDataParse::Link_liveauto},
    {"local",      2, localActionIsForPlayers, &XmlDataParse::runLocal},
    {"loot",       2, never,                   &XmlDataParse::Link_loot},
    {"lua",        3, never,                   &XmlDataParse::Link_lua},
    {"open",       2, never,                   &XmlDataParse::Link_open},
    {"playertalk", 2, never,                   &XmlDataParse::Link_playertalk},
    {"qianghua",   2, never,                   &XmlDataParse::Link_qianghua},
    {"redpacket",  2, always,                  &XmlDataParse::Link_redpacket},
    {"req",        2, onlyAid,                 &XmlDataParse::Link_req},
    {"shenqi",     2, never,                   &XmlDataParse::Link_shenqi},
    {"talk",       2, never,                   &XmlDataParse::Link_talk},
    {"urllink",    2, never,                   &XmlDataParse::Link_urllink},
};
// clang-format on

constexpr std::string_view linksIntoFights[] = {
    "event:talk_jrboss1",    "event:talk_jrboss33", "event:talk_jrjyfb",
    "event:itemtalk_jrjyfb", "event:talk_goumai",   "event:talk_vipjr",
    "event:talk_151",        "event:talk_152",      "event:talk_jrtdfb"};

constexpr std::pair<std::string_view, const char*> itemTalkTitles[] = {{"zzgj", "X_D_P_11448"},
                                                                       {"boss", "X_D_P_11449"},
                                                                       {"bsmz", "X_D_P_11450"},
                                                                       {"qhsj", "X_D_P_11451"}};

// The names are matched with their case. "liveauto_open_SJBOSS" opens function 1103, while three
// of the five names lead to 1009.
constexpr std::pair<std::string_view, int32_t> bossFunctions[] = {
    {"JYBOSS", 1009}, {"SJBOSS", 1103}, {"VIPBOSS", 1107}, {"FYBOSS", 1009}, {"GRBOSS", 1009}};

// Returns a row of the constant table, which the caller doesn't own, or null if the kind is
// unknown.
const LinkKind* kindOf(const ParsedLink& link)
{
    const auto found = std::ranges::find(linkKinds, link[0], &LinkKind::name);
    return found == std::end(linkKinds) ? nullptr : found;
}

// Looks only at the first 50 slots. Empty slots are passed over, and without a hero the answer is
// false.
bool carriesTravelPass()
{
    constexpr int32_t travelPass = 19067, slotsLookedAt = 50;
    for (int32_t slot = 0; world::self() && slot < slotsLookedAt; ++slot)
        if (const auto item = world::self()->mItems.get(slot); item && item->mTypeID == travelPass)
            return true;
    return false;
}

// Turns the links "autovip_goto" and "autovippop_goto" into plain walks. The latter also offers VIP
// to a player who has neither that nor a travel pass.
Text asPlainWalk(const Text& link)
{
    // "event:autovippop_goto_m1" becomes "event:local_goto_m1", so the link is then found as kind
    // "local" with the action "goto". Neither of the two old beginnings contains the other, so one
    // replacement can't spoil the other.
    constexpr std::string_view withOffer = "event:autovippop_goto", walk = "event:local_goto";
    // The offer doesn't hold up the walk, which is returned in either case.
    if (VIPData::VIPTIME < 1 && holds(link, withOffer) && !carriesTravelPass())
        MsgDispatch::SendMsg(LocalMsgType::BUYVIPPANEL, 2);
    return replaceAll(replaceAll(link, withOffer, walk), "event:autovip_goto", walk);
}

// Shared by the "join", "open" and "loot" links, which differ only in the function they pass. Any
// argument but "slavemine" is ignored. If the mines aren't open yet, SlaveMineLink tells the
// player why.
void openPetMines(const ParsedLink& link, int32_t function)
{
    if (link[1] != "slavemine")
        return;
    if (isFunctionOpen(FunctionId::petMines))
        SystemOpenUtil::OpenPanel(function);
    else
        XmlDataParse::SlaveMineLink();
}

}

void XmlDataParse::ParseLinkText(const Text& link_text, const Text& label_text, bool, int32_t seed,
                                 bool openfromdetect)
{
    LoggerHelper::Debug("测试idParseLinkText----------------->>link_text:" + link_text +
                        "?      label_text: " + label_text);
    if (link_text.empty())
        return;
    // The whole link must match, and it is compared before asPlainWalk may change it. Other links
    // leave the flag as it is.
    if (std::ranges::count(linksIntoFights, link_text))
        DisplayMap::mFlyToFight = true;
    // The rewriting must come before the split, since the kind is taken from the first part.
    ParsedLink link = ParsedLink::of(asPlainWalk(link_text));
    link.label = label_text;
    link.seed = seed;
    link.isFromDetect = openfromdetect;
    // Only an unknown kind goes to HotLuaParseLinkText. A known kind with too few parts is dropped
    // without a message.
    if (const LinkKind* kind = kindOf(link); !kind)
        HotLuaParseLinkText(link.parts);
    else if (link.size() >= kind->leastParts)
        (this->*kind->run)(link);
}

// Returns whether the hero already gathers or fights the target of the link. If the player taps his
// task again, the hero must go on with that, since the link would make him begin anew.
static bool isBusyWithTargetOf(const Text& link)
{
    const Ref<DisplayPixesObject> target = herosTarget();
    const bool isGathering = DisplayMap::mPlantLoading && DisplayMap::mPlantLoading->mShowLoading;
    // The target's id must equal a whole part of the link: "npc5" is found in
    // "local_goto_m1_10_20_npc5", but not in a link that ends in "npc51". Links that players may
    // write don't count as busy, so they run even if they name the target.
    return target && !target->isDie && !XmlDataParse::isForPlayers(link) &&
           (isGathering || DisplayMap::mAutoFightState == DisplayMap::fightingTarget) &&
           ParsedLink::of(link).parts.contains(target->mUniqueID);
}

void XmlDataParse::GotoTheTarget(const Text& link_text)
{
    if (isBusyWithTargetOf(link_text))
        return;
    // This must come after the check above, which would otherwise no longer see the gathering that
    // it is meant to keep going.
    stopGathering();
    if (DisplayMap::mIsSitting) {
        SittingData::CanelSitting();
        DisplayMap::mIsSitting = false;
    }
    ParseLinkText(link_text);
}

// Unknown kinds give false, so a player's line doesn't reach HotLuaParseLinkText by this way. The
// body begins behind the link's own "event:", so finding that text in it means that a second link
// is tucked inside, and the whole link is refused.
bool XmlDataParse::isForPlayers(const Text& link_text)
{
    const ParsedLink link = ParsedLink::of(link_text);
    const LinkKind* kind = kindOf(link);
    const bool hidesAnother = holds(link.body, "event:");
    return kind && kind->isForPlayers(link[1]) && !hidesAnother;
}

// A link that passes also ends the hero's gathering and sitting, because it goes on through
// GotoTheTarget. One that doesn't pass is only logged.
void XmlDataParse::runPlayersLink(const Text& link_text)
{
    if (isForPlayers(link_text))
        GotoTheTarget(link_text);
    else
        LoggerHelper::Debug("A player's line may not run the link " + link_text);
}

void XmlDataParse::HotLuaParseLinkText(const List<Text>&) {}

void XmlDataParse::Link_talk(const ParsedLink& link)
{
    closeDialogue();
    // The third part is optional and is sent as 0 if it is missing.
    Global::mInterClient->NpcTalk(mCurNpcID, link[1], link.number(2), 0);
    // The text may stand anywhere in the answer. Such an answer also stops the automatic fight and
    // sends the answer "100" after the first one.
    if (holds(link[1], "gmtm")) {
        DisplayMap::mAutoFightState = DisplayMap::notFighting;
        Global::mInterClient->NpcTalk(mCurNpcID, "100", 0, 0);
    }
}

void XmlDataParse::Link_answer(const ParsedLink& link)
{
    Global::mInterClient->NpcTalk(mCurNpcID, link[1], 0, 0);
}

// The seed comes from the call of ParseLinkText, whereas Link_itemtalk sends the mSeed kept in
// this object.
void XmlDataParse::Link_playertalk(const ParsedLink& link)
{
    Global::mInterClient->PlayerTalk(link.seed, link[1]);
}

void XmlDataParse::Link_itemtalk(const ParsedLink& link)
{
    // An answer without a title leaves mTalkNPCName as it was.
    for (const auto& [answer, titleKey] : itemTalkTitles)
        if (answer == link[1])
            mTalkNPCName = Global::GetTip(titleKey);
    Global::mInterClient->ItemTalk(mItemID, mSeed, link[1]);
    closeDialogue();
}

void XmlDataParse::Link_clienttalk(const ParsedLink& link)
{
    closeDialogue();
    Global::mInterClient->ServerScript(link[1]);
}

void XmlDataParse::Link_join(const ParsedLink& link)
{
    // "join_group" without a third part falls through to openPetMines, which ignores it.
    if (link[1] == "group" && link.size() >= 3)
        Global::SendLuaMsg("chatgroup", 100, link[2]);
    else if (link[1] == "peakedness")
        SystemOpenUtil::OpenPanel(1020);
    else if (link[1] == "grabflag")
        SystemOpenUtil::OpenPanel(1019);
    else
        openPetMines(link, 1153);
}

void XmlDataParse::Link_open(const ParsedLink& link)
{
    openPetMines(link, 1152);
}

void XmlDataParse::Link_loot(const ParsedLink& link)
{
    openPetMines(link, 1154);
}

// Flies to a place. The link is "fly_MAP_X_Y", and may end in "_TARGET", "_?_TARGET" or
// "_?_TARGET_TYPE". The part in the place of "?" has no meaning.
void XmlDataParse::Link_fly(const ParsedLink& link)
{
    if (!DisplayMap::mTarget)
        return;
    // Only the form with seven parts carries a type. Shorter links leave mFlyType at its earlier
    // value.
    if (link.size() == 7) {
        mFlyType = link.number(6);
        DisplayMap::mFlyToFight = true;
    }
    dropOrdersButTask();
    // With five parts the target is part 4, with six or seven it is part 5. A link of four parts
    // has no part 4, so the target is empty.
    mFlyTargetID = link[link.size() > 5 ? 5 : 4];
    DisplayMap::setMLastFindTargetName(mFlyTargetID);
    mMapName = link[1];
    mX = link.number(2);
    mY = link.number(3);
    mFlyLevel = 1;
    BeginPickUp = false;
    DisplayMap::mIsFlyTo = true;
    // The routine takes no arguments, so the place and the flags have to be stored before it
    // starts.
    startRoutine(flySoon());
}

void XmlDataParse::Link_shenqi(const ParsedLink&)
{
    SystemOpenUtil::OpenPanel(FunctionId::artifactBuilding);
}

void XmlDataParse::Link_qianghua(const ParsedLink&)
{
    SystemOpenUtil::OpenPanel(FunctionId::strengthening);
}

// Walks to a target for the link "liveauto_?_MAP_X_Y_?_TARGET", where the parts in the place of "?"
// have no meaning. For "liveauto_open_BOSS" the page of that kind of boss opens.
void XmlDataParse::Link_liveauto(const ParsedLink& link)
{
    // The walk reads up to part 6 and so needs seven parts. A shorter link can only open a page,
    // and does nothing if its boss isn't in bossFunctions.
    if (link.size() < 7) {
        for (const auto& [boss, function] : bossFunctions)
            if (link[1] == "open" && boss == link[2])
                SystemOpenUtil::OpenPanel(function);
        return;
    }
    // dropOrders ends what the hero was sent to do, so it has to stand before the new walk is
    // stored and begun.
    dropOrders();
    DisplayMap::mLastFindMap = link[2];
    DisplayMap::mLastFindMapX = link.number(3);
    DisplayMap::mLastFindMapY = link.number(4);
    DisplayMap::setMLastFindTargetName(link[6]);
    DisplayMap::mWalk = 1;
    DisplayMap::CrossAutoFindRoad(link[2], link.number(3), link.number(4), link[6], 1, true);
}

// Each form checks its own number of parts, as the table asks for only two. Of the two, a player's
// line can run only "taskRunBusiness".
void XmlDataParse::Link_req(const ParsedLink& link)
{
    using Business = LogicLibrary::RunBusinessTaskPanelLogic;
    if (link[1] == "goto" && link.size() >= 3)
        Global::SendLuaMsg("ClientOperThroughServer", 100, link[2]);
    else if (link[1] == "taskRunBusiness" && link.size() >= 4)
        Business::helpOther(link[2], link.number(3), Business::Ask);
}

// The address is cut from the body behind "urllink_", 7 + 1 = 8 characters, and not put together
// from parts. Its scheme comes without the colon, which is added here. If the colon is already
// there, nothing is replaced.
void XmlDataParse::Link_urllink(const ParsedLink& link)
{
    // The address may contain "_" itself.
    const Text address = link.body.substr(link[0].size() + 1);
    if (!address.empty())
        Device::openExternal(
            replaceAll(replaceAll(address, "http//", "http://"), "https//", "https://"));
}

// The link is "lua_NAME_NUMBER_TEXT". The text may be missing and is then sent empty.
void XmlDataParse::Link_lua(const ParsedLink& link)
{
    Global::SendLuaMsg(link[1], link.number(2), link[3]);
}

// Tells the player the first reason why the pet mines are closed: the server's version comes
// before the level. Without a table entry the version message is shown too. If neither reason
// holds, nothing is shown.
void XmlDataParse::SlaveMineLink()
{
    const Ref<system_openDB> mines = JsonDB::Get_system_openDB(FunctionId::petMines);
    if (!mines || Global::mInterClient->nVersion < mines->_version)
        Global::Alert("X_D_P_11452", true);
    else if (world::self()->mLevel < mines->_t_level_active)
        Global::Alert("X_D_P_11453", true,
                      Global::GetTotalLevelString(mines->_t_level_active, true));
}
