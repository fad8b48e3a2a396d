/*
 * Lets the player type a new name and sends it to the server. Init offers the present name,
 * OnChange trims what is typed, and EnterName checks it, sends it and closes the dialog without
 * waiting for an answer.
 */
#include "growth/role/rename_dialog.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/base/utf8.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "ui/panels/ui_manager.h"

void PetReNameData::Init(const Value& param)
{
    // With any other param the dialog is left as it is, and oldName stays empty.
    if (!param.is<Ref<InterMsg::InterCharacter>>())
        return;
    oldName = StringHelper::GetShortName(param.exact<Ref<InterMsg::InterCharacter>>()->mName);
    TipLabel->setText(Global::GetTip("P_R_N_L_11786"));
    mInput->setDefaultText(oldName);
}

// Cuts the name to the width of 12 letters. A Chinese character is as wide as two letters.
void PetReNameData::OnChange()
{
    constexpr int32_t widest = 12;
    const Text typed = mInput->value();
    // The old name is exempt, so it isn't cut even if it is wider. Otherwise six Chinese
    // characters fit, and a seventh is cut off.
    if (typed != oldName && StringHelper::GetCharNum(typed) > widest)
        mInput->setValue(StringHelper::SubCNstring(typed, widest));
}

void PetReNameData::EnterName()
{
    Global::OpenCloseSound();
    const Text name = mInput->value(), forbidden = Global::GetTip("mC_L_10824");
    // An empty forbidden text must be skipped, since find matches it in any name and every name
    // would be refused. After a refusal the dialog stays open.
    if (name.empty() || (!forbidden.empty() && name.find(forbidden) != Text::npos)) {
        LoggerHelper::Error("emptyCharName");
        return Global::Alert("P_R_N_L_11787", true);
    }
    Global::mInterClient->LuaMsg("change_name", 100, name);
    UIManager::Close("renamepanel");
}

bool PetReNameData::IsCN(const Text& words)
{
    // The loop has no step of its own, because nextCharacter moves at onward.
    for (size_t at = 0; at < words.size();)
        if (isWithin(int32_t(nextCharacter(words, at)), 0x4E00, 0x9FA5))
            return true;
    return false;
}

bool PetReNameData::IsEN(const Text& words)
{
    // Setting the bit 0x20 turns a capital into its small letter, 'Q' (0x51) into 'q' (0x71), so
    // one range covers both cases. The bytes of a Chinese character fall outside it.
    const auto isLatin = [](char letter) { return isWithin(letter | 0x20, 'a', 'z'); };
    // all_of is true for an empty text, so that case is ruled out first.
    return !words.empty() && std::ranges::all_of(words, isLatin);
}

void PetReNameData::Cancel_Click()
{
    Global::OpenCloseSound();
    UIManager::Close("renamepanel");
}

void PetReNameData::Close_Click()
{
    Global::CloseButtonSound();
    UIManager::Close("renamepanel");
}
