#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

// A row of the list: one way to become stronger.
class BecomeStrongItem : public Component, public Listener {
public:
    void SetName(int32_t uid, const Text& btnName);
    void OnClick();
    void FreshRedPointState();  // for scripts, which may call ShowRedPointState
    void ShowRedPointState();

    Ref<Label> m_btnNameLab;
    Ref<Node> redPointGo;
    int32_t m_uid = 0;

protected:
    void onCreate() override;
};

// Lists beside its button on the main screen which ways to become stronger are worth a visit now.
class BecomeStrongData : public Component, public Listener {
public:
    static constexpr int32_t useItem = 1, strengthItem = 1456;  // the entry, and the item it uses

    void InitData(const Map<int32_t, Text>& entries);  // the names of the entries, by function
    bool CanAddItem(int32_t id) const;  // all but the guide, which has a button of its own
    void AddChangeStrongBtn();          // adds a row for the guide all the same
    void OnClickItem(int32_t id);
    void OnClickStrengthen();
    void ClickGouXuan();  // the tick box that hides the button
    void CloseSelf();

    Ref<Sprite> m_ground;
    Ref<Node> m_rows;  // the rows stand on the buttons at the foot, however few they are
    Ref<ScrollView> m_scrollView;
    Ref<Grid> m_itemGrid;
    Ref<Sprite> m_gou;
    Ref<Node> m_mask;  // takes the taps beside the list
    Ref<BecomeStrongItem> m_becomeStrongItem;
    bool m_ifShow = true;
    float m_autoHideTime = 8;  // real seconds until the list closes

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void StartCountTime();
    void showEntries();
    void fitGround();
    Routine Close();

    Map<int32_t, Text> shownEntries;
    RoutineSlot autoHide{this};
};
