/*
 * Walks through the marriage hall by its windows as two coroutines. Each step is awaited, so taps,
 * typed words, checks and pictures follow strictly in the order written. The first road stays
 * within the interface, while the second also sets the player's level on the character server
 * between two visits to the same notice.
 */
#include "sandbox/marriage/hall/hall_roads.h"

#include "sandbox/actors/character_server.h"

Routine MarriageHallRoad::travel()
{
    co_await enterAsVeteran();
    co_await openFunction("仙缘");
    co_await see("marryhallpanel/苏晚晴");
    co_await picture("notices");
    co_await tap("发布征婚");
    // Empty words must only bring a hint, so the window is still there for the second attempt.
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

    // Following comes first, since the hall server lets a stranger befriend the poster only after
    // that.
    co_await tap("苏晚晴/关注");
    co_await tap("苏晚晴/加好友");
    co_await see("苏晚晴/求婚");
    co_await tap("我的关注");
    co_await see("marryhallpanel/柳如烟");
    co_await picture("followed");
    co_await tap("我的粉丝");
    co_await see("marryhallpanel/叶孤舟");
    co_await picture("followers");
    co_await tap("closeBtn");
    co_await picture("called");
}

Routine MarriagePreviewRoad::travel()
{
    constexpr int32_t tooYoung = 85, oldEnough = 95;
    co_await enterAsBeginner();
    auto& characters = part<sandbox::CharacterServer>();
    characters.setLevel(player(), tooYoung);
    co_await tap("MarriageNotice");
    co_await picture("soon");
    co_await tap("我知道了");
    co_await seeGone("marrynoticepanel");
    characters.setLevel(player(), oldEnough);
    co_await tap("跳过");  // the new level begins a guide
    co_await tap("确定");
    co_await tap("MarriageNotice");
    co_await tap("前往仙缘");
    co_await see("marryhallpanel/苏晚晴");
}
