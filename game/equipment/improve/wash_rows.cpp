/*
 * Shows the prayer attributes of a piece, one to a row, in two kinds of rows: some that can be
 * selected and some that are only read. The views pass their events on, and the shared
 * TCQWashRowLogic does the work: toStart takes the attribute's number from the node's name, show
 * reads that attribute from the piece, and GetDesp writes or empties the line. toStart must
 * therefore run before show, or the number isn't known yet.
 */
#include "equipment/improve/wash_rows.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "items/cells/item_face.h"
#include "net/client_state.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"

#include <fmt/format.h>

using InterMsg::InterItem;

namespace {

Text nameOfKind(int32_t kind)
{
    static constexpr const char* keys[] = {"I_R_attack", "I_R_defense", "I_R_life",     "I_R_hit",
                                           "I_R_dodge",  "I_R_crit",    "I_R_toughness"};
    // Kinds count from 1, so kind 1 takes the first key and kind 7 the last. Others, such as 0 or
    // 8, give an empty text.
    return kind >= 1 && kind <= int32_t(std::size(keys)) ? Global::GetTip(keys[kind - 1]) : Text();
}

int32_t GetPrayColor(int32_t flag)
{
    static constexpr int32_t colors[] = {4, 5, 3, 24, 25, 6};
    // Flags 1 to 5 pick their own colour, for example 24 for flag 3. Any other flag falls back to
    // the first entry, 4.
    return colors[flag >= 1 && flag <= 5 ? flag : 0];
}

}

// A row has to override this, because the shared logic uses the label without checking for null.
Ref<Label> TCQWashRowData::line() const
{
    return nullptr;
}

void TCQWashSelectData::onCreate()
{
    pairWith("TCQWashSelectLogic", "TCQWashData_Awake");
}

void TCQWashSelectData::onStart()
{
    MsgDispatch::SendMsg("TCQWashData_Start", {}, true);
}

void TCQWashSelectData::onDestroy()
{
    tellLogic("TCQWashData_OnDestroy");
}

void TCQWashSelectData::Selected_Click()
{
    tellLogic("TCQWashData_Select_Click");
}

void TCQWashSelectData::showChosen(bool isChosen)
{
    teXiao->setActive(isChosen);
    // The name "null" stands for no mark, and BackWashId relies on it.
    sellect->setSpriteName(isChosen ? "img_ludian" : "null");
}

Ref<Label> TCQWashSelectData::line() const
{
    return washInfo;
}

void TCQWashLoadData::onCreate()
{
    pairWith("TCQWashLoadLogic", "TCQLoadData_Awake");
}

void TCQWashLoadData::onStart()
{
    MsgDispatch::SendMsg("TCQLoadData_Start", {}, true);
}

void TCQWashLoadData::onDestroy()
{
    tellLogic("TCQLoadData_OnDestroy");
}

Ref<Label> TCQWashLoadData::line() const
{
    return itemInfo;
}

namespace LogicLibrary {

TCQWashRowLogic::TCQWashRowLogic(const char* awakeEvent) : ViewLogic(awakeEvent) {}

void TCQWashRowLogic::toStart()
{
    Data->teXiao->setActive(false);
    Data->line()->setText({});
    // The number counts from 1, as numberedRows names the nodes. Logic and view both keep it.
    mKey = Data->mKey = StringExpand::BQToInt(Data->node()->name());
}

void TCQWashRowLogic::show(const Ref<InterItem>& piece)
{
    // Also leaves the old text in place when no piece is given.
    if (!piece || !Data)
        return;
    InitEquipAddFlag(piece);
    GetDesp();
}

void TCQWashRowLogic::InitEquipAddFlag(const Ref<InterItem>& piece)
{
    mEquip = piece;
    const PrayLine line = PrayLine::of(*piece, mKey);
    mAdd = line.value;
    mFlag = line.flag;
}

void TCQWashRowLogic::GetDesp()
{
    const auto definition = ClientState::TryGetItemDesp(mEquip->mTypeID);
    if (!definition)
        return;
    Data->mAdd = mAdd;
    // A piece with three attributes leaves the rows from 4 on empty. A value below 1 empties the
    // row too.
    if (definition->DB->_pol_att_cnt < mKey || mAdd < 1)
        toStart();
    else
        Data->line()->setText(describe(definition->DB->_polished));
}

Text TCQWashRowLogic::describe(int32_t highestLevel) const
{
    const PrayLine line{mAdd, mFlag};
    return ColorFormatHelper::ChangeSingleColor(
        fmt::format("{} + {}({}{})", nameOfKind(line.kind()), line.value, line.level(),
                    Global::GetTip(line.level() < highestLevel ? "p_10181" : "TCQW_L_L_10667")),
        GetPrayColor(mFlag));
}

// Reads the attribute again after a prayer has changed the piece. The row shows it when it is drawn
// the next time.
void TCQWashRowLogic::CommonLuaMsg(const WindowReply& reply)
{
    if (reply.windowid != PrayLine::replyWindow || !reply.msg || !mEquip)
        return;
    // If the place is empty now, the row keeps the values it read last.
    if (const Ref<InterItem> piece = itemFace::heldAt(mEquip->mPosition))
        InitEquipAddFlag(piece);
}

TCQWashSelectLogic::TCQWashSelectLogic() : TCQWashRowLogic("TCQWashData_Awake") {}

int32_t TCQWashSelectLogic::BackWashId(const List<Ref<Sprite>>& buttons)
{
    const auto marked = std::ranges::find_if(buttons.view(), [](const Ref<Sprite>& button) {
        return !button->spriteName().empty() && button->spriteName() != "null";
    });
    // Counts from 0, so a mark on the third button gives 2. Without a mark the result is 0 as
    // well, the same as for the first button.
    return marked == buttons.view().end() ? 0 : int32_t(marked - buttons.view().begin());
}

void TCQWashSelectLogic::bind()
{
    using Logic = TCQWashSelectLogic;
    listen("TCQWashData_Start", &Logic::toStart);
    listen("TCQWashData_FirstOpen", &Logic::show);
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &Logic::CommonLuaMsg);
    listenToView("TCQWashData_Select_Click", &Logic::Select_Click);
    listenToView("TCQWashData_OnDestroy", &Logic::OnDestroy);
}

void TCQWashSelectLogic::toStart()
{
    TCQWashRowLogic::toStart();
    // The shared logic knows the view only as a plain row, so it is converted here to reach the
    // mark.
    Value(Data).to<Ref<TCQWashSelectData>>()->showChosen(false);
}

void TCQWashSelectLogic::Select_Click()
{
    // Sends the row itself, so that the page's logic learns which attribute was chosen.
    MsgDispatch::SendMsg("EquipTCQ_SelelctWash_Click", Data);
}

void TCQWashSelectLogic::OnDestroy()
{
    unlistenAll();
}

TCQWashLoadLogic::TCQWashLoadLogic() : TCQWashRowLogic("TCQLoadData_Awake") {}

void TCQWashLoadLogic::bind()
{
    using Logic = TCQWashLoadLogic;
    listen("TCQLoadData_Start", &Logic::toStart);
    // These rows are filled by a message of their own and not by TCQWashData_FirstOpen, so the
    // first choice of a piece doesn't fill them.
    listen("TCQLoadData_Load_Click", &Logic::show);
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &Logic::CommonLuaMsg);
    listenToView("TCQLoadData_OnDestroy", &Logic::OnDestroy);
}

void TCQWashLoadLogic::OnDestroy()
{
    unlistenAll();
}

}
