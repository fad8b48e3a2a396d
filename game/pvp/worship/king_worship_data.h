#pragma once

#include "pvp/worship/king_page.h"

namespace InterMsg {
struct InterGhost;
}
namespace KingKneel {
struct KingKneelInfo;
}

// The page of the server's king. His notice is sent to the server when he leaves the page.
class KingWorshipData : public KingPage {
public:
    void Close();
    void ChageTitleTexPos();  // for scripts, which may move the king's title
    void OnLook();            // shows the king's details
    void OnWorshipLeft() override;
    void OnWorshipRight() override;
    void OnHelp() override;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
    void showNotice(const Text& notice) override;
    void editNotice(const Text& notice) override;
    const char* refusalKey() const override;

private:
    void HandleMsg(const Ref<KingKneel::KingKneelInfo>& info);
    void ShowKing(const ValueMap& details);

    bool isEdited = false;
};
