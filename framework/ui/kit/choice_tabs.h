#pragma once

#include "engine/widgets/events.h"
#include "engine/widgets/widget.h"
#include "ui/kit/kept_pages.h"
#include "ui/kit/show_rows.h"

// Shows a tab for each record of a list. All of them share one page:
//
//   showChoices(shop_grid, tab_pref, shops, &tokenShopDB::_shopname, this, &X::ShowShop);
//   chooseTab(shop_grid, 0);
//
// A tap on a tab marks it, and hands its record to `choose`. `caption` is a column or a function of
// the record.
template<class Record, class Caption, class Owner>
void showChoices(const AnyNode& grid, const Ref<PageTab>& blueprint,
                 const List<Ref<Record>>& records, Caption caption, Owner* owner,
                 void (Owner::*choose)(const Ref<Record>&))
{
    showRows(grid, blueprint, records, [=](PageTab& tab, const Ref<Record>& record) {
        const auto chosen = [=, tab = &tab] {
            for (const auto& other : shownRows<PageTab>(grid))
                other->showChosen(other.get() == tab);
            (owner->*choose)(record);
        };
        tab.show(0, std::invoke(caption, *record));
        tab.ground_btn->node()->events().click = {Ref(owner), chosen};
    });
}

// Chooses the tab at this place, as a tap on it would. If there is no such tab, nothing happens.
void chooseTab(const AnyNode& grid, int32_t place);
