#pragma once

#include "core/custom_behavior.h"

namespace engine {
class BoxCollider;
class Label;
class Panel;
class ScrollBar;
class ScrollView;
class Sprite;
}
class EmailItemData;
class RewardItem;

// Keeps the list of unread mails. It is also a second view of the mailbox, for which scripts bring
// the logic and the layout.
class EmailControllerData : public BQBaseData {
public:
    void MoveTitle();
    void MoveOver();
    void ShowItemTips(const Ref<Node>& sender);
    void Lingqu();
    void OnGetAll();

    static inline Map<int32_t, int32_t> mEmail = nullptr;  // the unread mails, by index

    Ref<Node> mJiantou, mLingquButton, mScrollBg, mEmailContentPanel, mSelect, OneKeyGet;
    Ref<Sprite> JiantouUp, JiantouDown, mYiLingquButton;
    Ref<Node> mItemTip, mRewardTran, mEmailListTran;
    Ref<Panel> mEmailListUIPanel, mContentUIPanel;
    Ref<ScrollBar> mScrollBar;
    Ref<ScrollView> mEmailListDragPanl, mContentDragPanel;
    Ref<Label> mEmailContentLab, mEmailContentTitleLab, mEmailContentTimeLab, IndexCount,
        LingQuFont;
    Ref<BoxCollider> mContentBoxCol;
    Ref<RewardItem> mEmailRewardItem;
    List<Ref<Sprite>> mItemSprite;
    bool LeftLoading = true;
    int32_t mFromID = 0;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onDestroy() override;
};

// Empty. Scripts replace the methods and fill the lists.
class Email_Helper {
public:
    static void GetData();
    static void CreateEmailItem();

    static inline Map<int32_t, Text> dateList;
    static inline List<Ref<EmailItemData>> ItemList;
};
