/*
 * Builds the client from its templates and brings up the main screen once the update is done.
 * onCreate prepares the shared loader and listens for the end of the update, then onStart creates
 * the services, the UI root and the parts that hang under it. The last step of StartGame opens the
 * update check. When GameHttpManager_UpdateFinish arrives, the main panel's bundle is loaded and
 * its controller is stored in Global::uiMsgReceive, where the other parts are stored too.
 */
#include "boot/project_root.h"

#include "assets/net_load_data.h"
#include "boot/reports/game_http_reported_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/events/event_bus.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/time/new_day.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"

Ref<ProjectRoot> ProjectRoot::_instance()
{
    return instance;
}

void ProjectRoot::onCreate()
{
    instance = this;
    // A loader that already exists is kept, along with whatever it holds.
    if (!Global::netload)
        Global::netload = make<InterSource::NetLoadData>();
    // Registered before onStart opens the update check, so the event can't be missed.
    listen("GameHttpManager_UpdateFinish", &ProjectRoot::UpdateFinish);
}

void ProjectRoot::onStart()
{
    StartGame();
}

// Makes a copy of a template. There is none for a part of the client that has no template.
static Ref<Node> copyOf(const Ref<Node>& blueprint, const Ref<Node>& parent = {})
{
    return blueprint ? instantiate(blueprint, parent) : nullptr;
}
static Ref<Node> namesake(const Ref<Node>& blueprint, const Ref<Node>& parent = {})
{
    // A missing template gives null here as well, so callers can pass templates without testing
    // them.
    const Ref<Node> copy = copyOf(blueprint, parent);
    if (copy)
        copy->setName(blueprint->name());
    return copy;
}
template<class T>
static Ref<T> namesakeWith(const Ref<Node>& blueprint, const Ref<Node>& parent)
{
    const Ref<Node> copy = namesake(blueprint, parent);
    return copy ? copy->component<T>() : nullptr;
}

void ProjectRoot::StartGame()
{
    Node::create("Dispatcher")->add<MainThreadDispatcher>();
    Node::create("BQ_Recieve")->add<Recieve>();
    Node::create("Calendar")->add<NewDay>();
    Node::create("Notification")->add("NewNotification");
    copyOf(poolManagerBlueprint);
    copyOf(audioManagerBlueprint);
    GameConfigManager::_instance();
    copyOf(assetCacheBlueprint);
    GameHttpManager::_instance();
    GameHttpReportedManager::_instance()->StartApp();

    // The root comes before the other parts, because they use Global::uiMsgReceive and put their
    // copies under its nodes. It must be set by the time LoadLoading runs.
    LoadUIRoot();
    LoadLoading();
    LoadLoginController();
    LoadPlayerAttribute();
    LoadLessLifeWarn();
    LoadVoiceController();
    LoadCommonTipsPanel();
    SceneNodeExpand::BQShow(sceneGameBlueprint);
    // Comes last, when the loading icon and the login controller have been stored for the UI to
    // use.
    Global::uiMsgReceive->OpenCheckUpdateUI();
}

void ProjectRoot::LoadUIRoot()
{
    if (const Ref<Node> root = namesake(uiRootBlueprint))
        root->moveFirst();
}

void ProjectRoot::LoadLoading()
{
    UIMsgReceive& ui = *Global::uiMsgReceive;
    ui.mNetLoadingIcon = namesake(loadingBlueprint, ui.outputPanel);
}

void ProjectRoot::LoadLoginController()
{
    UIMsgReceive& ui = *Global::uiMsgReceive;
    // Without a template this stores null, as do the two methods below, so users of these fields
    // must allow for it.
    ui.loginController = namesakeWith<LoginController>(loginControllerBlueprint, ui.Login);
}

void ProjectRoot::LoadPlayerAttribute()
{
    UIMsgReceive& ui = *Global::uiMsgReceive;
    ui._PlayerAttributePanel =
        namesakeWith<FriendAttributePanelData>(playerAttributeBlueprint, ui.longstandingWindow);
}

void ProjectRoot::LoadLessLifeWarn()
{
    UIMsgReceive& ui = *Global::uiMsgReceive;
    ui._LessLifeWarn = namesakeWith<LessLifeWarn>(lessLeftWarnBlueprint, ui.longstandingWindow);
}

void ProjectRoot::LoadVoiceController()
{
    // The copy lives under outputPanel, and no reference to it is kept here.
    namesake(voiceControllerBlueprint, Global::uiMsgReceive->outputPanel);
}

void ProjectRoot::LoadCommonTipsPanel()
{
    for (const Ref<Node>& panel : {commonTipsPanelBlueprint, helpPanelBlueprint})
        namesake(panel, Global::uiMsgReceive->longstandingWindow);
}

// The main screen is loaded only now, so its bundle is requested after the update has finished.
void ProjectRoot::UpdateFinish()
{
    LoadMainUI();
}

void ProjectRoot::LoadMainUI()
{
    const Text bundle = "mainpanel.assetbundle";
    Global::netload->LoadPanelAsset(AssetsManager::ab_dir + bundle,
                                    {this, &ProjectRoot::LoadMainUIDone}, bundle, {}, false);
}

void ProjectRoot::LoadMainUIDone(const Value& retValue)
{
    // If the load brought nothing, the main screen's fields stay as they were, and no new attempt
    // is made here.
    if (!retValue)
        return;
    UIMsgReceive& ui = *Global::uiMsgReceive;
    const Ref<Node> screen = instantiate(retValue.to<Ref<Node>>(), ui.outputPanel);
    ui._GamePanelController = screen->component<GamePanelController>();
    ui.mMainPanel = screen->component<Panel>();
    screen->moveFirst();  // all panels lie in front of the main screen
}

void ProjectRoot::LoadLongstandingWindow()
{
    // The flag lets the windows be copied once, however often this is called. It is cleared after
    // the loop, and empty entries of dontDestroyWindow are passed over by namesake.
    if (!needLoadLongstandingWindow)
        return;
    for (const Ref<Node>& window : dontDestroyWindow)
        namesake(window, Global::uiMsgReceive->longstandingWindow);
    needLoadLongstandingWindow = false;
}
