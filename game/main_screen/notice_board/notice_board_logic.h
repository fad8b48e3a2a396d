#pragma once

#include "core/time/slots.h"
#include "main_screen/notice_board/notice_board.h"

namespace LogicLibrary {

// Fills the notice board. Each opening of the board makes a new one of these.
class BullentinControllerLogic : public Object, public Listener {
public:
    BullentinControllerLogic();

    void Init(const ValueMap& opening);
    void InitBullentin();
    void SetGongGaoBlueprint();
    void ShowDetail_Click(const ValueMap& choice);
    void SetCotent(Text text);
    void ChangeButton();
    void DestroyBlueprints(const Value& view);
    void Close();

    // For scripts: a text of any length, whose pages appear one after the other.
    Routine GetBullebtinContent();  // from the operator's web service
    void SetOtherContent(const Text& text);
    void SetContentLabels();
    Routine CreatLabel(int32_t page, float wait);
    static Text Replacebr(const Text& text);
    void DestroyLabels();

    Ref<BullentinControllerData> bullentinController;
    List<Ref<BullentinData>> mDataList;
    List<Ref<BullebtinBlueprint>> mBlueprints;
    int32_t ShowIndex = -1;

    Map<int32_t, Text> AllmContent;  // the pages, from 1
    int32_t TotalPage = 0;
    int32_t PageLength = 3900;  // characters
    float FreshTime = 0.1f;     // seconds between two pages

private:
    void release(const Value& view);

    RoutineSlot mCreateLabCor{this};
};

}
