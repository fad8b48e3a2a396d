/*
 * Builds the small widgets that panels share and hands them back ready for use. The frames and
 * show boxes go through showOnce, which finds the view under the parent or copies a blueprint, and
 * then initialises it. Notices and power rows are plain copies, added anew on each call. The
 * horn's strip is made once and later moved under the chat box. FuBenMessage requests two
 * templates by name, and loadCompleted places their copies when they arrive.
 */
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/scripts/lua_behaviour.h"
#include "core/text/parse.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/role/pub_player_show_param.h"
#include "main_screen/controller/pub_mount_show_param.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/notify/little_chat.h"
#include "net/features.h"
#include "social/horn/chat_horn_item_data.h"
#include "ui/dialog/confirm_window.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/frames/pub_yy_bg_blueprint.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"
#include "ui/tips/small_tips.h"
#include "ui/windows/bq_menu_controller.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/map/display_map.h"

namespace {

constexpr const char* scriptData = "luaglobaldata";
constexpr const char* friendlyTips = "friendlytipspanel";

// Searches direct children alone and compares by substring, so a longer name that contains the
// wanted one matches too. The first match ends the search, whether or not that child has the
// component.
template<class View>
Ref<View> viewNamed(const Ref<Node>& parent, const char* name)
{
    if (parent)
        for (const Ref<Node>& child : parent->children())
            if (child->name().find(name) != Text::npos)
                return child->component<View>();
    return nullptr;
}

// Returns the view that the parent has already, or a copy of the blueprint, if there is one.
template<class View, class Param>
Ref<View> showOnce(const Ref<Param>& param, Ref<Node> Param::* parent, const Ref<Node>& blueprint,
                   const char* name, const Text& kind)
{
    // The parent is read out of the param, so nothing can be built without one; the error names
    // the kind of box.
    if (!param) {
        LoggerHelper::Error("加载" + kind + "通用框出错，参数param有误！");
        return nullptr;
    }
    Ref<View> view = viewNamed<View>((*param).*parent, name);
    if (!view && blueprint) {
        const Ref<Node> copy = Global::AddWidget((*param).*parent, blueprint);
        // The copy gets the very name that viewNamed looks for. Under another name it would not be
        // found, and the next call for this parent would add a second copy.
        copy->setName(name);
        view = copy->component<View>();
    }
    // Init also runs for a view that was already there, so a repeated call hands it the new param.
    if (view)
        callFeature(view, "Init", param);
    return view;
}

// Relies on the suffix that a copied node carries: for "luaglobaldata" it looks for
// "luaglobaldata(Clone)". That is why loadCompleted, unlike showOnce, leaves the name of its copy
// alone.
bool hasCopyOf(const Text& name)
{
    return bool(findNode(name + "(Clone)"));
}

}

void UIMsgReceive::ShowPubBgBlueprint(const Ref<PubBgBlueprintParam>& param)
{
    showOnce<PubBgBlueprintData>(param, &PubBgBlueprintParam::Parent, PubBgBlueprint,
                                 "PubBgBlueprint(clone)", "");
}

void UIMsgReceive::ShowPubYYBgBlueprint(const Ref<PubYYbgParam>& param)
{
    showOnce<PubYYbgBlueprintData>(param, &PubYYbgParam::Parent, PubYYBgBlueprint,
                                   "PubYYBgBlueprint(clone)", "");
}

Ref<PubPlayerShowData>
UIMsgReceive::ShowPubPlayerShowBlueprint(const Ref<PubPlayerShowParam>& param)
{
    return showOnce<PubPlayerShowData>(param, &PubPlayerShowParam::parent, PubPlayerShowBlueprint,
                                       "PubPlayerShowBlueprint(clone)", "角色");
}

Ref<PubMountShowData> UIMsgReceive::ShowPubMountShowBlueprint(const Ref<PubMountShowParam>& param)
{
    return showOnce<PubMountShowData>(param, &PubMountShowParam::parent, PubMountShowBlueprint,
                                      "PubMountShowBlueprint(clone)", "坐骑");
}

Ref<PubViweingMountShowData>
UIMsgReceive::ShowViewPubMountShowBlueprint(const Ref<PubMountShowParam>& param)
{
    return showOnce<PubViweingMountShowData>(param, &PubMountShowParam::parent,
                                             PubViewMountShowBlueprint,
                                             "PubViweingMountShowView(clone)", "查看坐骑");
}

// Serves as the event handler for CreatPubItem: an event has no use for the returned view, so it
// is dropped.
void UIMsgReceive::processCreatItem(const Ref<ItemParam>& param)
{
    CreatPubItem(param);
}

Ref<Node> UIMsgReceive::AddNotEnoughTips(const Text& text, const Ref<Node>& parent)
{
    // No earlier copy is looked for, so two calls with one parent give two notices.
    const auto notice = Global::AddWidget<NotEnoughTipsData>(parent, notEnoughTipsBlueprint);
    notice->SetTips(text);
    return notice->node();
}

Ref<PubPowerData> UIMsgReceive::AddPubPower(const Ref<Node>& parent, int64_t power)
{
    const auto view = Global::AddWidget<PubPowerData>(parent, pubPowerBlueprint);
    view->SetPower(power, false);
    return view;
}

// On a screen that is narrower than 16:9, the widget shrinks to fit.
void UIMsgReceive::MakeUiSize(const Ref<Widget>& widget)
{
    if (!widget)
        return;
    // At 1024x768 the aspect is 1.333, and 1.333 / 1.778 gives a factor of 0.75. At 2560x1080 it
    // would be 1.33, which min holds at 1, so wide screens don't enlarge the widget. The casts
    // keep the fraction of the division.
    const float aspect = float(Device::screenWidth()) / float(Device::screenHeight());
    TransformUtil::SetScale(widget->node(),
                            DisplayMap::UICameraSize() * std::min(aspect / (16.f / 9), 1.f));
}

void UIMsgReceive::FullShiledOpenImpl(const Value& msg)
{
    BqWindowMgr::Instance->Show(msg.to<Ref<FullShieldWindowMsg>>());
}

void UIMsgReceive::FullShiledCloseImpl(bool all)
{
    // A close request may come while there is no window manager, and then there is nothing to
    // close.
    if (!BqWindowMgr::Instance)
        return;
    if (all)
        BqWindowMgr::Instance->CloseAllBqWindow();
    else
        BqWindowMgr::Instance->Close();
}

void UIMsgReceive::SetSelfFullShieldButtonPos(const Ref<Node>& item, int32_t,
                                              const Ref<Sprite>& sprite, const Ref<Label>& label,
                                              const Ref<Node>& redPoint)
{
    const Ref<Grid> tabs = BqMenuController::Instance->type0ItemGrid;
    // The tab joins the grid before the layout runs, so that reposition gives it a place as well.
    // The red point is optional, but the label and the sprite must be given.
    item->setParent(tabs->node());
    tabs->reposition();
    if (redPoint)
        redPoint->setLocalPosition({20, 51, 0});
    label->setFontSize(20);
    label->setSpacingY(4);
    label->setEffectStyle(Effect::None);
    label->node()->setLocalPosition({0, -3, 0});
    // The collider is fitted last, after the sprite has taken its final size.
    sprite->fitToPixels();
    sprite->fitCollider();
}

void UIMsgReceive::SetSelfFullShieldButtonMsg(const Ref<Sprite>& sprite, const Ref<Label>& label,
                                              bool isSelect, bool isOpenOther)
{
    // While another window is open, the button keeps the look it has.
    if (isOpenOther)
        return;
    const auto colour = [](float r, float g, float b) { return BQUtil::BuildColor(r, g, b, 255); };
    // The image is set before fitToPixels, so that the size follows the new image and not the
    // previous one.
    sprite->setSpriteName(isSelect ? "btn_xitong01" : "btn_xitong02");
    sprite->fitToPixels();
    label->setColor(isSelect ? colour(255, 255, 255) : colour(230, 193, 157));
    label->setEffectColor(isSelect ? colour(132, 68, 10) : colour(61, 41, 5));
}

// The horn's strip waits off the screen until there is a chat box.
void UIMsgReceive::LoadChatHornItemData()
{
    // A strip that exists is kept, so repeated calls make no second one. Without a template the
    // call does nothing and can be repeated later.
    if (mChatHornItemData || !labaChat_pref)
        return;
    mChatHornItemData = Global::AddWidget<ChatHornItemData>(node(), labaChat_pref);
    mChatHornItemData->node()->setLocalPosition({10000, 10000, 0});
}

Ref<ChatHornItemData> UIMsgReceive::GetChatHornItemData()
{
    // Tries the load again, in case there was no template before. The result is null if there
    // still is none, and the strip stays off the screen while there is no chat box.
    LoadChatHornItemData();
    const Ref<LittleChatPanelData> box = LittleChatPanelData::Instance;
    // The strip moves just when its parent differs from the current chat box, so a new box gets it
    // too. The scale is reset after the move.
    if (mChatHornItemData && box && mChatHornItemData->node()->parent() != box->node()) {
        mChatHornItemData->node()->setParent(box->node());
        mChatHornItemData->node()->setLocalScale({1, 1, 1});
    }
    return mChatHornItemData;
}

void UIMsgReceive::FuBenMessage()
{
    LoadAssetBundle(scriptData);
    LoadAssetBundle(friendlyTips);
}

void UIMsgReceive::LoadAssetBundle(const Text& name)
{
    // The name is passed a second time as the extra argument that loadCompleted receives, since
    // one callback serves both templates.
    if (!hasCopyOf(name))
        UIManager::loadTemplate(name, {this, &UIMsgReceive::loadCompleted}, name);
}

void UIMsgReceive::loadCompleted(const Value& loaded, const Value& name)
{
    const auto blueprint = loaded.to<Ref<Node>>();
    // The copy is looked for again because two requests for one name may both be under way; the
    // later one then finds the first one's copy and stops.
    if (!blueprint || hasCopyOf(name.to<Text>()))
        return;
    // The friendly tips go under Windows, while the scripts' data gets no parent. The behaviour is
    // kept for the scripts' data alone.
    const Ref<Node> copy = Global::AddWidget(name == friendlyTips ? Windows : nullptr, blueprint);
    if (name == scriptData)
        luaglobaldataBehaviour = copy->component<LuaBehaviour>();
}

void UIMsgReceive::pubConfirm(const Ref<ConfirmWindowParam>& param)
{
    // The request is dropped if there is no confirm window, as nothing here creates one.
    if (ConfirmWindow::Instance)
        ConfirmWindow::Instance->Init(param->text, param->clickbutton, param->attach,
                                      param->windowTitle, param->enterTitle, param->closeTitle,
                                      param->buttonevent1, param->buttonevent2);
}
