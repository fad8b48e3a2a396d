#pragma once

#include "core/custom_behavior.h"

class EmailItemData;

// The unread mails; and a second view on the mailbox, whose logic and layout the scripts bring.
class EmailControllerData : public BQBaseData {
public:
    void MoveTitle();
    void MoveOver();
    void ShowItemTips(const Ref<Node>& sender);
    void Lingqu();
    void OnGetAll();
    void ButtonSound();

    static inline Map<int32_t, int32_t> mEmail = nullptr;  // by their index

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
