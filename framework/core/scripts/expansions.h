#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// What C++ asks a node for by type, scripts ask for by name: node:component('Label').
class NodeExpand {
public:
    static Ref<Component> component(const Ref<Node>& self, const Text& type);
    static Ref<Component> below(const Ref<Node>& self, const Text& type, bool hidden = false);
    static List<Ref<Component>> allBelow(const Ref<Node>& self, const Text& type,
                                         bool hidden = false);
    // The listener takes the place of the last one for that event. The events have the names of the
    // fields of NodeEvents.
    static void listen(const Ref<Node>& self, const Text& event, const Ref<Callable>& listener);
};

// Lets scripts decode a reply's payload: payload:ProtoDeserialize('Misc.KillRecord').
class StreamExpand {
public:
    static Ref<Object> ProtoDeserialize(const Ref<Stream>& self, const Text& message);
};

// The currencies, with the type ids of their items. Scripts write client.CurrencyItemID.Gold.
enum class CurrencyItemID : int32_t {
    Courage = 19000,
    Exp = 19001,
    Honor = 19007,
    Diamond = 19008,
    DiamondBind = 19009,
    SkillPotential = 19010,
    Gold = 19011,
    UnionContribution = 19012,
    HuntingIntegrate = 19013,
    UnionMoney = 19014,
    UnionConstruction = 19015,
    Perstige = 19016,
    MeritoriousService = 19019,
    AchievePoint = 19021,
    BossTreasureScore = 19032,
    GodPowerScore = 19033,
    mThirtPartyCoin = 19034,
    mGMPanelToken = 19035,
    mCashPoint = 19036,
    DragonScore = 19038,
    newDiamond = 19039,
};
