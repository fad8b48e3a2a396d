/*
 * Leads a player through the settings and the function windows by taps, drags and keys, and checks
 * what then appears. Each travel awaits its steps one after the other, and a step relies on the
 * windows and the state that the one before has left. SettingsRoad makes choices and looks for
 * them again after a change of account. FunctionsRoad moves things on from the server's side, by
 * setting levels and starting an event, and then follows what the client shows.
 */
#include "sandbox/settings/settings_roads.h"

#include "config/json_db.h"
#include "items/item_util.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/settings/function_servers.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "settings/setting3d_static.h"
#include "settings/unlock/unlock_param.h"
#include "tables/global_configDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

using namespace sandbox;

// setDisplay opens and closes the settings by itself. The window opened after it stays open
// through the following pages until bindKey closes it, so the order of these steps matters.
Routine SettingsRoad::travel()
{
    co_await enterAsVeteran();
    co_await setDisplay();
    co_await openSettings();
    co_await setAutoCombat();
    co_await addOfflineTime();
    co_await tap("提醒设置");
    co_await tap("setting3dnotify/Switch");
    co_await picture("reminders");
    co_await bindKey();
    co_await comeBack();
}

Routine SettingsRoad::openSettings()
{
    co_await openFunction("设置");
    co_await see("setting3deffect");
}

Routine SettingsRoad::setDisplay()
{
    co_await openSettings();
    co_await drag("barMusic", {-90, 0});
    // The drag to the left has to bring the volume under 0.3.
    co_await expect("the music is softer", [] { return Setting3DStatic::musicValue < 0.3f; });
    co_await tap("均衡");
    co_await tap("近景");
    co_await expect("quality and camera have changed", [] {
        return Setting3DStatic::mQualityLevel == 2 && DisplayMap::GameCameraSize == 300;
    });
    co_await picture("display");
    co_await tap("closeBtn");
    co_await picture("near");
    // The far view is chosen last, so it is the camera choice that is still set when comeBack
    // looks at that page. The window is closed before each picture, so that the world can be seen.
    co_await openSettings();
    co_await tap("远景");
    co_await tap("closeBtn");
    co_await picture("far");
}

Routine SettingsRoad::setAutoCombat()
{
    co_await tap("挂机设置");
    co_await tap("barHp");
    // comeBack looks for the same 50% again.
    co_await see("labelHpTip", "50%");
    co_await tap("整张地图");
    co_await picture("auto-combat");
}

Routine SettingsRoad::addOfflineTime()
{
    co_await tap("离线挂机");
    // A new account has no seconds. The first card then adds two hours, which is 7200 in the
    // server's count.
    co_await see("labelRemainTime", "00:00:00");
    co_await tap("Use1");
    co_await see("labelRemainTime", "02:00:00");
    co_await tap("Use3");
    // The last digit is left out because the time is already running down: 00:29:50 to 00:29:59
    // all match.
    co_await see("labelRemainTimeDown", "00:29:5");
    co_await picture("offline");
}

Routine SettingsRoad::bindKey()
{
    co_await tap("快捷键");
    co_await tap("设置界面");
    co_await picture("awaits-key");
    co_await press(Key::U);
    co_await see("resultLabel", "替换成功");
    savePicture("bound");
    // The first U answered the question for a key. This one uses the new binding, and the window
    // must close on it.
    co_await press(Key::U);
    co_await seeGone("setting3dhotkey");
}

Routine SettingsRoad::comeBack()
{
    co_await openSettings();
    co_await tap("切换账号");
    co_await start();
    co_await arrive();
    // The settings are opened with the bound key instead of the button, so the binding is tried in
    // use before its label is read.
    co_await press(Key::U);
    co_await see("设置界面/hotkey", "U");
    co_await tap("挂机设置");
    co_await see("labelHpTip", "50%");
    co_await tap("画面声音");
    co_await see("objGouCamera3");
    co_await picture("kept");
}

Routine FunctionsRoad::travel()
{
    // This guide stays in the table, because unlockPet taps its way through it.
    constexpr int32_t petGuide = 50000;
    co_await enterAsBeginner();
    // An NPC's talk goes on by itself after so many seconds.
    JsonDB::global_configDBDict.at("NPCTALKPANEL_WAIT_TIME")->_var = "4";
    for (const int32_t guide : JsonDB::guide_configDBDict.keys())
        if (guide != petGuide)  // Other guides would get in the way.
            JsonDB::guide_configDBDict.remove(guide);
    co_await see("objContent/systemLabel", "灵宠");
    co_await picture("preview");
    co_await unlockPet();
    co_await claimReward();
    co_await followGuide();
    co_await joinBigEvent();
}

Routine FunctionsRoad::unlockPet()
{
    // The new level opens the pet, which brings up the unlock panel.
    part<CharacterServer>().setLevel(player(), 5);
    co_await see("iconName_lbl", "灵宠");
    co_await picture("unlocked");
    co_await tap("立即体验");
    // A short wait, so that the picture is taken while the panel is still on its way out.
    co_await seconds(0.4);
    savePicture("flies");
    co_await seeGone("unlockpanel");
    co_await seconds(2);
    co_await tap("clickNext_btn");
    co_await see("petsystempanel");
    co_await tap("跳过");
    co_await tap("commtip/确定");
    UIManager::CloseAll();

    constexpr int32_t unlockPanel = 1186, fireFox = 108701;
    // Opened directly, so the panel with a model does not depend on the level that the player has
    // reached.
    SystemOpenUtil::OpenPanel(unlockPanel, UnlockParam::BuildOneButtonParam(fireFox, "", {}));
    co_await see("modelName_lbl", "赤焰灵狐");
    co_await seconds(1);
    co_await picture("model");
    co_await tap("点击空白处继续");
    co_await seeGone("unlockpanel");
}

Routine FunctionsRoad::claimReward()
{
    constexpr int32_t pill = 4001;
    // Counted before the claim, so that the check for two more pills holds whatever the player
    // already has.
    const int32_t held = ItemUtil::CountItemNumber(pill);
    // The preview is hidden while the function buttons are shown.
    if (!Finger::shown("objContent/Plate"))
        co_await tap("downcontroller/Switch");
    co_await see("objContent/systemLabel", "锻造");
    co_await tap("objContent/Plate");
    co_await see("btn_getAwards/redPoint");
    co_await picture("rewards");
    co_await tap("btn_getAwards");
    co_await see("hasGet_go");
    co_await expect("it has paid", [held] { return ItemUtil::CountItemNumber(pill) == held + 2; });
    co_await picture("paid");
    co_await tap("functionpreviewpanel/close_btn");
    // After the payment FunctionAwardServer finds no further claim and takes the red point away.
    co_await seeGone("objContent/redPoint");
}

Routine FunctionsRoad::followGuide()
{
    constexpr int32_t forge = 1048;
    part<CharacterServer>().setLevel(player(), 12);
    part<RedPointServer>().set(player(), forge, 1);
    // Gives what the new level and the red point set off time to pass before the button is tapped.
    co_await seconds(4);
    co_await tap("BecomeStrongButton");
    co_await picture("ways");
    co_await tap("变强攻略");
    co_await tap("changestrongerpanel/arrow_btn");
    co_await picture("guide");
    co_await tap("我要升级");
    co_await picture("stars");
    co_await tap("我要装备");
    co_await see("装备手册");
    co_await tap("changestrongerpanel/goto_btn");
    co_await see("handbookpage");
    co_await tap("closeBtn");
    co_await tap("继续冒险");
    co_await seeGone("changestrongerpanel");
}

Routine FunctionsRoad::joinBigEvent()
{
    // Sends the event to the connected players as "1#600". Its icon outlasts the windows closed
    // below and goes only with end().
    part<BigEventServer>().start(1, 600);
    co_await see("bignewtippanel/name_lbl", "狼王来袭");
    co_await picture("big-event");
    co_await tap("立即前往");
    co_await see("handbookpage");
    co_await tap("closeBtn");
    co_await see("狼王来袭");
    co_await picture("big-event-icon");
    part<BigEventServer>().end();
    co_await seeGone("狼王来袭");
}
