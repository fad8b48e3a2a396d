/*
 * Runs a panel on which the player picks a number with two buttons or a slider. Create copies the
 * blueprint and fills it in, and onStart then sets up the slider from maxNumber. The controls
 * change nowNumber and call refresh, which writes it to both the label and the slider. OnEnter
 * passes the number to the callback and destroys the panel, while OnClose destroys it without a
 * call.
 */
#include "ui/keypad/select_number_panel.h"

#include "core/ask_game.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"

Ref<SelectNumberPanel> SelectNumberPanel::Create(const Ref<Node>& blueprint, const Text& title,
                                                 const Text& descption, int32_t maxNumber,
                                                 int32_t nowNumber, const Ref<Material>& icon,
                                                 const Text& effectColor, const Ref<Node>& parent,
                                                 const OnEnterCallBack& callback)
{
    const auto panel = instantiate(blueprint, parent)->component<SelectNumberPanel>();
    panel->node()->setLocalScale({1, 1, 1});
    panel->title->setText(title);
    panel->descption->setText(descption);
    panel->maxNumber = maxNumber;
    panel->nowNumber = nowNumber;
    panel->itemIcon->setMaterial(icon);
    panel->itemIcon->setMainTexture(icon ? icon->mainTexture() : nullptr);
    panel->CALLBACK = callback;
    Game::showQualityEffect(panel->itemEffect, effectColor, 68);
    return panel;
}

void SelectNumberPanel::onStart()
{
    // One step for each number from 0 to the maximum: a maximum of 4 needs 5 steps.
    slider->steps = maxNumber + 1;
    refresh();
}

void SelectNumberPanel::refresh()
{
    number->setText(std::to_string(nowNumber));
    slider->setValue(float(nowNumber) / float(maxNumber));
}

void SelectNumberPanel::OnAdd()
{
    if (nowNumber < maxNumber)
        ++nowNumber;
    refresh();
}

void SelectNumberPanel::OnCut()
{
    if (nowNumber > 1)
        --nowNumber;
    refresh();
}

void SelectNumberPanel::OnValueChange()
{
    // With a maximum of 10, a slider at 0.26 gives 2.6 and so 3, and refresh moves it to 0.3. At
    // the left end the number is still 1.
    nowNumber = std::max(int32_t(std::nearbyint(slider->value() * float(maxNumber))), 1);
    refresh();
}

void SelectNumberPanel::OnEnter()
{
    // A panel created with 0 stays open until a number is chosen.
    if (nowNumber == 0)
        return;
    CALLBACK(nowNumber);
    destroy(node());
}

void SelectNumberPanel::OnClose()
{
    destroy(node());
}
