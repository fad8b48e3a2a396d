/*
 * Lists announcements and shows the text of one. Init makes a row for each notice and shows the
 * first; onRowClick passes a row's index to show, which fills the page and marks the row. Rows and
 * mDataList share one order, so the index of a row is the index of its notice.
 */
#include "main_screen/notice_board/bullentin_controller.h"

#include "core/events/event_ids.h"
#include "core/text/format_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/panels/ui_manager.h"

void BullentinControllerData::Init(const Value& param)
{
    const auto frame = PubBgBlueprintData::BuildPubBgBlueprintParam(
        Global::GetTip("BULLETIN_TITLE"), bgParent_tf, {this, &BullentinControllerData::Close});
    MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT, frame, true);

    mDataList = param.to<ValueMap>().get("content").to<List<Ref<BullentinData>>>();
    for (const Ref<BullentinData>& notice : mDataList) {
        const Ref<Node> row = Global::AddWidget(mLeftItemGrid->node(), GGBlueprint);
        row->below<Label>(true)->setText(notice->Title);
        row->events().click = {this, &BullentinControllerData::onRowClick};
    }
    // show(0) needs a first notice; with none the labels stay as they are.
    if (!mDataList.empty())
        show(0);
}

void BullentinControllerData::Close()
{
    UIManager::Close("bullentinpanel");
}

void BullentinControllerData::onRowClick(const Ref<Node>& row)
{
    Global::OpenCloseSound();
    show(row->index());
}

void BullentinControllerData::show(int index)
{
    Text content = mDataList[index]->Content;
    // Both spellings of each colour are listed, as the markup may come in either case.
    for (const char* tooLightForPaper : {"[DDDDDD]", "[dddddd]", "[FFFFFF]", "[ffffff]"})
        content = replaceAll(content, tooLightForPaper, "[8C7053FF]");
    title->setText(mDataList[index]->Title);
    mContent->setText(content);
    // Without this a short text could open scrolled past its beginning after a long one.
    ContentScrollView->resetPosition();
    for (const Ref<Node>& row : mLeftItemGrid->node()->children())
        row->component<Sprite>()->setSpriteName(row->index() == index ? "btn_xzfwq3"
                                                                      : "btn_xzfwq4");
}
