/*
 * Holds three pages under common tabs, with a bar for level and experience and with red points.
 * Init chooses the first page, and show closes the open panel before it puts another into page_tf.
 * Three replies carry the privilege, its level and its experience, and they all reach the bar
 * through InitTopData. The red points come from one number kept by the client, which also decides
 * whether the button that claims all is grey.
 */
#include "bosses/targets/boss_privilege_target_panel.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "messages/BossTarget.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "tables/BossTargetPrivilegeDB.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

static constexpr const char* pagePanels[] = {"bossprivilegepanel", "bosstargetpanel",
                                             "bosstargettreasurepanel"};

void BossPrivilegeTargetPanelData::onCreate()
{
    constexpr int32_t targetWindow = 1009;
    listen(targetWindow, 1, &BossPrivilegeTargetPanelData::OnAwards);
    listen(targetWindow, 3, &BossPrivilegeTargetPanelData::OnTargets);
    listen(targetWindow, 4, &BossPrivilegeTargetPanelData::OnTargetClaimed);
    listen(LocalMsgType::FRESH_RED_POINT, &BossPrivilegeTargetPanelData::CheckOneKeyRedPoint);
}

void BossPrivilegeTargetPanelData::onStart()
{
    // The number may have arrived before this window was opened, so it is read once now and not
    // only at the next message.
    CheckOneKeyRedPoint();
}

void BossPrivilegeTargetPanelData::Init(const Value& param)
{
    initTypeUIID = numberIn(param, initTypeUIID);
    // Any number but those of the targets and the treasure leads to the privilege, so show gets a
    // valid page and pagePanels is read at 0 to 2.
    show(initTypeUIID == Treasure || initTypeUIID == Targets ? Page(initTypeUIID) : Privilege);
}

// clang-format off
void BossPrivilegeTargetPanelData::PrivilegeClick() { show(Privilege); }
void BossPrivilegeTargetPanelData::TargetClick() { show(Targets); }
void BossPrivilegeTargetPanelData::TreasureClick() { show(Treasure); }
void BossPrivilegeTargetPanelData::GetExpClick() { show(Targets); }
// clang-format on

// Only one page is open at a time, because two of them read the same reply in different ways.
void BossPrivilegeTargetPanelData::show(Page page)
{
    // Pages count from 1 and the array from 0: Treasure is 3 and takes pagePanels[2].
    const Text panel = pagePanels[page - 1];
    if (lastOpenPanel == panel)
        return;
    if (!lastOpenPanel.empty())
        UIManager::Close(lastOpenPanel);
    lastOpenPanel = panel;
    page_ = page;
    UIManager::Open(panel, {}, 0, page_tf);
    markTabs(tabs, page - 1);
    showTopBar();
}

void BossPrivilegeTargetPanelData::showTopBar()
{
    constexpr int32_t besideButtons = 284, alone = 554, edge = 2;
    // The targets page hides both buttons, so the bar can take their room there.
    const int32_t width = page_ == Targets ? alone : besideButtons;
    topBar_go->setActive(page_ != Treasure);
    getExp_btn->setActive(page_ == Privilege && !isMaxExpLv);
    oneKey_btn->setActive(page_ == Privilege);
    // Has to follow the changes above, so that the grid is laid out with the buttons that are now
    // active.
    buttons_grid->reposition();
    exp_spr->setWidth(width);
    // The ground juts out by 2 on each side: a bar of 284 gets a ground of 288.
    expGround_spr->setWidth(width + 2 * edge);
    // Centres the text on a bar that grows to the right from its own position: with the bar at 10
    // and a width of 284, the label goes to 152.
    TransformUtil::SetX(exp_lbl->node(), exp_spr->node()->localPosition().x + float(width) / 2);
}

void BossPrivilegeTargetPanelData::InitTopData(int32_t privilege, int32_t level, int32_t experience)
{
    level_lbl->setText(std::to_string(level));
    const Ref<BossTargetPrivilegeDB> row = JsonDB::Get_BossTargetPrivilegeDB(privilege);
    // For an unknown privilege only the level changes. The bar and isMaxExpLv keep what the last
    // known one gave.
    if (!row)
        return;
    const List<int32_t> needed = TableText::numbers(row->_exp, ';');
    // The list is indexed by the level, beginning with 0. With "100;200;300", level 2 needs 300
    // and level 3 is the highest. A level outside the list counts as the highest, so needed isn't
    // read beyond its ends.
    isMaxExpLv = level < 0 || level >= needed.size();
    exp_lbl->setText(isMaxExpLv ? Global::GetTip("P&B_P_T_P&6")
                                : fmt::format("{}/{}", experience, needed[level]));
    // The lower bound of 1 keeps a 0 in the table from becoming a division by zero.
    exp_spr->setFillAmount(isMaxExpLv ? 1 : float(experience) / float(std::max(needed[level], 1)));
    // The top bar is arranged again because the button for more experience depends on isMaxExpLv,
    // which may just have changed.
    showTopBar();
}

void BossPrivilegeTargetPanelData::OnAwards(const Ref<BossTarget::S_C_PrivilegeAwardsPanel>& news)
{
    InitTopData(news->nPrivilegeId, news->nLevel, news->nExp);
}

void BossPrivilegeTargetPanelData::OnTargets(const Ref<BossTarget::S_C_BossTargetPanel>& news)
{
    InitTopData(news->nPrivilegeId, news->nLevel, news->nExp);
}

void BossPrivilegeTargetPanelData::OnTargetClaimed(
    const Ref<BossTarget::S_C_GetBossTargetAwardResult>& news)
{
    InitTopData(news->nPrivilegeId, news->nLevel, news->nExp);
}

// The number of this red point is a set of bits, one for each page.
void BossPrivilegeTargetPanelData::CheckOneKeyRedPoint()
{
    constexpr int32_t point = 123601, ofTargets = 1, ofPrivilege = 2, ofTreasure = 4;
    const auto& points = Global::mInterClient->mRedPointDic;
    if (!points.has(point))
        return;
    // A value of 5 is 1 + 4: the targets and the treasure are marked, the privilege isn't, and the
    // button that claims all turns grey.
    const int32_t marks = points.at(point);
    const bool canClaim = marks & ofPrivilege;
    // The vanished mark serves as the answer to OneKeyGetClick. While the mark is still set, the
    // slot is left as it is.
    if (!canClaim)
        claimingAll.answered();
    targetRed_go->setActive(marks & ofTargets);
    privilegeRed_go->setActive(canClaim);
    treasureRed_go->setActive(marks & ofTreasure);
    oneKeyRed_go->setActive(canClaim);
    Global::SetGreyRecursively(oneKey_btn, !canClaim);
}

void BossPrivilegeTargetPanelData::OneKeyGetClick()
{
    if (claimingAll.ask())
        Global::mInterClient->LuaMsg("BossTarget", 107, "");
}

void BossPrivilegeTargetPanelData::OnClickOpenAchievement()
{
    CloseClick();
    SystemOpenUtil::OpenPanel(FunctionId::goals);
}

void BossPrivilegeTargetPanelData::CloseClick()
{
    // The page is a panel of its own, so it is closed by name along with the window around it.
    UIManager::Close(lastOpenPanel);
    UIManager::Close("bossprivilegetargetpanel");
}
