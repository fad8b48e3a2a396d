/*
 * Shows the VIP grades as a list, with the award, the gift and the picture or model of the chosen
 * one. The grades and their contents come from vipuiDB, while the states of award and gift come
 * from the server and are kept by grade in states. Choosing a grade redraws the contents and then
 * the buttons; a message from the server redraws the buttons and may move the choice to a grade
 * with an award to claim. A loan of a grade runs as a countdown beside this and only changes which
 * button stands in the award's place.
 */
#include "economy/vip/legend_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/time_format.h"
#include "economy/vip/innate_vip3d_panel_logic.h"
#include "economy/vip/vip_top_data.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/Vipwindow.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/free_vip_gradeDB.h"
#include "tables/vipuiDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

// The key of a grade in vipuiDB is the grade times this: grade 3 has the row 300, and 300 / 100
// leads back to 3.
static constexpr int32_t keysPerGrade = 100;

void LegendVIPItemData::Init(int32_t itsGrade, const Text& description)
{
    grade = itsGrade;
    level_lbl->setText(Global::GetVipNameFromDB(grade));
    desc_lbl->setText(description);
}

void LegendVIPItemData::markChosen(bool isChosen)
{
    select_go->setActive(isChosen);
}

// Takes the state as the server sends it, where 1 lights the point. A grade that the server left
// out comes as 0 and stays dark.
void LegendVIPItemData::FreshRedPoint(int32_t awardState)
{
    redPoint_go->setActive(awardState == 1);
}

void LegendVIPItemData::ClickItem()
{
    chosen();
}

void LegendPanelData::onCreate()
{
    listen(LogicLibrary::InnateVIP3DPanelLogic::UPGRADE_RESULT, &LegendPanelData::UpdateMsg);
    listen(LogicLibrary::InnateVIP3DPanelLogic::FREEVIP_GRADE_INFO,
           &LegendPanelData::UpdateFreeVipGradeMsg);
}

void LegendPanelData::onStart()
{
    figure = UI3DModelMgr::instance()->Pool(model_spr->node());
    mVipTop = Global::AddWidget<VIPTopData>(vipTop_tf, vipTop_pref->node());
    const List<Ref<vipuiDB>> grades;
    // The size of the table bounds the search, so with 12 rows the keys 100 to 1200 are tried. A
    // grade without a row is skipped.
    for (int32_t grade = 1; grade <= JsonDB::vipuiDBDict.size(); ++grade)
        if (const Ref<vipuiDB> row = JsonDB::vipuiDBDict.get(grade * keysPerGrade))
            grades.add(row);
    showRows(item_grid, item_pref, grades,
             [this](LegendVIPItemData& item, const Ref<vipuiDB>& row) {
                 const int32_t grade = row->_id / keysPerGrade;
                 item.Init(grade, row->_tips_ui);
                 item.chosen = {Ref(this), [this, grade] { choose(grade); }};
             });
    // The first grade is chosen before the server has told any states, so its buttons are drawn
    // with the state 0 until UpdateMsg comes.
    if (!grades.empty())
        choose(grades[0]->_id / keysPerGrade);
    // Sent last, because UpdateMsg needs mVipTop and the rows of the list.
    Global::mInterClient->LuaMsg("vip", 106, "");
}

void LegendPanelData::choose(int32_t grade)
{
    // Must be set before SetBtnState, which reads it.
    chosenGrade = grade;
    for (const auto& item : shownRows<LegendVIPItemData>(item_grid))
        item->markChosen(item->grade == grade);
    grade_lbl->setText(Global::GetTip("VIP_GIFT", Global::GetVipNameFromDB(grade)));
    ShowVipLvReward(grade);
    SetBtnState();
}

void LegendPanelData::ShowVipLvReward(int32_t grade)
{
    const Ref<vipuiDB> row = JsonDB::Get_vipuiDB(grade * keysPerGrade);
    if (!row)
        return;
    showRewards(award_grid, Global::ParseAwardMsg(row->_awards_show));
    showRewards(gift_grid, Global::ParseAwardMsg(row->_buy_awards_show));
    const List<Text> cost = TableText::entries(row->_buy_cost, ';');
    // The cost is "sprite;amount". With fewer than two entries both the sprite and the amount are
    // blanked, so the price of the grade shown before does not remain.
    const bool hasPrice = cost.size() > 1;
    price_spr->setSpriteName(hasPrice ? cost[0] : "");
    price_lbl->setText(hasPrice ? cost[1] : "");
    UITextureManager::Instance().ClearTexture(left_tex);
    const List<Text> pictures = TableText::entries(row->_sprite_name);
    if (!pictures.empty() && !pictures[0].empty())
        showCommonPicture(left_tex, pictures[0]);
    // Both are hidden first, since showPiece shows at most one of them and returns early on a
    // short text.
    reward_tex->node()->setActive(false);
    model_tf->setActive(false);
    if (pictures.size() > 2)
        showPiece(pictures[2]);
}

// Reads "x_y_z", with 0 for a part that is not there: "10_20" gives {10, 20, 0}.
static Vec3 vectorOf(const Text& text)
{
    const List<Text> parts = TableText::entries(text, '_');
    const auto at = [&](int32_t i) {
        return i < parts.size() ? BQUtil::ParseFloat(parts[i]) : 0.f;
    };
    return {at(0), at(1), at(2)};
}

// Shows the picture or the model that belongs to a grade. The text is "name;kind;x_y;scale in
// percent;angles", with the kind 1 for a picture and 2 for a model.
void LegendPanelData::showPiece(const Text& piece)
{
    enum Kind { Picture = 1, Model };
    enum { Name, KindOfIt, Offset, Scale, Rotation, all };
    const List<Text> parts = TableText::entries(piece, ';');
    if (parts.size() <= KindOfIt)
        return;
    // Counted before the resize, which fills the list up to five parts and would hide that the
    // scale was not given. "7;2" gets the scale 100 / 100 = 1, and "7;2;0_5;80" gets 0.8.
    const int32_t given = parts.size();
    parts.resize(all);
    const float scale = (given > Scale ? float(BQUtil::ParseInt(parts[Scale])) : 100.f) / 100;
    if (BQUtil::ParseInt(parts[KindOfIt]) == Picture) {
        reward_tex->node()->setActive(true);
        reward_tex->node()->setLocalScale({scale, scale, scale});
        showCommonPicture(reward_tex, parts[Name]);
    } else if (BQUtil::ParseInt(parts[KindOfIt]) == Model) {
        model_tf->setActive(true);
        model_tf->setLocalPosition(vectorOf(parts[Offset]));
        model_tf->setLocalEuler(vectorOf(parts[Rotation]));
        // For a model the name is a number, the id to load. The figure takes the job and gender of
        // the player.
        const auto sculpt =
            modelOn(model_spr, UI3DModelMgr::VIPLegendPanel, BQUtil::ParseInt(parts[Name]));
        sculpt->job = world::self()->mJob;
        sculpt->gender = world::self()->mGender;
        sculpt->scale = scale;
        figure->LoadOtherModel(sculpt);
    }
}

// If the chosen grade is only lent to the player, the time that is left stands in the place of its
// award.
void LegendPanelData::SetBtnState()
{
    // The loan counts only while its countdown runs and the player's own level is lower. With
    // grade 3 lent, a player who reaches level 3 himself sees the award button again.
    const bool isLent =
        loanLeft.running() && chosenGrade == lentGrade && world::self()->mVipLevel < chosenGrade;
    free_btn->setActive(isLent);
    get_btn->setActive(!isLent);
    // A grade that the server has not mentioned gets an entry with zeros here.
    const States& state = states[chosenGrade];
    const Award award = awardOf(state.award), gift = awardOf(state.gift);
    if (!isLent)
        showAward({get_btn, getRedPoint_go}, award);
    get_lbl->setText(Global::GetTip(award == Award::Claimed ? "B_X_I_1" : "B_P_Get"));
    showAward({buy_btn}, gift);
    glow.show("mubiao_effect", effect_spr, gift == Award::ToClaim);
    buy_lbl->setText(Global::GetTip(gift == Award::Claimed ? "L_P_L_11133" : "Buy_tip"));
}

void LegendPanelData::UpdateMsg(const Ref<Vipwindow::s_c_vip_grade_award_Info_res>& awards)
{
    mVipTop->InitInfo(awards->commonInfo);
    // The message replaces all states, so a grade that is missing from it falls back to 0.
    states.clear();
    int32_t firstToClaim = 0;
    for (const auto& state : awards->stateList) {
        states[state->nGrade] = {state->nState, state->buyState};
        // Keeps the first match in the server's order, which need not be the lowest grade.
        if (firstToClaim == 0 && awardOf(state->nState) == Award::ToClaim)
            firstToClaim = state->nGrade;
    }
    for (const auto& item : shownRows<LegendVIPItemData>(item_grid))
        item->FreshRedPoint(states[item->grade].award);
    // The choice moves only to a grade that has a row in the table. Otherwise the chosen grade
    // stays and just its buttons are redrawn, as choose has not done it.
    if (firstToClaim != 0 && firstToClaim != chosenGrade &&
        JsonDB::vipuiDBDict.has(firstToClaim * keysPerGrade)) {
        choose(firstToClaim);
        for (const auto& item : shownRows<LegendVIPItemData>(item_grid))
            if (item->grade == firstToClaim)
                Global::CenterOnScrollView(item_grid->node()->above<ScrollView>(), item->node());
    } else if (chosenGrade != 0)
        SetBtnState();
}

void LegendPanelData::UpdateFreeVipGradeMsg(const Ref<Vipwindow::S_C_Free_vip_Grade_Info>& loan)
{
    Global::mInterClient->LuaMsg("vip", 104, "");
    // The old countdown ends first, so that it cannot run on for the new lentGrade. If the table
    // has no row for the loan or no time remains, none is started and SetBtnState brings the award
    // button back.
    loanLeft.stop();
    const Ref<free_vip_gradeDB> row = JsonDB::free_vip_gradeDBDict.get(loan->nIndex);
    lentGrade = row ? row->_free_vip_grade_index / keysPerGrade : 0;
    if (row && loan->nRemainTime > 0)
        loanLeft.start(loan->nRemainTime, {this, &LegendPanelData::showLoan},
                       {this, &LegendPanelData::SetBtnState});
    if (chosenGrade != 0)
        SetBtnState();
}

void LegendPanelData::showLoan(int32_t secondsLeft)
{
    free_lbl->setText(
        Global::GetTip("TIP_LEGENDPANEL_FREEBTNLABEL",
                       TimeFormatHelper::Second2Display(secondsLeft, true, true, true)));
}

void LegendPanelData::ClickGetAwardBtn()
{
    const Award award = awardOf(states[chosenGrade].award);
    if (award != Award::ToClaim)
        return Global::Alert(award == Award::Claimed ? "TIP_VIPLEGEND_TIP2" : "TIP_VIPLEGEND_TIP1",
                             true);
    const auto request = make<Vipwindow::c_s_vip_get_grade_award_req>();
    request->nGrade = chosenGrade;
    // Each grade has a slot of its own, so a claim held back for one grade does not block another.
    if (claims[chosenGrade].ask())
        Global::SendLuaMsg("vip", 105, request);
}

// Buys the gift of the grade that the question names, even if another grade is chosen meanwhile.
void LegendPanelData::BuyClick()
{
    const Award gift = awardOf(states[chosenGrade].gift);
    if (gift != Award::ToClaim)
        return Global::Alert(gift == Award::Claimed ? "L_P_L_11135" : "L_P_L_11134", true);
    // The grade and the price text are copied at the click, since another choice would change
    // chosenGrade and price_lbl. The state is looked up afresh, and there is no question once the
    // gift can no longer be bought.
    const auto question = [this, grade = chosenGrade,
                           text = Global::GetTip("L_P_L_11136", price_lbl->text())] {
        return awardOf(states[grade].gift) == Award::ToClaim ? std::optional(Question{text, {}})
                                                             : std::nullopt;
    };
    ask(question, {Ref(this), [this, grade = chosenGrade] {
                       const auto request = make<Vipwindow::c_s_vip_buy_grade_award_req>();
                       request->grade = grade;
                       if (purchases[grade].ask())
                           Global::SendLuaMsg("vip", 107, request);
                   }});
}

void LegendPanelData::FreeGetVipClick()
{
    // The button of a lent grade only explains the countdown; it sends nothing.
    Global::Alert("TIP_LEGENDPANEL_COUNTDOWNINGCLICKTIPS", true);
}
