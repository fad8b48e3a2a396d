/*
 * Places chat texts by hand and lays pictures over single characters. SaveIndex and DecodeVIP
 * first note which characters are to be covered, then fillEmo finds their boxes in the label and
 * puts a copy of a template sprite on each. AfterFill gives texts of type Trumpt their final look.
 * Clear removes the pictures and forgets the VIP mark, while the noted emoticons stay until init
 * empties them.
 */
#include "social/chat/chat_text.h"

#include "core/diagnostics/log.h"
#include "core/text/format_text.h"
#include "engine/base/utf8.h"
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "ui/emoticons/emotion_label.h"

#include <ranges>

int32_t ChatText::RealHeight() const
{
    return label ? label->height() : 0;
}

void ChatText::sizeCollider(float height)
{
    label->node()->component<BoxCollider>()->size = {float(label->width()), height, 0};
}

void ChatText::UpdateCollider()
{
    if (label)
        sizeCollider(float(label->height() + 20));
}

void ChatText::UpdateCollider2()
{
    if (label)
        label->fitCollider();
}

void ChatText::AttachChatTextTop(const Ref<ChatText>& target)
{
    if (!label || !target)
        return;
    const Vec3 below = target->node()->localPosition();
    // The text goes on top of the target: with the target at y 40 and 24 high, it lands at y 64.
    label->node()->setLocalPosition({below.x, below.y + float(target->RealHeight())});
    UpdateCollider();
}

// The target is taken by value because the routine goes on a frame after the call, when a
// reference might no longer be valid.
Routine ChatText::AppendAttachChatTextTop(Ref<ChatText> target)
{
    co_await nextFrame();
    AttachChatTextTop(target);
}

void ChatText::LittleAttachTop(const Ref<ChatText>& target, float colliderHeight)
{
    if (!label || !target)
        return;
    AttachChatTextTop(target);
    label->node()->component<BoxCollider>()->setEnabled(colliderHeight >= 1);
    // Replaces the height that AttachChatTextTop has just set, which is 20 more than the label's.
    // The parameter only decides whether the collider is on.
    sizeCollider(float(label->height()));
}

void ChatText::AttachPanel(const Ref<Panel>& to)
{
    if (!label || !panel || !to)
        return;
    panel = to;
    const Vec4 clip = panel->baseClipRegion();
    // Puts the text at the lower edge of the clip region: a centre at y 0, a panel at y 10 and a
    // height of 200 give -90.
    label->node()->setLocalPosition({7, clip.y + panel->node()->localPosition().y - clip.w / 2});
}

void ChatText::LittleAttachPanel(float x, float y, float colliderHeight)
{
    if (!label)
        return;
    label->node()->setLocalPosition({x, y});
    sizeCollider(colliderHeight);
}

void ChatText::SaveIndex(int32_t index, const Text& code)
{
    // Drops the first and the last character, so "[ab]" is kept as "ab".
    emos.set(index, code.substr(1, code.size() - 2));
}

Text ChatText::DecodeVIP(const Text& text)
{
    constexpr std::string_view mark = "[VIP]";
    // The mark counts only after the first colon. Without a colon the search starts at npos and
    // finds nothing.
    if (text.find(mark, text.find(':')) == Text::npos)
        return text;
    NonEmoString = Label::strip(text);
    vipindex = 0;
    // Counts characters rather than bytes, because fillEmo looks up character boxes. For the
    // stripped text "Ann:[VIP]" the index becomes 4. The minimum ends the loop at the end of the
    // text if the mark isn't found.
    for (size_t at = 0; at < std::min(NonEmoString.find(mark), NonEmoString.size()); ++vipindex)
        nextCharacter(NonEmoString, at);
    if (vipindex == 0)
        return text;
    return replaceAll(text, mark, EmotionLabel::GetSpaceTextOutPic(label, mVIPSpr->width()));
}

void ChatText::fillEmo()
{
    if (!label)
        return;
    NonEmoString = Label::strip(label->text());
    if (vipindex >= 1)
        buildEmoticon(vipindex, "vip");
    const List<int32_t> characters = emos.keys();
    for (const int32_t character : characters.view() | std::views::reverse)
        if (!buildEmoticon(character, emos.at(character)))
            return;
    AfterFill();
}

bool ChatText::buildEmoticon(int32_t character, const Text& name)
{
    const List<CharBox> boxes = label->charBoxes();
    if (character < 0 || character >= boxes.size()) {
        LoggerHelper::Debug("error msg text:" + label->text());
        LoggerHelper::Warning("get character pos failed, when dealing with chat msg,error:" +
                              std::to_string(character));
        return false;
    }
    const Rect box = boxes[character].box;
    // The name is set on the template first, so that the copy made next already carries it.
    emoOrigin->setSpriteName(name);
    const Ref<Node> picture = instantiate(emoOrigin->node(), node());
    picture->setName(name);
    picture->setActive(true);
    picture->setLocalPosition(label->node()->localPosition() + Vec3(box.x, box.y + box.height / 2));
    // The list takes emoticons as well as VIP pictures, since Clear destroys what it finds here.
    vipFaceSprite.add(picture);

    const auto sprite = picture->component<Sprite>();
    if (name == "vip") {
        picture->setLocalScale({0.5f, 0.5f, 1});
        sprite->fitToPixels();
    } else if (type != Type::Trumpt)
        sprite->setSize(fontSize - 2, fontSize - 2);
    return true;
}

void ChatText::AfterFill()
{
    if (type != Type::Trumpt || !label)
        return;
    label->setText("[cafc00]" + label->text() + "[-]");
    label->setSpacingY(0);
    // This reaches every sprite below the node, and its scale replaces the one that buildEmoticon
    // gave to the VIP picture.
    for (const Ref<Sprite>& sprite : node()->allBelow<Sprite>()) {
        const Vec3 place = sprite->node()->localPosition();
        sprite->fitToPixels();
        sprite->node()->setLocalScale({0.45f, 0.45f, 1});
        sprite->node()->setLocalPosition({place.x, 0, place.z});
    }
}

void ChatText::Clear()
{
    cancelCalls();
    for (const Ref<Node>& picture : std::exchange(vipFaceSprite, {}))
        destroy(picture);
    vipindex = -1;
    NonEmoString.clear();
}
