#include "sandbox/marriage/hall/hall_roads.h"

Routine MarriageHallRoad::travel()
{
    co_await enterAsVeteran();
    co_await openFunction("仙缘");
    co_await see("marryhallpanel/苏晚晴");
    co_await picture("notices");
    co_await tap("发布征婚");
    co_await type("marryeditnoticepanel/editorInput", "");
    co_await tap("普通发布");
    co_await see("TaskLabel", "请先写下征婚宣言");
    co_await picture("nothing-written");
    co_await type("marryeditnoticepanel/editorInput", "一蓑烟雨任平生，有你同行便是晴。");
    co_await tap("置顶发布");
    co_await see("marryhallpanel/老江湖/notice_lbl", "一蓑烟雨");
    co_await picture("own-notice");

    co_await tap("求鲜花");
    co_await picture("call");
    co_await tap("marryeditchatpanel/发送");
    co_await see("TaskLabel", "已经喊话求花");

    co_await tap("苏晚晴/关注");
    co_await tap("苏晚晴/加好友");
    co_await see("苏晚晴/求婚");
    co_await tap("我的关注");
    co_await see("marryhallpanel/柳如烟");
    co_await picture("followed");
    co_await tap("我的粉丝");
    co_await see("marryhallpanel/小荷");
    co_await picture("followers");
}
