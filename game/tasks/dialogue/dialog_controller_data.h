#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

class JsonFields;
class RewardItem;

// The plain window of an NPC or an item: its words with their links, and maybe a task with its
// rewards and a button.
class DialogControllerData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the content
    // Any text, or JSON whose "taskroot" has "title", "content", "task" and "reward".
    void StartInsertData(const Text& xml);
    void CleanData();

    void OnDescLabelClick();
    void GetTaskButton();
    void BuyItem();  // for scripts, which fill the link and the count
    void CloseButtonClicked();
    void CloseDialog();

    Ref<Label> mNpcNameLabel, ListLabel;
    Ref<ScrollView> mContent;
    Ref<Node> mNotAllowTouch;  // so that the tap that opened it presses nothing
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

    Text mButtonText;    // "acpt", "done" or neither
    Text mTaskLinktext;  // what the button follows instead of asking the NPC
    RoutineSlot touchBlock{this}, autoFinish{this};
};
