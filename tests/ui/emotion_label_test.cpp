/*
 * Shows texts with codes such as #12$ in a label and checks where the pictures stand, how the text
 * wraps round them and how positions in the shown text lead back to the typed one.
 * ShowEmotionLabel works on the label's current text and rewrites it, leaving room where a code
 * was, so a test sets the typed text again before each call. The pictures are sprites below the
 * label's node, and the fixture's show returns their boxes in the same coordinates as the label's
 * character boxes.
 */
#include "ui/emoticons/emotion_label.h"

#include "engine/assets/resource.h"
#include "engine/script/lua.h"
#include "tests/kit/screen.h"
#include "ui/assets/emotion_data.h"

namespace {

class Emoticons : public Screen {
protected:
    Emoticons() { Global::AtlasDic.set("RVMQ_Atlas3", builtin<Atlas>("RVMQ_Atlas3")); }
    // The dictionary is global, so the copy taken at the start goes back for the tests that
    // follow.
    ~Emoticons() override { Global::AtlasDic = atlases; }

    // Shows the text, and returns the places of its emoticons, seen from the label.
    std::vector<Rect> show(const Text& text, float scale = 1) const
    {
        label->setText(text);
        EmotionLabel::ShowEmotionLabel(label, label->pivot() == Pivot::Right, 0, scale);
        std::vector<Rect> pictures;
        for (const Ref<Sprite>& sprite : label->node()->allBelow<Sprite>()) {
            const Rect area = sprite->localRect();
            // A sprite's rectangle is relative to its own node, so the node's place is added to
            // make it comparable with boxOf.
            const Vec3 at = sprite->node()->localPosition();
            pictures.push_back({at.x + area.x, at.y + area.y, area.width, area.height});
        }
        return pictures;
    }
    // Finds the first drawn character with this letter. The result is an empty box if the letter
    // isn't drawn, so test texts use each letter they look for once outside the colour tags.
    Rect boxOf(char letter) const
    {
        for (const CharBox& character : label->charBoxes())
            if (label->text()[size_t(character.index)] == letter)
                return character.box;
        return {};
    }
    static float middle(Rect box) { return box.y + box.height / 2; }

    // Members are initialised before the constructor's body runs, so this copy doesn't hold the
    // atlas which that body adds.
    const Map<Text, Ref<Atlas>> atlases = Global::AtlasDic.clone();
    const Ref<Label> label = Node::create("line", root)->add<Label>();
};

TEST_F(Emoticons, StandBetweenTheirNeighboursAtEveryPivot)
{
    for (const Pivot pivot : {Pivot::TopLeft, Pivot::Centre, Pivot::Right, Pivot::BottomLeft}) {
        label->setPivot(pivot);
        const std::vector<Rect> pictures = show("[ff0000]你a[-]#12$b\nc#12$d");
        ASSERT_EQ(pictures.size(), 2u);
        for (const auto& [picture, before, behind] :
             {std::tuple(pictures[0], boxOf('a'), boxOf('b')),
              {pictures[1], boxOf('c'), boxOf('d')}}) {
            EXPECT_EQ(picture.x, before.x + before.width);
            EXPECT_GE(behind.x, picture.x + picture.width);
            // The room left in the text may be wider than the picture, but by less than 10 units.
            EXPECT_LT(behind.x, picture.x + picture.width + 10);
            EXPECT_EQ(middle(picture), middle(before));
        }
    }
    EXPECT_TRUE(show("plain").empty()) << "those of the text before are gone";
}

TEST_F(Emoticons, AreShownByScriptsThroughTheLabel)
{
    label->setPivot(Pivot::TopLeft);
    const float left = show("a\nb#12$").at(0).x;
    const auto lua =
        make<reflect::LuaEnvironment>([](const Text&) { return std::optional<Text>(); });
    const auto names = lua->newTable();
    names->set("label", label);
    // The call of show above has replaced the code in the label's text, so the script needs it
    // typed anew.
    label->setText("a\nb#12$");
    lua->run("label:ShowEmotionLabel(label, true, 0, 1) room = label:GetSpaceTextOutPic(40)",
             "test", names);

    const Ref<EmotionData> shown = label->node()->component<EmotionLabel>()->m_spriteList[0];
    // Passing true for the second argument moves the picture left by the label's width, compared
    // with the false that show passes for this pivot.
    EXPECT_EQ(shown->pos.x, left - float(label->width()));
    // In "a\nb#12$" the code begins at index 3 and ends before 7, and its line is the second,
    // counted from 0.
    EXPECT_EQ(std::tuple(shown->start_index, shown->end_index, shown->line_index),
              std::tuple(3, 7, 1));
    EXPECT_EQ(names->get("room").to<Text>(), EmotionLabel::GetSpaceTextOutPic(label, 40));
}

TEST_F(Emoticons, OneThatDoesNotFitBeginsTheNextLine)
{
    label->setPivot(Pivot::TopLeft);
    label->setOverflow(Overflow::GrowHeight);
    label->setWidth(130);
    const Rect fitting = show("一二三a#1$").at(0);
    EXPECT_EQ(fitting.x, boxOf('a').x + boxOf('a').width);

    const Rect picture = show("一二三四五a#1$b").at(0);
    EXPECT_EQ(picture.x, 0);
    // Up is positive, so a smaller middle means a lower line. The picture moves down alone, and
    // the text after it follows on its new line.
    EXPECT_LT(middle(picture), middle(boxOf('a')));
    EXPECT_EQ(middle(picture), middle(boxOf('b')));
}

TEST_F(Emoticons, KnowWhereEachCharacterWasTyped)
{
    const Text typed = "a#12$b#1$c";
    show(typed);
    const auto faces = label->node()->component<EmotionLabel>();
    const Text& shown = label->text();
    // In the typed text a, b and c stand at 0, 5 and 9. The shown text has other indices, because
    // its gaps differ in length from the codes.
    for (const char letter : {'a', 'b', 'c'})
        EXPECT_EQ(faces->typedIndex(int32_t(shown.find(letter))), int32_t(typed.find(letter)));
    EXPECT_EQ(faces->typedIndex(int32_t(shown.size())), int32_t(typed.size()));
    // A place inside a gap goes to the nearer end of the code: 1 is where #12$ begins, 5 is just
    // after it.
    EXPECT_EQ(faces->typedIndex(2), 1) << "on the left half of a picture";
    EXPECT_EQ(faces->typedIndex(int32_t(shown.find('b')) - 1), 5) << "on the right half";
}

TEST_F(Emoticons, WhatHasNoPictureStaysAsItWasTyped)
{
    for (const char* text : {"#12345$", "#4321$", "#$", "#12", "12$", "#1 2$", "$#"}) {
        EXPECT_TRUE(show(text).empty()) << text;
        EXPECT_EQ(label->text(), text);
    }
    // A known code also stays as text when the atlas with its picture is absent.
    Global::AtlasDic.remove("RVMQ_Atlas3");
    EXPECT_TRUE(show("a#12$").empty());
    EXPECT_EQ(label->text(), "a#12$");
}

TEST_F(Emoticons, AllButOneAreScaledAndMeasuredAlike)
{
    // The additional # before #1$ doesn't spoil that code. At the same scale of 0.5 the two
    // pictures come out 20 and 40 units wide.
    const std::vector<Rect> pictures = show("##1$#9542$", 0.5f);
    EXPECT_EQ(pictures.at(0).width, 20);
    EXPECT_EQ(pictures.at(1).width, 40);

    show("a#1$b#2$", 0.5f);
    // Measuring the typed text must give the very text that showing it has left in the label.
    EXPECT_EQ(EmotionLabel::GetTextOutEmotion(label, "a#1$b#2$", 40, 0.5f), label->text());
}

}
