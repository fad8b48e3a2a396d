#include "social/chat/chat_message.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"

#include <ranges>

namespace {

struct Currency {
    const char* change;
    int32_t item;
};
// Of several gains only the last is told.
constexpr Currency currencies[] = {
    {"gold_change", 19011},         {"diamond_change", 19008},
    {"diamond_bind_change", 19009}, {"skill_potential_change", 19010},
    {"courage_change", 19000},      {"honor_change", 19007},
    {"banggong_change", 19012},     {"huntintegrate_change", 19013},
    {"gangmoney_change", 19014},    {"gangconstruction_change", 19015},
    {"gongxun_change", 19019},      {"achievepoint_change", 19021},
    {"shengwang_change", 19016},    {"thirtpartycoin_change", 19034},
    {"gmpaneltoken_change", 19035}, {"cashpoint_change", 19036},
    {"newdiamond_change", 19039},   {"dragonscore_change", 19038},
};

}

void ChatMessage::ShowSystemMessage(const ValueMap& notice)
{
    const auto text = notice.at("msg").to<Text>();
    const auto lv = notice.at("lv").to<int32_t>(), flags = notice.at("flags").to<int32_t>();
    const bool isOnlyEffect = flags == 4 || (flags == 0 && (lv == 2000 || lv == 10000)) ||
                              (lv == 1000 && (flags == 1 || flags == 2 || flags == 10));
    if (!isOnlyEffect)
        addLine(text);
    if ((flags != 0 && lv % 10 == 1 && flags % 10 != 1) || (lv % 100 / 10 == 1 && flags == 4))
        MsgDispatch::SendMsg(LocalMsgType::ADDTASKTIPS, text);
    if (lv == 20 && flags >= 1 && flags <= 3)
        keepWarMail(text);
    if (lv % 100000 == 10000 && flags != 10)
        MsgDispatch::SendMsg(LocalMsgType::ADDACTIVITYTIPS,
                             ValueMap{{"msg", text}, {"flag", flags}});
}

void ChatMessage::OpenPrivatePanel(const ValueMap& player)
{
    SystemOpenUtil::OpenPanel(1282, player);
}

void ChatMessage::GetMoneyMessage(const ValueMap& change)
{
    if (change.get("show") == Value(0))
        return;
    for (const Currency& currency : currencies | std::views::reverse)
        if (const auto gain = change.get(currency.change, 0).to<int64_t>(); gain > 0) {
            if (const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(currency.item))
                addLine(Global::GetTip("C_M_11288", item->_name, gain));
            return;
        }
}

void ChatMessage::AddtipMess(const Ref<MessageTip>& tip)
{
    addLine(tip->mMessage);
}

void ChatMessage::Clear()
{
    ClearChatText();
}

void ChatMessage::ClearChatText()
{
    RecieveMessage.clear();
    fillRows();
}

void ChatMessage::addLine(const Text& line)
{
    RecieveMessage.add(line);
    if (RecieveMessage.size() > std::max(ChatTextList.size(), 1))
        RecieveMessage.removeAt(0);
    fillRows();
}

void ChatMessage::fillRows()
{
    for (int row = 0; row < ChatTextList.size(); ++row)
        ChatTextList[row]->line_lbl->setText(
            row < RecieveMessage.size() ? Global::GetTip("CHAT_SYSTEM_LINE", RecieveMessage[row])
                                        : "");
}

// In the file each mail ends with "@", so one in its text becomes the wide "＠".
void ChatMessage::keepWarMail(const Text& text)
{
    const List<Text> mails = UIMsgReceive::mLocalEmail;
    while (!mails.empty() && mails.size() >= Global::mInterClient->mMaxWarEmailNum)
        mails.removeAt(0);
    mails.add("0#" + replaceAll(text, "@", "＠"));
    Text file;
    for (const Text& mail : mails)
        file += mail + "@";
    FileHelper::WriteBytes(
        UIMsgReceive::localEmailPath(Global::mInterClient->mMainCharacter->mName),
        Bytes(file.begin(), file.end()));
}
