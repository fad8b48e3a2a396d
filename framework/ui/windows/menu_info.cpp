#include "ui/windows/menu_info.h"

#include "assets/net_load_data.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/scene/collider.h"
#include "protocol/inter_protocol.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/tabs.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/windows/bq_menu_controller.h"

namespace {

// Returns the red point of a tab. Most tabs have the one with their own id.
int32_t redPointOf(int32_t uid)
{
    switch (uid) {
    case 1054: return 1286;
    case 1075: return 1048;
    case 1109: return 1011;
    case 1110: return 1013;
    default: return uid;
    }
}

// Tabs whose red points change with the equipment of a growth system.
constexpr int32_t growthTabs[] = {1039, 1040, 1146, 1234, 1235};
// Tabs whose red points change with the bag: fusing, advancing, refining and fusing equipment.
constexpr int32_t forgeTabs[] = {1047, 1051, 1202, 1301};

constexpr struct {
    const char* nameKey;
    const char* picture;
} activityPictures[] = {
    {"A_W_M_11234", "qirihaoli"},     {"p_10154", "meizhouqiandao"}, {"p_10155", "dengjilibao"},
    {"S_O_U_11179", "lixianjingyan"}, {"p_10158", "libaoduihuan"},
};

Text pictureOf(const Text& tabName)
{
    for (const auto& [nameKey, picture] : activityPictures)
        if (tabName == Global::GetTip(nameKey))
            return picture;
    LoggerHelper::Error(tabName + " 按钮没图");
    return {};
}

void show(const Ref<Sprite>& sprite, const Text& name)
{
    sprite->setSpriteName(name);
    sprite->fitToPixels();
}

}

void MenuInfo::onCreate()
{
    listen(LocalMsgType::FRESH_RED_POINT, &MenuInfo::OnUpdateRedPointTip);
    listen(LocalMsgType::BAGSLOTCHANGE, &MenuInfo::OnUpdateRedPointTip);
}

Ref<BqMenuItem> MenuInfo::Item() const
{
    return item;
}

void MenuInfo::setItem(const Ref<BqMenuItem>& tab)
{
    item = tab;
    SetQuality();
}

Ref<BqMenuController> MenuInfo::Controller() const
{
    return controller;
}

void MenuInfo::setController(const Ref<BqMenuController>& owner)
{
    controller = owner;
}

void MenuInfo::SetQuality()
{
    const int32_t uid = BQUtil::ParseInt(item->UID);
    const bool grows = std::ranges::count(growthTabs, uid);
    followEvent(InterMsg::InterProtocol::cNotifyItemChange,
                grows || std::ranges::count(forgeTabs, uid));
    followEvent(LocalMsgType::PLAYERSYSTEM_CHANGE, grows);

    nameLabel->setText(item->Name);
    showCount(item->TipCount);
    redPointId = redPointOf(uid);
    OnUpdateRedPointTip();
    node()->setName(item->UID);  // guides find the row by this name
}

// Follows an event, or no longer. The row listens once at most, however often it is filled.
void MenuInfo::followEvent(EventId id, bool follow)
{
    unlisten(id, &MenuInfo::OnUpdateRedPointTip);
    if (follow)
        listen(id, &MenuInfo::OnUpdateRedPointTip);
}

void MenuInfo::ShowSub()
{
    MsgDispatch::SendMsg("SubMenuClick", item->Name, true);
    if (controller)
        controller->ClickHandler(item, node());
    else
        OtherClickHandler(item, node());
    Game::playFunctionEffect(BQUtil::ParseInt(item->UID));
}

void MenuInfo::OnUpdateRedPointTip(const Value&)
{
    if (item)
        singleRedPoint->setActive(RedPointTipsData::HasRedPoint(redPointId));
}

void MenuInfo::RefreshCount()
{
    const bool isMail = item->Name == Global::GetTip("S_O_U_11162");
    showCount(isMail ? Game::mailCount() : 0);
}

void MenuInfo::showCount(int32_t count)
{
    if (count > 0)
        tipCount->setText(std::to_string(count));
    tipCount->node()->setActive(count > 0);
    pullDown->setActive(count > 0);
}

void MenuInfo::ShowPullDown()
{
    pullDown->setActive(true);
}

void MenuInfo::HidePullDown()
{
    pullDown->setActive(false);
}

void MenuInfo::SetHDButton(const Ref<BqMenuItem>& menu)
{
    if (panelType == 0)
        for (const Ref<Node>& badge : {singleRedPoint, pullDown})
            badge->setLocalPosition({20, 51, 0});
    if (type == BQWindowType::Activites)
        showPicture(pictureOf(menu->Name));
}

// Puts a picture on the row. The mark of the selection becomes a frame around the picture.
void MenuInfo::showPicture(const Text& name)
{
    constexpr int width = 234, height = 106, frame = 3;
    const Ref<Node> face = selectBg->parent();
    if (panelType == 0)  // so that the badges stay on the picture's corner
        face->setLocalPosition({-88, 7});
    if (const auto selection = selectBg->component<Sprite>()) {
        selection->setSpriteName("side_tab_chosen");
        selection->setSize(width + 2 * frame, height + 2 * frame);
    }
    nameLabel->node()->setLocalPosition({30, 0});  // beside the emblem in the picture
    const Ref<Node> holder = Node::create("picture", face);
    holder->setLayer(node()->layer());
    const auto picture = holder->add<TextureWidget>();
    picture->setDepth(2);
    picture->setSize(width, height);
    if (name.empty())
        return;

    const auto request = make<UITextureParam>(node());
    request->texturePath = AssetsManager::data_CommonTexPath + name;
    request->texture = picture;
    request->loadDoneAction = {this, &MenuInfo::LoadDone};
    UITextureManager::Instance().LoadTexture(request);
}

// Makes the click area as large as the row with its picture. Hidden widgets count too, because a
// picture that was shown before comes at once, while the list is still hidden.
void MenuInfo::LoadDone(const Ref<Texture>&, const Value&)
{
    const Bounds covered = widgetBounds(node(), node(), true);
    const auto clickArea = node()->component<BoxCollider>();
    clickArea->centre = covered.centre();
    clickArea->size = {covered.size().x, covered.size().y, 1};
}

void MenuInfo::IsShowEffect()
{
    if (panelType == 0)
        CreatEffect(selectBg->component<Sprite>(), "fubentubiao_effect");
}

void MenuInfo::CreatEffect(const Ref<Sprite>& sprite, const Text& effectname)
{
    if (effect_go)
        return effect_go->setActive(true);
    Global::LoadEffect(effectname, sprite,
                       {Ref(this), [this](const Ref<Node>& effect) { effect_go = effect; }});
}

void MenuInfo::ButtonSelect()
{
    selectBg->setActive(true);
}

void MenuInfo::ButtonUnselect()
{
    selectBg->setActive(false);
    HidePullDown();
}

void MenuItemOne::ButtonSelect()
{
    markTab(rowSprite, true);
}

void MenuItemOne::ButtonUnselect()
{
    markTab(rowSprite, false);
}

void MenuItemTwo::ButtonSelect()
{
    selectBg->setActive(true);
    show(pointSprite, "img_vipxztu");
}

void MenuItemTwo::ButtonUnselect()
{
    selectBg->setActive(false);
    show(pointSprite, "img_viptu");
}

void MenuItemThree::ButtonSelect()
{
    markTab(rowSprite, true);
}

void MenuItemThree::ButtonUnselect()
{
    markTab(rowSprite, false);
}

void MenuItemFour::ButtonSelect()
{
    selectBg->setActive(true);
}

void MenuItemFour::ButtonUnselect()
{
    selectBg->setActive(false);
}

void MenuItemFive::ButtonSelect()
{
    selectBg->setActive(true);
    show(rowSprite, SelectBgStr);
    nameLabel->setColor(nameLabelColor_1);
}

void MenuItemFive::ButtonUnselect()
{
    selectBg->setActive(false);
    show(rowSprite, UnSelectBgStr);
    nameLabel->setColor(nameLabelColor_2);
}
