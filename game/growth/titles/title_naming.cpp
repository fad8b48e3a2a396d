/*
 * Runs the dialog that names a custom title. Init finds the title, shows its picture and usual
 * name, and asks the server about its state; TitleIsAct then takes in ownership and the present
 * custom name. The field's default text and the typed text meet in chosenName, which feeds the
 * label, the question and the request. Confirming sends the request, after a question if the title
 * is already owned, and closes the dialog.
 */
#include "growth/titles/title_naming.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "growth/titles/title.h"
#include "messages/TitleSystem.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/titleDB.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"

// Returns the title that the item activates.
static int32_t titleOf(const Ref<InterMsg::InterItem>& item)
{
    const Ref<itemdefDB> row = itemRow(item);
    const List<int32_t> uses = TableText::numbers(row ? row->_use : "", ';');
    // The first number of _use is the title. 0 means that the item names none.
    return uses.empty() ? 0 : uses[0];
}

void TitleTipPanelData::onCreate()
{
    listen(22, 3, &TitleTipPanelData::TitleIsAct);
}

void TitleTipPanelData::Init(const Value& param)
{
    if (!param)
        return;
    constexpr int32_t ofThePanel = 1;
    const auto options = param.to<ValueMap>();
    const auto item = options.get("interitem").to<Ref<InterMsg::InterItem>>();
    // Without "clickType" the value is 0, so an item's use counts as the opener, and its piece is
    // remembered for ActCustomTitle.
    if (options.get("clickType", 0).to<int32_t>() != ofThePanel)
        activeItem = ChosenPiece(item);
    // A given "titleId" wins over the title that the item names.
    titleId = options.get("titleId", titleOf(item)).to<int32_t>();
    if (const Ref<titleDB> title = JsonDB::titleDBDict.get(titleId)) {
        showTitlePicture(titleIcon_tex, titleId);
        titleName_lbl->setText(title->_t_title);
        inputFiled->setDefaultText(title->_t_title);
    }
    const auto question = make<TitleSystem::C_S_CheckTitleIsAct>();
    question->nTitleId = titleId;
    Global::SendLuaMsg("title", 104, question);
}

void TitleTipPanelData::TitleIsAct(const Ref<TitleSystem::S_C_TitleIsAct>& answer)
{
    // An answer about another title would set the wrong ownership and name here.
    if (answer->nTitleId != titleId)
        return;
    // Stored before the early return below, because an owned title may have no custom name.
    isOwned = answer->nState == TitleDate::Owned || answer->nState == TitleDate::Worn;
    const Text& name = answer->customName;
    if (name.empty())
        return;
    // Only the default text is replaced. If the player has typed before the answer came, his text
    // stays in the field, and chosenName keeps it on the label.
    inputFiled->setDefaultText(name);
    titleName_lbl->setText(chosenName());
}

void TitleTipPanelData::InputValueChanged()
{
    // Stays true even if the field is cleared again. Then the request carries the default text as
    // the name.
    hasTyped = true;
    titleName_lbl->setText(chosenName());
}

// If the player clears the field again, the title keeps its name.
Text TitleTipPanelData::chosenName() const
{
    const Text& typed = inputFiled->value();
    return typed.empty() ? inputFiled->defaultText() : typed;
}

void TitleTipPanelData::DingZhiClick()
{
    Global::OpenCloseSound();
    // A title that is already owned would be renamed, so the player is asked first and sees the
    // new name in the question.
    if (isOwned)
        ask([this] { return Question{Global::GetTip("TitleTipPanel_Tip_1"), {chosenName()}}; },
            {this, &TitleTipPanelData::ActCustomTitle});
    else
        ActCustomTitle();
}

// The item with which the player opened this dialog may be gone, and another one may lie in its
// place. Then nothing is sent.
void TitleTipPanelData::ActCustomTitle()
{
    const Ref<InterMsg::InterItem> item = activeItem ? activeItem->held() : nullptr;
    // If an item opened the dialog, its present position is sent; from the panel of titles, the
    // title's id. In both cases the name is added only if the player has typed something.
    if (item || !activeItem) {
        const auto request = make<TitleSystem::C_S_ActCustomTitle>();
        if (hasTyped)
            request->sCustomName = chosenName();
        if (item)
            request->nItemPosition = item->mPosition;
        else
            request->nTitleId = titleId;
        Global::SendLuaMsg("title", 103, request);
    }
    // Closes also when the item is gone and nothing was sent.
    UIManager::Close("titletippanel");
}

void TitleTipPanelData::CloseClick()
{
    Global::OpenCloseSound();
    UIManager::Close("titletippanel");
}
