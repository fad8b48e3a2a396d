#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
struct InterItemDef;
}
struct PlayerSystemDef;

// Tells whether an id has a red point: when the server says so, when the client sees that something
// can be done there, or when an id below it in the tree has one. A view asks when it is shown, and
// again on FRESH_RED_POINT.
class RedPointTipsData {
public:
    using InterItem = InterMsg::InterItem;

    static constexpr int32_t R_VIP = 1229;

    static bool HasRedPoint(int32_t id);

    static bool CheckMain(int32_t id);
    static bool CheckSub(int32_t id);
    static bool CheckRedPoint(int32_t id);  // the id itself, without those below it

    static void InitDic();
    static void LoadJsonInitDic();
    static void InitDailyPageRedPointInfo();
    static void RegisterClientRedPoint();
    static void LuaAddDic();  // for scripts, which add to the tree

    // equip_red_points.cpp: whether something can be done with a piece of equipment right now.
    // Without a row in the tables for it, it can't.
    static bool ShengJiePoint(const Ref<InterItem>& it, int32_t systemtype);  // advance
    static bool ShengPinPoint(const Ref<InterItem>& it);                      // rise in quality
    static bool RefinePoint(const Ref<InterItem>& it);
    static bool QiangHuaPoint(const Ref<InterItem>& it);  // strengthen
    static bool XiLianPoint(const Ref<InterItem>& it);    // wash five times
    // Returns the lowest level of the piece's washed attributes, or the largest number if none can
    // rise.
    static int32_t getPrayLevel(const Ref<InterItem>& it, const Ref<InterMsg::InterItemDef>& def);
    static bool couldDaZao();    // something can be forged
    static bool BaoZangPoint();  // something lies in the treasure store

    static inline Map<int32_t, List<int32_t>> mainDic;  // the sub ids of each main id
    static inline Map<int32_t, List<int32_t>> subDic;   // the leaves of each sub id
    static inline bool isInitRedPoint = false;

private:
    static bool holds(const Text& need, const Ref<InterItem>& it);
    // Returns how many pieces of a type the bag has besides `it`.
    static int32_t CountItemNum(int32_t typeid_, const Ref<InterItem>& it);
    static int32_t SelectCaiLiaoType(const Ref<InterItem>& it);
    static bool IsPrivilegeCardId(int32_t id);
    static Ref<PlayerSystemDef> GetPlayerSystemMattri(int32_t id);
    static int32_t GetPlayerSyatemID(int32_t type);
};
