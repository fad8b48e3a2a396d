/*
 * Queues the texts of players and flies them across the screen from right to left, at most
 * maxShowNum at a time. UpdateBarrageData puts a text into wait2ShowList, and CheckShowBarrage
 * moves the front one onto a pooled node in showingList. When the flight that SetItemData starts
 * has ended, the node goes back to the pool and CheckShowBarrage runs again, so a full screen
 * works off the queue by itself. Text that the player sends takes another way, from C_S_SendDanMu
 * to the server.
 */
#include "social/barrage/barrage_logic.h"

#include "assets/pools/pool_manager.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/DanMu.h"
#include "protocol/inter_protocol.h"
#include "social/chat/chat_markup.h"
#include "tables/danmuDB.h"
#include "ui/panels/ui_manager.h"

namespace LogicLibrary {

namespace {

constexpr const char* barragePool = "BarragePool";

// Removes the colour codes that a player has typed, because a coloured text costs money. Removing
// one can leave another, as in "[ff[-]0000]", so this repeats until nothing changes.
Text withoutColours(const Text& text)
{
    Text plain;
    for (size_t at = 0; at < text.size(); ++at) {
        // Without a closing bracket the tag stays empty, and the "[" is kept as text.
        const size_t end = text[at] == '[' ? text.find(']', at) : Text::npos;
        const Text tag = end == Text::npos ? "" : text.substr(at + 1, end - at - 1);
        const auto isCode = [](char letter) { return letter >= '0' && letter <= 'f'; };
        // In "[ff[-]0000]" the first tag is "ff[-", which has four letters and stays. The inner
        // "[-]" goes, which leaves "[ff0000]" for the next call to remove.
        if (tag == "-" || (tag.size() >= 6 && tag.size() <= 8 && std::ranges::all_of(tag, isCode)))
            at = end;
        else
            plain += text[at];
    }
    // Each further call gets a shorter text, so the calls come to an end.
    return plain == text ? plain : withoutColours(plain);
}

}

void BarrageLogic::Init()
{
    // Global::uiMsgReceive must exist before this runs.
    UIManager::ChangeSpecificLayer(Global::uiMsgReceive->barragePanel, UILayerType::Foreground);
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &BarrageLogic::cNotifyMapLeave);
}

void BarrageLogic::Dipsose()
{
    unlistenAll();
    ClearAllBarrage();
}

void BarrageLogic::C_S_SendDanMu(const Text& content, int32_t type)
{
    const Ref<danmuDB> rules = JsonDB::Get_danmuDB(1);
    // The colour stays empty for other types, and for a coloured text when the table has no
    // colours. The words then go out without a code.
    Text colour = type == sentPlain ? "f2edd4" : "";
    if (type == sentColoured && rules && !rules->_color_random.empty())
        colour = rules->_color_random[Random::index(rules->_color_random.size())];

    const auto barrage = make<DanMu::C_S_SendDanMu>();
    // The typed codes go before the chosen colour is added, or that one would be removed too. A
    // plain "hi" is sent as "[f2edd4]hi[-]".
    const Text words = withoutColours(content);
    barrage->strLable = colour.empty() ? words : "[" + colour + "]" + words + "[-]";
    barrage->nDanMuType = type;
    Global::SendLuaMsg("DanMu", 100, barrage);
}

void BarrageLogic::OnEditNoticeResult(const Ref<DanMu::S_C_SendDanMu>& result)
{
    MsgDispatch::SendMsg(EventId(SET_EDIT_NOTICE_STATUS), result);
}

void BarrageLogic::UpdateEditNoticeTime(const Ref<DanMu::S_C_OpenTextArea>& wait)
{
    MsgDispatch::SendMsg(EventId(UPDATE_EDIT_NOTICE_TIME), wait);
}

void BarrageLogic::SetBarrageStatus(bool shown)
{
    isShow = shown;
    if (!shown)
        ClearAllBarrage();
}

void BarrageLogic::UpdateBarrageData(int32_t barrageType, const Text& content)
{
    // So many texts last for some minutes. When more wait, the oldest one is dropped.
    constexpr int mostWaiting = 200;
    // Texts that arrive while barrages are hidden are dropped, not kept for later.
    if (!isShow)
        return;
    const auto barrage = make<BarrageMsg>();
    barrage->type = barrageType;
    barrage->content = chat::unmasked(chat::inOneLine(content));
    if (wait2ShowList.size() >= mostWaiting)
        wait2ShowList.removeAt(0);
    wait2ShowList.add(barrage);
    // One call starts at most one text. That is enough, because each new text and each finished
    // flight makes a call.
    CheckShowBarrage();
}

void BarrageLogic::CheckShowBarrage()
{
    if (wait2ShowList.empty() || showingList.size() >= maxShowNum)
        return;
    const Ref<BarrageMsg> barrage = wait2ShowList.front();
    // The text leaves the queue before a node is asked for, so it is lost if the pool has none.
    wait2ShowList.removeAt(0);
    const Ref<Node> flyer = PoolManager::Instance()->Spawn(barragePool);
    if (!flyer)
        return;
    flyer->setName("Barrage");
    flyer->setParent(Global::uiMsgReceive->barragePanel);
    flyer->setLocalScale({1, 1, 1});
    flyer->setActive(true);

    Label& label = *flyer->component<Label>();
    // A pooled node still has the look of its last use, so this comes before the text and the font
    // size are set.
    ResetItemData(label);
    label.setText(barrage->content);
    // The shortest and longest flight in seconds, used if the table has no range for this kind.
    Vec2 flight{4, 10};
    if (const Ref<danmuDB> rules = JsonDB::Get_danmuDB(1)) {
        const int kind = barrage->type == 0 ? 0 : 1;
        label.setFontSize(kind == 0 ? rules->_font_size._key : rules->_font_size._value);
        if (kind < rules->_duration_range.size())
            flight = {float(rules->_duration_range[kind]._key),
                      float(rules->_duration_range[kind]._value)};
    }

    constexpr float screenHeight = 720;
    const float aspect = float(Device::screenWidth()) / float(Device::screenHeight());
    // Half the screen's width plus half the label's, so that the text starts just outside the
    // right edge. On a 1920 by 1080 screen a label 200 wide starts at (1280 + 200) / 2 = 740 and
    // ends at -740. The label is measured here, so its text and font size must be set by now.
    const float x = (std::max(aspect * screenHeight, 1280.f) + float(label.width())) / 2;
    // Keeps the whole label on the screen: one that is 40 high gets a y between -340 and 340.
    const float room = (screenHeight - float(label.height())) / 2, y = Random::between(-room, room);
    flyer->setLocalPosition({x, y});
    SetItemData(flyer, Random::between(flight.x, flight.y), {-x, y});
    showingList.add(flyer);
}

void BarrageLogic::ResetItemData(Label& label)
{
    label.setEnabled(true);
    label.setEffectStyle(Effect::Outline);
    label.setEffectColor({0, 0, 0, 1});
    label.setEffectDistance({1, 1});
    label.setColor({1, 1, 1, 1});
    label.setDepth(300);
}

void BarrageLogic::SetItemData(const Ref<Node>& flyer, float duration, Vec3 end)
{
    Tweens::moveLocal(flyer, end, duration)
        ->ease(Ease::Linear)
        ->onComplete({this, [this, flyer] {
                          // The node leaves the list first, so that CheckShowBarrage finds a free
                          // place.
                          showingList.remove(flyer);
                          PoolManager::Instance()->Recycle(barragePool, flyer);
                          CheckShowBarrage();
                      }});
}

void BarrageLogic::ClearAllBarrage()
{
    // Empties showingList before the nodes are handed back, so that no node stays listed after its
    // return.
    for (const Ref<Node>& flyer : std::exchange(showingList, {}))
        if (flyer) {
            // A flight that went on would move the node after its return and hand it back a second
            // time.
            Tweens::kill(flyer);
            PoolManager::Instance()->Recycle(barragePool, flyer);
        }
    wait2ShowList.clear();
}

void BarrageLogic::cNotifyMapLeave()
{
    ClearAllBarrage();
}

}
