/*
 * Declares the worship page whose king, looks and notice come from the messages of the war across
 * servers.
 */
#pragma once

#include "pvp/worship/king_page.h"

namespace FuBenDisplayInfo {
struct MoBaiPanel;
struct NoticeInfo;
}

// The page of the king of the war across servers (仙域之主).
class ShenYuMoBaiData : public KingPage {
public:
    void ClosePanel();
    void OnWorshipLeft() override;
    void OnWorshipRight() override;
    void OnHelp() override;

protected:
    void onCreate() override;
    void showNotice(const Text& notice) override;
    void editNotice(const Text& notice) override;
    const char* refusalKey() const override;

private:
    void UpdateTotalData(const Ref<FuBenDisplayInfo::MoBaiPanel>& panel);
    void UpdateAnnouncementData(const Ref<FuBenDisplayInfo::NoticeInfo>& notice);
    void ShowKing(const ValueMap& looks);
    void QueDingButtonClick(const Text& notice);

    // Set by each UpdateTotalData and read when the looks arrive; it picks the robes and weapon of
    // the king's figure.
    int32_t job = 0;
};
