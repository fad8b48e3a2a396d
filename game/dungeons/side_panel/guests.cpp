/*
 * Brings news to the panels of other features and fits the side panel around them. The constructor
 * makes a HostedPanel for each kind and registers the listeners, which mostly pass their message
 * to a panel by find and tell. When a panel's template has come, the panel calls back: placeOf
 * says where it belongs, and welcome sets the title, the help and the tab. The state of the
 * immortal war is shared through immortalWaiting, which close sets back for the next visit.
 */
#include "dungeons/side_panel/guests.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/model_manager.h"
#include "dungeons/side_panel/side_panel_logic.h"
#include "main_screen/root/main_panel.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GrabFlagWar.h"
#include "messages/GuildWar.h"
#include "messages/PeakednessFight.h"
#include "net/features.h"
#include "tables/HelpDB.h"
#include "ui/panels/ui_manager.h"

using namespace FuBenDisplayInfo;
using LogicLibrary::FBTipCtrlLogic;

// These must equal the view names in the table of kinds, or find throws.
static constexpr const char *immortalWarColumns = "ImmortalWarLeftPanelData",
                            *immortalWarStrip = "ImmortalWarTopPanelData";

static void openMatchResult(int32_t match, const Value& result)
{
    // Closing comes first, or it would close the result as well.
    UIManager::CloseAll();
    UIManager::Open("matchaccountpanel", ValueMap{{"matchType", match}, {"msg", result}});
}

Guests::Guests(FBTipCtrlLogic* host) : bosses(make<BossLists>(host, this)), host_(host)
{
    constexpr int32_t window = 36;
    // This loads no template yet. A panel loads its own when it is first told something.
    for (const HostedKind& kind : HostedKind::all())
        panels_.add(make<HostedPanel>(kind, this));
    listen(window, 15, &Guests::showColumns);
    listen(window, 17, &Guests::showPictures);
    listen(window, 18, &Guests::showTopScore);
    listen(window, 19, &Guests::showTopAwards);
    listen(window, 21, &Guests::showScoreText);
    // The hosted panels hear this event and the next one too, for their camps. Here only the time
    // left is passed on.
    listen("DianFengPanelData_UpdateFieldInfo", &Guests::startPeakFightTime);
    listen("DuoQiPanelData_UpdateFieldInfo", &Guests::startFlagWarTime);
    listen("DianFengPanelData_UpdateEndInfo", &Guests::endPeakFight);
    listen("DuoQiPanelData_UpdateEndInfo", &Guests::endFlagWar);
    listen("GuildWarPanelLogic_SET_HELP_INFO", &Guests::awaitGuildWar);
    listen(LocalMsgType::SWITCH_RIGHT_DOWN, &Guests::makeRoom);
}

HostedPanel& Guests::find(std::string_view view) const
{
    for (const Ref<HostedPanel>& panel : panels_)
        if (panel->kind().view == view)
            return *panel;
    // The names come from the code, so an unknown one is a mistake there and not a state to
    // handle.
    throw NameFault("the side panel has no guest " + Text(view));
}

bool Guests::takeRanking(const Ref<RankInfos>& ranking)
{
    // An empty type is refused because ActivityName::of gives an empty text for a missing row, and
    // the two would match. The first guest that fits takes the ranking, and its panel is loaded if
    // need be.
    for (const Ref<HostedPanel>& panel : panels_)
        if (panel->kind().takesRanking() && !ranking->mType.empty() &&
            ranking->mType == ActivityName::of(panel->kind().activity)) {
            panel->tell("InitMain", ranking);
            return true;
        }
    return false;
}

void Guests::close()
{
    // Asked before the panels are closed, since afterwards there is no view to tell that the hot
    // spring was shown.
    if (find("HotSpringLeftPanelData").view())
        callFeature(ModelManager::Get("LogicLibrary.HotSpringPanelLogic"), "SetPlayerBoatMsg");
    for (const Ref<HostedPanel>& panel : panels_)
        panel->close();
    bosses->forget();
    immortalWaiting = true;
}

Ref<Node> Guests::placeOf(const HostedKind& kind) const
{
    return kind.place == HostedKind::LeftTab ? host_->view()->LeftObj
                                             : MainPanel::_instance()->topPanel;
}

// Hides the panels at the top of the screen while the icons of the functions are shown there. The
// quiz makes room by itself.
void Guests::makeRoom(bool areFunctionsShown)
{
    // The panels are moved away and not deactivated, so they stay active and can still be told
    // news.
    constexpr Vec3 outOfSight{0, 99999};
    for (const Ref<HostedPanel>& panel : panels_)
        if (panel->kind().place == HostedKind::TopOfScreen &&
            panel->kind().activity != ActivityName::question && panel->view())
            panel->view()->node()->setLocalPosition(areFunctionsShown ? outOfSight : Vec3());
}

// Returns the row of HelpDB that explains a guest. Some tables explain the hot spring in an older
// row.
static int32_t helpFor(const HostedKind& kind)
{
    constexpr int32_t olderHotSpring = 120;
    const bool isOlder =
        kind.activity == ActivityName::hotSpring && !JsonDB::HelpDBDict.has(kind.help);
    return isOlder ? olderHotSpring : kind.help;
}

void Guests::welcome(HostedPanel& panel)
{
    const HostedKind& kind = panel.kind();
    const bool isOnTop = kind.place == HostedKind::TopOfScreen;
    // The strips of the guild war and the wedding have no activity. They leave both tabs as they
    // are.
    if (isOnTop && kind.activity == 0)
        return;
    host_->takeContent();
    host_->showBlock(nullptr);
    // The lists of bosses have no activity, so their title comes from bosses.
    host_->setLeftText(kind.activity ? ActivityName::of(kind.activity) : bosses->title());
    // A panel at the top doesn't scroll the help back. Both panels of the immortal war use row
    // 132, and the strip would otherwise disturb someone reading it.
    if (kind.help)
        host_->SetHelpMsg(helpFor(kind), !isOnTop);
    if (kind.activity == ActivityName::immortalWar)
        welcomeImmortalWar(panel);
    // The quiz stands at the top but also gets the left tab's node, to use as a parent.
    if (kind.activity == ActivityName::question)
        panel.tell("SetLeftParent", host_->view()->LeftObj);
    host_->view()->hearLists();
}

// Shows a panel of the immortal war. The one at the top may come while the war is still awaited.
// The war begins with the first news for the left tab.
void Guests::welcomeImmortalWar(HostedPanel& panel)
{
    const bool isStrip = panel.kind().place == HostedKind::TopOfScreen;
    const bool isAwaited = isStrip && immortalWaiting;
    if (isAwaited)
        host_->setStringDesp(Global::GetTip("TIP_ACTIVITY_WILL_START"));
    host_->setShowState(isAwaited ? FBTipCtrlLogic::RightTab : FBTipCtrlLogic::LeftTab);
    // The view exists by now, so these calls reach it before the news that waited for the panel.
    if (isStrip)
        panel.tell("SetWaitingState", immortalWaiting);
    else
        panel.tell("InitLeftItem");
}

void Guests::tellImmortalWar(std::string_view method, const Value& news)
{
    // Only the first news after close ends the waiting. The strip is told only if it is there,
    // because tell would load it; a strip that comes later learns the state in welcomeImmortalWar.
    if (std::exchange(immortalWaiting, false) && find(immortalWarStrip).view())
        find(immortalWarStrip).tell("SetWaitingState", false);
    find(immortalWarColumns).tell(method, news);
}

void Guests::showColumns(const Ref<VecLeftTipsInfo>& tips)
{
    // These tips number the war differently from ActivityName::immortalWar, which is 10.
    constexpr int32_t immortalWar = 2;
    if (tips->nActivity == immortalWar && !tips->VecInfo.empty())
        tellImmortalWar("Init", tips);
}

void Guests::showScoreText(const Ref<GuildScoreDisPanel>& text)
{
    tellImmortalWar("SetScoreText", text);
}

void Guests::showTopScore(const Ref<TopScoreInfo>& score)
{
    // Unlike the pictures below, a score brings the strip in if it isn't there. It doesn't end the
    // waiting.
    find(immortalWarStrip).tell("InitTopScore", score);
}

void Guests::showTopAwards(const Ref<TopScoreAwardInfo>& awards)
{
    find(immortalWarStrip).tell("InitItem", awards);
}

void Guests::showPictures(const Ref<DisPlayPicTips>& pictures)
{
    // Pictures are dropped without the strip; they neither load it nor wait for it.
    if (find(immortalWarStrip).view())
        find(immortalWarStrip).tell("AddTip", pictures);
}

void Guests::startPeakFightTime(const Ref<PeakednessFight::Msg_S2C_FieldInfo>& field)
{
    MsgDispatch::SendMsg("DianFengPanelData_CountDown", field->nLeftTime);
}

void Guests::startFlagWarTime(const Ref<GrabFlagWar::Msg_S2C_FieldInfo>& field)
{
    MsgDispatch::SendMsg("DuoQiPanelData_CountDown", field->nLeftTime);
}

void Guests::endPeakFight(const Ref<PeakednessFight::Msg_S2C_EndInfo>& result)
{
    openMatchResult(0, result);
}

void Guests::endFlagWar(const Ref<GrabFlagWar::Msg_S2C_EndInfo>& result)
{
    openMatchResult(1, result);
}

void Guests::awaitGuildWar(const Ref<GuildWar::Msg_S2C_GuildWar_send_help_info>& help)
{
    host_->takeContent();
    // The notice is needed only until the guild war's own panel has come. The help and the title
    // are set in both cases.
    if (!find("GuildWarLeftPanelData").view())
        host_->setStringDesp(Global::GetTip("TIP_ACTIVITY_WILL_START"));
    host_->SetHelpMsg(help->nHelpInfo, true);
    host_->setLeftText(ActivityName::of(ActivityName::guildWar));
}
