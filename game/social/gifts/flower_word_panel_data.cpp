/*
 * Shows the phrases of the flower language with their status, the player's floral value and the
 * next title within reach. Each state from the server redraws all of it through UpdateFloralMoney.
 * A tap on a row runs through its used callback into use, which sends the wish and changes nothing
 * on the page itself.
 */
#include "social/gifts/flower_word_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/titles/title.h"
#include "messages/FlowerSystem.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "social/gifts/flower_system_logic.h"
#include "tables/floral_attri_csv_jsonDB.h"
#include "tables/titleDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"

using Phrase = Ref<floral_attri_csv_jsonDB>;
using Item = FlowerWordItemData;

void FlowerWordPanelData::onCreate()
{
    listen(LogicLibrary::FlowerSystemLogic::UPDATE_FLORAL_MONEY,
           &FlowerWordPanelData::UpdateFloralMoney);
    listen(InterMsg::InterProtocol::cNotifyCharmChange, &FlowerWordPanelData::ask);
    ask();
}

void FlowerWordPanelData::ask()
{
    Global::SendLuaMsg("flower", 101, nullptr);
}

static Item::Status statusOf(const Phrase& phrase, const FlowerSystem::S_C_FlowerLanguagePanel& own)
{
    // The price is checked first and overrules the id. With a value of 50 and phrase 3 in use,
    // phrase 4 at 50 is Usable, phrase 5 at 60 is TooDear, and phrase 2 at 20 is Passed.
    if (own.nFloralValue < phrase->_need_floral)
        return Item::TooDear;
    if (phrase->_id == own.nAchieveId)
        return Item::InUse;
    return phrase->_id < own.nAchieveId ? Item::Passed : Item::Usable;
}

// Lists first the phrase in use, then the usable ones, those still too dear, and those passed.
void FlowerWordPanelData::UpdateFloralMoney(const Ref<FlowerSystem::S_C_FlowerLanguagePanel>& state)
{
    // Comes before the null check, so that an empty answer also lets the player try again.
    activating.answered();
    if (!state)
        return;
    const List<Phrase> phrases = JsonDB::floral_attri_csv_jsonDBDict.values();
    // The sort goes upwards, so the status is negated: InUse gives -3, Usable -2, TooDear -1 and
    // Passed 0. This depends on the order of the enum. Equal statuses are sorted by id.
    phrases.sort([&](const Phrase& a, const Phrase& b) {
        return std::pair(-statusOf(a, *state), a->_id) < std::pair(-statusOf(b, *state), b->_id);
    });
    showRows(item_grid, flowerWordItem_pref, phrases, [&](Item& row, const Phrase& phrase) {
        row.SetData(phrase, statusOf(phrase, *state));
        row.used = {this, &FlowerWordPanelData::use};
    });
    floralNum_lbl->setText(std::to_string(state->nFloralValue));
    ShowNextTitleData(state->nFloralValue);
}

void FlowerWordPanelData::ShowNextTitleData(int32_t floralValue)
{
    Phrase next;
    // Finds the cheapest phrase above the player's value that brings a title. With 50 and titles
    // at 40, 80 and 120 it is the one at 80. Of two equal prices the first stays.
    for (const Phrase& phrase : JsonDB::floral_attri_csv_jsonDBDict.values())
        if (phrase->_need_floral > floralValue && phrase->_titleID != 0 &&
            (!next || phrase->_need_floral < next->_need_floral))
            next = phrase;
    const auto title = next ? JsonDB::Get_titleDB(next->_titleID) : nullptr;
    next_go->setActive(bool(title));
    if (!title)
        return;
    condition_lbl->setText(title->_t_content);
    showTitle(title_tex, titleName_lbl, title->_t_id);
}

void FlowerWordPanelData::use(int32_t phrase)
{
    // Lets no second wish out until UpdateFloralMoney has reported an answer.
    if (!activating.ask())
        return;
    const auto wish = make<FlowerSystem::C_S_Activate_Floral>();
    wish->nAchieveId = phrase;
    Global::SendLuaMsg("flower", 104, wish);
}

void FlowerWordPanelData::GetFlorallClick()
{
    SystemOpenUtil::OpenPanel(FunctionId::flowers);
}

void FlowerWordItemData::SetData(const Phrase& phrase, Status status)
{
    phraseId = phrase->_id;
    node()->setName(phrase->_name);
    name_lbl->setText(phrase->_name);
    floralNum_lbl->setText(std::to_string(phrase->_need_floral));
    showAttributes(attributes_grid, attribute_pref, attributeLines(phrase->_attri));
    showTitle(title_tex, titleName_lbl, phrase->_titleID, false);
    // A phrase that is too dear shows neither the button nor the mark, while a passed one shares
    // the mark with the one in use.
    use_btn->setActive(status == Usable);
    status_spr->setActive(status == Passed || status == InUse);
}

void FlowerWordItemData::UseClick()
{
    used(phraseId);
}
