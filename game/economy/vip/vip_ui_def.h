#pragma once

#include "engine/names.h"

struct vipuiDB;

struct VIPUIRewardDef : Object {
    int32_t itemID = 0, number = 0;
};

// What a row of the list of VIP grades shows.
struct VIPUIDef : Object {
    static Ref<VIPUIDef> CreateFromJson(const Ref<vipuiDB>& row);
    // Reads a text such as "1170#3|5002#1".
    static List<Ref<VIPUIRewardDef>> MakeRewardDefList(const Text& rewards);

    int32_t id = 0;  // the grade * 100
    Text word, name, sprite_name, des;
    int32_t needDiamond = 0;
    List<Ref<VIPUIRewardDef>> warriorReward, wizardReward, archReward, warlockReward;
};
