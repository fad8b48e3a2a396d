/*
 * Holds small helpers for panels that show players: portraits, level texts, grey buttons, a common
 * frame and the lookup of parts in a row.
 */
#include "social/player_card/player_widgets.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "ui/frames/pub_bg_blueprint.h"

void showPortrait(const Ref<Sprite>& icon, const Ref<Sprite>& frame, const Portrait& portrait)
{
    if (icon)
        icon->setSpriteName(
            Global::GetPlayerHeadIconName(portrait.icon, portrait.sex, portrait.job));
    if (frame)
        frame->setSpriteName(Global::GetPlayerHeadIconBgName(portrait.frame));
}

Text bareLevelText(int32_t level)
{
    const Text text = Global::GetTotalLevelString(level, true), word = Global::GetTip("G_10437");
    // If the word has no text there is nothing to cut out, so the level is returned as it is.
    return word.empty() ? text : replaceAll(text, word, "");
}

void setButtonGrey(const Ref<Sprite>& ground, const Ref<Label>& caption, bool isGrey)
{
    Global::SetGrey(ground, caption, isGrey, false, Effect::None);
}

void showSmallFrame(const Text& titleKey, const Ref<Node>& parent, const Callback<>& close,
                    int32_t width, int32_t height, bool closesBeside)
{
    const Ref<PubBgBlueprintParam> frame = PubBgBlueprintData::BuildPubBgBlueprintParam(
        Global::GetTip(titleKey), parent, close, PubBgBlueprintType::BgType1, width, height);
    // Set before the message goes out, so that whoever builds the frame finds the final value.
    frame->isBgShieldClosed = closesBeside;
    MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT, frame);
}

// The part has to exist under this name, because the result of the search is used without a test.
// The same holds for rowSprite.
Ref<Label> rowLabel(const Ref<Node>& row, std::string_view name)
{
    return row->findBelow(name)->component<Label>();
}

Ref<Sprite> rowSprite(const Ref<Node>& row, std::string_view name)
{
    return row->findBelow(name)->component<Sprite>();
}
