#pragma once

#include "dungeons/team/team_page.h"

namespace copy {
struct S_C_Brief_Info;
}

// A round of the immortals' dungeon, for scripts.
class ImmortalTypeItemData : public Component {
public:
    void Init(int32_t round);

    int32_t itemRound = 0;
    Ref<Label> type_lbl;
};

// The page of the immortals' dungeon, which a team enters.
class ImmortalPanelData : public TeamPage {
public:
    void Init(const Value& param) override;
    void TeamButtonClick() override;
    void ChallengeButtonClick() override;
    void HelpClick();

    Ref<Label> name_lbl;

protected:
    void onCreate() override;

private:
    void InitItem(int32_t type);
    void UpdateBirefInfo(const Ref<copy::S_C_Brief_Info>& info);
};
