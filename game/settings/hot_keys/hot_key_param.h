#pragma once

#include "engine/names.h"
#include "engine/platform/input.h"

// The key of each action, as a number of engine::Key: the stored one, or else its default. A field
// has the name of its setting.
class hotKeyParam : public Object {
public:
    hotKeyParam();
    static int32_t asii2keycode(const Text& PrefKey, int32_t defaultkey);
    int32_t* changeable(const Text& action);  // null for an unknown action or a fixed key
    static bool isFixed(Key key);             // the keys of the full screen are fixed

    int32_t 普攻, 技能1, 技能2, 技能3, 技能4, 跳跃;
    int32_t 向上移动, 向下移动, 向左移动, 向右移动;
    int32_t 开始挂机, 使用治疗药水, 拉近视角, 拉远视角, 切换选中玩家, 切换选中怪物, 坐骑;
    int32_t 全屏, 退出全屏;
    int32_t 设置界面, 主角界面, 背包界面, 锻造界面, 宝石界面, 战宠界面, 符文界面, 公会界面;
    int32_t 排行榜界面, 成就称号界面, 地图界面, 任务界面, 组队界面;
};
