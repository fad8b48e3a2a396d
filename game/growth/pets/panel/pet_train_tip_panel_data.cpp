/*
 * Lets the player choose between ten trainings of a pet and as many as the food in the bag pays
 * for. Init unpacks the opening parameter, asks for the frame and then draws text and layout;
 * later changes to the amount of food redraw the text alone. Both buttons hand their order to
 * PetSystemLogic::SendTrainCmd. The left one leaves the dialog open, while the right one closes
 * it.
 */
#include "growth/pets/panel/pet_train_tip_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "growth/pets/pet_system_logic.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/dialog/tip_param.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::PetSystemLogic;

void PetTrainTipPanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &PetTrainTipPanelData::Process_Item_Change);
}

void PetTrainTipPanelData::Init(const Value& param)
{
    const auto opening = param.to<ValueMap>();
    petID = opening.at("petID").to<int32_t>();
    consumeItemID = opening.at("consumeItemID").to<int32_t>();
    consumeItemNum = opening.at("consumeItemNum").to<int32_t>();
    const auto size = opening.at("tipParam").to<Ref<TipParam>>();
    MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT,
                         PubBgBlueprintData::BuildPubBgBlueprintParam(
                             "提示", bgParent_tf, {this, &PetTrainTipPanelData::Close},
                             PubBgBlueprintType::BgType1, size->Width, size->Height),
                         true);
    showContent();
    SetBGAndPos(size->Width, size->Height, size->TextPivot);
}

void PetTrainTipPanelData::showContent()
{
    // If the table has no row for the food, the label keeps the text it had.
    if (const Ref<itemdefDB> food = JsonDB::itemdefDBDict.get(consumeItemID))
        content_lbl->setText(Global::GetTip("ID_PET_TRAIN_USE_INFO",
                                            InterMsg::InterItemDef::GetItemNumInBag(consumeItemID),
                                            food->_name));
}

void PetTrainTipPanelData::Process_Item_Change(const ChangedItem& change)
{
    // The text names the amount of this food alone, so changes to other items, or ones that don't
    // come from the server, need no redraw.
    if (change.fromServer && change.typeId == consumeItemID)
        showContent();
}

// The text stands in the middle or at the top, and the buttons below it.
void PetTrainTipPanelData::SetBGAndPos(int32_t width, int32_t height, Pivot pivot)
{
    constexpr int32_t textMargin = 100, buttonHeight = 76, topOfText = 110;
    constexpr float leastDistance = 100, share = 111.f / 500;
    clip_spr->setSize(width + TipParam::defaultBgSprWidthAdd,
                      height + TipParam::defaultBgSprHeightAdd);
    const int32_t top = height / 2 - TipParam::defaultBgSprOffsetY;
    clip_spr->node()->setLocalPosition({0, float(top), 0});

    content_lbl->setPivot(pivot);
    content_lbl->setWidth(clip_spr->width() - textMargin);
    const bool isLeft = pivot == Pivot::Left || pivot == Pivot::TopLeft;
    const bool isInMiddle = pivot == Pivot::Left || pivot == Pivot::Centre;
    // A label with a left pivot is moved left by half its width, so that it still spans the middle
    // of the window.
    content_lbl->node()->setLocalPosition(
        {isLeft ? -float(content_lbl->width() / 2) : 0.f,
         float(top - (isInMiddle ? clip_spr->height() / 2 : topOfText)), 0});

    // At a width of 500 the buttons stand 111 to each side; at 400 the share gives only 88.8, so
    // the least distance of 100 counts. At a height of 400 they stand at 76 - 200 = -124.
    const float distance = std::max(float(width) * share, leastDistance),
                bottom = float(buttonHeight - height / 2);
    left_btn->setLocalPosition({-distance, bottom, 0});
    right_btn->setLocalPosition({distance, bottom, 0});
}

void PetTrainTipPanelData::LButtonClick()
{
    constexpr int32_t times = 10;
    Global::OpenCloseSound();
    // The whole sum is checked before anything is sent: at 3 food a training, ten trainings need
    // 30.
    if (CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(consumeItemID, consumeItemNum * times, true,
                                                       true))
        ModelManager::Get<PetSystemLogic>()->SendTrainCmd(petID, times);
}

void PetTrainTipPanelData::RButtonClick()
{
    Global::OpenCloseSound();
    // The division rounds down: 17 food at 3 a training gives 5 trainings and leaves 2. A cost of
    // zero gives 0 trainings instead of a division by zero.
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(consumeItemID);
    ModelManager::Get<PetSystemLogic>()->SendTrainCmd(
        petID, consumeItemNum > 0 ? held / consumeItemNum : 0);
    Close();
}

void PetTrainTipPanelData::Close()
{
    UIManager::Close("pettraintippanel");
}
