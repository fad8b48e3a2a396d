#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

// The log of the player's guild (帮会日志). A tick leaves only what went into its depot or out of
// it.
class UnionEventData : public CustomBehavior {
public:
    enum UnionEventOpener : int32_t { Default, UnionInfoLogClick, UnionDepotPanel };
    struct UnionEventLog : Object {
        int32_t nType = 0;
        int32_t nTime = 0;  // in seconds since 1970
        Text szName1, szName2;
        int32_t nParam1 = 0, nParam2 = 0;  // for an item: how many, and its type
    };

    void Init(const Value& param) override;  // a UnionEventOpener
    void Gou_Click();
    void Label_Click(const Ref<Node>& line);
    void Close_Click();

    Ref<Label> title;
    Ref<ScrollView> mScroll;
    Ref<Grid> mGrid;
    Ref<Node> eventObj;
    Ref<Node> Gou;  // ticked while only the depot's events are shown

    List<Ref<UnionEventLog>> mLogs;  // as the server sent them

protected:
    void onCreate() override;

private:
    void keepLogs(const Map<int32_t, ValueMap>& events);
    void showLogs();
};
