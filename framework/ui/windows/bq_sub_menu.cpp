/*
 * Builds the row of sub-tab buttons and passes a tap on to the window. Show and LittleWindowShow
 * choose the measures, and fill replaces the old buttons by one for each name. subNames and
 * subBtns grow together, so an index means the same tab in both. SetCurMenu has to be called
 * before a tap, because ClickSub gets the root menu stored there.
 */
#include "ui/windows/bq_sub_menu.h"

#include "core/ask_game.h"
#include "core/global.h"
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "ui/windows/bq_window.h"

void BqSubMenu::Show(const List<Text>& names, const Text& hightlight, BQWindowType type)
{
    switch (type) {
    case BQWindowType::None: return fill(names, hightlight, {{45, 15}, 120, 108});
    case BQWindowType::Activites: return fill(names, hightlight, {{90, 15}, 120, 108});
    default: return fill(names, hightlight, {{-98, 15}, 160, 138});
    }
}

void BqSubMenu::LittleWindowShow(const List<Text>& names, const Text& hightlight)
{
    fill(names, hightlight, {{84, -5}, 120, 108});
}

void BqSubMenu::fill(const List<Text>& names, const Text& selected, Line line)
{
    Close();
    for (const Text& name : names)
        addButton(name, name == selected, line);
}

void BqSubMenu::addButton(const Text& name, bool selected, Line line)
{
    // Taken before the button is added, so the first has index 0 and stands at line.first, and the
    // third stands two steps further.
    const int index = subBtns.size();
    const Ref<Node> button = instantiate(buttonBlueprint, holder);
    subNames.add(name);
    subBtns.add(button);
    button->setLocalPosition({line.first.x + float(index) * line.step, line.first.y});
    button->events().click = {this, &BqSubMenu::SubBtnClick};
    const auto caption = button->below<Label>(true);
    caption->setText(name);
    caption->setGround(selected ? Ground::Paper : Ground::Dark);

    const auto clickArea = button->component<BoxCollider>();
    // The click area follows the button's width, but its height and vertical centre are fixed.
    clickArea->size = {float(line.buttonWidth), 149.9f, 0};
    clickArea->centre = {clickArea->centre.x, -15.7f, 0};

    const auto sprite = button->below<Sprite>(true);
    sprite->setWidth(line.buttonWidth);
    if (selected)
        curNameIndex = index;
    Game::showSubTab(sprite, selected);
}

void BqSubMenu::SetCurMenu(const Text& menu, const Text& menuUid)
{
    curRootMenu = menu;
    curRootMenuUid = menuUid;
}

void BqSubMenu::SubBtnClick(const Ref<Node>& btn)
{
    const int index = subBtns.indexOf(btn);
    // Ignores a node outside the row and the tab that is already selected. curNameIndex isn't
    // changed here, but when the row is built with another name highlighted.
    if (index < 0 || index == curNameIndex)
        return;
    Global::OpenCloseSound();
    bqFullShiled->ClickSub(curRootMenu, curRootMenuUid, subNames[index]);
}

void BqSubMenu::Close()
{
    // Destroys whatever is below the holder, so nothing else should be kept there.
    for (const Ref<Node>& button : holder->children())
        destroy(button);
    subNames.clear();
    subBtns.clear();
}

Ref<Node> BqSubMenu::GetBtnTransform(const Text& name) const
{
    const int index = subNames.indexOf(name);
    // The result is null for a name without a button, so callers have to check it.
    return index < 0 ? nullptr : subBtns[index];
}

void BqSubMenu::ChangeLoc(Vec3 loc)
{
    node()->setLocalPosition(loc);
}
