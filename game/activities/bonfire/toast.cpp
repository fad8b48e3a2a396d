/*
 * Runs the bonfire panel as a conversation with the fire's NPC. What the fire says arrives through
 * Init or the talk window message, passes the window check in hear, and is shown by setData, which
 * also remembers the fire's id. Taps go back as short commands through say, and a routine asks
 * again for news every so often. Until the first message has set mtoast, nothing is sent.
 */
#include "activities/bonfire/toast.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "ui/panels/ui_manager.h"

void Toast::onCreate()
{
    listen(InterMsg::InterProtocol::cResNPCTalkWindow, &Toast::hear);
}

void Toast::onStart()
{
    ChangeTopBg(KAOHUO);
    refreshing.start(refresh());
}

void Toast::Init(const Value& param)
{
    // The panel may be opened without a message; then it stays unfilled until the listener hears
    // one.
    if (param)
        hear(param.to<ValueMap>());
}

void Toast::hear(const ValueMap& window)
{
    constexpr int32_t bonfires = 3;
    // Other NPC windows use the same message, so anything but window 3 is ignored. A missing
    // windowid counts as 0 and is ignored too.
    if (window.get("windowid", 0).to<int32_t>() == bonfires)
        setData(window.get("msg", "").to<Text>(), window.get("srcid", 0u).to<uint32_t>());
}

// Shows what the fire says: "points_seconds_experience?flags_...". The flags are hexadecimal, and
// parts may be missing.
void Toast::setData(const Text& msg, uint32_t srcid)
{
    constexpr uint32_t warming = 0x400;
    mtoast = srcid;
    // Every message from the fire counts as the answer, which lets the next command or refresh
    // through.
    asking.answered();
    const List<Text> halves = TableText::entries(msg, '?');
    // Padding to a fixed size keeps the indexing below valid when parts are missing. Without
    // flags, strtoul gets an empty text and yields 0, so the player counts as not warming.
    halves.resize(2);
    const List<Text> shown = TableText::entries(halves[0], '_');
    shown.resize(3);
    // For "12_30_5?400" the flags are 0x400, so the player is warming: the labels show 12, 30 and
    // 5, and the time counts down from 30.
    isWarming = std::strtoul(halves[1].c_str(), nullptr, 16) & warming;
    STARTButtonBG->setSpriteName(isWarming ? "guanbikaohuo" : "kaishikaohuo");
    POINT->setText(shown[0]);
    TIME->setText(shown[1]);
    EXP->setText(shown[2]);
    // The old countdown must end even if no new one starts, or it would go on overwriting the time
    // just shown.
    limittime.stop();
    if (const int32_t seconds = BQUtil::ParseInt(shown[1]); isWarming && seconds >= 1)
        limittime.start(seconds, [this](int32_t left) { TIME->setText(std::to_string(left)); });
}

Routine Toast::refresh()
{
    constexpr double interval = 10;
    for (;;) {
        co_await realSeconds(interval);
        while (asking.isAwaited())  // answers to a tap and to a refresh look the same
            co_await nextFrame();
        if (mtoast != 0)
            Global::mInterClient->NpcTalk(mtoast, "101", 0, 0);
    }
}

void Toast::ChangeTopBg(Page page)
{
    const struct {
        Ref<Sprite> tab;
        Ref<Node> content;
    } pages[] = {{KAOHUOButtonBG, KAOHUOPanel},
                 {JIATANButtonBG, JIATANPanel},
                 {POSHUIButtonBG, POSHUIPanel}};
    for (const auto& [tab, content] : pages) {
        // Compares addresses to find the chosen entry, so the table above must keep the order of
        // the Page enum.
        const bool isChosen = &content == &pages[page].content;
        tab->setSpriteName(isChosen ? "biapqian_a" : "biapqian_b");
        content->setActive(isChosen);
    }
}

// Tells the fire what the player does. It answers every command with how it burns now.
void Toast::say(const char* command)
{
    // The id is tested first, so that the slot isn't taken for a command that is never sent.
    if (mtoast != 0 && asking.ask())
        Global::mInterClient->NpcTalk(mtoast, command, 0, 0);
}

void Toast::start_click()
{
    say(isWarming ? "guanbi" : "kaishi");
}

void Toast::store_click()
{
    if (mtoast != 0)
        Global::mInterClient->NpcShop(mtoast, 0);
}

void Toast::CloseToast()
{
    UIManager::Close("toastpanel");
}

// clang-format off
void Toast::kaohuo_click() { ChangeTopBg(KAOHUO); }
void Toast::jiatan_click() { ChangeTopBg(JIATAN); }
void Toast::poshui_click() { ChangeTopBg(POSHUI); }
void Toast::sc_click() { say("jiaxt"); }
void Toast::mc_click() { say("jiazt"); }
void Toast::lc_click() { say("jiadt"); }
void Toast::sb_click() { say("jiaoxs"); }
void Toast::mb_click() { say("jiaozs"); }
void Toast::lb_click() { say("jiaods"); }
// clang-format on
