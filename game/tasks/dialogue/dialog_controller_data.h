#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

class JsonFields;
class RewardItem;

// The plain window in which an NPC or an item talks. It shows the words with their links, and maybe
// a task with its rewards and a button.
class DialogControllerData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // what the window shows
    // The content is plain text, or JSON whose "taskroot" has "title", "content", "task" and
    // "reward".
    void StartInsertData(const Text& xml);
    void CleanData();

    void OnDescLabelClick();
    void GetTaskButton();
    void BuyItem();  // for scripts, which set mLinkText and mItemNumLab
    void CloseButtonClicked();
    void CloseDialog();

    Ref<Label> mNpcNameLabel, ListLabel;
    Ref<ScrollView> mContent;
    // Covers the window at first, so that the tap that opened it presses no button.
    Ref<Node> mNotAllowTouch;
    Ref<Node> mTaskPanel;
    Ref<Label> mTaskNameLab, mButtonTaskLabel;
    Ref<Sprite> mButtonStateImg;
    Ref<Grid> mRewardGrid;
    Ref<RewardItem> mRewardImgPref;
    Ref<Label> mItemNumLab;
    Text mLinkText;

protected:
    void onCreate() override;

private:
    void read(const Text& content);
    void readTask(const JsonFields& root);
    void UpdateDialogUI();
    void ShowButton();
    void ShowRewardImg();

    Text mButtonText;    // "acpt" to take a task, "done" to hand it in, or neither
    Text mTaskLinktext;  // a link that the button follows instead of answering the NPC
    RoutineSlot touchBlock{this}, autoFinish{this};
};
