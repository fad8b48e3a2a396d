/*
 * Runs the panel of goals: it lists the pages open at the player's level, shows the chosen one
 * with its goals and rewards, and sends the claims for them. TargetPanelLogic's events bring the
 * server's answers to the Recieve_ methods, which store them in maps by page or in the list of
 * goals and then redraw the rows from that state. A page is chosen by the first list from the
 * server or by a click; choose() shows it at once with no goals, and Recieve_CurPageData() fills
 * them in. Messages about other pages still update their tabs, but leave the shown goals and
 * button alone.
 */
#include "activities/achievements/target_panel_data.h"

#include "activities/achievements/target_panel_logic.h"
#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/controls.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_to.h"
#include "items/cells/item_cells.h"
#include "messages/AchieveSystem.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/achievementDB.h"
#include "tables/achievement_attrDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/small_tips.h"
#include "world/map/current_map.h"

using LogicLibrary::TargetPanelLogic;

// The ids serve twice: SendMsg() picks the message body by them, and they are sent along with it.
enum {
    PagesRequest = 100,
    PageRequest = 200,
    GoalAwardRequest = 300,
    BossRequest = 400,  // only scripts send it
    PageAwardRequest = 600
};

void TargetPanelData::onCreate()
{
    using Self = TargetPanelData;
    listen(TargetPanelLogic::totalPage_Data, &Self::Recieve_TotalPageData);
    listen(TargetPanelLogic::curPage_Data, &Self::Recieve_CurPageData);
    listen(TargetPanelLogic::upCurAchieve_Data, &Self::Recieve_UpCurAchieveData);
    listen(TargetPanelLogic::upRedPoint_Data, &Self::Recieve_UpRedPointData);
    listen(TargetPanelLogic::upCurPageBtnState, &Self::Recieve_UpdateCurPageBtnState);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &Self::showPages);

    ui3DModel = UI3DModelMgr::instance()->Pool(model_go->node());
    label_tip->setText(Global::GetTip("TIP_TARGET_WIN_BOSS"));
    buttonGlow.show("tequan_effect", effect_spr);
    Global::AddWidget<WordsTipsPanelData>(tips_tf, wordsTipsPanelData_pref->node())
        ->Init(Global::GetTip("Target_Tips_1"), {10, 0, 0}, 1, 300);
    pages_sv->setVerticalBar(scrollBar_upPanel);
    showPages();
    // Sent last, when the listeners above are ready for the answer. Until then showPages() has
    // listed the tabs without ticks or red points, because both maps are still empty.
    SendMsg(PagesRequest);
}

void TargetPanelData::SendMsg(int32_t id, int32_t index)
{
    // Stays null for PagesRequest, which is sent with its id alone. An id that isn't in the enum
    // sends nothing.
    Ref<Object> request;
    if (id == PageRequest) {
        const auto page = make<AchieveSystem::C_S_ReqSinglePage>();
        page->pageid = index;
        request = page;
    } else if (id == GoalAwardRequest) {
        const auto goal = make<AchieveSystem::C_S_GetAchieveAward>();
        goal->AchieveID = index;
        request = goal;
    } else if (id == BossRequest) {
        const auto page = make<AchieveSystem::C_S_ChallengeBoss>();
        page->pageid = index;
        request = page;
    } else if (id == PageAwardRequest) {
        const auto page = make<AchieveSystem::C_S_GetPageAward>();
        page->pageid = index;
        request = page;
    } else if (id != PagesRequest)
        return;
    Global::SendLuaMsg(TargetPanelLogic::ProtoName, id, request);
}

// Lists the pages that the player's level has opened.
void TargetPanelData::showPages()
{
    const List<Ref<achievement_attrDB>> pages = JsonDB::achievement_attrDBDict.values();
    pages.removeIf([](const auto& page) { return page->_need_level > world::self()->mLevel; });
    showRows(grid_upPanel, Go_SectionItem, pages,
             [this](TargetSectionItemData& tab, const Ref<achievement_attrDB>& page) {
                 tab.Init(page);
                 tab.chosen = {this, &TargetPanelData::ClickSection};
                 // The maps give false for a page that the server hasn't mentioned yet, so its
                 // tick and red point stay hidden.
                 tab.sprite_gou->setActive(finished[page->_t_id]);
                 tab.sprite_RedPoint->setActive(hasPoint[page->_t_id]);
                 markTab(tab.sprite_bg, page->_t_id == chosenPage, tab.label_sectionName);
             });
}

// Searches the rows that are listed now, so a page above the player's level gives null. Call
// showPages() first if the level or the table may have changed the list.
Ref<TargetSectionItemData> TargetPanelData::tabOf(int32_t page) const
{
    for (const Ref<TargetSectionItemData>& tab : shownRows<TargetSectionItemData>(grid_upPanel))
        if (tab->mDb->_t_id == page)
            return tab;
    return nullptr;
}

// Takes the list of all pages. The first list chooses the page that is shown. Later ones, which the
// main screen asks for at each new level, leave the player where he reads.
void TargetPanelData::Recieve_TotalPageData(const Ref<AchieveSystem::S_C_Achievepreview>& pages)
{
    for (const Ref<AchieveSystem::achievePageInfo>& page : pages->List)
        finished[page->pageid] = page->activateState != 0;
    showPages();
    const Ref<TargetSectionItemData> first = tabOf(pages->choosePage);
    // On the first list isFrist is true, so readsOn becomes false and the code goes on to choose a
    // page. From the second list on, isFrist is false, readsOn becomes true and the chosen page
    // stays.
    readsOn = !std::exchange(isFrist, false);
    if (readsOn || !first)
        return;
    choose(first->mDb);
    scrollBar_upPanel->setValue(Global::GetScrollBarValue(grid_upPanel, pages_sv, first->node()));
}

void TargetPanelData::ClickSection(const Ref<achievement_attrDB>& page)
{
    if (page->_t_id == chosenPage)
        return;
    // choose() must come before the request, since it sets chosenPage, which the request names.
    choose(page);
    SendMsg(PageRequest, chosenPage);
}

// Shows a page without its goals, which the server sends next.
void TargetPanelData::choose(const Ref<achievement_attrDB>& page)
{
    // Set before showPages(), which marks the tab whose id equals chosenPage.
    chosenPage = page->_t_id;
    showPages();
    desc_lbl->setText(page->_describe);
    showRewards(rewardParent_grid, Global::ParseAwardMsg(page->_awards_front));
    showLook(*page);
    // State 0 is neither claimable nor finished: the button is grey and without a red point until
    // the server tells the real state.
    showPageState(0);
    goals.clear();
    showGoals();
}

// Shows the picture or the model of a page, which the table names as "picture|1" or "model|2".
void TargetPanelData::showLook(const achievement_attrDB& page)
{
    // "12|2" gives the entries "12" and "2", so model 12 is loaded. A text that doesn't have
    // exactly two entries, or ends in another number, hides both the picture and the model.
    const List<Text> look = TableText::entries(page._show_id);
    const bool isModel = look.size() == 2 && look[1] == "2";
    const bool isPicture = look.size() == 2 && look[1] == "1";
    model_go->node()->setActive(isModel);
    icon_tex->node()->setActive(isPicture);
    if (isPicture)
        showCommonPicture(icon_tex, look[0]);
    if (isModel) {
        const auto model =
            modelOn(model_go, UI3DModelMgr::TargetPanelSystem, BQUtil::ParseInt(look[0]));
        // The model takes the player's own gender and job, which must be set before it is loaded.
        model->gender = world::self()->mGender;
        model->job = world::self()->mJob;
        ui3DModel->LoadOtherModel(model);
    }
    // The table may also write the word "null" for a page without an effect.
    const bool hasEffect = !page._special_effect.empty() && page._special_effect != "null";
    pageEffect.show(page._special_effect, specialEffctParent_tf, hasEffect);
}

void TargetPanelData::Recieve_CurPageData(const Ref<AchieveSystem::S_C_Achievesystem>& page)
{
    // Cleared before the page is compared, so that readsOn counts for one answer, even one that is
    // then dropped.
    const bool isAsBefore = std::exchange(readsOn, false);
    // Drops a late answer. If the player clicks page 3 and then page 5, the goals of page 3 may
    // arrive when chosenPage is already 5.
    if (page->type != chosenPage)
        return;
    takePageState(page->type, page->bossState);
    // A copy, so that removing and sorting goals doesn't change the list in the message.
    goals = page->info.clone();
    // Goals missing from the table must go before showGoals(), whose sorting looks up each one
    // there with at().
    goals.removeIf(
        [](const Achievement& goal) { return !JsonDB::achievementDBDict.has(goal->typeid_); });
    showGoals();
    if (!isAsBefore)
        goals_sv->resetPosition();
    // Needs the rows that showGoals() has just made, because it points at a button in the first
    // one.
    guideToFirst();
}

void TargetPanelData::Recieve_UpCurAchieveData(const Achievement& achievement)
{
    // Comes before the search, so the claim counts as answered even if the player has moved to a
    // page without this goal.
    claims[achievement->typeid_].answered();
    for (int32_t i = 0; i < goals.size(); ++i)
        if (goals[i]->typeid_ == achievement->typeid_) {
            goals[i] = achievement;
            // Sorts again, since the new state may move the goal. That changes the list being
            // searched, so the loop ends here.
            return showGoals();
        }
}

void TargetPanelData::showGoals()
{
    // Puts higher states first and, within one state, lower _array values. State 2 with _array 5
    // gives (-2, 5) and so stands before state 1 with _array 1, which gives (-1, 1).
    goals.sort([](const Achievement& a, const Achievement& b) {
        const auto placeOf = [](const Achievement& goal) {
            return std::pair(-goal->state, JsonDB::achievementDBDict.at(goal->typeid_)->_array);
        };
        return placeOf(a) < placeOf(b);
    });
    showRows(grid_leftPanle, Go_ChallengItem, goals, &TargetChallengItemData::SetInfo);
}

void TargetPanelData::Recieve_UpRedPointData(const Ref<AchieveSystem::S_C_PageLabelRedPoint>& pages)
{
    // The message names just the pages that have a point, so a page that it leaves out loses its
    // own.
    hasPoint.clear();
    for (const auto& page : pages->RedPointList)
        hasPoint[page->pageid] = true;
    showPages();
}

void TargetPanelData::Recieve_UpdateCurPageBtnState(
    const Ref<AchieveSystem::S_C_UpdatePageState>& page)
{
    pageClaims[page->pageid].answered();
    takePageState(page->pageid, page->bossState);
}

static constexpr int32_t finishedPage = 3;

// Takes the state of any page. The tick on its tab follows at once, while the button and the
// finished mark change only if the page is the chosen one.
void TargetPanelData::takePageState(int32_t page, int32_t state)
{
    finished[page] = state == finishedPage;
    showPages();
    if (page == chosenPage)
        showPageState(state);
}

void TargetPanelData::showPageState(int32_t state)
{
    // States 1 and 2 let the player claim, and finishedPage replaces the button with the finished
    // mark. Any other state leaves the button visible but grey.
    canReward = state == 1 || state == 2;
    isReward = state == finishedPage;
    finish_go->setActive(isReward);
    btn_challenge->setActive(!isReward);
    sprite_btnRedPoint->setActive(canReward);
    Global::SetGreyRecursively(btn_challenge, !canReward);
}

void TargetPanelData::ClickChalleng()
{
    // Checked here too, so a click on the grey button explains itself and sends nothing.
    if (!canReward)
        return Global::Alert("TIP_TARGET_CANNOTCHANLLENGBOSS", true);
    if (pageClaims[chosenPage].ask())
        SendMsg(PageAwardRequest, chosenPage);
}

void TargetPanelData::claim(int32_t achievement)
{
    // Each achievement has its own slot, so waiting for one answer doesn't hold up the claim for
    // another goal.
    if (claims[achievement].ask())
        SendMsg(GoalAwardRequest, achievement);
}

// Leads a guided player to the first goal's button, preferring the claim to the link. For a claim,
// the guide then goes on to the close button.
void TargetPanelData::guideToFirst()
{
    using LogicLibrary::GuideManagerLogic;
    if (!isLedHere(GuideIdentify::GuideTarget, GuideIdentify::GuidePanelTarget))
        return;
    const auto rows = shownRows<TargetChallengItemData>(grid_leftPanle);
    const Ref<TargetChallengItemData> first = rows.empty() ? nullptr : rows[0];
    const bool canClaim = first && first->claim_btn->active();
    const bool canGo = first && first->go_btn->active();
    const Ref<Node> button = canClaim ? first->claim_btn : canGo ? first->go_btn : nullptr;
    // Keeps the row and the choice made now, so the press acts on the goal that the guide pointed
    // at, even if the rows are sorted again meanwhile.
    const auto press = [this, first, canClaim] {
        if (!canClaim) {
            const auto guide = ModelManager::Get<GuideManagerLogic>();
            if (guide->isGuiding)  // while a guide runs, links to a place don't work
                guide->EndGuide(GuideManagerLogic::Finished);
            // A frame later the panel counts as opened by the player, no longer by the guide. Then
            // his main task waits instead of leading him away.
            return first->callLater("GoThere", 0);
        }
        first->ClickOpterate();
        if (isLedHere(GuideIdentify::GuideTargetInRightItemGet))
            guideTo(GuideIdentify::GuideTargetInClose, close_btn,
                    {this, &TargetPanelData::ClickClose}, After::Pause);
    };
    guideTo(GuideIdentify::GuideTargetInRightItemGet, button, {this, press}, After::Pause);
}

void TargetPanelData::BossTargetBtn()
{
    constexpr int32_t modelDepth = 2000;
    ClickClose();
    SystemOpenUtil::OpenPanel(FunctionId::bossTargets, {}, false, {}, modelDepth);
}

void TargetPanelData::ClickClose()
{
    UIManager::Close("targetpanel");
}

void TargetPanelData::LoadEffect()
{
    // The rays have their own slot, apart from pageEffect, which showLook() changes with the
    // chosen page.
    rays.show("vip_down_effect", effectParent_tf);
}
