/*
 * Fills the plain talk window from a text and carries out what the player taps in it.
 * StartInsertData first reads the content into XmlDataParse::mInstance, and the button, the words
 * and the rewards are then drawn from that shared object. UpdateDialogUI also runs on its own
 * event and redraws the words and rewards from the same data. A tap on the words becomes a link
 * for ParseLinkText, while the task button ends in GetTaskButton, which the timer for a finished
 * task calls as well.
 */
#include "tasks/dialogue/dialog_controller_data.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/json.h"
#include "core/text/string_helper.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/widgets/events.h"
#include "protocol/records/item.h"
#include "tasks/control/link.h"
#include "tasks/dialogue/json_fields.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/show_rows.h"
#include "ui/rows/reward_item.h"
#include "world/map/display_map.h"

// Turns "[attach]NAME[-]" into the name in white and in brackets. Returns nothing if the "[-]" is
// missing.
static std::optional<Text> withAttachmentNamed(const Text& content)
{
    constexpr std::string_view mark = "[attach]";
    const size_t found = content.find(mark);
    if (found == Text::npos)
        return content;
    const size_t begin = found + mark.size(), end = content.find("[-]", begin);
    if (end == Text::npos)
        return {};
    const Text name = content.substr(begin, end - begin);
    // With an empty name there is nothing to search for, so the text stays as it is.
    if (name.empty())
        return content;
    // The name is replaced first, then the word "attach" becomes a colour: "[attach]Sword[-]" ends
    // as "[ffffff]", the tip made with "Sword", and "[-]".
    return replaceAll(replaceAll(content, name, Global::GetTip("D_C_L_10598", name)), "attach",
                      "ffffff");
}

void DialogControllerData::onCreate()
{
    listen(LocalMsgType::UPDATEDIALOGUI, &DialogControllerData::UpdateDialogUI);
}

void DialogControllerData::Init(const Value& param)
{
    if (param)
        StartInsertData(param.to<Text>());
}

void DialogControllerData::StartInsertData(const Text& xml)
{
    constexpr double blockedSeconds = 0.8;
    // This has to come first, because it sets the button text and the words that the steps below
    // take from XmlDataParse.
    read(xml);
    mNotAllowTouch->setActive(true);
    touchBlock.after(blockedSeconds, [this] { mNotAllowTouch->setActive(false); });
    mNpcNameLabel->setText(XmlDataParse::mInstance->mTalkNPCName);
    mButtonText = XmlDataParse::mInstance->mDialogButtonText;
    ShowButton();
    UpdateDialogUI();
    mContent->resetPosition();
}

void DialogControllerData::CleanData()
{
    // Without this, the timer could still hand in the task after the window has been emptied.
    autoFinish.stop();
    for (const Ref<Label>& label : {mNpcNameLabel, mTaskNameLab, ListLabel})
        label->setText("");
    mTaskPanel->setActive(false);
    showRows(mRewardGrid, mRewardImgPref, 0);
}

void DialogControllerData::OnDescLabelClick()
{
    // The touch is in screen coordinates, but urlAt needs a point in the label's own space, so it
    // goes through world space.
    const Vec3 touched = Ui::currentCamera()->screenToWorld(Vec3(Ui::currentTouch().position));
    XmlDataParse::mInstance->ParseLinkText(
        ListLabel->urlAt(Vec2(ListLabel->node()->toLocal(touched))));
}

void DialogControllerData::GetTaskButton()
{
    XmlDataParse& tasks = *XmlDataParse::mInstance;
    // A press before the five seconds are over must stop the timer, or the task would be answered
    // twice.
    autoFinish.stop();
    CloseDialog();
    // The window is closed by now, so a player who is too far away sees only the alert, and the
    // task state stays unchanged.
    if (DisplayMap::mLayerMid && DisplayMap::IsTooFar(tasks.mCurNpcID))
        return Global::Alert("D_C_L_10601", true);
    DisplayMap::setMIsDoingTask(true);
    if (mButtonText == "acpt") {
        if (holds(ListLabel->text(), Global::GetTip("D_C_L_10602")))
            tasks.StartToDoTask(InterMsg::InterTask::mainTask);
        DisplayMap::mIsDoTask = true;
    }
    // For "acpt" and "done" the link is empty, so the NPC gets the answer. Otherwise the hero
    // follows the link that ShowButton took.
    if (mTaskLinktext.empty())
        tasks.GetTaskButton();
    else
        tasks.GotoTheTarget(mTaskLinktext);
}

void DialogControllerData::BuyItem()
{
    XmlDataParse::mInstance->ParseLinkText(mLinkText + "||" + mItemNumLab->text());
}

void DialogControllerData::CloseButtonClicked()
{
    // Unlike CloseDialog alone, the close button also takes the hero off his task.
    DisplayMap::setMIsDoingTask(false);
    CloseDialog();
}

void DialogControllerData::CloseDialog()
{
    closeDialogue();
}

// Reads the words and the task from the server's JSON. If the text isn't valid JSON, it is shown as
// it is.
void DialogControllerData::read(const Text& content)
{
    XmlDataParse& talk = *XmlDataParse::mInstance;
    const JsonData json = parseJsonObject(content);
    const JsonFields root = JsonFields(json)["taskroot"];
    // Without "content", the words already in mDialogHtml are kept. With an attachment mark that
    // isn't closed there are no words, and the raw content is shown below without reading the
    // task.
    const std::optional<Text> words =
        root.has("content") ? withAttachmentNamed(root.text("content")) : talk.mDialogHtml;
    if (root.has("title"))
        mTaskNameLab->setText(root.text("title"));
    if (json && words) {
        talk.mDialogHtml = *words;
        readTask(root);
    } else if (!content.empty()) {
        LoggerHelper::Debug("StartInsertDataError : " + content);
        talk.mDialogHtml = content;
    }
}

void DialogControllerData::readTask(const JsonFields& root)
{
    XmlDataParse& talk = *XmlDataParse::mInstance;
    const JsonFields task = root["task"];
    if (task.has("id"))
        talk.mTaskID = task.text("id");
    // StartInsertData copies mDialogButtonText into mButtonText after this, so "stat" decides
    // which button appears.
    if (task.has("stat"))
        talk.mState = talk.mDialogButtonText = task.text("stat");
    if (!root.has("reward"))
        return;
    // The list is cleared only when new rewards come, so content without "reward" leaves the
    // earlier ones in place.
    talk.mRewardImgUrlList.clear();
    for (const JsonFields& reward : root.all("reward"))
        if (!reward.text("img").empty() && !reward.text("num").empty() &&
            !reward.text("name").empty())
            talk.mRewardImgUrlList.add(reward.text("img") + "_" + reward.text("num") + "_" +
                                       reward.text("name"));
}

void DialogControllerData::UpdateDialogUI()
{
    const XmlDataParse& talk = *XmlDataParse::mInstance;
    ListLabel->setText("[00ff00]" + talk.mTalkNPCName + " :[-][e9b981]" + talk.mDialogHtml + "[-]");
    ListLabel->fitCollider();
    ShowRewardImg();
}

// Shows the button of a task. If the task is done, it is handed in after five seconds, even if the
// player doesn't press the button.
void DialogControllerData::ShowButton()
{
    constexpr double secondsToFinish = 5;
    XmlDataParse& talk = *XmlDataParse::mInstance;
    const bool asksNpc = mButtonText == "acpt" || mButtonText == "done";
    // Without "acpt" or "done", a waiting task link takes precedence and the button leads on. Only
    // if there is none does the button finish, using mFinishText.
    const bool finishes = asksNpc ? mButtonText == "done" : talk.mTaskLinktext.empty();
    // The exchange empties the shared link as it is taken, so that the next window doesn't offer
    // it again.
    mTaskLinktext =
        asksNpc ? "" : std::exchange(finishes ? talk.mFinishText : talk.mTaskLinktext, "");
    // If neither kind of link is there, the panel stays hidden, and the check below then starts no
    // timer.
    mTaskPanel->setActive(asksNpc || !mTaskLinktext.empty());
    mButtonStateImg->setSpriteName(finishes ? "wanchengrw" : "lingqurw");
    mButtonTaskLabel->setText(Global::GetTip(finishes ? "D_C_L_10600" : "D_C_L_10599"));
    autoFinish.stop();
    if (finishes && mTaskPanel->active())
        autoFinish.after(secondsToFinish, {this, &DialogControllerData::GetTaskButton});
}

void DialogControllerData::ShowRewardImg()
{
    const List<List<Text>> rewards;
    // Takes apart what readTask joined: "12_5_Sword" gives the picture "data/12", the name "Sword"
    // and the number "5". Entries with fewer than three parts are left out.
    for (const Text& entry : XmlDataParse::mInstance->mRewardImgUrlList)
        if (const List<Text> parts = StringHelper::SplitString(entry, '_'); parts.size() >= 3)
            rewards.add(parts);
    showRows(mRewardGrid, mRewardImgPref, rewards, [](RewardItem& icon, const List<Text>& parts) {
        icon.AutoSetData("data/" + parts[0], parts[2], parts[1]);
        icon.node()->events().click = [name = icon.mName](const Ref<Node>&) {
            XmlDataParse::mInstance->ShowItemTips(name);
        };
    });
}
