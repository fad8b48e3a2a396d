/*
 * Builds the list from `values_` on each opening, so `words_` is asked for the texts anew. A tap
 * on a row runs its `chosen`, which closes the list and reports the value. The text of the choice
 * stays as it is until the listener calls show().
 */
#include "ui/kit/drop_down.h"

#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/show_rows.h"

void DropDownRow::Click()
{
    chosen();
}

void DropDown::offer(const List<int32_t>& values, const Words& words,
                     const Callback<int32_t>& chosen)
{
    values_ = values;
    words_ = words;
    chosen_ = chosen;
}

void DropDown::show(const Text& choice)
{
    value_lbl->setText(choice);
}

void DropDown::OpenClick()
{
    list_go->setActive(true);
    arrow_spr->setFlip(Flip::Vertical);
    showRows(list_grid, row_pref, values_, [this](DropDownRow& row, int32_t value) {
        row.name_lbl->setText(words_(value));
        row.chosen = {Ref(this), [this, value] { choose(value); }};
    });
    list_sv->resetPosition();
}

void DropDown::CloseClick()
{
    list_go->setActive(false);
    arrow_spr->setFlip(Flip::None);
}

void DropDown::choose(int32_t value)
{
    // The list closes first, so the listener finds it closed, and nothing here is touched after
    // the callback.
    CloseClick();
    chosen_(value);
}
