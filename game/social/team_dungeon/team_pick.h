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

// The open rolls for items, by their keys. A player who doesn't choose in time takes part in the
// roll, even if he has closed the window. He doesn't if his tables lack the item, so that he can't
// see it.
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

// A row with an item for which the team rolls.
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

// The window with the open rolls. It closes with the last one.
class TeamPickData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the server's first offer, or nothing
    void MakeItems(const Ref<TeamPickUp::sPickInfos>& offer);
    void RemoveItem(const Ref<TeamPickUp::sRemoveItem>& finished);
    void ClosePanel();

    Map<int32_t, Ref<TeamPickItemData>> cacheItems;  // by the roll's key
    Ref<Node> TeamPickPanelItem_pref;
    Ref<Grid> ItemParent_grid;

protected:
    void onCreate() override;
};
