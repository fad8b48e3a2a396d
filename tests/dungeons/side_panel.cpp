/*
 * Lets tests drive the panel beside a dungeon without its real templates. The guest stands in for
 * a template and notes the calls it gets in told, so a test can compare their names and order. The
 * fixture brings the hero to a map made for the test, feeds the panel lines as the server would,
 * and can hold back the loading of templates until the test hands them over. For that,
 * holdTemplates has to come before templatesAsked and bringTemplates.
 */
#include "tests/dungeons/side_panel.h"

#include "assets/loader/loader.h"
#include "sandbox/world/map_server.h"
#include "tables/mapinfoDB.h"
#include "world/map/display_map.h"

// clang-format off
void SidePanelGuest::Init(const Value&) { told.push_back("Init"); }
void SidePanelGuest::InitExp(const Value&) { told.push_back("InitExp"); }
void SidePanelGuest::InitBossTime(const Value&) { told.push_back("InitBossTime"); }
void SidePanelGuest::InitCamp(const Value&) { told.push_back("InitCamp"); }
void SidePanelGuest::UpdateCamp(const Value&) { told.push_back("UpdateCamp"); }
void SidePanelGuest::InitMain(const Value&) { told.push_back("InitMain"); }
void SidePanelGuest::InitLeftItem() { told.push_back("InitLeftItem"); }
void SidePanelGuest::SetScoreText(const Value&) { told.push_back("SetScoreText"); }
// Notes the state and not the name of the call, so that a test can tell the two apart.
void SidePanelGuest::SetWaitingState(bool waits) { told.push_back(waits ? "waits" : "begins"); }
void SidePanelGuest::InitTopScore(const Value&) { told.push_back("InitTopScore"); }
void SidePanelGuest::InitItem(const Value&) { told.push_back("InitItem"); }
void SidePanelGuest::AddTip(const Value&) { told.push_back("AddTip"); }
void SidePanelGuest::SetStatusData(const Value&) { told.push_back("SetStatusData"); }
void SidePanelGuest::SetScoreData(const Value&) { told.push_back("SetScoreData"); }
void SidePanelGuest::SetMonsterData(const Value&) { told.push_back("SetMonsterData"); }
void SidePanelGuest::FreshPanel(const Value&) { told.push_back("FreshPanel"); }
void SidePanelGuest::FreshSingleBossInfo(const Value&) { told.push_back("FreshSingleBossInfo"); }
void SidePanelGuest::FreshCrossServerBossPanel(const Value&, const Map<Text, int64_t>&) { told.push_back("FreshCrossServerBossPanel"); }
void SidePanelGuest::ShowNormalMonster(int32_t) { told.push_back("ShowNormalMonster"); }
// Leaves no trace in told, so lists of expected calls must not name it.
void SidePanelGuest::SetLeftParent(const Ref<Node>&) {}
void SidePanelGuest::ShowLeftQuestion(const Value&) { told.push_back("ShowLeftQuestion"); }
void SidePanelGuest::HandleTalk2(const Value&) { told.push_back("HandleTalk2"); }
void SidePanelGuest::HandleTalk3(const Value&) { told.push_back("HandleTalk3"); }
void SidePanelGuest::UpdateGift(const Value&) { told.push_back("UpdateGift"); }
void SidePanelGuest::UpdateRightNum(const Value&) { told.push_back("UpdateRightNum"); }
void SidePanelGuest::HandleTalk6(const Value&) { told.push_back("HandleTalk6"); }
void SidePanelGuest::HandleTalk8(const Value&) { told.push_back("HandleTalk8"); }
// clang-format on

SidePanel::SidePanel()
{
    silenceServer();
    DisplayMap::mServerId = "12";  // the hero is on his own server
}

void SidePanel::enter(const Text& map, const Text& special)
{
    mapinfoDB& here = row(JsonDB::mapinfoDBDict, map);
    // The row of "cave" is copied whole and supplies a valid map. Its id and special come along,
    // so they must be set after the copy and not before.
    here = *JsonDB::mapinfoDBDict.at("cave");
    here._scene_id = map;
    here._special = special;
    part<sandbox::MapServer>().travel(session(), map, 10, 10);
    frames(10);
}

FBTipCtrlData& SidePanel::panel() const
{
    // Looked up anew at each call and not checked, so the panel must already be on screen, as
    // after enter.
    return *findNode("UI")->below<FBTipCtrlData>(true);
}

LogicLibrary::FBTipCtrlLogic& SidePanel::logic() const
{
    return *panel().logic();
}

void SidePanel::describe(const List<Text>& lines) const
{
    const auto schedule = make<FuBenDisplayInfo::LeftDisInfo>();
    schedule->mSchedule = lines;
    // Window 36 with message 2 carries the lines, while the result of a dungeon comes as message 1
    // of the same window.
    replyToWindow(36, 2, schedule);
}

void SidePanel::holdTemplates()
{
    guest_ = Node::createTemplate("guest");
    guest_->add<SidePanelGuest>();
    // Requests are recorded instead of loading anything, together with their arguments, among
    // which are the callbacks that wait for a template.
    asked_ = replace("InterSource.NetLoadData", "UseInsideUI", true);
}

Lines SidePanel::templatesAsked() const
{
    // Names what has been asked for since the last bringTemplates, which empties this list.
    return asked_->made;
}

void SidePanel::bringTemplates()
{
    // The arguments are cloned and the records cleared before a callback runs. A callback may ask
    // for further templates, and these then wait for the next call instead of growing the list
    // that is being walked or being wiped afterwards.
    const ValueList asked = asked_->arguments.clone();
    asked_->arguments.clear();
    asked_->made.clear();
    // The arguments of all requests lie in one list, so whatever isn't a callback is passed over.
    // Each callback gets the same guest.
    for (const Value& argument : asked)
        if (argument.is<BrindleEngine::LoadCallback>())
            argument.to<BrindleEngine::LoadCallback>()(guest_, {});
}
