/*
 * Shows the talk with a game master as rows under one another. Lines come in by Init or by
 * "S_C_GM_CHAT", and both lead through OnUpdateChat and CreatChatItem to GMChatItemData::SetData,
 * which also moves posY on to the next row. On the way shown collects each line, and onDestroy
 * hands them back through waiting unless CloseClick has emptied it.
 */
#include "social/service/dialog_box_data.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "core/time/timers.h"
#include "engine/render/graphics.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "net/inter_client.h"
#include "ui/kit/named_picture.h"
#include "ui/panels/ui_manager.h"

void DialogBoxData::onCreate()
{
    listen("S_C_GM_CHAT", &DialogBoxData::OnUpdateChat);
}

void DialogBoxData::Init(const Value& param)
{
    if (!param.is<ValueList>())
        return;
    waiting = param.exact<ValueList>();
    OnUpdateChat(waiting);
}

void DialogBoxData::OnUpdateChat(const ValueList& lines)
{
    LoggerHelper::Debug("GM MsmCount------------>" + std::to_string(lines.size()));
    for (const Value& line : lines)
        if (const ValueMap record = line.to<ValueMap>(); record.has("draft"))
            mInput->setValue(record.at("draft").to<Text>());
        else
            CreatChatItem(record);
    // The lines are in shown by now. If they stayed in waiting too, onDestroy would add them a
    // second time and the next box would show them twice.
    lines.clear();
}

void DialogBoxData::CreatChatItem(const ValueMap& line)
{
    shown.add(line);
    Global::AddWidget<GMChatItemData>(chatItemParent_tf, mMsgItem)
        ->SetData(line, itemCount++, posY);
    chatItem_sv->resetPosition();
}

void DialogBoxData::SendMsgClick()
{
    const Text text = mInput->value();
    mInput->setValue({});
    if (text.empty())
        return Global::Alert("F_D_11609", true);
    Global::mInterClient->C_S_GM_Chat(text);
    const int64_t now = int64_t(TimerManager::GetCurrentTime()) + TimerManager::mServerTimeDiff;
    CreatChatItem({{"time", now}, {"msg", text}, {"GM", false}});
}

void DialogBoxData::ScaleClick()
{
    UIManager::Close("dialogbox");
}

void DialogBoxData::CloseClick()
{
    // Both must be emptied before the box closes, since onDestroy returns whatever they hold.
    shown.clear();
    mInput->setValue({});
    UIManager::Close("dialogbox");
}

// Only the button with the cross ends the talk. If something else closes the box, the next box goes
// on with all lines, and with the text that the player hadn't sent.
void DialogBoxData::onDestroy()
{
    constexpr int32_t boxIsClosed = 1;
    if (!mInput->value().empty())
        shown.add(ValueMap{{"draft", mInput->value()}});
    // Inserting from index 0 upwards keeps the order of the talk: shown a, b and waiting c give a,
    // b, c.
    for (int32_t line = 0; line < shown.size(); ++line)
        waiting.insert(line, shown[line]);
    MsgDispatch::SendMsg("Msg_S_C_GM_HIDE", boxIsClosed);
}

void GMChatItemData::SetData(const ValueMap& line, int32_t index, float& y)
{
    constexpr float toHead = 37;
    Index = index;
    isGM = line.get("GM", true).to<bool>();
    if (line.has("msg"))
        SetText(line.at("msg").to<Text>());
    if (line.has("time"))
        SetTime(int32_t(line.at("time").to<int64_t>()));
    headIcon_spr->node()->setLocalPosition({isGM ? -166.f : 166.f, y - toHead});
    if (!isGM)
        MinePos();
    // y falls from line to line and needs the frame's height, so SetText has to run first. From y
    // = 0, a frame 60 high puts the head at -37 and the next line at -97.
    y -= toHead + float(kuang_spr->height());
}

void GMChatItemData::SetText(const Text& text)
{
    constexpr int widest = 250;
    mMsg_lbl->setText(text);
    if (mMsg_lbl->width() > widest) {
        mMsg_lbl->setOverflow(Overflow::GrowHeight);
        mMsg_lbl->setWidth(widest);
    }
    // Measured after the wrapping: a text 400 wide is narrowed to 250, which gives a frame of 296.
    kuang_spr->setSize(mMsg_lbl->width() + 46, mMsg_lbl->height() + 35);
}

void GMChatItemData::SetTime(int32_t time)
{
    time_lbl->setText(TimeFormatHelper::Time2(time));
}

void GMChatItemData::MinePos()
{
    // A part at x = -130 goes to 130, and the pivot on its right edge makes it reach leftwards
    // from there.
    const auto mirror = [](Widget& part, Pivot pivot) {
        const Vec3 place = part.node()->localPosition();
        part.setPivot(pivot);
        part.node()->setLocalPosition({-place.x, place.y});
    };
    headIcon_spr->setSpriteName(Global::GetSelfHeadIconName());
    SetFashionIconBg();
    mirror(*mMsg_lbl, Pivot::TopRight);
    mirror(*kuang_spr, Pivot::TopRight);
    mirror(*time_lbl, Pivot::Right);
    kuang_spr->setFlip(Flip::Horizontal);
}

void GMChatItemData::SetFashionIconBg()
{
    showNamedPicture(headKuang_spr, headKuang_tex, Global::GetSelfHeadIconBgName(),
                     "data/CommonTex/");
}
