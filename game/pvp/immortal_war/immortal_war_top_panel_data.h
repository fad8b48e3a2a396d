#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

#include <deque>

namespace FuBenDisplayInfo {
struct DisAwardPanel;
struct DisPlayPicTips;
struct TopScoreAwardInfo;
struct TopScoreInfo;
}

// What he gets for so many points.
class ImmortalWarTopItemData : public Component {
public:
    void Init(const Ref<FuBenDisplayInfo::DisAwardPanel>& award);

    Ref<Label> downlabel_lbl;
    Ref<Grid> award_grid;
};

// Over the ground of the immortal war: what he has done there, his rewards on demand, and pictures
// that tell what has happened, one after the other.
class ImmortalWarTopPanelData : public Component {
public:
    void InitTopScore(const Ref<FuBenDisplayInfo::TopScoreInfo>& score);
    void InitItem(const Ref<FuBenDisplayInfo::TopScoreAwardInfo>& awards);
    void AddTip(const Ref<FuBenDisplayInfo::DisPlayPicTips>& pictures);
    void SetWaitingState(bool state);  // the war hasn't begun
    void DownDragClick();

    Ref<Label> shalabel_lbl, zhulabel_lbl, zonglabel_lbl;
    Ref<Node> down_go, downDrag_tf;
    Ref<Grid> down_grid;
    Ref<ImmortalWarTopItemData> topItem_pref;
    Ref<Node> tip_go;
    Ref<Sprite> left_spr, right_spr;

private:
    void showNext();

    bool isWaiting = true;
    std::deque<std::pair<Text, Text>> topQueue;
    CountdownSlot showing{this};
};
