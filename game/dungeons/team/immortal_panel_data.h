#pragma once

#include "dungeons/team/team_page.h"

namespace copy {
struct S_C_Brief_Info;
}

// The one dungeon of the immortals, for a team.
class ImmortalPanelData : public TeamPage {
public:
    void Init(const Value& param) override;
    void TeamButtonClick() override;
    void ChallengeButtonClick() override;
    void HelpClick();

protected:
    void onCreate() override;

private:
    void UpdateBirefInfo(const Ref<copy::S_C_Brief_Info>& info);
};
