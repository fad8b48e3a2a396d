#pragma once

#include "core/events/event_handler.h"
#include "core/global.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/widget.h"

namespace InterMsg {
struct InterCampMunber;
}

// A member of the player's camp.
class CampNumberData : public Component {
public:
    void SetData(const Ref<InterMsg::InterCampMunber>& campData);

    Ref<Label> mName, mLevel;
    Ref<Sprite> mTouXiang;
};

// The player's camp in a battle, in the right tab of the side panel. The server sends it page by
// page, as he scrolls down.
class CampListData : public Component, public Listener {
public:
    using Pages = Map<int32_t, List<Ref<InterMsg::InterCampMunber>>>;

    void watchCamp();  // listens from the start, before the list is ever shown
    void RequestCampNum();
    void GetCampNum(const Pages& pages);
    void CampChange(const ValueMap& change);  // somebody has joined or left
    void CampInfoChange(const Pages& pages);
    void ChangeMyName(uint32_t id);
    void DragFinished();
    void DestroyPlayer();

    Ref<ScrollView> RightDrag;
    Ref<ScrollBar> scrollBar;
    Ref<Grid> playerGrid;
    Ref<CampNumberData> playerObj;

private:
    void askForPage(int32_t page);
    void showMembers();

    Pages CampDicList;
    int32_t nowPage = 0;  // the last page that has come
    bool hasMoreData = true;
};
