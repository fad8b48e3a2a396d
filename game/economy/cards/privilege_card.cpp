/*
 * Shows one privilege card and lets the player buy it and claim its two awards. Init() picks the
 * card from the parameter and draws the page: the fixed parts come from table cells read by column
 * name, the state from the card data of the character. The clicks don't change that state
 * themselves; the server's answer arrives as a local event, and UpdatePrivilegeCardData() then
 * redraws the buttons. The slot named requested is shared by the activation and both claims.
 */
#include "economy/cards/privilege_card.h"

#include "boot/sdk/game_sdk_manager.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/PrivilegeCard.h"
#include "protocol/records/character.h"
#include "tables/RechargeGradeDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

namespace LogicLibrary {

// Turns the network message into a local event, so that an open panel can listen without being
// known here.
void VIPPrivilegeCardPanelLogic::OnUpdatePrivilegeCardData(
    const Ref<PrivilegeCard::S_C_UpdateData>& data)
{
    MsgDispatch::SendMsg(UpdatePrivilegeCardData, data, true);
}

}

void VIPPrivilegeCardItemData::Init(int32_t index, const Text& desp)
{
    index_lbl->setText(std::to_string(index));
    desp_lbl->setText(desp);
}

void VIPPrivilegeCardPanelData::onCreate()
{
    listen(LogicLibrary::VIPPrivilegeCardPanelLogic::UpdatePrivilegeCardData,
           &VIPPrivilegeCardPanelData::UpdatePrivilegeCardData);
}

void VIPPrivilegeCardPanelData::Init(const Value& param)
{
    constexpr int32_t window = 10086, beforeFirst = 3;  // function 1008604 is the page of card 1
    // 1008600 is a multiple of 10086, so the remainder is the place within the window: 1008604
    // leaves 4 and gives card 1, and 1008605 gives card 2. Without a parameter the card stays as
    // it was.
    if (param)
        privilegeId = numberIn(param) % window - beforeFirst;
    const auto request = make<PrivilegeCard::C_S_OpenPanel>();
    request->nId = privilegeId;
    Global::SendLuaMsg("PrivilegeCard", 102, request);

    if (const Text picture = cell("title_tex"); !picture.empty())
        showCommonPicture(title_tex, picture);
    showRewards(activeAward_grid, cell("actAwards"));
    showRewards(dailyAward_grid, cell("dailyAwards"));
    RefreshBtnState();
    LoadPrivilegeItem();
}

// A missing value comes back as an empty text, so callers test for empty instead of handling an
// optional.
Text VIPPrivilegeCardPanelData::cell(const char* column) const
{
    return Global::Get_newJsondb_value_byConfigName("PrivilegeCard", std::to_string(privilegeId),
                                                    column)
        .value_or("");
}

// Null when the character has no entry for this card. The callers then take the card as inactive
// and its awards as state 0.
Ref<PrivilegeCard::PrivilegeCardNode> VIPPrivilegeCardPanelData::card() const
{
    return world::self()->privilegeCardDic.get(privilegeId);
}

bool VIPPrivilegeCardPanelData::isActive() const
{
    // Every time but 0 counts as active, also -1, for which RefreshBtnState() shows a text without
    // a number.
    return card() && card()->nActTime != 0;
}

bool VIPPrivilegeCardPanelData::costsDiamonds() const
{
    return cell("actType") == "1";
}

void VIPPrivilegeCardPanelData::UpdatePrivilegeCardData(
    const Ref<PrivilegeCard::S_C_UpdateData>& change)
{
    // The message serves only to tell which card has changed. The buttons are redrawn from card(),
    // so the data of the character must hold the new state by then.
    if (change->data->nId != privilegeId)
        return;
    requested.answered();
    RefreshBtnState();
}

void VIPPrivilegeCardPanelData::RefreshBtnState()
{
    showAward({activeGet_btn, activeRP_go, activeHasGet_go},
              awardOf(card() ? int32_t(card()->nActAwardsState) : 0));
    showAward({dailyGet_btn, dailyRP_go, dailyHasGet_go},
              awardOf(card() ? int32_t(card()->nDailyAwardsState) : 0));
    buy_btn->setActive(!isActive());
    price_lbl->node()->setActive(!isActive());
    const int32_t type = BQUtil::ParseInt(cell("rechargeType"));
    grade.show(isActive() ? 0 : type);
    if (isActive()) {
        const int32_t time = card()->nActTime;
        time_lbl->setText(Global::GetTip("P&V_I_P_P_C_P&4",
                                         ColorFormatHelper::GetEnoughColorHex(false, false),
                                         time == -1 ? Global::GetTip("P&V_I_P_P_C_P&10")
                                                    : Global::GetTip("P&V_I_P_P_C_P&13", time)));
        return;
    }
    time_lbl->setText(Global::GetTip("P&V_I_P_P_C_P&11"));
    if (costsDiamonds())
        price_lbl->setText(Global::GetTip("P&V_I_P_P_C_P&9", cell("diamond")));
    else if (const Ref<RechargeGradeDB> row = JsonDB::RechargeGradeDBDict.get(type))
        price_lbl->setText(Global::GetTip(
            "P&V_I_P_P_C_P&8", GameSdkManager::_instance()->GetAmountShow(row->_rechargePrice)));
}

// Returns the value of a privilege as a text, divided and with this many decimals. With -1 decimals
// it isn't divided.
static Text shownValue(int32_t value, int32_t decimals, int32_t divisor)
{
    // For the value 1250 and the divisor 100, -1 decimals give 1250, 0 give 12 and 1 gives 12.5.
    // With 0 decimals the integer division cuts the rest off and doesn't round.
    if (decimals < 0)
        return std::to_string(value);
    if (divisor == 0)
        return "0";
    return decimals == 0 ? std::to_string(value / divisor)
                         : fmt::format("{:.{}f}", double(value) / divisor, std::min(decimals, 9));
}

// Each entry is the id of a privilege and its raw value, joined by a semicolon. For 3;1250, row 3
// of the descriptions gives the text, the decimals and the divisor; with 1 decimal and the divisor
// 100, {0} in the text becomes 12.5. The text of privilege 999 is taken as it stands.
void VIPPrivilegeCardPanelData::LoadPrivilegeItem()
{
    constexpr int32_t onlyDescribed = 999;
    const List<Text> lines;
    for (const Text& privilege : TableText::entries(cell("privilege"))) {
        const List<Text> pair = TableText::entries(privilege, ';');
        const auto column = [&](const char* name) {
            return Global::Get_newJsondb_value_byConfigName("PrivilegeCardDesp", pair[0], name)
                .value_or("");
        };
        // The size has to be tested first, because column() reads pair[0]. Entries without a value
        // or a description get no line, and the numbering closes up over them.
        if (pair.size() < 2 || column("desp").empty())
            continue;
        const Text value =
            shownValue(BQUtil::ParseInt(pair[1]), BQUtil::ParseInt(column("show_precent")),
                       BQUtil::ParseInt(column("percent_type")));
        lines.add(BQUtil::ParseInt(pair[0]) == onlyDescribed
                      ? column("desp")
                      : replaceAll(column("desp"), "{0}", value));
    }
    showRows(privilege_grid, privilege_pref, lines,
             [](VIPPrivilegeCardItemData& line, const Text& text, int32_t place) {
                 line.Init(place + 1, text);
             });
    privilege_sv->resetPosition();
}

Text VIPPrivilegeCardPanelData::question() const
{
    constexpr int32_t day = 86400;
    // The table holds seconds: 2592000 gives 30 days, and a part of a day is dropped. A cell of 0
    // leads to the texts that name no days.
    const int32_t days = BQUtil::ParseInt(cell("actTime")) / day;
    const bool isForGood = cell("actTime") == "0";
    const Ref<RechargeGradeDB> row =
        JsonDB::RechargeGradeDBDict.get(BQUtil::ParseInt(cell("rechargeType")));
    const Text price = costsDiamonds() ? cell("diamond")
                       : row ? GameSdkManager::_instance()->GetAmountShow(row->_rechargePrice)
                             : Text();
    if (isForGood)
        return Global::GetTip(costsDiamonds() ? "P&V_I_P_P_C_P&15" : "P&V_I_P_P_C_P&17", price,
                              cell("name"));
    return Global::GetTip(costsDiamonds() ? "P&V_I_P_P_C_P&14" : "P&V_I_P_P_C_P&16", price, days,
                          cell("name"));
}

void VIPPrivilegeCardPanelData::GotoClick()
{
    if (isActive() || cell("actType").empty())
        return;
    // This setting is tested before the kind of price, so it leads to the payment without
    // question() even for a card that costs diamonds.
    if (Global::GetGlobalConfig("OpenOtherMoneyFlag") == "1")
        return grade.pay();
    if (!costsDiamonds())
        return grade.ask(question());
    // The question is given as a function, so that it can yield nothing once the card has become
    // active in the meantime.
    ask(
        [this]() -> std::optional<Question> {
            return isActive() ? std::nullopt : std::optional(Question{question(), {}});
        },
        {this, &VIPPrivilegeCardPanelData::activate});
}

void VIPPrivilegeCardPanelData::activate()
{
    const auto request = make<PrivilegeCard::C_S_ReqAct>();
    request->nId = privilegeId;
    if (requested.ask())
        Global::SendLuaMsg("PrivilegeCard", 100, request);
}

void VIPPrivilegeCardPanelData::claim(AwardType type, int32_t state)
{
    if (!card() || state == 0)
        return Global::Alert("P&V_I_P_P_C_P&12", true);
    const auto request = make<PrivilegeCard::C_S_GetAward>();
    request->nId = privilegeId;
    request->nAwardType = type;
    // The state is tested before the slot, so that a click on an award already claimed doesn't
    // occupy the slot and hold back a real request.
    if (awardOf(state) == Award::ToClaim && requested.ask())
        Global::SendLuaMsg("PrivilegeCard", 101, request);
}

void VIPPrivilegeCardPanelData::ActiveAwardGetClick()
{
    claim(OfActivation, card() ? int32_t(card()->nActAwardsState) : 0);
}

void VIPPrivilegeCardPanelData::DailyAwardGetClick()
{
    claim(Daily, card() ? int32_t(card()->nDailyAwardsState) : 0);
}
