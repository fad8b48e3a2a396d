#include "guides/guide_tip_panel_data.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/blueprint_name.h"
#include "core/scene/transform_helpers.h"
#include "engine/platform/device.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/widgets/events.h"
#include "engine/widgets/tweener.h"
#include "engine/widgets/widget.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_panel_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "tables/guide_step_configDB.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/dialog/tip_param.h"
#include "ui/emoticons/emotion_label.h"
#include "ui/windows/bq_window.h"

#include <fmt/format.h>

using LogicLibrary::GuideManagerLogic;

namespace {

// This step points at a button in an item's tip, which lies above the usual layers.
constexpr auto stepInItemTip = int32_t(GuideIdentify::GuideAstrologyInTipTakeOn);

struct Arrangement {
    Vec2 content;
    Vec2 box;
    bool boxRises;  // the height of the box is subtracted from box.y
    bool npcOnRight;
    Vec2 finger;
    float fingerTurn;
    float arrowX, arrowToX;
};
// clang-format off
constexpr Arrangement arrangements[] = {
    {{130, -88},  {140, 204},  true,  true,  {-131, 81},   0,   82,  90},   // LeftTop
    {{-230, -88}, {0, 204},    true,  false, {230, 103},   0,   -52, -60},  // RightTop
    {{131, 88},   {132, -145}, false, true,  {-131, -182}, 0,   82,  90},   // LeftDown
    {{-230, 88},  {-25, -155}, false, false, {230, -71},   180, 82,  90},   // RightDown
};
// clang-format on

const Arrangement* arrangementOf(GuideTipType type)
{
    const bool isKnown = type >= GuideTipType::LeftTop && type <= GuideTipType::RightDown;
    return isKnown ? &arrangements[int(type) - 1] : nullptr;
}

}

void GuideTipPanelData::onEnable()
{
    UIManager::ChangeSpecificLayer(node(), tipLayer);
}

// A button that has faded out counts as hidden, though its node is still active.
static bool isShown(const Ref<Node>& button)
{
    constexpr float faint = 0.1f;
    const Ref<Widget> picture = button->below<Widget>();
    return button->activeInTree() && (!picture || picture->finalAlpha() > faint);
}

// The tip hides when its button does, and while a window covers the button. Otherwise it would
// point at that window and take its taps.
void GuideTipPanelData::onFrame()
{
    if (!pointedAt) {
        if (std::exchange(isPointing, false))
            ModelManager::Get<GuideManagerLogic>()->StepBack();
        return;
    }
    if (pointedAt->position() != pointedPlace)
        goToTarget();
    if (!isShown(pointedAt) && !revealing.running())
        revealing.after(1, {this, &GuideTipPanelData::revealTarget});
    giveUpHiddenTarget();
    const bool isInSight = isShown(pointedAt) && !isCovered();
    tipContent_tf->setActive(isInSight);
    clickNext_btn->component<BoxCollider>()->setEnabled(isInSight);
}

// Unfolds the part of the main screen that the button is in. The player may have folded it away, or
// a window may have hidden the main screen when the part was to unfold.
void GuideTipPanelData::revealTarget()
{
    if (pointedAt && !isShown(pointedAt))
        GuidePanelData::GetInstance()->Switch(configdb->_id);
}

// Ends the guide if the button itself stays hidden, because its offer has ended or its function has
// closed. A reply may still bring the button back at first.
void GuideTipPanelData::giveUpHiddenTarget()
{
    constexpr double patience = 3;
    const bool isHiddenItself = !pointedAt->active() && pointedAt->parent()->activeInTree();
    if (!isHiddenItself)
        givingUp.stop();
    else if (!givingUp.running())
        givingUp.after(patience, [] {
            ModelManager::Get<GuideManagerLogic>()->EndGuide(GuideManagerLogic::BrokenOff);
        });
}

// Returns the window that the node is in, or none if it belongs to the main screen.
static Ref<Node> windowAround(Ref<Node> node)
{
    // Offers open here, and UIManager doesn't know them.
    const Ref<Node> windows = Global::uiMsgReceive->Windows;
    const Ref<Node> lasting = Global::uiMsgReceive->longstandingWindow;  // an item's tip opens here
    const Ref<Node> guide = GuidePanelData::GetInstance()->node();
    const auto isWindow = [&](const Ref<Node>& one) {
        return one->component<BqWindow>() || one->component<CommTipData>() ||
               one->parent() == windows || (one->parent() == lasting && one != guide) ||
               UIManager::IsPanelDisplay(blueprintName(*one));
    };
    while (node && !isWindow(node))
        node = node->parent();
    return node;
}

bool GuideTipPanelData::isCovered() const
{
    clickNext_btn->component<BoxCollider>()->setEnabled(false);
    const Ref<Camera> camera = Camera::forLayer(node()->layer());
    const Vec3 pixel = camera ? camera->worldToScreen(pointedAt->position()) : Vec3();
    const Ref<Node> window = windowAround(Ui::nodeAt({pixel.x, pixel.y}));
    return window && window != windowAround(pointedAt);
}

void GuideTipPanelData::Init(const Ref<guide_step_configDB>& db)
{
    configdb = db;
    pointedAt = nullptr;
    isPointing = false;
    givingUp.stop();
    if (db->_id == stepInItemTip)
        tipLayer = UILayerType::ForegroundPanel;
    desp_lbl->setText(db->_guide_tip_text);
    EmotionLabel::ShowEmotionLabel(desp_lbl);
    bg_spr->setHeight(std::max(desp_lbl->height() + 60, 100));
    TransformUtil::SetY(npc_tex->node(), bg_spr->node()->localPosition().y);

    const auto type = GuideTipType(db->_guide_tip_type);
    if (!arrangementOf(type))
        LoggerHelper::Error(fmt::format("guide step {} has no tip type {}", db->_id, int(type)));
    SetClickBtn();
    SetNpcTexAndDesp(type);
    SetIcon(type);
    SetContentTrans(type, db->_guide_tip_offset);
    SetTipContentTrans(db->_id);
    SetArrowTrans(type);
}

void GuideTipPanelData::SetClickBtn()
{
    auto area = clickNext_btn->component<BoxCollider>();
    if (!area)
        area = clickNext_btn->add<BoxCollider>();
    const auto& size = configdb->_guide_tip_btn_size;
    area->size = {float(size._key), float(size._value), 0};
    glow_spr->setSize(size._key + 4, size._value + 4);
}

void GuideTipPanelData::SetNpcTexAndDesp(GuideTipType type)
{
    const Ref<Node> box = bg_spr->node();
    const Vec2 half = Vec2{float(bg_spr->width()), float(bg_spr->height())} * 0.5f;
    float textX = 0;
    if (const Arrangement* at = arrangementOf(type)) {
        const Vec2 middle = at->box - Vec2{0, at->boxRises ? 2 * half.y : 0};
        const float side = at->npcOnRight ? 1 : -1;
        TransformUtil::SetXY(box, middle.x, middle.y);
        bg_spr->setFlip(at->npcOnRight ? Flip::Horizontal : Flip::None);
        npc_tex->node()->setLocalPosition({middle.x + side * (half.x + 18), middle.y - 4});
        npc_tex->setFlip(at->npcOnRight ? Flip::None : Flip::Horizontal);
        textX = middle.x - half.x + (at->npcOnRight ? 47 : 75);
    }
    const Vec3 middle = box->localPosition();
    TransformUtil::SetXY(desp_lbl->node(), textX, middle.y + half.y - 10);
    TransformUtil::SetXY(close_btn->node(), middle.x + half.x - 76, middle.y - half.y + 29);
}

void GuideTipPanelData::SetIcon(GuideTipType type)
{
    if (const Arrangement* at = arrangementOf(type)) {
        icon_tf->setLocalPosition({at->finger.x, at->finger.y});
        icon_tf->setLocalEuler({0, 0, at->fingerTurn});
    }
    SceneNodeExpand::BQHideShow(icon_tf);
}

void GuideTipPanelData::SetContentTrans(GuideTipType type, int32_t offset)
{
    if (const Arrangement* at = arrangementOf(type))
        content_tf->setLocalPosition({at->content.x, at->content.y + float(offset)});
}

void GuideTipPanelData::SetArrowTrans(GuideTipType type)
{
    const Arrangement* at = arrangementOf(type);
    if (!at)
        return;
    TransformUtil::SetXY(arrowSpr->node(), at->arrowX, 60);
    arrowSpr->setFlip(at->arrowX < 0 ? Flip::Horizontal : Flip::None);
    SetTween({at->arrowToX, 60, 0});
}

void GuideTipPanelData::SetTween(Vec3 to)
{
    PositionTween::begin(arrowSpr->node(), 0.3f, to)->style = Tweener::Style::PingPong;
}

void GuideTipPanelData::SetTipContentTrans(int32_t id)
{
    const Ref<GuideTipParam> param =
        ModelManager::Get<GuideManagerLogic>()->CheckAllBtnDicParam(id);
    if (!param)
        return;
    node()->setLocalScale({});
    node()->setActive(true);
    startRoutine(DelayedGuide(param));
}

// The tip appears late, as its button may still be sliding into place. The button may also be gone.
Routine GuideTipPanelData::DelayedGuide(Ref<GuideTipParam> param)
{
    co_await seconds(0.8);
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    if (!param->target)
        param = guide->allBtnDic.get(param->step);
    if (!param || !param->target) {
        guide->StepBack();
        co_return;
    }
    node()->setLocalScale({1, 1, 1});
    pointedAt = param->target;
    isPointing = true;
    goToTarget();
}

void GuideTipPanelData::goToTarget()
{
    pointedPlace = pointedAt->position();
    tipContent_tf->setPosition(pointedPlace);
    clickNext_btn->setPosition(pointedPlace);
    keepWordsOnScreen();
}

// Moves the text box up or down until it fits on the screen. The finger stays at its button.
void GuideTipPanelData::keepWordsOnScreen()
{
    constexpr float margin = 6;
    const Ref<Camera> camera = Camera::forLayer(node()->layer());
    if (!camera)
        return;
    const Ref<Node> box = bg_spr->node();
    const auto heightOf = [&](Vec3 place) { return tipContent_tf->toLocal(place).y; };
    const float half = float(bg_spr->height()) / 2 + margin,
                top = heightOf(camera->screenToWorld({0, float(Device::screenHeight()), 0})),
                bottom = heightOf(camera->screenToWorld({})), middle = heightOf(box->position());
    const Vec3 shift{
        0, std::clamp(middle, bottom + half, std::max(bottom + half, top - half)) - middle, 0};
    content_tf->setLocalPosition(content_tf->localPosition() + shift);
    icon_tf->setLocalPosition(icon_tf->localPosition() - shift);
}

void GuideTipPanelData::ClickNextClick()
{
    if (const auto param =
            ModelManager::Get<GuideManagerLogic>()->CheckAllBtnDicParam(configdb->_id))
        param->clickFunc();
}

void GuideTipPanelData::CloseClick()
{
    const auto question = make<TipParam>();
    question->Text = Global::GetTip("TIP_GUIDE_CANEL");
    question->isSystemTip = configdb->_id == stepInItemTip;
    question->RCallBack = [] {
        ModelManager::Get<GuideManagerLogic>()->EndGuide(GuideManagerLogic::BrokenOff);
    };
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, question);
}

void Guide3DAnimator::onCreate()
{
    animator = node()->component<Animator>();
}

void Guide3DAnimator::PaiShow()
{
    animator->setTrigger("paishou");
}

void Guide3DAnimator::Guide()
{
    animator->setTrigger("guide");
}
