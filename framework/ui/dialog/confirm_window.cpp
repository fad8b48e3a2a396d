/*
 * Asks the player one question at a time in a window that is kept and used again. On creation it
 * publishes its instance with the content hidden. Init fills in the texts, the callback and the
 * links and shows it; either button then hides it and passes on the answer. A second Init before
 * that replaces the open question, whose callback then never runs.
 */
#include "ui/dialog/confirm_window.h"

#include "core/ask_game.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/panel.h"
#include "ui/panels/ui_manager.h"

void ConfirmWindow::onCreate()
{
    node()->setActive(true);
    mContent->setActive(false);
    Instance = Ref(this);
    mUiMsgReceive = Global::uiMsgReceive;
    UIManager::ChangeSpecificLayer(node(), UILayerType::Foreground);
}

void ConfirmWindow::onStart()
{
    const Vec3 corner = Global::mRTAnchor->node()->localPosition();
    BGCollider->setSize(int32_t(6 * corner.x), int32_t(6 * corner.y));
    BGCollider->setDepth(1);
    BGCollider->fitCollider();
}

void ConfirmWindow::Init(const Text& text, const OKorCancle& clickbutton, const Ref<Node>& attach,
                         const Text& windowTitle, const Text& enterTitle, const Text& closeTitle,
                         const Text& buttonevent1, const Text& buttonevent2)
{
    const auto textOr = [](const Text& given, const char* usual) {
        return given.empty() ? Global::GetTip(usual) : given;
    };
    mTipsLabel->setText(text);
    mWindowTitleLabel->setText(textOr(windowTitle, "EQI_L_10611"));
    mEnterTitleLabel->setText(textOr(enterTitle, "Sure_tip2"));
    mCloseTitleLabel->setText(textOr(closeTitle, "C_cancel2"));
    ClickButton = clickbutton;
    Attach = attach;
    ButtonEvent1 = buttonevent1;
    ButtonEvent2 = buttonevent2;
    mContent->setActive(true);
    SceneNodeExpand::BQShow(Attach);
}

void ConfirmWindow::PressOK()
{
    answer(true, ButtonEvent1);
}

void ConfirmWindow::PressCancle()
{
    answer(false, ButtonEvent2);
}

// The window closes first, since the answer may ask the next question in it.
void ConfirmWindow::answer(bool isOK, Text event)
{
    mContent->setActive(false);
    SceneNodeExpand::BQHide(Attach);
    ClickButton(isOK);
    // The event is a copy made before the callback ran. If the callback calls Init, which replaces
    // ButtonEvent1 and ButtonEvent2, the link of the answered question still runs.
    if (!event.empty())
        Game::runLink(event);
}

void ConfirmWindow::onDisable()
{
    // Covers a window that is disabled before the player has answered.
    SceneNodeExpand::BQHide(Attach);
    Attach = nullptr;
}
