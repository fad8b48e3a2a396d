/*
 * Turns gains of money, items and experience into notices that rise on the screen. The methods
 * that learn of a gain put a notice into tipMess through addTip and AddtipMess. InitTips loops for
 * as long as it runs and takes at most one notice per round from the front, which raiseTip turns
 * into a label. TipLabelArr holds the labels that have risen, and new ones find their place by it.
 */
#include "social/chat/chat_message.h"

#include "actors/hero/player3d_main.h"
#include "actors/overlay/player3d_text_manager.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/notice_places.h"
#include "ui/tips/tips_label.h"
#include "world/map/display_map.h"

#include <ranges>

namespace {

// The first field is the key under which the gain arrives. The second is the id of the item record
// that supplies the name and the icon.
struct Currency {
    const char* change;
    int32_t item;
};
// If a change brings several gains, only the one that stands last here is told.
constexpr Currency currencies[] = {
    {"gold_change", InterMsg::InterItemDef::ITEM_GOLD_ID},
    {"diamond_change", 19008},
    {"diamond_bind_change", 19009},
    {"skill_potential_change", 19010},
    {"courage_change", 19000},
    {"honor_change", 19007},
    {"banggong_change", 19012},
    {"huntintegrate_change", 19013},
    {"gangmoney_change", 19014},
    {"gangconstruction_change", 19015},
    {"gongxun_change", 19019},
    {"achievepoint_change", 19021},
    {"shengwang_change", 19016},
    {"thirtpartycoin_change", 19034},
    {"gmpaneltoken_change", 19035},
    {"cashpoint_change", 19036},
    {"newdiamond_change", 19039},
    {"dragonscore_change", 19038},
};

}

void ChatMessage::GetMoneyMessage(const ValueMap& change)
{
    const auto gainOf = [&](const char* key) { return change.get(key, 0).to<int64_t>(); };
    if (change.get("show") == Value(0))
        return;
    // The effect depends on this gain alone, even if the notice below tells of another one.
    if (gainOf("gmpaneltoken_change") > 0)
        Global::ShowUIEffectPanel("jbkss_effect", 5);
    // Walks the table from its end and stops at the first gain above zero. With 50 for
    // "gold_change" and 5 for "honor_change", only the honor is told. Losses and absent keys are
    // passed over.
    for (const Currency& currency : currencies | std::views::reverse)
        if (const int64_t gain = gainOf(currency.change); gain > 0)
            return tellGain(currency.item, gain);
}

void ChatMessage::tellGain(int32_t currency, int64_t gain)
{
    // A currency without a record in the item table gives no notice.
    if (const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(currency))
        addTip(MessageTip::MessageType::Get,
               Global::GetTip("C_M_11288", item->_name, StringHelper::GetMoneyShortNum(gain)),
               item->_icon_id);
}

void ChatMessage::ClientHandleItemChange(const ValueMap& gain)
{
    const auto number = gain.get("num", 0).to<int64_t>();
    if (number <= 0 || !gain.has("typeId"))
        return;
    if (const auto item = InterClient::TryGetItemDesp(gain.at("typeId").to<int32_t>()))
        addTip(MessageTip::MessageType::Get,
               Global::GetTip("C_M_11287") + "     " +
                   EquipUtil::GetEffectLabelColor(item->DB->_quality) + item->DB->_name + "x" +
                   std::to_string(number),
               item->DB->_icon_id);
}

void ChatMessage::GetNewFunctionItemMessage(const Text& name)
{
    static constexpr std::pair<const char*, const char*> keys[] = {
        {"C_M_11289", "C_M_11290"}, {"C_M_11291", "C_M_11292"}, {"S_O_U_11154", "C_M_11293"}};
    // The name is compared with translated texts, so it must come in the language that the game
    // shows.
    for (const auto& [function, message] : keys)
        if (name == Global::GetTip(function))
            return addTip(MessageTip::MessageType::Get, Global::GetTip(message));
    addTip(MessageTip::MessageType::Get, "");
}

// While a window is open, a notice tells the experience. The number that rises beside the hero
// would cover what the window shows.
void ChatMessage::RecieveEXPMessage(const ValueMap& change)
{
    constexpr int32_t experience = 19001;
    const auto gain = change.at("ExperienceChangeValue").to<int64_t>();
    // Without a hero or a loaded map the gain isn't told at all, not even later.
    if (!DisplayMap::mTarget || gain <= 0 || !isMapLoaded())
        return;
    if (UIManager::HasWindow())
        return tellGain(experience, gain);
    DisplayMap::mTarget->playerTextManager->AddExpText(gain, change.at("Multiple").to<int32_t>(),
                                                       "E");
}

void ChatMessage::addTip(MessageTip::MessageType kind, const Text& message, int32_t icon)
{
    const auto tip = make<MessageTip>();
    tip->mType = kind;
    tip->mMessage = message;
    tip->mId = icon;
    AddtipMess(tip);
}

// Adds a notice to those that wait. Notices of the server go before gains. While a dialog holds the
// gains up, only the newest ones are kept, which take ten seconds to show.
void ChatMessage::AddtipMess(const Ref<MessageTip>& tip)
{
    // At one notice per 0.33 seconds, 30 gains take about 9.9 seconds. Whoever changes the pause
    // in InitTips changes this time too.
    constexpr int32_t mostGains = 30;
    int32_t firstGain = 0;
    // The list keeps all System notices in front of the others, so this finds the border between
    // them. Get and Lose both count as gains.
    while (firstGain < tipMess.size() &&
           tipMess[firstGain]->mType == MessageTip::MessageType::System)
        ++firstGain;
    if (tip->mType == MessageTip::MessageType::System)
        return tipMess.insert(firstGain, tip);
    tipMess.add(tip);
    if (tipMess.size() - firstGain > mostGains)
        tipMess.removeAt(firstGain);
}

Routine ChatMessage::InitTips()
{
    for (;;) {
        // The panel is switched on even while a dialog holds the notices up.
        if (!tipMess.empty() && isMapLoaded())
            TipPanel->setActive(true);
        const bool mustWait =
            isTreeDoAnim || CommTipData::isOpen() || UIManager::IsPanelDisplay("tasktipspanel");
        // While the panel or a node above it is hidden, the notices stay in the list and are tried
        // again in the next round.
        if (!tipMess.empty() && TipPanel->activeInTree() && !mustWait) {
            const Ref<MessageTip> tip = tipMess.front();
            tipMess.removeAt(0);
            raiseTip(*tip);
        }
        co_await realSeconds(0.33);
    }
}

// Returns the first free place, or the place of the oldest notice if all are taken. The middle
// place is the last one, so it is mostly free for notices of the server.
static int32_t freePlace(const List<Ref<TipsLabel>>& risen)
{
    for (int32_t number = 0; number < noticePlaces::gainsAbreast; ++number)
        if (std::ranges::none_of(risen.view(),
                                 [&](const auto& line) { return line->number == number; }))
            return number;
    // This is reached only when the places are taken, so the list isn't empty. New labels are
    // added at the end, which makes the first one the oldest.
    return risen.front()->number;
}

void ChatMessage::raiseTip(MessageTip& tip)
{
    // A label may have been destroyed since it rose. Its empty reference must go before the code
    // below reads the numbers.
    TipLabelArr.removeIf([](const Ref<::TipsLabel>& risen) { return !risen; });
    const bool hasIcon = tip.mId >= 1;
    // The leading colons name the class. Without them, TipsLabel would mean the member that holds
    // the template.
    const auto line = Global::AddWidget<::TipsLabel>(TipPanel, TipsLabel);
    line->number = tip.mType == MessageTip::MessageType::System ? noticePlaces::middleOfGains
                                                                : freePlace(TipLabelArr);
    // With a window open, only notices in the same place move away. Otherwise all risen ones do.
    for (const Ref<::TipsLabel>& risen : TipLabelArr)
        if (risen->number == line->number || !UIManager::HasWindow())
            risen->makeRoom();
    line->rise();  // places the notice, which would otherwise stand in the middle for a frame
    line->Label->setText("[5F3506]" + replaceAll(TipStringHander(tip.mMessage), Text(5, ' '), " "));
    line->Label->setPivot(hasIcon ? Pivot::Left : Pivot::Centre);
    if (!hasIcon)
        // Without an icon, the text may take the whole width.
        line->Label->setWidth(line->LabelBg->width() - 20);
    line->Label->node()->setLocalPosition({hasIcon ? -118.f : 0.f, 0});
    if (hasIcon)
        showItemPicture(line->DropIcon, std::to_string(tip.mId));
    // Added last, so that the new notice neither blocks its own place nor makes room for itself.
    TipLabelArr.add(line);
}

void ChatMessage::ClearTipsLabel()
{
    // The list is emptied before the labels are destroyed, and those that are already gone are
    // skipped.
    for (const Ref<::TipsLabel>& line : std::exchange(TipLabelArr, {}))
        if (line)
            destroy(line->node());
}

void ChatMessage::OnMapLeave()
{
    // Only waiting notices are dropped. Those that have risen stay on the screen.
    tipMess.clear();
}

void ChatMessage::ChangeTreeDoAnim(bool isPaused)
{
    isTreeDoAnim = isPaused;
}
