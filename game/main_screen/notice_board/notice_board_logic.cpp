/*
 * Fills the announcement panel from the events that the panel and its rows send. Init takes the
 * panel and its list, makes one row per announcement and clicks the first; that click returns as
 * an event to ShowDetail_Click, which sets title, text and highlight. A second path cuts a long
 * text into pages and adds them as labels from a routine. Both paths work on the panel in
 * bullentinController, so Init has to come first, and release ends the routine and the listening.
 */
#include "main_screen/notice_board/notice_board_logic.h"

#include "assets/config.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/platform/web.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "main_screen/notice_board/announcement_page.h"
#include "net/socket/network_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::BullentinControllerLogic;

// Waited before the first page and again after each page.
static constexpr float layoutSeconds = 0.05f;

BullentinControllerLogic::BullentinControllerLogic()
{
    using Logic = BullentinControllerLogic;
    // These names must match those that the panel and its rows send, letter for letter.
    listen("BullentinController_Init", &Logic::Init);
    listen("BullentinController_ShowDetail_Click", &Logic::ShowDetail_Click);
    listen("BullentinController_DestroyBlueprints", &Logic::DestroyBlueprints);
    listen("BullentinController_Close", &Logic::Close);
    listen("BullentinController_OnDestroy", &Logic::release);
}

void BullentinControllerLogic::Init(const ValueMap& opening)
{
    using Notices = List<Ref<BullentinData>>;
    if (!opening)
        return Close();
    // A logic keeps the first panel it was given, so the opening of another panel doesn't take it
    // over.
    if (bullentinController)
        return;
    bullentinController = opening.at("this").to<Ref<BullentinControllerData>>();
    const Value param = opening.get("param");
    const Value content = param.is<ValueMap>() ? param.exact<ValueMap>().get("content") : Value();
    // The list may come typed or as plain values, and both are converted. With anything else
    // mDataList stays as it is, and if it is empty the board shows no rows.
    if (content.is<Notices>() || content.is<ValueList>())
        mDataList = content.to<Notices>();
    InitBullentin();
}

void BullentinControllerLogic::InitBullentin()
{
    // SetGongGaoBlueprint takes the front row, so it must not run on an empty list.
    if (!mDataList.empty())
        SetGongGaoBlueprint();
}

void BullentinControllerLogic::SetGongGaoBlueprint()
{
    BullentinControllerData& board = *bullentinController;
    mBlueprints = showRows(board.mLeftItemGrid, board.GGBlueprint, mDataList.size());
    for (int32_t index = 0; index < mBlueprints.size(); ++index)
        mBlueprints[index]->SetData(board.node(), mDataList[index], index);
    // Goes through the same event as a click by the player, so the first text and its highlight
    // are set in one place. The rows need their data before this, because a row without data sends
    // nothing.
    mBlueprints.front()->CheckDetail_Click();
}

void BullentinControllerLogic::ShowDetail_Click(const ValueMap& choice)
{
    // A choice without "this" falls back to the own panel and passes; one from another panel is
    // dropped.
    const Value own = bullentinController;
    if (!bullentinController || choice.get("this", own) != own)
        return;
    // The exchange stores the new index and returns the old one. ShowIndex starts at -1, so row 0
    // passes the first time; a second click on it finds 0 == 0 and leaves text and scroll position
    // alone.
    if (const auto index = choice.at("id").to<int32_t>(); std::exchange(ShowIndex, index) == index)
        return;
    const auto notice = choice.at("param").to<Ref<BullentinData>>();
    bullentinController->title->setText(notice->Title);
    SetCotent(notice->Content);
    bullentinController->ContentScrollView->resetPosition();
    ChangeButton();
}

void BullentinControllerLogic::SetCotent(Text text)
{
    constexpr const char* brown = "[8C7053FF]";
    // Only these exact spellings are replaced. "[FFFFFF]Hi" ends up as "[8C7053FF][8C7053FF]Hi",
    // where the first tag colours text that has no markup of its own.
    for (const char* tooLightForPaper : {"[DDDDDD]", "[dddddd]", "[FFFFFF]", "[ffffff]"})
        text = replaceAll(text, tooLightForPaper, brown);
    bullentinController->mContent->setText(brown + text);
}

void BullentinControllerLogic::ChangeButton()
{
    for (const Ref<BullebtinBlueprint>& row : mBlueprints) {
        // Relies on the mId that SetData gave the row, which is its index in mDataList.
        row->mSelect->setActive(row->mId == ShowIndex);
        row->mBg->setActive(row->mId != ShowIndex);
    }
}

void BullentinControllerLogic::DestroyBlueprints(const Value& view)
{
    // The event names the panel it comes from, so a logic that serves another panel keeps its
    // rows.
    if (view == Value(bullentinController))
        mBlueprints =
            showRows(bullentinController->mLeftItemGrid, bullentinController->GGBlueprint, 0);
}

void BullentinControllerLogic::Close()
{
    UIManager::Close("bullentinpanel");
}

void BullentinControllerLogic::release(const Value& view)
{
    if (view != Value(bullentinController))
        return;
    // The routine uses the panel's nodes after each wait, so it must not outlive the panel.
    mCreateLabCor.stop();
    unlistenAll();
}

Routine BullentinControllerLogic::GetBullebtinContent()
{
    Form form;
    form.add("func", "getNoticeContent");
    for (const char* unused : {"operating", "platform", "uid", "extra"})
        form.add(unused, "");
    const auto notice =
        WebRequest::post((config::useHttps ? "https://" : "http://") + NetworkHelper::GetBestIP() +
                             "/client/notice/getContent",
                         form);
    // The routine is suspended until the answer is there. After an error the pages stay as they
    // were and the error is only logged.
    co_await request(notice);
    if (notice->error().empty())
        SetOtherContent(notice->text());
    else
        LoggerHelper::Error("getData.error = " + notice->error());
}

void BullentinControllerLogic::SetOtherContent(const Text& text)
{
    // In UTF-8 the bytes after the first of a character have the form 10xxxxxx. Counting the other
    // bytes counts characters: "é" is C3 A9, and only C3 counts.
    const auto beginsCharacter = [](char byte) { return (byte & 0xC0) != 0x80; };
    // An empty text still gets one page, with a tip in place of the content.
    AllmContent = {{1, text.empty() ? Global::GetTip("B_C_L_10964") : ""}};
    TotalPage = 1;
    int32_t onPage = 0;
    for (const char byte : text) {
        // With 3900 characters a page, a text of 8000 gives pages of 3900, 3900 and 200. A
        // continuation byte never opens a page, so no character is split between two.
        if (beginsCharacter(byte) && ++onPage > PageLength) {
            AllmContent.set(++TotalPage, "");
            onPage = 1;
        }
        AllmContent.at(TotalPage) += byte;
    }
    SetContentLabels();
}

void BullentinControllerLogic::SetContentLabels()
{
    if (!AllmContent.empty())
        mCreateLabCor.start(CreatLabel(1, layoutSeconds));
}

// Shows this page and all that follow, one after the other.
Routine BullentinControllerLogic::CreatLabel(int32_t page, float wait)
{
    // The first page comes after the wait that was passed in. For later ones the closing 0.05 s
    // and the new wait of 0.1 + 0.05 s add up to 0.2 s between two labels.
    for (; AllmContent.has(page); ++page, wait = FreshTime + layoutSeconds) {
        co_await realSeconds(wait);
        BullentinControllerData& board = *bullentinController;
        const auto label =
            Global::AddWidget<BullentinLabel>(board.mContentTable->node(), board.LabelBlueprint);
        label->mContent->setText(Replacebr(AllmContent.at(page)));
        // The collider and the table go by the size of the label, so both steps must follow the
        // setting of the text.
        label->mContent->fitCollider();
        board.mContentTable->reposition();
        board.ContentScrollView->resetPosition();
        co_await realSeconds(layoutSeconds);
    }
}

Text BullentinControllerLogic::Replacebr(const Text& text)
{
    return BullebtinBlueprint::TipStringHander(text);
}

void BullentinControllerLogic::DestroyLabels()
{
    // Stopped first, or the routine would add further pages to the emptied table. AllmContent is
    // kept, so SetContentLabels can show the pages again.
    mCreateLabCor.stop();
    for (const Ref<Node>& label : bullentinController->mContentTable->node()->children())
        destroy(label);
}
