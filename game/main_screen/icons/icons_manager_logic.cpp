/*
 * Gives the icons their functions and their places, and keeps them up to date as server messages
 * arrive. bind() connects the view and the messages; LogicStart then takes in buttons of other
 * panels, sets up the fixed and the listed icons and unfolds them all. InitButtonLogic is the
 * common way in: it picks the grid from the table row, records folding data in buttonDic and
 * starts the icon itself. Later changes mostly run through updateIcons, which asks each icon to
 * check itself and then requests a layout.
 */
#include "main_screen/icons/icons_manager_logic.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "main_screen/notify/little_chat.h"
#include "main_screen/top_left/left_top_controller_data.h"
#include "messages/GameActivity.h"
#include "messages/PushPanelNamespace.h"
#include "messages/TaskInfoSpace.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/main_btn_configDB.h"

using InterMsg::InterProtocol;

namespace LogicLibrary {

namespace {

using Icons = IconsManagerData;

// clang-format off
constexpr struct {
    // A pointer to a member of the view, not an icon, since the table is constant and the view
    // exists only at run time.
    Ref<IconButtonData> Icons::* icon;
    // Becomes the icon's UID and is also the key of its row in the button table.
    int32_t function;
} fixedIcons[] = {
    {&Icons::btnRank,            1059},
    {&Icons::btnGM,              IconButtonData::premium},
    {&Icons::btnShangCheng,      1227},
    {&Icons::btnFanLi,           10001},
    {&Icons::btnShouChong,       FunctionId::firstRecharge},
    {&Icons::btnHuoDong,         IconButtonData::groupIcons[0]},
    {&Icons::btnFuLi,            1031},
    {&Icons::btnBigNew,          FunctionId::bigEvent},
    {&Icons::btnBoss,            1236},
    {&Icons::btnCrossServerBoss, 1237},
    {&Icons::btnMeiri,           1072},
    {&Icons::btnFuBen,           1131},
    {&Icons::btnMatch,           1203},
    {&Icons::btnDanBi,           10007},
    {&Icons::btnDuiHuan,         1033},
    {&Icons::btnZhuanPan,        10010},
    {&Icons::btnMeiRiChongZhi,   10000},
    {&Icons::btnZhenxiShizhuang, 2216},
    {&Icons::btnChaoJiShiZhuang, 133710},
    {&Icons::btnZhuanshufuli,    1340},
    {&Icons::btnNewGMShop,       1008607},
    {&Icons::btnTreasurehunt,    1343},
    {&Icons::btnXyzp,            1008611},
    {&Icons::btnMerge1,          IconButtonData::groupIcons[1]},
    {&Icons::btnMerge2,          IconButtonData::groupIcons[2]},
    {&Icons::btnMerge3,          IconButtonData::groupIcons[3]},
};
// clang-format on

constexpr Ref<Grid> Icons::* gridsByRow[] = {
    &Icons::FixGrid,  &Icons::UpGrid,     &Icons::DownGrid,   &Icons::ActivityGrid, &Icons::SubGrid,
    &Icons::IconGrid, &Icons::MergeGrid1, &Icons::MergeGrid2, &Icons::MergeGrid3,
};

}

// Static, so that each icon can note its red point in OnUpdateRedPoint without knowing this logic.
Map<int32_t, bool> IconsManagerLogic::pickUpRedPointDic;
List<int32_t> IconsManagerLogic::pickUpRedPointIDList;

IconsManagerLogic::IconsManagerLogic() : ViewLogic("IconsManagerData_Awake") {}

void IconsManagerLogic::bind()
{
    Data->LogicStart = {this, &IconsManagerLogic::LogicStart};
    // Enabling the view asks for a layout, which makes up for requests that were dropped while it
    // was hidden.
    Data->LogicOnEnable = {this, &IconsManagerLogic::RefershShow};
    Data->LogicOnDestroy = {this, &IconsManagerLogic::LogicOnDestroy};
    Data->LogicOpenShouChong = {this, &IconsManagerLogic::OpenShouChong};
    Data->LogicCloseShouChong = {this, &IconsManagerLogic::CloseShouChong};

    listen("IconsManagerData_ShowHuoDongSub", &IconsManagerLogic::ShowHuoDongSub);
    listen("IconsManager_ShowStateChange", &IconsManagerLogic::ShowStateChange);
    listen("IconsManager_SubisClicked", &IconsManagerLogic::SubisClicked);
    listen("IconsManager_RefreshRedPoint", &IconsManagerLogic::RefreshRedPoint);
    listen("IconsManager_IconMoved", &IconsManagerLogic::RefershShow);
    listen("STORYLINE_DEBRES_PROGRESS", &IconsManagerLogic::OnRefreshDebrisProgress);
    listen(LocalMsgType::LEVELUP, &IconsManagerLogic::updateIcons);
    listen(LocalMsgType::NOTIFY_SYSTEM_VERSION, &IconsManagerLogic::updateIcons);
    listen(LocalMsgType::FRESH_SUB_ICON, &IconsManagerLogic::FRESH_SUB_ICON);
    listen(InterProtocol::cNotifyWindowIcon, &IconsManagerLogic::cNotifyWindowIcon);
    listen(InterProtocol::cNotifyEveryDayWindowid, &IconsManagerLogic::processSevenDayWindown);
    listen("ChaoJiShiZhuangPanelData", &IconsManagerLogic::updateIcons);
    listen(61, 8, &IconsManagerLogic::showWheelPicture);
    listen(67, 3, &IconsManagerLogic::announceFirstRecharge);
    listen(2036, 1, &IconsManagerLogic::ChangeSubIconActive);  // a recharge card, or none
    listen(InterProtocol::cNotifyMapLeave, &IconsManagerLogic::cNotifyMapLeave);
    listen(InterProtocol::cNotifyLevelChange, &IconsManagerLogic::LevelUpChangeBtnShow);
    listen(InterProtocol::cNotifyCharacterLoad, &IconsManagerLogic::LevelUpChangeBtnShow);
    listen(InterProtocol::cNotifyCharacterLoad, &IconsManagerLogic::updateIcons);
    listen(LocalMsgType::ResetGameData, &IconsManagerLogic::BackLogin);

    placeActivityGrid();
}

void IconsManagerLogic::placeActivityGrid()
{
    const float first = Data->UpGrid->node()->localPosition().y;
    const float second = Data->DownGrid->node()->localPosition().y;
    // Puts the third row as far below the second as the second is below the first: rows at -40 and
    // -130 give -220.
    TransformUtil::SetY(Data->ActivityGrid->node(), second + (second - first));
}

void IconsManagerLogic::LogicStart()
{
    // The other panels' buttons must be in the offer group before ChangeSubIconActive counts its
    // members.
    gatherOtherButtons();
    for (const auto& [icon, function] : fixedIcons)
        InitButtonLogic(*Data.*icon, function, 0);
    // Comes after the fixed icons, because it takes the row for its own icons from btnFuLi, which
    // has only then been moved to its grid.
    HotluaInitButtonLogic();
    showAchievementIcon();
    InitSubIcon();
    HideSubIcon(allGroups);
    ChangeSubIconActive();
    // Before the login no server is known, which BackLogin() would take for the cross server.
    unfold();
}

void IconsManagerLogic::LogicOnDestroy()
{
    // The handlers work on Data, so they are cut off before anything is torn down.
    unlistenAll();
    // This grid stands in the upper left corner, under another parent.
    Global::DestroyWidget(Data->IconGrid);
}

void IconsManagerLogic::gatherOtherButtons()
{
    // Either panel may be absent at this point; its buttons are then simply not moved.
    if (const Ref<LeftTopControllerData> corner = LeftTopControllerData::Instance) {
        Data->IconGrid->node()->setParent(corner->node());
        corner->rechargeCard_btn->setParent(Data->MergeGrid3->node());
    }
    if (const Ref<LittleChatPanelData> chat = LittleChatPanelData::Instance;
        chat && chat->pojie_btn)
        chat->pojie_btn->setParent(Data->MergeGrid3->node());
    Data->MergeGrid3->reposition();
}

void IconsManagerLogic::InitButtonLogic(const Ref<IconButtonData>& button, int32_t id,
                                        int32_t limittime)
{
    // Debris has no place of its own and uses the row of the storyline. The record and the icon
    // still keep the real id, so the icon opens the right function.
    const int32_t key = id == FunctionId::debris ? FunctionId::storyline : id;
    const Ref<Node> icon = button->node();
    // The same button can be set up again with another function. Its existing record is kept then,
    // along with the slide that may be running in it.
    const Ref<ButtonParam> placed = buttonDic.get(button, make<ButtonParam>());
    placed->UID = id;
    // 0 means that the icon doesn't fold. It is set anew each time, as the previous function may
    // have folded.
    placed->mLine = 0;

    if (const Ref<main_btn_configDB> row = JsonDB::main_btn_configDBDict.get(key)) {
        icon->setName(Global::GetSortName(row->_pos) + std::to_string(key));
        RefreshBtn(row->_row, icon);
        placed->mLine = row->_need_move;
        // An entry that exists is left alone, so that setting the icon up again neither loses its
        // red state nor lists the id twice.
        if (CheckNeedRecordRedPoint(row) && !pickUpRedPointDic.has(id)) {
            pickUpRedPointDic.add(id, false);
            pickUpRedPointIDList.add(id);
        }
    } else if (key == FunctionId::bigEvent)
        RefreshBtn(key, icon);
    else {
        LoggerHelper::Debug(fmt::format("找不到按钮配置：id = {}", key));
        icon->setName(fmt::format("9999_{}", key));
        // An icon without a row goes to the unconfigure node, since -1 has no grid, and it folds
        // with the others.
        RefreshBtn(-1, icon);
        placed->mLine = 1;
    }

    button->Init(id, limittime);
    // A first value only. The grid may still have to place the icon, and InitPos reads the final
    // position at the next layout.
    placed->mPos = icon->localPosition();

    buttonDic.set(button, placed);
}

void IconsManagerLogic::RefreshBtn(int32_t row, const Ref<Node>& button)
{
    const Ref<Grid> grid = gridOfRow(row);
    button->setParent(grid ? grid->node() : Data->unconfigure);
    if (grid)
        grid->repositionLater();
    // Active for the time being: the check that Init asks for next hides the icon if its function
    // is closed.
    button->setActive(true);
    button->setLocalScale({1, 1, 1});
}

Ref<Grid> IconsManagerLogic::gridOfRow(int32_t row) const
{
    // The big event has no table row, so its function number is passed in place of a row number.
    if (row == FunctionId::bigEvent)
        return Data->BigNewGrid;
    // As an unsigned number -1 becomes huge, so one comparison rejects both negative rows and
    // those past the last grid; 0 to 8 are valid.
    return size_t(row) < std::size(gridsByRow) ? *Data.*gridsByRow[row] : nullptr;
}

void IconsManagerLogic::HotluaInitButtonLogic()
{
    const Ref<Node> row = Data->btnFuLi->node()->parent();
    InitButtonLogic(Global::AddWidget<IconButtonData>(row, Data->btnMerge1->node()), 10067, 0);

    const auto recharge = Global::AddWidget<IconButtonData>(row, Data->btnFuLi->node());
    // Has to be set before InitButtonLogic, which leads to takePicture, where this name is read.
    recharge->fixedPicture = "1108";
    InitButtonLogic(recharge, 1008600, 0);
}

void IconsManagerLogic::BackLogin()
{
    // On the cross server the icons stay folded or unfolded as they were, and the recorded red
    // points are kept.
    if (!Global::IsInCrossServer())
        unfold();
}

void IconsManagerLogic::unfold()
{
    for (const Ref<Node>& preview : PreviewDic.values())
        SceneNodeExpand::BQHide(preview);
    // Cleared before the layout, because Reposition refreshes the group icons' red points and
    // these may write their entries again.
    for (auto& [function, isRed, _] : pickUpRedPointDic)
        isRed = false;
    // Must be true before the layout, which would otherwise lift the icons out of sight.
    isShowing = true;
    Reposition();
    setNeedShow(false);
}

void IconsManagerLogic::processSevenDayWindown(int32_t window)
{
    constexpr int32_t enteredGame = 10102;
    if (window == enteredGame)
        BackLogin();
}

void IconsManagerLogic::FRESH_SUB_ICON()
{
    // The listed icons have to exist before the groups count their members, and the last call then
    // lets all icons check themselves.
    InitSubIcon();
    ChangeSubIconActive();
    cNotifyWindowIcon();
}

void IconsManagerLogic::cNotifyWindowIcon()
{
    updateIcons();
    // Icons that were just set up may stand at unfolded places, so the present folding state is
    // applied to them again.
    ResetBtnPos();
}

// All icons are updated from here, as an icon that was never shown hasn't begun to listen itself.
void IconsManagerLogic::updateIcons()
{
    for (const Ref<IconButtonData>& icon : buttonDic.keys())
        icon->UpdateView();
    RefershShow();
}

// Shows the new picture of a wheel's icon. The icon itself may not listen yet.
void IconsManagerLogic::showWheelPicture(const Ref<GameActivity::NotifySingleIcon>& notice)
{
    for (const Ref<IconButtonData>& icon : buttonDic.keys())
        if (icon->UID == notice->Freshicon->nID)
            icon->takePicture();
}

void IconsManagerLogic::LevelUpChangeBtnShow()
{
    SceneNodeExpand::BQHide(Data->btnAuctionBuy->node());
    showAchievementIcon();
}

void IconsManagerLogic::showAchievementIcon()
{
    // This icon isn't among the fixed ones and gets its function only in OnRefreshDebrisProgress.
    // As long as its UID is 0, HandleUIDOpen ignores it, so it is shown or hidden from here.
    Data->btnAchieveTarget->node()->setActive(isFunctionOpen(FunctionId::storyline) ||
                                              isFunctionOpen(FunctionId::debris));
}

// The icon stands for the debris until the first opening task is done, and for the storyline after.
void IconsManagerLogic::OnRefreshDebrisProgress(const Ref<Stream>& payload)
{
    const auto progress =
        Global::ProtoDeserialize<TaskInfoSpace::msg_s_c_task_systemOpen_schedule>(payload);
    // A payload that can't be read changes nothing.
    if (!progress)
        return;
    int32_t function = 0;
    // Only entries of type 1 count, and the last of them decides: a scale of 60 gives the debris,
    // 100 the storyline.
    for (const Ref<TaskInfoSpace::SystemOpenTask>& task : progress->list)
        if (task->systemType == 1)
            function = task->scale == 100 ? FunctionId::storyline : FunctionId::debris;
    if (function == 0)
        return;
    // Setting up the same button again changes its UID, picture and name, while its record in
    // buttonDic is reused.
    InitButtonLogic(Data->btnAchieveTarget, function, 0);
    RefershShow();
}

void IconsManagerLogic::OnCheckOpenDebrisBtn()
{
    // Only ever shows the icon; hiding it is left to showAchievementIcon().
    if (isFunctionOpen(FunctionId::debris))
        Data->btnAchieveTarget->node()->setActive(true);
}

bool IconsManagerLogic::isViewShown() const
{
    // Takes the parents into account as well, so the view counts as hidden when the screen around
    // it is. Slides and delayed layouts are started only while this holds.
    return Data->node()->activeInTree();
}

}
