/*
 * Passes what happens on the announcement panel on as named events and keeps almost no state of
 * its own. Init loads the logic that listens for these events and then sends it the panel and the
 * opening parameter. Rows work the same way: SetData stores an announcement in a row, and a click
 * sends it back out with the row's index for the logic to display.
 */
#include "main_screen/notice_board/notice_board.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"

void BullentinControllerData::Init(const Value& param)
{
    // The logic registers its listeners in its constructor, so it has to be loaded before the
    // event below is sent.
    LoadLogic("BullentinControllerLogic");
    MsgDispatch::SendMsg("BullentinController_Init",
                         ValueMap{{"this", Ref(this)}, {"param", param}}, true);
}

void BullentinControllerData::ShowDetail_Click(const ValueMap& choice)
{
    // The logic drops a choice whose "this" is another panel. Rows send their choice without
    // "this", which the logic takes as its own.
    choice.set("this", Ref(this));
    MsgDispatch::SendMsg("BullentinController_ShowDetail_Click", choice, true);
}

void BullentinControllerData::DestroyBlueprints()
{
    tellLogic("BullentinController_DestroyBlueprints");
}

void BullentinControllerData::Close()
{
    MsgDispatch::SendMsg("BullentinController_Close", {}, true);
}

void BullentinControllerData::GongGao_Click()
{
    tellLogic("BullentinController_GongGao_Click");
}

void BullentinControllerData::FAQ_Click()
{
    tellLogic("BullentinController_FAQ_Click");
}

void BullentinControllerData::About_Click()
{
    tellLogic("BullentinController_About_Click");
}

void BullentinControllerData::onDestroy()
{
    tellLogic("BullentinController_OnDestroy");
    typeObj = nullptr;
}

void BullebtinBlueprint::SetData(const Ref<Node>& board, const Ref<BullentinData>& data,
                                 int32_t index)
{
    constexpr std::pair<const char*, const char*> tags[] = {
        {"1", "S_O_U_11182"}, {"2", "K_W_2"}, {"3", "B_P_11614"}, {"4", "B_P_11615"}};
    // On a board that is hidden the row keeps its old mData; if that is null, CheckDetail_Click
    // sends nothing.
    if (!board->activeInTree())
        return;
    mId = index;
    mData = data;
    mName->setText(data->Title);
    // Kind "3" gets the text of B_P_11614. A kind outside the table leaves the label as it was.
    for (const auto& [kind, key] : tags)
        if (data->Tpye == kind)
            mStateLab->setText(Global::GetTip(key));
}

void BullebtinBlueprint::CheckDetail_Click()
{
    if (mData)
        MsgDispatch::SendMsg("BullentinController_ShowDetail_Click",
                             ValueMap{{"id", mId}, {"param", mData}});
}

Text BullebtinBlueprint::TipStringHander(const Text& text)
{
    return replaceAll(text, "[br]", "\n");
}

Text BullebtinBlueprint::GetFileName(const Text& path)
{
    // "a/b/c.png" gives "c.png". A path without a slash, or with one at its end, gives an empty
    // text.
    const size_t slash = path.rfind('/');
    return slash == Text::npos ? "" : path.substr(slash + 1);
}
