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

// The unread mails; and a second view on the mailbox, whose logic and layout the scripts bring.
class EmailControllerData : public BQBaseData {
public:
    void MoveTitle();
    void MoveOver();
    void ShowItemTips(const Ref<Node>& sender);
    void Lingqu();
    void OnGetAll();

    static inline Map<int32_t, int32_t> mEmail = nullptr;  // by their index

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

// For scripts to fill.
class Email_Helper {
public:
    static void GetData();
    static void CreateEmailItem();

    static inline Map<int32_t, Text> dateList;
    static inline List<Ref<EmailItemData>> ItemList;
};
