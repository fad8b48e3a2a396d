#pragma once

#include "ui/kit/kept_pages.h"

namespace GameActivity {
struct NotifybtInfo;
}

// The tab of one activity. It asks the server for the activity's page.
class ActivityButton : public PageTab {
public:
    void SetInfo(const Ref<GameActivity::NotifybtInfo>& activity);
    void AskPage() const;
    void LButton_Click();

    Ref<Node> Lock;

private:
    Ref<GameActivity::NotifybtInfo> activity_;
};
