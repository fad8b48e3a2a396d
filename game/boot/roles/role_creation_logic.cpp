/*
 * Runs the making of a character, from the choice of job, sex and name to the server's answer.
 * bind attaches the handlers to the panel's events and fills the panel. A new job goes through
 * InitSettingSelectSexButtonsState and ChangeJob to SetSexFun, while a click on a sex enters at
 * SetSexFun; mPreJob and mSex carry the choice and must be set before the display is refreshed.
 * CreatRole_Click sends the request, and Process_CREATE_CHARACTER takes the reply if the player is
 * still waiting for it. Success closes the panel and sends the player into the game.
 */
#include "boot/roles/role_creation_logic.h"

#include "assets/config.h"
#include "assets/loader/loader.h"
#include "boot/login/login_controller.h"
#include "boot/reports/game_http_reported_manager.h"
#include "boot/roles/role_offer.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "engine/widgets/controls.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "tables/name_libraryDB.h"
#include "ui/kit/text_limit.h"
#include "ui/panels/ui_manager.h"
#include "world/camera/camera_shake.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

namespace LogicLibrary {

using Id = LocalMsgType;

// The order of the rows is tied to the panel: ChangeJob and showJobButtons use a row's position as
// the index into the panel's lists. A new job needs an item at the same place in each of them.
std::span<const mCharacterLogic::Job> mCharacterLogic::jobs()
{
    // clang-format off
    static constexpr Job table[] = {
        {100, "img_cjzyjian",      "img_cj_jian",      {10, 17}, {900, 901}, {0, 0}, "106"},
        {101, "img_cjzyfazhang",   "img_cj_fazhang",   {0, -16}, {906, 907}, {1, 1}, "306"},
        {102, "img_cjzygong",      "img_cj_gong",      {10, 0},  {902, 903}, {4, 5}, "506"},
        {103, "img_cjzyshuangdao", "img_cj_shuangdao", {-6, 25}, {904, 905}, {2, 3}, "706"},
    };
    // clang-format on
    return table;
}

const mCharacterLogic::Job* mCharacterLogic::chosenJob() const
{
    // The result points into the static table, so it stays valid. It is null as long as mPreJob
    // matches no row.
    const auto job = std::ranges::find(jobs(), mPreJob, &Job::id);
    return job == jobs().end() ? nullptr : &*job;
}

mCharacterLogic::mCharacterLogic() : ViewLogic("mCharacter_Awake") {}

void mCharacterLogic::bind()
{
    listen("mCharacter_Start", &mCharacterLogic::Start);
    listen("mCharacter_Update", &mCharacterLogic::Update);
    listen("mCharacter_OnDestroy", &mCharacterLogic::OnDestroy);
    listen("mCharacter_CreatJob", &mCharacterLogic::CreatJob);
    listen("mCharacter_Sex", &mCharacterLogic::SetSexFun);
    listen("mCharacter_Name_Input", &mCharacterLogic::Name_Input);
    listen("mCharacter_RandomName_Click", &mCharacterLogic::RandomName_Click);
    listen("mCharacter_CreatRole_Click", &mCharacterLogic::CreatRole_Click);
    listen("mCharacter_Back_Click", &mCharacterLogic::Back_Click);
    listen(InterMsg::InterProtocol::cResCreateCharacter,
           &mCharacterLogic::Process_CREATE_CHARACTER);

    Data->NameInput->setDefaultText(Global::GetTip("c_1"));
    showOfferedJobs();
    // This name is provisional. The first SetSexFun finds it unchanged in the field and draws one
    // that fits the sex.
    proposeName();
    loadScene();
}

void mCharacterLogic::Start() {}

void mCharacterLogic::OnDestroy()
{
    // The panel's onDestroy and onCreated send this event too, so its listeners have to bear it
    // more than once.
    MsgDispatch::SendMsg(Id::DESTROY_MODE_UI, {}, true);
    unlistenAll();
    CameraShakeEffectManager::Instance().shakeCameraDic.remove(
        CameraShakeEffectManager::createCharacterCamera);
    endJobEffects();
}

// The choice of the job.

void mCharacterLogic::showOfferedJobs()
{
    const RoleOffer offer = RoleOffer::read();
    for (const Ref<Sprite>& button : Data->_jobSprite) {
        const Ref<Node> around = button->node()->parent();
        // The button's parent is hidden, not just the button. Its name is the job's id, the same
        // one that a click passes to CreatJob.
        around->setActive(offer.offers(StringExpand::BQToInt(around->name())));
    }
}

void mCharacterLogic::chooseFirstJob()
{
    const RoleOffer offer = RoleOffer::read();
    List<int32_t> offered;
    for (const Job& job : jobs())
        if (offer.offers(job.id))
            offered.add(job.id);
    // Without this check the draw below would have no item to pick. The offered jobs are gathered
    // first, so the draw can't hit one that isn't offered.
    if (offered.empty())
        return LoggerHelper::Error("CREATE_ROLE_MODEL_CONFIG offers no job");
    InitSettingSelectSexButtonsState(offered[Random::index(offered.size())]);
}

void mCharacterLogic::CreatJob(int32_t job)
{
    // A click on the chosen job is ignored, which keeps the chosen sex and doesn't start the
    // effect again.
    if (job != mPreJob)
        InitSettingSelectSexButtonsState(job);
}

void mCharacterLogic::InitSettingSelectSexButtonsState(int32_t job)
{
    const RoleOffer offer = RoleOffer::read();
    const bool hasMen = offer.offers(job, male), hasWomen = offer.offers(job, female);
    Data->_manJob->node()->setActive(hasMen);
    Data->_womanJob->node()->setActive(hasWomen);
    Global::SetGrey(Data->_manJobLable, !hasMen);
    Global::SetGrey(Data->_womanLable, !hasWomen);
    // The man comes first if both are offered, so a player who had picked the woman is back at the
    // man after a change of job. 0 stands for a job that offers neither.
    mSex = hasMen ? male : hasWomen ? female : 0;
    mPreJob = job;
    ChangeJob();
}

void mCharacterLogic::ChangeJob()
{
    const Job* job = chosenJob();
    if (!job)
        return;
    // The distance from the start of the table is the row: job 102 gives 2.
    const auto index = int(job - jobs().data());
    Data->SelectPre->setLocalPosition(Data->jobLeftObjs[index]->localPosition());
    for (const Ref<Node>& description : Data->jobDespObjs)
        description->setActive(description == Data->jobDespObjs[index]);
    Data->typeArttIcon->setSpriteName(job->icon);
    Data->typeArttIcon->node()->setLocalPosition({job->iconPlace.x, job->iconPlace.y});
    Data->typeArttIcon->fitToPixels();
    // This is called even if the sex is the same as before, because the sound depends on the job
    // as well and the buttons may show an older choice.
    SetSexFun(mSex);
    showJobButtons();
    playJobEffect();
}

// The name is set before the size is fitted, since the size follows from the new picture.
static void showPicture(const Ref<Sprite>& sprite, const Text& name)
{
    sprite->setSpriteName(name);
    sprite->fitToPixels();
}

void mCharacterLogic::showJobButtons()
{
    int index = 0;
    for (const Job& job : jobs()) {
        const Ref<Sprite> button = Data->_jobSprite[index++];
        const bool isChosen = job.id == mPreJob;
        // The table holds the name without its last digit: "img_cjzygong" becomes "img_cjzygong2"
        // if chosen and "img_cjzygong1" if not.
        showPicture(button, job.button + Text(isChosen ? "2" : "1"));
        showPicture(button->node()->child(0)->component<Sprite>(),
                    isChosen ? "img_cjzyd12" : "img_cjzyd11");
    }
}

// The choice of the sex.

void mCharacterLogic::SetSexFun(int32_t sex)
{
    mSex = sex;
    showSexButtons();
    playJobSound();
    ShowMode();
    if (Data->NameInput->value() == randomName)  // the player has written no name of his own
        proposeName();
}

void mCharacterLogic::showSexButtons()
{
    // Man_Click and Woman_Click read the woman's picture names back to learn which sex is chosen,
    // so a renamed picture must be changed there too.
    showPicture(Data->_manJob, mSex == male ? "img_cjnan2" : "img_cjnan1");
    showPicture(Data->_womanJob, mSex == female ? "img_cjnv2" : "img_cjnv1");
    if (manGo_eff)
        manGo_eff->setActive(mSex == male);
    if (womanGo_eff)
        womanGo_eff->setActive(mSex == female);
}

// The choice of the name.

void mCharacterLogic::RandomName_Click()
{
    proposeName();
}

void mCharacterLogic::proposeName()
{
    const int rows = JsonDB::name_libraryDBDict.size();
    if (rows == 0)
        return;
    const auto draw = [&](Text name_libraryDB::* part) {
        // Rows are asked for by numbers from 1, not 0. Each part has its own draw, so the first
        // part may come from row 12 and the last from row 40; a row that isn't found adds nothing.
        const Ref<name_libraryDB> row = JsonDB::Get_name_libraryDB(Random::between(1, rows));
        return row ? (*row).*part : Text();
    };
    // The proposal is kept in randomName so that SetSexFun can tell it from a name that the player
    // typed.
    randomName = draw(&name_libraryDB::_t_first);
    randomName +=
        draw(mSex == male ? &name_libraryDB::_t_malelast : &name_libraryDB::_t_femalelast);
    Data->NameInput->setValue(randomName);
}

void mCharacterLogic::Name_Input()
{
    constexpr int32_t longestName = 6;
    limitText(Data->NameInput, longestName, "mC_L_10823");
}

// The request to the server.

void mCharacterLogic::CreatRole_Click()
{
    if (!chosenJob() || !Global::mInterClient)
        return;
    const Text name = Data->NameInput->value();
    const Text forbidden = Global::GetTip("mC_L_10824");
    // The tip is tested for being empty because find returns 0 for an empty text, and then each
    // name would count as forbidden.
    if (name.empty() || (!forbidden.empty() && name.find(forbidden) != Text::npos)) {
        LoggerHelper::Error("emptyCharName");
        return Global::Alert("c_1", true);
    }
    // The name is checked before this, so a rejected name doesn't open a request that no reply
    // would ever close.
    if (!creating.ask())
        return;
    LoggerHelper::Debug(
        fmt::format("CreatRole_Click---------------->>>>{} {}   {}", name, mPreJob, mSex));
    GameHttpReportedManager::_instance()->ReportedCreateRoleLogBegin();
    Global::mInterClient->CreateCharacter(name, mPreJob, mSex,
                                          StringExpand::BQToInt(DisplayMap::mGameArea), {});
    LoginController::awaitCreation();
}

// Results 102 to 104 have their own messages; another one, such as 105, gets the general text.
static const char* refusalKey(int32_t result)
{
    switch (result) {
    case 102: return "mC_L_10825";
    case 103: return "mC_L_10826";
    case 104: return "mC_L_10827";
    default: return "mC_L_10828";
    }
}

void mCharacterLogic::Process_CREATE_CHARACTER(const ValueMap& reply)
{
    // This comes before the checks, so that a reply that is then ignored still closes the request.
    creating.answered();
    // takeCreation stands first so that the wait is used up even if the panel is gone. It fails
    // after Back_Click, and a late success then doesn't pull the player into the game.
    if (!LoginController::takeCreation() || !Data || Data->node()->dying())
        return;
    const auto result = reply.at("result").to<int32_t>();
    if (result == 100)
        return onCreated(reply);
    LoggerHelper::Error(fmt::format("创建角色失败!错误码：{}", result));
    Global::Alert(refusalKey(result), true);
}

static void closePanel()
{
    UIManager::Close("characterpanel");
    BrindleEngine::Loader::Instance()->ClearAllManaged(false);
    MsgDispatch::SendMsg(Id::SHOWBG, true, true);
}

void mCharacterLogic::onCreated(const ValueMap& reply)
{
    // Name and id are taken from the reply, not from the input field, so the player enters with
    // what the server has stored.
    const auto name = reply.at("resname").to<Text>();
    const auto roleId = reply.at("ullRoleID").to<int64_t>();
    Settings::set("last_roleid", std::to_string(roleId));
    const List<int32_t>& servers = GameHttpManager::_instance()->roleServerIdList;
    // The list is shared with GameHttpManager, and the check keeps a server from being entered
    // twice when the player makes another role on it.
    if (!servers.contains(config::serverThisID))
        servers.add(config::serverThisID);
    MsgDispatch::SendMsg(Id::UPDATE_PROGRESS, 50);
    MsgDispatch::SendMsg(Id::DESTROY_MODE_UI, {}, true);
    closePanel();
    MsgDispatch::SendMsg(Id::USERENTERGAME,
                         ValueMap{{"enterCharName", name}, {"enterCharUid", roleId}}, true);
    GameHttpReportedManager::_instance()->ReportedCreateRoleLogEnd(reply);
    GameSdkManager::_instance()->ReportCreateRole(name, roleId);
    DisplayMap::mIsFirstInGame = true;
}

void mCharacterLogic::Back_Click()
{
    // The result isn't needed here. The request itself stays open until its reply arrives and
    // calls answered().
    LoginController::takeCreation();  // ends the wait for the server's answer
    closePanel();
    MsgDispatch::SendMsg(Id::LOGINPANEL, 1);
}

}
