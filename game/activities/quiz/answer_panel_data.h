/*
 * Declares the rows and the panel of the server-wide quiz. An answer row keeps its place and
 * whether it is chosen, so SetData and SetSelect have to run before SetResult, which reads both. A
 * click leaves the row through its callback as a number from 1, the same count that rightId and
 * the right_id parameter use, while the place inside the row counts from 0. A ranking row
 * remembers nothing and is filled anew from an AnswerRankData.
 */
#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace QuanMinDaTiSpace {
// Names are enough here, as the panel holds and passes these messages by Ref. Code that reads
// their fields needs the full types.
struct AwardInfo;
struct DisResult;
struct GiftInfo;
struct LeftDisplay;
struct RightNum;
struct dischoose;
}
class NotEnoughTipsData;

// One of the four answers. Their nodes are named "1" to "4".
class AnswerSelectItemData : public Component {
public:
    void SetData(int32_t index, const Text& desc);
    void SetSelect(bool select);
    void SetResult(bool show, int32_t right_id, bool right);
    void BgClick();

    Ref<Sprite> rightState_spr, bg_spr;
    Ref<Label> desc_lbl, index_lbl;
    // Gets the place plus 1: a click on the second answer, whose questionIndex is 1, calls it with
    // 2.
    Callback<int32_t> chosen;

private:
    // Kept from SetSelect for SetResult, which leaves a wrong answer without a mark unless it was
    // the chosen one.
    bool isSelect = false;
    int32_t questionIndex = 0;  // the place of the answer, from 0
};

struct AnswerRankData {
    Text playerName, score;
    // Counts from 1. Ranks 1 to 3 are shown as a medal, later ones as a number.
    int32_t rank;
};

class AnswerRankItemData : public Component {
public:
    void SetData(const AnswerRankData& data);

    Ref<Sprite> bg_spr, rank_spr;
    Ref<Label> rank_lbl, name_lbl, score_lbl;
};

// The quiz of the whole server: its questions one after the other, the gifts for right answers, and
// the ranking of the week.
class AnswerPanelData : public BQBaseData {
public:
    void Close();
    void RankAwardClick();

    Ref<Node> title_go, beforeBegin_go;
    Ref<Label> titleDesc_lbl, time_lbl;
    Ref<Grid> answerItem_grid;
    Ref<AnswerSelectItemData> answerSelItem;

    Ref<Node> leftItem_tf, rightItem_tf, alreadyGetKingGift_go, alreadyGetGodGift_go;
    Ref<Label> leftPro_lbl, rightPro_lbl, money_lbl, epx_lbl;

    Ref<Grid> rank_grid;
    Ref<AnswerRankItemData> answerRankItem;
    Ref<Label> myRank_lbl;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;

private:
    void ShowLeftQuestion(const Ref<QuanMinDaTiSpace::LeftDisplay>& question);
    void awaitBeginning(int32_t seconds);
    void showAnswers(const List<Text>& answers);
    void choose(int32_t answer);
    void UpdateChoose(const Ref<QuanMinDaTiSpace::dischoose>& choice);
    void UpdateQuestionResult(const Ref<QuanMinDaTiSpace::DisResult>& result);

    void UpdateGift(const Ref<QuanMinDaTiSpace::GiftInfo>& gifts);
    void UpdateRightNum(const Ref<QuanMinDaTiSpace::RightNum>& rights);
    void FreshGiftNum();
    void SetNormalAward();

    void UpdateRank();
    void OnGetChartInfo(const List<ValueMap>& entries);
    void UpdateAwardInfo(const Ref<QuanMinDaTiSpace::AwardInfo>& awards);
    void showNotice(const Text& text);

    Ref<NotEnoughTipsData> notEnoughTipsData;
    Ref<QuanMinDaTiSpace::GiftInfo> giftInfo;
    int32_t alreadyRightNum = 0;
    int32_t rightId = 0;  // the right answer, from 1
    int32_t shownQuestion = 0;
    DeedSlot answering;
    CountdownSlot questionTime{this}, waitingTime{this};
};
