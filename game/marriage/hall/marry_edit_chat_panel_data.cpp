/*
 * Composes a chat line that asks others for flowers or to be followed, and sends it to the world
 * and to the player's guild. Init must run before SendClick, as it fixes the kind of request and
 * builds the link that is added to the text. The link is not part of the input, so it doesn't
 * count towards the limit and the player can't edit it.
 */
#include "marriage/hall/marry_edit_chat_panel_data.h"

#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/character.h"
#include "protocol/records/chat.h"
#include "ui/color_format_helper.h"
#include "ui/kit/text_limit.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/guild_util.h"

using LogicLibrary::MarryChatType;

void MarryEditChatPanelData::onCreate()
{
    editorInput->changed.add({this, &MarryEditChatPanelData::OnInputChange});
    // Called once by hand, so the counter is right before the first change.
    OnInputChange();
}

void MarryEditChatPanelData::Init(const Value& param)
{
    chatType = param.to<MarryChatType>();
    const bool asksForFlowers = chatType == MarryChatType::Flower;
    const Text own = std::to_string(world::self()->roleID);
    // Role 42 named Ann gives local_flower_42_Ann or local_concern_42. Link_local_concern reads
    // the id by its position, so the order of the parts must stay.
    const Text link = asksForFlowers ? "local_flower_" + own + "_" + world::self()->mName
                                     : "local_concern_" + own;
    const Text words = Global::GetTip(asksForFlowers ? "M_E_C_P_D_11522" : "M_E_C_P_D_11524");
    // The colour lies inside the link, so its closing [-] has to come before [/url].
    hrefStr = "[url=event:" + link + "]" +
              ColorFormatHelper::GetPanelColorStr(PanelColor::purple_light_20, true) + words +
              "[-][/url]";
    title->setText(Global::GetTip(asksForFlowers ? "M_E_C_P_D_11521" : "M_E_C_P_D_11523"));
    editorInput->setDefaultText(Global::GetTip(asksForFlowers
                                                   ? "TIP_MARRY_FLOWER_CHAT_DEFAULT_INFO"
                                                   : "TIP_MARRY_CONCERN_CHAT_DEFAULT_INFO"));
}

void MarryEditChatPanelData::OnInputChange()
{
    const int32_t written = limitText(editorInput, characterLimit, "M_E_C_P_D_11525");
    fontNum_lbl->setText(std::to_string(written) + "/" + std::to_string(characterLimit));
}

void MarryEditChatPanelData::SendClick()
{
    constexpr int32_t anywhere = std::numeric_limits<int32_t>::max();
    // With an empty input the default text is sent, so the link still has words before it.
    const Text line =
        (editorInput->value().empty() ? editorInput->defaultText() : editorInput->value()) +
        hrefStr;
    Global::uiMsgReceive->SendChatMsg(NewChatType::WORLD, line, anywhere);
    // Guild members send the same line a second time, to their guild.
    if (GuildUtil::IsInGuild())
        Global::uiMsgReceive->SendChatMsg(NewChatType::GUILD, line, anywhere);
    if (chatType == MarryChatType::Flower) {
        Global::Alert("TIP_ASKFOR_FLOWER_ALERT", true);
        Global::SendLuaMsg("flower", 105, nullptr);
    } else {
        Global::Alert("TIP_ASKFOR_CONCERN_ALERT", true);
    }
    Close();
}

void MarryEditChatPanelData::Close()
{
    UIManager::Close("marryeditchatpanel");
}
