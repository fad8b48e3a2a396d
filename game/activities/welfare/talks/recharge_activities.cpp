/*
 * Shows recharge activities that arrive as text in NPC talks and are cut apart at fixed
 * separators. Init takes the talk with the list, fills the column of buttons and chooses the first
 * one. Choosing a button sends its id out, and the answer comes later as a cResNPCTalkWindow
 * message, which fills the words and the reward rows.
 */
#include "activities/welfare/talks/recharge_activities.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/text/trim.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

// Returns a part of a talk's text, or an empty text if there is no such part.
static Text partOf(const Text& text, char separator, int32_t index)
{
    // A missing part gives an empty text instead of a failure, so a short message just leaves
    // labels blank.
    const List<Text> parts = StringHelper::SplitString(text, separator);
    return index < parts.size() ? parts[index] : Text();
}

void RechargeActivityButton::newInit(const Text& activity)
{
    Init(partOf(activity, '|', 0), BQUtil::ParseInt(partOf(activity, '|', 1)));
}

void RechargeActivityButton::Init(const Text& name, int32_t id)
{
    btnId = id;
    labelName->setText(Text(trimmed(name)));
}

void RechargeActivityButton::SetButtonLight(bool isLit)
{
    isLight = isLit;
    markTab(spriteBg, isLit, labelName);
}

void RechargeActivityButton::OnClick()
{
    // A lit button is already the chosen one, so a second click sends no request.
    if (!isLight)
        node()->above<RechargeActivityData>()->OnButtonClick(btnId);
}

int32_t RechargeActivityButton::GetId() const
{
    return btnId;
}

void RechargeRow::InitRow(const Text& row)
{
    labelText->setText(partOf(row, '*', 0));
    HandleItemContent(partOf(row, '*', 1));
}

void RechargeRow::HandleItemContent(const Text& icons)
{
    Rewards rewards;
    const List<Text> counts;
    // "4001&5|4002&3" gives item 4001 with count 5 and item 4002 with count 3. Each count is also
    // kept as text, at the same place as its entry.
    for (const Text& icon : StringHelper::SplitString(icons, '|')) {
        counts.add(partOf(icon, '&', 1));
        rewards.entries.push_back(
            {BQUtil::ParseInt(partOf(icon, '&', 0)), BQUtil::ParseInt(counts.back())});
    }
    // `at` moves on by one per cell, so this relies on the cells being set up in the order of the
    // entries. The text is used where mZipNum is 0, and a plain "0" is not written.
    showRewards(itemPanel, rewards, [counts, at = 0](ItemParam& icon) mutable {
        if (const Text& count = counts[at++]; icon.mZipNum == 0 && count != "0")
            icon.showText = count;  // a count such as "2万"
    });
}

void RechargeActivityData::onCreate()
{
    listen(InterMsg::InterProtocol::cResNPCTalkWindow, &RechargeActivityData::OnNpcTalkWindow);
}

void RechargeActivityData::Init(const Value& param)
{
    if (param.is<ValueMap>())
        HandleLeftContent(param.exact<ValueMap>().get("msg").to<Text>());
}

void RechargeActivityData::OnNpcTalkWindow(const ValueMap& talk)
{
    constexpr int32_t itsWindow = 40, content = 1;
    // A talk without "talkid" counts as 0 and is passed over.
    if (talk.at("windowid").to<int32_t>() == itsWindow &&
        talk.get("talkid", 0).to<int32_t>() == content)
        HandleRightContent(talk.at("msg").to<Text>());
}

// Lists the activities: "title$first|1#second|2?...".
void RechargeActivityData::HandleLeftContent(const Text& msg)
{
    // "Title$Gift|1#Sale|2?more" is cut first to "Title$Gift|1#Sale|2", then to "Gift|1#Sale|2",
    // then to the two activities.
    const List<Text> activities =
        StringHelper::SplitString(partOf(partOf(msg, '?', 0), '$', 1), '#');
    if (activities.empty())
        return LoggerHelper::Debug("限时活动的msg不合法：" + msg);
    showRows(rechargeButtonItemTran, buttonResource, activities, &RechargeActivityButton::newInit);
    // front() needs at least one row, which the check for an empty list above ensures.
    OnButtonClick(shownRows<RechargeActivityButton>(rechargeButtonItemTran).front()->GetId());
}

// Shows the chosen activity: "what it is about$row#row?...".
void RechargeActivityData::HandleRightContent(const Text& msg)
{
    const Text content = partOf(msg, '?', 0);
    labelText->setText(partOf(content, '$', 0));
    words_sv->resetPosition();
    showRows(rechargeRowTran, rowResource, StringHelper::SplitString(partOf(content, '$', 1), '#'),
             &RechargeRow::InitRow);
    rows_sv->resetPosition();
}

void RechargeActivityData::OnButtonClick(int32_t id)
{
    // The buttons change at once, but the right side keeps the former activity until the answer
    // comes.
    Global::mInterClient->IconTalk("czhd", {}, std::to_string(id));
    for (const auto& button : shownRows<RechargeActivityButton>(rechargeButtonItemTran))
        button->SetButtonLight(button->GetId() == id);
}

void RechargeActivityData::OnRechargeClick()
{
    openRecharge();
}

void RechargeActivityData::OnMallClick()
{
    Global::mInterClient->VcoinShopList(0, 0);
    SystemOpenUtil::OpenPanel(FunctionId::mall);
}

void RechargeActivityData::Close()
{
    UIManager::Close("rechargeactivitypanel");
}
