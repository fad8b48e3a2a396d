/*
 * Fills a box with one button for each entry of a list from the server and turns a press into an
 * action. A press goes from TaskHelpButton to TaskHelp::OnButtonClick and on to OnHelp, which
 * tries the fixed captions, then the caption for worship, and otherwise opens a panel by the
 * button's id. If OnHelp returns true, the box destroys itself. The static worshipId links OnHelp
 * with OnHelpImpl, which uses it up at once or after the cross server has answered.
 */
#include "tasks/list/task_help.h"

#include "actors/sitting/sitting.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "messages/TaskInfoSpace.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/task_directDB.h"
#include "tasks/list/mini_task_panel_data.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"
#include "world/map/guild_util.h"

using TaskInfoSpace::Taskfuncinfo;

namespace {

using TaskType = MiniTaskPanelData::ClickTaskType;

void takeUpGuildTask()
{
    if (GuildUtil::IsInGuild())
        MiniTaskPanelData::Intance->ClickFirstTask(TaskType::Guild);
    else
        Global::Alert("TIP_DAILYPANEL_NOGUILD", true);
}

// What the buttons with these captions do. The captions are given by their keys.
constexpr std::pair<const char*, void (*)()> helpsByCaption[] = {
    {"S_O_U_11147", [] { MiniTaskPanelData::Intance->ClickFirstTask(TaskType::Reward); }},
    {"U_A_I_1", takeUpGuildTask},
    {"S_O_U_11148", [] { MiniTaskPanelData::Intance->ClickFirstTask(TaskType::Border); }},
    {"T_H_11440", [] { ModelManager::Get<LogicLibrary::SittingLogic>()->GoSitting(); }},
};

}

void TaskHelp::onCreate()
{
    listen(57, 2, &TaskHelp::OnWorshipReply);
    listen(LocalMsgType::ResetGameData, &TaskHelp::OnBgClick);
}

void TaskHelp::onStart()
{
    InitHookPoint();
}

void TaskHelp::InitHookPoint() {}

// Returns the place with the strongest monsters up to the player's level, or the first place if its
// monsters are above that level.
int32_t TaskHelp::GetDefaultHookPointID() const
{
    constexpr int32_t usual = 1000002;
    Ref<Setting3DOfflineData::HookPoint> best;
    // The first place is taken without a test, and a later one replaces it only if it is stronger
    // and still within the player's level. At level 30, places of 10, 25 and 40 lead to 25.
    for (const auto& [key, point, _] : keyToHookPoints)
        if (!best ||
            (point->monsterLv <= world::self()->mLevel && point->monsterLv > best->monsterLv))
            best = point;
    return best ? best->key : usual;
}

void TaskHelp::Init(const Ref<TaskInfoSpace::Taskfunclist>& msg)
{
    constexpr int32_t buttonHeight = 50, margins = 28;
    showRows(itemGrid, itemBlueprint, msg->funclist,
             [this](TaskHelpButton& button, const Ref<Taskfuncinfo>& info) {
                 button.Init(this, info->strname, info->nfuncid);
             });
    // Three entries give 3 * 50 + 28 = 178.
    spriteBg->setHeight(msg->funclist.size() * buttonHeight + margins);
}

void TaskHelp::OnButtonClick(const Ref<TaskHelpButton>& button)
{
    if (OnHelp(*button))
        OnBgClick();
}

void TaskHelp::OnBgClick()
{
    destroy(node());
}

bool TaskHelp::OnHelpImpl()
{
    // The exchange empties worshipId, so each wish is used once. A call without a wish matches no
    // row and returns false.
    const std::optional<int32_t> wanted = std::exchange(worshipId, std::nullopt);
    for (const auto& direction : JsonDB::task_directDBDict)
        if (direction.value->_t_id == wanted) {
            XmlDataParse::mInstance->ParseLinkText(direction.value->_t_event);
            // A row without a link counts as no way, so the box stays open.
            return !direction.value->_t_event.empty();
        }
    return false;
}

void TaskHelp::AddGotoHook(const Ref<TaskInfoSpace::Taskfunclist>& msg)
{
    // This entry needs no function id, because OnHelp finds its action by the caption. The key
    // must therefore be the same as in helpsByCaption.
    const auto meditation = make<Taskfuncinfo>();
    meditation->strname = Global::GetTip("T_H_11440");
    msg->funclist.add(meditation);
}

void TaskHelp::OnWorshipReply(const Ref<Stream>& payload)
{
    if (payload)
        OnBgClick();
}

bool TaskHelp::OnHelp(const TaskHelpButton& button)
{
    // The captions must be tried before the id, since an entry such as the one from AddGotoHook
    // has only its caption.
    for (const auto& [key, help] : helpsByCaption)
        if (button.buttonName == Global::GetTip(key)) {
            help();
            return true;
        }
    if (button.buttonName != Global::GetTip("K_W_1")) {
        SystemOpenUtil::OpenPanel(button.id);
        return true;
    }
    // The wish is static because it must outlive the box. On the cross server this method returns
    // true at once and the box goes, while OnHelpImpl runs only later.
    worshipId = button.id;
    if (!Global::IsInCrossServer())
        return OnHelpImpl();
    Global::SendLuaMsg("kingkneel", 500);
    return true;
}

void TaskHelpButton::Init(const Ref<TaskHelp>& box, const Text& name, int32_t function)
{
    helpPanel = box;
    buttonName = name;
    id = function;
    labelName->setText(name);
}

void TaskHelpButton::OnButtonClick()
{
    helpPanel->OnButtonClick(this);
}
