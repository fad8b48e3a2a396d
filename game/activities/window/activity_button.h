#pragma once

#include "ui/kit/kept_pages.h"

namespace GameActivity {
struct NotifybtInfo;
}

// The button of one activity, beside the page that it asks the server for.
class ActivityButton : public PageTab {
public:
    void SetInfo(const Ref<GameActivity::NotifybtInfo>& activity);
    void AskPage() const;
    void LButton_Click();

    Ref<Node> Lock;

private:
    Ref<GameActivity::NotifybtInfo> activity_;
};
