/*
 * Fills the answer rows and the ranking rows of the quiz. The place and the selection stored in an
 * answer row decide later which mark it gets.
 */
#include "activities/quiz/answer_panel_data.h"
#include "core/text/string_helper.h"

void AnswerSelectItemData::SetData(int32_t index, const Text& desc)
{
    static constexpr const char* letters[] = {"A", "B", "C", "D"};
    questionIndex = index;
    desc_lbl->setText(desc);
    // Guards the array of letters: with another index the label keeps its old letter, while the
    // text is still set.
    if (isWithin(index, 0, 3))
        index_lbl->setText(letters[index]);
}

void AnswerSelectItemData::SetSelect(bool select)
{
    isSelect = select;
    bg_spr->setSpriteName(select ? "img_xz1" : "img_xz2");
}

// Marks the right answer and the one that the player has chosen. The others get no mark.
void AnswerSelectItemData::SetResult(bool show, int32_t right_id, bool right)
{
    // The id counts from 1 and the place from 0, so id 3 belongs to the row with questionIndex 2.
    const bool isRight = right_id == questionIndex + 1;
    // Such a row returns with its mark untouched, so a mark from an earlier question has to be
    // cleared by a call with show false.
    if (show && !isRight && !isSelect)
        return;
    rightState_spr->node()->setActive(show);
    if (!show)
        return;
    rightState_spr->setSpriteName(isRight || right ? "img_duihao" : "img_cuowu1");
    rightState_spr->fitToPixels();
}

void AnswerSelectItemData::BgClick()
{
    chosen(questionIndex + 1);
}

void AnswerRankItemData::SetData(const AnswerRankData& data)
{
    // Rank 2 gives the sprite img_ph2 and an empty number, rank 4 no medal and the text "4".
    const bool hasMedal = isWithin(data.rank, 1, 3);
    rank_spr->node()->setActive(hasMedal);
    if (hasMedal)
        rank_spr->setSpriteName("img_ph" + std::to_string(data.rank));
    rank_lbl->setText(hasMedal ? "" : std::to_string(data.rank));
    name_lbl->setText(StringHelper::GetShortName(data.playerName));
    score_lbl->setText(data.score);
    bg_spr->setSpriteName(data.rank % 2 == 1 ? "img_wenzidi1" : "img_wenzidi2");
}
