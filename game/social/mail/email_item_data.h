#pragma once

#include "core/custom_behavior.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Label;
class Sprite;
}
class EmailPanelData;
struct EmailData;

// A row of the mailbox.
class EmailItemData : public BQBaseData {
public:
    void SetData(const Ref<EmailPanelData>& target, const Ref<EmailData>& email, const Text& title);
    void ShowInitData();
    void Select_Click();
    bool holdsItems() const;

    Ref<Sprite> mBg, Icon_XinFeng, Icon_FuJian;
    Ref<Label> mTitle, Date;
    int32_t mIndex = 0, mState = 0, mContent_type = 0;
    Text selectSprName = "btn_bkdi1", unselectSprName = "btn_bkdi2";

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

// Asks for the mail of the row, and passes on to the panel what the server tells of it.
class EmailItemLogic : public ViewLogic<EmailItemData> {
public:
    EmailItemLogic();

    void SetData(const ValueMap& given);
    void ShowInitData();
    void Select_Click();
    void GetEmailContent(const ValueMap& reply);
    void SuccessLingqu(const ValueMap& reply);

private:
    void bind() override;
    void OnDestroy();
    void showIcons();
    void SetTime();
    void ShowLight();
    bool isChosen() const;

    Ref<EmailPanelData> mTarget;
    Ref<EmailData> mEmailData;
};

}
