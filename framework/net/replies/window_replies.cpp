/*
 * Reads messages about count-downs, enabled windows and window icons. Count-downs, the enabled
 * windows and the state of icons are stored in the client before the event goes out, so listeners
 * can rely on the stored state; the dungeon count-down and the daily window travel only in their
 * events.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "net/replies/reply.h"

static const Replies windowReplies = {
    {Id::cNotifyCountDown, &InterClient::netNotifyCountDown},
    {Id::cNotifyFBCountDown, &InterClient::netNotifyFBCountDown},
    {Id::cNotifyEnableWindown, &InterClient::netNotifyEnableWindow},
    {Id::cNotifyEveryDayWindowid, &InterClient::cNotifyEveryDayWindowid},
    {Id::cNotifyWindowIcon, &InterClient::netNotifyWindowIcon},
};

void InterClient::netNotifyCountDown(ByteArray& msg)
{
    constexpr int64_t ticksPerSecond = 10000000;
    const ValueMap countDown = readFields(msg, {{"delay", Int}, {"msg", String}, {"id", Int}});
    // Adds the time of arrival in whole seconds, as the message has only the delay: 25000000 ticks
    // give 2. A later count-down with the same id replaces this one.
    countDown.set("NowTime", Clock::utcTicks() / ticksPerSecond);
    mCountDownTime.set(countDown.at("id"), countDown);
    dispatchMsg(Id::cNotifyCountDown, countDown);
}

// The count-down in a dungeon.
void InterClient::netNotifyFBCountDown(ByteArray& msg)
{
    dispatchMsg(Id::cNotifyFBCountDown,
                readFields(msg, {{"flag", Int}, {"limittime", Int}, {"msg", String}}));
}

void InterClient::netNotifyEnableWindow(ByteArray& msg)
{
    enum { Switched, All };
    const int32_t flag = msg.readInt();
    const bool hasWindows = flag == Switched || flag == All;
    // With any other flag no window ids are read, so the number is taken as a plain int and the
    // stored list ends up empty.
    const int32_t count = hasWindows ? msg.readCount(sizeof(int32_t)) : msg.readInt();
    mEnable_Window.set("flag", flag);
    mEnable_Window.set("num", count);
    mEnable_Window.set("texiao", msg.readInt());

    List<int32_t> enabled;
    if (flag == Switched && mEnable_Window.has("windownid"))
        enabled = mEnable_Window.at("windownid").to<List<int32_t>>();
    for (int32_t i = 0; hasWindows && i < count; ++i) {
        const int32_t window = msg.readInt();
        // All builds the list anew, while Switched turns each window over: with 3 and 5 enabled, a
        // message with 5 and 7 leaves 3 and 7.
        if (flag == All || !enabled.remove(window))
            enabled.add(window);
    }
    mEnable_Window.set("windownid", enabled);
    dispatchMsg(Id::cNotifyEnableWindown);
}

void InterClient::cNotifyEveryDayWindowid(ByteArray& msg)
{
    dispatchMsg(Id::cNotifyEveryDayWindowid, msg.readInt());
}

void InterClient::netNotifyWindowIcon(ByteArray& msg)
{
    constexpr int32_t noticeKey = 139;  // stands for a notice instead of an icon
    // Each entry is an icon and its state, two ints or 8 bytes.
    for (int32_t left = msg.readCount(2 * sizeof(int32_t)); left > 0; --left) {
        const int32_t icon = msg.readInt();
        const int32_t isOpen = msg.readInt();
        if (icon == noticeKey) {
            Global::Alert(Global::GetTip("I_C_10228"), false);
            continue;
        }
        serverSystemOpenDic.set(icon, isOpen);
        // The effect of a closed icon is removed before the local message, so its listeners find
        // it gone.
        if (!isOpen) {
            serverOpenEffectDic.remove(icon);
            MsgDispatch::SendMsg(LocalMsgType::ICON_OPEN_EFFECT, {}, true);
        }
    }
    // Sent once, after the whole list has been stored.
    dispatchMsg(Id::cNotifyWindowIcon);
}
