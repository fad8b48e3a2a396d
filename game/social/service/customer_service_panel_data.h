#pragma once

#include "core/custom_behavior.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
class TextInput;
class WebRequest;
}
class MessageItemData;
struct EmailItemParam;

// The panel where the player writes tickets to the operator's support, and reads the answers.
class CustomerServicePanelData : public CustomBehavior {
public:
    // "0" is the page for writing, "1" the page with the tickets.
    void SeleteButton(const Text& num);
    void SeleteType(const Ref<Node>& type);
    void SendEmail_Click();
    void ShowContent(const Text& content, int32_t type, int32_t status, const Text& reply);
    void DeleteOrCuiButton();
    static Text UrlEncode(const Text& text);

    Ref<Node> mTiWenPanel, mHuiFuPanel;
    List<Ref<Sprite>> button_Bg;

    Ref<TextInput> BiaoTi, NeiRong;
    List<Ref<Node>> mWenTiList;  // the ticks of the four types
    Ref<Label> mKefuContact;

    Ref<ScrollView> mItemList, question_sv, answer_sv;
    Ref<Grid> ItemParent;
    Ref<Node> Item;
    Ref<Label> mShowContent, mReply, mEmail_Type, Button_Label;
    List<Ref<MessageItemData>> ItemList;
    Text mNowId;  // the id of the chosen ticket
    int32_t mNowStatus = 0;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

namespace LogicLibrary {

// The logic of the support panel. Each opening of the panel has its own. All that it knows comes
// from the support's web service.
class CustomerServicePanelLogic : public ViewLogic<CustomerServicePanelData> {
public:
    CustomerServicePanelLogic();

    void Start();
    void SeleteButton(const ValueMap& choice);
    void SeleteType(const ValueMap& choice);
    void SendEmail_Click();
    // Only scripts call this. It adds a row for the ticket that was just sent.
    void CreateItem(const Text& reply);
    void CreateMessageItem(int32_t index, const Ref<EmailItemParam>& ticket);
    void ShowContent(const ValueMap& ticket);
    void DeleteOrCuiButton();

private:
    void bind() override;
    void OnDestroy();
    Routine loadTickets();
    Routine loadContact();
    Routine sendTicket(Text title, Text content);
    Routine deleteTicket(Text id);
    void DeleteItem(const Text& id);

    int32_t mShowType = 0, mType = 1;
    Text mNowTitle, mNowContent;  // the last ticket that has arrived
    bool isSending = false;
};

}
