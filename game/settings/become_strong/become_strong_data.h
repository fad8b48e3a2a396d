#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// One way to become stronger.
class BecomeStrongItem : public Component {
public:
    void SetName(int32_t uid, const Text& btnName);
    void OnClick();

    Ref<Label> m_btnNameLab;
    int32_t m_uid = 0;
};

// The list of those that have something to do, beside its button on the main screen.
class BecomeStrongData : public Component, public Listener {
public:
    static constexpr int32_t useItem = 1, strengthItem = 1456;  // the entry, and the item it uses
    static constexpr int32_t guide = 1295;                      // has no row

    void InitData(const Map<int32_t, Text>& entries);  // by function
    void OnClickItem(int32_t id);
    void ClickGouXuan();  // the tick box that hides the button
    void CloseSelf();

    Ref<Grid> m_itemGrid;
    Ref<Sprite> m_gou;
    Ref<BecomeStrongItem> m_becomeStrongItem;
    bool m_ifShow = true;
    float m_autoHideTime = 8;

protected:
    void onCreate() override;

private:
    RoutineSlot autoHide{this};
};
