/*
 * Opens the settings and function windows one at a time with fixed data, so that each can be
 * looked at alone. Panels that need a role call becomeYoungHero first. Samples of single list
 * items pass the name of the panel that holds them to show instead of building the item
 * themselves.
 */
#include "sandbox/settings/settings_samples.h"

#include "config/json_db.h"
#include "core/global.h"
#include "messages/Misc.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "settings/offline/offline_page.h"
#include "settings/preview/function_preview_proxy.h"
#include "ui/panels/ui_manager.h"

static void becomeYoungHero()
{
    WindowSamples::enterAs(12);
    Sample::learnItems();
    // Written last, because it needs the main character that enterAs has brought in.
    Global::mInterClient->mMainCharacter->mAllce = 2160;
}

static void openFunction(int32_t uid)
{
    becomeYoungHero();
    SystemOpenUtil::OpenPanel(uid);
}

void SettingsSamples::setting3deffect()
{
    openFunction(1278);
}

void SettingsSamples::setting3doffline()
{
    openFunction(1279);
    // The page can be found only once openFunction has put it under the UI node. The time is plain
    // text, with no account behind it.
    const auto page = findNode("UI")->below<Setting3DOfflineData>();
    page->objContent->setActive(true);
    page->labelRemainTime->setText("03:25:00");
}

void SettingsSamples::setting3dnotifyitem()
{
    show("setting3dnotify");
}

void SettingsSamples::playmovieobj()
{
    UIManager::Open("playmovieobj", "");
}

void SettingsSamples::bignewtippanel()
{
    becomeYoungHero();
    UIManager::Open("bignewtippanel", "1");
}

void SettingsSamples::newfunctionpreview()
{
    becomeYoungHero();
    UIManager::Open("newfunctionpreview");
}

void SettingsSamples::functionpreviewpanel()
{
    using enum SystemOpenAwardsGetStates;
    becomeYoungHero();
    const List<Ref<Misc::SystemOpenAwardState>> states;
    for (const int32_t key : JsonDB::level_noticeDBDict.keys()) {
        states.add(make<Misc::SystemOpenAwardState>());
        states.back()->id = key;
        // Key 1 appears as paid, key 2 as ready to claim and the others as closed, so the three
        // looks stand side by side.
        states.back()->state = int32_t(key == 1 ? HasGot : key == 2 ? CanGet : None);
    }
    UIManager::Open("functionpreviewpanel");
    // Sent after the panel is open, since a panel that does not listen yet would miss the event.
    MsgDispatch::SendMsg(FunctionPreviewProxy::refreshEvent, states);
}

void SettingsSamples::functionpreviewitem()
{
    show("functionpreviewpanel");
}

void SettingsSamples::changestrongertypeitem()
{
    show("changestrongerpanel");
}

void SettingsSamples::changestrongeritem()
{
    show("changestrongerpanel");
}

void SettingsSamples::changestrongersubitem()
{
    show("changestrongerpanel");
}
