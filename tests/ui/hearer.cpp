/*
 * Appends one line to heard for each call, in the order of the calls; the click and slider
 * handlers need a DropDownSubMenu, whose mID goes into the line.
 */
#include "tests/ui/hearer.h"

#include "ui/widgets/drop_down_menu.h"

void Hearer::Select()
{
    heard.add("Select");
}

void Hearer::UnSelect()
{
    heard.add("UnSelect");
}

void Hearer::Say(const Text& words)
{
    heard.add(words);
}

void Hearer::itemgold_click(const Text& price)
{
    heard.add(price);
}

void Hearer::Item_Click(const Ref<Component>& entry)
{
    heard.add("click " + std::to_string(entry.as<DropDownSubMenu>()->mID));
}

void Hearer::FreshSlider(const Ref<Component>& entry)
{
    heard.add("fresh " + std::to_string(entry.as<DropDownSubMenu>()->mID));
}
