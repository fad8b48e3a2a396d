/*
 * Plays a letter that opens and closes by itself while taps hurry it along. Init starts two
 * routines side by side, one that opens the letter after a second and one that counts down to
 * closing. A tap starts the unfolding, the next one jumps to its end and a third closes the panel.
 * The title label serves as the mark between the first two stages, being empty until the unfolding
 * begins.
 */
#include "tasks/storyline/letter_panel_data.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/tweener.h"
#include "protocol/records/character.h"
#include "tasks/storyline/chapter_begin_data.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

namespace {

// Shared by the tween and by finishOpening, so a skipped opening leaves the girl where a full one
// does.
constexpr Vec3 girlsPlace{194, -31, 0}, fingersPlace{-9, -250, 0};
constexpr float unfoldSeconds = 0.4f, readingSeconds = 5;

}

void LetterPanelData::Init(const Value&)
{
    reader = world::self();
    startRoutine(OpenLetter());
    startRoutine(CountDown());
}

void LetterPanelData::OnClickOpenBtn()
{
    OnClickCloseBtn();
}

void LetterPanelData::OnClickCloseBtn()
{
    if (IsOpen)
        ClosePanel();
    else if (isSealed())
        opening.start(SetTween());
    else {
        // Without this the unfolding would go on and call finishOpening a second time.
        opening.stop();
        finishOpening();
    }
}

void LetterPanelData::ClosePanel()
{
    UIManager::Close("letterpanel");
}

// Tells the server that the player has read the letter. The server waits for that, however the
// letter was closed.
void LetterPanelData::onDestroy()
{
    if (stillPlays(reader))
        Global::SendLuaMsg("task", 110, nullptr);
}

Routine LetterPanelData::OpenLetter()
{
    co_await seconds(1);
    // The player may have tapped within the first second. Calling on regardless would then cut the
    // unfolding short.
    if (isSealed())
        OnClickCloseBtn();
}

Routine LetterPanelData::CountDown()
{
    constexpr int32_t usualSeconds = 5;
    const Text setting = Global::GetGlobalConfig("LETTER_CLOSE_TIME");
    const int32_t stay = setting.empty() ? usualSeconds : BQUtil::ParseInt(setting);
    // A setting below 1 turns the countdown off, and the letter stays until the reading time ends
    // or the player closes it.
    if (stay < 1)
        co_return;
    for (int32_t left = stay; left > 0; --left) {
        countdown_lbl->setText(Global::GetTip("G_I_E_11315", left));
        co_await seconds(1);
    }
    // Whichever timer ends first closes the letter. Left alone, it is open after 1.8 seconds and
    // its reading time ends at 6.8, so a countdown of 5 comes first.
    ClosePanel();
}

Routine LetterPanelData::SetTween()
{
    // The text goes in before the first wait, because the filled title tells a further tap that
    // the opening has begun.
    SetText();
    openLetter_go->node()->setActive(true);
    AlphaTween::begin(openLetter_go->node(), unfoldSeconds, 1);
    PositionTween::begin(girl_tf, unfoldSeconds, girlsPlace);
    PositionTween::begin(finger_go, unfoldSeconds, fingersPlace);
    co_await seconds(unfoldSeconds);
    text_sv->node()->setActive(true);
    AlphaTween::begin(text_sv->node(), unfoldSeconds, 1);
    co_await seconds(unfoldSeconds);
    finishOpening();
}

void LetterPanelData::SetText()
{
    title_lbl->setText(
        Global::GetTip("DEAR_PLAYER_NAME", StringHelper::GetShortName(world::self()->mName)));
    text_lbl->setText(Global::GetGlobalConfig("LETTER_TEXT"));
    text_lbl->fitCollider();
}

void LetterPanelData::finishOpening()
{
    // Running tweens are switched off before the final values are set, as they would overwrite
    // them in the next frames.
    for (const Ref<Node>& moved : {girl_tf, text_sv->node(), openLetter_go->node()})
        if (const Ref<Tweener> tween = moved->component<Tweener>())
            tween->setEnabled(false);
    girl_tf->setLocalPosition(girlsPlace);
    openLetter_go->setAlpha(1);
    text_sv->node()->component<Panel>()->setAlpha(1);
    text_sv->node()->setActive(true);
    IsOpen = true;
    co.after(readingSeconds, {this, &LetterPanelData::ClosePanel});
}

bool LetterPanelData::isSealed() const
{
    return title_lbl->text().empty();
}
