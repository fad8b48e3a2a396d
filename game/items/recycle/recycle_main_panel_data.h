#pragma once

#include "engine/names.h"

namespace engine {
class Grid;
class Label;
}
namespace itemRecycle {
struct RecordNode;
struct S_C_HomePageData;
}

// The front page of recycling (回收首页): the diamonds that all players got, and the last payouts.
class RecycleMainPanelData : public Component {
public:
    void SetInfo(const Ref<itemRecycle::S_C_HomePageData>& home);
    void SetNum();
    void CreatLog(const List<Ref<itemRecycle::RecordNode>>& logList);

    List<Ref<Label>> numLblList;  // one digit each
    Ref<Grid> logParent;
    Ref<Label> recordItem_lbl;
    Ref<itemRecycle::S_C_HomePageData> info;
};
