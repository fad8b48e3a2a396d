/*
 * Runs the looping bar with a changing line of text. Init stores the loading type, which decides
 * what the panel shows when it opens. A new tip goes to the line first and then opens the panel if
 * it is hidden.
 */
#include "boot/loading/loading_panel.h"

#include "boot/login/login_controller.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/preload_text.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"

Text LoadingPanel::GetEnterGameWord()
{
    switch (LoginController::serverType) {
    case 0: return CREATE_WORLD_TEXT;
    case 1: return CROSS_SERVER_TEXT;
    case 2: return RETURN_SERVER_TEXT;
    // An unknown server type gives an empty text, which leaves the line active but blank.
    default: return {};
    }
}

Text LoadingPanel::GetLoaingDes()
{
    const List<Text> tips = TableText::entries(Global::GetGlobalConfig("TIPS_RANDOM_LOADING"));
    return tips.empty() ? Text() : tips[Random::index(tips.size())];
}

void LoadingPanel::onCreate()
{
    LoopingBar::onCreate();
    listen(LocalMsgType::UPDATE_LOADING_TIP, &LoadingPanel::UpdateLoadingTip);
    Global::ComputeAndSetUIScale(progressTran, false, 1280, 720);
}

void LoadingPanel::Init(const Value& param)
{
    loadingType = numberIn(param);
    if (loadingType == 0)
        UpdateLoadingTip(preloadText("Get_Version_Info"));
}

void LoadingPanel::UpdateLoadingTip(const Text& text)
{
    showLine(text);
    ShowProgressUI();
}

void LoadingPanel::ShowProgressUI()
{
    // On an open panel a new tip changes just the line; the number and the bar stay as they are.
    if (ActiveSelf())
        return;
    if (loadingType == 0)
        labelProgress->setText("");
    else
        showLine(GetEnterGameWord());
    _instance->setActive(true);
    PlayAni();
}

void LoadingPanel::PlayAni()
{
    if (!valueTo)
        startBar();
}

void LoadingPanel::UpdateProgress(int32_t value)
{
    if (value == -1)
        restartBar();
    // A 0 is shown as "1", 57 as "57", and -1 empties the label.
    labelProgress->setText(value == -1 ? "" : std::to_string(value == 0 ? 1 : value));
}

void LoadingPanel::UpdateProgressText(const std::optional<Text>& text)
{
    showLine(text);
}
