/*
 * Runs the page on which a mount advances, by single taps or by itself. On creation it shows the
 * grade already known and then asks the server for attributes and experience. showGrade looks up
 * advacedDB, which the rows, the bar and the cost depend on, so it has to run before them when the
 * grade changes. Answers to both kinds of attempt come back to ResultUpInfo, which updates the
 * page and ends the automatic run on success.
 */
#include "growth/mounts/mount_advance_panel_data.h"

#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_rules.h"
#include "items/cells/item_cells.h"
#include "messages/Mount.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "settings/functions/open_feature.h"
#include "tables/MountAdvancedCfgDB.h"
#include "ui/kit/show_rows.h"

void MountAdvancePanelData::onCreate()
{
    using Self = MountAdvancePanelData;
    listen(MountBasePanelLogic::MountAdvance_OpenInfo, &Self::UpdateOpenInfo);
    listen(MountBasePanelLogic::MountAdvance_UpResult, &Self::ResultUpInfo);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::SetRedPoint);
    MountPage::onCreate();
    showAuto(false);
    if (const Ref<Mount::S_C_MountData> mount = logic()->mountInfo)
        showGrade(mount->nGrade);
    logic()->Send_AdvanceOpenPanel();
}

// Shows what the mount's grade needs to advance. If the table doesn't know the grade, the page
// stays as it is.
void MountAdvancePanelData::showGrade(int32_t grade)
{
    // Kept even if the table has no such row, since ResultUpInfo compares the next result with it.
    // advacedDB is then empty, and SetBar leaves the bar alone.
    mGrade = grade;
    advacedDB = mountRules::gradeRow(grade);
    if (!advacedDB)
        return;
    anim_go->setText("+" + std::to_string(advacedDB->_failedExp));
    // A _next_id of 0 or less marks the top grade, where full_go takes the place of upGo_go.
    upGo_go->setActive(advacedDB->_next_id > 0);
    full_go->setActive(advacedDB->_next_id <= 0);
    SetUpInfo();
}

void MountAdvancePanelData::UpdateOpenInfo(const Ref<Mount::S_C_UpGradePanel>& info)
{
    SetPanelAttri(info->beforeUpGradeAttrList, info->afterUpGradeAttrList);
    SetBar(info->nExp);
}

void MountAdvancePanelData::ResultUpInfo(const Ref<Mount::S_C_CultivateResult>& result)
{
    // The result isn't matched to a tap or to the automatic run, so both slots are told.
    advance.answered();
    nextAdvance.answered();
    // A success ends the automatic run, so it doesn't go on to spend material on the following
    // grade.
    if (result->nUpGradeSucc == 1)
        advances.stop();
    // From grade 3 to 3 only the gained experience is shown, and the rows stay. From 3 to 4 the
    // page takes the row of grade 4 and new attributes.
    if (result->nGrade == mGrade)
        showGain();
    else {
        showGrade(result->nGrade);
        SetPanelAttri(result->beforeUpGradeAttrList, result->afterUpGradeAttrList);
    }
    SetBar(result->nExp);
    SetRedPoint();
}

void MountAdvancePanelData::SetPanelAttri(const Values& before, const Values& after)
{
    // Joins both lists by attribute, sorted by type. From before {1: 100} and after {1: 120, 5:
    // 30} come the rows 100 to 120 and 0 to 30. An attribute that is missing from the second list
    // keeps an empty next value, and its row repeats the present one.
    std::map<int32_t, std::pair<int64_t, std::optional<int64_t>>> gains;
    for (const Ref<Mount::attrKeyValue>& attribute : before)
        gains[attribute->nKey].first = attribute->nValue;
    for (const Ref<Mount::attrKeyValue>& attribute : after)
        gains[attribute->nKey].second = attribute->nValue;
    const bool isTop = advacedDB && advacedDB->_next_id <= 0;

    const auto rows = showRows(attribute_grid, attribute_pref, int32_t(gains.size()));
    for (int32_t i = 0; const auto& [type, values] : gains) {
        const MountAdvanceRow& row = *rows[i++];
        const auto& [present, next] = values;
        row.type_lbl->setText(type == AttriType::TYPE_P_WSPD ? Global::GetTip("MountSystem_Tip_4")
                                                             : Global::GetDBAttriTypeName(type));
        row.num_lbl->setText(Global::GetAttributeNum(type, float(present)));
        row.add_lbl->setText(isTop ? ""
                                   : Global::GetAttributeNum(type, float(next.value_or(present))));
        row.arrow_go->setActive(!isTop);
    }
}

void MountAdvancePanelData::SetBar(int32_t experience)
{
    if (!advacedDB)
        return;
    const bool isTop = advacedDB->_next_id <= 0;
    const int32_t needed = advacedDB->_needExp;
    barNum_lbl->setText(isTop ? "" : Global::GetTip("MountSystem_Tip_5", experience, needed));
    // 30 of 120 fills a quarter. The bar is full at the top grade, and also if no experience is
    // needed, which avoids a division by zero.
    bar_spr->setFillAmount(isTop || needed <= 0 ? 1 : float(experience) / float(needed));
}

void MountAdvancePanelData::SetUpInfo()
{
    const List<DBVector2> costs = TableText::pairs(advacedDB->_consume);
    // Only the first pair of the list counts. An empty list resets cost, so that the price of the
    // previous grade doesn't linger.
    cost = costs.empty() ? DBVector2() : costs[0];
    showCost(item_tf, cost._key, cost._value);
    // Needs the new cost, so it comes after it.
    SetRedPoint();
}

void MountAdvancePanelData::SetRedPoint()
{
    const bool isEnough =
        cost._key > 0 && InterMsg::InterItemDef::GetItemNum(cost._key) >= cost._value;
    upRp_go->setActive(isEnough);
    autoRp_go->setActive(isEnough);
}

// Lets the experience from a failed attempt rise beside the number of the bar.
void MountAdvancePanelData::showGain()
{
    constexpr float seconds = 0.6f, gap = 10, from = -123.5f, to = -96;
    // Measured from the number's position and width: at x = 20 and a width of 80, the gain stands
    // at 110.
    const float x = barNum_lbl->node()->localPosition().x + float(barNum_lbl->width()) + gap;
    const Ref<Node> gain = anim_go->node();
    // Otherwise the tween of an earlier failure would go on moving this node and could hide it too
    // soon.
    Tweens::kill(gain);
    gain->setActive(true);
    gain->setLocalPosition({x, from, 0});
    Tweens::moveLocal(gain, {x, to, 0}, seconds)->onComplete([gain] { gain->setActive(false); });
}

void MountAdvancePanelData::AdvanceClick()
{
    Global::OpenCloseSound();
    // A tap ends the automatic run first, so the two ways of advancing don't go on side by side.
    advances.stop();
    if (advance.ask())
        logic()->Send_AdvanceUpBtn(gouSpr_go->active());
}

void MountAdvancePanelData::AutoClick()
{
    Global::OpenCloseSound();
    advances.toggle();
}

// Sends one more request even if the material is used up, so that the server says why it can't go
// on.
bool MountAdvancePanelData::advanceByItself()
{
    // While the slot refuses, nothing is sent, but the result true keeps the run going.
    if (!nextAdvance.ask())
        return true;
    logic()->Send_AdvanceUpBtn(gouSpr_go->active());
    // Checked only after sending. The material decides whether another round follows, not whether
    // this request goes out.
    return advacedDB && mountRules::canPay(cost, gouSpr_go->active());
}

void MountAdvancePanelData::showAuto(bool isOn)
{
    auto_lbl->setText(Global::GetTip(isOn ? "MountSystem_Tip_3" : "P&M_A_P&6"));
}

void MountAdvancePanelData::AutoBuyClick()
{
    Global::OpenCloseSound();
    // The node's own active state is the setting. Both ways of advancing read it when they send,
    // so a change during an automatic run counts from the next request.
    gouSpr_go->setActive(!gouSpr_go->active());
}

void MountAdvancePanelData::OfferClick()
{
    constexpr const char* offer = "mountsoaringpanel";
    Global::OpenCloseSound();
    openFeaturePanel(offer);
}

void MountAdvancePanelData::HelpClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(221);
}
