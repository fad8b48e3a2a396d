#include "settings/hot_keys/hot_key_param.h"

#include "engine/platform/device.h"
#include "engine/platform/input.h"

hotKeyParam::hotKeyParam()
{
    const auto bound = [](const Text& action, Key usual) {
        return asii2keycode(action, int32_t(usual));
    };
    普攻 = bound("普攻", Key::H);
    技能1 = bound("技能1", Key::J);
    技能2 = bound("技能2", Key::K);
    技能3 = bound("技能3", Key::L);
    技能4 = bound("技能4", Key::Semicolon);
    跳跃 = bound("跳跃", Key::Space);
    向上移动 = bound("向上移动", Key::W);
    向下移动 = bound("向下移动", Key::S);
    向左移动 = bound("向左移动", Key::A);
    向右移动 = bound("向右移动", Key::D);
    开始挂机 = bound("开始挂机", Key::F1);
    使用治疗药水 = bound("使用治疗药水", Key::BackQuote);
    拉近视角 = bound("拉近视角", Key::PageUp);
    拉远视角 = bound("拉远视角", Key::PageDown);
    切换选中玩家 = bound("切换选中玩家", Key::Tab);
    切换选中怪物 = bound("切换选中怪物", Key::LeftShift);
    坐骑 = bound("坐骑", Key::Y);
    全屏 = bound("全屏", Key::F11);
    退出全屏 = bound("退出全屏", Key::Escape);
    设置界面 = bound("设置界面", Key::O);
    主角界面 = bound("主角界面", Key::C);
    背包界面 = bound("背包界面", Key::B);
    锻造界面 = bound("锻造界面", Key::F);
    宝石界面 = bound("宝石界面", Key::Z);
    战宠界面 = bound("战宠界面", Key::P);
    符文界面 = bound("符文界面", Key::R);
    公会界面 = bound("公会界面", Key::G);
    排行榜界面 = bound("排行榜界面", Key::X);
    成就称号界面 = bound("成就称号界面", Key::T);
    地图界面 = bound("地图界面", Key::M);
    任务界面 = bound("任务界面", Key::Q);
    组队界面 = bound("组队界面", Key::V);
}

int32_t hotKeyParam::asii2keycode(const Text& PrefKey, int32_t defaultkey)
{
    return Settings::getInt(PrefKey, defaultkey);
}
