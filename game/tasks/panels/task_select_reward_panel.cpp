/*
 * Shows two offers side by side and sends the number of the chosen one. Init takes the offers'
 * text from the table, UpdateInfo splits it, and showOffer fills one half at a time. A click or
 * the end of the countdown then sends the choice and closes the panel without waiting for an
 * answer.
 */
#include "tasks/panels/task_select_reward_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "items/cells/item_cells.h"
#include "messages/TaskInfoSpace.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/fashionsystemDB.h"
#include "tables/itemdefDB.h"
#include "tables/task150defDB.h"
#include "ui/panels/ui_manager.h"

namespace {

// In "2;105;1;0;30" the kind is 2, the id 105, the count 1 and the price 30. The field at index 3
// isn't read.
enum OfferField { OfferKind, OfferId, OfferCount, OfferPrice = 4 };

int32_t fieldOf(const List<Text>& offer, OfferField field)
{
    // A field missing at the end counts as 0, so an offer without a price is free.
    return field < offer.size() ? BQUtil::ParseInt(offer[field]) : 0;
}

}

void TaskSelectRewardPanel::Init(const Value& param)
{
    if (param)
        UpdateInfo(JsonDB::Get_task150defDB(numberIn(param))->_t_manual_select_award);
}

void TaskSelectRewardPanel::ChooseLeft()
{
    SendMsg(1);
    Close();
}

void TaskSelectRewardPanel::ChooseRight()
{
    SendMsg(2);
    Close();
}

void TaskSelectRewardPanel::Close()
{
    // A countdown that ran on would send a second choice.
    hesitation.stop();
    UIManager::Close("taskselectrewardpanel");
}

void TaskSelectRewardPanel::UpdateInfo(const Text& offers)
{
    bool costsMoney = false, isFirst = true;
    for (const Text& entry : TableText::entries(offers)) {
        const List<Text> offer = TableText::entries(entry, ';');
        costsMoney |= fieldOf(offer, OfferPrice) > 0;
        if (isFirst)
            mNeedMoneyCountLable->setText(std::to_string(fieldOf(offer, OfferPrice)));
        // The first offer goes left and a later one right. The exchange clears isFirst, so it must
        // follow the test above.
        showOffer(offer, std::exchange(isFirst, false));
    }
    mMoneyModel->setActive(costsMoney);
    mFreeModel->setActive(!costsMoney);
    // Time runs only if no offer has a price, so chance can't spend the player's money.
    if (!costsMoney)
        hesitation.start(
            mWaitTime, mCountDownLable, {this, &TaskSelectRewardPanel::AutoSelect},
            [](int32_t left) { return Global::GetTip("taskselectreward_tip3", left); });
}

void TaskSelectRewardPanel::showOffer(const List<Text>& offer, bool isLeft)
{
    constexpr int32_t fashionKind = 2;
    const int32_t id = fieldOf(offer, OfferId);
    const Ref<Label> name = isLeft ? mLeftGoodNameLable : mRightGoodNameLable;
    if (fieldOf(offer, OfferKind) == fashionKind) {
        if (const Ref<fashionsystemDB> fashion = JsonDB::Get_fashionsystemDB(id)) {
            const Ref<Sprite> stand = isLeft ? mLeftGoodModelTf : mRightGoodModelTf;
            name->setText(fashion->_name);
            return modelSlot(stand->node(), true)
                ->LoadOtherModel(modelOn(stand, UI3DModelMgr::TaskSelectReward, fashion->_avata));
        }
    } else if (const auto item = InterClient::TryGetItemDesp(id)) {
        name->setText(item->DB->_name);
        showItem(isLeft ? mLeftGoodIconTf : mRightGoodIconTf, id, fieldOf(offer, OfferCount));
        return;
    }
    // An unknown id of either kind ends here. The other offer is still shown.
    LoggerHelper::Error("找不到改时装id=" + std::to_string(id));
}

void TaskSelectRewardPanel::AutoSelect()
{
    SendMsg(Random::between(1, 2));
    Close();
}

void TaskSelectRewardPanel::SendMsg(int32_t id)
{
    const auto choice = make<TaskInfoSpace::Msg_C_S_MainTask_Select_Award>();
    // This is the offer's number, 1 for left and 2 for right, not the reward's own id.
    choice->index = id;
    Global::SendLuaMsg("task", 109, choice);
}
