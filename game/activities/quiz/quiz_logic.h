/*
 * Declares the relay between incoming quiz messages and the panels that show them. Each method has
 * a string constant of the same subject, under which it sends its argument on, so that senders and
 * listeners share the constant and need not know each other. The class has no fields of its own.
 */
#pragma once

#include "core/model_manager.h"

namespace QuanMinDaTiSpace {
// Declared by name alone, since the methods take them by Ref. The source file includes the full
// definitions.
struct AwardInfo;
struct DisResult;
struct DisRight;
struct GiftInfo;
struct LeftDisplay;
struct RightNum;
struct dischoose;
}

namespace LogicLibrary {

// Passes the news of the quiz on to whoever shows it: the answer panel, and the panel beside the
// map of the quiz.
class QuanMinDaTiLogic : public ModelBase {
public:
    // Each text repeats the name of its constant, and the texts have to differ, or two kinds of
    // news would share a listener. All are one declaration, so a new entry needs its own asterisk
    // to be a pointer.
    static constexpr const char *QuanMinDaTiData_ShowLeftQuestion =
                                    "QuanMinDaTiData_ShowLeftQuestion",
                                *QuanMinDaTiData_UpdateQuestionResult =
                                    "QuanMinDaTiData_UpdateQuestionResult",
                                *QuanMinDaTiData_UpdateQuestionAnswer =
                                    "QuanMinDaTiData_UpdateQuestionAnswer",
                                *QuanMinDaTiData_UpdateGift = "QuanMinDaTiData_UpdateGift",
                                *QuanMinDaTiData_UpdateRightNum = "QuanMinDaTiData_UpdateRightNum",
                                *QuanMinDaTiData_UpdateAwardInfo =
                                    "QuanMinDaTiData_UpdateAwardInfo",
                                *QuanMinDaTiData_UpdateChoose = "QuanMinDaTiData_UpdateChoose",
                                *QuanMinDaTiData_UpdateRank = "QuanMinDaTiData_UpdateRank";

    void ShowLeftQuestion(const Ref<QuanMinDaTiSpace::LeftDisplay>& question);
    void UpdateQuestionResult(const Ref<QuanMinDaTiSpace::DisResult>& result);
    void UpdateQuestionAnswer(const Ref<QuanMinDaTiSpace::DisRight>& answer);
    void UpdateGift(const Ref<QuanMinDaTiSpace::GiftInfo>& gifts);
    void UpdateRightNum(const Ref<QuanMinDaTiSpace::RightNum>& rights);
    void UpdateAwardInfo(const Ref<QuanMinDaTiSpace::AwardInfo>& awards);
    void UpdateChoose(const Ref<QuanMinDaTiSpace::dischoose>& choice);
    void UpdateRank(const Ref<QuanMinDaTiSpace::dischoose>& unused);
};

}
