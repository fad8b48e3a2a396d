/*
 * Lets the player write a notice for the marriage hall and post it for one of two kinds of money.
 * The input starts with a ready-made text, so he can post at once. Both buttons share post(),
 * which sends the request, and the panel stays open until the server reports success.
 */
#include "marriage/hall/marry_edit_notice_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/base/utf8.h"
#include "marriage/couple/marry_system_logic.h"
#include "messages/MarrySystem.h"
#include "tables/marriageDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/text_limit.h"
#include "ui/panels/ui_manager.h"

void MarryEditNoticePanelData::onCreate()
{
    listen(LogicLibrary::MarrySystemLogic::SET_EDIT_NOTICE_STATUS,
           &MarryEditNoticePanelData::UpdateEditNoticeStatus);
    // With a limit of 20 and a ready-made text of 26 units, the limit ends at 26. A limit of 40
    // would stay as it is.
    const Text readyMade = Global::GetTip("TIP_MARRY_DEFAULT_INPUT_NOTICE");
    // The limit grows until the ready-made text fits.
    while (firstUnits(readyMade, characterLimit) != readyMade)
        ++characterLimit;
    editorInput->changed.add({this, &MarryEditNoticePanelData::OnInputChange});
    // The text goes in only after the limit has grown, because OnInputChange holds the input to
    // that limit.
    editorInput->setValue(readyMade);
    OnInputChange();
    // The key of each price names the kind of money and picks the icon, and the value is the
    // amount. Without the rules, icons and amounts stay as they were.
    if (const Ref<marriageDB> rules = JsonDB::Get_marriageDB(1)) {
        gold_spr->setSpriteName(Global::GetMoneyTypeSpriteName(rules->_normal_need._key));
        diamond_spr->setSpriteName(Global::GetMoneyTypeSpriteName(rules->_up_need._key));
        goldNum_lbl->setText(std::to_string(rules->_normal_need._value));
        diamondNum_lbl->setText(std::to_string(rules->_up_need._value));
    }
}

void MarryEditNoticePanelData::OnInputChange()
{
    const int32_t written = limitText(editorInput, characterLimit, "M_E_N_P_D_11527");
    fontNum_lbl->setText("[43ba27]" + std::to_string(written) + "[-]" +
                         ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::blue_dark_2, true) +
                         "/" + std::to_string(characterLimit) + "[-]");
}

void MarryEditNoticePanelData::GoldClick()
{
    constexpr int32_t gold = 1;
    post(gold);
}

void MarryEditNoticePanelData::DiamondClick()
{
    constexpr int32_t diamonds = 2;
    post(diamonds);
}

void MarryEditNoticePanelData::post(int32_t moneyType)
{
    // This check comes before ask(), so that a tap with an empty input doesn't take up the slot.
    if (editorInput->value().empty())
        return Global::Alert("ALERT_MARRY_NO_INPUT_NOTICE", true);
    if (!posting.ask())
        return;
    const auto notice = make<MarrySystem::C_S_MarriageSeeking>();
    notice->strLable = editorInput->value();
    notice->nMoneyType = moneyType;
    Global::SendLuaMsg("marrySystem", 102, notice);
    hasPosted = true;
}

// A result that comes late may belong to an earlier panel, which posted a notice too.
void MarryEditNoticePanelData::UpdateEditNoticeStatus(
    const Ref<MarrySystem::S_C_MarrySeekingResult>& result)
{
    if (!hasPosted)
        return;
    // The slot is freed after a refusal too. The panel then stays open with the text in it, and
    // the player can try again.
    posting.answered();
    if (result->bResult)
        Close();
}

void MarryEditNoticePanelData::Close()
{
    UIManager::Close("marryeditnoticepanel");
}
