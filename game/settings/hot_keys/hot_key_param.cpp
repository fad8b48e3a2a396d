/*
 * Loads the key of each action and finds the binding that a settings row may change. One table
 * drives both: the constructor walks it to fill the fields from the settings, and changeable
 * searches it by name. A key changed through the returned pointer isn't stored here; the caller
 * does that.
 */
#include "settings/hot_keys/hot_key_param.h"

#include "engine/platform/device.h"
#include "engine/platform/input.h"

namespace {

// clang-format off
constexpr struct {
    // Serves as the name of the setting too, so a stored key is no longer found if this text
    // changes.
    const char* name;
    int32_t hotKeyParam::*binding;
    Key usual;
} keyActions[] = {
    {"普攻",         &hotKeyParam::普攻,         Key::H},
    {"技能1",        &hotKeyParam::技能1,        Key::J},
    {"技能2",        &hotKeyParam::技能2,        Key::K},
    {"技能3",        &hotKeyParam::技能3,        Key::L},
    {"技能4",        &hotKeyParam::技能4,        Key::Semicolon},
    {"跳跃",         &hotKeyParam::跳跃,         Key::Space},
    {"向上移动",     &hotKeyParam::向上移动,     Key::W},
    {"向下移动",     &hotKeyParam::向下移动,     Key::S},
    {"向左移动",     &hotKeyParam::向左移动,     Key::A},
    {"向右移动",     &hotKeyParam::向右移动,     Key::D},
    {"开始挂机",     &hotKeyParam::开始挂机,     Key::F1},
    {"使用治疗药水", &hotKeyParam::使用治疗药水, Key::BackQuote},
    {"拉近视角",     &hotKeyParam::拉近视角,     Key::PageUp},
    {"拉远视角",     &hotKeyParam::拉远视角,     Key::PageDown},
    {"切换选中玩家", &hotKeyParam::切换选中玩家, Key::Tab},
    {"切换选中怪物", &hotKeyParam::切换选中怪物, Key::LeftShift},
    {"坐骑",         &hotKeyParam::坐骑,         Key::Y},
    {"全屏",         &hotKeyParam::全屏,         Key::F11},
    {"退出全屏",     &hotKeyParam::退出全屏,     Key::Escape},
    {"设置界面",     &hotKeyParam::设置界面,     Key::O},
    {"主角界面",     &hotKeyParam::主角界面,     Key::C},
    {"背包界面",     &hotKeyParam::背包界面,     Key::B},
    {"锻造界面",     &hotKeyParam::锻造界面,     Key::F},
    {"宝石界面",     &hotKeyParam::宝石界面,     Key::Z},
    {"战宠界面",     &hotKeyParam::战宠界面,     Key::P},
    {"符文界面",     &hotKeyParam::符文界面,     Key::R},
    {"公会界面",     &hotKeyParam::公会界面,     Key::G},
    {"排行榜界面",   &hotKeyParam::排行榜界面,   Key::X},
    {"成就称号界面", &hotKeyParam::成就称号界面, Key::T},
    {"地图界面",     &hotKeyParam::地图界面,     Key::M},
    {"任务界面",     &hotKeyParam::任务界面,     Key::Q},
    {"组队界面",     &hotKeyParam::组队界面,     Key::V},
};
// clang-format on

}

hotKeyParam::hotKeyParam()
{
    // The fields have no initial values, so a new action needs a row in the table, or its field
    // stays unset.
    for (const auto& action : keyActions)
        this->*action.binding = asii2keycode(action.name, int32_t(action.usual));
}

int32_t hotKeyParam::asii2keycode(const Text& PrefKey, int32_t defaultkey)
{
    return Settings::getInt(PrefKey, defaultkey);
}

int32_t* hotKeyParam::changeable(const Text& action)
{
    // The default key decides whether an action is fixed, not the current one: 全屏 has F11 and
    // gives null, while 跳跃 has Space and gives the address of its field. The address is valid only
    // as long as this object, which a reset of the page replaces.
    for (const auto& row : keyActions)
        if (row.name == action && !isFixed(row.usual))
            return &(this->*row.binding);
    return nullptr;
}

// Used in two ways: changeable tests an action's default key, and the page tests the pressed key.
// So these two keys can't be taken from their actions there, nor given to others.
bool hotKeyParam::isFixed(Key key)
{
    return key == Key::F11 || key == Key::Escape;
}
