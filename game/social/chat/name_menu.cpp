/*
 * Runs the links inside chat lines and the small menu that opens for a clicked name. HadleLink
 * gets the click, keeps the sender's position in ShowItemPos and passes the link on. A name to
 * show arrives through isShowName on XmlDataParse, which onFrame polls before it calls ClickName.
 * The buttons of the menu act on NameStr, so it has to stay set until CloseButtonPanel clears it.
 */
#include "social/chat/chat_message.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/controls.h"
#include "protocol/records/character.h"
#include "social/chat/chat_markup.h"
#include "social/player_card/person.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"

static bool namesSpeaker(const Text& link, const ChatItemParam& line)
{
    // Both sides are cut to their short names before they are compared. A line without a positive
    // roleid doesn't match, whatever its name.
    constexpr std::string_view toName = "event:local_name_";
    return line.roleid > 0 && link.starts_with(toName) &&
           StringHelper::GetShortName(link.substr(toName.size())) ==
               StringHelper::GetShortName(line.name);
}

void ChatMessage::HadleLink(const Text& link, const Ref<ChatText>& sender)
{
    const Ref<ChatItemParam> line = sender->mSoundChatItemParam;
    ShowItemPos = sender->node()->position();
    // A sender may have no line. Its link then counts as not coming from the system.
    if (chat::mayRun(link, line && chat::isOfSystem(*line)))
        XmlDataParse::mInstance->GotoTheTarget(link);
    if (line && namesSpeaker(link, *line))
        Person::of(*line).openCard();
}

Ref<Atlas> ChatMessage::GetFaceAtlas()
{
    return Global::AtlasDic.get("RVMQ_Atlas3");
}

void ChatMessage::onFrame()
{
    const Ref<XmlDataParse> xdata = XmlDataParse::mInstance;
    if (!xdata)
        return;
    xdata->isShowItem = false;
    // The flag is cleared as it is read, so one request opens the menu once and not again on each
    // frame.
    if (std::exchange(xdata->isShowName, false)) {
        NameStr = xdata->NameStr;
        ClickName();
    }
}

void ChatMessage::ClickName()
{
    destroy(ButtonPanel);
    ButtonPanel = Global::AddWidget(node(), ButtonPanelPref);
    // ShowItemPos comes from another node, so it is converted into this node's space before the
    // offset is added.
    const Vec3 row = node()->toLocal(ShowItemPos);
    ButtonPanel->setLocalPosition({row.x + 200, row.y + 200, -20});
    for (const Ref<ButtonMessage>& button : ButtonPanel->allBelow<ButtonMessage>(true))
        button->target = node();
    isShowItemPanel = true;
}

void ChatMessage::ckzb_Click()
{
    CloseButtonPanel();
}

void ChatMessage::jwhy_Click()
{
    MsgDispatch::SendMsg(LocalMsgType::ADDFRIEND, NameStr);
    CloseButtonPanel();
}

void ChatMessage::siliao_Click()
{
    CloseButtonPanel();
}

void ChatMessage::yqzd_Click()
{
    // This returns before CloseButtonPanel, so the menu stays open behind the alert.
    if (NameStr == world::self()->mName)
        return Global::Alert("C_M_11294", true);
    MsgDispatch::SendMsg(LocalMsgType::INVITEJOINTEAM, NameStr);
    CloseButtonPanel();
}

void ChatMessage::CloseButtonPanel()
{
    destroy(ButtonPanel);
    NameStr.clear();
}

// Closes the name menu with the next click. The first release of the button still belongs to the
// click that opened the menu.
void ChatMessage::OnMouseEvent(int32_t code)
{
    constexpr int32_t leftReleased = 11;
    if (!isShowItemPanel || code != leftReleased || ++count < 2)
        return;
    count = 0;
    isShowItemPanel = false;
    destroy(ButtonPanel);
}
