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

// The reward that the player gets for a certain number of points.
class ImmortalWarTopItemData : public Component {
public:
    void Init(const Ref<FuBenDisplayInfo::DisAwardPanel>& award);

    Ref<Label> downlabel_lbl;
    Ref<Grid> award_grid;
};

// The panel at the top of the screen in the immortal war. It shows what the player has done, and
// his rewards if he unfolds them. Pictures below it tell what has happened, one after the other.
class ImmortalWarTopPanelData : public Component {
public:
    void InitTopScore(const Ref<FuBenDisplayInfo::TopScoreInfo>& score);
    void InitItem(const Ref<FuBenDisplayInfo::TopScoreAwardInfo>& awards);
    void AddTip(const Ref<FuBenDisplayInfo::DisPlayPicTips>& pictures);
    void SetWaitingState(bool state);  // true before the war has begun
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
