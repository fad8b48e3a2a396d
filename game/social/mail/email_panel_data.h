#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/panels/view_logic.h"

#include <map>

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}
namespace InterMsg {
struct InterItem;
}
class EmailItemData;
class PubItemInitData;
struct EmailData;

// The mailbox: the list of mails, and beside it the chosen mail with its attachments.
class EmailPanelData : public CustomBehavior {
public:
    void Get_FuJian();
    void GetAll_FuJian();
    void DeleteEmail_Msg();
    void DeleteAllEmail_Msg();

    // The rows of the list call these.
    void ShowFuJian(int32_t istate, const List<ValueMap>& items);
    void ShowData(const Text& title, const Text& content, int32_t istate, int32_t type);
    void LingquSucess();

    Ref<ScrollView> LeftList, content_sv, items_sv;
    Ref<Grid> mTtemParent, mFuJianParent;
    Ref<Node> mItem, mFuJianList, mDeleteBtn, mRecieveBtn, None_tf;
    Ref<Node> deleteAll_btn, takeAll_btn;
    Ref<Label> mTitle, mContent, mFromName, mDescLab;
    List<Ref<EmailItemData>> ItemList;
    int32_t mNowEmail_Index = 0;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

namespace LogicLibrary {

// The logic of the mailbox. Each opening of the mailbox has its own. It shows the mails and asks
// for what the player wants; the server decides what he may do.
class EmailPanelLogic : public ViewLogic<EmailPanelData> {
public:
    EmailPanelLogic();

    // email_panel_logic.cpp: the list, the chosen mail, taking and deleting.
    void Start();
    void LoadEmail(const List<ValueMap>& mails);
    static void SortEmail(const List<ValueMap>& mails);
    static int32_t SortedFunc(const ValueMap& left, const ValueMap& right);
    void GetTitle(const ValueMap& reply);
    void ShowFuJian(const ValueMap& shown);
    void ShowData(const ValueMap& shown);
    void Get_FuJian();
    void GetAll_FuJian();
    void LingquSucess();
    void OnEmailChangePack(const Map<int32_t, int32_t>& states);
    void DeleteEmail_Msg();
    void DeleteAllEmail_Msg();
    void OpenTips(int32_t type);  // asks before deleting: 0 the chosen mail, 1 all
    void DeleteEmail(const ValueMap& notice);

    // attachment_details.cpp: what the server tells of an attached item, such as its strengthening.
    void ChangeStrongMsg(const ValueMap& detail);
    void ChangeWashPrayMsg(const ValueMap& detail);
    void ChangeRefineMsg(const ValueMap& detail);
    void ChangePurifyMsg(const ValueMap& detail);
    void ChangeCommonMsg(const ValueMap& detail);
    void ChangeAttrMsg(const ValueMap& detail);

    // The mails by index, and what is known of their attachments, by the mail's index and the
    // attachment's position.
    Map<int32_t, Ref<EmailData>> mEmailDataList;
    Map<int32_t, Map<int32_t, Ref<InterMsg::InterItem>>> mEmailItemMsgDic;
    Map<int32_t, Map<int32_t, List<int32_t>>> mEmailRefineMsgDic;
    int32_t mCurShowEmailIndex = 0;

private:
    void bind() override;
    void OnDestroy();
    void take(int32_t mail);
    void allowNextTaking(const ValueMap& reply);
    void SetCurIndex(int32_t index);
    Routine ReqTitle(List<ValueMap> mails);
    void SetContent(Text content);
    void setButtonsGrey(bool isGrey);
    void showTakeButton(bool shown);
    void showEmptyBox();
    Ref<EmailItemData> rowOf(int32_t index) const;

    InterMsg::InterItem& recordOf(const ValueMap& detail);
    void refreshCell(const ValueMap& detail);

    // The cells by the attachment's position. An unknown item has none.
    Map<int32_t, Ref<PubItemInitData>> cells;
    std::map<int32_t, DeedSlot> taking;  // by the mail's index
};

}
