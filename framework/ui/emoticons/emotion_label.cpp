#include "ui/emoticons/emotion_label.h"

#include "core/global.h"
#include "engine/widgets/controls.h"
#include "ui/assets/emotion_data.h"

#include <cmath>

namespace {

constexpr const char* atlasName = "RVMQ_Atlas3";
constexpr const char* neverScaled = "9542";

// Returns the text with its codes replaced. A code is "#", one to four digits, and "$". `write`
// gets the text so far and the digits, and appends what takes the place of the code. If it returns
// false, the code stays.
Text replaceCodes(const Text& text, const std::function<bool(Text&, const Text&)>& write)
{
    Text result;
    for (size_t at = 0; at < text.size(); ++at) {
        const size_t end = text[at] == '#' ? text.find_first_not_of("0123456789", at + 1) : at;
        const size_t digits = end - at - 1;
        const bool isCode = end != Text::npos && text[end] == '$' && digits >= 1 && digits <= 4;
        if (isCode && write(result, text.substr(at + 1, digits)))
            at = end;
        else
            result += text[at];
    }
    return result;
}

Text blanks(const Label& label, float width, int32_t more = 0)
{
    const float blank = label.measure("| |").x - label.measure("||").x;
    return Text(size_t(std::max(0, int(std::ceil(width / (blank > 0 ? blank : 6))) + more)), ' ');
}

// Returns whether blanks behind the text would reach beyond the label. Blanks never wrap by
// themselves.
bool overrun(Label& label, const Text& text, const Text& room)
{
    if (label.overflow() == Overflow::Free || room.empty())
        return false;
    label.setText(text + room);
    const List<CharBox> boxes = label.charBoxes();
    int first = boxes.size() - 1;
    while (first > 0 && boxes[first - 1].box.y == boxes.back().box.y)
        --first;
    const Rect last = boxes.back().box;
    const bool beginsLine = boxes[first].index >= int(text.size());
    return !beginsLine && last.x + last.width - boxes[first].box.x > float(label.width());
}

}

void EmotionLabel::ShowEmotionLabel(const Ref<Label>& label, bool right, int32_t space_offeset,
                                    float scale)
{
    auto emoticons = label->node()->component<EmotionLabel>();
    if (!emoticons)
        emoticons = label->node()->add<EmotionLabel>();
    emoticons->MyLabel = label;
    emoticons->show(space_offeset, scale);
    emoticons->placePictures(right);
}

// The text input sets its label anew with each key and each blink of the caret. Then the label
// shows the codes again, which are replaced here.
void InputFaces::onLateFrame()
{
    constexpr float besideText = 0.8f;
    const Ref<Label>& line = node()->component<TextInput>()->label;
    if (!line || line->text() == shown_)
        return;
    EmotionLabel::ShowEmotionLabel(line, false, 0, besideText);
    shown_ = line->text();
}

Text EmotionLabel::GetTextOutEmotion(const Ref<Label>& label, const Text& text, int32_t width,
                                     float scale)
{
    return replaceCodes(text, [&](Text& front, const Text&) {
        front += blanks(*label, float(width) * scale);
        return true;
    });
}

Text EmotionLabel::GetSpaceTextOutPic(const Ref<Label>& label, int32_t width)
{
    return blanks(*label, float(width));
}

void EmotionLabel::show(int32_t moreBlanks, float scale)
{
    for (const Ref<Node>& picture : mBiaoqingList)
        destroy(picture);
    mBiaoqingList.clear();
    m_spriteList.clear();
    blanks_.clear();
    const Ref<Atlas> atlas = Global::AtlasDic.get(atlasName);
    if (!atlas)
        return;

    const Text typed = MyLabel->text();
    MyLabel->setText(replaceCodes(typed, [&](Text& front, const Text& name) {
        if (!atlas->has(name))
            return false;
        const Ref<Sprite> picture = addPicture(atlas, name, name == neverScaled ? 1 : scale);
        const Text room = blanks(*MyLabel, float(picture->width()), moreBlanks);
        const auto begin = int32_t(front.size());
        if (overrun(*MyLabel, front, room))
            front += '\n';
        const auto emoticon = make<EmotionData>();
        emoticon->start_index = int32_t(front.size());
        emoticon->end_index = int32_t(front.size() + name.size() + 2);
        emoticon->sprite_name = name;
        emoticon->go = picture->node();
        m_spriteList.add(emoticon);
        front += room;
        blanks_.push_back(
            {begin, int32_t(front.size()), emoticon->end_index - emoticon->start_index});
        return true;
    }));
}

// Every place within a picture counts as the one before it or behind it, whichever is nearer.
int32_t EmotionLabel::typedIndex(int32_t shown) const
{
    int32_t ahead = 0;
    for (const auto& [begin, end, code] : blanks_) {
        if (shown < (begin + end) / 2)
            return std::min(shown, begin) + ahead;
        ahead += code - (end - begin);
        if (shown < end)
            return end + ahead;
    }
    return shown + ahead;
}

Ref<Sprite> EmotionLabel::addPicture(const Ref<Atlas>& atlas, const Text& name, float scale)
{
    const Ref<Node> picture = Node::create("(clone)emotion_sprite", node());
    picture->setLayer(node()->layer());
    if (const float labelScale = node()->localScale().x; labelScale != 0)
        picture->setLocalScale(Vec3(1, 1, 1) * (1 / labelScale));
    mBiaoqingList.add(picture);

    const auto sprite = picture->add<Sprite>();
    const Vec2 size = atlas->size(name) * scale;
    sprite->setAtlas(atlas);
    sprite->setSpriteName(name);
    sprite->setSize(int(size.x), int(size.y));
    sprite->setPivot(Pivot::Left);
    sprite->setDepth(201);
    return sprite;
}

// Puts the pictures on their blanks, when the whole text is set: only then it is known where its
// lines stand. A picture whose blanks are cut off is hidden.
void EmotionLabel::placePictures(bool right)
{
    const float shift = right ? -MyLabel->localRect().x - float(MyLabel->width()) : 0;
    const List<CharBox> boxes = MyLabel->charBoxes();
    for (const Ref<EmotionData>& emoticon : m_spriteList) {
        const auto blank = std::ranges::find(boxes.view(), emoticon->start_index, &CharBox::index);
        emoticon->go->setActive(blank != boxes.view().end());
        if (!emoticon->go->active())
            continue;
        const Rect box = blank->box;
        emoticon->line_index = 0;
        for (auto character = boxes.view().begin(); character != blank; ++character)
            emoticon->line_index += character->box.y != std::next(character)->box.y;
        emoticon->pos = {box.x + shift, box.y + box.height / 2};
        emoticon->go->setLocalPosition(emoticon->pos);
    }
}

void LabelExpand::ShowEmotionLabel(const Ref<Label>&, const Ref<Label>& label, bool right,
                                   int32_t space_offeset, float scale)
{
    EmotionLabel::ShowEmotionLabel(label, right, space_offeset, scale);
}

Text LabelExpand::GetTextOutEmotion(const Ref<Label>& self, const Text& text, int32_t width,
                                    float scale)
{
    return EmotionLabel::GetTextOutEmotion(self, text, width, scale);
}

Text LabelExpand::GetSpaceTextOutPic(const Ref<Label>& self, int32_t width)
{
    return EmotionLabel::GetSpaceTextOutPic(self, width);
}
