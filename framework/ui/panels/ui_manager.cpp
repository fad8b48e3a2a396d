/*
 * Opens panels by template name and stacks them by depth and z. Open makes a request, loadTemplate
 * finds the template, and LoadResourceDone instantiates it, fills its view and gives it a place.
 * displayDic knows panels by name; defaultPanelList and defaultPanelDic hold the same records of
 * stacked panels and must change together. A new window is placed from the last depth and z of the
 * uppermost record, so top() drops stale records before these are read. Tabbed windows go through
 * two hooks, which are set from outside.
 */
#include "ui/panels/ui_manager.h"

#include "assets/net_load_data.h"
#include "core/custom_behavior.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/scripts/lua_behaviour.h"
#include "engine/assets/resource.h"
#include "engine/widgets/events.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/touch_target.h"
#include "ui/panels/interface_root.h"

namespace {

struct FixedLayer {
    UILayerType layer;
    int32_t depth, z;
};
// SetLayerData counts up from `depth`, so the first widget panel of a Background panel gets 11. An
// empty stack starts from 100, above both background layers.
constexpr FixedLayer fixedLayers[] = {
    {UILayerType::Background, 10, 0},        {UILayerType::BackgroundTip, 20, 100},
    {UILayerType::Foreground, 5000, -28000}, {UILayerType::ForegroundTip, 5100, -29000},
    {UILayerType::ItemTips, 5150, -29500},   {UILayerType::ForegroundPanel, 5200, -30000},
    {UILayerType::Chapter, 5250, 0},         {UILayerType::Loading, 6000, -31000},
    {UILayerType::SystemTip, 6100, -32000},
};

constexpr const char* tabbedWindow = "bqmenu";

// A script may fail before it listens to the cross of its panel. The player can then still close
// it.
void closeByCross(const Ref<Node>& panel, const Text& name)
{
    const Ref<Node> cross = panel->findBelow("close_btn");
    if (panel->component<LuaBehaviour>() && cross && !hearsClicks(cross))
        cross->events().click = [name] { UIManager::Close(name); };
}

}

UIManager& UIManager::GetInstance()
{
    if (!instance)
        instance = make<UIManager>();
    return *instance;
}

void UIManager::Open(const Text& name, const Value& param, int32_t modelZ,
                     const Ref<Node>& tfParent, const OpenCallBack& callback, bool clearOther,
                     UILayerType layerT)
{
    // A tabbed window branches off before everything else. Its hook gets just `param`; the parent,
    // callback, layer, modelZ and clearOther have no effect on it.
    if (name == tabbedWindow)
        return fullShiledOpenImpl(param);
    // This comes before the check below, so a panel that is already open is closed and opened
    // anew, unless it is the lasting one.
    if (clearOther)
        CloseAll();
    if (IsPanelDisplay(name))
        return LoggerHelper::Warning("same key: " + name);

    const auto request = make<LoadResourceData>();
    request->name = name;
    request->param = param;
    request->tfParent = tfParent ? tfParent : InterfaceRoot::current()->Windows;
    request->openCallBack = callback;
    request->layerT = layerT;
    request->modelZ = modelZ;
    // A panel that was still loading when the player left the game would open over the login.
    const bool isInGame = bool(Global::mInterClient);
    // A panel asked for outside a game opens whenever its template arrives. Inside a game, the
    // client of the request must still be the current one, so a new login doesn't get a panel of
    // the previous session.
    loadTemplate(name, [request, isInGame, game = Global::mInterClient](const Value& asset) {
        if (!isInGame || (game && game == Global::mInterClient))
            LoadResourceDone(asset.to<Ref<Object>>(), request);
    });
}

void UIManager::loadTemplate(const Text& name, const Callback<Value, Value>& done,
                             const Value& param)
{
    const Text bundle = AssetsManager::ab_dir + name + ".assetbundle";
    // An updated bundle goes before a template from UseInsideUI, and that before the packaged one.
    // If LoadPanelAsset returns a value, it is handed over at once.
    if (AssetsManager::_instance()->IsNewerThanPackage(bundle)) {
        if (const Value kept = Global::netload->LoadPanelAsset(bundle, done, param))
            done(kept, param);
        return;
    }
    if (Global::netload && Global::netload->UseInsideUI(bundle, done, param))
        return;
    const Ref<Node> packaged = builtin<Node>(name);
    if (!packaged)
        LoggerHelper::Warning("there is no template " + name);
    // `done` runs even when there is no template; LoadResourceDone then stops at its blueprint
    // check.
    done(packaged, param);
}

// The panel's view is filled before the panel is put on its layer.
void UIManager::LoadResourceDone(const Ref<Object>& asset, const Ref<LoadResourceData>& request)
{
    const Ref<Node> blueprint = asset.as<Node>();
    // A request is answered only once.
    const Ref<Node> parent = std::exchange(request->tfParent, nullptr);
    if (!blueprint || !parent)  // the parent may have ended while the template loaded
        return;
    if (IsPanelDisplay(request->name))  // two requests were under way, and the later one counts
        Close(request->name);

    const Ref<Node> panel = instantiate(blueprint, parent);
    panel->setLocalScale({1, 1, 1});
    panel->setLocalPosition({});
    // The panel is entered before Init runs, so a view that closes itself by name while it is
    // being filled is found.
    displayDic.set(request->name, panel);
    closeByCross(panel, request->name);
    if (const auto view = panel->component<CustomBehavior>()) {
        view->PanelInstanceId = panel->instanceId();
        view->Init(request->param);
    }
    request->openCallBack(panel, request->param);

    // Widget panels that Init or the callback have put below the panel are numbered here too. If
    // the view has closed itself by now, its new record is dropped by the next top().
    if (request->layerT == UILayerType::Default)
        ChangeSortLayer(panel, request->modelZ, false);
    else
        ChangeSpecificLayer(panel, request->layerT);
}

void UIManager::Close(const Text& name)
{
    InterfaceRoot::current()->endUIEffect();
    if (name == tabbedWindow)
        fullShiledCloseImpl(false);
    else if (const Ref<Node>* panel = displayDic.find(name)) {
        // `panel` points into displayDic, so that entry goes last. The stack record goes before
        // the node, because it is looked up by the node's id.
        RemoveCacheUIPanel(*panel);
        destroy(*panel);
        displayDic.remove(name);
    }
    Global::CloseButtonSound();
}

void UIManager::CloseAll(const Text& ignore)
{
    // `ignore` spares an ordinary panel; it has no effect on tabbed windows.
    CloseAllCommon(ignore);
    CloseAllBqwindow();
    MsgDispatch::SendMsg("PubHelp_Close_Click");
    // These two are sent at once, so that a tip or a player's card that is opened next stays open.
    MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
    MsgDispatch::SendMsg("FriendAttributePanelData_ClosePanel", {}, true);
}

void UIManager::CloseAllCommon(const Text& ignore)
{
    for (const Text& name : displayDic.keys())
        if (name != ignore && name != lasting)
            Close(name);
}

void UIManager::CloseAllBqwindow()
{
    fullShiledCloseImpl(true);
}

bool UIManager::IsPanelDisplay(const Text& name)
{
    return bool(displayDic.get(name));  // none if the panel has ended with its scene
}

int32_t UIManager::GetDisplayPanelCount()
{
    // Entries of panels that ended with their scene can remain in displayDic, so each name is
    // tested instead of taking the size.
    return int32_t(std::ranges::count_if(displayDic.keys().view(), IsPanelDisplay));
}

bool UIManager::HasStopTaskPanel()
{
    // A hidden panel doesn't count here, although IsPanelDisplay reports it as open.
    for (const auto& [name, panel, removed] : displayDic)
        if (panel && panel->active())
            return true;
    return false;
}

bool UIManager::HasLimitFramePanel()
{
    return false;
}

bool UIManager::HasWindow()
{
    return bool(top());
}

// Returns the uppermost panel of the stack. Panels that have ended without being closed, or that
// have closed themselves while they opened, are taken off the stack first.
Ref<UIManager::CacheUIPanelData> UIManager::top()
{
    for (const auto& [id, data, removed] : defaultPanelDic)
        if (!data->panel || data->panel->dying()) {
            // The list goes first, because `data` belongs to the map entry that is removed next.
            defaultPanelList.remove(data);
            defaultPanelDic.remove(id);
        }
    return defaultPanelList.empty() ? nullptr : defaultPanelList.back();
}

int32_t UIManager::UILayerTypeLastDepth()
{
    const Ref<CacheUIPanelData> window = top();
    // On an empty stack this is 100, so the first window counts from 100 + 100 = 200 and its first
    // widget panel gets 201.
    return window ? window->_lastDepth : UIBaseDepth;
}

int32_t UIManager::UILayerTypeLastZ()
{
    const Ref<CacheUIPanelData> window = top();
    return window ? window->_lastZ : UIBaseZ;
}

// Gives all widget panels below a node the depths above `depth`, in the order that they had, and
// returns the highest depth.
int32_t UIManager::SetLayerData(const Ref<Node>& panel, int32_t depth, int32_t z)
{
    // Sorting keeps the order of drawing while the numbers close up: with `depth` 200, the depths
    // 3, 10 and 7 become 201, 203 and 202.
    List<Ref<Panel>> panels = panel->allBelow<Panel>(true);
    panels.sort([](const Ref<Panel>& a, const Ref<Panel>& b) { return a->depth() < b->depth(); });
    TransformUtil::SetZ(panel, float(z));
    if (panels.empty())
        return 0;
    for (const Ref<Panel>& widgets : panels)
        widgets->setDepth(++depth);
    return depth;
}

void UIManager::ChangeSpecificLayer(const Ref<Node>& panel, UILayerType layer)
{
    // Panels on fixed layers get no stack record, so later windows don't count from them. Default
    // has no row in the table and changes nothing.
    for (const FixedLayer& fixed : fixedLayers)
        if (fixed.layer == layer)
            SetLayerData(panel, fixed.depth, fixed.z);
}

void UIManager::ChangeSortLayer(const Ref<Node>& panel, int32_t zInterval, bool internalPanel)
{
    const auto data = make<CacheUIPanelData>();
    data->panel = panel;
    data->objName = panel->name();
    data->_panelZ = -zInterval;
    // Both last values must be read before the new record is added, or the panel would be placed
    // above itself. With an empty stack and a zInterval of 1000, a window gets z -1000 - 1000 =
    // -2000. An internal panel keeps the last z as its base, while its node is set to -zInterval.
    data->_baseZ = data->_lastZ = UILayerTypeLastZ() - (internalPanel ? 0 : zInterval);
    const int32_t depth = UILayerTypeLastDepth() + (internalPanel ? 0 : UILayerIntervalDepth);
    // Three widget panels counted from 200 take 201 to 203, so both depths become 203 and the next
    // window counts from 303.
    data->_baseDepth = data->_lastDepth =
        SetLayerData(panel, depth, internalPanel ? -zInterval : data->_baseZ);
    AddCacheUIPanel(panel, data);
}

void UIManager::AddCacheUIPanel(const Ref<Node>& panel, const Ref<CacheUIPanelData>& data)
{
    // A panel that is already on the stack keeps its old record and its position in the list.
    if (defaultPanelDic.find(panel->instanceId()))
        return;
    defaultPanelDic.add(panel->instanceId(), data);
    defaultPanelList.add(data);
}

void UIManager::AddOtherPanelLayer(const Ref<Node>& panel, bool haveModel, int32_t zInterval)
{
    ChangeOtherPanelLayer(panel, false, haveModel, zInterval);
}

void UIManager::AddInternalPanelLayer(const Ref<Node>& panel, bool haveModel, int32_t zInterval)
{
    ChangeOtherPanelLayer(panel, true, haveModel, zInterval);
}

void UIManager::ChangeOtherPanelLayer(const Ref<Node>& panel, bool internalPanel, bool haveModel,
                                      int32_t zInterval)
{
    if (defaultPanelDic.find(panel->instanceId())) {
        LoggerHelper::Debug("-----------------------?????直接删除旧的，重新创建一个,,," +
                            panel->name());
        // Without this, AddCacheUIPanel would keep the old record, and a panel on top would count
        // from its own depth.
        RemoveCacheUIPanel(panel);
    }
    ChangeSortLayer(panel, haveModel ? zInterval : 0, internalPanel);
}

void UIManager::ChangeInternalLayer(const Ref<Node>& panel, int32_t depth, int32_t zInterval)
{
    // The sub-panel gets no record of its own; it extends that of the uppermost window.
    const Ref<CacheUIPanelData> window = top();
    if (!window)
        return LoggerHelper::Warning("ChangeInternalLayer---------------------------------->>>"
                                     "defaultPanelList count is 0 " +
                                     panel->name());
    placeInside(*window, panel, depth, zInterval);
}

void UIManager::ChangeInternalLayer(int32_t parentId, const Ref<Node>& panel, int32_t depth,
                                    int32_t zInterval)
{
    // Looking the window up by id reaches it even when another panel has been opened above it.
    const Ref<CacheUIPanelData>* window = defaultPanelDic.find(parentId);
    if (!window)
        return LoggerHelper::Warning("ChangeInternalLayer---------------------------------->>>"
                                     "parentId is 0  " +
                                     panel->name());
    placeInside(**window, panel, depth, zInterval);
}

void UIManager::placeInside(CacheUIPanelData& window, const Ref<Node>& panel, int32_t depth,
                            int32_t z)
{
    // With a base of 203 and `depth` 10, the sub-panel's first widget panel gets 214. _lastDepth
    // becomes at least 213, so a window opened on top of this one counts from 313 or higher.
    window._lastDepth = std::max(window._lastDepth, window._baseDepth + depth);
    window._lastZ = std::max(window._lastZ, window._baseZ + z);
    SetLayerData(panel, window._baseDepth + depth, z);
}

void UIManager::RefreshInternalPanelPos(const Ref<Node>& panel)
{
    // _panelZ is the negative zInterval given at registration. The depths stay as they are, and a
    // panel without a record isn't moved.
    if (const Ref<CacheUIPanelData>* data = defaultPanelDic.find(panel->instanceId()))
        TransformUtil::SetZ(panel, float((*data)->_panelZ));
}

void UIManager::RefreshOtherPanelPos(const Ref<Node>& panel, bool useLastZ)
{
    if (const Ref<CacheUIPanelData>* data = defaultPanelDic.find(panel->instanceId()))
        TransformUtil::SetZ(panel, float(useLastZ ? (*data)->_lastZ : (*data)->_baseZ));
}

void UIManager::RemoveOtherPanelLayer(const Ref<Node>& panel)
{
    RemoveCacheUIPanel(panel);
}

void UIManager::RemoveInternalPanelLayer(const Ref<Node>& panel)
{
    RemoveCacheUIPanel(panel);
}

void UIManager::RemoveCacheUIPanel(const Ref<Node>& panel)
{
    if (!panel)
        return;
    if (const Ref<CacheUIPanelData>* data = defaultPanelDic.find(panel->instanceId())) {
        // `data` points into the map, so the list is served before the map entry goes. The other
        // panels keep their depths; the next window counts from whichever record is then
        // uppermost.
        defaultPanelList.remove(*data);
        defaultPanelDic.remove(panel->instanceId());
    }
}

void UIManager::ChangePanelDepthsFromAPanel(const Ref<Node>& start, const Ref<Node>& target)
{
    if (!start || !target)
        return;
    // `start` must carry a Panel itself. The widget panels of `target` are numbered in the order
    // that allBelow returns them, without sorting by their old depths, and no stack record
    // changes.
    int32_t depth = start->component<Panel>()->depth();
    for (const Ref<Panel>& widgets : target->allBelow<Panel>())
        widgets->setDepth(++depth);
}

void UIManager::SetFullShiledOpenImpl(const FullShiledOpenImpl& hook)
{
    fullShiledOpenImpl = hook;
}

void UIManager::SetFullShiledCloseImpl(const FullShiledCloseImpl& hook)
{
    fullShiledCloseImpl = hook;
}
