/*
 * Runs a text panel in two halves: the view passes its clicks on, and the logic decides what they
 * do. The opening parameter selects the guild's notice or a prompt, begin() fills the field
 * accordingly, and OnChange keeps the text within the limit and the counter current. Confirming
 * either hands the text to the opener's callback or saves it as the notice.
 */
#include "guild/hall/input_notice.h"

#include "core/global.h"
#include "engine/base/utf8.h"
#include "guild/words_for_home.h"
#include "net/inter_client.h"
#include "protocol/records/social.h"
#include "social/player_card/player_widgets.h"
#include "ui/color_format_helper.h"
#include "ui/kit/text_limit.h"
#include "ui/panels/ui_manager.h"
#include "world/map/own_guild.h"

// clang-format off
void InputNoticeData::onCreate() { pairWith("InputNoticeLogic", "InputNotice_Awake"); }
// This reaches BQUIInit through the callback that bind() sets, so the logic must be bound before
// Init runs.
void InputNoticeData::Init(const Value& param) { LogicBQUIInit(param); }
void InputNoticeData::Face_Click() { tellLogic("InputNotice_Face_Click"); }
void InputNoticeData::Cancel_Click() { tellLogic("InputNotice_Cancel_Click"); }
void InputNoticeData::Sure_Click() { tellLogic("InputNotice_Sure_Click"); }
// clang-format on

namespace LogicLibrary {

static constexpr char noticePanel[] = "unioneditnotice";

InputNoticeLogic::InputNoticeLogic() : ViewLogic("InputNotice_Awake") {}

void InputNoticeLogic::bind()
{
    Data->LogicBQUIInit = {this, &InputNoticeLogic::BQUIInit};
    Data->mInput->changed.add({this, &InputNoticeLogic::OnChange});
    listenToView("InputNotice_Face_Click", &InputNoticeLogic::Face_Click);
    listenToView("InputNotice_Cancel_Click", &InputNoticeLogic::Cancel_Click);
    listenToView("InputNotice_Sure_Click", &InputNoticeLogic::Sure_Click);
    // The frame gets Close and not Cancel_Click, so closing by it doesn't call saveCallBack.
    showSmallFrame("I_N_L_11079", Data->mBG, {this, &InputNoticeLogic::Close}, 610, 470);
}

void InputNoticeLogic::BQUIInit(const Value& param)
{
    // Opened without a parameter, the panel edits the guild's notice. A parameter whose type is
    // left at 0 fits neither branch below: the field isn't filled, and confirming only closes the
    // panel.
    initParam = param ? param.to<Ref<InitParam>>() : make<InitParam>();
    if (!param)
        initParam->type = GuildNotice;
    if (initParam->type == Prompt) {
        if (initParam->maxNum > 0)
            maxInputNum = initParam->maxNum;
        begin(initParam->defaultText, initParam->defaultText);
    } else if (initParam->type == GuildNotice) {
        const Ref<InterMsg::InterGuild> guild = OwnGuild::record();
        // Words kept by saveNotice come before the guild's record, which may still hold the older
        // notice. With neither, the field starts empty and shows the hint.
        const Text written = WordsForHome::take(noticePanel);
        begin(written.empty() && guild ? guild->mNotice : written, Global::GetTip("I_N_L_11078"));
    }
}

// Fills the field. The first key replaces a hint, but not a text that the player may want to
// change. A text that is longer than the limit stays whole.
void InputNoticeLogic::begin(const Text& text, const Text& hint)
{
    // Raises the limit until the whole text fits. With a limit of 50, a text of 60 units raises it
    // to 60, and the counter starts at 60/60.
    while (firstUnits(text, maxInputNum) != text)
        ++maxInputNum;
    // saveNotice needs this to tell a field that was emptied from one that was never filled.
    begunWith = text;
    Data->mInput->selectAllOnFocus = text.empty();
    Data->mInput->setDefaultText(hint);
    Data->mInput->setValue(text);
    OnChange();
}

void InputNoticeLogic::OnChange()
{
    const int32_t written = limitText(Data->mInput, maxInputNum, "I_N_L_11080");
    const auto coloured = [](NewPanelColor color, const Text& words) {
        return ColorFormatHelper::NewGetPanelColorStr(color, true) + words + "[-]";
    };
    Data->FontNumLabel->setText(
        coloured(NewPanelColor::green_lihgt_6, std::to_string(written)) +
        coloured(NewPanelColor::brown_dark_11, "/" + std::to_string(maxInputNum)));
}

void InputNoticeLogic::Face_Click()
{
    Global::Alert("暂无表情功能!", false);
}

void InputNoticeLogic::Cancel_Click()
{
    Close();
    initParam->saveCallBack(false, Data->mInput->value());
}

void InputNoticeLogic::Sure_Click()
{
    if (initParam->type == Prompt)
        initParam->saveCallBack(true, Data->mInput->value());
    else if (initParam->type == GuildNotice)
        saveNotice();
    Close();
}

// Saves the typed notice. If the field was empty from the beginning, it isn't saved empty: the
// guild may have a notice that the client doesn't know yet, and would lose it.
void InputNoticeLogic::saveNotice()
{
    const Text guild = OwnGuild::name(), notice = Data->mInput->value();
    // Emptying a notice that had words is let through, because begunWith isn't empty then.
    if (guild.empty() || (notice.empty() && begunWith.empty()))
        return;
    WordsForHome::keep(noticePanel, notice);
    Global::mInterClient->SetGuildInfo(guild, "", notice);
    // Asked for after the change is sent, so that the client's record can catch up with the new
    // notice.
    Global::mInterClient->GetGuildInfo(guild, 0);
}

void InputNoticeLogic::Close()
{
    UIManager::Close(noticePanel);
}

}
