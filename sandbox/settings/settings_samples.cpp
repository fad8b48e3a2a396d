#include "sandbox/settings/settings_samples.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "settings/offline/offline_page.h"
#include "ui/panels/ui_manager.h"

static void becomeYoungHero()
{
    WindowSamples::enterAs(12);
    Sample::learnItems();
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
