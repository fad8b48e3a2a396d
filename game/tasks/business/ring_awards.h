#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"

namespace TaskRunBusiness {
struct ExtraAwardInfo;
}

// An extra award of the business run, for a certain number of finished tasks.
using RingAward = Ref<TaskRunBusiness::ExtraAwardInfo>;

namespace RingAwards {

enum State { NotReached, Claimable, Claimed };

List<RingAward> byRing(const List<RingAward>& awards);
Rewards itemsOf(const RingAward& award);
Text titleOf(const RingAward& award);
void claim(const RingAward& award);

}

class RunBusinessTaskRewardItemData : public Component {
public:
    void SetInfo(const RingAward& info);
    void ReceiveClick();

    Ref<Label> numTitle_lbl, btnLabel_lbl;
    Ref<Grid> itemsParent_grid;
    Ref<Sprite> receive_btn;
    Ref<Node> receiveBtnRedPoint_go;

private:
    RingAward mInfo;
};

// All ring awards, in a dialog within the page of the business run.
class RunBusinessTaskRewardPanelData : public Component {
public:
    void ShowPanel();
    // If needScroll is set, the list scrolls to the last claimed award.
    void SetInfo(const List<RingAward>& infoList, bool needScroll);
    void ClickClose();

    Ref<ScrollView> scrollView_sv;
    Ref<Grid> itemsParent_grid;
    Ref<RunBusinessTaskRewardItemData> RunBusinessTaskRewardItem_pref;

protected:
    void onEnable() override;
    void onDisable() override;
};
