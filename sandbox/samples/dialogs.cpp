/*
 * Opens dialogs, frames and item cells with invented content, so that each can be seen by itself.
 * A method either hands a filled parameter object to UIManager::Open, or opens the template first
 * and then calls the set-up method of its view. Samples with items call learnItems() first, so
 * that the client has descriptions of the types. Several need Global::uiMsgReceive to exist, as
 * its Windows node serves as parent.
 */
#include "sandbox/samples/dialogs.h"

#include "core/global.h"
#include "items/cells/pub_item_init_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/dialog/confirm_window.h"
#include "ui/dialog/tip_param.h"
#include "ui/frames/pieced_frames.h"
#include "ui/frames/pub_bg.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/small_tips.h"
#include "ui/widgets/page.h"

// Only describes the cell. The caller passes the result on to have the cell made or filled.
static Ref<ItemParam> cellOf(const Ref<Node>& parent, int32_t type, int32_t count)
{
    const auto param = make<ItemParam>();
    param->mParent = parent;
    param->mTypeID = type;
    param->mZipNum = count;
    return param;
}

void DialogSamples::commtip()
{
    learnItems();
    const auto tip = make<TipParam>();
    tip->Text = Global::GetTip("TIP_EQUIPPARYPANEL_RECARGETIPS");
    tip->GCallBack = [] {};
    tip->nCountDown = 30;
    tip->showBuyDiamondUI = true;
    UIManager::Open("commtip", tip);
}

void DialogSamples::confirmwindow()
{
    open<ConfirmWindow>("confirmwindow")->Init("确定要离开副本吗？", {}, {}, "", "", "");
}

void DialogSamples::notenoughtips()
{
    open<NotEnoughTipsData>("notenoughtips")->SetTips("铜币不足，无法强化", "[cb0a05]");
}

void DialogSamples::wordstipspanel()
{
    open<WordsTipsPanelData>("wordstipspanel")->Init("点击这里领取奖励", {0, 10}, 1, 300);
}

void DialogSamples::pubbg()
{
    const auto frame = make<PubBGParam>();
    frame->Height = 560;
    frame->Parent = Global::uiMsgReceive->Windows;
    UIManager::Open("pubbg", frame);
}

void DialogSamples::pubbgblueprint()
{
    open<PubBgBlueprintData>("pubbgblueprint")
        ->Init(make<PubBgBlueprintParam>("商城", Global::uiMsgReceive->Windows, nullptr));
}

void DialogSamples::explanationbg()
{
    const auto box = open<ExplanationBG>("explanationbg");
    box->Init();
    const auto picture = make<UITextureParam>(box->node());
    picture->texturePath = "data/i/4002";
    // Set before the loading starts, so that the box is told to scale even if the texture is there
    // at once.
    picture->loadDoneAction = {box, &ExplanationBG::ScaleHander};
    UITextureManager::Instance().LoadTexture(picture);
}

void DialogSamples::pubitemblueprint()
{
    learnItems();
    open<PubItemInitData>("pubitemblueprint")
        ->Create(cellOf(Global::uiMsgReceive->Windows, 4002, 12));
}

// The type alternates with the count: 1 gives 4002, 2 gives 4001.
static Ref<Node> cellFor(const Ref<Node>& parent, int32_t count)
{
    return Global::uiMsgReceive->CreatPubItem(cellOf(parent, 4001 + count % 2, count))->node();
}

void DialogSamples::page()
{
    learnItems();
    const auto pages = open<Page>("page");
    for (int32_t count = 1; count <= 12; ++count)
        pages->AddChild(cellFor(pages->node(), count));
}

void DialogSamples::grouppage()
{
    learnItems();
    const Ref<Grid> grid = open<GroupPage>("grouppage")->GetGrid();
    for (int32_t count = 1; count <= Page::GROUP_COUNT; ++count)
        cellFor(grid->node(), count);
    // The cells are made directly under the grid's node, so they are laid out once, when all are
    // there.
    grid->reposition();
}
