#pragma once

#include "core/custom_behavior.h"
#include "core/model_manager.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"

#include <map>

namespace TeamPickUp {
struct sPickInfos;
struct sPickItemInfo;
struct sRemoveItem;
}

// The rolls that are open, by their keys. Who doesn't choose in time rolls, even if the window has
// been closed; but not for an item that he can't see.
class TeamRolls : public ModelBase {
public:
    enum Choice { Join = 1, Pass };

    void Init() override;
    void open(const TeamPickUp::sPickItemInfo& roll, bool rollsByItself);
    void answer(int32_t roll, Choice choice);

private:
    struct Roll {
        explicit Roll(Object* owner) : timeUp(owner) {}
        DeedSlot answering;
        RoutineSlot timeUp;
    };
    void close(const Ref<TeamPickUp::sRemoveItem>& finished);
    void closeAll();

    std::map<int32_t, Roll> rolls;
};

// An item that the team rolls for.
class TeamPickItemData : public Component {
public:
    void SetItem(const Ref<TeamPickUp::sPickItemInfo>& roll);
    void Pick();
    void GiveUp();

    Ref<Label> name_lbl;
    Ref<ScaleTween> bar_tweenScale;
    Ref<Node> itemParent_tf;
    Ref<TeamPickUp::sPickItemInfo> mInfo;

private:
    void answer(TeamRolls::Choice choice) const;
};

// The rolls that are open; it closes with the last one.
class TeamPickData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the first offer
    void MakeItems(const Ref<TeamPickUp::sPickInfos>& offer);
    void RemoveItem(const Ref<TeamPickUp::sRemoveItem>& finished);
    void ClosePanel();

    Map<int32_t, Ref<TeamPickItemData>> cacheItems;  // by the roll's key
    Ref<Node> TeamPickPanelItem_pref;
    Ref<Grid> ItemParent_grid;

protected:
    void onCreate() override;
};
