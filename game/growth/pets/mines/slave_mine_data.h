#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "growth/pets/mines/slave_mine_item_data.h"

namespace SlaveMine {
struct openMineList;
struct operateFlag;
struct stolenRecode;
}
namespace engine {
class Grid;
}
class SlaveChangePanel;
struct WindowReply;

// A row that tells who has plundered the player, and of how much.
class SlaveMineRecordData : public Component {
public:
    Ref<Label> desp_lbl, num_lbl;
    Ref<Sprite> icon_spr;
};

// The page of the mines. Its tabs have the mines that the player can join, those that he can
// plunder, and his own. It shows two mines at a time, and a swipe leads to the next ones.
class SlaveMineData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void OnStart() override;

    void RefreshData();  // asks for the mines anew, or for the records on the tab of his own
    void ShowHelpTips();
    void ShowPreviousPage();
    void ShowNextPage();
    void CloseRecord();
    void LuaCall(const ValueMap& reply);  // for scripts, runs after each answer about the mines

    Ref<Node> cells_tf, turns_btn;  // the shown mines, and what hears swipes
    Ref<Grid> cell_grid;
    Ref<SlaveMineItemData> item_pref;
    Ref<Label> tips_lbl, change_lbl, noneTips_lbl, refresh_lbl, page_lbl;
    Ref<Node> up_btn, down_btn, recordRedPoint_go;
    Ref<SlaveChangePanel> slaveChange;
    Ref<Node> record_go;
    Ref<Grid> record_grid;
    Ref<SlaveMineRecordData> record_pref;

protected:
    void onCreate() override;

private:
    using Mine = SlaveMineItemData::Mine;

    void CommonLuaMsg(const ValueMap& news);
    void take(const WindowReply& reply);
    void ShowList(const Ref<SlaveMine::openMineList>& list);
    void ShowRecords(const SlaveMine::stolenRecode& records);
    void OnFlag(const SlaveMine::operateFlag& outcome);
    void askForList();
    Routine StartCountTime();

    int32_t pages() const;
    void showPage();
    void showRecordMark();
    void turnPage(int32_t direction);
    void press(const Ref<Node>& node, bool isDown);

    List<Ref<SlaveMineItemData>> cells;
    std::optional<SlaveMineItemData::Tab> mType;
    List<Mine> mInfoList;
    int32_t mCurPage = 0, mRate = 1;
    double listedAt = 0;  // the real time at which the list came
    float mPressPosY = 0;
    AnswerSlot listing;
    DeedSlot acting;
    RoutineSlot refreshing{this};
};
