/*
 * Shows one horn line in a strip for some seconds and then asks for the next. InitMsg fills the
 * label and starts the timer, which ends in StateChange; that clears the strip and sends the event
 * for the next line. mIfShowPanel tells whether the strip's height has been announced, so that
 * growing and shrinking stay in pairs.
 */
#include "social/horn/chat_horn_item_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/base/utf8.h"
#include "engine/widgets/label.h"
#include "social/chat/chat_markup.h"
#include "tables/global_configDB.h"
#include "ui/color_format_helper.h"
#include "ui/emoticons/emotion_label.h"

static constexpr int32_t hornHeight = 91;

// Returns the tag of the sender's server, in green for the player's own server and in red for any
// other.
static Text serverTagOf(const ValueMap& line)
{
    static constexpr const char* kinds[] = {"UIM_R_10509", "UIM_R_10510", "UIM_R_10511"};
    // The last two digits choose the tag: 4502 gives 2 and thus the second entry. A missing id
    // counts as 0 and gets no tag.
    const int32_t kind = line.get("serverid", 0).to<int32_t>() % 100;
    if (kind < 1 || kind > std::ssize(kinds))
        return {};
    return (line.get("isSelfServer") == Value(1) ? "[00ff00][" : "[ff0000][") +
           Global::GetTip(kinds[kind - 1]) + "][-]";
}

void ChatHornItemData::onCreate()
{
    listen(LocalMsgType::UPDATE_CHECK_COMPLETE, &ChatHornItemData::UpdateCheckComplete);
    listen(EventId(ChangeAccountHide), &ChatHornItemData::StateChange);
}

void ChatHornItemData::InitMsg(const ValueMap& line)
{
    constexpr int32_t nameColour = 7;
    constexpr float emoticonScale = 0.55f;
    const Text name = StringHelper::GetShortName(line.at("playerName").to<Text>());
    mMsgLab->setText(placeMarks(line) + serverTagOf(line) +
                     ColorFormatHelper::NewChangeSingleColor(name, nameColour) +
                     Global::GetTip("C_H_I_D_11295") +
                     chat::unmasked(chat::inOneLine(line.at("msg").to<Text>())));
    EmotionLabel::ShowEmotionLabel(mMsgLab, false, 0, emoticonScale);
    node()->setLocalPosition({-2, -36, 0});
    // Only the change from hidden to shown reports the height. A line that replaces another one
    // sends nothing.
    if (!std::exchange(mIfShowPanel, true))
        MsgDispatch::SendMsg(LocalMsgType::LITTLECHATSIZECHANGE, hornHeight, true);
    // The strip was hidden since the start, so it hasn't heard that the tables are loaded.
    UpdateCheckComplete();
    // Drops the timer of the line before, which would otherwise end this one too early. The new
    // timer starts after UpdateCheckComplete, so it uses the configured time.
    cancelCalls();
    callLater("StateChange", float(showTime));
}

Text ChatHornItemData::placeMarks(const ValueMap& line)
{
    const auto vip = line.get("VipLv", 0).to<int32_t>();
    int32_t width = 0;
    // Puts a mark to the right of those before it, with a gap of 2. A title 40 wide moves the VIP
    // mark to 42, and with 30 for that one the text needs 74. A mark without a sprite is hidden
    // and takes no room.
    const auto place = [&](Sprite& mark, const Text& sprite) {
        mark.node()->setActive(!sprite.empty());
        if (sprite.empty())
            return;
        mark.setSpriteName(sprite);
        mark.fitToPixels();
        mark.node()->setLocalPosition(mMsgLab->node()->localPosition() + Vec3(float(width), -12));
        width += mark.width() + 2;
    };
    place(*mTitleIcon, chat::titleSprite(line.get("title", 0).to<int32_t>()));
    place(*vipIcon_spr, vip > 0 ? "img_hhslVIP" + std::to_string(vip) : "");
    return EmotionLabel::GetSpaceTextOutPic(mMsgLab, width);
}

void ChatHornItemData::ClearData()
{
    cancelCalls();
    node()->setActive(false);
    if (std::exchange(mIfShowPanel, false))
        MsgDispatch::SendMsg(LocalMsgType::LITTLECHATSIZECHANGE, -hornHeight, true);
}

void ChatHornItemData::StateChange()
{
    // Clears first, because a listener may bring the next line at once, and clearing afterwards
    // would wipe it out.
    ClearData();
    MsgDispatch::SendMsg("ShowNextLabaContent", {}, true);
}

void ChatHornItemData::UpdateCheckComplete()
{
    // Without the setting the time stays as it was, at first 10 seconds.
    if (const auto setting = JsonDB::Get_global_configDB("CROSSSERVICEHORN_SHOWTIME"))
        showTime = StringExpand::BQToInt(setting->_var);
}

Text ChatHornItemData::GetSpace(const Text& serverName)
{
    Text blanks = "  ";
    // Steps by whole characters and not by bytes, adding two blanks for each to the two at the
    // start: "ab" gives six.
    for (size_t at = 0; at < serverName.size(); nextCharacter(serverName, at))
        blanks += "  ";
    return blanks;
}
